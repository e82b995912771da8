#pragma once
#include <cstdint>

#include "engine/Draw.h"

namespace tessarine {

// The loading overlay: a spinner, a percentage that counts up to its target, and a "+coins" text.
class UILoading : public engine::Component {
 public:
  void created() override;
  void step() override;

  void ShowDataLoading(bool visible);
  void ShowLoadingpersent(bool visible);  // showing starts the count at 0
  void AddChipEvent(std::uint64_t chip);

  float percent() const { return m_fPercent; }
  float maxpercent() const { return m_fMaxpercent; }
  void maxpercent(float value) { m_fMaxpercent = value; }

  engine::Ref<engine::Object> goDataLoading;
  engine::Ref<engine::Text> AddChip;
  engine::Ref<engine::Text> LodingPercent;
  float m_fPercent = 0, m_fMaxpercent = 0;
  bool counting = false;
  float timer = 0;
};

}  // namespace tessarine
