/*
 * Shows and enables the buttons of a machine's control bar according to a table with one row per
 * state. ChangeState looks up the row, applies it to the spin, auto and stop buttons, and then
 * switches the info buttons together with the app's IsSpinReady flag. The rest refreshes the
 * player's display, starts level-up celebrations, highlights newly unlocked bets and chooses
 * between offer, deal shop and shop. The classic and wide bars, also defined here, override the
 * parts in which their layouts differ.
 */
#include "slot/UIButton.h"

#include "engine/Class.h"

#include "foundation/MyInfo.h"
#include "foundation/Util.h"
#include "shell/ApplicationManager.h"
#include "slot/Pieces.h"
#include "slot/SlotInfo.h"
#include "slot/UIClassicButton.h"
#include "slot/UILevelUp.h"
#include "slot/UIUserInfo.h"
#include "slot/UIWideButton.h"

namespace tessarine {
namespace {

// Show and Hide change only visibility, On only whether the button reacts; ShowOn and ShowOff make
// it visible and set both.
enum class Do { Keep, Hide, Show, ShowOn, ShowOff, On };
// OnWithSpin turns the info buttons on only if the spin button is visible.
enum class InfoButtons { Keep, Off, On, OnWithSpin };

// What a state does to the panel. A row for one button of two touches the auto button in auto-play
// and the spin button otherwise.
struct Panel {
  Do spin, autoPlay, stop;
  InfoButtons info;
  bool oneOfTwo = false;
};
// Rows are found by the number of the state, so their order must follow UIButton::State. Hands and
// HandsSkip come after the last row, and ChangeState ignores them.
constexpr Panel panels[] = {
    {Do::Keep, Do::Keep, Do::Keep, InfoButtons::Off},              // Start
    {Do::Hide, Do::Keep, Do::ShowOn, InfoButtons::Keep},           // Spin
    {Do::Show, Do::Keep, Do::Hide, InfoButtons::On},               // Stop
    {Do::Hide, Do::Show, Do::Keep, InfoButtons::Off},              // AutoPlay
    {Do::Show, Do::Hide, Do::Keep, InfoButtons::On},               // AutoStop
    {Do::Keep, Do::Hide, Do::Show, InfoButtons::Keep},             // AutoSpinStop
    {Do::ShowOff, Do::ShowOff, Do::Hide, InfoButtons::Off, true},  // FreeBonusStop
    {Do::On, Do::Keep, Do::Keep, InfoButtons::OnWithSpin},         // EnableSpin
    {Do::Keep, Do::On, Do::Keep, InfoButtons::Keep},               // EnableAuto
    {Do::On, Do::On, Do::Keep, InfoButtons::Off, true},            // SkipEnable
};

void apply(const engine::Ref<engine::Button>& button, Do what) {
  if (!button) return;
  if (what == Do::Hide || what == Do::Show || what == Do::ShowOn || what == Do::ShowOff) {
    button->setActive(what != Do::Hide);
  }
  if (what == Do::ShowOn || what == Do::On) button->interactable = true;
  if (what == Do::ShowOff) button->interactable = false;
}

void setShown(const engine::Ref<engine::Button>& button, bool shows) {
  if (button && button->object().active() != shows) button->setActive(shows);
}

// A place past the end gives none, which lets a bar have fewer buttons than the enums name. The
// index must not be negative.
engine::Ref<engine::Button> buttonAt(const std::vector<engine::Ref<engine::Button>>& buttons, int index) {
  return index < static_cast<int>(buttons.size()) ? buttons[index] : nullptr;
}

}  // namespace

// Its label dims with its plate.
void UIButton::enable(const engine::Ref<engine::Button>& button, bool on) {
  if (!button) return;
  button->interactable = on;
  if (const auto label = partOf<engine::Text>(button->object(), "Label")) label->setAlpha(on ? 1 : 0.5f);
}

engine::Ref<engine::Button> UIButton::info(int index) const {
  return buttonAt(arrInfoButton, index);
}

engine::Ref<engine::Button> UIButton::spin(int index) const {
  return buttonAt(arrSpinButton, index);
}

void UIButton::created() {
  oldLevel = myInfo().Level;
  uiLevelUP = partOf<UILevelUp>(object(), "LevelUp");
  if (const auto player = info(Player)) uiUserInfo = player->get<UIUserInfo>();
  // The countdown is the text on the offer's first child. Without it offerTime stays empty, and
  // showOffer leaves the countdown out.
  const auto offer = info(Offer);
  if (offer && offer->object().childCount() > 0) offerTime = offer->object().child(0)->get<engine::Text>();
}

void UIButton::destroyed() {
  for (const auto* buttons : {&arrSpinButton, &arrInfoButton}) {
    for (const auto& button : *buttons) {
      if (button) button->removeListeners();
    }
  }
}

// ---- the panel ----

void UIButton::ChangeState(State state, bool isAutoPlay) {
  if (static_cast<std::size_t>(state) >= std::size(panels)) return;
  const Panel& panel = panels[static_cast<std::size_t>(state)];
  // For a row marked oneOfTwo just one of these two lines applies; for the others both do.
  // SkipEnable in auto-play, for example, enables the auto button and leaves spin alone.
  if (!panel.oneOfTwo || !isAutoPlay) apply(spin(SpinPress), panel.spin);
  if (!panel.oneOfTwo || isAutoPlay) apply(spin(AutoPress), panel.autoPlay);
  apply(spin(StopPress), panel.stop);
  const bool on = panel.info != InfoButtons::Off;
  if (panel.info == InfoButtons::Keep) return;
  // While the spin button is hidden, EnableSpin leaves the info buttons and IsSpinReady as they
  // were. The row needs a spin button to exist.
  if (panel.info == InfoButtons::OnWithSpin && !spin(SpinPress)->object().active()) return;
  ActivateInfoButtons(on);
}

// Here the state names the button to be seen: Spin shows the spin button, whereas in ChangeState
// it hides that button and shows stop. Other states change no visibility, but all three buttons
// are enabled in any case.
void UIButton::DirectChangeState(State state) {
  if (state == State::Spin || state == State::Stop || state == State::AutoPlay) {
    setShown(spin(SpinPress), state == State::Spin);
    setShown(spin(AutoPress), state == State::AutoPlay);
    setShown(spin(StopPress), state == State::Stop);
  }
  InteractableSpinBtn(true);
}

void UIButton::ActivateInfoButtons(bool active) {
  // Buttons and flag change together, so IsSpinReady also goes down in states such as Start and
  // AutoPlay, which turn the info buttons off.
  for (const auto& button : arrInfoButton) enable(button, active);
  ApplicationManager::Instance().IsSpinReady = active;
}

bool UIButton::InteractableSpinButton() const {
  return spin(SpinPress)->interactable;
}

void UIButton::InteractableSpinBtn(bool flag) {
  for (const auto& button : arrSpinButton) enable(button, flag);
}

void UIButton::InteractableHandsBtn(bool flag) {
  enable(info(LeftHands), flag);
  enable(info(RightHands), flag);
}

// ---- level-ups and bets they unlock ----

void UIButton::UpdateUserInfo() {
  uiUserInfo->UpdateUserInfo(false);
}

void UIButton::CheckLevelUp(engine::Callback<const std::string&>, const std::string& countingSound) {
  // With no level-up bonus waiting, a plain refresh of the player's display is enough.
  if (myInfo().LevelUpBonusList.empty()) {
    UpdateUserInfo();
  } else {
    uiUserInfo->ShowLevelUp(uiLevelUP, {}, countingSound);
  }
}

// Compares the last limit in the list that the player has reached with the level of the last
// notice. With limits 1, 5, 10, level 7 and oldLevel 4, unlocked is 5, so the highlight shows and
// oldLevel becomes 7. The next call finds 7 >= 5 and returns false. The limits are expected to
// rise along the list.
bool UIButton::BetLockCheck() {
  if (myInfo().LevelUpBonusList.empty()) return false;
  int unlocked = 0;
  for (const int limit : slotInfo().betLevelLimit) {
    if (limit <= myInfo().Level) unlocked = limit;
  }
  if (oldLevel >= unlocked) return false;
  BetButtonAction(true);
  oldLevel = myInfo().Level;
  return true;
}

void UIButton::BetButtonAction(bool play) {
  // The highlight is the first child of the bet button, so that button must have one.
  if (const auto bet = info(Bet)) setShown(bet->object().child(0), play);
}

// ---- special offer ----

void UIButton::SpecialOfferButton(bool specialOffer) {
  if (!info(Offer)) return;
  showOffer(specialOffer, DealShop, true);
  // Completes a choice of one among three: the offer comes first, then the deal shop while it is
  // open, and the ordinary shop only when neither applies.
  setShown(info(Shop), !specialOffer && !myInfo().DealShopOpen());
}

void UIButton::showOffer(bool specialOffer, int dealShop, bool tinted) {
  setShown(info(Offer), specialOffer);
  setShown(info(dealShop), !specialOffer && myInfo().DealShopOpen());
  if (!specialOffer || !offerTime) return;
  // The countdown is yellow while the player button can be used and takes the default colour
  // otherwise, so it follows the state of the info buttons.
  if (tinted) {
    constexpr engine::Color yellow{241 / 255.0f, 1, 0, 1};
    const auto player = info(Player);
    offerTime->color = player && player->interactable ? yellow : engine::Color{};
  }
  const int left = myInfo().IsPackageTime();
  // The text is built anew only when the remaining time has changed.
  if (left == offerLeft_) return;
  offerLeft_ = left;
  offerTime->set(Util::GetDayTimeString(left));
}

// ---- other layouts ----

void UIClassicButton::created() {
  UIButton::created();
  levelUp = find("LevelUp_classic");
  setShown(levelUp, false);
}

void UIClassicButton::CheckLevelUp(engine::Callback<const std::string&>, const std::string& countingSound) {
  // A layout without its own level-up object falls back to the plain refresh, even with bonuses
  // waiting.
  if (levelUp && !myInfo().LevelUpBonusList.empty()) {
    uiUserInfo->ShowLevelUp(levelUp, {}, countingSound);
  } else {
    UpdateUserInfo();
  }
}

// In this layout the deal shop is switched at the place that the enum calls Bet. The shop button
// is not touched, and the countdown keeps its colour.
void UIClassicButton::SpecialOfferButton(bool specialOffer) {
  showOffer(specialOffer, Bet, false);
}

// This bar shows no celebration: it refreshes the player's display even when bonuses are waiting.
void UIWideButton::CheckLevelUp(engine::Callback<const std::string&>, const std::string&) {
  UpdateUserInfo();
}

// Also uses the Bet place for the deal shop, but tints the countdown as the base bar does.
void UIWideButton::SpecialOfferButton(bool specialOffer) {
  showOffer(specialOffer, Bet, true);
}

static const engine::Class<UIButton> declared("UIButton", [](auto& c) {
  c.field("arrInfoButton", &UIButton::arrInfoButton);
  c.field("arrSpinButton", &UIButton::arrSpinButton);
});
static const engine::Class<UIClassicButton, UIButton> declaredClassic("UIClassicButton");
static const engine::Class<UIWideButton, UIButton> declaredWide("UIWideButton");

}  // namespace tessarine
