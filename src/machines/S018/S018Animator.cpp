/*
 * Plays the clips of the stall and fills its texts, from the board through the free games to the
 * wheel. Control runs both ways: the reel machine and the board call in to start a clip, and clips
 * call back the methods registered at the end, which send the reel machine to its next state or
 * start the light's next run. The amounts shown come from the board's total_divided, the counts
 * from the slot info and the server's answer.
 */
#include "machines/S018/S018Animator.h"

#include "engine/Class.h"

#include "foundation/DataManager.h"
#include "foundation/SoundManager.h"
#include "foundation/Util.h"
#include "machines/S018/S018FreeGame.h"
#include "machines/S018/S018ReelMachine.h"
#include "machines/S018/S018UIInformation.h"
#include "slot/PickInfo.h"
#include "slot/ReelSetInfo.h"
#include "slot/SlotInfo.h"

namespace tessarine {
namespace {

void write(const S018Animator::Texts& texts, const std::string& words) {
  for (const auto& text : texts) text->set(words);
}

const PickInfo& pick() {
  return *DataManager::Instance().pickInfo;
}

}  // namespace

// ---- the board ----

void S018Animator::BounsStart() {
  // The board comes first, because SetText() shows its total: zero after Init(), the earlier
  // winnings after Retrigger().
  freeGame->Init();
  SetText();
  write(text_TotalFreeWin, "0");
  playSound("se_wolf");
  ani->play("BonusGameOpen");
}

void S018Animator::Retrigger() {
  freeGame->Retrigger();
  SetText();
  ani->play("FreeGame_Retrigger");
}

void S018Animator::SetText() {
  prizeCount = static_cast<int>(pick().dividendList.size());
  write(text_PrizeCount, std::to_string(prizeCount));
  write(text_FreeGameCount, std::to_string(slotInfo().FreeGamesCount));
  write(text_SymbolCount, std::to_string(reelMachine->reelSetInfo->SpecialSymbolCount));
  // The first prize runs without BonusGameStart(), so it is taken off here. With three prizes the
  // text says 3 and prizeCount is 2; the further ones then show 2 and 1, and at 0 the board goes
  // on to its result. An empty list gives -1, which ends the board just the same.
  --prizeCount;
  showPot();
}

void S018Animator::showPot() {
  tm_TotalCredit->set(Util::ShortFormatNumber(freeGame->total_divided, 5));
}

void S018Animator::BonusGameStart() {
  text_PrizeCount.back()->set(std::to_string(prizeCount--));
  ani->play("BonusGameStart02");
}

void S018Animator::BonusGetCredit() {
  // Spin() has added the prize before the light set out, but the text jumps to the new total here,
  // once the piece has shown it.
  showPot();
  playSound("se_selectionwin3.mp3");
  ani->play("BonusGameGetCredit");
}

void S018Animator::BonusGameResult(bool multi) {
  write(text_TotalCredit, Util::ShortFormatNumber(freeGame->total_divided, 5));
  // A first board with a single prize has no sum to spell out. After a retrigger the list begins
  // with the old total, so even one new prize makes a sum.
  if (!multi) {
    ani->play("BonusGameResult");
    return;
  }
  std::string list;
  const auto& prizes = freeGame->divided_List;
  for (std::size_t i = 0; i < prizes.size(); ++i) {
    // The fifth entry opens a second line: a + b + c + d, and below it + e. The smaller size
    // further down goes with that second line.
    list += i == 0 ? "" : i == 4 ? "\n+ " : " + ";
    list += Util::ShortFormatNumber(prizes[i], 4);
  }
  text_CreditList->size = prizes.size() <= 4 ? 45 : 30;
  text_CreditList->set(list);
  ani->play("BonusGameResult_Multi");
}

void S018Animator::FreeGameBonusAppear() {
  const int symbols = reelMachine->reelSetInfo->SpecialSymbolCount;
  write(text_SymbolCount, std::to_string(symbols));
  // presentBonus() pays the same product, so the two must change together. A total of 500 coins
  // and 3 symbols show 1500.
  text_SymbolWinCredit->set(
      Util::ShortFormatNumber(freeGame->total_divided * static_cast<std::uint64_t>(symbols), 5));
  playSound("se_wolf");
  playSound("se_textin.mp3");
  ani->play("FreeGame_BonusAppear");
}

// ---- the wheel ----

void S018Animator::JackpotGameStart() {
  ani->play("JackpotGameOpen");
}

void S018Animator::JackpotButton_Idle() {
  run(lightButton());
}

// It waits for the prize: nobody can press too early.
engine::Routine S018Animator::lightButton() {
  while (!reelMachine->BonusGameResponseSuccess) co_await engine::nextFrame();
  // The stall may have moved on to another clip by the time the answer is in, and must not be
  // thrown back. isButtonLit() asks for this very clip, so a press counts for nothing before it.
  if (ani->isState("JackpotGameOpen")) ani->play("JackpotGameIdle_Button");
}

bool S018Animator::isButtonLit() const {
  return ani->isState("JackpotGameIdle_Button");
}

void S018Animator::JackpotGamePress() {
  ani->play("JackpotGamePress");
}

void S018Animator::JackpotGameSpin() {
  ani->play("JackpotGameIdle_Spin");
}

void S018Animator::JackpotGameEnd() {
  // Any prize counts as won here, whether it is in line bets or a jackpot.
  const bool isWon = reelMachine->prize() > 0;
  ani->play(isWon ? "JackpotGameWin" : "JackpotGameWin2");
  host->play(isWon ? "delighted" : "sorry");
}

// Without a wheel the stall hasn't been opened.
void S018Animator::AllBonusGameEnd() {
  ani->play(ani->isState("FreeGame") ? "rest" : "JackpotGameEnd");
}

void S018Animator::JackpotBonusWinSound() {
  // From 100 on the number stands for one of the meters, as S018::wonMeter() reads it.
  if (pick().Jackpot >= 100) uiInformation->Congratulations(0);
  if (reelMachine->prize() == 0) return;
  stopMusic();
  playSound("me_congratulation.mp3");
}

// ---- told by clips ----

void S018Animator::Idle() {
  ani->play("BonusGameIdle");
}

void S018Animator::FreeWin() {
  reelMachine->InformationFreeWin();
}

void S018Animator::BonusGameSpinStart() {
  freeGame->StartSpin();
}

void S018Animator::FreeGameStart() {
  // The reel machine has rested in Ready since openBoard(), and goes on from here with
  // openFreeGames().
  reelMachine->ChangeState(S018ReelMachine::States::FreeStart);
}

void S018Animator::FreeGameEnd() {
  // Here it has rested since showWheel(), and goes on with takePrize().
  reelMachine->ChangeState(S018ReelMachine::States::JackpotBonusResult);
}

void S018Animator::FreeGameBGMPlay() {
  playMusic({"bgm_freebasic.mp3"});
}

void S018Animator::ChangeSymbolState(int state) {
  // The clip passes a plain number and nothing checks it, so the order of Symbol::States is fixed
  // by the clips.
  reelMachine->ChangeAllSymbolState(static_cast<Symbol::States>(state));
}

void S018Animator::FreeCount() {
  uiInformation->CountFreeGames(slotInfo().FreeGamesCount, "se_freecount", true, 1, 0, false);
}

// A method that a clip calls must be listed here by name. Those that code calls directly, such as
// BounsStart(), need no entry.
static const engine::Class<S018Animator, ClipSounds> declared("S018Animator", [](auto& c) {
  c.field("freeGame", &S018Animator::freeGame);
  c.field("ani", &S018Animator::ani);
  c.field("host", &S018Animator::host);
  c.field("reelMachine", &S018Animator::reelMachine);
  c.field("uiInformation", &S018Animator::uiInformation);
  c.field("text_PrizeCount", &S018Animator::text_PrizeCount);
  c.field("text_TotalCredit", &S018Animator::text_TotalCredit);
  c.field("text_FreeGameCount", &S018Animator::text_FreeGameCount);
  c.field("text_SymbolCount", &S018Animator::text_SymbolCount);
  c.field("text_TotalFreeWin", &S018Animator::text_TotalFreeWin);
  c.field("tm_TotalCredit", &S018Animator::tm_TotalCredit);
  c.field("text_CreditList", &S018Animator::text_CreditList);
  c.field("text_SymbolWinCredit", &S018Animator::text_SymbolWinCredit);
  c.method("Idle", &S018Animator::Idle);
  c.method("JackpotButton_Idle", &S018Animator::JackpotButton_Idle);
  c.method("JackpotBonusWinSound", &S018Animator::JackpotBonusWinSound);
  c.method("FreeWin", &S018Animator::FreeWin);
  c.method("BonusGameSpinStart", &S018Animator::BonusGameSpinStart);
  c.method("FreeGameStart", &S018Animator::FreeGameStart);
  c.method("FreeGameEnd", &S018Animator::FreeGameEnd);
  c.method("FreeGameBGMPlay", &S018Animator::FreeGameBGMPlay);
  c.method("ChangeSymbolState", &S018Animator::ChangeSymbolState);
  c.method("FreeCount", &S018Animator::FreeCount);
});

}  // namespace tessarine
