/*
 * Fetches the asset packages that a catalogue on the server names, stores them on the device,
 * loads them and hands out the templates inside. Init asks for the catalogue; Process, which has
 * to be called again and again, first waits for it and then drives the packages in listTask
 * through download, store and load. LoadPrefab answers at once if the template is at hand;
 * otherwise it queues the request in listLoadPrefab, and release takes it out when the package is
 * loaded or given up. All of this shares the one state s, which Init and Clear replace as a whole.
 */
#include "foundation/ProcBundles.h"

#include "engine/Clock.h"
#include "engine/Json.h"
#include "engine/Log.h"
#include "engine/Storage.h"

#include "foundation/Config.h"
#include "foundation/Debug.h"
#include "foundation/Def.h"
#include "foundation/Deployment.h"
#include "foundation/ProcMode.h"
#include "foundation/ProcUtil.h"
#include "protocol/ProcQuery.h"
#include "rewards/ProcReward.h"
#include "shell/GUIManager.h"
#include "shell/ProcPopup.h"

namespace tessarine {
namespace {

using engine::Files;
using engine::Json;

constexpr const char* FILE_BUNDLE_DATA = "bundle.dat";
constexpr const char* PREFAB_FOLDER = "prefab/";
constexpr const char* BUNDLE_FOLDER = "Bundle/";
constexpr const char* ownBundleKey = "own_bundle";
constexpr int damagedDownloads = 4;      // in a row, before a package is given up
constexpr int refusals = 10;             // in a row, before those under the loading shade are let go
constexpr double pauseAfterFailure = 1;  // seconds; a server in trouble isn't asked in every frame

void note(const char* operation, const std::string& argument = {}) {
  Debug::Log(std::string("ProcBundles - ") + operation + (argument.empty() ? "" : " - " + argument));
}

std::string lower(std::string text) {
  // tolower is undefined for negative values, which a plain char can hold, hence the unsigned
  // char.
  std::transform(text.begin(), text.end(), text.begin(), [](unsigned char c) { return std::tolower(c); });
  return text;
}

bool holds(const std::vector<std::string>& list, const std::string& name) {
  return std::find(list.begin(), list.end(), name) != list.end();
}

// Other screens go on without a word, or have their own.
void tell(const char* popup) {
  if (ProcMode::mode == Def::MODE_LOBBY && !ProcReward::IsPopup()) ProcPopup::Insert(popup);
}

// The test address replaces the usual one only where Inside_Server holds and the setting isn't
// empty. The catalogue itself comes from url_json_data in either case.
std::string packageAddress(const std::string& path) {
  const std::string test = Config::Inside_Server() ? Deployment::text("content.test") : "";
  return (test.empty() ? Config::url_json_data() : test) + "bundle/aos/" + path;
}

}  // namespace

// ---- the catalogue ----

void ProcBundles::Init() {
  note("Init");
  // Running downloads are cancelled while their indices are still known; the new state has
  // forgotten them.
  if (s->bInit) Clear();
  s = State();
  s->bInit = s->bDownloadList = true;
  Query();
}

void ProcBundles::Query() {
  s->list.start(Config::url_json_data() + "json/bundle_aos_" + Config::listName());
}

// Requests that still wait are dropped with the state, without a call to their completions.
void ProcBundles::Clear() {
  if (!s->bInit) return;
  note("Clear");
  for (const auto& [name, bundle] : s->dicBundle) {
    if (bundle.mode == MODE_BUNDLE_DOWNLOAD) ProcQuery::Cancel(bundle.idx_download);
  }
  s = State();
}

void ProcBundles::Process() {
  if (!s->bInit) return;
  if (!s->bDownloadList) return ProcTask();
  const auto text = s->list.take();
  if (!text) return;
  note("ProcBundles Result", *text);
  s->bDownloadList = false;
  // Load goes before Parsing, which looks each new package up in listOwnBundle to tell whether it
  // is already stored.
  Load();
  try {
    Parsing(*text);
    DeleteNotUseBundles();
  } catch (const engine::JsonError& failure) {
    // What was read before stays; nothing is swept by half a list.
    Debug::LogError(std::string("ProcBundles - the package list is damaged: ") + failure.what());
  }
  // Requests made before the catalogue came are repeated, now that their names can be found.
  for (const std::string& prefab : std::exchange(s->listEarly, {})) LoadPrefab(prefab, {}, false);
}

// Two copies, because each alone has been lost on some devices.
void ProcBundles::Load() {
  const std::string path = Files::path(FILE_BUNDLE_DATA).value_or("");
  note("load bundle info", path);
  s->listOwnBundle.clear();
  const auto add = [](const std::string& text) {
    const Json names = Json::parse(text);
    for (const Json& name : names.entries()) {
      // Names already in the list are passed over, so one that stands in both sources is kept
      // once.
      const std::string stored = ProcUtil::GetJson_string(name);
      if (!stored.empty() && !holds(s->listOwnBundle, stored)) s->listOwnBundle.push_back(stored);
    }
  };
  const auto file = Files::read(FILE_BUNDLE_DATA);
  if (!file) return Debug::Log("ProcBundles::Load not exists : " + path);
  try {
    add(*file);
  } catch (const engine::JsonError& failure) {
    note("Bundles Load Error", failure.what());
  }
  const std::string copy = engine::Settings::text(ownBundleKey);
  if (copy.empty()) return;
  Debug::Log("own_bundle - " + copy);
  try {
    add(copy);
  } catch (const engine::JsonError&) {
  }
}

void ProcBundles::Save() {
  std::string text;
  // With no package left, the setting is removed and the file is emptied, so that neither brings
  // back an old name.
  if (s->listOwnBundle.empty()) {
    engine::Settings::remove(ownBundleKey);
  } else {
    text = engine::writeJson(s->listOwnBundle);
    engine::Settings::set(ownBundleKey, text);
  }
  engine::Settings::flush();
  note("save bundle info", Files::path(FILE_BUNDLE_DATA).value_or(""));
  Files::write(FILE_BUNDLE_DATA, text);
}

// [{"client_version":["1.0.0","9.9.9"],"bundles":[["s002","s002","slot/s002_3"]]}]: key of the template,
// name among the built-in ones, path of the package.
void ProcBundles::Parsing(const std::string& text) {
  Debug::Log("ProcBundles - Parsing : " + text);
  const Json list = Json::parse(text);
  for (const Json& group : list.entries()) {
    const Json& versions = group.at("client_version");
    // Either check is enough to pass over the whole group.
    if (ProcUtil::IsVersionHigh(versions.at(0).asText()) || ProcUtil::IsVersionLow(versions.at(1).asText()))
      continue;
    for (const Json& entry : group.at("bundles").entries()) {
      // "slot/S002_3" becomes "slot/s002_3"; the slash is at 4, so the name starts at 5 and is
      // "s002_3". Without a slash, npos + 1 wraps to 0 and the whole path is the name.
      const std::string path = lower(entry.at(2).asText()), name = path.substr(path.rfind('/') + 1);
      // Several templates can share a package. The first entry creates it; later ones find it
      // there and leave its path and mode alone.
      const auto [bundle, isNew] = s->dicBundle.try_emplace(name);
      if (isNew) {
        bundle->second.name = name;
        bundle->second.name_url = path;
        bundle->second.mode = holds(s->listOwnBundle, name) ? MODE_BUNDLE_DOWNLOADED : MODE_BUNDLE_NONE;
      }
      // Here too the first entry wins. Its package is already in dicBundle, which is why bundleOf
      // can use at without a check.
      s->dicPrefab.try_emplace(entry.at(0).asText(), info_prefab{entry.at(1).asText(), name});
    }
  }
}

// A new version of a package has a new name.
void ProcBundles::DeleteNotUseBundles() {
  note("DeleteNotUseBundles");
  const auto unlisted = [](const std::string& name) { return !s->dicBundle.count(name); };
  const auto removed = std::erase_if(s->listOwnBundle, [&](const std::string& name) {
    if (unlisted(name)) note("DeleteNotUseBundles", name);
    return unlisted(name);
  });
  if (removed > 0) Save();
  // One running store puts off the whole sweep of the folder, not just its own file. The list of
  // owned packages is already corrected by then.
  for (const auto& [name, bundle] : s->dicBundle) {
    if (bundle.storing) return;  // its draft is no stray
  }
  for (const std::string& file : Files::list(BUNDLE_FOLDER)) {
    if (unlisted(file)) Files::remove(BUNDLE_FOLDER + file);
  }
}

ProcBundles::info_bundle* ProcBundles::bundleOf(const std::string& prefab) {
  const auto found = s->dicPrefab.find(prefab);
  return found == s->dicPrefab.end() ? nullptr : &s->dicBundle.at(found->second.name_bundle);
}

// ---- asking for templates ----

void ProcBundles::LoadPrefab(const std::string& prefab, Completion call_func, bool is_loading) {
  note("LoadPrefab", prefab);
  note("resouces folder", PREFAB_FOLDER + prefab);
  if (const auto builtIn = ProcUtil::GetLobbyObject(prefab)) {
    note("LoadPrefab Load Resource complete", PREFAB_FOLDER + prefab);
    return call_func(builtIn);
  }
  info_bundle* bundle = bundleOf(prefab);
  if (!bundle) {
    // Only a request without a completion is parked, for Process to repeat once the catalogue is
    // read.
    if (s->bDownloadList && !call_func) s->listEarly.insert(prefab);
    return Debug::LogError("LoadPrefab file not list : " + prefab);
  }
  if (bundle->mode == MODE_BUNDLE_LOADED) {
    Debug::Log("ProcBundles - LoadPrefab Load Prefab in downloaded bundle : " + bundle->name);
    // Registered as in use, so that UnloadPrefab keeps the package while this template is needed.
    s->listLoadedPrefab.insert(prefab);
    return call_func(bundle->m_oAssetBundleData->prototype(prefab));
  }
  // Without a completion nothing is queued. If nobody else waits either, isAwaited says no, and
  // stepStore leaves a fresh package stored but not loaded.
  if (call_func) {
    s->listLoadPrefab.push_back({bundle->name, prefab, call_func, is_loading});
    if (is_loading && ProcMode::mode != Def::MODE_LOAD_SLOT) GUIManager::Instance().ShowLoading();
  }
  // The package is already under way, and stepLoad will serve the queued request together with the
  // others.
  if (bundle->mode == MODE_BUNDLE_DOWNLOAD || bundle->mode == MODE_BUNDLE_LOAD) return;
  s->listTask.insert(bundle->name);
  // The record can outlive the file, so the file is checked as well. If it is gone, the package is
  // fetched again.
  if (bundle->mode == MODE_BUNDLE_DOWNLOADED && Files::exists(BUNDLE_FOLDER + bundle->name)) {
    Debug::Log("ProcBundles - LoadPrefab load download bundle");
    startLoad(*bundle);
  } else {
    if (bundle->mode == MODE_BUNDLE_DOWNLOADED) note("File Not Found", bundle->name);
    Debug::Log("ProcBundles - LoadPrefab download bundle");
    startDownload(*bundle);
  }
}

// Starts nothing and waits for nothing: a template that is neither built in nor in a loaded
// package gives null. For a name that the catalogue doesn't know, the name itself is tried among
// the built-in ones.
engine::Ref<engine::Object> ProcBundles::LoadPrefabNow(const std::string& prefab) {
  note("LoadPrefabNow", prefab);
  const auto known = s->dicPrefab.find(prefab);
  if (const auto builtIn =
          ProcUtil::GetLobbyObject(known == s->dicPrefab.end() ? prefab : known->second.name_res)) {
    return builtIn;
  }
  const info_bundle* bundle = bundleOf(prefab);
  if (!bundle || bundle->mode != MODE_BUNDLE_LOADED) return nullptr;
  s->listLoadedPrefab.insert(prefab);
  return bundle->m_oAssetBundleData->prototype(prefab);
}

bool ProcBundles::isOnItsWay(const std::string& prefab) {
  const info_bundle* bundle = bundleOf(prefab);
  // Also true while a package is being stored or pauses after a failure, since its mode stays
  // MODE_BUNDLE_DOWNLOAD through both.
  return bundle && (bundle->mode == MODE_BUNDLE_DOWNLOAD || bundle->mode == MODE_BUNDLE_LOAD);
}

std::shared_ptr<engine::Package> ProcBundles::GetPrefabsBundle(const std::string& prefab) {
  note("GetPrefabsBundle", prefab);
  const info_bundle* bundle = bundleOf(prefab);
  // Null unless the package is loaded. The shared pointer keeps it alive for the caller even after
  // UnloadPrefab has let go of it.
  return bundle ? bundle->m_oAssetBundleData : nullptr;
}

std::string ProcBundles::GetVersion(const std::string& prefab) {
  note("GetVersion", prefab);
  const info_bundle* bundle = bundleOf(prefab);
  const std::size_t mark = bundle ? bundle->name.find('_') : std::string::npos;
  if (mark == std::string::npos) return "1";
  // The version stands between the first mark and the next: "s002_3_b" gives "3". In "s002_3"
  // there is no second mark, npos makes the length huge, and substr stops at the end, which gives
  // "3" as well.
  return bundle->name.substr(mark + 1, bundle->name.find('_', mark + 1) - mark - 1);
}

void ProcBundles::UnloadPrefab(const std::string& prefab) {
  note("UnloadPrefab", prefab);
  // The set counts no uses: however often a template was asked for, one unload ends its use. The
  // package goes only with the last of its templates in the set. Its file stays, so the mode falls
  // back to MODE_BUNDLE_DOWNLOADED and the next request can load it without a download.
  if (s->listLoadedPrefab.erase(prefab) == 0) return;
  info_bundle* bundle = bundleOf(prefab);
  const bool stillUsed = std::any_of(s->listLoadedPrefab.begin(), s->listLoadedPrefab.end(),
                                     [&](const std::string& other) { return bundleOf(other) == bundle; });
  if (stillUsed || !bundle || bundle->mode != MODE_BUNDLE_LOADED) return;
  note("UnloadBundle", bundle->name);
  bundle->m_oAssetBundleData = nullptr;
  bundle->mode = MODE_BUNDLE_DOWNLOADED;
}

// ---- the lobby's tiles ----

bool ProcBundles::HasPrefab(const std::string& name_Prefab) {
  note("HasPrefab", name_Prefab);
  const info_bundle* bundle = bundleOf(name_Prefab);
  // Relies on the order of the Mode values: those from MODE_BUNDLE_DOWNLOADED on must mean that
  // the package is stored.
  return bundle && bundle->mode >= MODE_BUNDLE_DOWNLOADED;
}

// Gives -1 for a name without a package, 0 for a package not yet asked for, 1 for one that is
// stored, and the progress in between.
float ProcBundles::GetSlotProtage(const std::string& name) {
  const info_bundle* bundle = bundleOf(lower(name));
  if (!bundle) return -1;
  if (bundle->mode != MODE_BUNDLE_DOWNLOAD) return bundle->mode == MODE_BUNDLE_NONE ? 0 : 1;
  // All bytes have arrived but aren't on the device yet, so the value stays short of 1 until
  // stepStore is through.
  constexpr float nearly = 0.99f;
  const float progress = bundle->storing ? nearly : ProcQuery::LoadGetProgress(bundle->idx_download);
  Debug::LogFormat("ProcBundles - GetSlotProtage - ( {} )", progress);
  return progress;
}

void ProcBundles::SlotCancel(const std::string& name) {
  note("SlotCancel", name);
  // Before the catalogue is there, the wish exists only in listEarly and has to be withdrawn
  // there, or Process would start it later.
  s->listEarly.erase(name);
  info_bundle* bundle = bundleOf(name);
  if (bundle && bundle->mode == MODE_BUNDLE_DOWNLOAD) giveUp(*bundle);
}

int ProcBundles::NumDownSlot() {
  note("NumDownSlot");
  return static_cast<int>(std::count_if(s->dicBundle.begin(), s->dicBundle.end(), [](auto& entry) {
    // Downloads that someone awaits with a completion aren't counted; what remains runs in the
    // background.
    return entry.second.mode == MODE_BUNDLE_DOWNLOAD && !isAwaited(entry.second);
  }));
}

void ProcBundles::RemoveSlot(const std::string& name) {
  note("RemoveSlot", name);
  info_bundle* bundle = bundleOf(name);
  if (!bundle) return;
  giveUp(*bundle);
  bundle->m_oAssetBundleData = nullptr;
  std::erase(s->listOwnBundle, bundle->name);
  Save();
  DeleteNotUseBundles();
}

// ---- downloads and loads ----

void ProcBundles::startDownload(info_bundle& bundle) {
  const std::string url = packageAddress(bundle.name_url);
  note("download", url);
  bundle.mode = MODE_BUNDLE_DOWNLOAD;
  // ProcTask looks at nextTry before the mode. Left set, it would start the download anew on every
  // pass.
  bundle.nextTry = std::nullopt;
  bundle.idx_download = ProcQuery::LoadQuery(url);
}

void ProcBundles::startLoad(info_bundle& bundle) {
  note("LoadBundle", bundle.name);
  bundle.mode = MODE_BUNDLE_LOAD;
  // This only starts the load; ProcTask polls acr and calls stepLoad when it is done.
  bundle.acr = engine::Package::load(Files::path(BUNDLE_FOLDER + bundle.name).value_or(""));
}

void ProcBundles::ProcTask() {
  if (s->listTask.empty()) return;
  // Completions may ask for more, or clear everything.
  for (const std::string& name : std::set<std::string>(s->listTask)) {
    // Looked up anew each time, because a completion that ran for an earlier package may have
    // replaced the whole state.
    const auto found = s->dicBundle.find(name);
    if (found == s->dicBundle.end()) continue;
    info_bundle& bundle = found->second;
    // The order of the branches matters. The mode is MODE_BUNDLE_DOWNLOAD during a store and
    // during a pause too, so without the first two branches stepDownload would take up the old
    // query again.
    if (bundle.storing) {
      if (bundle.storing.done()) stepStore(bundle);
    } else if (bundle.nextTry) {
      if (engine::Clock::realNow() >= *bundle.nextTry) startDownload(bundle);
    } else if (bundle.mode == MODE_BUNDLE_DOWNLOAD && ProcQuery::IsComplete(bundle.idx_download)) {
      stepDownload(bundle);
    } else if (bundle.mode == MODE_BUNDLE_LOAD && bundle.acr.done()) {
      stepLoad(bundle);
    }
  }
  // Only packages that have come to rest are dropped here; giveUp takes its own out of listTask.
  std::erase_if(s->listTask, [](const std::string& name) {
    const Mode mode = s->dicBundle[name].mode;
    return mode == MODE_BUNDLE_DOWNLOADED || mode == MODE_BUNDLE_LOADED;
  });
}

bool ProcBundles::isAwaited(const info_bundle& bundle) {
  return std::any_of(
      s->listLoadPrefab.begin(), s->listLoadPrefab.end(),
      [&](const info_func_load_prefab& request) { return request.name_bundle == bundle.name; });
}

// Those who wait for a package end their wait, and the shade goes with the last who wait under it.
std::vector<ProcBundles::info_func_load_prefab> ProcBundles::release(const info_bundle& bundle,
                                                                     bool isOnlyUnderShade) {
  const auto isUnderShade = [](const info_func_load_prefab& request) { return request.is_loading; };
  auto& waiting = s->listLoadPrefab;
  std::vector<info_func_load_prefab> released;
  // Requests leave the queue before their completions run, so a completion can queue new ones
  // without disturbing the pass over the old.
  std::erase_if(waiting, [&](const info_func_load_prefab& request) {
    const bool isMeant = request.name_bundle == bundle.name && (request.is_loading || !isOnlyUnderShade);
    if (isMeant) released.push_back(request);
    return isMeant;
  });
  if (std::any_of(released.begin(), released.end(), isUnderShade) &&
      std::none_of(waiting.begin(), waiting.end(), isUnderShade))
    GUIManager::Instance().HideLoading();
  return released;
}

// Who waits under the shade can do nothing else: he is told. For those who wait in silence it goes on.
void ProcBundles::refuse(info_bundle& bundle) {
  const auto released = release(bundle, true);
  if (released.empty()) return;
  // giveUp also drops the retry that stepDownload has just set. If others still wait in silence,
  // that retry stays and serves them.
  if (!isAwaited(bundle)) giveUp(bundle);
  tell("DownloadError");
  for (const auto& request : released) {
    engine::guarded("ProcBundles", [&] { request.OnComplete(nullptr); });
  }
}

void ProcBundles::stepDownload(info_bundle& bundle) {
  // Asked before Cancel, which ends the query that the answer comes from.
  const bool isRefused = ProcQuery::IsRefused(bundle.idx_download);
  if (ProcQuery::IsError(bundle.idx_download)) {
    ProcQuery::Cancel(bundle.idx_download);
    bundle.nextTry = engine::Clock::realNow() + pauseAfterFailure;
    // Other failures are tried again without limit. The count can rise past the limit while only
    // silent requests wait, hence >= in place of ==: someone who joins under the shade after
    // twelve refusals is let go at the thirteenth.
    if (isRefused && ++bundle.refused >= refusals) refuse(bundle);
    return;
  }
  // Only a completed download clears the count; a failure of another kind in between leaves it as
  // it is.
  bundle.refused = 0;
  note("download complete", packageAddress(bundle.name_url));
  auto bytes = ProcQuery::GetResultBytes(bundle.idx_download);
  if (!bytes || bytes->empty()) return giveUp(bundle, "DownloadError");
  const auto size = static_cast<std::int64_t>(bytes->size());
  if (ProcUtil::GetFreeSize() < size * 15 / 20) return giveUp(bundle, "HaveNoSpaceLobby");
  bundle.storing = Files::store(BUNDLE_FOLDER + bundle.name, std::move(*bytes));
}

// Stored first, recorded then: what is recorded is there.
void ProcBundles::stepStore(info_bundle& bundle) {
  // The exchange empties storing whatever the result, so that ProcTask doesn't come back to this
  // step for the same store.
  if (!std::exchange(bundle.storing, {}).result()) return giveUp(bundle, "HaveNoSpaceLobby");
  // The name can already be there if only the file was lost and LoadPrefab had the package fetched
  // again.
  if (!holds(s->listOwnBundle, bundle.name)) s->listOwnBundle.push_back(bundle.name);
  Save();
  if (isAwaited(bundle)) {
    startLoad(bundle);
  } else {
    bundle.mode = MODE_BUNDLE_DOWNLOADED;
  }
}

void ProcBundles::stepLoad(info_bundle& bundle) {
  const auto package = std::exchange(bundle.acr, {}).result();
  if (!package) {
    note("Load Bundle Error ReDownload", bundle.name);
    std::erase(s->listOwnBundle, bundle.name);
    // The count survives each new download: after the first three failed loads the package is
    // fetched again, the fourth ends it, and giveUp sets the count back to 0.
    if (++bundle.damaged == damagedDownloads) return giveUp(bundle, "DownloadError");
    return startDownload(bundle);
  }
  note("Load Bundle Complete", bundle.name);
  bundle.m_oAssetBundleData = package;
  // Set before the completions run, so that one which asks for another template of this package
  // gets it from LoadPrefab at once.
  bundle.mode = MODE_BUNDLE_LOADED;
  bundle.damaged = 0;
  const auto waiting = release(bundle);
  // All templates are registered before the first completion runs. Otherwise one that calls
  // UnloadPrefab straight away could drop the package while others are still to be served.
  for (const auto& request : waiting) s->listLoadedPrefab.insert(request.name_prefab);
  for (const auto& request : waiting) {
    // A completion may clear the state that bundle lives in, so from here on only the local copies
    // are used.
    engine::guarded("ProcBundles", [&] { request.OnComplete(package->prototype(request.name_prefab)); });
  }
}

// Nobody waits for it any more, and the next request starts afresh.
void ProcBundles::giveUp(info_bundle& bundle) {
  // Must come before the mode changes, because the mode is what tells that there is a download to
  // cancel.
  if (bundle.mode == MODE_BUNDLE_DOWNLOAD) ProcQuery::Cancel(bundle.idx_download);
  bundle.mode = MODE_BUNDLE_NONE;
  bundle.nextTry = std::nullopt;
  bundle.storing = {};
  bundle.acr = {};
  bundle.damaged = 0;
  s->listTask.erase(bundle.name);
  // The released requests are discarded: their completions aren't called. A caller that wants to
  // answer them, as refuse does, must take them out beforehand.
  release(bundle);
}

void ProcBundles::giveUp(info_bundle& bundle, const char* popup) {
  giveUp(bundle);
  tell(popup);
}

}  // namespace tessarine
