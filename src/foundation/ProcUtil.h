#pragma once
#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/Callback.h"
#include "engine/Draw.h"
#include "engine/Json.h"
#include "engine/Scene.h"
#include "engine/Static.h"

namespace engine {
template <class T>
class Background;
}

namespace tessarine {

// One value of an answer, or none: takes what Json::find and Json::at give.
struct JsonNode {
  JsonNode(const engine::Json* json) : json(json) {}
  JsonNode(const engine::Json& json) : json(&json) {}
  const engine::Json* json;
};

// The small checks and actions that every screen shares.
class ProcUtil {
 public:
  // ---- connection: callers go on only when these are false ----
  static bool IsDisConnect();            // shows nothing
  static bool IsDisConnectPopup();       // queues "ConnectionLost"
  static bool IsDisConnectCloseRetry();  // queues "ConnectionLostRetry"

  // ---- spin and credits ----
  static bool ImpossibleSpin();                  // refuses spins for a while after a level-up
  static std::string CurrentPlay(bool is_auto);  // "F" rapid spin, "Y" auto-play, "N"
  static void AddChip(std::uint64_t add_chip);
  static void LowerCredits();
  static void SetCredits();
  static void UpdateCredits();

  // ---- closing the app ----
  static void CloseApp();  // at the end of this frame
  static void CloseAppAfter1Sec(engine::Value);
  static void RealCloseApp();

  // ---- store pages and the popups that lead there ----
  static void OpenUrl(const std::string& url);
  static void UpdateStore();
  static void UpdateStore_vandorra();
  static void PopupUpdate();
  static void PopupUpdateShare();
  static void PopupUpdate_vandorra();
  static void OnYesPopupUpdate();
  static void OnYesPopupUpdate_vandorra();
  static void OnNoPopupUpdate();
  static void SpecialOffer(bool is_store = false);
  static void LoginInvalid();

  // ---- versions, three numbers each; false when one is malformed ----
  static bool IsVersionHigh(const std::string& ver);  // higher than this build
  static bool IsVersionLow(const std::string& ver);
  static bool IsVersionSame(const std::string& ver);
  static bool IsForceBeta();

  // ---- device ----
  static bool IsDeveloper();
  static void SetDevelopper();
  static void SetUser();
  static std::int64_t GetFreeSize();  // bytes
  static const std::string& GetPlatform();
  static bool isBlockPurchase() { return false; }

  // ---- sounds and keys ----
  static void PlayButtonSound();
  static void PlayShowPopup();
  static void PlayHidePopup();
  static bool IsEscape();  // the back key, while nothing loads and no notice covers the screen

  // ---- reports ----
  static void Log(const std::string& str);
  static void FeedShare(const std::string& url, engine::Callback<> end_share);
  static void ClientLog(const std::string& comment, const std::string& stack);
  static bool IsErrorRespons(const std::string& ret);  // empty, or a web page where data should be

  // ---- texts ----
  static std::string ForceNumber4(std::uint64_t value);  // four digits: "12.34M"
  static std::string LimitNumer(std::uint64_t value, int limit);
  static std::string GetTimeString(int seconds);     // "100:00:00", "59:59"
  static std::string GetHourMinString(int seconds);  // "01:30"
  static std::int64_t GetUnixTimeUtc();
  // "2030-01-02 오후 03:00:00", taken as UTC. None when unreadable: then nothing is to be scheduled.
  static std::optional<std::int64_t> ParsingTimeKorean(const std::string& str);
  static int Rand(int range);  // 0 to range - 1
  static engine::Color HexToColor(const std::string& hex_txt);
  static bool IsAscii(const std::string& str);
  static std::string GetPlayerName(std::uint64_t fc);  // "Player 1", the same for the same code
  static void PlayerReset();
  static std::string GetNameArrObjects(
      const std::vector<engine::Ref<engine::Object>>& objects);  // a line each
  static float ElasticEaseIn(float k);

  // ---- answers: numbers may come as any kind of number or as text; what is missing or unreadable is
  // 0, false or empty ----
  static std::uint64_t GetJson_ulong(JsonNode jd);
  static std::int64_t GetJson_long(JsonNode jd);
  static int GetJson_int(JsonNode jd);
  static std::uint32_t GetJson_uint(JsonNode jd);
  static float GetJson_float(JsonNode jd);
  static double GetJson_double(JsonNode jd);
  static bool GetJson_bool(JsonNode jd);
  static std::string GetJson_string(JsonNode jd);
  static bool ContainJson(const engine::Json& jd, const std::string& key);
  // None when there is no such member.
  static std::optional<std::vector<bool>> GetArrJson_bool(const engine::Json& jd, const std::string& name);
  static std::optional<std::vector<int>> GetArrJson_int(const engine::Json& jd, const std::string& name);
  static std::optional<std::vector<std::uint32_t>> GetArrJson_uint(const engine::Json& jd,
                                                                   const std::string& name);
  static std::optional<std::vector<std::int64_t>> GetArrJson_long(const engine::Json& jd,
                                                                  const std::string& name);
  static std::optional<std::vector<std::uint64_t>> GetArrJson_ulong(const engine::Json& jd,
                                                                    const std::string& name);
  static std::optional<std::vector<float>> GetArrJson_float(const engine::Json& jd, const std::string& name);
  static std::optional<std::vector<std::string>> GetArrJson_string(const engine::Json& jd,
                                                                   const std::string& name);

  static std::vector<std::string> GetArrStringFromResourceJson(const std::string& fileResource);

  // ---- downloaded files, in "cache/" and "Data/" of the persistent folder ----
  static void ExistFolder(const std::string& folder);  // from now on
  static void CreateCacheFolder(const std::string& name);
  static void CreateCacheFolderFromFile(const std::string& name);  // the folder that the file lies in
  static engine::Background<bool> SaveFileCache(const std::string& name, std::string data);  // none: no data
  static std::optional<std::string> LoadFileCache(const std::string& name);
  static std::vector<std::string> GetListFile(const std::string& name);  // of any persistent folder
  static std::vector<std::string> GetListCacheFolder(const std::string& name);
  static void DelCacheFile(const std::string& name);
  static void DelDataFile(const std::string& name);
  static std::vector<std::string> GetListDataFolder();
  static void DelNotUseAssetBundle();
  static bool SaveAssetBundle(const std::string& name, const std::string& data);
  static std::optional<std::string> LoadAssetBundle(const std::string& name);
  static std::string GetAssetBundleName(const std::string& name);  // its place on the disk

  // ---- popup panel and built-in resources ----
  static void CanvasOn(engine::Object& obj, int idx);  // a layer of its own
  static void CanvasOff(engine::Object& obj);
  static void PanelCanvasOn();
  static void PanelCanvasOff();
  static void MakeWheelSensitive(float len);
  static void ConnectLinkGP();
  static engine::Ref<engine::Object> GetLobbyObject(const std::string& name);  // a template, to be copied
  static engine::Picture GetThumbnailSprite(int idx);
  static std::shared_ptr<engine::Texture> GetThumbnailTexture(int idx);
  static std::shared_ptr<engine::Texture> GetTexture(const engine::Picture& picture);    // a built-in one's
  static std::shared_ptr<engine::Texture> CreateTexture(int width, int height);          // transparent
  static engine::Picture GetFacebookImage(const std::shared_ptr<engine::Texture>& tex);  // only 200 x 200

 private:
  static inline engine::Static<std::int64_t> time_last_block{std::int64_t{0}};
  static inline engine::Static<std::map<std::uint64_t, int>> dic_nicknamer;
  static inline engine::Static<bool> is_canvas_on{false};
};

}  // namespace tessarine
