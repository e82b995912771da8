/*
 * Eases count-ups, shortens and compares texts, and offers small helpers for ids, scene copies,
 * event handlers and the store page. TweenText mixes two amounts and has ShortFormatNumber write
 * the result at every draw. AbbreviationString, isContainHangul and IsNameBefore first split UTF-8
 * into whole characters, since work on single bytes could cut a letter in two; the last two go on
 * to code points and share one locale, which is made on first use and kept.
 */
#include "foundation/Util.h"

#include <clocale>
#include <cwctype>
#include <numbers>

#include "engine/Device.h"
#include "engine/Json.h"
#include "engine/Ui.h"

#include "foundation/Def.h"
#include "foundation/TweenText.h"
#include "foundation/qx_Strings.h"
#include "rewards/BonusClaim.h"
#include "rewards/WaitingCoins.h"
#include "shell/ApplicationManager.h"
#include "shell/ProcPopup.h"

namespace tessarine {

using engine::clamp01;
using engine::lerp;

// ---- easing ----

// Callers pass elapsed seconds, so the value may run past 1. Between the ends 32 bits do; the ends are
// exact.
template <class T>
static T sineIn(T start, T end, float value) {
  // Past 3 the cosine would carry the count back down, at 4 as far as start. Returning end itself
  // also spares it the way through float, which turns 16777217 into 16777216.
  if (value >= 1) return end;
  // Half the time gives 1 - cos(45°) = 0.293, so a count from 0 to 1000 stands at 292, its
  // fraction cut off.
  const float eased = 1 - std::cos(value * std::numbers::pi_v<float> / 2);
  return static_cast<T>(lerp(static_cast<float>(start), static_cast<float>(end), clamp01(eased)));
}

// c is the change, not the end: b = 100, c = 50, t = 1, d = 2 gives 125. Nothing holds t to d, so
// t = 3 gives 175.
int Util::EaseLinear(float t, int b, int c, float d) {
  return b + static_cast<int>(static_cast<float>(c) * t / d);
}
std::uint64_t Util::EaseLinear(float t, std::uint64_t b, std::uint64_t c, float d) {
  return b + static_cast<std::uint64_t>(static_cast<float>(c) * t / d);
}
std::uint64_t Util::EaseLinear(std::uint64_t start, std::uint64_t end, float value) {
  return sineIn(start, end, value);
}
int Util::EaseLinear(int start, int end, float value) {
  return sineIn(start, end, value);
}
float Util::EaseLinear(float start, float end, float value) {
  return lerp(start, end, clamp01(value));
}

Util::TweenText::TweenText(std::uint64_t _a, std::uint64_t _b, int len, float del, EasingFunction easeType)
    : TweenOf(del, easeType), length(len) {
  _start = _a;
  _end = _b;
}

void Util::TweenText::draw() {
  const float e = ease(0, 1, delay0_1);
  // Weighing both ends in float lets a count run downwards too, where an unsigned _end - _start
  // would wrap round: 1000 to 200 at e = 0.5 gives 600.
  const float shown = (1 - e) * static_cast<float>(_start) + e * static_cast<float>(_end);
  // The last draw shows _end itself, because float keeps only about seven digits. An easing that
  // dips below 0 can make the sum negative, and converting that to an unsigned number is
  // undefined, hence the max.
  target().get<engine::Text>()->set(
      ShortFormatNumber(e == 1 ? _end : static_cast<std::uint64_t>(std::max(shown, 0.0f)), length));
}

// ---- texts ----

namespace {

// Counts as UTF-16 does: characters above U+FFFF, four bytes in UTF-8, take two units.
int unitsOf(std::string_view character) {
  return character.size() == 4 ? 2 : 1;
}

// Characters of well-formed UTF-8 text.
std::vector<std::string_view> characters(std::string_view text) {
  // The views point into text, so they must not outlive it.
  std::vector<std::string_view> found;
  for (std::size_t at = 0; at < text.size();) {
    std::size_t end = at + 1;
    while (end < text.size() && (text[end] & 0xC0) == 0x80) ++end;
    found.push_back(text.substr(at, end - at));
    at = end;
  }
  return found;
}

char32_t codePoint(std::string_view character) {
  if (character.size() == 1) return static_cast<unsigned char>(character[0]);
  // The shift strips the length bits of the first byte, and each further byte adds six bits. "é"
  // is C3 A9: C3 & 1F = 3, then 3 << 6 | 29 = E9.
  char32_t code = static_cast<unsigned char>(character[0]) & (0xFFu >> (character.size() + 1));
  for (const char more : character.substr(1)) code = code << 6 | (more & 0x3F);
  return code;
}

// Knows the letters of all scripts, wherever the machine stands.
locale_t unicode() {
  static const locale_t everywhere = newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
  return everywhere;
}

// Small letters without their accents.
std::u32string plainLetters(std::string_view text) {
  constexpr char32_t first = U'ß';
  // One letter for each code point from U+00DF to U+017F, without gaps, because the code point
  // less first is the index: "é" is E9 - DF = 10, an "e". Capitals need no entries, as letters are
  // made small before the lookup.
  constexpr std::string_view latin =
      "saaaaaaaceeeeiiiidnooooo/ouuuuyty"
      "aaaaaaccccccccddddeeeeeeeeeegggggggghhhhiiiiiiiiiiiijjkkkllllllllll"
      "nnnnnnnnnoooooooorrrrrrssssssssttttttuuuuuuuuuuuuwwyyyzzzzzzs";
  std::u32string plain;
  for (const std::string_view character : characters(text)) {
    const auto letter =
        static_cast<char32_t>(towlower_l(static_cast<std::wint_t>(codePoint(character)), unicode()));
    const bool isAccent = letter >= 0x300 && letter < 0x370;  // written after its letter
    if (!isAccent) plain += letter >= first && letter - first < latin.size() ? latin[letter - first] : letter;
  }
  return plain;
}

}  // namespace

bool Util::isContainHangul(const std::string& s) {
  const auto all = characters(s);
  return std::any_of(all.begin(), all.end(), [](std::string_view character) {
    const auto code = static_cast<std::wint_t>(codePoint(character));
    // Accented Latin letters have a case and fail this test, while "가" is a letter with neither
    // case and passes. So do Chinese characters and kana.
    return code >= 128 && iswalpha_l(code, unicode()) && !iswupper_l(code, unicode()) &&
           !iswlower_l(code, unicode());
  });
}

bool Util::IsNameBefore(const std::string& a, const std::string& b) {
  // Names that differ only in case or accents, such as "Élan" and "elan", are equal here: neither
  // comes before the other.
  return plainLetters(a) < plainLetters(b);
}

std::string Util::AbbreviationString(const std::string& str, int length) {
  // Letters of such scripts are wide.
  const bool wide = isContainHangul(str);
  // With length 12, plain text stays whole up to 12 units and is otherwise cut to 10 before the
  // dots. With wide letters these are 10 and 8.
  const int longest = wide ? length - 2 : length, kept = longest - 2;
  const auto all = characters(str);
  int units = 0;
  for (const std::string_view character : all) units += unitsOf(character);
  if (units <= longest) return str;
  std::string cut;
  units = 0;
  for (const std::string_view character : all) {
    units += unitsOf(character);
    // Tested before appending, so a character of two units is kept whole or left out.
    if (units > kept) break;
    cut += character;
  }
  return cut + "...";
}

std::string Util::Capitalize(const std::string& s) {
  std::string text = s;
  // The cast is needed because std::tolower is undefined for negative char values, which bytes of
  // UTF-8 letters can be.
  for (char& letter : text) letter = static_cast<char>(std::tolower(static_cast<unsigned char>(letter)));
  if (!text.empty()) text[0] = static_cast<char>(std::toupper(static_cast<unsigned char>(text[0])));
  // Both are npos for an empty or blank text, which then comes back empty.
  const auto first = text.find_first_not_of(" \t\r\n"), last = text.find_last_not_of(" \t\r\n");
  return first == std::string::npos ? "" : text.substr(first, last - first + 1);
}

std::string Util::JsonWrite(const engine::Json& dictionary) {
  return dictionary.write();
}
engine::Json Util::JsonRead(const std::string& json) {
  return engine::Json::parse(json);
}

std::string Util::CreateUUID() {
  std::string id = "xxxxxxxx-xxxx-4xxx-yxxx-xxxxxxxxxxxx";
  for (char& sign : id) {
    // The fixed 4 marks a random UUID of version 4, and the y place may hold only 8, 9, a or b. A
    // digit put in for x is never "y", so the second test leaves it alone.
    if (sign == 'x') sign = "0123456789abcdef"[engine::Random::below(16)];
    if (sign == 'y') sign = "89ab"[engine::Random::below(4)];
  }
  return id;
}

// ---- scene, rating ----

engine::Ref<engine::Object> Util::PutChild(engine::Object* parent, const engine::Object* child) {
  const auto copy = child->copy(parent);
  copy->placeIn(parent);
  return copy;
}

void Util::AddEventTrigger(engine::Control& trigger, engine::Callback<> action,
                           EventEntries engine::Control::*type) {
  (trigger.*type).push_back([action](const engine::PointerEvent&) { action(); });
}

void Util::RateUs() {
  // Set before the page opens, so that the callback is already waiting when the player leaves the
  // game.
  ApplicationManager::Instance().SetFocusedCallback([] {
    BonusClaim::ask(Def::BONUS_TYPE_REVIEW, [](const BonusClaim::Answer& answer, WaitingCoins& coins) {
      // The coins are handed over to the popup here and must not be used afterwards.
      ProcPopup::Insert("BonusResult",
                        {std::move(coins).forPopup(), 0, "Free Coins For Letting us know!", answer.CH});
    });
  });
  engine::Device::openAddress(qx_Strings::GoogleStore());
}

}  // namespace tessarine
