/*
 * Shows a popup that sells one or two coin packages out of a stored WebRecoup response. Set has to
 * fill kept before Init, because RecoupPanel reads it while it is being constructed. The closure
 * that Init returns owns the panel and runs step, which passes buttons to the purchase gate or to
 * closing_. When the closing is over, goOn tells the slot how to continue, depending on the choice
 * that was recorded.
 */
#include "store/popups/PopupRecoup.h"

#include "engine/Draw.h"

#include "foundation/Debug.h"
#include "foundation/ProcInput.h"
#include "foundation/ProcUtil.h"
#include "foundation/Util.h"
#include "foundation/info_game.h"
#include "shell/PopupClosing.h"
#include "slot/ModeSlot.h"
#include "store/BuyGate.h"

namespace tessarine {
namespace {

enum { Bought, Plain };  // how it closes

constexpr const char* description =
    " Coins were spent in this slot.\n"
    "Don’t miss this chance to revert your balance\n"
    "for a low price!";

engine::Static<WebRecoup::Response> kept;

std::string coinText(std::uint64_t coins) {
  return Util::ShortFormatNumber(coins, 13);
}

ItemPtr offer(const std::string& id, float price, std::uint64_t coins) {
  Item item;
  item.ProductID = id;
  item.LocalPrice = price;
  item.RealChip = coins;
  return std::make_shared<Item>(item);
}

void fill(const engine::Object& button, const Item& item) {
  write(button, "txt_coin", coinText(item.RealChip));
  write(button, "txt_dollar", fmt::format("${} <size=24>USD</size>", item.LocalPrice));
}

// Held by shared_ptr so that the purchase callback can keep a weak pointer and skip a panel that
// is already gone.
class RecoupPanel : public std::enable_shared_from_this<RecoupPanel> {
 public:
  explicit RecoupPanel(engine::Object& popup) : closing_(popup.get<engine::ClipPlayer>()) {
    const std::string coins = coinText(kept->PCS);
    write(popup, "txt_description", coins + description);
    write(popup, "txt_get_coin", coins);
    // The second package counts only with an id, coins and a positive price. If PCD is 0, for
    // example, layout_1 appears with the first package alone.
    const bool isSingle = kept->PID.empty() || kept->PCD == 0 || kept->PPD <= 0;
    popup.find("layout_1")->setActive(isSingle);
    popup.find("layout_2")->setActive(!isSingle);
    const auto layout = popup.find(isSingle ? "layout_1" : "layout_2");
    fill(*layout->find("btn_Recoup1"), *item_a_);
    if (!isSingle) fill(*layout->find("btn_Recoup2"), *item_b_);
  }

  bool step() {
    if (ProcUtil::IsEscape()) closing_.begin(Plain);
    // Buttons are ignored once closing has begun and while a purchase is pending, so a second
    // purchase can't start on top of the first.
    if (!closing_.began() && !gate_.busy()) pressed(ProcInput::nameButton);
    // goOn runs only when the closing is over; the comma then yields true, which ends the popup.
    return closing_.over() && (goOn(), true);
  }

 private:
  void pressed(const std::string& button) {
    if (button == "Recoup1") buy(item_a_);
    if (button == "Recoup2") buy(item_b_);
    if (button == "Close") closing_.press(Plain);
  }
  void buy(const ItemPtr& item) {
    gate_.buy(
        item,
        [panel = weak_from_this()](const WebPurchase::Response&) {
          Debug::Log("Recoup OnPurchaseSuccess");
          // Set before the panel is looked up, so the purchase is recorded even if the popup has
          // gone by then.
          info_game::is_recoup = true;
          if (const auto open = panel.lock()) open->closing_.begin(Bought);
        },
        [](const std::string& why) { Debug::Log("Recoup OnPurchaseFailed - " + why); });
  }
  void goOn() const {
    if (closing_.choice() == Bought) return ModeSlot::Instance()->IsExitGameStart(false);
    info_game::is_recoup_out = true;
    ModeSlot::Instance()->RecoupClose();
  }

  PopupClosing closing_;
  BuyGate gate_;
  // Both items are built from kept before the constructor body uses them, and a later Set doesn't
  // change them.
  const ItemPtr item_a_ = offer(kept->PIS, kept->PPS, kept->PCS);
  const ItemPtr item_b_ = offer(kept->PID, kept->PPD, kept->PCD);
};

}  // namespace

void PopupRecoup::Set(const WebRecoup::Response& offers) {
  kept = offers;
}

ProcPopup::Done PopupRecoup::Init() {
  ProcUtil::PlayShowPopup();
  return [panel = std::make_shared<RecoupPanel>(**ProcPopup::go_current)] { return panel->step(); };
}

}  // namespace tessarine
