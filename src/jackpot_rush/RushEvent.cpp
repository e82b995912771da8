#include "jackpot_rush/RushEvent.h"

#include "engine/Static.h"

#include "jackpot_rush/info_rush.h"

namespace tessarine {
namespace {

engine::Static<bool> runs{false};

}  // namespace

void RushEvent::Start() {
  info_rush::Init();
  runs = true;
}

void RushEvent::Process() {
  if (!runs) return;
}

}  // namespace tessarine
