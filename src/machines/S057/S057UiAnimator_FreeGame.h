#pragma once
#include "engine/Animation.h"
#include "engine/Draw.h"

namespace tessarine {

// Counts the gold buffaloes of the free games, and shows how one animal after the other joins the herd.
class S057UiAnimator_FreeGame : public engine::Component {
 public:
  enum class FreeAniType { None, Egale, Cougar, Wolf, Deer };  // in the order in which they join

  void InitFreeGameSymbol();
  void AddGoldBuffaloCount();
  // The animal joins once in each run of free games: `change` as it turns into buffaloes, `end` after the
  // clip.
  void FreeSymbolEgale(engine::Callback<> change, engine::Callback<> end);
  void FreeSymbolCougar(engine::Callback<> change, engine::Callback<> end);
  void FreeSymbolWolf(engine::Callback<> change, engine::Callback<> end);
  void FreeSymbolDeer(engine::Callback<> change, engine::Callback<> end);
  FreeAniType AniType() const { return aniType; }  // that joined last
  static int needed(FreeAniType last);             // gold buffaloes in all for the one after `last`

  // ---- called by the clips ----
  void OnChangeSymbol();
  void EndEvent();

  engine::Ref<engine::Animator> ani_mode;
  engine::Ref<engine::Text> totalGoldBuffaloCount, remainGoldBuffalCount;
  engine::Ref<engine::ClipPlayer> aniBuffalo;  // the one beside the count

 private:
  void join(FreeAniType animal, engine::Callback<> change, engine::Callback<> end);
  void UpdateSymbolCount();

  FreeAniType aniType = FreeAniType::None;
  int nTotalCount = 0;
  engine::Callback<> EventChangeSymbol, EventEnd;
};

}  // namespace tessarine
