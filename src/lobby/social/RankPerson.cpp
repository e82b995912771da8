/*
 * Fills one row of a ranking. Names and values go below path, while the trophies are looked up by
 * fixed names.
 */
#include "lobby/social/RankPerson.h"

#include "engine/Class.h"

#include "foundation/Util.h"

namespace tessarine {
namespace {

constexpr int length = 24;  // of names and values

}  // namespace

void RankPerson::Chip(std::uint64_t coins) {
  // Count hides the icon, so it has to run before the icon is shown.
  Count(coins);
  show(path + "/Chip(Icon)", true);
}

void RankPerson::Count(std::uint64_t number) {
  show(path + "/Chip(Icon)", false);
  write(path + "/chip(Text)", Util::ShortFormatNumber(number, length));
}

void RankPerson::Rank(int place) {
  // Place 2 shows trophy2 alone; 0 matches none and hides all three.
  for (int i = 1; i <= 3; ++i) show("trophy" + std::to_string(i), i == place);
  write(path + "/rank(Text)", place == 0 ? "+1,000th" : Util::AddOrdinal(place));
}

void RankPerson::SetNickName(const std::string& text) {
  write(path + "/name(Text)", Util::AbbreviationString(text, length));
}

static const engine::Class<RankPerson, Person> declared("RankPerson");

}  // namespace tessarine
