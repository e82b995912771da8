#include <algorithm>
#include <numeric>

#include "../Dealer.h"

namespace {

constexpr int white = 41, red = 43, wildIce = 44;
using Order = std::vector<int>;  // who the guest is, then the flavours

struct Guest {
  Order order;
  std::vector<int> wants;  // flavours that he has not got yet
  int left = 0;            // ice creams until he pays, whatever they are
};
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE(Guest, order, wants, left)

struct Shop {
  Guest guest;
  Order next;
};
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE(Shop, guest, next)

// The reels bring ice creams, which leave them and are served to guests.
class Sundae : public Dealer {
 public:
  using Dealer::Dealer;
  std::vector<std::string> words() const override {
    return {"loss", "win", "big win", "sale", "free games", "jackpot"};
  }
  Json enter(Play& play) override;

 protected:
  Window deal(const Play& play, bool free, Random& random) const override;
  Deal judge(const Window& window, Play& play, Random& random) override;
  Window windowFor(const std::string& word, Play& play, Random& random) override;

 private:
  struct Sales {
    Window refills;  // nine rows of what comes in, the lowest first
    std::vector<Coins> pays;
    std::vector<Order> orders;  // that follow these sales
  };
  Sales sell(Window& window, int room, Shop& shop, Random& random) const;
  std::optional<Coins> serve(Guest& guest, int flavour) const;
  Order order(Random& random) const;
  int flavour(Random& random) const { return white + random.weighted(rules().at("flavours")); }
  int filler(int reel, Random& random) const;
  const Json& rules() const { return machine_.data.at("sale"); }
};
const Feature<Sundae> feature("sundae");

Guest guestOf(const Order& order) {
  return {order, {order.begin() + 1, order.end()}, static_cast<int>(order.size()) - 1};
}

// The guest is still there when the player comes back, and begins anew.
Json Sundae::enter(Play& play) {
  const std::vector<Order> first = rules().at("first");
  Shop shop = play.kept.value("shop", Shop{guestOf(first[0]), first[1]});
  shop.guest = guestOf(shop.guest.order);
  play.kept["shop"] = shop;
  return shop.guest.order;
}

Order Sundae::order(Random& random) const {
  Order order{1 + random.below(5)};
  for (int i = 2 + random.weighted(rules().at("sizes")); i > 0; --i)
    order.push_back(white + random.below(red - white + 1));
  return order;
}

// A wild ice cream is what the guest wants first. Once he has as many as he ordered he pays, in line bets.
std::optional<Coins> Sundae::serve(Guest& guest, int flavour) const {
  auto& wants = guest.wants;
  const auto wanted = flavour == wildIce ? wants.begin() : std::find(wants.begin(), wants.end(), flavour);
  if (wanted != wants.end()) wants.erase(wanted);
  if (--guest.left > 0) return std::nullopt;
  const std::size_t size = guest.order.size() - 1, served = size - wants.size();
  const char* verdict = served == size            ? "perfect"
                        : served == 0             ? "bad"
                        : served < (size + 1) / 2 ? "not bad"
                                                  : "good";
  return rules().at(verdict).at(size - 2).get<Coins>();
}

// ---- windows ----

int Sundae::filler(int reel, Random& random) const {
  int id;
  do id = machine_.symbols[random.weighted(chances_[reel])].id;
  while (id > wild);
  return id;
}

Window Sundae::deal(const Play& play, bool free, Random& random) const {
  Window window = Dealer::deal(play, free, random);
  if (!free && play.round.contains("plain")) return window;
  const double chance = rules().at(free ? "free" : "paid");
  for (int& id : window)
    if (id < wild && random.chance(chance)) id = flavour(random);
  return window;
}

// Reel by reel, from the top. What falls into a row that has been seen waits for the next round. With the
// last ice cream gone the window is what pays.
Sundae::Sales Sundae::sell(Window& window, int room, Shop& shop, Random& random) const {
  constexpr int rows = 9, mostIceCreams = 5;  // of the refills of a reel
  const int reels = machine_.reels;
  Sales sales{Window(rows * reels, blank)};
  std::vector<int> refills(reels);
  const auto isIceCream = [](int id) { return id >= white; };
  while (std::any_of(window.begin(), window.end(), isIceCream)) {
    for (int cell = 0; cell < machine_.cells(); ++cell) {
      const int reel = cell / machine_.rows, row = cell % machine_.rows;
      const int id = machine_.at(window, row, reel);
      if (!isIceCream(id)) continue;
      for (int gap = row; gap > 0; --gap) window[gap * reels + reel] = window[(gap - 1) * reels + reel];
      const int number = refills[reel]++;
      const bool more = number < mostIceCreams && room > 0 && random.chance(rules().at("refills"));
      room -= more;
      window[reel] = more ? flavour(random) : filler(reel, random);
      sales.refills[(rows - 1 - number) * reels + reel] = window[reel];
      const auto pays = serve(shop.guest, id);
      if (!pays) continue;
      sales.pays.push_back(*pays);
      shop = {guestOf(shop.next), order(random)};
      sales.orders.push_back(shop.next);
    }
  }
  return sales;
}

// With a paid spin one guest is served in full at most: the next one wants two ice creams or more. The first
// free game tells both its guests, each later one who waits.
Deal Sundae::judge(const Window& dealt, Play& play, Random& random) {
  auto& notes = play.isFree ? play.round : play.kept;
  const bool begins = !notes.contains("shop");
  Shop shop = begins ? Shop{guestOf(order(random)), order(random)} : notes["shop"].get<Shop>();
  std::vector<Order> orders{shop.next};
  if (begins) orders.insert(orders.begin(), shop.guest.order);

  Window landed = dealt;
  int room = play.isFree ? machine_.cells() : shop.guest.left + 1;
  for (int i = 0; i < machine_.cells(); ++i)
    if (landed[i] >= white && room-- <= 0) landed[i] = filler(i % machine_.reels, random);
  Window window = landed;
  const Sales sales = sell(window, room, shop, random);
  notes["shop"] = shop;

  Deal deal = Dealer::judge(window, play, random);
  Json& result = deal.results.front();
  Window symbols = sales.refills;
  symbols.insert(symbols.end(), landed.begin(), landed.end());
  result["SB"] = symbols;
  deal.coins += std::accumulate(sales.pays.begin(), sales.pays.end(), Coins{0}) * play.bet;
  if (play.isFree) {
    orders.insert(orders.end(), sales.orders.begin(), sales.orders.end());
    result["DV2"] = sales.pays;
    for (const Order& order : orders) result["IO"].push_back({{"IC", order}});
  } else {
    result["DV2"] = sales.pays.empty() ? 0 : sales.pays.front();
    result["IO"] = orders.back();
  }
  return deal;
}

// As many ice creams as the guest waits for, though not always the right ones.
Window Sundae::windowFor(const std::string& word, Play& play, Random& random) {
  play.round["plain"] = true;
  if (word != "sale") return Dealer::windowFor(word, play, random);
  Window window = deal(play, false, random);
  for (int& id : window)
    if (id > wild) id = 0;
  const Guest guest = play.kept["shop"].get<Shop>().guest;
  for (int i = 0; i < guest.left; ++i) {
    const bool isRight = i < static_cast<int>(guest.wants.size()) && random.chance(0.8);
    window[random.below(machine_.rows) * machine_.reels + i] = isRight ? guest.wants[i] : flavour(random);
  }
  return window;
}

}  // namespace
