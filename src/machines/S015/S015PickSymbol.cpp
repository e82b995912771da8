/*
 * Shows what one gift holds. The setters write the text that belongs to the prize, then share
 * show, which locks the gift and plays the clip for an opened or a turned one.
 */
#include "machines/S015/S015PickSymbol.h"

#include "engine/Class.h"

#include "foundation/SoundManager.h"
#include "foundation/Util.h"

namespace tessarine {

// Starts a new round, with the button locked until unlock is called.
void S015PickSymbol::Close() {
  isClosed = true;
  button().interactable = false;
  object().get<engine::ClipPlayer>()->play("GiftBox_Idle");
}

void S015PickSymbol::SetCandle(bool open) {
  show("GiftBox_Candle", open);
}

void S015PickSymbol::SetCredit(std::uint64_t credit, bool open) {
  (open ? CreditText : OffText)->set(Util::ShortFormatNumber(credit, 4));
  show("GiftBox_Cradit", open);
}

void S015PickSymbol::SetFreeGame(int count, bool open) {
  (open ? FreeGameText : OffText)->set(std::to_string(count));
  show("GiftBox_FreeGame", open);
}

void S015PickSymbol::show(const std::string& prize, bool open) {
  // Clearing this keeps the gift from being turned over again at the end, and the locked button
  // keeps it from being picked twice.
  isClosed = false;
  button().interactable = false;
  // A turned gift plays the clip of the same name with _Off added, so each prize needs both clips.
  object().get<engine::ClipPlayer>()->play(open ? prize : prize + "_Off");
}

void S015PickSymbol::CreditSound() {
  playSound("se_giftcredit.mp3");
}

void S015PickSymbol::FreeCountSound() {
  playSound("se_giftfreegame.mp3");
}

void S015PickSymbol::CandleOffSound() {
  playSound("se_giftoff.mp3");
}

static const engine::Class<S015PickSymbol> declared("S015PickSymbol", [](auto& c) {
  c.field("CreditText", &S015PickSymbol::CreditText);
  c.field("FreeGameText", &S015PickSymbol::FreeGameText);
  c.field("OffText", &S015PickSymbol::OffText);
  c.method("CreditSound", &S015PickSymbol::CreditSound);
  c.method("FreeCountSound", &S015PickSymbol::FreeCountSound);
  c.method("CandleOffSound", &S015PickSymbol::CandleOffSound);
});

}  // namespace tessarine
