/*
 * Gives the name under which the engine registered a type, or type_info's own name for an
 * unregistered one.
 */
#include "foundation/MonoSingleton.h"

#include "engine/Class.h"

namespace tessarine {

std::string typeName(const std::type_info& type) {
  const engine::ClassInfo* info = engine::ClassInfo::find(std::type_index(type));
  return info ? info->name : type.name();
}

}  // namespace tessarine
