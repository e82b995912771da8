#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/Callback.h"

#include "slot/MonoState.h"

namespace tessarine {

class S004;
class S004ReelMachine;
class SpinInfo;
struct IWebResponse;

// A game to which three candies may lead, on a stage of its own. It is made of a record, its States, and
// GameUpdate() with a line for each of them:
//
//   S004BonusBoy::S004BonusBoy()
//       : S004BonusGame({.type = GameType::BOYGAME, .music = "bgm_boybasic", .ready = States::Ready,
//                        .result = States::Result}) {}
//
// What all games do is here: they ask for all their spins at once, spin the machine's reels, show and pay
// what these win, and hand back. A game adds to OnStart(), OnServerRespon() and OnGameEnd() only what is its
// own.
//
// The machine's first one is no game, but holds the one that plays.
class S004BonusGame : public MonoState {
 public:
  // Also the number that the server gives a game, and the colour of the sign. The last one is only a name.
  enum class GameType {
    Normal,
    WHEELGAME,
    GIRLGAME,
    BOYGAME,
    STEPMOTHERGAME,
    DADGAME,
    WITCHGAME,
    BIRDGAME,
    FREEGAME
  };
  struct Data {
    GameType type = GameType::Normal;
    std::string music;
    StateValue ready;                             // it waits: for the answer, or while a win is counted
    StateValue result;                            // its reels have come to rest; none: it turns none
    int least = 1, most = 99;                     // spins that an answer must hold; 0: it asks for none
    int plays = 99;                               // and no more of them
    float spinDuration = 1, stopDuration = 0.2f;  // until its first reel may stop, and from one to the next
  };

  S004BonusGame() : S004BonusGame(Data{}) {}
  explicit S004BonusGame(Data data) : data(std::move(data)) {}

  // ---- the one that plays, asked of the first ----
  void ChangeGame(S004BonusGame& next);  // itself: none
  S004BonusGame& GetGame();              // itself while there is none, or one without an answer
  GameType GetGameType() const;
  void GameUpdateCall();
  void EndGame() { currentGame_ = nullptr; }  // without its OnGameEnd()

  // ---- the life of a game ----
  virtual void Init(S004& machine);
  virtual void OnStart() {}         // behind the curtain; everything common has been done
  virtual void OnServerRespon() {}  // the answer is in, and its first spin is reels().spinInfo
  virtual void GameUpdate() {}      // a frame, from when the curtain has opened
  virtual void OnGameEnd() {}       // behind the curtain; the total shows

  // ---- told by the reels ----
  virtual bool SetEndResult();                      // all rest; false: the result isn't the game's
  virtual void reelFalls(int) {}                    // onto its result
  virtual bool isHeard(int) const { return true; }  // a reel that lands
  virtual void Result(S004ReelMachine&, bool) {}    // a box has come to rest; true: with sound and words

  bool Equals(GameType type) const { return data.type == type; }
  std::uint64_t GetTotalPlay() const { return GameTotalPay; }

  const Data data;
  std::uint64_t GameTotalPay = 0;  // won in this game so far

 protected:
  S004& slot() const { return *slot_; }
  S004ReelMachine& reels() const;  // the main set
  int spinsLeft() const { return spinsLeft_; }
  std::uint64_t Payout(const SpinInfo& spin) const;
  std::uint64_t MultiPayout(const SpinInfo& spin) const;

  // Spins the reels of `order`, which stop one after the other, onto the next result; others stand still.
  // `words` follow in the ticker.
  void Spin(const std::vector<int>& order, engine::Callback<> words);
  void takeSpin();  // the next result, for a game that looks at it before it spins

  // Lines, ticker and counter; then the coins are paid and the game goes on with `next`.
  void showWin(std::uint64_t coins, StateValue next);
  void ComputePay(std::uint64_t coins, bool isTotalCount = false);  // into the totals, which the ticker tells
  void handBack();
  void ask();  // for all spins

 private:
  void start();
  void end();
  void take(IWebResponse& answer);
  void giveUp();
  void UpdateCredit();

  engine::Ref<S004> slot_;
  engine::Ref<S004BonusGame> currentGame_;
  int record_ = 0;          // of the answer, the next to be taken
  int spinsLeft_ = 0;       // of the answer
  bool isTaken_ = false;    // the next spin's result is known
  bool isGivenUp_ = false;  // no answer could be had
};

}  // namespace tessarine
