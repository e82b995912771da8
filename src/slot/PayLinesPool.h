#pragma once
#include <vector>

#include "engine/Scene.h"

#include "slot/Grid.h"

namespace tessarine {

class DrawMeshLine;
class Reel;

// The drawn pay lines of a reel set: all made when the machine loads, hidden until a win shows them.
class PayLinesPool : public engine::Component {
 public:
  void destroyed() override;

  void Init(int payLinesNum, float lineHeight);  // ribbons in the pool's own colours
  void OneColorInit(int payLinesNum, engine::Color color, float lineHeight);
  void Init(int payLinesNum, engine::Color color, float lineHeight);  // thin lines in one colour

  // Through the centres of the cells that each line crosses, once the reels stand in their places.
  void DrawPayLines(const std::vector<engine::Ref<Reel>>& arrReel, const Grid& arrPayLines, float margin);
  void DrawPayLines2(float z, const std::vector<engine::Ref<Reel>>& arrReel, const Grid& arrPayLines,
                     float margin);

  engine::Ref<DrawMeshLine> GetPayLine(int index) const { return lineList.at(index); }
  void Show(int index);  // nothing for an index without a line
  void Hide(int index);
  void HideAll();
  void ShowOneLine(int index);  // and hides the one shown before

  engine::Ref<DrawMeshLine> cloneDrawMeshLine, cloneDrawMeshLine2;  // ribbon, thin line
  std::vector<engine::Color> arrColor;
  std::vector<engine::Ref<DrawMeshLine>> lineList;
  int oldIndex = -1;

 private:
  template <class F>
  void make(int payLinesNum, const engine::Ref<DrawMeshLine>& clone, F&& prepare);
};

}  // namespace tessarine
