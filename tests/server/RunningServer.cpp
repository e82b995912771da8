/*
 * Runs the server program as a child process in a temporary folder and talks to it over HTTP.
 * Starting waits for the file in which the server tells its ports, and every address is built from
 * that. Signing in stores the keys that later messages carry, so it has to come before `send`.
 * Killing and starting again keep the folder, which lets a new process find the accounts of the
 * last; only the destructor removes it.
 */
#include "server/RunningServer.h"

#include <curl/curl.h>
#include <fstream>
#include <signal.h>
#include <stdexcept>
#include <stdlib.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

#include "ServerProgram.h"

RunningServer::RunningServer(std::string content) : content_(std::move(content)) {
  std::string name = "/dev/shm/server-XXXXXX";  // in memory: a busy disk would hold up its answers
  if (!mkdtemp(name.data())) throw std::runtime_error("no folder for the server");
  folder_ = name;
  start();
}

RunningServer::~RunningServer() {
  // 0 means that `kill` was called before. Signalling process 0 would hit the whole process group
  // of the tests.
  if (process_) {
    ::kill(process_, SIGTERM);
    waitpid(process_, nullptr, 0);
  }
  std::filesystem::remove_all(folder_);
}

pid_t RunningServer::launch(const std::filesystem::path& ready) const {
  const std::string data = folder_ / "data";
  const pid_t process = fork();
  if (process == 0) {
    // An ignored signal stays ignored across execv, so the server gets a failed write instead of
    // being ended by the limit that `fillDisk` sets.
    signal(SIGXFSZ, SIG_IGN);  // a full disk is an error, and no end
    std::vector<const char*> words{SERVER_PROGRAM, "--source",   SOURCE_FOLDER "/content",
                                   "--data",       data.c_str(), "--ready",
                                   ready.c_str(),  "--seed",     "7",
                                   "--with-parent"};
    if (isObedient) words.push_back("--control");
    if (!content_.empty()) words.insert(words.end(), {"--content", content_.c_str()});
    words.push_back(nullptr);
    execv(words[0], const_cast<char* const*>(words.data()));
    // Reached only if execv fails. A plain exit would run the exit handlers copied from the test
    // program.
    _exit(127);
  }
  return process;
}

void RunningServer::start() {
  const std::filesystem::path ready = folder_ / "ready.json";
  // After a kill the old file is still there, and without this the loop would end at once with the
  // ports of the dead process.
  std::filesystem::remove(ready);
  process_ = launch(ready);
  // Waits ten seconds at most. If the file has not come by then, parsing throws.
  for (int i = 0; i < 1000 && !std::filesystem::exists(ready); ++i)
    std::this_thread::sleep_for(std::chrono::milliseconds(10));
  std::ifstream file(ready);
  ready_ = Json::parse(file);
}

// Uses the same data folder but another ready file, so `ready_` keeps describing the first server.
// It waits without limit for the second one to end.
int RunningServer::startAnother() const {
  int status = 0;
  waitpid(launch(folder_ / "another.json"), &status, 0);
  return WEXITSTATUS(status);
}

void RunningServer::fillDisk(bool full) const {
  // Only the soft limit changes. The hard one stays open, so that the room can be given back
  // later.
  const rlimit room{full ? 0 : RLIM_INFINITY, RLIM_INFINITY};
  if (prlimit(process_, RLIMIT_FSIZE, &room, nullptr) != 0)
    throw std::runtime_error("no limit for the server");
}

void RunningServer::kill() {
  ::kill(process_, SIGKILL);
  waitpid(process_, nullptr, 0);
  process_ = 0;
}

std::string RunningServer::address(const std::string& path) const {
  return "http://127.0.0.1:" + std::to_string(ready_["http"].get<int>()) + "/" + path;
}

RunningServer::Answer RunningServer::request(const std::string& path, const std::string& body,
                                             long milliseconds) const {
  Answer answer;
  const std::unique_ptr<CURL, decltype(&curl_easy_cleanup)> curl(curl_easy_init(), curl_easy_cleanup);
  // The plus makes a plain function pointer of the lambda; curl's variadic call could not take the
  // lambda itself.
  const auto write = +[](char* data, std::size_t size, std::size_t count, void* text) {
    static_cast<std::string*>(text)->append(data, size * count);
    return size * count;
  };
  curl_easy_setopt(curl.get(), CURLOPT_URL, address(path).c_str());
  curl_easy_setopt(curl.get(), CURLOPT_NOPROXY, "*");
  curl_easy_setopt(curl.get(), CURLOPT_TIMEOUT_MS, milliseconds);
  curl_easy_setopt(curl.get(), CURLOPT_WRITEFUNCTION, write);
  curl_easy_setopt(curl.get(), CURLOPT_WRITEDATA, &answer.body);
  // A body makes it a POST, and an empty one leaves it a GET.
  if (!body.empty()) curl_easy_setopt(curl.get(), CURLOPT_COPYPOSTFIELDS, body.c_str());
  const std::unique_ptr<curl_slist, decltype(&curl_slist_free_all)> headers(
      time ? curl_slist_append(nullptr, ("Game-Time: " + std::to_string(time)).c_str()) : nullptr,
      curl_slist_free_all);
  curl_easy_setopt(curl.get(), CURLOPT_HTTPHEADER, headers.get());
  if (curl_easy_perform(curl.get()) == CURLE_OK)
    curl_easy_getinfo(curl.get(), CURLINFO_RESPONSE_CODE, &answer.status);
  return answer;
}

RunningServer::Json RunningServer::signIn(const std::string& device) {
  const Json answer = Json::parse(
      request("login.php",
              "params=" + Json{{"ID", id}, {"CK", certificateKey}, {"CM", 0}, {"DN", device}}.dump())
          .body);
  // A refused sign-in leaves the old keys in place.
  if (answer["EC"] == 0) {
    id = answer["ID"];
    certificateKey = answer["CK"];
    accessKey = answer["AK"];
  }
  return answer;
}

std::string RunningServer::message(Json message) const {
  message["ID"] = id;
  // The same field carries the certificate key at sign-in and the access key everywhere else.
  message["CK"] = accessKey;
  return "params=" + message.dump();
}

RunningServer::Json RunningServer::send(const std::string& script, Json message) const {
  return Json::parse(request(script, this->message(std::move(message))).body);
}

RunningServer::Json RunningServer::bill(const Json& message) const {
  return Json::parse(request("billing.php", "params=" + message.dump()).body);
}

RunningServer::Json RunningServer::control(const Json& order) const {
  const Answer answer = request("control.php", order.dump());
  if (answer.status != 200) throw std::runtime_error(answer.body);
  return Json::parse(answer.body);
}
