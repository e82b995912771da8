/*
 * Shows the one of the first two elements whose place equals the value; other values hide both,
 * and further elements are left alone.
 */
#include "slot/TempSymbolElement.h"

#include "engine/Class.h"

#include "slot/Pieces.h"

namespace tessarine {

void TempSymbolElement::SetElements(int value) {
  for (std::size_t i = 0; i < elements.size() && i < 2; ++i)
    setShown(elements[i], static_cast<int>(i) == value);
}

static const engine::Class<TempSymbolElement> declared("TempSymbolElement", [](auto& c) {
  c.field("elements", &TempSymbolElement::elements);
  c.method("SetElements", &TempSymbolElement::SetElements);
});

}  // namespace tessarine
