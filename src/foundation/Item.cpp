/*
 * Puts one product into a single line of text, with LocalPrice as its only price and without coin
 * amounts.
 */
#include "foundation/Item.h"

#include <fmt/format.h>

namespace tessarine {

std::string Item::ToString() const {
  return fmt::format(
      "ProductID : {} Name : {} Price : {} Multiple : {} DealShopIndex : {} Tag : {} Type : {} VIP : {}",
      ProductID, Name, LocalPrice, Multiple, DealShopIndex, Tag, Type, VipExp);
}

}  // namespace tessarine
