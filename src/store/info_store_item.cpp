/*
 * Finds a row's selection marks and price text, then switches them together; Look has to run
 * before Select, which uses those references.
 */
#include "store/info_store_item.h"

namespace tessarine {

void info_store_item::Look(const engine::Object& look) {
  obj_select = look.find("mark_select");
  obj_no_select = look.find("mark_no_select");
  gradient = look.find("txt_price")->get<engine::Text>();
}

void info_store_item::Select(bool is_select) const {
  obj_select->setActive(is_select);
  obj_no_select->setActive(!is_select);
  gradient->lower.a = is_select ? 1 : 0;
}

}  // namespace tessarine
