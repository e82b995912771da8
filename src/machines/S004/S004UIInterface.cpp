/*
 * Plays the clips, banners and sounds round the reels and leads the screen from one game to the
 * next. Init has to come first, because lighting candies and changing games both reach the machine
 * through slot. isCollectUp and activateCandy remember what is already showing, so a repeated call
 * doesn't play a clip again. PlayCandyAnimation starts a routine that runs over many frames and
 * reports through its callback at the end.
 */
#include "machines/S004/S004UIInterface.h"

#include <algorithm>

#include "engine/Class.h"
#include "engine/Random.h"

#include "foundation/SoundManager.h"
#include "machines/S004/S004.h"
#include "machines/S004/S004NeonsignEffect.h"
#include "machines/S004/S004ReelMachine.h"
#include "machines/S004/bonus/S004BonusGame.h"
#include "slot/SlotInfo.h"

namespace tessarine {

void S004UIInterface::Init(S004& machine) {
  slot = &machine;
  BonusWinEnd();
}

// ---- the panel of the free games ----

void S004UIInterface::StartFreeGame() {
  CandyCollect->setActive(true);
  // exchange sets the flag and returns its old value, so a panel that is already up stays as it
  // is.
  if (std::exchange(isCollectUp, true)) return;
  CandyCollect->play("ColletUP");
  playSound("se_freecount");
}

void S004UIInterface::FreeEnd() {
  if (std::exchange(isCollectUp, false)) CandyCollect->play("ColletDOWN");
}

// ---- candies ----

void S004UIInterface::ShowCollectCandy(int candyCount) {
  for (std::size_t i = 0; i < activateCandy.size() && static_cast<int>(i) < candyCount; ++i) {
    // Only candies not yet lit play: with one alight, a count of 2 plays just the second.
    if (std::exchange(activateCandy[i], true)) continue;
    slot->neonsignEffect->Show(S004NeonsignEffect::State::BonusWin);
    CandyAnis[i]->play("Colletcandy");
    playSound("se_candy.mp3");
  }
}

void S004UIInterface::HideCandy(int candyCount) {
  // From the last candy down to candyCount: 1 puts out places 2 and 1 and keeps 0. The test comes
  // before the decrement, so the unsigned index ends the loop at 0.
  for (std::size_t i = activateCandy.size(); i-- > 0 && static_cast<int>(i) >= candyCount;) {
    if (std::exchange(activateCandy[i], false)) CandyAnis[i]->play("Colletcandy2");
  }
}

// ---- the roulette ----

bool S004UIInterface::BonusWin(bool retrigger, int candyCount) {
  playSound("se_textse.mp3");
  // Only this case leaves the music playing and the other banner off.
  if (retrigger && candyCount == 3) {
    ReTrigger->setActive(true);
    return true;
  }
  Look->setActive(true);
  playSound("se_bonuswin.mp3");
  stopMusic();
  return false;
}

void S004UIInterface::BonusWinEnd() {
  Look->setActive(false);
  ReTrigger->setActive(false);
}

void S004UIInterface::playAll(const std::string& clip) {
  for (const auto& character : Charecters) character->play(clip);
}

// Never the same one twice in a row.
void S004UIInterface::RandomPattern(int num) {
  const int last = static_cast<int>(Charecters.size()) - 1;
  int chosen = engine::Random::range(0, last + 1);
  // A repeat moves on to its neighbour, and the last one steps back: of six, 2 becomes 3 and 5
  // becomes 4.
  if (chosen == RandomSel) chosen += chosen == last ? -1 : 1;
  RandomSel = chosen;
  for (int i = 0; i < num; ++i) {
    // With num above 1 each draw is independent, so one character may come up twice and fewer than
    // num light up.
    const int lit = num == 1 ? chosen : engine::Random::range(0, last + 1);
    Charecters[lit]->play("Charecter_base");
  }
  SoundManager::Instance().Play(fmt::format("se_character0{}.mp3", CharacterSoundCount), 0.6f, false);
  CharacterSoundCount = CharacterSoundCount % 4 + 1;
}

void S004UIInterface::ShowBonusSelect(int bonusGameNo, const std::string& winState,
                                      const std::string& loseState) {
  if (bonusGameNo == 1) playAll(winState);  // the wheel is everyone's
  if (bonusGameNo < 2 || bonusGameNo > 7) return;
  static constexpr std::array<std::size_t, 6> places{0, 1, 2, 3, 5, 4};
  playAll(loseState);
  // Everyone has been given loseState by now, and the winner's clip replaces it. Games 6 and 7 are
  // crossed over: 6 goes to character 5, and 7 to character 4.
  Charecters[places[bonusGameNo - 2]]->play(winState);
}

// ---- from game to game ----

void S004UIInterface::PlayCandyAnimation(engine::Callback<> changed, S004BonusGame& nextGame) {
  run(CandyAnimation(std::move(changed), &nextGame));
}

// Both parameters are held by value, as the routine goes on after its caller has returned.
engine::Routine S004UIInterface::CandyAnimation(engine::Callback<> changed,
                                                engine::Ref<S004BonusGame> nextGame) {
  S004BonusGame& games = *slot->arrBonusGames.front();
  // The first entry of arrBonusGames stands for the main game, so going to it means going back.
  const bool goesBack = nextGame.get() == &games;
  CandyAni->setActive(true);
  CandyAni->play("BGStart");
  playSound("se_screencandy.mp3");
  slot->HideNeonsign();
  co_await engine::seconds(CandyAni->length("BGStart"));

  // The games of the characters bring scenery of their own.
  games.ChangeGame(*nextGame);
  MainBackGround->setActive(goesBack || nextGame.get() == slot->BonusGame(1));
  while (!slot->reelMachine->isReadyToStopReels) co_await engine::nextFrame();
  // GetGame is asked after ChangeGame, so the answer reaches the new game, and not before the
  // reels are ready to stop. Until then the sweets stay closed.
  games.GetGame().OnServerRespon();
  co_await engine::nextFrame();

  CandyAni->play("BGEnd");
  playSound("se_screencandy.mp3");
  if (goesBack) {
    SoundManager::Instance().PauseBGM();
    playSound("me_end.mp3");
  }
  co_await engine::seconds(4);
  if (!slotInfo().IsRemainBonusGames()) CharecterBaseAll();  // they are glad that one is back
  changed();
}

static const engine::Class<S004UIInterface> declared("S004UIInterface", [](auto& c) {
  c.field("MainBackGround", &S004UIInterface::MainBackGround);
  c.field("Look", &S004UIInterface::Look);
  c.field("ReTrigger", &S004UIInterface::ReTrigger);
  c.field("CandyAni", &S004UIInterface::CandyAni);
  c.field("CandyCollect", &S004UIInterface::CandyCollect);
  c.field("CandyAnis", &S004UIInterface::CandyAnis);
  c.field("Charecters", &S004UIInterface::Charecters);
  c.method("ShowNomalGame", &S004UIInterface::ShowNomalGame);
});

}  // namespace tessarine
