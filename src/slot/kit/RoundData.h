#pragma once
#include <map>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/Geometry.h"

#include "foundation/SoundManager.h"
#include "slot/MonoState.h"
#include "slot/Slot.h"
#include "slot/kit/Ask.h"
#include "slot/kit/NeonSign.h"

namespace tessarine {

// What the next press of the spin button plays.
struct Turn {
  std::optional<Ask> ask;   // none: the answer came ahead, or the machine asks for a pick
  bool needsBet = false;    // refused when the balance doesn't cover it; auto-play then ends
  bool takesBet = false;    // off the balance
  bool turnsReels = true;   // a pick doesn't
  bool isFreeGame = false;  // counted when its answer is taken
};

// What is left to see once a round has nothing more to show and the player's turn comes.
struct Rest {
  enum class Words { None, YouWon, Congratulations, Jackpot };
  Words words = Words::None;
  std::optional<float> prompt;  // "Press Spin to Play", after so many seconds
  bool showsWin = false;        // once more, or line by line until the next spin
  bool allFirst = false;        // all its lines together, then one by one
};

// The states of most roots. One that has others lists all of its own.
enum class RootStates {
  None,
  Init,
  DelayAuto,
  AutoPlay,
  Spin,
  BigWin,
  Bonus,
  Jackpot,
  FreeGamesResult,
  FreeGamesBigWin,
  ReadyPopup = 1000
};

// What a machine's rounds are made of. The values given here are those of most machines, so that a
// machine names only what is its own.
struct RoundData {
  // The machine's own numbers for what every machine does. of<States>() finds them by their names. What a
  // machine doesn't have is passed over.
  struct States {
    StateValue none, init, delayAuto, autoPlay, spin, bigWin, jackpot, freeTotal, freeBigWin, readyPopup;
    template <class E>
    static States of() {
      States states{.none = E::None, .init = E::Init, .spin = E::Spin};
      if constexpr (requires { E::AutoPlay; }) states.autoPlay = E::AutoPlay;
      states.delayAuto = states.autoPlay;
      if constexpr (requires { E::DelayAuto; }) states.delayAuto = E::DelayAuto;
      if constexpr (requires { E::BigWin; }) states.bigWin = E::BigWin;
      if constexpr (requires { E::Jackpot; }) states.jackpot = E::Jackpot;
      if constexpr (requires { E::FreeGamesResult; }) states.freeTotal = E::FreeGamesResult;
      if constexpr (requires { E::FreeGamesBigWin; }) states.freeBigWin = E::FreeGamesBigWin;
      if constexpr (requires { E::ReadyPopup; }) states.readyPopup = E::ReadyPopup;
      return states;
    }
  };
  enum class Sounds { ByHand, WithoutAutoPlay, Always };  // when a press on the spin button is heard
  enum class Moment { Spin, FreeSpin, Win, FreeWin, BigWin, Over };  // of the sign: what begins, or is over
  // What the sign shows; nothing new at a moment left out. signOf<States>() finds a sign's own states by
  // their names.
  using Sign = std::vector<std::pair<Moment, StateValue>>;
  template <class E>
  static Sign signOf() {
    Sign sign{{Moment::Spin, E::None}, {Moment::Over, E::None}};
    if constexpr (requires { E::FreeSpin; }) sign.emplace_back(Moment::FreeSpin, E::FreeSpin);
    if constexpr (requires { E::FreeWin; }) sign.emplace_back(Moment::FreeWin, E::FreeWin);
    if constexpr (requires { E::BigWin; }) sign.emplace_back(Moment::BigWin, E::BigWin);
    if constexpr (requires { E::BigWinOrJackpotWin; })
      sign.emplace_back(Moment::BigWin, E::BigWinOrJackpotWin);
    sign.emplace_back(Moment::Win, E::Win);
    sign.emplace_back(Moment::FreeWin, E::Win);  // unless it has its own
    return sign;
  }
  struct Jackpot {
    enum class Restart { WithResult, BeforePopup, AfterPopup, Never };
    Restart restart = Restart::AfterPopup;  // of the meter that has been won
    bool byCount = false;                   // each number of symbols has a celebration of its own
    bool saysWin = false;                   // "YOU WON!" before the popup
  };
  struct FreeGames {
    Music music{"bgm_freegame.mp3", 0.6f};
    float total = 3, boostedTotal = 5;  // seconds that the total is shown
    float celebration = 0;              // and then until a big one is celebrated
    // On classic machines the bar counts the total, and it stays so long after that.
    std::string words = "YOU WON! {}", sound = "se_wincount";
    float wait = 1, seconds = 1;  // before the count, and while it runs
    std::optional<float> told;    // so long only, and the bar is empty
  };

  std::string code;               // "S002"
  std::string pressLog = "Slot";  // begins the log line of a pressed spin button
  std::string holdLog = "Slot";   // and of one that is held
  States states = States::of<RootStates>();
  int normalSymbols = 8;
  std::vector<int> specialSymbols;  // in the order of their pictures
  Ask spin = Ask::Spin, freeSpin = Ask::FreeSpin;
  bool hasOneBet = false;        // that plays all lines, however many are drawn
  bool replays = true;           // off line; else the server is asked also then
  bool replaysPicks = false;     // the same for picks
  std::vector<int> meterDigits;  // of each jackpot meter; 16 for those not named
  bool metersCount = false;      // up to what a new bet can win

  // What a press sounds like: one sound, several or none.
  std::map<Slot::Press, std::vector<std::string>> sounds{
      {Slot::Press::Spin, {"se_button01"}}, {Slot::Press::Stop, {"se_button01"}},
      {Slot::Press::Auto, {"se_button01"}}, {Slot::Press::Bet, {"se_button02"}},
      {Slot::Press::Shop, {"se_button02"}}, {Slot::Press::Info, {"se_button02"}}};
  void soundAlike(const std::string& sound) {
    for (auto& [button, all] : sounds) all = {sound};
  }
  Music music{"bgm_basic", 0.6f};  // of the base game; one without a name is silence
  Sounds spinSounds = Sounds::ByHand;
  std::string start = "se_reelstart";  // sounds as the reels start

  float hold = 1;                        // seconds that the spin button is held for auto-play
  float delayAuto = 1, autoPlay = 0.3f;  // seconds before an automatic spin: after a popup, always
  bool endsAutoPlayLate = false;         // a spin that is due comes, although the player has ended auto-play
  float creditsDelay = 0;                // seconds from the end of a popup to the count of the balance
  std::string creditsSound = "se_wincount";  // of that count, and after a small win
  Jackpot jackpot;
  FreeGames freeGames;
  Sign sign = signOf<NeonSign::State>();

  Rest afterBigWin{.showsWin = true};  // once its popup has closed
  Rest afterJackpot{.words = Rest::Words::Jackpot, .prompt = 5.0f};
  std::optional<Rest> afterSmallJackpot;  // one that isn't a big win; else the same
  Rest afterFreeGames{.words = Rest::Words::Congratulations, .prompt = 5.0f};
  Rest afterNothing{.prompt = 1.5f};  // free games that brought nothing
};

}  // namespace tessarine
