#pragma once
#include <cstdint>
#include <string>

#include "engine/Animation.h"
#include "engine/Callback.h"
#include "engine/Draw.h"
#include "engine/Routine.h"

#include "slot/CountingSound.h"

namespace tessarine {

// A number that counts up in a text, while its owner shows. With a booster it rests at the amount, shows the
// badge and counts on to the double; `from` the amount itself that is all it counts. The last text is the
// exact amount. Where the text doesn't show, the count is over at once. An owner that is hidden meanwhile
// breaks it off, and `done` doesn't come.
//
//   CountUp total{*this};
//   total.start(textTotal, {.to = coins, .digits = 10, .doubles = myInfo().UseItemBooster()});
class CountUp {
 public:
  struct Data {
    std::uint64_t from = 0, to = 0;
    float seconds = 1;  // the number arrives after one, however long it lasts
    int digits = 15;
    bool wholeThousands = false;         // "12,345M" where it takes more, in place of "12.34B"
    std::string text = "{}";             // the words round the number
    engine::Ref<engine::Text> plain;     // shows it without them, in 11 digits; may be none
    std::string sound = "se_chipcount";  // may be none
    float wait = 0;                      // before it begins, without a text
    bool doubles = false;
    float pause = 0.7f;                   // before the double
    engine::Ref<engine::Animator> badge;  // may be none
    engine::Callback<> done;
  };

  explicit CountUp(engine::Component& owner) : owner_(owner) {}
  CountUp(const CountUp&) = delete;
  ~CountUp() { sound_.release(); }

  void start(engine::Ref<engine::Text> label, Data data);
  void skip();                                                 // to the exact amount; a double still follows
  void setSeconds(float seconds) { data_.seconds = seconds; }  // of the count under way
  void stop();                                                 // as it stands: `done` doesn't come
  bool runs() const { return stage_ != Stage::Over && steps_.running(); }

 private:
  enum class Stage { Over, Wait, Count, Pause };
  void enter(Stage stage);
  engine::Routine steps();
  void step();
  void count();
  void arrive();
  void write(std::uint64_t amount, bool counts);

  engine::Component& owner_;
  engine::RoutineHandle steps_;
  Data data_;
  engine::Ref<engine::Text> label_;
  Stage stage_ = Stage::Over;
  float timer_ = 0;
  CountingSound sound_{"se_chipcount"};
};

}  // namespace tessarine
