/*
 * Turns pictures, meshes and lines into textured triangles in a DrawList, which groups them into
 * batches. Each draw() skips what can't be seen, works out corners in the object's own space,
 * moves them to world space and writes them into the list. Image takes a short way for a plain
 * rectangle and sends everything else through drawShaped(), where Pieces clips the parts to the
 * filled area. MeshShape cuts triangles wherever their texture repeats. Local y runs upwards and
 * texture v downwards, hence the flips throughout. At the end the components are declared for the
 * class table.
 */
#include "engine/Draw.h"

#include <numbers>

#include "engine/Class.h"
#include "engine/Device.h"
#include "engine/DrawList.h"

namespace engine {

// ---- DrawList ----

void DrawList::finish() {
  // begin() opens a batch with counts of zero. They are known only once the next batch opens or
  // the list ends, so this must also run after the last draw.
  if (batches.empty()) return;
  batches.back().vertexCount = vertexCount_ - batches.back().firstVertex;
  batches.back().indexCount = indexCount_ - batches.back().firstIndex;
}

void DrawList::begin(const Texture* texture) {
  finish();
  batches.push_back({texture, mask, vertexCount_, 0, indexCount_, 0});
  texture_ = texture;
  batchMask_ = mask;
  batchVertex_ = vertexCount_;
}

void DrawList::grow(int vertexCount, int indexCount) {
  // Makes twice the room needed, so growth stays rare: 100 vertices held and 4 more asked for give
  // room for 208. Resizing may move the storage, so pointers taken before it no longer hold.
  vertexRoom_ = std::max(vertexRoom_, (vertexCount_ + vertexCount) * 2);
  indexRoom_ = std::max(indexRoom_, (indexCount_ + indexCount) * 2);
  vertices_.resize(static_cast<std::size_t>(vertexRoom_));
  indexes_.resize(static_cast<std::size_t>(indexRoom_));
}

// ---- Image ----

namespace {

// Draws parts of a picture, each cut to what may be seen of it.
struct Pieces {
  DrawList& list;
  const Affine& world;
  const Texture* texture;
  Box seen;
  Pixel color;
  void add(const Box& box, const Box& uv) const {
    const float left = std::max(box.x, seen.x), right = std::min(box.x + box.width, seen.x + seen.width);
    const float low = std::max(box.y, seen.y), high = std::min(box.y + box.height, seen.y + seen.height);
    // Besides dropping unseen parts, this catches boxes without width or height before the
    // divisions below.
    if (right <= left || high <= low) return;
    // Texture per unit of box, so a cut part shows the same pixels it would have shown uncut. A
    // box 100 wide with uv width 0.5, seen for 40, gets a uv width of 0.2.
    const float across = uv.width / box.width, down = uv.height / box.height;
    list.quad(world, {left, low, right - left, high - low}, texture,
              {uv.x + (left - box.x) * across, uv.y + (box.y + box.height - high) * down,
               (right - left) * across, (high - low) * down},
              color, color);
  }
};

// Nine parts: the corners keep their size, the edges stretch one way.
void stretched(const Pieces& pieces, const Box& box, const Box& uv, const PictureData& picture) {
  // A rectangle that is smaller than the edges together shrinks them.
  const Edges& edge = picture.border;
  // Borders of 30 and 30 in a box 40 wide give 2/3, so the corners take 20 each and the empty
  // middle is dropped by add(). The 0.01 avoids a division by zero without borders.
  const float x = std::min(1.0f, box.width / std::max(edge.left + edge.right, 0.01f));
  const float y = std::min(1.0f, box.height / std::max(edge.top + edge.bottom, 0.01f));
  // Turns border pixels into texture units. The shrinking is left out here on purpose of the
  // result: shrunken corners still show their whole part of the picture.
  const float u = uv.width / picture.size.x, v = uv.height / picture.size.y;
  const float right = box.x + box.width, top = box.y + box.height;
  const float xs[] = {box.x, box.x + edge.left * x, right - edge.right * x, right};
  // Runs from top to bottom, to match vs, where the smallest v is the top of the picture.
  const float ys[] = {top, top - edge.top * y, box.y + edge.bottom * y, box.y};
  const float us[] = {uv.x, uv.x + edge.left * u, uv.x + uv.width - edge.right * u, uv.x + uv.width};
  const float vs[] = {uv.y, uv.y + edge.top * v, uv.y + uv.height - edge.bottom * v, uv.y + uv.height};
  for (int row = 0; row < 3; ++row) {
    for (int i = 0; i < 3; ++i) {
      pieces.add({xs[i], ys[row + 1], xs[i + 1] - xs[i], ys[row] - ys[row + 1]},
                 {us[i], vs[row], us[i + 1] - us[i], vs[row + 1] - vs[row]});
    }
  }
}

void tiled(const Pieces& pieces, const Box& box, const Box& uv, Vec2 size) {
  // Steps this small would make the loops below huge, and a step of zero would never end them.
  if (size.x < 1 || size.y < 1) return;
  for (float y = box.y + box.height; y > box.y; y -= size.y) {
    for (float x = box.x; x < box.x + box.width; x += size.x) {
      // Tiles start at the top left, and the last column and row are cut: 250 across with tiles of
      // 100 gives 100, 100 and 50, the last with half the uv width.
      const float width = std::min(size.x, box.x + box.width - x), height = std::min(size.y, y - box.y);
      pieces.add({x, y - height, width, height},
                 {uv.x, uv.y, uv.width * width / size.x, uv.height * height / size.y});
    }
  }
}

// A pie that grows clockwise from the top, out to the rectangle's edge.
void pie(const Pieces& pieces, const Box& box, const Box& uv, float part) {
  constexpr float turn = 2 * std::numbers::pi_v<float>;
  // Holds at most six: the start, four corners and the end. Half a pie has 0, 1/8, 3/8 and 1/2 of
  // a turn, which makes 3 triangles around the middle.
  float angles[7] = {0};
  int count = 1;
  for (int corner = 0; corner < 4; ++corner) {
    // The rectangle's corners lie at odd eighths of a turn in the -1..1 square. Each one passed
    // needs a point of its own, or the outline would cut across it.
    const float angle = turn * (0.125f + 0.25f * static_cast<float>(corner));
    if (angle < part * turn) angles[count++] = angle;
  }
  angles[count++] = part * turn;
  const DrawList::Room room = pieces.list.room(pieces.texture, count + 1, (count - 1) * 3);
  const auto put = [&](int index, float x, float y) {  // from the middle, -1..1
    const Vec2 local{box.x + box.width * (0.5f + x / 2), box.y + box.height * (0.5f + y / 2)};
    room.vertices[index] = {pieces.world.point(local),
                            pieces.color,
                            {std::min(uv.x + uv.width * (0.5f + x / 2), 1.0f),
                             std::min(uv.y + uv.height * (0.5f - y / 2), 1.0f)}};
  };
  put(0, 0, 0);
  for (int i = 0; i < count; ++i) {
    const float x = std::sin(angles[i]), y = std::cos(angles[i]);
    // Dividing by the larger part pushes the point from the circle out to the square: at an eighth
    // of a turn 0.707, 0.707 becomes 1, 1.
    const float reach = std::max(std::abs(x), std::abs(y));
    put(i + 1, x / reach, y / reach);
  }
  for (int i = 0; i + 1 < count; ++i) {
    room.indexes[i * 3] = room.first;
    room.indexes[i * 3 + 1] = room.first + i + 1;
    room.indexes[i * 3 + 2] = room.first + i + 2;
  }
}

Box filledPart(const Box& box, Image::Fill fill, float part) {
  switch (fill) {
    case Image::Fill::FromLeft:
      return {box.x, box.y, box.width * part, box.height};
    case Image::Fill::FromRight:
      return {box.x + box.width * (1 - part), box.y, box.width * part, box.height};
    case Image::Fill::FromBottom:
      return {box.x, box.y, box.width, box.height * part};
    case Image::Fill::FromTop:
      return {box.x, box.y + box.height * (1 - part), box.width, box.height * part};
    default:
      // None and Round keep the whole box; pie() does its own limiting.
      return box;
  }
}

}  // namespace

Box Image::box() const {
  const Vec2 size = object().size();
  // An object without a size takes the picture's own, placed so that the pivot falls on the
  // origin.
  if (size == Vec2() && picture) {
    const Vec2 corner = picture->pivot * picture->size;
    return {-corner.x, -corner.y, picture->size.x, picture->size.y};
  }
  const Box whole = object().rect();
  if (!keepsShape || !picture || picture->size.x <= 0 || picture->size.y <= 0) return whole;
  // The smaller ratio lets the whole picture fit: 100 by 100 in 200 by 100 keeps scale 1 and
  // leaves 50 free on either side.
  const float scale = std::min(size.x / picture->size.x, size.y / picture->size.y);
  const Vec2 fitted = picture->size * scale, free = size - fitted;
  return {whole.x + free.x / 2, whole.y + free.y / 2, fitted.x, fitted.y};
}

// The point is in the same space as box(). Outside gives 0, inside without a texture 1, otherwise
// the alpha of the pixel there, mirrored with flipX; color and tint don't count.
float Image::alphaAt(Vec2 point) const {
  const Box where = box();
  if (!where.holds(point)) return 0;
  if (!picture || !picture->texture) return 1;
  const float across = (point.x - where.x) / where.width, up = (point.y - where.y) / where.height;
  const Pixel pixel = picture->texture->at(
      static_cast<int>(picture->area.x + picture->area.width * (flipX ? 1 - across : across)),
      static_cast<int>(picture->area.y + picture->area.height * (1 - up)));
  return static_cast<float>(pixel.a) / 255;
}

inline Pixel Image::shade() const {
  return tint == Pixel()
             ? Pixel(color)
             : Pixel(color * Color{tint.r / 255.0f, tint.g / 255.0f, tint.b / 255.0f, tint.a / 255.0f});
}

void Image::draw(DrawList& list) {
  if (color.a <= 0) return;
  const PictureData* shown = picture.get();
  // A single quad over the object's rectangle is right only if nothing changes its shape or uv. A
  // picture with borders or an object without width also needs the longer way.
  const bool plain = fill == Fill::None && !tiled && !flipX && !keepsShape && !isReshaped_;
  if (!plain || !shown || !shown->texture || !shown->border.none() || object().size().x <= 0) {
    return drawShaped(list);
  }
  const Pixel shade = this->shade();
  list.quad(object().world(), object().rect(), shown->texture.get(), shown->uv(), shade, shade);
}

void Image::reshape(Callback<Corners&> how) {
  // Read before the move, after which `how` can't be relied on. An empty callback switches
  // reshaping off.
  isReshaped_ = static_cast<bool>(how);
  reshape_ = std::move(how);
}

void Image::drawShaped(DrawList& list) {
  const Box where = box();
  if (where.width <= 0 || where.height <= 0 || (fill != Fill::None && filled <= 0)) return;
  const Pixel shade = this->shade();
  const Texture* texture = picture ? picture->texture.get() : nullptr;
  const Box uv = texture ? picture->uv() : Box{0, 0, 1, 1};
  Affine world = object().world();
  // Mirrors about the middle of the box before the world transform: with x 10 and width 100, 10
  // goes to 110 and 110 to 10.
  if (flipX) world = world * Affine{-1, 0, 0, 1, 2 * where.x + where.width, 0};
  if (isReshaped_) {
    const float right = where.x + where.width, top = where.y + where.height;
    const float across = uv.x + uv.width, down = uv.y + uv.height;
    // The callback gets the corners from the bottom left, counterclockwise, in local space; they
    // move to world space only afterwards. This way returns early, so tiles, borders and partial
    // fills don't apply to it.
    Corners corners{{{{where.x, where.y}, shade, {uv.x, down}},
                     {{right, where.y}, shade, {across, down}},
                     {{right, top}, shade, {across, uv.y}},
                     {{where.x, top}, shade, {uv.x, uv.y}}}};
    reshape_(corners);
    const DrawList::Room room = list.room(texture, 4, 6);
    for (int i = 0; i < 4; ++i) {
      room.vertices[i] = corners[i];
      room.vertices[i].position = world.point(corners[i].position);
    }
    const int order[] = {0, 1, 2, 0, 2, 3};
    for (int i = 0; i < 6; ++i) room.indexes[i] = room.first + order[i];
    return;
  }
  const bool plain = !texture || (picture->border.none() && !tiled);
  if (plain && fill == Fill::None) return list.quad(world, where, texture, uv, shade, shade);

  const float part = clamp01(filled);
  // The fill narrows only what is seen. The parts are still laid out over the whole box, so a
  // half-filled bar keeps its borders and tiles in place instead of squeezing them.
  const Pieces pieces{list, world, texture, filledPart(where, fill, part), shade};
  // Comes first, so a round fill passes over tiles and borders.
  if (fill == Fill::Round) {
    pie(pieces, where, uv, part);
  } else if (tiled && texture) {
    engine::tiled(pieces, where, uv, picture->size);
  } else if (plain) {
    pieces.add(where, uv);
  } else {
    stretched(pieces, where, uv, *picture);
  }
}

// ---- MeshShape ----

namespace {

// A texture has no pixels beyond its edge: a triangle that runs on there is cut where the picture
// begins again. Places count pictures.
struct Corner {
  Vec2 position, place;
  Color color;
};
struct Polygon {
  std::array<Corner, 8> corners;  // a triangle that four edges have cut has seven
  int count = 0;
  void add(const Corner& corner) { corners[count++] = corner; }
};

Color mix(const Color& a, const Color& b, float t) {
  return {lerp(a.r, b.r, t), lerp(a.g, b.g, t), lerp(a.b, b.b, t), lerp(a.a, b.a, t)};
}

// What lies on the side of `edge` that `sign` points to, on one axis of the picture.
Polygon cut(const Polygon& from, float Vec2::*axis, float edge, float sign) {
  Polygon to;
  for (int i = 0; i < from.count; ++i) {
    const Corner& a = from.corners[i];
    // Wraps round to the first corner, so the closing side is cut as well.
    const Corner& b = from.corners[(i + 1) % from.count];
    // Distances from the edge, positive on the side that is kept; a corner right on the edge
    // counts as kept.
    const float before = (a.place.*axis - edge) * sign, after = (b.place.*axis - edge) * sign;
    if (before >= 0) to.add(a);
    if ((before >= 0) == (after >= 0)) continue;
    // The two lie on different sides, so the divisor is never zero. With edge 1 and sign -1,
    // places 0.5 and 2 give 0.5 and -1, so t is 1/3 and the new corner lands on 1.
    const float t = before / (before - after);
    to.add({a.position + (b.position - a.position) * t, a.place + (b.place - a.place) * t,
            mix(a.color, b.color, t)});
  }
  return to;
}

}  // namespace

void MeshShape::draw(DrawList& list) {
  if (color.a <= 0) return;
  const Affine& world = object().world();
  const Texture* texture = picture ? picture->texture.get() : nullptr;
  const Box uv = texture ? picture->uv() : Box{0, 0, 1, 1};
  const int count = static_cast<int>(vertices.size());
  for (std::size_t i = 0; i + 2 < triangles.size(); i += 3) {
    Polygon triangle;
    Vec2 low{1e9f, 1e9f}, high{-1e9f, -1e9f};
    for (std::size_t k = i; k < i + 3; ++k) {
      // An index outside the vertices leaves fewer than three corners, and the check after the
      // loop drops the triangle.
      if (triangles[k] < 0 || triangles[k] >= count) break;
      const Vertex& vertex = vertices[triangles[k]];
      // Without a texture all places are zero, which makes one round of the loops below and no
      // cuts.
      const Vec2 place = texture ? vertex.uv * uvScale + uvOffset : Vec2();
      low = {std::min(low.x, place.x), std::min(low.y, place.y)};
      high = {std::max(high.x, place.x), std::max(high.y, place.y)};
      const Pixel& own = vertex.color;
      triangle.add({world.point(vertex.position), place,
                    Color{own.r / 255.0f, own.g / 255.0f, own.b / 255.0f, own.a / 255.0f} * color});
    }
    if (triangle.count < 3) continue;
    const Vec2 first{std::floor(low.x), std::floor(low.y)};
    // The last picture touched: places from 0.5 to 2 cover pictures 0 and 1, since ending right on
    // 2 opens no third. The max keeps one round when all places share a whole number.
    const Vec2 last{std::max(first.x, std::ceil(high.x) - 1), std::max(first.y, std::ceil(high.y) - 1)};
    for (float v = first.y; v <= last.y; ++v) {
      for (float u = first.x; u <= last.x; ++u) {
        // Each picture cuts a fresh copy, as its neighbours need the uncut triangle too.
        Polygon part = triangle;
        if (low.x < u) part = cut(part, &Vec2::x, u, 1);
        if (high.x > u + 1) part = cut(part, &Vec2::x, u + 1, -1);
        if (low.y < v) part = cut(part, &Vec2::y, v, 1);
        if (high.y > v + 1) part = cut(part, &Vec2::y, v + 1, -1);
        if (part.count < 3) continue;
        // The cut shape stays convex, so a fan from its first corner fills it: 5 corners make 3
        // triangles and 9 indexes.
        const DrawList::Room room = list.room(texture, part.count, (part.count - 2) * 3);
        for (int k = 0; k < part.count; ++k) {
          const Corner& corner = part.corners[k];
          // Taking off u and v brings the place back into a single picture. The clamps hold back
          // rounding errors from the cuts, which could reach past its edge.
          room.vertices[k] = {corner.position,
                              corner.color,
                              {clamp01(uv.x + clamp01(corner.place.x - u) * uv.width),
                               clamp01(uv.y + clamp01(corner.place.y - v) * uv.height)}};
        }
        for (int k = 0; k + 2 < part.count; ++k) {
          room.indexes[k * 3] = room.first;
          room.indexes[k * 3 + 1] = room.first + k + 1;
          room.indexes[k * 3 + 2] = room.first + k + 2;
        }
      }
    }
  }
}

// ---- LineShape ----

void LineShape::draw(DrawList& list) {
  const int count = static_cast<int>(points.size());
  // Two points at least also keep the divisor count - 1 below from being zero.
  if (count < 2 || (color.a <= 0 && end.a <= 0)) return;
  const Affine& world = object().world();
  const DrawList::Room room = list.room(nullptr, count * 2, (count - 1) * 6);
  const auto across = [](Vec2 from, Vec2 to) -> Vec2 {
    const Vec2 way = to - from;
    const float length = way.length();
    // Points that coincide have no direction and add nothing to the joint.
    return length > 0 ? Vec2{-way.y / length, way.x / length} : Vec2();
  };
  for (int i = 0; i < count; ++i) {
    const Vec2 before = i > 0 ? across(points[i - 1], points[i]) : across(points[0], points[1]);
    const Vec2 after = i + 1 < count ? across(points[i], points[i + 1]) : before;
    Vec2 side = before + after;  // joints are mitred, sharp ones held to twice the width
    const float square = side.x * side.x + side.y * side.y;
    // On a straight run side has length 2 and square 4, which gives half the width. At a right
    // angle square is 2 and the offset about 0.71 of the width, so both edges stay parallel to the
    // line.
    side = square > 0.25f ? side * (width / square) : after * (width / 2);
    const Pixel here = mix(color, end, static_cast<float>(i) / static_cast<float>(count - 1));
    room.vertices[i * 2] = {world.point(points[i] - side), here, {}};
    room.vertices[i * 2 + 1] = {world.point(points[i] + side), here, {}};
  }
  for (int i = 0; i + 1 < count; ++i) {
    const int corners[] = {0, 1, 3, 0, 3, 2};
    for (int k = 0; k < 6; ++k) room.indexes[i * 6 + k] = room.first + i * 2 + corners[k];
  }
}

// ---- Canvas ----

float Canvas::scaleFactor() const {
  // Only the width counts: a screen of 1440 pixels over a size of 720 gives 2.
  return Device::facts().screen.x / size.x;
}

void Canvas::created() {
  // Only a canvas at the root sets its own size and scale; one inside another object keeps what it
  // has.
  if (object().parent()) return;
  object().setSize(size);
  object().setScale({unit, unit, unit});
}

static const Class<Drawable> declaredDrawable("Drawable",
                                              [](auto& c) { c.field("color", &Drawable::color); });
// With Drawable named as base, color is found through it and needn't be listed again.
static const Class<Image, Drawable> declaredImage("Image", [](auto& c) {
  c.field("picture", &Image::picture);
  c.field("tiled", &Image::tiled);
  c.field("flipX", &Image::flipX);
  c.field("keepsShape", &Image::keepsShape);
  c.field("fill", &Image::fill);
  c.field("filled", &Image::filled);
  c.field("takesTaps", &Image::takesTaps);
  c.field("tapAlpha", &Image::tapAlpha);
});
static const Class<Mask> declaredMask("Mask");
static const Class<MeshShape, Drawable> declaredMeshShape("MeshShape", [](auto& c) {
  c.field("picture", &MeshShape::picture);
  c.field("uvScale", &MeshShape::uvScale);
  c.field("uvOffset", &MeshShape::uvOffset);
});
static const Class<LineShape, Drawable> declaredLineShape("LineShape", [](auto& c) {
  c.field("points", &LineShape::points);
  c.field("width", &LineShape::width);
  c.field("end", &LineShape::end);
});
static const Class<Canvas> declaredCanvas("Canvas", [](auto& c) {
  c.field("ownOrder", &Canvas::ownOrder);
  c.field("order", &Canvas::order);
  c.field("on", &Canvas::on);
});

}  // namespace engine
