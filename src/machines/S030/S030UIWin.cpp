/*
 * Registers WinPanel under this machine's own name, with nothing changed.
 */
#include "engine/Class.h"

#include "slot/kit/WinPanel.h"

namespace tessarine {

class S030UIWin : public WinPanel {};

static const engine::Class<S030UIWin, WinPanel> declared("S030UIWin");

}  // namespace tessarine
