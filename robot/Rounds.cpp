/*
 * Plays rounds in the open machine by pressing its buttons, and throws when the game logs an
 * error, doesn't come to rest or shows coins that don't add up. playTour() opens one machine after
 * the other and hands it to Rounds, where playOne() presses and finish() runs frames until
 * machineRests() holds. Meanwhile frame() notices new spins and answer() does the player's part;
 * then compare() and compareWin() check the coins. Counters such as spins_ and celebrations_ tell
 * the ways to play whether what they arranged has come.
 */
#include "Rounds.h"

#include <algorithm>
#include <array>
#include <chrono>
#include <cstdio>
#include <map>
#include <random>

#include "engine/Class.h"
#include "engine/Input.h"
#include "engine/Ui.h"

#include "Popups.h"
#include "foundation/DataManager.h"
#include "foundation/MyInfo.h"
#include "foundation/info_game.h"
#include "foundation/info_obj.h"
#include "rewards/ProcReward.h"
#include "shell/ApplicationManager.h"
#include "shell/ModeLobby.h"
#include "shell/ProcPopup.h"
#include "shell/RunPath.h"
#include "slot/ModeSlot.h"
#include "slot/MonoState.h"
#include "slot/Slot.h"
#include "slot/SlotInfo.h"
#include "slot/SpinInfo.h"
#include "slot/UIButton.h"
#include "slot/UINumber.h"

using namespace engine;
using namespace tessarine;

namespace {

constexpr double longest = 900;  // seconds of a round: many free games, each with a win to count
constexpr std::uint64_t plenty = 1'000'000'000;
constexpr int sameHands = 3;  // rounds with as many hands at a poker table; one is watched to its end

// Needs an open machine. The log is read from its present end, so errors logged before the object
// was made don't fail its rounds.
class Rounds {
 public:
  explicit Rounds(Evening& evening) : evening_(evening), read_(evening.log().size()) {}

  void play(int count) {
    using Clock = std::chrono::steady_clock;
    const auto start = Clock::now();
    const double from = evening_.time();
    while (round_ < count) {
      if (myInfo().Chip() < plenty / 10) fillPurse(plenty);
      // round_ still has the number of rounds played before this one, so the third, sixth and
      // ninth are stopped by hand.
      playOne(round_ % 3 == 2);
    }
    const double played = evening_.time() - from;
    // Must happen while the game still counts as off line: the server's account and the game's
    // balance have drifted apart, and the next comparison on line would fail.
    if (!ApplicationManager::Instance().isOnLine) fillPurse(plenty);  // nobody has booked these rounds
    const std::chrono::duration<double> took = Clock::now() - start;
    std::printf("S%03d: %d rounds, %d with free games, %d celebrations; %.0f s of play in %.1f s\n",
                myInfo().SlotIndex, count, freeGames_, celebrations_, played, took.count());
  }

  void playEveryWay() {
    fillPurse(plenty);
    if (slotInfo().IsTableGame) {
      // Fifteen rounds, and playOne() asks for more hands in the third, sixth and so on, five
      // times in all.
      for (int i = 0; i < 5 * sameHands; ++i) playOne(false);  // with every number of hands
      return;
    }
    playOutcomes();
    playBoosted();
    holdSpace();
    holdFinger();
    playOutOfCoins();
  }

 private:
  [[noreturn]] void fail(const std::string& why) const {
    throw std::runtime_error(fmt::format("S{:03}, round {}: {}", machine_, round_, why));
  }
  void expect(bool holds, const std::string& what) const {
    if (!holds) fail("no " + what);
  }

  // ---- ways to play ----

  void playOutcomes() {
    const Json words = evening_.ask(Json::object({{"do", "words"}}));
    for (const Json& word : words.entries()) {
      const std::string& outcome = word.asText();
      // The words come from the server itself for this machine, so here a refusal is a failure,
      // unlike in the other ways to play.
      expect(arrange(outcome), outcome);
      // The counters run on through the whole object, so an outcome is recognized by their growth
      // during this one round.
      const int celebrations = celebrations_, freeGames = freeGames_, touches = touches_;
      playOne(false);
      if (outcome == "loss") expect(slotInfo().WinTotalPayout == 0, outcome);
      if (outcome == "win") expect(slotInfo().WinTotalPayout > 0, outcome);
      if (outcome == "big win") expect(celebrations_ > celebrations, outcome);
      // A jackpot may show itself by a popup that is collected or by something to touch on the
      // machine; growth in either is enough.
      if (outcome == "jackpot") expect(celebrations_ + touches_ > celebrations + touches, outcome);
      if (outcome == "free games") expect(freeGames_ > freeGames, outcome);
      expectNothingDue(outcome);
    }
  }

  void expectNothingDue(const std::string& outcome) const {
    const Json account = evening_.ask(Json::object({{"do", "account"}}));
    for (const char* due : {"free", "picks", "respins"}) {
      // An entry that is absent counts as nothing due, just like a zero.
      const Json* left = account.at("play").find(due);
      if (left && left->asLong() != 0) fail(outcome + " leaves " + due + " behind");
    }
  }

  void playBoosted() {
    amend("boosters", 3);
    // The badge is read after the round: three boosters leave 2 spins, then 1 spin, and after the
    // third no badge at all, for which the empty text stands.
    for (const char* left : {"2 spins", "1 spin", ""}) {
      arrange("win");
      playOne(false);
      const auto badge = evening_.textsOf("BoosterCount");
      expect(badge == (*left ? std::vector<std::string>{left} : std::vector<std::string>{}),
             std::string("badge \"") + left + "\"");
    }
  }

  void holdSpace() {
    postponeLevelUp();
    Input::feedKey(Key::Space, true);
    spinRapidly("space key");
    Input::feedKey(Key::Space, false);
    // Comes after the key is released, so that the spin under way is played out and its coins are
    // compared.
    finish();
  }

  void holdFinger() {
    constexpr Vec2 reels{0, -110};  // of every machine
    postponeLevelUp();
    Input::feedPointer(reels, true);
    spinRapidly("finger on the reels");
    Input::feedPointer(reels, false);
    finish();
  }

  // Its celebration would end what a held finger does.
  void postponeLevelUp() {
    // amend() changes the server's account alone; the round that follows is played before the key
    // or finger goes down.
    amend("experience", 0);
    playOne(false);
  }

  void spinRapidly(const std::string& held) {
    const int spins = spins_;
    // Losses keep celebrations from interrupting the row of spins. The loop runs for twenty
    // seconds of game time, in which five new spins must begin.
    for (const double end = evening_.time() + 20; evening_.time() < end; frame()) arrangeNext("loss");
    expect(spins_ >= spins + 5, "rapid spin by a held " + held);
  }

  void playOutOfCoins() {
    postponeLevelUp();
    const std::uint64_t bet = slotInfo().TotalBet;
    // Enough for three bets and one coin short of the fourth. With a bet of 100 the purse holds
    // 399, and three losses leave 299, 199 and 99, which is the bet less one. A win would spoil
    // the sum, hence the arranged losses.
    fillPurse(4 * bet - 1);
    const int spins = spins_;
    arrange("loss");
    // Held for 1.5 seconds the button must start auto-play; the short presses elsewhere ask for
    // one spin.
    expect(evening_.press("SpinButton", 1.5f), "spin button");
    expect(slotInfo().IsAutoPlay, "auto-play");
    while (slotInfo().IsAutoPlay) arrangeNext("loss"), frame();
    finish();
    expect(spins_ == spins + 3 && myInfo().Chip() == bet - 1, "end of auto-play one coin short");
  }

  // ---- the server ----

  bool arrange(const std::string& outcome) {
    try {
      evening_.ask(Json::object({{"do", "next window"}, {"value", outcome}}));
      return true;
    } catch (const std::exception&) {  // the machine doesn't deal that
      return false;
    }
  }
  void arrangeNext(const std::string& outcome) {
    // Called before each frame, but asks the server once per spin: at seven spins it arranges,
    // remembers seven and stays quiet until frame() has counted the eighth.
    if (arrangedFor_ != spins_) arrange(outcome);
    arrangedFor_ = spins_;
  }

  void amend(const char* what, std::uint64_t value) {
    evening_.ask(Json::object({{"do", "account"}, {"set", Json::object({{what, value}})}}));
  }

  void fillPurse(std::uint64_t coins) {
    // Both sides get the coins because compare() takes the server's balance on line and the game's
    // own off line. The slot is used without a check, so a machine must be open.
    amend("balance", coins);
    myInfo().Chip(coins);
    info_obj::GetGoSlot()->uiNumber->ClassicSet();
  }

  // ---- a round ----

  void playOne(bool stops) {
    ++round_;
    // Whatever the round before has left running ends here, so that its coins aren't mixed with
    // those of the new one.
    finish();
    if (slotInfo().IsTableGame && round_ % sameHands == 0)
      expect(evening_.press("HandsUp", 0.05f), "more hands");
    // A level-up that waits takes the first press.
    for (const int spins = spins_; spins_ == spins; finish()) {
      // The press counts as a round only once frame() has seen a turn that took a bet. If spins_
      // stays the same, finish() clears what was in the way and the button is pressed again.
      expect(evening_.press("SpinButton", 0.05f), "spin button");
      frame();
      if (!stops) continue;
      for (int i = 0; i < 30; ++i) frame();
      // The result isn't checked: after thirty frames there may be nothing left to stop.
      evening_.press("StopButton", 0.05f);
    }
  }

  void finish() {
    const double start = evening_.time();
    double nextLook = start + 1;
    bool hadFreeGames = false;
    // One frame passes before the first look, so that a press made just before can take effect and
    // the machine isn't taken for resting too early.
    for (frame(); !machineRests(); frame()) {
      hadFreeGames |= slotInfo().IsRemainFreeGames();
      if (evening_.time() - start > longest) fail("does not end:" + states());
      // Frames go on at full pace, but the player's part is done about once in a second of game
      // time.
      if (evening_.time() < nextLook) continue;
      answer();
      nextLook = evening_.time() + 1;
    }
    // Adds one at most, however many free games there were: rounds are counted, not games.
    freeGames_ += hadFreeGames;
    compare();
    // The coins of a level-up may come one round later.
    const bool isCalm = levels_[0] == levels_[1] && levels_[1] == myInfo().Level;
    // Keeps the levels of the last two calls. When the level goes from 7 to 8, the pairs before
    // the calls are 7 7, then 7 8, then 8 8; only the last is calm again, so two comparisons are
    // left out.
    levels_ = {levels_[1], myInfo().Level};
    // The exchange stands first so that the flag is cleared whatever the other conditions say. A
    // round is thus compared once at most, though finish() runs both before and after it.
    if (std::exchange(isPlain_, false) && !hadFreeGames && isCalm) compareWin();
  }

  // Who waits for something that doesn't come.
  static std::string states() {
    std::string all;
    for (const auto& part : info_obj::GetGoSlot()->object().all<MonoState>(false)) {
      if (const StateValue state = part->GetState())
        all += fmt::format(" {} is in state {},", part->classInfo().name, state.number());
    }
    // Takes off the comma after the last part.
    if (!all.empty()) all.pop_back();
    return all;
  }

  void frame() {
    evening_.frame();
    if (!evening_.running()) fail("the game has ended");
    // read_ stays behind the last line looked at, so one frame may log several lines and none is
    // skipped or read twice.
    for (; read_ < evening_.log().size(); ++read_) {
      const auto& line = evening_.log()[read_];
      if (line.kind >= LogKind::Error) fail("logs " + line.text);
    }
    const bool turns = !slotInfo().IsStartSpin;
    // Only the change from resting to turning counts, as a turn lasts many frames. Free games turn
    // too but take no bet, so they leave spins_ and afterBet_ alone.
    if (turns && !turns_ && !slotInfo().IsRemainFreeGames()) {
      ++spins_;
      isPlain_ = true;
      afterBet_ = myInfo().OldChip;
    }
    if (slotInfo().IsRemainBonusGames()) isPlain_ = false;  // a board pays by itself
    turns_ = turns;
  }

  // What only the player can bring to an end.
  void answer() {
    // Popups come first, since they lie over the machine. Parts of the machine go before the spin
    // button, which is pressed only when there was nothing to touch.
    if (ProcReward::IsPopup() || ProcPopup::is_process) {
      // The comparison adds one for COLLECT and zero for the other buttons, so a popup that is
      // merely closed is no celebration.
      celebrations_ += answerPopup(evening_) == "COLLECT";
    } else if (slotInfo().IsTableGame) {
      playHand();
    } else if (!touchMachine() && spinIsDue()) {
      evening_.press("SpinButton", 0.05f);
    }
  }

  // Between deal and draw he holds what he likes.
  void playHand() {
    const auto targets = evening_.targets();
    const auto draw = std::find_if(targets.begin(), targets.end(),
                                   [](const auto& target) { return target.object->name() == "DrawButton"; });
    if (draw == targets.end()) {
      // Rounds 1 and 2 skip what is shown without a draw button, round 3 watches it to its end,
      // and so on.
      if (round_ % sameHands != 0) evening_.press("SkipButton", 0.05f);
      return;
    }
    for (const auto& target : targets) {
      // The generator has its default seed, so the same cards are chosen when the same rounds are
      // played again.
      if (target.object->name().starts_with("Card") && chance_() % 2 == 0)
        evening_.press(target.position, 0.05f);
    }
    evening_.press(draw->position, 0.05f);
  }

  // Free games or picks that the player begins himself.
  static bool spinIsDue() {
    const SlotInfo& info = slotInfo();
    // Games being left isn't enough: while the button shows something else than SpinPress, the
    // machine is still busy with one of them.
    return (info.IsRemainFreeGames() || info.IsRemainBonusGames()) &&
           ModeSlot::Instance()->GetTypeButton() == UIButton::SpinPress;
  }

  // Beside its control bar: a case is opened, a wheel swung, a potion chosen.
  bool touchMachine() {
    const Slot& machine = *info_obj::GetGoSlot();
    std::vector<Evening::Target> targets = evening_.targets();
    std::erase_if(targets, [&](const auto& target) {
      // Leaves out what lies outside the machine, and its control bar, whose buttons would start
      // or change rounds.
      return !isWithin(target.object.get(), machine.object()) ||
             isWithin(target.object.get(), machine.uiButton->object());
    });
    // The part touched least comes first, and among equals the first in the list. A path not met
    // before starts at zero, so new parts get their turn before old ones are repeated.
    const auto target = std::min_element(targets.begin(), targets.end(), [&](const auto& a, const auto& b) {
      return touched_[a.object->path()] < touched_[b.object->path()];
    });
    if (target == targets.end()) return false;
    ++touches_;
    // Such a part may pay by itself, and then the win of the lines no longer explains the balance.
    isPlain_ = false;
    // Keeps the count before this touch: the first drag goes by -150, the second by 150, so a part
    // that moves in one direction only is moved by one of them.
    const int before = touched_[target->object->path()]++;
    if (target->object->get<Control>()->wantsDrag()) {
      const float way = before % 2 == 0 ? -150 : 150;
      evening_.drag(*target->object, {way, way});
    } else {
      evening_.press(target->position, 0.05f);
    }
    return true;
  }

  // Of a round that was a single spin. Off line a machine may multiply what its lines have paid, and nobody
  // books that. Coins that pay beside the lines are told as one jackpot more: of many only the popup tells,
  // and off line they aren't booked either.
  void compareWin() const {
    const SlotInfo& info = slotInfo();
    if (info.IsTableGame) {
      const auto& hands = DataManager::Instance().GetFirstSpinInfo().m_listRecvHandsInfo;
      std::uint64_t won = 0;
      // Stops at the number of hands in play, even if the list holds more of them.
      for (std::size_t i = 0; i < hands.size() && i < static_cast<std::size_t>(info.Hands); ++i) {
        won += hands[i].WC;
      }
      if (myInfo().Chip() != afterBet_ + won)
        fail(fmt::format("hands win {}, and {} were paid", won, myInfo().Chip() - afterBet_));
      return;
    }
    // With a bet of 10, a dividend of 30, a second dividend of 5 and a multiplier of 2, one result
    // gives 300 for the lines, 600 multiplied and 50 apart.
    std::uint64_t lines = 0, multiplied = 0, apart = 0;  // what a guest pays is told by him alone
    for (int i = 0; i < info.ResultCount; ++i) {
      const SpinInfo& spin = DataManager::Instance().GetSpinInfo(i);
      lines += spin.Dividend * info.Bet;
      apart += static_cast<std::uint64_t>(spin.Dividend2) * info.Bet;
      multiplied += spin.Dividend * info.Bet * static_cast<std::uint64_t>(spin.Multiplier);
    }
    // The last entry counts only when the new list has outgrown the base list; otherwise nothing
    // was paid beside the lines.
    const auto& told = info.newBaseJackpotList;
    const std::uint64_t beside =
        told.size() > info.baseJackpotList.size() ? static_cast<std::uint64_t>(told.back()) : 0;
    // The booster doubles the shown win before it is compared, so a win of 300 must have brought
    // 600.
    const std::uint64_t paid = myInfo().Chip() - afterBet_, times = myInfo().UseItemBooster() ? 2 : 1,
                        shown = info.WinTotalPayout * times;
    // Off line the balance may have grown by the plain 300 of the lines while the screen shows 600
    // multiplied, or 500 with 200 beside them.
    const bool isUnbooked = !ApplicationManager::Instance().isOnLine && paid == lines &&
                            (shown == multiplied || shown == lines + beside);
    // Here the screen leaves out the coins beside the lines: 300 shown and 200 beside make 500
    // paid, or 1000 with a booster, where 600 is shown.
    const bool isToldByPopup = beside > 0 && paid == shown + beside * times;
    if (paid != shown && paid != shown + apart * times && !isUnbooked && !isToldByPopup)
      fail(fmt::format("shows a win of {}, and {} were paid", shown, paid));
  }

  // The coins of a level-up come with its celebration, before the next round.
  void compare() const {
    std::uint64_t truth = myInfo().Chip();
    if (ApplicationManager::Instance().isOnLine) {
      // The server's balance already has the coins of a level-up that the game still holds back.
      // With 5000 there and 300 waiting, the machine must show 4700.
      truth =
          static_cast<std::uint64_t>(evening_.ask(Json::object({{"do", "account"}})).at("balance").asLong()) -
          *info_game::lv_up_get_coin - *info_game::vip_lv_up_get_coin;
    }
    std::string shown = info_obj::GetGoSlot()->uiNumber->textCredits->text;
    std::erase(shown, ',');
    if (shown != std::to_string(truth)) fail("shows " + shown + ", the truth is " + std::to_string(truth));
  }

  Evening& evening_;
  const int machine_ = myInfo().SlotIndex;  // known also once the game has ended
  std::size_t read_;                        // log lines so far
  bool turns_ = false;
  bool isPlain_ = false;         // nothing but a paid spin so far
  std::array<int, 2> levels_{};  // after the last two rounds
  std::uint64_t afterBet_ = 0;   // the balance then
  int round_ = 0;
  int spins_ = 0;  // that took a bet
  // No number of spins is -1, so the first arrangeNext() is sure to ask the server.
  int arrangedFor_ = -1, freeGames_ = 0, celebrations_ = 0;
  int touches_ = 0;                     // of the machine itself
  std::map<std::string, int> touched_;  // how often each of its parts was
  std::minstd_rand chance_;             // of the cards that are held
};

}  // namespace

void playRounds(Evening& evening, int count, bool offLine) {
  ApplicationManager::Instance().isOnLine = !offLine;
  // Each call gets a fresh object, so counts and round numbers start again. It ends before the
  // game goes back on line, as play() must still see that nobody has booked its rounds.
  Rounds(evening).play(count);
  ApplicationManager::Instance().isOnLine = true;
}

void playEveryWay(Evening& evening) {
  Rounds(evening).playEveryWay();
}

void chooseMachine(int number) {
  myInfo().SlotIndex = number;
  myInfo().MinBet = 0;
  myInfo().RunPath = static_cast<int>(RunPath::Lobby);
  myInfo().Weekly = 0;
  ModeSlot::Instance()->IsExitGameStart(false);
  // The choice is read from the fields set above, so this comes last. It doesn't wait for the
  // machine to open: that is left to the caller.
  ModeLobby::Instance()->SelectSlot();
}

void enterMachine(Evening& evening, int number) {
  if (info_obj::GetGoSlot()) {
    // Leaving may bring up popups of its own, and greet() answers them until the lobby rests; only
    // then can another machine be chosen.
    if (evening.press("Home", 0.05f)) greet(evening);
    if (info_obj::GetGoSlot()) throw std::runtime_error("the open machine can't be left");
  }
  chooseMachine(number);
  // Serves as the wait for loading too, and throws when nothing comes to rest in time. The lobby
  // at rest would satisfy it as well, hence the look at the slot afterwards.
  greet(evening);
  if (!info_obj::GetGoSlot()) throw std::runtime_error(fmt::format("S{:03} does not open", number));
}

void playTour(Evening& evening, int count) {
  const Json machines = evening.ask(Json::object({{"do", "machines"}}));
  for (const Json& machine : machines.entries()) {
    enterMachine(evening, machine.at("number").asInt());
    playEveryWay(evening);
    playRounds(evening, count);
    // Only machines that the server marks with replays are played off line too, after their rounds
    // on line.
    if (machine.at("replays").asBool()) playRounds(evening, count, true);
  }
}
