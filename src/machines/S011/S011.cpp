/*
 * Drives a slot with two picks around its free games. A bonus win sends one request whose answer
 * fills both boards; the potion pick yields a number of free games, and the ring pick after them
 * multiplies FreeGamesTotalPayout. Clips set part of the pace, by events that start the player's
 * time and by calling ShowBonusWin, and delayed calls do the rest. A board's isOpen flag decides
 * whether a tap or a timeout counts, and whether the free games end with a ring pick.
 */
#include "machines/S011/S011.h"

#include "engine/Class.h"

#include "foundation/DataManager.h"
#include "foundation/Debug.h"
#include "foundation/MyInfo.h"
#include "foundation/SoundManager.h"
#include "foundation/TweenText.h"
#include "foundation/Util.h"
#include "machines/S011/PickBoard.h"
#include "machines/S011/S011Reel.h"
#include "protocol/IWebResponse.h"
#include "shell/Tween.h"
#include "slot/PickInfo.h"
#include "slot/SlotInfo.h"
#include "slot/SymbolType.h"
#include "slot/UIButton.h"
#include "slot/UIInformation.h"
#include "slot/hooks/BaseNeonsignEffect.h"
#include "slot/hooks/BaseReelMachine.h"

namespace tessarine {
namespace {

using Sign = BaseNeonsignEffect::State;

constexpr float potionWinDelay = 6, pickGameEndDelay = 6, boosterDelay = 5;

struct S011UIInformation : UIInformation {
  S011UIInformation() { totalLength = 10; }
};

}  // namespace

const HookData& S011::hookData() {
  static const HookData data = [] {
    HookData data("S011");
    data.linePause = 0.5f;
    data.finaleFollows = true;
    data.opens = {5,  23, 23, 23, 5,  //
                  3,  0,  20, 0,  1,  //
                  22, 5,  5,  5,  22};
    // The rush board starts as a copy, so this line must come before the changes: its first five
    // cells become 5, wild, 7, wild, 5 and the rest stay the same.
    data.opensInRush = data.opens;
    data.opensInRush[1] = data.opensInRush[3] = SymbolType::Wild;
    data.opensInRush[2] = 7;
    return data;
  }();
  return data;
}

void S011::step() {
  BaseSlot::step();
  spinAni->setInteger("Mood", neonsignEffect->shownState.number());  // the witch reads the sign
  // While a jackpot wheel is there, neither pick can run out of time.
  if (JackpotWheel) return;
  // A timeout goes the way of a tap on place 0. Taking the prize closes the board, so the next
  // frame doesn't pick again.
  if (freegamePick->isTimeOver(MAX_SELECT_TIME)) OnClickFreegameItem(0);
  if (bonusPick->isTimeOver(MAX_SELECT_TIME)) OnClickBonusItem(0);
}

// ---- spins ----

void S011::OnSlotSpinStart() {
  spinAni->play(slotInfo().IsRemainFreeGames() ? "GamePlayEff_BonusGame" : "GamePlayEff_Spin");
}

void S011::OnSlotSpinStop() {
  spinAni->play("GamePlayEff_None");
  // The cast relies on this machine's reels all being S011Reel.
  for (const auto& reel : reelMachine->reels) static_cast<S011Reel&>(*reel).rainbowEffect->setActive(false);
}

void S011::calmReels() {
  for (const auto& reel : reelMachine->reels) static_cast<S011Reel&>(*reel).ChangeBigtoNormal();
}

// Those that a potion holds are started by its clip.
void S011::OnSlotWinFreeSpin() {
  if (reelMachine->reelSetInfo->HasFreeGameSymbol)
    after(object(), 2, {&*reelMachine, &BaseReelMachine::SetEnableSpin});
}

// ---- potions ----

void S011::OnSlotWinBonus() {
  playSound("se_bonuswin");
  after(object(), 2, {this, &S011::StartPickGame});
}

void S011::StartPickGame() {
  calmReels();
  animator->play("PGame1Start");
  neonsignEffect->Show(Sign::PickGame);
  playMusic({"bgm_pickbasic1.mp3"});
  // Emptied before asking, so that jackpots left from earlier can't be read as ring prizes.
  slotInfo().newBaseJackpotList.clear();
  // The first callback copies the ring prizes out of the list before lay overwrites it. The second
  // lays empty lists, which the boards fill with ones, so there is still something to pick.
  askPick(*this, Ask::Pick,
          {this,
           [this](IWebResponse&) {
             const auto& times = slotInfo().newBaseJackpotList;
             lay(DataManager::Instance().pickInfo->dividendList, {times.begin(), times.end()});
           }},
          {this, [this] { lay({}, {}); }});
}

// The answer tells of the rings where others announce new jackpots.
void S011::lay(std::vector<std::uint64_t> games, std::vector<std::uint64_t> times) {
  slotInfo().newBaseJackpotList = slotInfo().baseJackpotList;
  freegamePick->lay(std::move(games));
  bonusPick->lay(std::move(times));
}

void S011::RecieveAnimationSpecialEvent(const std::string& event, engine::Object&) {
  if (event == "FreeSelect") freegamePick->invite();
  if (event == "BonusSelect") bonusPick->invite();
}

void S011::OnClickFreegameItem(int place) {
  // Rejects taps before the board is laid and after a potion has been taken.
  if (!freegamePick->isOpen) return;
  const auto games = static_cast<int>(freegamePick->take(place));
  neonsignEffect->Show(Sign::PickSelect);
  playSound("se_pick1");
  animator->play(fmt::format("Posion{}Win", place));
  freespinText->set(std::to_string(games));
  // The number is captured by value, since the free games start only when the potion's clip has
  // had its six seconds.
  after(object(), potionWinDelay, {this, [this, games] { reelMachine->WinFreeGames(games); }});
}

// ---- rings ----

void S011::OnSlotResultFreeSpin() {
  calmReels();
  // The ring board is open only if a potion pick laid it and no ring was taken since. Free games
  // won in another way go straight to the celebration.
  if (!bonusPick->isOpen) {
    after(object(), 2, {this, &S011::celebrate});
    return;
  }
  slotInfo().IsRemainBonusGames(true);
  animator->play("FreeGameWin");
  after(object(), 1.7f, {this, [this] {
                           playMusic({"bgm_pickbasic2.mp3"});
                           neonsignEffect->Show(Sign::PickGame);
                         }});
}

void S011::OnClickBonusItem(int place) {
  if (!bonusPick->isOpen) return;
  const std::uint64_t times = bonusPick->take(place);
  // Set before the ring's clip starts, because that clip calls ShowBonusWin.
  isSumDue_ = true;
  neonsignEffect->Show(Sign::PickSelect);
  playSound("se_pick2");
  animator->play(fmt::format("Ring{}Win", place));
  if (ani_multiply) ani_multiply->setActive(false);
  // Decided now, before the total is multiplied; with nothing won there is no doubling to wait
  // for.
  const bool doubles = myInfo().UseItemBooster() && slotInfo().FreeGamesTotalPayout > 0;
  // Without doubling the round closes at 6 seconds and cleans up at 9.5; with it, at 11 and 14.5.
  const float end = pickGameEndDelay + (doubles ? boosterDelay : 0);
  after(object(), 2.5f, {this, [this, times] { multiply(times); }});
  after(object(), end, {this, &S011::endBonus});
  after(object(), end + 3.5f, {this, [this] {
                                 slotInfo().IsRemainBonusGames(false);
                                 neonsignEffect->Show(Sign::None);
                                 // The multiplied total becomes the win before celebrate opens the
                                 // popup.
                                 slotInfo().WinTotalPayout = slotInfo().FreeGamesTotalPayout;
                                 celebrate();
                                 ticker().HideAll();
                               }});
}

void S011::multiply(std::uint64_t times) {
  std::uint64_t& total = slotInfo().FreeGamesTotalPayout;
  // The old total is written first and multiplied last. With 500 won and a ring of 3, the texts
  // read 500 and x3, the total becomes 1500, and ShowBonusWin later counts up to that. A total of
  // zero hides the multiplier and the sum.
  resultText->set(Util::ShortFormatNumber(total, 12));
  powText->set(fmt::format("x{}", times));
  sumText->set({});
  powText->setActive(total > 0);
  sumText->setActive(total > 0);
  total *= times;
}

void S011::ShowBonusWin() {
  // The flag is cleared as it is read, so a clip that calls again doesn't restart the count.
  if (!std::exchange(isSumDue_, false)) return;
  sum_.start(sumText, {.to = slotInfo().FreeGamesTotalPayout,
                       .seconds = 0.7f,
                       .digits = 12,
                       .wait = 1,
                       .doubles = myInfo().UseItemBooster(),
                       .badge = ani_multiply});
}

void S011::endBonus() {
  animator->play("PGameEnd");
  ticker().HideAll();
  if (slotInfo().FreeGamesTotalPayout > 0) ticker().Congratulations(0);
}

void S011::celebrate() {
  // Only results up to WinType::Win give the auto button back from here, after 1.4 seconds.
  if (reelMachine->ShowWinPopup() > WinType::Win) return;
  after(object(), 1.4f, {this, [this] { uiButton->ChangeState(UIButton::State::EnableAuto); }});
}

// ---- a small win in a panel of its own ----

void S011::OnShowNormalWin(std::uint64_t price) {
  Debug::Log("S011::OnShowNormalWin()");
  normalWin->setActive(true);
  AddTween(winPrice->object(), Util::TweenText(0, price, 10, 1));
  after(object(), 2, {this, &S011::OnCloseWinPopup});
}

void S011::OnCloseWinPopup() {
  normalWin->setActive(false);
}

static const engine::Class<S011, BaseSlot> declared("S011", [](auto& c) {
  c.field("freegamePick", &S011::freegamePick);
  c.field("bonusPick", &S011::bonusPick);
  c.field("animator", &S011::animator);
  c.field("spinAni", &S011::spinAni);
  c.field("freespinText", &S011::freespinText);
  c.field("resultText", &S011::resultText);
  c.field("powText", &S011::powText);
  c.field("sumText", &S011::sumText);
  c.field("ani_multiply", &S011::ani_multiply);
  c.field("normalWin", &S011::normalWin);
  c.field("winPrice", &S011::winPrice);
  c.field("MAX_SELECT_TIME", &S011::MAX_SELECT_TIME);
  c.method("OnClickFreegameItem", &S011::OnClickFreegameItem);
  c.method("OnClickBonusItem", &S011::OnClickBonusItem);
  c.method("ShowBonusWin", &S011::ShowBonusWin);
});
static const engine::Class<S011UIInformation, UIInformation> declaredBar("S011UIInformation");

}  // namespace tessarine
