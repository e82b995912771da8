#pragma once
#include <cstdint>

#include "engine/Scene.h"

namespace tessarine {

class Inbox;

// A gift's row.
class InboxItem : public engine::Component {
 public:
  void init(Inbox& inbox, int index);
  void step() override;
  void OnCollect();

 private:
  engine::Ref<Inbox> box;
  std::uint64_t IB = 0;  // the gift's number
  std::int64_t EndTime = 0;
};

}  // namespace tessarine
