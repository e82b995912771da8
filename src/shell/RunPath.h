#pragma once

namespace tessarine {

// Where a popup or a machine was opened from.
enum class RunPath { None, Lobby, Banner, Popup, InGame, MoreGame, Tutorial };

}  // namespace tessarine
