#pragma once
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "engine/Callback.h"
#include "engine/Scene.h"
#include "engine/Static.h"
#include "engine/Template.h"

#include "foundation/ListDownload.h"

namespace tessarine {

// The asset packages of the content server: which there are, which are stored, and the templates in
// them. A template is asked for by its key ("s002" is machine 2); its package is downloaded, stored and
// loaded as needed. Templates built in under "prefab/" never cause a download.
class ProcBundles {
 public:
  // Gets the template, to be copied; none when the server keeps refusing its package.
  using Completion = engine::Callback<engine::Ref<engine::Object>>;

  static void Init();
  static void Clear();
  static void Process();
  static void Query();  // asks for the list
  static bool isListRead() { return s->bInit && !s->bDownloadList; }

  // Whoever waits with is_loading does so under the loading shade.
  static void LoadPrefab(const std::string& prefab, Completion call_func, bool is_loading);
  static engine::Ref<engine::Object> LoadPrefabNow(const std::string& prefab);  // none when not in memory
  // False once nothing will bring the template any more: unknown, failed or cancelled.
  static bool isOnItsWay(const std::string& prefab);
  static std::shared_ptr<engine::Package> GetPrefabsBundle(const std::string& prefab);
  static std::string GetVersion(const std::string& prefab);
  static void UnloadPrefab(const std::string& prefab);
  static bool HasPrefab(const std::string& name_Prefab);  // its package is stored
  static float GetSlotProtage(const std::string& name);   // 0 to 1; -1 when unknown
  static void SlotCancel(const std::string& name);
  static int NumDownSlot();  // downloads that tiles have started
  static void RemoveSlot(const std::string& name);

 private:
  enum Mode {
    MODE_BUNDLE_NONE,
    MODE_BUNDLE_DOWNLOAD,
    MODE_BUNDLE_DOWNLOADED,
    MODE_BUNDLE_LOAD,
    MODE_BUNDLE_LOADED,
  };
  struct info_prefab {
    std::string name_res, name_bundle;
  };
  struct info_bundle {
    std::string name, name_url;
    Mode mode = MODE_BUNDLE_NONE;
    int idx_download = 0;
    std::optional<double> nextTry;     // there after a failed download
    engine::Background<bool> storing;  // there while the download is written to the disk
    engine::Package::Loading acr;
    std::shared_ptr<engine::Package> m_oAssetBundleData;
    int damaged = 0;  // downloads in a row that could not be loaded
    int refused = 0;  // requests in a row that the server refused
  };
  struct info_func_load_prefab {
    std::string name_bundle, name_prefab;
    Completion OnComplete;
    bool is_loading = false;
  };
  struct State {
    std::map<std::string, info_bundle> dicBundle;
    std::map<std::string, info_prefab> dicPrefab;
    std::vector<std::string> listOwnBundle;  // stored on this device
    std::set<std::string> listTask;          // downloads and loads under way
    std::set<std::string> listLoadedPrefab;  // templates handed over; they keep their package loaded
    std::vector<info_func_load_prefab> listLoadPrefab;  // who waits, oldest first
    std::set<std::string> listEarly;                    // downloads that wait for the list
    ListDownload list;
    bool bInit = false, bDownloadList = false;
  };

  static void Load();
  static void Save();
  static void Parsing(const std::string& text);  // throws at the first entry that can't be read
  static void DeleteNotUseBundles();
  static void ProcTask();
  static void stepDownload(info_bundle& bundle);
  static void stepStore(info_bundle& bundle);
  static void stepLoad(info_bundle& bundle);
  static void startDownload(info_bundle& bundle);
  static void startLoad(info_bundle& bundle);
  static bool isAwaited(const info_bundle& bundle);  // by somebody who gets its template
  static std::vector<info_func_load_prefab> release(const info_bundle& bundle, bool isOnlyUnderShade = false);
  static void refuse(info_bundle& bundle);
  static void giveUp(info_bundle& bundle);
  static void giveUp(info_bundle& bundle, const char* popup);
  static info_bundle* bundleOf(const std::string& prefab);

  static inline engine::Static<State> s;
};

}  // namespace tessarine
