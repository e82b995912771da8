/*
 * Plays the case bonus from the first pick to the return to the bonus game. fill lays down the
 * prizes in the order they come out, and OnPressCase hands out the next one whichever case is
 * pressed, with count as the shared place in that list. Two routes lead to the end: LastCase after
 * six wins, or SoldOut once an Empty prize turns up, and both finish in close. isSoldOut is set
 * before either starts, so no press gets through while they run.
 */
#include "machines/S005/S005RingCases.h"

#include <algorithm>
#include <stdexcept>

#include "engine/Class.h"

#include "foundation/Debug.h"
#include "foundation/SoundManager.h"
#include "foundation/Util.h"
#include "machines/S005/S005.h"
#include "machines/S005/S005BonusGame.h"
#include "machines/S005/S005Effects.h"
#include "machines/S005/S005UIInformation.h"
#include "slot/PickInfo.h"
#include "slot/SlotInfo.h"
#include "slot/kit/NeonSign.h"

namespace tessarine {

using Sign = NeonSign::State;

void S005RingCases::Init(S005& machine) {
  slot_ = &machine;
  setActive(false);
  Reset();
}

// win adds to the totals in SlotInfo, so they start from zero here, or an earlier bonus would be
// counted in. The prizes go too, so fill has to come after this.
void S005RingCases::Reset() {
  prizes_.clear();
  count = 0;
  isSoldOut = false;
  slotInfo().FreeGamesTotalPayout = 0;
  slotInfo().FreeGamesCount = 0;
  for (std::size_t i = 0; i < arrAnimators.size(); ++i) show(i, Closed);
}

void S005RingCases::fill(const PickInfo& pick) {
  // The new list is built and checked apart. When a check throws, prizes_ still holds what it had.
  std::vector<Prize> prizes;
  for (std::size_t i = 0; i < std::min(pick.winKindList.size(), pick.dividendList.size()); ++i)
    prizes.push_back({static_cast<Kind>(pick.winKindList[i]), pick.dividendList[i]});
  // An Empty prize ends the picking, so a list may be short if it has one. With Empty at index 2,
  // found is 2 and the third press sells out. Without one, at least six prizes are needed, or
  // OnPressCase would read past the end.
  const auto end =
      std::find_if(prizes.begin(), prizes.end(), [](const Prize& prize) { return prize.kind == Empty; });
  const auto found = std::min(static_cast<std::size_t>(end - prizes.begin()), picks);
  if (end == prizes.end() && found < picks) throw std::runtime_error("fewer prizes than cases");
  // Zero is refused just among the prizes that can be won; those behind the Empty one are merely
  // shown.
  if (std::any_of(prizes.begin(), prizes.begin() + static_cast<std::ptrdiff_t>(found),
                  [](const Prize& prize) { return prize.value == 0; }))
    throw std::runtime_error("a prize of nothing");
  prizes_ = std::move(prizes);
}

// The animator's number is also the record of a case's state: OnPressCase, LastCase and SoldOut
// read it back to find the cases still closed.
void S005RingCases::show(std::size_t index, Kind kind) {
  arrAnimators[index]->setInteger("Kind", kind);
}

// Credits are held as multiples of the bet: a value of 20 at a bet of 500 is written as 10,000 in
// its short form. For a kind that is neither credits nor free games the text stays and takes on
// just the colour.
void S005RingCases::write(std::size_t index, const Prize& prize, engine::Color color) {
  arrText[index]->color = color;
  if (prize.kind == FreeGames) {
    arrText[index]->set("FREE\nGAMES\n+" + Util::AddComma(static_cast<int>(prize.value)));
  } else if (prize.kind == Credits) {
    arrText[index]->set("CREDITS\n" + Util::ShortFormatNumber(prize.value * slotInfo().Bet, 10));
  }
}

// ---- a pick ----

void S005RingCases::OnPressCase(int index) {
  const auto place = static_cast<std::size_t>(index);
  // A case already opened must not use up another prize, nor may a press count after the end has
  // begun.
  if (isSoldOut || arrAnimators.at(place)->getInteger("Kind") != Closed) return;
  Debug::LogFormat("S005RingCases.Update():: hit.collider.name=RingCaseOpen_{}", index);
  playSound("se_caseopen");
  const Prize prize = prizes_[count++];
  show(place, prize.kind);
  // The line about the previous prize may still be waiting for its turn; left running, it would
  // write over the news of this one.
  stop(telling_);
  if (prize.kind == Empty) {
    isSoldOut = true;
    slot_->HideNeonsign();
    // The totals may still be counting up from the last prize, so they jump to their end first.
    slot_->ticker().SkipBonusCount();
    run(SoldOut());
    return;
  }
  write(place, prize,
        prize.kind == FreeGames ? engine::Color{1, 0, 1, 1} : engine::Color{1, 0.92f, 0.016f, 1});
  win(prize);
  slot_->bonusGame->hostess->play("Applaud");
  // The sixth win closes the bonus even though cases are left. LastCase then shows the total
  // itself, so tell is not started.
  isSoldOut = count == picks;
  if (isSoldOut) {
    run(LastCase());
  } else {
    slot_->neonsignEffect->Show(Sign::FreeWin);
    telling_ = run(tell(prize));
  }
}

// Free games are just added up here, while credits are also passed on as a win at once, both times
// multiplied by the bet.
void S005RingCases::win(const Prize& prize) {
  SlotInfo& info = slotInfo();
  if (prize.kind == FreeGames) {
    info.FreeGamesCount += static_cast<int>(prize.value);
  } else if (prize.kind == Credits) {
    info.FreeGamesTotalPayout += prize.value * info.Bet;
    slot_->winOffLine(prize.value * info.Bet);
  }
}

void S005RingCases::showTotal() {
  slot_->ticker().ShowBonusWinOrFreeCount(slotInfo().FreeGamesTotalPayout, slotInfo().FreeGamesCount);
}

// First the prize, then what it adds up to, unless the next case comes before.
engine::Routine S005RingCases::tell(Prize prize) {
  co_await engine::seconds(1);
  if (prize.kind == FreeGames) {
    slot_->ticker().ShowBonusFreeGames(static_cast<int>(prize.value));
  } else {
    slot_->ticker().ShowBonusCredits(prize.value * slotInfo().Bet);
  }
  co_await engine::seconds(2);
  showTotal();
}

// ---- the end ----

engine::Routine S005RingCases::LastCase() {
  slot_->HideNeonsign();
  showTotal();
  co_await engine::seconds(1);
  for (std::size_t i = 0; i < arrAnimators.size(); ++i) {
    if (arrAnimators[i]->getInteger("Kind") != Closed) continue;
    arrText[i]->set({});
    show(i, LeftClosed);
    break;
  }
  co_await engine::seconds(1);
  co_await close();
}

// count already stands behind the Empty prize. With eight prizes and Empty at index 2 it is 3, so
// the five left over go in grey into the five closed cases, from first to last. The loop ends when
// either cases or prizes run out.
engine::Routine S005RingCases::SoldOut() {
  co_await engine::seconds(1);
  if (count < prizes_.size()) slot_->ticker().SoldOut();
  for (std::size_t i = 0; i < arrAnimators.size() && count < prizes_.size(); ++i) {
    if (arrAnimators[i]->getInteger("Kind") != Closed) continue;
    write(i, prizes_[count++], {0.5f, 0.5f, 0.5f, 1});
    show(i, Revealed);
  }
  co_await engine::seconds(2);
  showTotal();
  co_await close();
}

// The cases shut half a second before the bonus game is told to end, and the object is switched
// off last.
engine::Routine S005RingCases::close() {
  co_await engine::seconds(1.5f);
  for (std::size_t i = 0; i < arrAnimators.size(); ++i) show(i, Closed);
  co_await engine::seconds(0.5f);
  slot_->bonusGame->end();
  setActive(false);
}

static const engine::Class<S005RingCases> declared("S005RingCases", [](auto& c) {
  c.field("arrAnimators", &S005RingCases::arrAnimators);
  c.field("arrText", &S005RingCases::arrText);
  c.method("OnPressCase", &S005RingCases::OnPressCase);
});

}  // namespace tessarine
