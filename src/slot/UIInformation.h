#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/Animation.h"
#include "engine/Draw.h"

namespace tessarine {

// The ticker above the reels. It knows nothing of the game: it shows what it was last told and runs
// the counts of its numbers. At most one of its four parts is seen; one without parts is mute.
class UIInformation : public engine::Component {
 public:
  void created() override;
  virtual void HideAll();
  virtual void InitFreeGames(std::uint64_t won = 0);
  virtual void Welcome();
  virtual void Congratulations(float delay);  // 0: the prompt to spin doesn't follow
  virtual void PressSpin();
  virtual void GoodLuck();
  virtual void SpinStarts() { GoodLuck(); }  // a paid one
  virtual void Jackpot();
  virtual void CheckPressSpinToPlay(bool isCheck, float delay);
  virtual engine::Routine UpdatePressSpin(float duration);
  virtual void SetWinChip(std::uint64_t) {}  // the last win, beside the ticker where a machine shows it
  virtual void SpinWin(std::uint64_t win, bool isNumberCount, const std::string& countingSound);
  virtual engine::Routine UpdateSpinWin();
  virtual void ShowWinPayLine(const std::string& strInfo, int iWinLine, std::uint64_t uWinMoney, int length,
                              bool isContainCurrency);
  virtual void CountFreeGame(int count);
  virtual void CountFreeGames(int freeCount, const std::string& countingSound, bool isLooping, float duration,
                              float startTime, bool isOnlyCountSound);
  virtual engine::Routine UpdateFreeCount(std::string countingSound, bool isLooping, float duration,
                                          float startTime, bool isOnlyCountSound);
  virtual void SkipFreeWin();
  virtual void FreeWin(std::uint64_t win, const std::string& countingSound);
  virtual engine::Routine UpdateFreeWin();

  std::string welcomeText;
  std::vector<engine::Color> arrColor;  // welcome, good news, press spin, none, wins

  engine::Ref<engine::ClipPlayer> aniMoveText;
  engine::Ref<engine::Text> textMove;
  engine::Ref<engine::ClipPlayer> aniBlinkText;
  engine::Ref<engine::Text> textBlink;
  engine::Ref<engine::Object> goMultiLineText;
  engine::Ref<engine::Text> textWin, textCount;
  engine::Ref<engine::ClipPlayer> aniTextCount;
  engine::Ref<engine::Object> goSingleLineText;
  engine::Ref<engine::Text> textSingle;

  bool isCheckPressSpin = false;
  float waitingTimer = 0;
  bool isSpinWin = false;
  std::uint64_t oldWinChip = 0, winChip = 0;  // the free games' total: shown, to show
  int totalLength = 16;
  bool isStill = false;  // messages neither move nor blink: they share the one line
  bool isFreeWin = false, isFreeCount = false;
  bool isOneTimeSoundPlay = false;
  int oldFreeCount = 0, freeCount = 0, oldCount = 0;
  float timer = 0;  // of the win that is counted
  std::string countingSound;
  float duration = 0;

 protected:
  // Where a line shows: moving or blinking.
  void line(const engine::Ref<engine::ClipPlayer>& part, const engine::Ref<engine::Text>& label,
            int colorIndex, const std::string& text);
  void singleLine(const std::string& text, int colorIndex = 4);
  virtual void showFreeCount(int count);
  void countSpinWin(std::uint64_t win, float seconds, const std::string& sound);
  // The amounts, while they count and at rest.
  virtual void writeSpinWin(std::uint64_t coins, bool counts);
  virtual void writeFreeWin(std::uint64_t coins, bool counts);
  virtual void spinWinCounted() {}
  engine::Color color(int index) const;

 private:
  void endFreeCount();
  void endFreeWin();

  engine::RoutineHandle pressSpin_, freeCounting_;
  float promptDelay_ = 0;  // that pressSpin_ waits
};

}  // namespace tessarine
