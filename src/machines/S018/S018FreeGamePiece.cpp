/*
 * Shows one prize of the board in coins, and plays the clip that belongs to the piece's state and
 * place. The board sets the states while its light walks, and clips may set them too. Through Hold
 * the piece tells the board that its prize has been shown, which lets the board go on.
 */
#include "machines/S018/S018FreeGamePiece.h"

#include "engine/Class.h"
#include "engine/Draw.h"

#include "foundation/SoundManager.h"
#include "foundation/Util.h"
#include "machines/S018/S018FreeGame.h"
#include "slot/kit/Act.h"

namespace tessarine {

void S018FreeGamePiece::SetPieceInfo(std::uint64_t divided, std::uint64_t bet, int index) {
  this->divided = divided;
  // It must be set before ChangeState(), which builds the clip's name from it.
  Index = index;
  for (const char* text : {"Bet_Text", "Bet_Text_1"})
    engine::write(object(), text, Util::ShortFormatNumber(divided * bet, 5));
  ChangeState(States::Base);
}

void S018FreeGamePiece::ChangeState(States state) {
  const auto play = [this](const std::string& clip) { ActWords::clip(clip).play(object()); };
  const std::string place = std::to_string(Index + 1);
  // Index counts from 0 and the clips from 1: places 0 and 4 add 1TH and 5TH, the others add
  // nothing.
  const std::string corner =
      Index % 4 == 0 ? place + "TH" : "";  // the first and the fifth have clips of their own
  switch (state) {
    case States::Base:
      play("BonusSlot_Base" + corner);
      break;
    case States::On:
      play("BonusSlot_On" + corner);
      break;
    case States::Win:
      play("BonusSlot_Win0" + place);
      break;
    case States::Start:
      play("BonusSlot_Start2");
      break;
    case States::Hold:
      play("BonusSlot_Base" + corner);
      freeGame->SpinResult();
      break;
    case States::WinMove:
      playSound("se_selectionmove.mp3");
      play("BonusSlot_WinMove0" + place);
      break;
  }
}

static const engine::Class<S018FreeGamePiece, ClipSounds> declared("S018FreeGamePiece", [](auto& c) {
  c.field("freeGame", &S018FreeGamePiece::freeGame);
  c.method("ChangeState", &S018FreeGamePiece::ChangeState);
});

}  // namespace tessarine
