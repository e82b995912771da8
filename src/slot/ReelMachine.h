#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "slot/Grid.h"
#include "slot/MonoState.h"
#include "slot/ReelSetInfo.h"
#include "slot/SpinInfo.h"
#include "slot/Symbol.h"
#include "slot/WinLine.h"

namespace tessarine {

class PayLinesPool;
class Reel;
class Slot;
enum class ResponseType;

// Base of every reel set: the block of reels that one result fills. It builds reels and cells, fills
// the strips that scroll past, lets the result land in them and shows what won. When reels start and
// stop, and what comes after, is each machine's own story in its frame step.
class ReelMachine : public MonoState {
 public:
  void step() override;  // keeps the special offer's button up to date
  void destroyed() override;

  virtual void Init(Slot& slot, int index, int payLines);
  virtual void SetStartPosition();
  virtual void CreateReelDataArray();
  void CreateReelAndSymbol();
  virtual engine::Vec2 GetSymbolPosition(int col,
                                         int row) const;  // row 0 is the hidden cell below the window

  // Drawn pay lines: in the pool's own colours, in one colour, or as thin lines in one colour.
  virtual void CreatePayLinesPool(float margin, float z, float lineHeight);
  virtual void CreateOneColorPayLinesPool(engine::Color color, float margin, float z, float lineHeight);
  virtual void CreatePayLinesPool(engine::Color color, float margin, float z, float lineHeight);

  virtual void InitReelSymbol(bool isFirstReelStopReady);  // before a spin
  virtual void RandomReelSymbols(int mode);
  virtual void NextRandomReelSymbols();
  virtual void Spin() {}
  virtual void StartSpin();

  // ---- the answer ----
  // Copies the result that this set shows, and from it what pays. Nothing has changed when it throws
  // because the answer's window is too short. A set that the answer doesn't name shows the first window and
  // wins nothing.
  virtual void readWindow();
  virtual void layWindow();          // among what else lands
  virtual void OnResponseSuccess();  // reads, lays, and puts into the strips what lands
  void splice();
  virtual void placeResult(Reel&) {}  // may shift the reel's stop index before the strip takes the result
  virtual void OnResponse(ResponseType) {}
  void SetReadyToStopReels() { isReadyToStopReels = true; }

  virtual float cellPitch() const { return symbolSize.y + spacing.y; }  // from one cell of a reel to the next
  virtual void SetForcedStopReels() {}
  virtual void SetForcedStopReel(int) {}
  virtual bool IsForcedStopReels(int reelIndex) const;  // true for the last reel of a forced stop
  bool IsLastReel(int index) const { return index == lastReelIndex; }
  bool IsStoppingAllReels() const;
  bool IsStoppedAllReels() const;

  // The window's cells and their states.
  virtual engine::Ref<Symbol> cellAt(int row, int reel) const;  // that shows a cell of the window
  engine::Ref<Symbol> GetSymbol(int reelIndex, int symbolNum) const;
  virtual void ChangeAllSymbolState(Symbol::States state);
  void ShowWinSymbol(int reelIndex, int symbolNum, Symbol::States winState, Symbol::States loseState);
  virtual void ShowWinSymbol(int symbolNum);
  virtual void ChangeWinSymbol(Symbol::States state);
  virtual void ShowWinSymbol(const WinLine& winLine, Symbol::States state);
  virtual void ShowAllWinLineAndSymbol();
  virtual void ResetWinLinesAndSymbols();
  virtual void SideSymbolChange(Symbol::States state);
  virtual WinLine ShowOneWinLineAndSymbol(int winLineCount);
  virtual void PaylineReset();

  // Strips that alternate blanks and symbols may stop only where the landing window fits on.
  virtual bool CheckReelStripsOrder(int index, int stopIndexCount) const;
  virtual void CheckReelLineEffect(int) {}  // a reel has landed

  // Strips from the machine's data files: rows of codes, one for each reel, under the keys "W0", "W1" and on,
  // or as they are named. {} in a file's name is the machine's number; no name = the usual one.
  Grid readStrips(const std::string& file, const char* keys = "W", int first = 0) const;
  virtual void SetReelStripsJson(int downCount, int upCount, std::string assetName = {});
  virtual void SetFreeReelStripsJson(std::string assetName = {});
  virtual void SetSpinRandomIndex();  // which symbols the codes mean, drawn anew for each spin
  virtual int GetJsonReelStripsSymbolIndex(int jsonData) const;
  virtual int GetJsonFreeReelStripsSymbolIndex(int) const { return -1; }

  // Set by the template.
  engine::Ref<Reel> reelClone;
  engine::Ref<Symbol> symbolClone;
  int reelRows = 0, reelCols = 0;
  engine::Vec2 symbolSize, spacing;
  int reelStripsLength = 0;
  float maxSpeed = 50, minSpeed = 20, speed = 5;  // speed: the step of each frame
  int spinUp = 20, bounce = 20;
  float spinDuration = 1, stopDuration = 0.2f,
        spinDelay = 2;  // first reel, next reel, while a feature may come
  bool isLastReelSet = false;
  int payRows = 0;   // rows that pay: all, if none are named
  int firstRow = 0;  // where they begin among the reels' rows

  engine::Vec2 startPosition;  // centre of reel 0, height of the top cell
  engine::Ref<PayLinesPool> payLinesPool;
  std::uint64_t tempBet = 0;
  std::vector<engine::Ref<Reel>> reels;
  Grid reelStrips;                                        // [reel, position]: server ids that scroll past
  Grid jsonReelStrips, jsonFreeReelStrips;                // [reel, row of the file]
  std::vector<int> arrDownSymbolIndex, arrUpSymbolIndex;  // what the file's codes mean in this spin
  Grid window;                                            // [row, reel]: what pays
  Grid serverReelStrips;                                  // [row, reel]: what lands
  std::vector<int> reelStopIndexes;
  int reelSetIndex = 0;  // 0 = the main set
  int lastReelIndex = 0;
  bool isReadyToStopReels = false;  // the answer is in
  bool isStopAllReels = false;
  bool isForcedStopReels = false;
  bool isManualStopReel = false;
  bool isCheckAutoPlay = false;
  float checkAutoPlayTimer = 0;
  bool isPlayRainbowSound = false;
  engine::Ref<Slot> slot;
  std::shared_ptr<ReelSetInfo> reelSetInfo;
  int spinInfoIndex = 0;  // which of an answer's results this set shows
  SpinInfo spinInfo;      // a copy of it: the next answer may come while it is being shown

 protected:
  struct Column {
    engine::Ref<engine::Object> holder;  // of a reel's cells
    float x;
  };
  virtual Column columnOf(Reel& reel) const;
  virtual void calmCells();                       // before a spin
  void keepWindow();                              // what the cells show now counts as the last result
  void openWith(const std::vector<int>& window);  // before the first spin, row by row
  // "se_rainbow", which sounds while something may come. Starting it while it sounds does nothing.
  void startRainbow(float volume = 1, bool loops = false);
  bool endRainbow();  // false if it didn't sound

 private:
  template <class F>
  void makePool(float z, F&& draw);
  template <class F>
  void eachWindowCell(F&& visit) const;
  void placeLines();  // over the rows that pay

  float linesAtTop_ = 0;  // height of the drawn lines while the window begins with the first row
};

}  // namespace tessarine
