#pragma once
#include <array>
#include <vector>

#include "engine/Curve.h"
#include "engine/Draw.h"

namespace tessarine {

// Coins that stream towards where they land.
class UICoinDirection : public engine::Component {
 public:
  enum class CoinDirection {
    Lobby,
    Shop,
    InGame,
    DealShop,
    BonusHour,
    Winbooster,
    WinboosterInGame,
    WinboosterLobby,
  };
  void started() override;
  void Set(CoinDirection direction);
  void Play();
  void Hide();
  bool IsProcess() const { return object().active(); }

  std::vector<engine::Ref<engine::Particles>> particle;  // the stream, then two landing effects
  // Speeds of the stream over a coin's life, across and up.
  using Curves = std::vector<engine::Curve>;
  Curves lobbyCurve, shopCurve, inGameCurve, BonusHourCurve, WinboosterCurve, WinboosterInGameCurve,
      WinboosterLobbyCurve;
};

}  // namespace tessarine
