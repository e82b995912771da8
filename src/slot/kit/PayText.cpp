/*
 * Writes one line for each run from five down to one that pays anything, so pays of 1000 for five
 * and 50 for three give two lines, with a break between them and none at the end.
 */
#include "slot/kit/PayText.h"

#include <fmt/format.h>

#include "engine/Class.h"
#include "engine/Draw.h"

#include "foundation/Util.h"
#include "slot/PayTable.h"

namespace tessarine {

void PayText::created() {
  std::string lines;
  for (int run = 5; run > 0; --run) {
    const int pay = PayTable::Pay(symbol, run);
    if (pay == 0) continue;
    if (!lines.empty()) lines += '\n';
    lines += fmt::format("<color=#ffd75e>{}</color> {}", run, Util::AddComma(pay));
  }
  get<engine::Text>()->set(lines);
}

static const engine::Class<PayText> declared("PayText", [](auto& c) { c.field("symbol", &PayText::symbol); });

}  // namespace tessarine
