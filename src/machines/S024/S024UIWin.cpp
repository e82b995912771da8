/*
 * Registers the kit's win panel under S024's name, otherwise unchanged.
 */
#include "engine/Class.h"

#include "slot/kit/WinPanel.h"

namespace tessarine {

class S024UIWin : public WinPanel {};

static const engine::Class<S024UIWin, WinPanel> declared("S024UIWin");

}  // namespace tessarine
