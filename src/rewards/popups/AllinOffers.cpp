/*
 * Picks three shop products by the highest price the player has paid, draws them as rows and keeps
 * the selected one's product id. The constructor runs choose(), which looks up the JSON table and
 * stores product indices, then fill(), which draws from them. press() moves the selection and
 * draws again. The indices and the id are static, so they outlive a popup and are shared with the
 * next.
 */
#include "rewards/popups/AllinOffers.h"

#include "engine/Json.h"
#include "engine/Template.h"

#include "foundation/MyInfo.h"
#include "store/ShopInfo.h"
#include "store/info_vip.h"
#include "store/popups/PopupNewStore.h"

namespace tessarine {
namespace {

// What was offered last stays when the table has nothing for him.
engine::Static<std::array<std::size_t, 3>> idx;  // in the list of products
engine::Static<std::string> pid;

const ItemList& products() {
  return shopInfo().GetAllinShopItemList();
}

// The table's entry for just this price, or for the last one below it.
const engine::Json* entryFor(float paid, const engine::Json& table) {
  // Entries are keyed "1", "2" and so on; a missing one counts as -1 and is skipped. The last
  // price not above paid wins, so the table must ascend: with 5, 10 and 20, a player at 12 gets
  // the entry for 10.
  const engine::Json* best = nullptr;
  for (int i = 1; i <= table.size(); ++i) {
    const engine::Json* entry = table.find(std::to_string(i));
    const float price = entry ? static_cast<float>(entry->at("C1").asDouble()) : -1;
    if (price == -1 || price > paid) continue;
    best = entry;
    if (price == paid) break;
  }
  return best;
}

// What the purchase brings: the bonuses of the store's coins, and its own on top.
std::uint64_t GetCoin(std::size_t i) {
  const ItemList& regular = shopInfo().GetCoinItemList();
  // These percentages are added together and applied at once; the product's own is then applied to
  // that result. An index past the end of the regular list adds nothing from it.
  const int extra = static_cast<int>(info_vip::GetProtCoinBonus()) + myInfo().GetRebuyProt() +
                    (i < regular.size() ? regular[i]->Percent : 0);
  return withPercent(withPercent(products()[i]->BaseChip, extra), products()[i]->Percent);
}

}  // namespace

AllinOffers::AllinOffers(const engine::Object& popup)
    : obj_items{popup.find("item1"), popup.find("item2"), popup.find("item3")} {
  choose();
  fill();
}

void AllinOffers::choose() {
  const std::string* text = engine::Resources::text("Json/AllinShop_List");
  if (!text) return;
  const auto table = engine::Json::parse(*text);
  const float paid = myInfo().price_max_purchase;
  const engine::Json* entry = entryFor(paid, table);
  if (!entry) return;
  const char* const keys[] = {"L1", "L2", "L3"};
  std::array<float, 3> prices{};
  for (std::size_t row = 0; row < prices.size(); ++row) {
    prices[row] = static_cast<float>(entry->at(keys[row]).asDouble());
    // Runs backwards so that the first of several products with the same price wins. Without a
    // match the row keeps its former index.
    for (std::size_t i = products().size(); i-- > 0;) {
      if (products()[i]->LocalPrice == prices[row]) (*idx)[row] = i;
    }
  }
  // Someone who has paid nothing starts on the third row, as does one whose price equals it.
  select(paid == 0 || paid == prices[2] ? 2 : paid == prices[1] ? 1 : 0);
}

void AllinOffers::select(std::size_t row) {
  selected_ = row;
  if ((*idx)[row] < products().size()) pid = products()[(*idx)[row]]->ProductID;
}

void AllinOffers::fill() const {
  for (std::size_t row = 0; row < obj_items.size(); ++row) {
    const std::size_t i = (*idx)[row];
    obj_items[row]->setActive(i < products().size());
    if (i >= products().size()) continue;
    const Item& product = *products()[i];
    const std::uint64_t coins = GetCoin(i);
    PopupNewStore::SetItem(*obj_items[row], false, row == selected_, product.LocalPrice, coins,
                           PopupNewStore::perDollar(coins, product.LocalPrice), product.Percent);
  }
}

void AllinOffers::press(const std::string& button) {
  for (std::size_t row = 0; row < obj_items.size(); ++row) {
    if (button != obj_items[row]->name()) continue;
    select(row);
    fill();
  }
}

const std::string& AllinOffers::GetPid() const {
  return pid;
}

}  // namespace tessarine
