/*
 * Registers S031UIWin by name as a WinPanel that changes nothing.
 */
#include "engine/Class.h"

#include "slot/kit/WinPanel.h"

namespace tessarine {

class S031UIWin : public WinPanel {};

static const engine::Class<S031UIWin, WinPanel> declared("S031UIWin");

}  // namespace tessarine
