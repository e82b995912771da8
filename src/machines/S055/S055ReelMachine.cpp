#include <array>
#include <cmath>

#include "engine/Class.h"

#include "slot/TempReel.h"
#include "slot/TempReelMachine.h"
#include "slot/TempSymbol.h"

namespace tessarine {
namespace {

// Tilts are drawn as a viewer sees them: what leans back looks flatter.
constexpr float leansBack = 30;
float heightAt(float degrees) {
  return std::cos(degrees * 3.14159265f / 180);
}

}  // namespace

class S055Reel : public TempReel {};

// The reels lean back and fan out.
class S055ReelMachine : public TempReelMachine {
 protected:
  Column columnOf(Reel& reel) const override {
    constexpr std::array turnedBy{8.0f, 5.0f, 0.0f, -5.0f, -8.0f};
    const Column column = TempReelMachine::columnOf(reel);
    if (const auto place = static_cast<std::size_t>(reel.index); place < turnedBy.size()) {
      column.holder->setScale({1, heightAt(leansBack), 1});
      column.holder->setAngle(-0.6f * turnedBy[place]);
    }
    return column;
  }
};

// A cell tilts and comes forward the further it is from the middle of its reel.
class S055Symbol : public TempSymbol {
 public:
  void step() override {
    const float y = object().position().y - m_fCurveCenterY, edge = m_fCurveEdgeY - m_fCurveCenterY;
    const float bend = m_fCurveTargetAngle / (edge * edge) * y * y;
    object().setZ(bend);
    object().setScale({1, heightAt(leansBack + (y < 0 ? -bend : bend)) / heightAt(leansBack), 1});
  }

  float m_fCurveTargetAngle = -10, m_fCurveCenterY = 0, m_fCurveEdgeY = -132;
};

static const engine::Class<S055Reel, TempReel> declaredReel("S055Reel");
static const engine::Class<S055ReelMachine, TempReelMachine> declaredSet("S055ReelMachine");
static const engine::Class<S055Symbol, TempSymbol> declaredSymbol("S055Symbol", [](auto& c) {
  c.field("m_fCurveTargetAngle", &S055Symbol::m_fCurveTargetAngle);
  c.field("m_fCurveCenterY", &S055Symbol::m_fCurveCenterY);
  c.field("m_fCurveEdgeY", &S055Symbol::m_fCurveEdgeY);
});

}  // namespace tessarine
