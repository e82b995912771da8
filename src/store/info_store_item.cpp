#include "store/info_store_item.h"

namespace tessarine {

void info_store_item::Close() {
  if (obj) obj->destroy();
  obj = obj_select = obj_no_select = nullptr;
}

}  // namespace tessarine
