#pragma once
#include <cstring>
#include <span>
#include <vector>

#include "engine/Draw.h"

namespace engine {

// Collects what a frame shows, in order, and joins neighbours that share a texture and a mask.
// Cleared lists keep their room, so that a still scene costs no memory. Thousands of sprites go
// through `quad` in every frame: it works on four numbers at a time.
class DrawList {
 public:
  struct Batch {
    const Texture* texture = nullptr;  // none: plain colours
    int mask = -1;                     // -1: uncut
    int firstVertex = 0, vertexCount = 0;
    int firstIndex = 0, indexCount = 0;  // indexes count from the first vertex
  };

  void clear() {
    batches.clear();
    masks.clear();
    mask = -1;
    vertexCount_ = indexCount_ = batchVertex_ = 0;
    texture_ = nullptr;
    batchMask_ = -2;  // no batch yet
  }

  // Room for corners and indexes, to be filled in by the caller: its own corners begin at `first`.
  struct Room {
    Vertex* vertices;
    int* indexes;
    int first;
  };
  [[gnu::always_inline]] Room room(const Texture* texture, int vertexCount, int indexCount) {
    if (texture != texture_ || mask != batchMask_) begin(texture);
    if (vertexCount_ + vertexCount > vertexRoom_ || indexCount_ + indexCount > indexRoom_) {
      grow(vertexCount, indexCount);
    }
    const Room room{vertices_.data() + vertexCount_, indexes_.data() + indexCount_,
                    vertexCount_ - batchVertex_};
    vertexCount_ += vertexCount;
    indexCount_ += indexCount;
    return room;
  }

  // A rectangle of an object, `uv` its part of the texture (0..1, from the upper left).
  [[gnu::always_inline]] void quad(const Affine& world, const Box& box, const Texture* texture, const Box& uv,
                                   Pixel upper, Pixel lower) {
    const Room to = room(texture, 4, 6);
    const Four turn{world.a, world.b, world.c, world.d};
    const Four edges = turn * Four{box.width, box.width, box.height, box.height};  // to the right, up
    const Four corner = turn * Four{box.x, box.x, box.y, box.y};
    const Four zero{};
    const Four left =
        corner + __builtin_shuffle(corner, Whole{2, 3, 0, 1}) + Four{world.x, world.y, world.x, world.y};
    const Four low = left + __builtin_shuffle(zero, edges, Whole{0, 1, 4, 5});  // lower left, lower right
    const Four high = low + __builtin_shuffle(edges, Whole{2, 3, 2, 3});
    Four part;  // left, top, width, height
    std::memcpy(&part, &uv, sizeof part);
    Four ends = __builtin_shuffle(part, Whole{0, 1, 0, 1}) + __builtin_shuffle(zero, part, Whole{0, 1, 6, 7});
    // Rounding must not lead beyond the texture: the whole batch would be refused.
    const Four one{1, 1, 1, 1};
    ends = ends < one ? ends : one;

    put(to.vertices[0], to.vertices[1], &Vertex::position, low);
    put(to.vertices[3], to.vertices[2], &Vertex::position, high);
    put(to.vertices[0], to.vertices[1], &Vertex::uv, __builtin_shuffle(ends, Whole{0, 3, 2, 3}));
    put(to.vertices[3], to.vertices[2], &Vertex::uv, __builtin_shuffle(ends, Whole{0, 1, 2, 1}));
    to.vertices[0].color = to.vertices[1].color = lower;
    to.vertices[2].color = to.vertices[3].color = upper;
    const Whole start = Whole{to.first, to.first, to.first, to.first} + Whole{0, 1, 2, 0};
    std::memcpy(to.indexes, &start, sizeof start);
    to.indexes[4] = to.first + 2;
    to.indexes[5] = to.first + 3;
  }

  void finish();  // before it is read
  std::span<Vertex> vertices() { return {vertices_.data(), static_cast<std::size_t>(vertexCount_)}; }
  std::span<const int> indexes() const { return {indexes_.data(), static_cast<std::size_t>(indexCount_)}; }

  std::vector<Batch> batches;
  std::vector<Box> masks;  // in the world
  int mask = -1;           // of what is being drawn

 private:
  using Four [[gnu::vector_size(16)]] = float;
  using Whole [[gnu::vector_size(16)]] = int;
  using Halves [[gnu::vector_size(16)]] = long long;
  [[gnu::always_inline]] static void put(Vertex& first, Vertex& second, Vec2 Vertex::*part, Four points) {
    const Halves halves = reinterpret_cast<Halves>(points);
    const long long a = halves[0], b = halves[1];
    std::memcpy(static_cast<void*>(&(first.*part)), &a, sizeof a);
    std::memcpy(static_cast<void*>(&(second.*part)), &b, sizeof b);
  }
  [[gnu::cold]] void begin(const Texture* texture);
  [[gnu::cold]] void grow(int vertexCount, int indexCount);

  std::vector<Vertex> vertices_;  // longer than what is in use
  std::vector<int> indexes_;
  int vertexCount_ = 0, indexCount_ = 0, vertexRoom_ = 0, indexRoom_ = 0;
  int batchVertex_ = 0;  // where the open batch begins
  int batchMask_ = -2;
  const Texture* texture_ = nullptr;
};

}  // namespace engine
