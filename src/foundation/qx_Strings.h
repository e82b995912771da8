/*
 * Gathers the fixed texts shown to the player as compile-time constants, and declares the links as
 * functions that fetch a string when asked. The constants are plain pointers to literals, so they
 * need no set-up and can be used even while other statics are being built.
 */
#pragma once
#include <string>

namespace tessarine {

// Fixed texts for the player. Links are functions, because they belong to the installation.
struct qx_Strings {
  static constexpr const char* Ok = "OK";
  static constexpr const char* Yes = "YES";
  static constexpr const char* No = "NO";
  static constexpr const char* Retry = "Retry";
  static constexpr const char* Reconnect = "Reconnect";
  static constexpr const char* Close = "Close";
  static constexpr const char* GoToLobby = "Go to Lobby";
  static constexpr const char* Notice = "Notice";
  static constexpr const char* ValidPurchase =
      "Your purchase was successful.\nYou are signed in with Facebook on another device so your purchased "
      "coins will be added to that device.";
  static constexpr const char* VersionUpdateMessage =
      "The app version does not match.\nPlease update to the new version.";
  static constexpr const char* NotEnoughChip = "Not enough Coins!!!";
  static constexpr const char* NotAvailable = "The click bonus is no\n longer available";
  // The number is part of the text, so it has to be changed by hand if the count of bonuses
  // changes.
  static constexpr const char* AlreadyReward = "All 5 bonuses had been\n claimed already";
  static constexpr const char* NetErrorTitle = "Network Error";
  static constexpr const char* NetErrorRejoin = "Unable to connect to game server.\n Would you like rejoin?";
  static constexpr const char* NetConnectErrorTitle = "Connection Error";
  static constexpr const char* NetErrorMessage = "Check your internet connection and try again.";
  static constexpr const char* NetConnectErrorMessage =
      "Unable to connect to the server.\nCheck your internet connection and try again.";
  // A second name for the same text: a new wording above changes both.
  static constexpr const char* NetConnectErrorMessageSlot = NetConnectErrorMessage;
  static constexpr const char* NetErrorAssetBundle = "AssetBundle loading has failed.";
  static constexpr const char* DataErrorTitle = "Data Error";
  static constexpr const char* DataErrorMessage = "Data Error!!!";
  // {0} stands for the first format argument: with "12" the second line reads "(12)". The text
  // must be formatted before it is shown, or the player sees the braces.
  static constexpr const char* PurchaseFail = "Your purchase could not be completed.\n({0})";
  static constexpr const char* FacebookOverride = "Exist Facebook ID! Override it?";
  static constexpr const char* TryNextTime = "Sorry, Try Next Time!";
  static constexpr const char* PurchaseNotAvail = "Purchase Not Available";
  static constexpr const char* CanNotAd =
      "You've watched all of your current video ads.\n Please wait until new ad.";

  // Returned by value, so keep the std::string itself; a pointer taken from the temporary is dead
  // after the statement.
  static std::string GoogleStore();  // this app's store page
  static std::string FanPage();
  static std::string GoogleStore_vandorra();  // the maker's other casino game
  static std::string FanPage_vandorra();
};

}  // namespace tessarine
