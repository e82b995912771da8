#pragma once
#include <vector>

#include "engine/Animation.h"
#include "engine/Draw.h"

namespace tessarine {

class S054ReelMachine;

// Genies and wilds that stay over the reels while these turn on. Each cell of the window has one; genies
// below one another are a single tall one, which the lowest of them draws.
class S054HoldWild : public engine::Component {
 public:
  // What a cell shows is told by flags: "IsWild", "IsGeni1" to "IsGeni4" by height, and how each of them
  // goes.
  class HoldSymbol : public engine::Component {
   public:
    void created() override;
    void Show();
    void HoldOff();
    void Hide();
    void EventHide();  // what stands there, without what makes it go

    enum Look { Wild, Genie };
    int Index = 0;
    int SymbolIndex = Wild;
    bool Hold = false;   // shown already, or part of a taller genie
    bool Event = false;  // its look can go
    int Count = 1;       // rows of the genie
    engine::Ref<engine::Animator> ani;
  };

  void CreatefreeWild();
  bool FreeSetting(int index, bool wild);  // the cell takes part; false when it did already
  void SetHold(int index, bool hold, int count);
  void Active();
  void Active(int index);
  void HoldOff();
  void Spin();  // all drop away
  void Clear();
  void AllHide();

  engine::Ref<engine::Mask> mask;  // on while they drop, with the image behind them
  engine::Ref<engine::Image> Image;
  engine::Ref<S054ReelMachine> reelMachine;
  engine::Ref<engine::Object> parent;                 // of the cells
  engine::Ref<engine::Object> holdWild;               // the template of one
  std::vector<engine::Ref<HoldSymbol>> holdWildList;  // reel by reel, from the top
  std::vector<engine::Ref<HoldSymbol>> activeList;

 private:
  void comeBack();  // from where they dropped to
  HoldSymbol& cell(int index) const { return *holdWildList.at(index); }
};

}  // namespace tessarine
