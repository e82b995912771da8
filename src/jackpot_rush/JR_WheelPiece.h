#pragma once
#include <cstdint>
#include <string>

#include "engine/Draw.h"

#include "jackpot_rush/PlayerPicture.h"

namespace tessarine {

// A slice of the room's wheel: free, a player's, or "Next Chance", which nobody took.
class JR_WheelPiece : public engine::Component {
 public:
  static constexpr int nextChance = 10;  // the colour number after those of the ten seats

  void created() override;
  void started() override;
  void step() override;  // its picture may still be on its way

  void DataReset();
  void PieceReset();
  void SetPick(const std::string& name, int seat, int picture);
  void SetColor(int number);
  void SetDummy(const engine::Picture& empty);
  void OnClickPickButton();

  int index = 0;  // its place on the wheel
  std::string nickName;
  std::uint64_t friendCode = 0;  // of who picked it; 0 = nobody
  engine::Picture thumbnail;
  bool IsImage = false;                  // the thumbnail is final
  bool IsSelect = false;                 // taken, by a player or as "Next Chance"
  engine::Ref<engine::Object> pick_Obj;  // the marker
  engine::Ref<engine::Text> nickName_Text;
  engine::Ref<engine::Image> pickBg_Image;

 private:
  void takePicture();

  PlayerPicture face_;
  engine::Color shadow_;  // of the name, as the template has it
};

}  // namespace tessarine
