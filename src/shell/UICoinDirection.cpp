/*
 * Aims a stream of coins and shows it for a moment. Set takes one row of the flights table and
 * applies its speeds, starting place and landing effects to the particles; Play then starts the
 * sound, shows the object and asks for Hide 1.5 seconds later. Set needs three entries in particle
 * and two curves in the chosen list, as at() throws for a missing one.
 */
#include "shell/UICoinDirection.h"

#include "engine/Class.h"

#include "foundation/SoundManager.h"

namespace tessarine {
namespace {

// curves points to a member, not to one object's data, so a single constant table serves each
// component.
struct Flight {
  UICoinDirection::Curves UICoinDirection::*curves;
  bool lands, landsTwice;  // which landing effects are shown
  engine::Vec3 from;
  std::optional<engine::Vec2> to, second;  // where the landing effects lie; none = not moved
};

// By CoinDirection.
const Flight flights[] = {
    {&UICoinDirection::lobbyCurve, true, true, {0, 50, -133}, {{-187, 545}}, {{-187, 545}}},
    {&UICoinDirection::shopCurve, true, true, {0, 50, -133}, {{-95, 467}}, {{-95, 467}}},
    {&UICoinDirection::inGameCurve, false, false, {0, 50, -133}, {}, {}},
    {&UICoinDirection::shopCurve, true, true, {0, 50, -133}, {{-95, 467}}, {{-95, 467}}},
    {&UICoinDirection::BonusHourCurve, true, true, {198, 534, -133}, {{-381, 60}}, {{-381, 60}}},
    {&UICoinDirection::WinboosterCurve, true, false, {-135, -335, -133}, {{-82, 201}}, {}},
    {&UICoinDirection::WinboosterInGameCurve, false, false, {0, -145, -133}, {}, {}},
    {&UICoinDirection::WinboosterLobbyCurve, true, true, {0, -145, -133}, {{-185, 740}}, {{-185, 740}}},
};

}  // namespace

void UICoinDirection::started() {
  Hide();
}

void UICoinDirection::Set(CoinDirection direction) {
  // The enum value is the row number, so rows and CoinDirection must keep the same order: DealShop
  // is 3, the fourth row. A value past the table changes nothing.
  const auto index = static_cast<std::size_t>(direction);
  if (index >= std::size(flights)) return;
  const Flight& flight = flights[index];
  const Curves& curves = this->*flight.curves;
  particle.at(0)->speedX = curves.at(0);
  particle.at(0)->speedY = curves.at(1);
  particle.at(0)->object().setPosition(flight.from);
  particle.at(1)->setActive(flight.lands);
  particle.at(2)->setActive(flight.landsTwice);
  // In the table a place is missing just where the effect is switched off.
  if (flight.to) particle.at(1)->object().setPosition(*flight.to);
  if (flight.second) particle.at(2)->object().setPosition(*flight.second);
}

void UICoinDirection::Play() {
  SoundManager::Instance().PlayLocal("se_credits", true);
  setActive(true);
  // The name must match the one Hide is declared under below.
  callLater("Hide", 1.5f);
}

void UICoinDirection::Hide() {
  stopSound("se_credits");
  setActive(false);
}

static const engine::Class<UICoinDirection> declared("UICoinDirection", [](auto& c) {
  c.field("particle", &UICoinDirection::particle);
  c.field("lobbyCurve", &UICoinDirection::lobbyCurve);
  c.field("shopCurve", &UICoinDirection::shopCurve);
  c.field("inGameCurve", &UICoinDirection::inGameCurve);
  c.field("BonusHourCurve", &UICoinDirection::BonusHourCurve);
  c.field("WinboosterCurve", &UICoinDirection::WinboosterCurve);
  c.field("WinboosterInGameCurve", &UICoinDirection::WinboosterInGameCurve);
  c.field("WinboosterLobbyCurve", &UICoinDirection::WinboosterLobbyCurve);
  c.method("Hide", &UICoinDirection::Hide);
});

}  // namespace tessarine
