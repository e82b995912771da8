#include "engine/Class.h"
#include "engine/Draw.h"

#include "machines/S030/S030BonusGame.h"

namespace tessarine {

// The board on a page of the pay table, with the prizes that hold for this player.
class S030UIPayTable : public engine::Component {
 public:
  void started() override {
    const auto prizes = prizesByPlace(S030BonusGame::MoneyIndex);
    for (std::size_t place = 0; place < Pieces.size(); ++place)
      Pieces[place]->set(std::to_string(prizes.at(place)));
    Piece->set(std::to_string(prizes.at(S030BonusGame::MoneyIndex.back())));
  }

  std::vector<engine::Ref<engine::Text>> Pieces;  // by place
  engine::Ref<engine::Text> Piece;                // the last prize
};

static const engine::Class<S030UIPayTable> declared("S030UIPayTable", [](auto& c) {
  c.field("Pieces", &S030UIPayTable::Pieces);
  c.field("Piece", &S030UIPayTable::Piece);
});

}  // namespace tessarine
