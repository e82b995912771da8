/*
 * Drives a reel frame and the meshes of its lights. MeshSpinStart moves the lights up, then puts
 * them back and switches them on; MeshOff, or showing None, switches them off.
 */
#include "machines/S037/S037ReelLineEffect.h"

#include "engine/Class.h"

#include "machines/S037/S037ReelMachine.h"
#include "shell/Tween.h"
#include "slot/MeshUVAnimation.h"
#include "slot/Pieces.h"

namespace tessarine {

S037ReelLineEffect::S037ReelLineEffect()
    : Look({{EffectType::None, {}},
            {EffectType::HoldEffect, trigger("on", 1), Adds},  // beside whatever else the frame shows
            {EffectType::NormalWin, on("IsWin")},
            {EffectType::BigWin, on("IsBigWin")},
            {EffectType::Spin, on("IsSpin")},
            {EffectType::Rainbow, on("IsRainbow")}},
           ClearsAll) {}

void S037ReelLineEffect::created() {
  animator2 = partOf<engine::Animator>(object(), "Hold_vfx");
}

void S037ReelLineEffect::Show(StateValue effect) {
  Look::Show(effect);
  if (effect == EffectType::None) MeshOff();
}

void S037ReelLineEffect::MeshSpinStart() {
  const auto lift = static_cast<float>(reelMachine->spinUp);
  // The first mesh isn't moved, though MeshOn and MeshOff switch it with the rest. With fewer than
  // two meshes the loop does nothing.
  for (std::size_t i = 1; i < arr_Mesh.size(); ++i) {
    AddTween(arr_Mesh[i]->object(), TweenMoveTo(0, lift, 0, 0.2f, Tween::easeOutCubic));
  }
  // The delay matches the 0.2 of the lift, so the lights return to their place once they have
  // risen.
  AddTween(object(), TweenDelay(0.2f).EndEvent({this, [this] {
                                                  for (std::size_t i = 1; i < arr_Mesh.size(); ++i) {
                                                    engine::Object& light = arr_Mesh[i]->object();
                                                    // The move is ended before the position is set, or
                                                    // it could still write over it. The depth is kept.
                                                    KillTween(light);
                                                    light.setPosition({0, 0, light.position().z});
                                                  }
                                                  MeshOn();
                                                }}));
}

void S037ReelLineEffect::MeshOn() {
  for (const auto& mesh : arr_Mesh) mesh->setEnabled(true);
}

void S037ReelLineEffect::MeshOff() {
  for (const auto& mesh : arr_Mesh) {
    mesh->setEnabled(false);
    mesh->OnUpdate(0);
  }
}

static const engine::Class<S037ReelLineEffect, Look> declared("S037ReelLineEffect", [](auto& c) {
  c.field("arr_Mesh", &S037ReelLineEffect::arr_Mesh);
  c.field("reelMachine", &S037ReelLineEffect::reelMachine);
});

}  // namespace tessarine
