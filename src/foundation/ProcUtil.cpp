/*
 * Bundles helpers for the connection, spins and credits, leaving the app, versions, input, reports
 * and texts. Little is remembered between calls: time_last_block holds the start of a spin block,
 * and dic_nicknamer the numbers given to players. The calls that show credits reach the machine
 * through openSlot and do nothing on other screens. Leaving takes two steps: CloseApp only raises
 * info_game::is_exit, and RealCloseApp lowers it and quits. The questions whether a version is
 * high, low or the same share compareWithBuild.
 */
#include "foundation/ProcUtil.h"

#include <charconv>
#include <numbers>

#include "engine/Clock.h"
#include "engine/Device.h"
#include "engine/Input.h"
#include "engine/Random.h"
#include "engine/Storage.h"
#include "engine/Web.h"

#include "foundation/Config.h"
#include "foundation/Debug.h"
#include "foundation/Def.h"
#include "foundation/Deployment.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcMode.h"
#include "foundation/SoundManager.h"
#include "foundation/VersionSetter.h"
#include "foundation/info_balance.h"
#include "foundation/info_game.h"
#include "foundation/info_obj.h"
#include "foundation/qx_Strings.h"
#include "lobby/SocialSdk.h"
#include "protocol/NetManager.h"
#include "protocol/ProcQuery.h"
#include "rewards/VideoCard.h"
#include "shell/GUIManager.h"
#include "shell/ProcPopup.h"
#include "shell/UILoading.h"
#include "slot/ModeSlot.h"
#include "slot/Slot.h"
#include "slot/SlotInfo.h"
#include "slot/UINumber.h"

namespace tessarine {
namespace {

constexpr const char* name_prefs_user = "GamePlayer";

// Asking has an effect: each call that answers true also queues the popup. The device is asked
// only when info_game::is_disconnect is not set.
bool disconnected(const char* popup) {
  if (!info_game::is_disconnect && !ProcUtil::IsDisConnect()) return false;
  ProcPopup::Insert(popup);
  return true;
}

// The machine that is on the screen; none on every other screen.
engine::Ref<Slot> openSlot() {
  return ProcMode::mode == Def::MODE_SLOT ? info_obj::GetGoSlot() : nullptr;
}

}  // namespace

// ---- connection ----

bool ProcUtil::IsDisConnect() {
  return !engine::Device::reaches(Config::likelyServer());
}
bool ProcUtil::IsDisConnectPopup() {
  return disconnected("ConnectionLost");
}
bool ProcUtil::IsDisConnectCloseRetry() {
  return disconnected("ConnectionLostRetry");
}

// ---- spin and credits ----

bool ProcUtil::ImpossibleSpin() {
  // Remaining free or bonus games lift the block at once, even during a level-up. Clearing the
  // time makes the next block start afresh.
  if (!info_game::lv_up_now || slotInfo().IsRemainFreeGames() || slotInfo().IsRemainBonusGames()) {
    time_last_block = 0;
    return false;
  }
  const std::int64_t now = GetUnixTimeUtc();
  // 0 means that no block is running; the first blocked call only notes the time.
  if (time_last_block == 0) {
    time_last_block = now;
    return true;
  }
  // ProcReadyPopup is called only after the time is up. If TIME_SPIN_BLOCK were 5 and the block
  // began at 100, calls up to 104 would return true without it, and from 105 on its answer would
  // decide.
  if (now - time_last_block < Def::TIME_SPIN_BLOCK || !ModeSlot::Instance()->ProcReadyPopup()) return true;
  time_last_block = 0;
  return false;
}

std::string ProcUtil::CurrentPlay(bool is_auto) {
  const ModeSlot* screen = ModeSlot::Instance();
  // A long push goes before auto play: "F" is returned even when is_auto is true. Without a
  // machine screen only is_auto counts.
  return screen && screen->IsLongPush() ? "F" : is_auto ? "Y" : "N";
}

void ProcUtil::AddChip(std::uint64_t add_chip) {
  // The balance grows on every screen; only the display below needs an open machine.
  myInfo().Chip(myInfo().Chip() + add_chip);
  if (const auto slot = openSlot(); slot && slot->uiNumber) slot->uiNumber->UpdatePopupGetChip(add_chip);
}

void ProcUtil::LowerCredits() {
  if (const auto slot = openSlot(); slot && slot->uiNumber) slot->uiNumber->LowerCredits();
}

void ProcUtil::SetCredits() {
  if (const auto slot = openSlot()) slot->SetCredits();
}

void ProcUtil::UpdateCredits() {
  if (const auto slot = openSlot()) slot->UpdateCredits();
}

// ---- closing the app ----

void ProcUtil::CloseApp() {
  Debug::Log("Close App");
  info_game::is_exit = true;
}

// The unused parameter gives it the signature of a TimerCallback. It does not wait itself: the
// delay is up to whoever registers it.
void ProcUtil::CloseAppAfter1Sec(engine::Value) {
  CloseApp();
}

void ProcUtil::RealCloseApp() {
  Debug::Log("Real Close App");
  info_game::is_exit = false;
  engine::Device::quit();
}

// ---- store pages ----

void ProcUtil::OpenUrl(const std::string& url) {
  engine::Device::openAddress(url);
}

void ProcUtil::UpdateStore() {
  OpenUrl(qx_Strings::GoogleStore());
  CloseApp();
}

void ProcUtil::UpdateStore_vandorra() {
  OpenUrl(qx_Strings::GoogleStore_vandorra());
  CloseApp();
}

// The two buttons get plain functions without captures. No leads to OnNoPopupUpdate in every case,
// so the callers differ only in text and in what Yes does.
static void askToUpdate(const std::string& text, void (*yes)()) {
  GUIManager::Instance().ShowCallbackPopup(PopupType::SystemMessage, TitleType::Notice,
                                           "<size=36>" + text + "</size>", "", qx_Strings::Yes, yes,
                                           qx_Strings::No, ProcUtil::OnNoPopupUpdate);
}

void ProcUtil::PopupUpdate() {
  askToUpdate(
      "The new game is available\nin the <color=#ffff00>latest version.</color>\n\n<color=#ffff00>Update now "
      "and "
      "try the fun addition!</color>",
      OnYesPopupUpdate);
}

void ProcUtil::PopupUpdateShare() {
  askToUpdate(
      "Please update Tessarine\nto the <color=#ffff00>latest version.</color>\n\n<color=#ffff00>to re-enable "
      "Post "
      "Share Rewards.</color>",
      OnYesPopupUpdate);
}

void ProcUtil::PopupUpdate_vandorra() {
  askToUpdate(
      "Looking for more explosive wins?\n\nTry some awesome slots at <color=#ffff00>Vandorra Casino.</color>",
      OnYesPopupUpdate_vandorra);
}

void ProcUtil::OnYesPopupUpdate() {
  GUIManager::Instance().EffectOn();
  PlayButtonSound();
  UpdateStore();
}

void ProcUtil::OnYesPopupUpdate_vandorra() {
  GUIManager::Instance().EffectOn();
  PlayButtonSound();
  UpdateStore_vandorra();
}

void ProcUtil::OnNoPopupUpdate() {
  GUIManager::Instance().EffectOn();
  PlayButtonSound();
  GUIManager::Instance().HidePopup(true);
}

void ProcUtil::SpecialOffer(bool is_store) {
  info_game::is_store_offer = is_store;
  ProcPopup::Insert("DCSpecialOffer");
}

void ProcUtil::LoginInvalid() {
  NetManager::Instance().ShowErrorPopup(PopupType::LoginInvalid, TitleType::Notice,
                                        "DUPLICATE LOGIN DETECTED\nYour Facebook account has been accessed "
                                        "from a different device.\nTap 'OK' to "
                                        "close the app.\n",
                                        "", qx_Strings::Ok);
}

// ---- versions ----

// Below 0 when `ver` is the lower one; none when either is no version.
static std::optional<int> compareWithBuild(const std::string& ver) {
  // Accepts exactly three numbers with dots between them and nothing after: "1.10.0" gives {1, 10,
  // 0}, while "1.10" and "1.10.0b" give none.
  const auto read = [](const std::string& text) -> std::optional<std::array<int, 3>> {
    std::array<int, 3> parts{};
    const char* at = text.data();
    const char* const end = at + text.size();
    for (std::size_t i = 0; i < parts.size(); ++i) {
      if (i > 0 && (at == end || *at++ != '.')) return std::nullopt;
      const auto [next, error] = std::from_chars(at, end, parts[i]);
      if (error != std::errc()) return std::nullopt;
      at = next;
    }
    if (at != end) return std::nullopt;
    return parts;
  };
  const auto target = read(ver), build = read(VersionSetter::current());
  if (!target || !build) return std::nullopt;
  // Arrays compare number by number from the left, so 1.10.0 is above 1.9.3, although as text it
  // would sort below.
  return *target < *build ? -1 : *build < *target ? 1 : 0;
}

static void logVersions(const std::string& ver) {
  Debug::Log("target - " + ver);
  Debug::Log("cur - " + VersionSetter::current());
}

bool ProcUtil::IsVersionHigh(const std::string& ver) {
  logVersions(ver);
  // High means that `ver` is above the running build: for build 1.9.3, "1.10.0" is high. An
  // unreadable version counts as 0 here and in IsVersionLow, so it is neither.
  return compareWithBuild(ver).value_or(0) > 0;
}

bool ProcUtil::IsVersionLow(const std::string& ver) {
  logVersions(ver);
  return compareWithBuild(ver).value_or(0) < 0;
}

bool ProcUtil::IsVersionSame(const std::string& ver) {
  // An empty optional never equals 0, so an unreadable version is not the same either.
  return compareWithBuild(ver) == 0;
}

bool ProcUtil::IsForceBeta() {
  // Compares text, not numbers: "1.2.03" would not match a build "1.2.3".
  return !Config::Inside_Server() && *info_balance::ForceAndroid == VersionSetter::current();
}

// ---- device ----

bool ProcUtil::IsDeveloper() {
  const std::string marker = Deployment::text("developer");
  // An empty marker makes nobody a developer, even when the stored text is empty as well.
  return !marker.empty() && engine::Settings::text(name_prefs_user) == marker;
}

void ProcUtil::SetDevelopper() {
  // The flag serves the current run; the setting is what IsDeveloper reads, also after a restart.
  info_game::is_developper = true;
  engine::Settings::set(name_prefs_user, Deployment::text("developer"));
}

void ProcUtil::SetUser() {
  info_game::is_developper = false;
  engine::Settings::set(name_prefs_user, "User1");
}

std::int64_t ProcUtil::GetFreeSize() {
  return engine::Device::freeStorage();
}

const std::string& ProcUtil::GetPlatform() {
  return engine::Device::facts().platform;
}

// ---- sounds and keys ----

void ProcUtil::PlayButtonSound() {
  SoundManager::Instance().PlayLocal("se_button", false);
}
void ProcUtil::PlayShowPopup() {
  SoundManager::Instance().PlayLocal("se_EventbannerIn", false);
}
void ProcUtil::PlayHidePopup() {
  SoundManager::Instance().PlayLocal("se_EventbannerClose", false);
}

bool ProcUtil::IsEscape() {
  // Back is ignored while a video card, the modal cover or the loading shade is up. A true answer
  // plays the button sound, so ask only where the key will be acted on.
  if (!engine::Input::pressed(engine::Key::Back) || VideoCard::covers()) return false;
  const GUIManager& gui = GUIManager::Instance();
  // A cover that does not exist counts as off.
  const auto isOn = [](const engine::Ref<engine::Object>& cover) { return cover && cover->activeInScene(); };
  if (isOn(gui.goModal) || (gui.uiLoading && isOn(gui.uiLoading->goDataLoading))) return false;
  PlayButtonSound();
  return true;
}

// ---- reports ----

void ProcUtil::Log(const std::string& str) {
  Debug::Log(str);
}

void ProcUtil::FeedShare(const std::string& url, engine::Callback<> end_share) {
  Debug::Log("FeedShare url - " + url);
  // end_share is moved into the handler because the result may come after this call has returned.
  // It runs whatever the result is, so it does not mean that the player shared.
  SocialSdk::current().shareLink(url, [end_share = std::move(end_share)](const SocialResult& result) {
    Debug::Log("FeedShare Result - " + result.raw.value_or(""));
    end_share();
  });
}

// "12/31/2026 5:04:09 PM"
static std::string dateTime(std::int64_t time) {
  const std::tm t = engine::Clock::local(time);
  // Adding 11, taking the rest by 12 and adding 1 turns hours 0 and 12 into 12, and 17 into 5.
  return fmt::format("{}/{}/{} {}:{:02}:{:02} {}", t.tm_mon + 1, t.tm_mday, t.tm_year + 1900,
                     (t.tm_hour + 11) % 12 + 1, t.tm_min, t.tm_sec, t.tm_hour < 12 ? "AM" : "PM");
}

void ProcUtil::ClientLog(const std::string& comment, const std::string& stack) {
  using engine::Json;
  const auto& device = engine::Device::facts();
  const Json report = Json::object({{"ver", VersionSetter::current()},
                                    {"bcode", VersionSetter::build()},
                                    {"fr", myInfo().FriendCode},
                                    {"time", dateTime(GetUnixTimeUtc())},
                                    {"deviceModel", device.model},
                                    {"deviceOS", device.system},
                                    {"err", comment},
                                    {"stack", stack}});
  // The report is written to text first and then placed as a string under "VL", so a reader has to
  // parse twice.
  const std::string data = Json::object({{"VL", report.write()}}).write();
  const std::string url = Config::likelyServer() + "/zTest/_client_log.php";
  engine::WebRequest::forget(
      engine::WebRequest::post(url, engine::WebRequest::Form{{"params", data}}, ProcQuery::s_CorsHeader()));
  Debug::Log("ClientLog url - " + url + ", data" + data);
}

bool ProcUtil::IsErrorRespons(const std::string& ret) {
  if (ret.empty()) return true;
  std::string lower = ret;
  std::transform(lower.begin(), lower.end(), lower.begin(), [](unsigned char c) { return std::tolower(c); });
  // An HTML page in place of an answer counts as an error. Both tags must be there, in upper or
  // lower case; "<html" is searched without its ">" so that attributes do not matter.
  return lower.find("<html") != std::string::npos && lower.find("</html>") != std::string::npos;
}

// ---- texts ----

int ProcUtil::Rand(int range) {
  return engine::Random::below(range);
}

engine::Color ProcUtil::HexToColor(const std::string& hex_txt) {
  std::string digits;
  for (std::size_t i = 0; i < hex_txt.size(); ++i) {
    if (hex_txt[i] == '#') continue;
    if (hex_txt[i] == '0' && i + 1 < hex_txt.size() && (hex_txt[i + 1] == 'x' || hex_txt[i + 1] == 'X')) {
      ++i;
    } else {
      digits += hex_txt[i];
    }
  }
  // Starts as opaque black, so channels without digits keep these values. "0xFF8000" gives 1,
  // 128/255 (about 0.5), 0 and alpha 1; eight digits set alpha too.
  float channels[] = {0, 0, 0, 1};
  // Takes whole pairs only and ignores a single digit left over. Short codes are not widened:
  // "#FFF" sets red alone.
  for (std::size_t i = 0; i < std::size(channels) && 2 * i + 1 < digits.size(); ++i) {
    unsigned byte = 0;  // stays 0 when these are no digits
    std::from_chars(digits.data() + 2 * i, digits.data() + 2 * i + 2, byte, 16);
    channels[i] = static_cast<float>(byte) / 255;
  }
  return {channels[0], channels[1], channels[2], channels[3]};
}

bool ProcUtil::IsAscii(const std::string& str) {
  return std::all_of(str.begin(), str.end(), [](unsigned char c) { return c < 128; });
}

std::string ProcUtil::GetPlayerName(std::uint64_t fc) {
  // The number is worked out before the insertion and used only for a new player. The first code
  // becomes "Player 1", the second "Player 2", and the first asked again stays "Player 1". After
  // PlayerReset the count begins at 1 again.
  const int next = static_cast<int>(dic_nicknamer->size()) + 1;
  return "Player " + std::to_string(dic_nicknamer->try_emplace(fc, next).first->second);
}

void ProcUtil::PlayerReset() {
  dic_nicknamer->clear();
}

std::string ProcUtil::GetNameArrObjects(const std::vector<engine::Ref<engine::Object>>& objects) {
  std::string names;
  for (const auto& object : objects) names += object->name() + "\n";
  return names;
}

float ProcUtil::ElasticEaseIn(float k) {
  // The ends are returned exactly, as the formula would give about -0.001 at 0.
  if (k == 0 || k == 1) return k;
  // The curve swings below 0 before it reaches 1: k = 0.8 gives -0.25. Whoever uses it must bear
  // values outside 0 to 1.
  return -std::pow(2.0f, 10 * (k - 1)) * std::sin((k - 1 - 0.1f) * 2 * std::numbers::pi_v<float> / 0.4f);
}

}  // namespace tessarine
