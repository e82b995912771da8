/*
 * Shows the numbers of the free games on texts and two panels, and lets the game go on when a
 * panel has had its time. InitFreeGames clears the figures, SetFreeGameBorad sets the first number
 * of games and ShowFreeGameBorad adds to it, SetWinValue raises the win, and ShowFreeGameResult
 * closes the run. The callbacks handed in wait in EventFreeGameIntro and EventFreeGameEnding until
 * a timer calls the Hide method that runs them.
 */
#include "machines/S057/S057UiInformation.h"

#include "engine/Class.h"

#include "foundation/MyInfo.h"
#include "foundation/SoundManager.h"
#include "machines/S057/S057Count.h"
#include "shell/Tween.h"

namespace tessarine {
namespace {

void open(const engine::Ref<engine::ClipPlayer>& panel, const char* clip) {
  panel->setActive(true);
  panel->play(clip);
}

}  // namespace

void S057UiInformation::HideAll() {
  if (goFreeBorad) goFreeBorad->setActive(false);
  if (goFreeResult) goFreeResult->setActive(false);
}

void S057UiInformation::InitFreeGames(std::uint64_t) {
  // Stopped first, or a count still running would write over the 0.
  total_.stop();
  maxFreeGameCount = 0;
  WinValue = 0;
  write(textWinValue, 0);
  if (goFreeBorad) goFreeBorad->setActive(false);
}

void S057UiInformation::CountFreeGame(int left) {
  // Of 10 games with 7 left, this shows 3.
  write(textFreeGameCount, maxFreeGameCount - left);
}

void S057UiInformation::SetWinValue(std::uint64_t win) {
  if (!textWinValue) return;
  // WinValue moves to the new sum at once and the text follows: with 500 held, a win of 200 counts
  // from 500 to 700. A win that comes during the count thus starts from the full sum.
  const std::uint64_t from = std::exchange(WinValue, WinValue + win);
  textWinValue->setActive(true);
  total_.start(
      textWinValue,
      {.from = from, .to = WinValue, .seconds = 1.5f, .digits = 13, .wholeThousands = true, .sound = {}});
}

// ---- the board ----

void S057UiInformation::SetFreeGameBorad(int count, engine::Callback<> callback) {
  maxFreeGameCount = count;
  if (!EventFreeGameIntro) EventFreeGameIntro = std::move(callback);
  write(textFreeCount_Ani, count);
  write(textFreeGameCount, 0);
  write(textFreeGameMaxCount, count);
  // The board is not opened here; this call is there for the callback, which waits until then.
  after(object(), 0.5f, {this, &S057UiInformation::HideFreeGameBorad});
}

void S057UiInformation::ShowFreeGameBorad(int count) {
  maxFreeGameCount += count;
  write(textFreeCount, count);
  // A board that is still up does not come in a second time; its number has just been rewritten.
  if (!goFreeBorad->object().active()) open(goFreeBorad, "S057_Pop_Free_In");
  after(goFreeBorad->object(), 3, {this, &S057UiInformation::HideFreeGameBorad});
}

void S057UiInformation::HideFreeGameBorad() {
  if (goFreeBorad && goFreeBorad->object().active()) {
    goFreeBorad->play("S057_Pop_Free_Out");
    after(goFreeBorad->object(), 1, {this, [this] {
                                       goFreeBorad->setActive(false);
                                       // The maximum on show changes once the board has gone: 10
                                       // games and 5 more read 15 from here on.
                                       writeAnew(textFreeGameMaxCount, maxFreeGameCount);
                                     }});
  }
  total_.skip();
  engine::runOnce(EventFreeGameIntro);
}

// ---- the result ----

void S057UiInformation::ShowFreeGameResult(std::uint64_t total, engine::Callback<> callback) {
  // Read once, so that the whole panel keeps to one answer even if the booster ends meanwhile.
  const bool doubles = myInfo().UseItemBooster();
  if (goMultiple) goMultiple->setActive(false);
  write(textFreeResult, 0);
  if (goFreeResult) open(goFreeResult, "S057_Pop_Result_In");
  // With the booster and a total of 1000: a wait of 0.5 s, 1.5 s up to 1000, 0.5 s with the mark,
  // 1.5 s up to 2000. These 4 s have to fit into the 6.5 s after which the panel goes.
  after(object(), 0.5f,
        {this, [this, total, doubles] {
           countResult(0, total,
                       {this, [this, total, doubles] {
                          if (!doubles) return;
                          goMultiple->setActive(true);
                          after(object(), 0.5f, {this, [this, total] { countResult(total, total * 2, {}); }});
                        }});
         }});
  if (!EventFreeGameEnding) EventFreeGameEnding = std::move(callback);
  playSound("12_FREE_RESULT1_BUFFALO.ogg");
  after(object(), 6.5f, {this, &S057UiInformation::HideFreeGameResult});
}

void S057UiInformation::countResult(std::uint64_t from, std::uint64_t to, engine::Callback<> done) {
  result_.start(textFreeResult, {.from = from,
                                 .to = to,
                                 .seconds = 1.5f,
                                 .digits = 10,
                                 .wholeThousands = true,
                                 .sound = {},
                                 .done = std::move(done)});
}

void S057UiInformation::HideFreeGameResult() {
  if (goFreeResult) {
    goFreeResult->play("S057_Pop_Result_Out");
    after(goFreeResult->object(), 1, {this, [this] { goFreeResult->setActive(false); }});
  }
  // Runs as the panel starts to leave, a second before it is switched off.
  engine::runOnce(EventFreeGameEnding);
}

static const engine::Class<S057UiInformation, UIInformation> declared("S057UiInformation", [](auto& c) {
  c.field("textWinValue", &S057UiInformation::textWinValue);
  c.field("textFreeGameCount", &S057UiInformation::textFreeGameCount);
  c.field("textFreeGameMaxCount", &S057UiInformation::textFreeGameMaxCount);
  c.field("textFreeCount", &S057UiInformation::textFreeCount);
  c.field("textFreeCount_Ani", &S057UiInformation::textFreeCount_Ani);
  c.field("textFreeResult", &S057UiInformation::textFreeResult);
  c.field("goFreeBorad", &S057UiInformation::goFreeBorad);
  c.field("goFreeResult", &S057UiInformation::goFreeResult);
  c.field("goMultiple", &S057UiInformation::goMultiple);
});

}  // namespace tessarine
