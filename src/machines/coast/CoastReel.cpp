/*
 * Moves the cells of a reel out of the picture and back, and lets the big wild fall in front of
 * them. DropDown stores each cell's place in the cell itself and ShowDown returns it there, so the
 * two have to alternate. The big wild needs CreateBigWild once before anything else touches it,
 * since until then the reel holds just the template.
 */
#include "machines/coast/CoastReel.h"

#include "engine/Class.h"
#include "engine/Random.h"

#include "foundation/SoundManager.h"
#include "machines/coast/CoastSymbol.h"
#include "slot/Pieces.h"
#include "slot/ReelMachine.h"

namespace tessarine {

namespace {

constexpr float fall = 960;  // from a cell's place out of the picture

Bounce landing() {
  Bounce bounce = Bounce::soft();
  bounce.falling = Tween::easeOutCubic;
  return bounce;
}

float slant() {
  return static_cast<float>(engine::Random::range(-120, 120));
}

}  // namespace

CoastReel::CoastReel() : KitReel(landing()) {}

void CoastReel::CreateBigWild() {
  // The copy hangs under the machine and not under the reel, so it takes its x from the first
  // cell, which must exist by now.
  const auto made = spawn(aniBigWild->object(), &reelMachine->object(), fmt::format("BigWild{}", index + 1));
  made->setPosition({GetSymbol(0)->object().position().x, 0, -200});
  made->setActive(false);
  // From here on the field means the reel's own copy; a second call would copy that one.
  aniBigWild = made->get<engine::ClipPlayer>();
}

void CoastReel::ShowBigWild() {
  engine::Object& wild = aniBigWild->object();
  // Read before the wild is lifted to 900: x and z are kept for the fall, which ends at y 0.
  const engine::Vec3 place = wild.position();
  wild.setY(900);
  SetActiveBigWild(true);
  AddTween(wild, TweenMoveLocal(place.x, 0, place.z, bigWildFall, Tween::easeOutElastic)
                     .EndEvent({this, [this] { aniBigWild->play("SymbolBigWild2Appear"); }}));
}

// Each cell tumbles in its own way, and waits above.
void CoastReel::DropDown() {
  for (const auto& shown : symbolList) {
    auto& cell = static_cast<CoastSymbol&>(*shown);
    engine::Object& body = cell.object();
    // Must be taken while the cell is at rest. A second DropDown without ShowDown would store the
    // place above the picture.
    cell.pos = body.position();
    const float seconds = engine::Random::range(0.8f, 1.0f);
    const auto waitAbove = [&cell] {
      cell.object().setPosition({cell.pos.x, fall, 0});
      cell.object().setAngle(slant());
    };
    // Move and turn last equally long, so the end of the turn is also the end of the fall, after
    // 1.2 seconds at most. Then the cell jumps above with a new slant.
    AddTween(body, TweenDelay(0.2f).Next(TweenMoveTo(static_cast<float>(engine::Random::range(-10, 10)),
                                                     -fall, 0, seconds, Tween::easeInQuad),
                                         Tween2DRotate(slant(), seconds).EndEvent({&cell, waitAbove})));
  }
}

void CoastReel::ShowDown() {
  for (const auto& shown : symbolList) {
    const auto& cell = static_cast<CoastSymbol&>(*shown);
    const float seconds = engine::Random::range(0.8f, 1.0f);
    TweenMoveLocal back(cell.pos.x, cell.pos.y, 0, seconds);
    // One cell of the last reel carries the sound, so it is heard once and not for each cell.
    if (reelMachine->IsLastReel(index) && shown == symbolList.back()) {
      back.EndEvent({this, [] { playSound("se_symbolout"); }});
    }
    AddTween(cell.object(), TweenDelay(0.2f).Next(back, Tween2DRotateTo(0, seconds)));
  }
}

static const engine::Class<CoastReel, KitReel> declared("CoastReel", [](auto& c) {
  c.field("aniBigWild", &CoastReel::aniBigWild);
});

}  // namespace tessarine
