#include "poker/PokerPayTable.h"

#include "engine/Class.h"

namespace tessarine {

static const engine::Class<PokerPayTable> declared("PokerPayTable", [](auto& c) {
  c.field("m_ListGameJokboUI", &PokerPayTable::m_ListGameJokboUI);
  c.field("m_oJakckptUI", &PokerPayTable::m_oJakckptUI);
});

}  // namespace tessarine
