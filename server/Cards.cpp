/*
 * Deals shuffled poker decks and finds the names that a hand of five cards deserves. Wild cards
 * are counted apart from the ranks and suits of the others, and each name is then tested on those
 * counts alone, so the order of the cards doesn't matter. The names come out in the fixed order of
 * the tests.
 */
#include "Cards.h"

#include <algorithm>
#include <map>
#include <set>

Hand shuffledDeck(PokerGame game, const Hand& without, Random& random) {
  Hand deck;
  for (int suit = 100; suit <= 400; suit += 100)
    for (int rank = 1; rank <= 13; ++rank) deck.push_back(suit + rank);
  if (game == PokerGame::JokerWild || game == PokerGame::DeucesAndJokerWild) deck.push_back(joker);
  std::erase_if(deck,
                [&](int card) { return std::find(without.begin(), without.end(), card) != without.end(); });
  // Goes from the back and swaps each place with one at or before it, so a card once placed isn't
  // moved again.
  for (int i = static_cast<int>(deck.size()) - 1; i > 0; --i) std::swap(deck[i], deck[random.below(i + 1)]);
  return deck;
}

std::vector<std::string> nameHand(PokerGame game, const Hand& hand) {
  const bool deuces = game == PokerGame::DeucesWild || game == PokerGame::DeucesAndJokerWild;
  int wilds = 0, twos = 0;
  std::map<int, int> ranks;
  std::set<int> suits;
  for (int card : hand) {
    const int rank = card % 100;
    twos += card != joker && rank == 2;
    if (card == joker || (deuces && rank == 2)) {
      ++wilds;
      continue;
    }
    ++ranks[rank];
    suits.insert(card / 100);
  }
  int most = 0, pairs = 0;
  for (const auto& [rank, count] : ranks) {
    most = std::max(most, count);
    pairs += count >= 2;
  }
  // Different ranks that fit into five in a row, which the wild cards fill up. The ace is low or high.
  const auto fits = [&](int low) {
    // Ranks and wild cards must make five together, which rules out pairs. 10, 11, 13, ace and a
    // joker are four ranks and one wild card; with low at 10 all four fit, the ace as 1.
    return static_cast<int>(ranks.size()) + wilds == 5 &&
           std::all_of(ranks.begin(), ranks.end(), [&](const auto& rank) {
             return (rank.first >= low && rank.first < low + 5) || (low == 10 && rank.first == 1);
           });
  };
  bool straight = false;
  for (int low = 1; low <= 10; ++low) straight = straight || fits(low);
  const bool flush = suits.size() <= 1, high = fits(10);
  const auto pairFrom = [&](int lowest) {
    // A wild card makes a pair with any single card, so one ace or one high enough rank will do.
    // The map is sorted, so its last rank is the highest, but the ace stands first as 1 and is
    // asked for separately.
    return (wilds && (ranks.count(1) || (!ranks.empty() && ranks.rbegin()->first >= lowest))) ||
           std::any_of(ranks.begin(), ranks.end(), [&](const auto& rank) {
             return rank.second >= 2 && (rank.first == 1 || rank.first >= lowest);
           });
  };

  std::vector<std::string> names;
  const auto name = [&](bool is, const char* text) {
    if (is) names.push_back(text);
  };
  name(flush && high && !wilds, "royal");
  name(deuces && twos == 4, "four deuces");
  name(flush && high && wilds, "wild royal");
  name(most + wilds >= 5, "five");
  name(flush && straight, "straight flush");
  name(most + wilds >= 4, "four");
  name(ranks.size() <= 2 && most + wilds >= 3, "full house");
  name(flush, "flush");
  name(straight, "straight");
  name(most + wilds >= 3, "three");
  name(pairs >= 2 || (pairs && wilds), "two pair");
  name(pairFrom(11), "jacks");
  name(pairFrom(13), "kings");
  return names;
}
