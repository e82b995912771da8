#include "Gate.h"

Deal Gate::dealFree(Play& play, Random& random) {
  const Json& gate = machine_.data["free"]["gate"];
  const std::vector<double> centre = gate["centre"], sides = gate["sides"];
  Deal deal{{{"FS", Json::array()}}};
  for (int set = 0; set < 3; ++set) {
    const int big = random.weighted(centre);
    Window window;
    for (int i = 0; i < machine_.rows * machine_.reels; ++i) {
      const int reel = i % machine_.reels;
      window.push_back(reel == 0 || reel == machine_.reels - 1 ? random.weighted(sides) : big);
    }
    const LineWins wins = lineWins(machine_, window);
    deal.coins += wins.pays * play.bet;
    deal.fields["FS"].push_back(answer(window, wins.pays, wins.lines, 0).fields);
  }
  return deal;
}
