/*
 * Turns the plain results that tests write down into the JSON text a server would send. A spin,
 * free or not, goes through answer(), which writes the result flat and again as a list of records;
 * a pick is put together on its own. Both open a brace that ending() closes, so ending() has to
 * come last.
 */
#include "machines/Answers.h"

namespace tessarine {
namespace {

std::string record(const Result& of) {
  return fmt::format(R"("DV":{},"SB":[{}],"WL":[{}],"MT":{},"FC":{})", of.pays.write(),
                     fmt::join(of.window, ","), fmt::join(of.lines, ","), of.multiplier, of.games);
}

std::string records(const std::vector<Result>& results) {
  std::string all;
  for (const Result& one : results)
    all += fmt::format(R"({}{{{},"FS":{}}})", all.empty() ? "" : ",", record(one), one.games);
  return all;
}

// Starts with a comma, so it must follow another member; an empty list leaves the member out.
std::string list(const char* name, const Ints& numbers) {
  return numbers.empty() ? "" : fmt::format(R"(,"{}":[{}])", name, fmt::join(numbers, ","));
}

// Looks into the sets too, as a result may carry its wins only there.
bool pays(const Result& result) {
  return result.pays.asDouble() > 0 || std::any_of(result.sets.begin(), result.sets.end(), pays);
}

// What all answers end with.
std::string ending(int big, bool wins, std::uint64_t balance, const Ints& jackpots) {
  // Without a celebration BWKD is 0 for a win and -1 for a loss.
  return fmt::format(R"(,"BWKD":{},"CH":{}{}}})", big > 0 ? big : wins - 1, balance, list("JD", jackpots));
}

// Flat, and as a record for each reel set.
std::string answer(const char* sets, const Result& of, const std::string& player) {
  // A result without sets is itself the only record.
  return fmt::format(R"({{"EC":0,{},"{}":[{}],"BG":{},"SK":{},"FK":{}{}{}{}{})", record(of), sets,
                     records(of.sets.empty() ? std::vector{of} : of.sets), of.feature, of.feature, of.feature,
                     list("CD", of.items), of.more.empty() ? "" : "," + of.more, player,
                     ending(of.big, pays(of), of.balance, of.jackpots));
}

}  // namespace

std::string spin(const Result& result) {
  return answer("SP", result,
                fmt::format(R"(,"LV":1,"XP":[0,100],"VXP":[0,100],"LC":[{}],"JC":[{}])",
                            fmt::join(result.levelUps, ","), fmt::join(result.meters, ",")));
}

std::string freeSpin(const Result& result) {
  return answer("FS", result, "");
}

std::string picked(const Prizes& prizes) {
  const bool wins =
      std::any_of(prizes.values.begin(), prizes.values.end(), [](int value) { return value > 0; }) ||
      std::any_of(prizes.spins.begin(), prizes.spins.end(), pays);
  const std::string values = fmt::format("{}", fmt::join(prizes.values, ","));
  // PK holds the kinds, or the records of the spins if there are any.
  return fmt::format(
      R"({{"EC":0,"DV":[{}],"PL":[{}],"PK":[{}],"JK":{}{})", values, values,
      prizes.spins.empty() ? fmt::format("{}", fmt::join(prizes.kinds, ",")) : records(prizes.spins),
      prizes.jackpot, ending(prizes.big, wins, prizes.balance, prizes.jackpots));
}

}  // namespace tessarine
