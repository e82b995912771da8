#pragma once
#include <string>

#include "engine/Draw.h"

namespace tessarine {

// What an entry of free coins shows: "Collect" when they are due, else a tag with the time that is left or
// the coins gathered so far, or "Collect2" when there is nothing to be had.
class DueMark {
 public:
  DueMark() = default;
  explicit DueMark(const engine::Object& entry);

  void daily();  // the wheel
  void stamp();
  void timeBonus();
  void video(int placement);  // Def::Ad
  bool isDue() const { return is_due; }

 private:
  void due();
  void wait(const std::string& tag);
  void wait(std::int64_t seconds);
  void nothing();
  void show(bool collect, bool tag, bool nothing);

  engine::Ref<engine::Object> collect_, tag_, nothing_;
  engine::Ref<engine::Text> text_;
  bool is_due = false;
};

// An entry that has its mark on itself.
class DueTile : public engine::Component {
 public:
  void created() override;
  void step() override;

 protected:
  virtual void refresh() = 0;  // when it appears, and each second
  DueMark mark;
};

}  // namespace tessarine
