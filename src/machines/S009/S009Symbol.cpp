/*
 * Describes a cell by one clip per state and adds a tap handler for the bonus. A tap is passed to
 * the machine's S009BonusGame, and the cell reacts only if that accepts it.
 */
#include "engine/Animation.h"
#include "engine/Class.h"

#include "foundation/SoundManager.h"
#include "machines/S009/S009.h"
#include "machines/S009/S009BonusGame.h"
#include "slot/kit/KitSymbol.h"

namespace tessarine {

// In the shooting bonus a tap on a cell fires a shot, once.
class S009Symbol : public KitSymbol {
 public:
  S009Symbol() : KitSymbol(data()) {}
  static const SymbolLook& data();
  void ChangeState(States state) override;
  void OnTouchSymbol();

  bool isShot = false;
};

const SymbolLook& S009Symbol::data() {
  static const SymbolLook look{.acts = {{States::Base, {clip("01_Base")}},
                                        {States::Off, {clip("02_Off")}},
                                        {States::Win, {clip("03_Win")}},
                                        {States::On, {clip("04_On")}},
                                        {States::PreWin, {clip("06_PreWin")}}}};
  return look;
}

void S009Symbol::ChangeState(States state) {
  KitSymbol::ChangeState(state);
  // Entering either state makes the cell ready for a new shot.
  if (state == States::PreWin || state == States::Spin) isShot = false;
}

void S009Symbol::OnTouchSymbol() {
  S009BonusGame& bonus = *object().getInParents<S009>()->BonusGame;
  // The flag is tested first, so a cell already shot never reaches OnClickSymbol. A refused tap
  // leaves the flag clear, and the cell can be tapped again.
  if (isShot || !bonus.OnClickSymbol()) return;
  isShot = true;
  playSound("se_bonuspick");
  picture()->get<engine::ClipPlayer>()->play("05_BonusSymbolBang");
}

static const engine::Class<S009Symbol, KitSymbol> declared("S009Symbol", [](auto& c) {
  c.method("OnTouchSymbol", &S009Symbol::OnTouchSymbol);
});

}  // namespace tessarine
