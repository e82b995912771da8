#pragma once
#include <vector>

#include "engine/Draw.h"

namespace tessarine {

// One drawn pay line: a ribbon with shaped joints, or a thin line.
class DrawMeshLine : public engine::Component {
 public:
  void Init(engine::Color color, float lineHeight);      // a ribbon
  void LineInit(engine::Color color, float lineHeight);  // a thin line

  // The ribbon from joint to joint. Rows are those of the window; what they jump shapes the joint.
  void AddFirstMesh(engine::Vec3 v1, engine::Vec3 v2, engine::Vec3 vNext, int currIndex);
  void AddSecondMesh(engine::Vec3 v, engine::Vec3 vNext, int currIndex, int NextIndex);
  void AddMesh(engine::Vec3 v, engine::Vec3 vNext, int currIndex, int NextIndex);
  void AddVertices(engine::Vec3 v, engine::Vec3 vNext, int currIndex, int nextIndex);
  void DrawMesh();
  void AddLinePositions(const std::vector<engine::Vec3>& arr_vec);

  static constexpr float endMark = -100;  // the next point's x at the end of a line

  float lineHeight = 1;  // half the ribbon's thickness
  std::vector<engine::Vec3> verticies;
  std::vector<int> triangles;
  std::vector<engine::Vec2> uvs;

 private:
  void goOn(engine::Vec3 v, int currIndex);

  int count_ = 0;
  engine::Vec3 vPrev_;
  int prevIndex_ = 0;
};

}  // namespace tessarine
