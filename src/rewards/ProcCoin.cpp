/*
 * Flies bursts of coins along cubic Bezier curves, using a fixed pool of slots. Insert builds a
 * curve and start gives it to a free slot; Process then launches that slot's coins one after
 * another and moves those in flight. Coins at rest hang under tf_hide and flying ones under
 * tf_show. Init must come first, since it makes the pool and loads the pictures.
 */
#include "rewards/ProcCoin.h"

#include "engine/Clock.h"
#include "engine/Random.h"
#include "engine/Template.h"

#include "foundation/info_obj.h"

namespace tessarine {
namespace {

constexpr float TIME_LIFE = 0.6f;
constexpr float SCALE_MIN = 0.6f, SCALE_MAX = 1.5f;
constexpr float VALUE_RANDOM = 32;  // shift of a coin's own curve
// With 25 coins and a gap before each, a burst takes about 0.5 to 1.25 seconds to leave, plus
// TIME_LIFE until the last coin lands.
constexpr float TIME_APPEAR_1 = 0.02f, TIME_APPEAR_2 = 0.05f;
constexpr float TIME_FRAME = 0.05f;

float nextGap() {
  return engine::Random::range(TIME_APPEAR_1, TIME_APPEAR_2);
}

void park(engine::Object& object, const engine::Ref<engine::Object>& layer) {
  object.setParent(layer);
}

}  // namespace

void ProcCoin::Init() {
  tf_hide = info_obj::pn_dir->find("coin_hide");
  tf_show = info_obj::pn_dir->find("coin_show");
  const auto coin = tf_hide->find("coin");
  const auto effect = tf_hide->find("effect");
  objs->assign(MAXIMUM_DIRECTION, {});
  for (int i = 0; i < MAXIMUM_DIRECTION; ++i) {
    auto& slot = (*objs)[i];
    slot.obj_effect = effect->copy(tf_hide);
    slot.obj_effect->setActive(false);
    slot.tf_eff_start = slot.obj_effect->find("pos_start");
    slot.tf_eff_end = slot.obj_effect->find("pos_end");
    slot.coins.resize(MAXIMUM_COIN);
    for (int j = 0; j < MAXIMUM_COIN; ++j) {
      slot.coins[j].go = coin->copy(tf_hide);
      slot.coins[j].go->setPosition({});
      slot.coins[j].go->setName(std::to_string(i) + "_" + std::to_string(j));
      slot.coins[j].img = slot.coins[j].go->get<engine::Image>();
    }
  }
  // The templates may go only now, after the last copy has been made from them.
  coin->destroy();
  effect->destroy();
  for (const std::string& path : engine::Resources::folder("coin/")) {
    // The last character of the path is the frame number, so a path ending in 3 fills entry 3. A
    // character below '0' wraps to a huge value, and the bounds check drops it like any other that
    // is too large.
    const auto frame = static_cast<std::size_t>(path.back() - '0');
    if (frame < spr_coins->size()) (*spr_coins)[frame] = engine::Resources::picture(path);
  }
}

void ProcCoin::Insert(const engine::Object& marker) {
  start({marker.find("pos_start")->position(), marker.find("pos_mid_1")->position(),
         marker.find("pos_mid_2")->position(), marker.find("pos_end")->position()});
}

void ProcCoin::Insert(engine::Vec3 start, engine::Vec3 end) {
  const engine::Vec3 way = end - start;
  // The way turned by 90 degrees and halved: a way of (100, 0) gives (0, 50), so a factor of 0.8
  // bends the curve's middle point 40 units off the straight line.
  const engine::Vec3 sideways{-way.y / 2, way.x / 2, 0};
  const float first = engine::Random::range(-0.8f, 0.8f), second = engine::Random::range(-0.8f, 0.8f);
  ProcCoin::start({start, start + way * (1 / 3.0f) + sideways * first,
                   start + way * (2 / 3.0f) + sideways * second, end});
}

void ProcCoin::start(const Curve& curve) {
  const auto free =
      std::find_if(objs->begin(), objs->end(), [](const auto& slot) { return !slot.is_process; });
  // When all four slots are busy, a further burst is dropped without a word.
  if (free == objs->end()) return;
  free->obj_effect->setActive(false);  // so that showing it starts it anew
  free->is_process = true;
  free->pnt = 0;
  free->time = 0;
  free->curve = curve;
  free->next_time = nextGap();
  for (auto& coin : free->coins) {
    park(*coin.go, tf_hide);
    coin.is_process = false;
    coin.time = coin.time_frame = 0;
  }
  park(*free->obj_effect, tf_show);
  free->tf_eff_start->setPosition(curve.front());
  free->tf_eff_end->setPosition(curve.back());
  free->obj_effect->setActive(true);
}

void ProcCoin::Process() {
  for (auto& slot : *objs) {
    if (slot.is_process) ProcessOne(slot);
  }
}

void ProcCoin::ProcessOne(info_obj_proc_coin& slot) {
  const float delta = engine::Clock::delta();
  // Flying coins move before new ones are launched, so a fresh coin spends its first frame at the
  // start of the curve.
  for (auto& coin : slot.coins) {
    if (!coin.is_process) continue;
    // A long frame turns several pictures and keeps the rest: 0.12 seconds from zero make two
    // turns and leave 0.02.
    for (coin.time_frame += delta; coin.time_frame >= TIME_FRAME; coin.time_frame -= TIME_FRAME) {
      coin.pnt = (coin.pnt + 1) % static_cast<int>(spr_coins->size());
      coin.img->picture = (*spr_coins)[coin.pnt];
    }
    coin.time += delta;
    if (coin.time >= TIME_LIFE) {
      coin.is_process = false;
      park(*coin.go, tf_hide);
    } else {
      coin.go->setPosition(CalcPosition(coin.curve, coin.time / TIME_LIFE));
    }
  }
  if (slot.pnt < MAXIMUM_COIN) {
    slot.time += delta;
    while (slot.pnt < MAXIMUM_COIN && slot.time >= slot.next_time) launch(slot);
  } else if (!slot.coins.back().is_process) {
    // Coins leave in index order and live equally long, so once the last one has landed the others
    // have too, and start may reuse the slot.
    slot.is_process = false;
  }
}

void ProcCoin::launch(info_obj_proc_coin& slot) {
  // Only the gap is taken off, so a slow frame catches up: with 0.1 on the clock and a gap of
  // 0.03, 0.07 remains towards the next coins.
  slot.time -= slot.next_time;
  slot.next_time = nextGap();
  auto& coin = slot.coins[slot.pnt++];
  coin.is_process = true;
  coin.go->setScale(engine::Random::range(SCALE_MIN, SCALE_MAX));
  coin.curve = slot.curve;
  // Just the two middle points are shifted, so the coins spread on the way but share their start
  // and end.
  for (const int middle : {1, 2}) {
    coin.curve[middle].x += engine::Random::range(-VALUE_RANDOM, VALUE_RANDOM);
    coin.curve[middle].y += engine::Random::range(-VALUE_RANDOM, VALUE_RANDOM);
  }
  coin.pnt = engine::Random::below(8);
  coin.img->picture = (*spr_coins)[coin.pnt];
  coin.time = 0;
  park(*coin.go, tf_show);
  coin.go->setPosition(slot.curve.front());
}

// The four weights add up to 1: t = 0 gives curve[0], t = 1 gives curve[3], and t = 0.5 weighs the
// points 1/8, 3/8, 3/8 and 1/8.
engine::Vec3 ProcCoin::CalcPosition(const Curve& curve, float t) {
  const float s = 1 - t;
  return curve[0] * (s * s * s) + curve[1] * (3 * s * s * t) + curve[2] * (3 * s * t * t) +
         curve[3] * (t * t * t);
}

}  // namespace tessarine
