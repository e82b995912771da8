/*
 * Shows the picture that belongs to a symbol's state and hides the others.
 */
#include "machines/S055/S055SymbolElement.h"

#include "engine/Class.h"

#include "slot/Pieces.h"

namespace tessarine {

void S055SymbolElement::SetElements(SymbolElementStatesEnum state) {
  // Pictures past the third are left as they are; MAX hides the first three.
  for (std::size_t i = 0; i < elements.size() && i < 3; ++i)
    setShown(elements[i], static_cast<int>(i) == static_cast<int>(state));
}

static const engine::Class<S055SymbolElement> declared("S055SymbolElement", [](auto& c) {
  c.field("elements", &S055SymbolElement::elements);
});

}  // namespace tessarine
