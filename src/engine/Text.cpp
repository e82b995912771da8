/*
 * Turns a string with marks in it into coloured quads. readMarks splits it into letters with face,
 * size and colour, breakLines groups these into lines by their widths, shape places the quads, and
 * draw colours them and passes them to the DrawList. Letter images are drawn by SDL_ttf into
 * texture pages that the texts share, while a text keeps its own Layout and makes it anew when
 * something that moves letters has changed. Measuring stops after the lines; letter images wait
 * for the first draw.
 */
#include <SDL_ttf.h>
#include <charconv>
#include <set>

#include "engine/Class.h"
#include "engine/DrawList.h"
#include "engine/Log.h"
#include "engine/Static.h"

namespace engine {
namespace {

// ---- fonts ----

// Places of the fonts below the system's font folder, by family and by distribution.
struct Face {
  std::string_view name;
  const char* package;
  std::array<const char*, 2> files;
};
// A face's number is its index here: bold and heavy below are places in this table, and faceOf
// falls back to the first.
constexpr Face faces[] = {
    {"regular", "fonts-noto-core", {"truetype/noto/NotoSans-Regular.ttf", "noto/NotoSans-Regular.ttf"}},
    {"bold", "fonts-noto-core", {"truetype/noto/NotoSans-Bold.ttf", "noto/NotoSans-Bold.ttf"}},
    {"title",
     "fonts-league-spartan",
     {"opentype/league-spartan/LeagueSpartan-Black.otf", "OTF/LeagueSpartan-Black.otf"}},
    {"script", "fonts-lobster", {"opentype/lobster/lobster.otf", "OTF/lobster.otf"}},
};
constexpr int bold = 1, heavy = 2;

int faceOf(std::string_view name) {
  for (std::size_t i = 0; i < std::size(faces); ++i) {
    if (faces[i].name == name) return static_cast<int>(i);
  }
  return 0;
}

constexpr int pageSize = 1024;
constexpr int measureSize = 1000;  // pixels; widths are taken at it and scaled, free of rounding

struct Glyph {
  const Texture* page = nullptr;  // none: nothing to see, like a blank
  Box uv;
  Vec2 corner, size;  // lower left from the pen's place on the line, in parts of the font size
};

struct FreeFont {
  void operator()(TTF_Font* font) const { TTF_CloseFont(font); }
};
using FontFile = std::unique_ptr<TTF_Font, FreeFont>;

// All letters that were ever shown, in a few large textures.
class Letters {
 public:
  Letters() = default;
  Letters(Letters&&) = default;
  // Meant for a fresh Letters on the right, which empties this one: its place on a page and its
  // open library are not taken over. missing_ stays, so a missing font isn't reported again.
  Letters& operator=(Letters&& other) {
    fonts_ = std::move(other.fonts_);  // close before the library ends
    glyphs_ = std::move(other.glyphs_);
    widths_ = std::move(other.widths_);
    pages_ = std::move(other.pages_);
    x_ = y_ = rowHeight_ = 0;
    if (std::exchange(open_, false)) TTF_Quit();
    return *this;
  }

  // The face itself, or one that has the letter when it lacks it.
  int providing(int face, char32_t letter) {
    if (face <= bold) return face;
    TTF_Font* own = font(face, measureSize);
    return own && TTF_GlyphIsProvided32(own, letter) ? face : bold;
  }

  // From a letter's start to the next one's. Digits of the heavy face share the widest one's, or sums would
  // tremble while they count.
  float width(int face, char32_t letter) {
    const bool isDigit = letter >= '0' && letter <= '9';
    return ownWidth(face, face == heavy && isDigit ? U'0' : letter);
  }

  // `outline` in parts of the font size.
  const Glyph& glyph(int face, float size, float outline, char32_t letter) {
    // A little larger than it is shown, in few steps: texts that grow or shrink share their letters.
    int pixels = 16;
    while (static_cast<float>(pixels) < size * 1.4f && pixels < 320) pixels += std::max(4, pixels / 4);
    // Size 20 asks for 28 pixels and takes the steps 16, 20, 25, 31; size 22 asks for 30.8 and
    // shares the 31. The last step goes from 272 to 340, the largest there is. An outline of 0.05
    // is then 1.55 pixels, rounded to 2.
    const int rim = static_cast<int>(std::lround(outline * static_cast<float>(pixels)));
    const auto [entry, isNew] = glyphs_.try_emplace(key(face, pixels, rim, letter));
    // draw may add to widths_ but not to glyphs_, so entry still holds when it returns.
    if (isNew) entry->second = draw(face, pixels, rim, letter);
    return entry->second;
  }

 private:
  float ownWidth(int face, char32_t letter) {
    const auto [entry, isNew] = widths_.try_emplace(key(face, 0, 0, letter), 0.0f);
    if (isNew) {
      int advance = 0;
      TTF_Font* font = this->font(face, measureSize);
      if (font && TTF_GlyphMetrics32(font, letter, nullptr, nullptr, nullptr, nullptr, &advance) == 0) {
        entry->second = static_cast<float>(advance) / measureSize;
      }
    }
    return entry->second;
  }

  // Four bits for the face, 16 for the pixels, 12 for the rim, and the letter above them. A value
  // beyond its bits would spill into the next and mix up letters: more than 16 faces or a rim of
  // 4096 pixels need another layout.
  static std::uint64_t key(int face, int pixels, int rim, char32_t letter) {
    return (static_cast<std::uint64_t>(letter) << 32) | (static_cast<std::uint64_t>(rim) << 20) |
           (static_cast<std::uint64_t>(pixels) << 4) | static_cast<std::uint64_t>(face);
  }

  TTF_Font* font(int face, int pixels) {
    // The entry is made before the file is opened, so a failure is remembered as null and the disk
    // isn't searched for this size again.
    const auto [entry, isNew] = fonts_.try_emplace({face, pixels});
    if (!isNew) return entry->second.get();
    if (!open_) open_ = TTF_Init() == 0;
    for (const char* file : faces[face].files) {
      entry->second.reset(TTF_OpenFont((std::string("/usr/share/fonts/") + file).c_str(), pixels));
      if (!entry->second) continue;
      TTF_SetFontHinting(entry->second.get(), TTF_HINTING_NONE);
      return entry->second.get();
    }
    if (missing_.insert(face).second) {
      Log::error("a font is missing: install the package " + std::string(faces[face].package));
    }
    return nullptr;
  }

  Glyph draw(int face, int pixels, int rim, char32_t letter) {
    Glyph glyph;
    TTF_Font* font = this->font(face, pixels);
    if (!font || letter == ' ' || letter == 0xA0) return glyph;
    int left = 0;
    // The font is shared by letters of different rims and keeps the outline of the last one, so it
    // is set back before the ascent is read.
    TTF_SetFontOutline(font, 0);
    const int foot = TTF_FontAscent(font);  // would count the outline twice
    TTF_SetFontOutline(font, rim);
    TTF_GlyphMetrics32(font, letter, &left, nullptr, nullptr, nullptr, nullptr);
    SDL_Surface* surface = TTF_RenderGlyph32_Blended(font, letter, {255, 255, 255, 255});
    if (!surface) return glyph;
    const int width = std::min(surface->w, pageSize - 2), height = std::min(surface->h, pageSize - 2);
    std::vector<Pixel> letterPixels(static_cast<std::size_t>(width) * height);
    for (int y = 0; y < height; ++y) {
      const auto* row =
          reinterpret_cast<const Uint32*>(static_cast<const char*>(surface->pixels) + y * surface->pitch);
      for (int x = 0; x < width; ++x) letterPixels[y * width + x].a = static_cast<std::uint8_t>(row[x] >> 24);
    }
    SDL_FreeSurface(surface);
    const auto [x, y] = place(width, height);
    // Asked for after place, which may have begun a new page.
    Texture& page = *pages_.back();
    page.write(x, y, width, height, letterPixels.data());
    const float scale = 1.0f / static_cast<float>(pixels);
    glyph.page = &page;
    glyph.uv = Box{static_cast<float>(x), static_cast<float>(y), static_cast<float>(width),
                   static_cast<float>(height)};
    for (float* part : {&glyph.uv.x, &glyph.uv.y, &glyph.uv.width, &glyph.uv.height}) *part /= pageSize;
    glyph.size = Vec2{static_cast<float>(width), static_cast<float>(height)} * scale;
    // The surface begins at the pen, or further left when the letter does; its foot is below the line.
    glyph.corner =
        Vec2{static_cast<float>(std::min(left, 0) - rim), static_cast<float>(foot + rim - height)} * scale;
    // Puts a digit in the middle of its shared width: with 0.6 for the zero and 0.4 for a one, the
    // one moves right by 0.1. Other letters move by nothing.
    glyph.corner.x += (this->width(face, letter) - ownWidth(face, letter)) / 2;
    return glyph;
  }

  // The next free place, row by row, with a seam between letters.
  std::pair<int, int> place(int width, int height) {
    // At x_ 1000 a letter of 40 would end at 1041, past 1024, so it starts a new row below the
    // tallest letter of this one. The row's height goes back to zero for the next.
    if (x_ + width + 1 > pageSize) x_ = 0, y_ += std::exchange(rowHeight_, 0);
    if (pages_.empty() || y_ + height + 1 > pageSize) {
      pages_.push_back(
          Texture::of(pageSize, pageSize, std::vector<Pixel>(pageSize * pageSize, Color{1, 1, 1, 0})));
      x_ = y_ = rowHeight_ = 0;
    }
    rowHeight_ = std::max(rowHeight_, height + 1);
    return {std::exchange(x_, x_ + width + 1), y_};
  }

  std::map<std::pair<int, int>, FontFile> fonts_;
  std::unordered_map<std::uint64_t, Glyph> glyphs_;
  std::unordered_map<std::uint64_t, float> widths_;
  std::vector<std::shared_ptr<Texture>> pages_;
  int x_ = 0, y_ = 0, rowHeight_ = 0;  // of the last page
  std::set<int> missing_;
  bool open_ = false;
};
Static<Letters> letters;

// Together 1.36, the height of a line: 27.2 at size 20. It is the same for the four faces, so
// mixing them doesn't move the lines.
constexpr float ascent = 1.07f, descent = 0.29f;  // of the fonts above, in parts of their size
constexpr float capitals = 0.714f;                // height of capital letters

// ---- marks ----

struct Letter {
  char32_t code = 0;
  int face = 0;
  float size = 0;
  bool marked = false;  // has a colour of its own
  Pixel color;
};

// Takes one UTF-8 letter and moves `at` past it, by at least one byte, which keeps the caller's
// loop going. `at` must be inside the text. A stray following byte becomes the replacement sign; a
// letter cut short gives what was read and leaves the next byte alone.
char32_t nextLetter(std::string_view text, std::size_t& at) {
  const auto first = static_cast<unsigned char>(text[at++]);
  if (first < 0x80) return first;
  const int more = first >= 0xF0 ? 3 : first >= 0xE0 ? 2 : first >= 0xC0 ? 1 : 0;
  // The mask leaves the lead byte's own bits: E2 82 AC has two more bytes, so E2 & 0x0F is 2, then
  // 2 * 64 + 2 = 130 and 130 * 64 + 44 = 8364, the euro sign.
  char32_t letter = more == 0 ? U'\uFFFD' : static_cast<char32_t>(first & (0x3F >> more));
  for (int i = 0; i < more && at < text.size() && (text[at] & 0xC0) == 0x80; ++i) {
    letter = (letter << 6) | static_cast<char32_t>(text[at++] & 0x3F);
  }
  return letter;
}

bool readColor(std::string_view text, Pixel& color) {
  constexpr std::pair<std::string_view, std::uint32_t> names[] = {
      {"white", 0xffffffff}, {"black", 0x000000ff},  {"red", 0xff0000ff},    {"green", 0x008000ff},
      {"blue", 0x0000ffff},  {"yellow", 0xffeb04ff}, {"orange", 0xffa500ff}, {"lime", 0x00ff00ff}};
  std::uint32_t value = 0;
  if (text.starts_with('#')) {
    const auto [end, failure] = std::from_chars(text.data() + 1, text.data() + text.size(), value, 16);
    if (failure != std::errc() || end != text.data() + text.size()) return false;
    // Counted with the #: #ff8000 has 7 characters and becomes 0xff8000ff, fully opaque; 9 bring
    // their own alpha. Other lengths such as #fff are refused.
    if (text.size() == 7)
      value = (value << 8) | 0xff;
    else if (text.size() != 9)
      return false;
  } else {
    const auto* found =
        std::find_if(std::begin(names), std::end(names), [&](auto& name) { return name.first == text; });
    if (found == std::end(names)) return false;
    value = found->second;
  }
  color.r = static_cast<std::uint8_t>(value >> 24);
  color.g = static_cast<std::uint8_t>(value >> 16);
  color.b = static_cast<std::uint8_t>(value >> 8);
  color.a = static_cast<std::uint8_t>(value);
  return true;
}

// Letters with what the marks around them say. What is no mark is shown as it stands.
std::vector<Letter> readMarks(std::string_view text, int face, float size) {
  std::vector<Letter> result;
  std::vector<Letter> styles{{0, face, size}};
  std::vector<std::string_view> open;
  for (std::size_t at = 0; at < text.size();) {
    const std::size_t end = text[at] == '<' ? text.find('>', at) : std::string_view::npos;
    if (end != std::string_view::npos) {
      const std::string_view mark = text.substr(at + 1, end - at - 1);
      const std::string_view name = mark.substr(0, mark.find('='));
      std::string_view value = name.size() < mark.size() ? mark.substr(name.size() + 1) : std::string_view();
      if (value.size() >= 2 && value.front() == '"' && value.back() == '"')
        value = value.substr(1, value.size() - 2);
      Letter style = styles.back();
      bool known = false;
      if (name == "b") {
        style.face = bold;
        known = true;
      } else if (name == "i") {
        known = true;  // there are no slanted letters
      } else if (name == "size") {
        const auto [stop, failure] = std::from_chars(value.data(), value.data() + value.size(), style.size);
        known = failure == std::errc() && stop == value.data() + value.size();
      } else if (name == "color") {
        known = style.marked = readColor(value, style.color);
      }
      if (known) {
        styles.push_back(style);
        open.push_back(name);
        at = end + 1;
        continue;
      }
      // Only the mark opened last can be closed: a /b while an i inside it is still open is shown
      // as text.
      if (!open.empty() && mark.starts_with('/') && mark.substr(1) == open.back()) {
        styles.pop_back();
        open.pop_back();
        at = end + 1;
        continue;
      }
    }
    // An unknown mark gives up just its first sign here, so a known one further inside it is still
    // found.
    Letter letter = styles.back();
    letter.code = nextLetter(text, at);
    letter.face = letters->providing(letter.face, letter.code);
    if (letter.code != '\r') result.push_back(letter);
  }
  return result;
}

}  // namespace

// ---- layout ----

struct Text::Layout {
  enum Kind { Shadow, Outline, Face };
  struct Quad {
    Box box;  // local units
    Box uv;
    const Texture* page;
    float upper, lower;  // where the edges lie between foot and head of the line, 0..1
    bool marked;
    Pixel color;
    Kind kind;
  };
  struct Line {
    std::size_t begin, end;
    float width, size;
  };

  // What it was made for.
  std::string text, font;
  float size = 0, outline = 0, spacing = 0;
  Align align = Align::Center;
  int vertical = 0;
  bool wraps = false, shrinks = false, shadow = false;
  Vec2 shadowOffset;
  Box box;

  std::vector<Letter> letters;
  std::vector<Line> lines;
  std::vector<Quad> quads;
  Vec2 measured;
  Box caret;            // after the last letter
  float scale = 1;      // so that it fits
  bool shaped = false;  // the quads are made when it is first drawn

  void breakLines();
  void shape();
};

// Fills lines and measured for the present scale, from the start, so it can be called again after
// scale changes. A line is filled until the next letter would pass the room; without wraps the
// room is 0 and just line breaks count.
void Text::Layout::breakLines() {
  const float room = wraps ? box.width : 0;
  lines.clear();
  measured = {};
  const std::size_t count = letters.size();
  std::size_t begin = 0, blank = 0;  // the last place to break at
  float x = 0, atBlank = 0;
  const auto finish = [&](std::size_t end, float lineWidth) {
    // A line without letters still takes the text's own size, or empty lines would have no height.
    float lineSize = begin < end ? 0 : size;
    for (std::size_t i = begin; i < end; ++i) lineSize = std::max(lineSize, letters[i].size);
    lines.push_back({begin, end, lineWidth, lineSize * scale});
    measured.x = std::max(measured.x, lineWidth);
    // Spacing counts from the second line on: at size 20 and spacing 1.2 two lines take 27.2 +
    // 32.64. shape steps down by the same rule.
    measured.y += lineSize * scale * (ascent + descent) * (lines.size() == 1 ? 1 : spacing);
  };
  for (std::size_t i = 0; i < count; ++i) {
    const Letter& letter = letters[i];
    if (letter.code == '\n') {
      finish(i, x);
      begin = blank = i + 1;
      x = 0;
      continue;
    }
    const float step = engine::letters->width(letter.face, letter.code) * letter.size * scale;
    // A letter that is the first of its line stays there even if it is too wide, and a blank may
    // hang over the edge.
    if (room > 0 && x + step > room && i > begin && letter.code != ' ') {
      const bool atWord = blank > begin;
      // With letters of width 10 and room for 50, "abc def" overflows at the e: the line ends
      // before the blank at width 30, and the next begins at the d. A word longer than the line is
      // cut where it overflows.
      finish(atWord ? blank - 1 : i, atWord ? atBlank : x);
      begin = atWord ? blank : i;
      x = 0;
      for (std::size_t k = begin; k < i; ++k) {
        x += engine::letters->width(letters[k].face, letters[k].code) * letters[k].size * scale;
      }
      blank = begin;
    }
    if (letter.code == ' ') {
      blank = i + 1;
      atBlank = x;
    }
    x += step;
  }
  // Also without letters, so there is at least one line and the caret has a place.
  finish(count, x);
}

void Text::Layout::shape() {
  quads.clear();
  const Vec2 free = Vec2{box.width, box.height} - measured;
  float top = box.y + box.height - (vertical > 0 ? 0 : vertical < 0 ? free.y : free.y / 2);
  for (std::size_t number = 0; number < lines.size(); ++number) {
    const Line& line = lines[number];
    const float height = line.size * (ascent + descent) * (number == 0 ? 1 : spacing);
    top -= height;
    const float foot = top + line.size * descent;
    const float beside = box.width - line.width;
    float x = box.x + (align == Align::Left ? 0 : align == Align::Right ? beside : beside / 2);
    for (std::size_t i = line.begin; i < line.end; ++i) {
      const Letter& letter = letters[i];
      const float own = letter.size * scale;
      const auto add = [&](Kind kind, float rim, Vec2 offset) {
        const Glyph& glyph = engine::letters->glyph(letter.face, own, rim / own, letter.code);
        if (!glyph.page) return;
        const Vec2 corner = Vec2{x, foot} + glyph.corner * own + offset;
        const Vec2 extent = glyph.size * own;
        // Measures height for the colour run: 0 at the line letters stand on, 1 at the head of
        // capitals. Parts below or above go beyond and are clamped in draw.
        const float tall = own * capitals;
        quads.push_back({{corner.x, corner.y, extent.x, extent.y},
                         glyph.uv,
                         glyph.page,
                         (corner.y + extent.y - foot) / tall,
                         (corner.y - foot) / tall,
                         letter.marked,
                         letter.color,
                         kind});
      };
      if (shadow) add(Shadow, outline, shadowOffset);
      if (outline > 0) add(Outline, outline, {});
      add(Face, 0, {});
      x += engine::letters->width(letter.face, letter.code) * own;
    }
    caret = {x + line.size * 0.05f, foot - line.size * 0.15f, line.size * 0.06f, line.size};
  }
  // By kind, so a letter's shadow or outline doesn't cover the face of its neighbour; stable, so
  // letters of a kind stay in reading order.
  std::stable_sort(quads.begin(), quads.end(), [](const Quad& a, const Quad& b) { return a.kind < b.kind; });
}

// Gives the kept layout while its inputs are the same, else makes it again in place. Colours are
// not compared, just whether outline and shadow are visible. A new property that moves letters
// must be added both to the comparison and to the assignments.
Text::Layout& Text::layout() const {
  const Box box = object().rect();
  const float rim = outline.a > 0 ? outlineWidth : 0;
  const bool shaded = shadow.a > 0;
  if (layout_ && layout_->text == text && layout_->size == size && layout_->box == box &&
      layout_->font == font && layout_->outline == rim && layout_->spacing == spacing &&
      layout_->align == align && layout_->vertical == vertical && layout_->wraps == wraps &&
      layout_->shrinks == shrinks && layout_->shadow == shaded && layout_->shadowOffset == shadowOffset) {
    return *layout_;
  }
  if (!layout_) layout_ = std::make_shared<Layout>();
  Layout& made = *layout_;
  made.text = text, made.font = font, made.size = size, made.outline = rim, made.spacing = spacing;
  made.align = align, made.vertical = vertical, made.wraps = wraps, made.shrinks = shrinks;
  made.shadow = shaded, made.shadowOffset = shadowOffset, made.box = box, made.shaped = false;
  made.letters = readMarks(text, faceOf(font), size);
  made.scale = 1;
  made.breakLines();
  if (shrinks && box.width > 0 && box.height > 0) {
    // Wrapped lines break elsewhere when they shrink, so it takes a few tries.
    for (int i = 0; i < 12 && (made.measured.x > box.width + 0.01f || made.measured.y > box.height + 0.01f);
         ++i) {
      const float fits = std::min(box.width / made.measured.x, box.height / made.measured.y);
      // Unwrapped text of width 200 in a box of 100 gets 0.5 at once. Wrapped text loses at most 7
      // percent a try, as it may need fewer lines when smaller; after 12 tries it is at about 0.42
      // or more and is left so.
      made.scale *= wraps ? std::max(fits, 0.93f) : fits;
      made.breakLines();
    }
  }
  return made;
}

int Text::lineCount() const {
  // The layout of an empty text has one empty line for the caret, which doesn't count here.
  return text.empty() ? 0 : static_cast<int>(layout().lines.size());
}
Vec2 Text::measure() const {
  return text.empty() ? Vec2() : layout().measured;
}

void Text::draw(DrawList& list) {
  if ((text.empty() && !caret) || color.a <= 0) return;
  Layout& layout = this->layout();
  if (!std::exchange(layout.shaped, true)) layout.shape();
  const Affine& world = object().world();
  const Pixel face = color, rim = outline.withAlpha(outline.a * color.a),
              shade = shadow.withAlpha(shadow.a * color.a);
  const auto between = [&](float height) -> Pixel {
    const float t = clamp01(height);
    return Color{lerp(lower.r, color.r, t), lerp(lower.g, color.g, t), lerp(lower.b, color.b, t), color.a};
  };
  for (const Layout::Quad& quad : layout.quads) {
    Pixel upper = quad.kind == Layout::Shadow ? shade : quad.kind == Layout::Outline ? rim : face;
    Pixel foot = upper;
    if (quad.kind == Layout::Face && quad.marked) {
      // A mark's colour replaces the run between lower and color, but still fades with the text:
      // an alpha of 200 at half strength gives 100.
      upper = quad.color;
      upper.a = static_cast<std::uint8_t>(static_cast<float>(quad.color.a) * clamp01(color.a) + 0.5f);
      foot = upper;
    } else if (quad.kind == Layout::Face && lower.a > 0) {
      upper = between(quad.upper);
      foot = between(quad.lower);
    }
    list.quad(world, quad.box, quad.page, quad.uv, upper, foot);
  }
  if (caret) list.quad(world, layout.caret, nullptr, {0, 0, 1, 1}, face, face);
}

static const Class<Text, Drawable> declared("Text", [](auto& c) {
  c.field("text", &Text::text);
  c.field("font", &Text::font);
  c.field("size", &Text::size);
  c.field("align", &Text::align);
  c.field("vertical", &Text::vertical);
  c.field("wraps", &Text::wraps);
  c.field("shrinks", &Text::shrinks);
  c.field("outline", &Text::outline);
  c.field("outlineWidth", &Text::outlineWidth);
  c.field("shadow", &Text::shadow);
  c.field("shadowOffset", &Text::shadowOffset);
  c.field("lower", &Text::lower);
  c.field("spacing", &Text::spacing);
});

}  // namespace engine
