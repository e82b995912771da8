/*
 * Leads from the won bonus through the cases into the free games. ShowBonusGame asks for the
 * picks; an answer fills the cases and opens the curtain, and OnShowRingCases then brings them
 * out. Whether the cases close or the request fails, end() takes over, and it either announces the
 * free games or lets the slot go on at once. The flags and counts it goes by are in the shared
 * slotInfo().
 */
#include "machines/S005/S005BonusGame.h"

#include "engine/Class.h"

#include "foundation/DataManager.h"
#include "foundation/SoundManager.h"
#include "machines/S005/S005.h"
#include "machines/S005/S005RingCases.h"
#include "machines/S005/S005UIInformation.h"
#include "protocol/IWebResponse.h"
#include "slot/SlotInfo.h"

namespace tessarine {

void S005BonusGame::Init(S005& machine) {
  slot_ = &machine;
  ringCases->Init(machine);
}

// ---- the cases ----

void S005BonusGame::ShowBonusGame() {
  slotInfo().IsWinBonusGames = false;
  slotInfo().IsRemainBonusGames(true);
  // Emptied before the request, as open() fills the cases again from the new answer.
  ringCases->Reset();
  askPick(*slot_, Ask::PickEx, {this, &S005BonusGame::open}, {this, &S005BonusGame::giveUp});
}

void S005BonusGame::open(IWebResponse&) {
  ringCases->fill(*DataManager::Instance().pickInfo);
  playMusic({"bgm_bonusgame.mp3", 0.5f});
  slot_->ticker().InitFreeGames();
  animator->setBool("IsBonusGameOpen", true);
}

void S005BonusGame::OnShowRingCases() {
  ringCases->setActive(true);
  slot_->ticker().PickACase();
  hostess->play("Present");
}

void S005BonusGame::giveUp() {
  // The round is closed as usual after an error; otherwise the bonus would stay marked as
  // remaining and the slot would not go on.
  showPickError();
  end();
}

// ---- what follows ----

void S005BonusGame::end() {
  const SlotInfo& info = slotInfo();
  slotInfo().IsRemainBonusGames(false);
  // Called with a count of zero as well. After it goOn() comes once on either path: at once
  // without free games, else at the end of StartFreeGame, 2 seconds later.
  slot_->free.start(info.FreeGamesCount, info.FreeGamesTotalPayout);
  if (info.FreeGamesCount > 0) {
    run(StartFreeGame());
  } else {
    slot_->free.goOn();
  }
}

engine::Routine S005BonusGame::StartFreeGame() {
  animator->setBool("IsFreeGameOpen", true);
  hostess->play("Idle");
  slot_->ticker().CountFreeGame(slotInfo().FreeGamesCount);
  co_await engine::seconds(2);
  slot_->startFreeMusic();
  playSound("me_freestart");
  slot_->free.goOn();
}

void S005BonusGame::ShowResult() {
  // The bools for the open curtain go first, or they could lead the animator out of the empty
  // state again.
  animator->clearBools();
  animator->play("BonusGameNone");
  hostess->play("Idle");
}

// For clips of the boards.
void S005BonusGame::Result() {
  result_.start(uiResultNumber, {.to = slotInfo().FreeGamesTotalPayout,
                                 .digits = 9,
                                 .sound = "se_wincount",
                                 .done = {this, &S005BonusGame::ShowResult}});
}

static const engine::Class<S005BonusGame> declared("S005BonusGame", [](auto& c) {
  c.field("ringCases", &S005BonusGame::ringCases);
  c.field("animator", &S005BonusGame::animator);
  c.field("hostess", &S005BonusGame::hostess);
  c.field("uiResultNumber", &S005BonusGame::uiResultNumber);
  c.method("OnShowRingCases", &S005BonusGame::OnShowRingCases);
  c.method("Result", &S005BonusGame::Result);
});

}  // namespace tessarine
