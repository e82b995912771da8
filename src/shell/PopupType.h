#pragma once

namespace tessarine {

// Kinds of the system popup.
enum class PopupType {
  None,
  ReJoin,
  LoginInvalid,
  ValidPurchase,
  VersionMismatch,
  LobbyAsset,
  SystemMessage,
  NotEnoughChip,
  POPUP_OK,
  POPUP_OKCANCEL,
  Collect,
  ServerOff,
  SchedulerError,
  BundleLoading,
};

// Its headings.
enum class TitleType { Notice, Awesome, Oops, JustMissed, Cool };

}  // namespace tessarine
