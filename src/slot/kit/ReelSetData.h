#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/Geometry.h"

#include "slot/MonoState.h"
#include "slot/Symbol.h"
#include "slot/kit/RoundData.h"

namespace tessarine {

// What a spin can win. A record gives the order in which it is shown.
enum class Outcome { FreeGames, Bonus, Respin, Jackpot, Win };

// The states of most reel sets. One that has others lists all of its own.
enum class ReelStates { Ready, Start, Spin, Result, Win, WinLine, WinLineEnd, WinJackpot, ReadyPopup = 1000 };

// What a reel set shows and when. The values given here are those of most machines; times are seconds.
struct ReelSetData {
  // The set's own numbers. of<States>() finds them by their names; those that it doesn't name get numbers
  // that no set has. `stopped` is the state after the last reel has come to rest, Result unless the set has
  // one before it.
  struct States {
    StateValue ready, start, spin, stopped, result, win, winLine, winLineEnd, winJackpot, freeEnd, readyPopup;
    template <class E>
    static States of() {
      States states{.ready = E::Ready,
                    .start = E::Start,
                    .spin = E::Spin,
                    .stopped = E::Result,
                    .result = E::Result,
                    .win = E(1001),
                    .winLine = E(1002),
                    .winLineEnd = E(1003),
                    .winJackpot = E(1004),
                    .freeEnd = E(1005),
                    .readyPopup = E(1000)};
      if constexpr (requires { E::Win; }) states.win = E::Win;
      if constexpr (requires { E::WinLine; }) states.winLine = E::WinLine;
      if constexpr (requires { E::WinLineEnd; }) states.winLineEnd = E::WinLineEnd;
      if constexpr (requires { E::WinLineEffect; }) states.winLineEnd = E::WinLineEffect;
      if constexpr (requires { E::WinJackpot; }) states.winJackpot = E::WinJackpot;
      if constexpr (requires { E::FreeEnd; }) states.freeEnd = E::FreeEnd;
      return states;
    }
  };

  // ---- reels ----

  // What scrolls past. Nothing of it is ever paid.
  struct Fillers {
    struct Plant {
      int symbol;
      int percent = 100;                // of the spins
      int reel = -1;                    // all, each by its own luck
      std::optional<bool> inFreeGames;  // or only outside them; else always
    };
    std::vector<int> paid,
        free;                   // ids that may come, each as likely; none given: the normal ones and the wild
    std::vector<Plant> plants;  // once in a strip
    bool hasBlanks = false;     // they take turns with symbols
    bool waitsForTurn = false;  // the strip says when the result fits on them; else what shows does
    std::optional<int> alone;   // in the middle of the window it has none like it just outside
    std::vector<int> opens;     // the window before the first spin, row by row
  };
  // How long the next reel waits, while something may come: `spinDelay` in place of `stopDuration`.
  struct Teaser {
    enum class Rule {
      Never,
      Scatter,  // free and bonus symbols while the third may land, jackpot symbols while every reel has one
      Leading,  // each of the first reels has one
      Pair,     // the first two reels raise hope for the last one
    };
    Rule rule = Rule::Never;
    bool endsAtThree = false;      // three of them, and nothing more is awaited
    std::optional<float> seconds;  // in place of `spinDelay`
    float boost = 0;               // a held reel turns so much faster, and only then its cells spin
  };
  // What the stop button does.
  struct Stop {
    enum class Snap {
      AllAtRest,  // the reels land in turn, at once, and then onto their places
      AtOnce,     // all that still turn, as soon as the last one may
      Never,
    };
    Snap snap = Snap::AllAtRest;
    float wait = 0;          // between two reels
    bool keepsEarly = true;  // a press before the answer is heeded once that is in
    std::string sound;       // as they snap
  };

  // What the frames round the reels show, where a machine has any. of<EffectType>() finds its own effects by
  // their names.
  struct Frames {
    StateValue none, spin, hold, rainbow, win, bigWin;
    StateValue jackpot;  // of the reels that have won it, where these are marked
    StateValue landed;   // as its reel comes to rest; none given: it goes on until the last one has
    StateValue special;  // of later reels that land with a special sound, without more to hope for
    template <class E>
    static Frames of() {
      Frames frames{.none = E::None, .spin = E::None, .rainbow = E::Rainbow};
      if constexpr (requires { E::Spin; }) frames.spin = E::Spin;
      if constexpr (requires { E::Landed; }) frames.landed = E::Landed;
      if constexpr (requires { E::Hold; }) frames.hold = E::Hold;
      if constexpr (requires { E::HoldEffect; }) frames.hold = E::HoldEffect;
      if constexpr (requires { E::Win; }) frames.win = frames.bigWin = E::Win;
      if constexpr (requires { E::NormalWin; }) frames.win = E::NormalWin;
      if constexpr (requires { E::BigWin; }) frames.bigWin = E::BigWin;
      if constexpr (requires { E::Jackpot; }) frames.jackpot = E::Jackpot;
      return frames;
    }
  };

  // ---- wins ----

  struct PayLines {
    enum class Form { None, Ribbons, OneColor, Thin };  // ribbons: in the pool's own colours
    Form form = Form::Ribbons;
    float margin = 0.5f, depth = 2, height = 0.05f;
    engine::Color color;
  };
  struct Special {  // so many of a symbol win what it stands for
    static constexpr int none = -99;
    int symbol = none, least = 3, most = 99;
    bool countsApart = false;  // else the other kinds count too, but one must be of this kind
    bool fillsRow = false;     // the whole middle row, and nothing else
    bool isNamed = false;      // by the answer, as line 100 and more; the window doesn't tell
    bool inFreeGames = true;   // wins there too
  };
  struct Counter {  // of small wins, over the reels
    engine::Vec3 place{0, -320, 0}, scale{0.85f, 0.85f, 0};
    std::string parent;  // an object of the machine; none: its root
  };
  enum class LineSound { Never, FirstPass, EveryPass };

  // What the log lines of a spin and of its results begin with. None given: the machine's code and the usual
  // words.
  std::string log, resultLog;
  States states = States::of<ReelStates>();

  Fillers fillers;
  Teaser teaser;
  Stop stop;
  Frames frames;
  std::string spinSound = "se_reelspin";  // of the last reel; may be none
  bool loopsSpinSound = true;
  int spinSounds = 3;                     // of classic machines, a new one each spin
  std::string landSound = "se_reelstop";  // of each reel

  Special free{21, 3}, bonus, jackpot{23, 5};
  bool countsGamesApart = false;  // in the answer's own field: its multiple is what the window pays
  // What the spin itself pays comes before a feature begins its own total.
  std::vector<Outcome> order{Outcome::Jackpot, Outcome::Win, Outcome::Respin, Outcome::Bonus,
                             Outcome::FreeGames};
  bool metersRiseWithoutBet = true;

  PayLines payLines;
  Counter counter;
  std::optional<engine::Vec3> winPlace;  // where the counter goes for a line win
  float counterWait = 0;                 // until it starts
  std::optional<float> buttonBack;       // a small win keeps the spin button away until so long after that
  float buttonRests = 0;                 // else it comes so long after the reels
  float bigWin = 0, jackpotWin = 2;      // until their popups come
  bool jackpotRests = false;             // its symbols are quiet again by then
  float freeRest = 0;                    // after a free game has been shown
  bool saysBigWin = true;                // "Congratulations!!!" meanwhile

  std::string winSound = "se_reelwin";                 // as they light up; may be none
  std::string jackpotSound = "me_congratulation.mp3";  // may be none
  bool hasCycle = true;             // wins are shown line by line until the next spin, else once
  float oneLine = 1, allLines = 2;  // seconds of the cycle
  LineSound lineSound = LineSound::EveryPass;
  bool allSound = false;  // the same as all of them show again
  Symbol::States betweenLines = Symbol::States::Off, allLit = Symbol::States::On;

  Rest nothingWon{.prompt = 1.5f}, winCounted{.showsWin = true}, featureOver{.prompt = 1.5f};
};

}  // namespace tessarine
