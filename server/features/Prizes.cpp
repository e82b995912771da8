/*
 * Draws what a pick finds and turns the paid part into coins or free games, while windowFor lays
 * out three bonus symbols and notes in play.round whether free games were asked for.
 */
#include "Prizes.h"

Prizes::Prizes(const Json& list, int count, Random& random, const Fits& fits) {
  for (int i = 0; i < count; ++i) {
    // Refused prizes keep their place with a zero chance, so that the drawn index still fits list.
    std::vector<double> chances;
    for (const Json& prize : list)
      chances.push_back(fits(kinds, prize.at("kind")) ? prize.at("chance").get<double>() : 0);
    const Json& prize = list[random.weighted(chances)];
    kinds.push_back(prize.at("kind"));
    values.push_back(prize.at("value"));
  }
}

Deal Prizes::pay(int paid, int freeGames, Play& play) const {
  Coins coins = 0;
  for (int i = 0; i < paid; ++i) {
    if (kinds[i] == freeGames)
      play.free += values[i];
    else
      coins += values[i] * play.bet;
  }
  return {{}, {{"PK", kinds}, {"DV", values}}, coins};
}

Window PickDealer::windowFor(const std::string& word, Play& play, Random& random) {
  if (word != "bonus" && word != "free games") return Dealer::windowFor(word, play, random);
  play.round["withFreeGames"] = word == "free games";
  return scatter(deal(play, false, random), bonus(), 3, random);
}
