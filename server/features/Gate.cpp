#include "../Dealer.h"

namespace {

// Free games on three side sets at once. Reels two to four of a set lie behind one big symbol.
class Gate : public Dealer {
 public:
  using Dealer::Dealer;

 protected:
  Deal freeSpin(Play& play, Random& random) override {
    const Json& gate = machine_.data.at("free").at("gate");
    const std::vector<double> centre = gate.at("centre"), sides = gate.at("sides");
    Window window;
    for (int set = 0; set < 3; ++set) {
      const int big = random.weighted(centre);
      for (int i = 0; i < machine_.cells(); ++i) {
        const int reel = i % machine_.reels;
        window.push_back(reel == 0 || reel == machine_.reels - 1 ? random.weighted(sides) : big);
      }
    }
    return payLines(window, play);
  }
};
const Feature<Gate> feature("gate");

}  // namespace
