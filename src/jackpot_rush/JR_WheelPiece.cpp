/*
 * Shows who holds one slice of the wheel, by colour, nickname and picture, and sends the player's
 * wish to take it. A click changes nothing here: it only sends the slice's index, and the marker
 * follows when SetPick() or SetDummy() is called. Until the picture is final, step() copies it
 * from face_ each frame, so a reader of thumbnail may get the guest's first.
 */
#include "jackpot_rush/JR_WheelPiece.h"

#include "engine/Animation.h"
#include "engine/Class.h"
#include "engine/Ui.h"

#include "foundation/Debug.h"
#include "foundation/MyInfo.h"
#include "jackpot_rush/JR_Wheel.h"
#include "jackpot_rush/ProcJrNetwork.h"
#include "jackpot_rush/info_rush.h"

namespace tessarine {
namespace {

struct MarkerColor {
  engine::Color back, name;
};
constexpr engine::Color black{0, 0, 0, 1}, white{1, 1, 1, 1};
constexpr MarkerColor colors[] = {
    {{1, 0.918f, 0.008f, 1}, black},  // always the player's own
    {{0.008f, 0.65f, 1, 1}, white},
    {{1, 0.408f, 0.018f, 1}, white},
    {{0.659f, 0.008f, 1, 1}, white},
    {{0.008f, 0.859f, 0.133f, 1}, white},
    {{1, 0.018f, 0.718f, 1}, white},
    {{0.008f, 0.22f, 1, 1}, white},
    {{0.231f, 0.004f, 0.6f, 1}, white},
    {{0.004f, 0.392f, 0.31f, 1}, white},
    {{1, 0.02f, 0.008f, 1}, white},
    {{0.122f, 0.122f, 0.122f, 1}, {0.463f, 0.463f, 0.463f, 1}},  // "Next Chance"
};
// A position in colors, the red entry. It has to move along if the table is reordered, as does
// nextChance, which is the last one.
constexpr int withoutShadow = 9;

}  // namespace

void JR_WheelPiece::created() {
  pick_Obj = find("my_pick");
  pickBg_Image = pick_Obj->find("my_pick_bg")->get<engine::Image>();
  nickName_Text = pick_Obj->find("my_pick_bg/Text_Nickname")->get<engine::Text>();
  // Kept before SetColor() can blank it, so that a slice which had colour 9 gets its shadow back
  // with the next colour.
  shadow_ = nickName_Text->shadow;
}

void JR_WheelPiece::started() {
  get<engine::Button>()->add({this, &JR_WheelPiece::OnClickPickButton});
}

void JR_WheelPiece::DataReset() {
  PieceReset();
  nickName.clear();
  friendCode = 0;
  thumbnail = nullptr;
  IsImage = false;
}

// Frees the slice but leaves nickName, friendCode and thumbnail of the last holder; DataReset()
// clears those too.
void JR_WheelPiece::PieceReset() {
  pick_Obj->setActive(false);
  IsSelect = false;
}

void JR_WheelPiece::SetPick(const std::string& name, int seat, int picture) {
  friendCode = info_rush::ranks->fr_code[seat];
  nickName = name;
  face_.ask(picture, info_rush::ranks->fbids[seat]);
  takePicture();
  SetColor(JR_Wheel::Instance->ColorIndex[seat]);
  nickName_Text->set(name);
  pick_Obj->setActive(true);
  pick_Obj->get<engine::Animator>()->setBool("IsOn", friendCode == myInfo().FriendCode);
  IsSelect = true;
}

void JR_WheelPiece::SetColor(int number) {
  // A number outside the table leaves the former colours in place.
  if (number < 0 || number >= static_cast<int>(std::size(colors))) return;
  pickBg_Image->color = colors[number].back;
  nickName_Text->color = colors[number].name;
  nickName_Text->shadow = number == withoutShadow ? engine::Color{0, 0, 0, 0} : shadow_;
}

void JR_WheelPiece::SetDummy(const engine::Picture& empty) {
  nickName_Text->set("Next Chance");
  SetColor(nextChance);
  thumbnail = empty;
  // Keeps step() from replacing the given picture with the one in face_.
  IsImage = true;
  pick_Obj->setActive(true);
  pick_Obj->get<engine::Animator>()->setBool("IsOn", false);
  IsSelect = true;
}

void JR_WheelPiece::step() {
  if (!IsSelect || IsImage) return;
  face_.step();
  takePicture();
}

void JR_WheelPiece::takePicture() {
  thumbnail = face_.picture();
  IsImage = face_.isFinal();
}

// The marker comes with the server's list of picks.
void JR_WheelPiece::OnClickPickButton() {
  if (IsSelect || !JR_Wheel::Instance->CheckPickSelect()) return;
  Debug::Log("OnClickPickButton");
  ProcJrNetwork::RoomPick(index);
}

static const engine::Class<JR_WheelPiece> declared("JR_WheelPiece");

}  // namespace tessarine
