/*
 * Builds a win line as a ribbon of triangles, or hands plain points to a LineShape. For the ribbon
 * the order is Init, AddFirstMesh, AddSecondMesh, AddMesh for each further point, then DrawMesh.
 * Every added point brings a lower and an upper corner, shifted so that the ribbon bends neatly,
 * and is remembered as the previous point for the next call.
 */
#include "slot/DrawMeshLine.h"

#include <cmath>
#include <cstdlib>

#include "engine/Class.h"

namespace tessarine {
namespace {

using engine::Vec2;

// Places of a joint's lower and upper corner, in units of the ribbon's half height.
struct Joint {
  Vec2 lower{0, -1}, upper{0, 1};
};

// At a peak or in a valley the rows that the line jumps before and after shape the joint.
struct TurningJoint {
  // The jumps count rows regardless of direction. For a peak with 2 and 2 at height 5 and a
  // lineHeight of 0.1, the lower corner lies at 4.7 and the upper at 5.1.
  int before, after;
  Joint joint;
};
constexpr TurningJoint peaks[] = {
    {2, 2, {{0, -3}, {0, 1}}},    {1, 1, {{0.5f, -2}, {0.5f, 1}}}, {1, 2, {{-0.5f, -2}, {0, 1}}},
    {2, 1, {{0.5f, -2}, {0, 1}}}, {3, 3, {{0, -4.5f}, {0, 1}}},
};
constexpr TurningJoint valleys[] = {
    {2, 2, {{0, -1}, {0, 3}}},    {1, 1, {{0.5f, -1}, {0.5f, 2}}}, {1, 2, {{0, -1}, {-0.5f, 2}}},
    {2, 1, {{0, -1}, {0.5f, 2}}}, {3, 3, {{0, -1}, {0, 4.5f}}},
};

// Rows of one reel set lie on exactly the same height, or a whole cell apart.
int compare(float a, float b) {
  return std::abs(a - b) < 0.0001f ? 0 : a < b ? -1 : 1;
}

template <std::size_t N>
Joint turning(const TurningJoint (&table)[N], int before, int after) {
  for (const TurningJoint& entry : table) {
    if (entry.before == before && entry.after == after) return entry.joint;
  }
  // Jumps that are not in the table, such as 1 and 3, get the plain upright joint.
  return {};
}

Joint jointAt(int fromPrev, int fromNext, int before, int after) {
  // Both signs are seen from the joint: positive means that it lies higher than that neighbour, so
  // two positives make a peak and two negatives a valley.
  if (fromPrev > 0 && fromNext > 0) return turning(peaks, before, after);
  if (fromPrev < 0 && fromNext < 0) return turning(valleys, before, after);
  if (fromPrev == 0 && fromNext < 0) return {{0, -1}, {-1, 1}};  // level, then rising
  if (fromPrev == 0 && fromNext > 0) return {{-1, -1}, {0, 1}};  // level, then falling
  if (fromPrev > 0 && fromNext == 0) return {{1, -1}, {0, 1}};   // rising, then level
  if (fromPrev < 0 && fromNext == 0) return {{0, -1}, {1, 1}};   // falling, then level
  if (fromPrev < 0 && fromNext > 0) return {{0, -1}, {0, 2}};    // falling through
  if (fromPrev > 0 && fromNext < 0) return {{0, -2}, {0, 1}};    // rising through
  return {};
}

}  // namespace

void DrawMeshLine::Init(engine::Color color, float lineHeight) {
  this->lineHeight = lineHeight;
  get<engine::MeshShape>()->color = color;
  verticies.clear();
  triangles.clear();
  uvs.clear();
  count_ = 0;
}

void DrawMeshLine::LineInit(engine::Color color, float lineHeight) {
  this->lineHeight = lineHeight;
  const auto line = get<engine::LineShape>();
  line->width = lineHeight;
  line->color = line->end = color;
}

void DrawMeshLine::AddFirstMesh(engine::Vec3 v1, engine::Vec3 v2, engine::Vec3 vNext, int currIndex) {
  const float h = lineHeight;
  const int rise = compare(vNext.y, v2.y);
  count_ = 0;
  // The corners are stored as start lower, end lower, start upper, end upper; the indices here and
  // in AddSecondMesh rely on it. On the side towards which the line turns, the end corner is drawn
  // back by h to make room for the slope.
  verticies = {{v1.x, v1.y - h, v1.z},
               {rise < 0 ? v2.x - h : v2.x, v2.y - h, v2.z},
               {v1.x, v1.y + h, v1.z},
               {rise > 0 ? v2.x - h : v2.x, v2.y + h, v2.z}};
  triangles = {0, 2, 1, 2, 3, 1};
  uvs = {{0, 0}, {1, 0}, {0, 1}, {1, 1}};
  vPrev_ = v2;
  prevIndex_ = currIndex;
}

void DrawMeshLine::AddSecondMesh(engine::Vec3 v, engine::Vec3 vNext, int currIndex, int NextIndex) {
  AddVertices(v, vNext, currIndex, NextIndex);
  // Joins corners 1 and 3, the end of the first piece, to the new pair 4 and 5.
  triangles.insert(triangles.end(), {1, 3, 4, 3, 5, 4});
  goOn(v, currIndex);
}

void DrawMeshLine::AddMesh(engine::Vec3 v, engine::Vec3 vNext, int currIndex, int NextIndex) {
  AddVertices(v, vNext, currIndex, NextIndex);
  const int c = count_;
  // From here on pairs follow each other as lower, upper. The first call has count_ 0 and joins 4
  // and 5 to 6 and 7; the next has 2 and joins 6 and 7 to 8 and 9.
  triangles.insert(triangles.end(), {c + 4, c + 5, c + 6, c + 5, c + 7, c + 6});
  count_ += 2;
  goOn(v, currIndex);
}

void DrawMeshLine::goOn(engine::Vec3 v, int currIndex) {
  uvs.insert(uvs.end(), {{1, 0}, {1, 1}});
  vPrev_ = v;
  prevIndex_ = currIndex;
}

void DrawMeshLine::AddVertices(engine::Vec3 v, engine::Vec3 vNext, int currIndex, int nextIndex) {
  // endMark in vNext.x says that v is the last point, which ends the ribbon upright. The
  // comparison is exact, so callers must pass that very value.
  const Joint joint = vNext.x == endMark
                          ? Joint()
                          : jointAt(compare(v.y, vPrev_.y), compare(v.y, vNext.y),
                                    std::abs(currIndex - prevIndex_), std::abs(currIndex - nextIndex));
  for (const Vec2 corner : {joint.lower, joint.upper}) {
    verticies.push_back({v.x + corner.x * lineHeight, v.y + corner.y * lineHeight, v.z});
  }
}

void DrawMeshLine::DrawMesh() {
  const auto shape = get<engine::MeshShape>();
  shape->vertices.clear();
  // Corners and uvs are paired by index, so each step that adds corners must add as many uvs.
  for (std::size_t i = 0; i < verticies.size(); ++i) shape->vertices.push_back({verticies[i], {}, uvs[i]});
  shape->triangles = std::move(triangles);
  // The working lists are emptied once handed over, so another ribbon has to begin with
  // AddFirstMesh again, which also resets count_.
  verticies.clear();
  triangles.clear();
  uvs.clear();
}

void DrawMeshLine::AddLinePositions(const std::vector<engine::Vec3>& arr_vec) {
  get<engine::LineShape>()->points.assign(arr_vec.begin(), arr_vec.end());
}

static const engine::Class<DrawMeshLine> declared("DrawMeshLine");

}  // namespace tessarine
