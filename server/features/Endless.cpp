/*
 * Runs free games that go on until enough wilds have been counted. judge starts them and asks
 * isOver after each one, deal mixes in the wilds, and play.round carries their number from spin to
 * spin.
 */
#include "Endless.h"

static const Feature<Endless> feature("endless");

Window Endless::deal(const Play& play, bool free, Random& random) const {
  Window window = Classic::deal(play, free, random);
  for (int& id : window)
    if (free && id != blank && random.chance(free_.at("wildChance"))) id = wild;
  return window;
}

Deal Endless::judge(const Window& window, Play& play, Random& random) {
  const Window row = middleRow(window);
  if (play.isFree) {
    // The number serves as a switch: 1 keeps the free games going, 0 ends them.
    play.free = !isOver(row, play);
  } else if (row.back() == free_.at("symbol")) {
    play.free = 1;
  }
  return Classic::judge(window, play, random);
}

// It adds to the stored count, so call it just once a spin.
bool Endless::isOver(const Window& row, Play& play) const {
  const int wilds = play.round.value("wilds", 0) + count(row, wild);
  play.round["wilds"] = wilds;
  return wilds >= free_.at("wilds");
}

Window Endless::windowFor(const std::string& word, Play& play, Random& random) {
  if (word != "free games") return Classic::windowFor(word, play, random);
  Window window(machine_.cells(), blank);
  window[machine_.reels] = window[machine_.reels + 1] = 0;
  window[2 * machine_.reels - 1] = free_.at("symbol");
  return window;
}
