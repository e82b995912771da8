#pragma once
#include "engine/Draw.h"

#include "shell/DialogContent.h"

namespace tessarine {

// Where the player chooses the picture that he wears everywhere.
class DCEditPhoto : public DialogContent {
 public:
  static void Open();  // leads back to the dialog now shown

  void OnCreate() override { InitThumbnail(); }
  void OnRemove() override;
  int GetScrollViewCount() override;
  void ScrollViewPerfabSet(engine::Object& cell, int index) override;

  void InitThumbnail();
  void OnClickPicture(int position);
  void OnSetPicture();  // confirmed

  engine::Ref<engine::Image> thumbnail;      // the choice, seen large
  engine::Ref<engine::Object> grid, chosen;  // all pictures, and the ring round the choice
  int index = 0, temp = 0;                   // the choice, and the one before

 private:
  void preview();
  engine::Ref<engine::Canvas> curtain_;  // of a machine that would shine through
};

}  // namespace tessarine
