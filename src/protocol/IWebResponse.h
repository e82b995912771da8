#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/Callback.h"
#include "engine/Json.h"

namespace tessarine {

enum class ResponseType { Error, Retry, Close };

struct IWebResponse;
using SuccessCallback = engine::Callback<IWebResponse&>;
using ErrorCallback = engine::Callback<const std::string&>;
using ResponseCallback = engine::Callback<ResponseType>;

template <class T>
using List = std::vector<T>;
template <class T>
using MaybeList = std::optional<std::vector<T>>;  // where it matters whether the server sent one

// Which error key a result code other than 0 becomes.
struct CodeRule {
  std::vector<std::pair<int, const char*>> keys;
  const char* otherwise;

  const char* keyOf(int code) const;

  static const CodeRule standard;      // rejoin, login, else server error
  static const CodeRule withData;      // the same, and data error
  static const CodeRule loginOnly;     // login, else server error
  static const CodeRule alwaysServer;  // server error whatever the code
};

// What a script answers. A message lists its fields, names its rule where that is not the standard
// one, and fills the game's records.
struct IWebResponse {
  int EC = 0;      // result code; 0 = success
  std::string DS;  // the server's own words; nobody reads them
  virtual ~IWebResponse() = default;
  template <class V>
  void fields(V& v) {
    v("EC", EC)("DS", DS);
  }

  // Ends with exactly one of the two callbacks, whichever is given.
  virtual void OnResponse(const SuccessCallback& success, const ErrorCallback& error);

  template <class T>
  T& as() {
    return dynamic_cast<T&>(*this);
  }

 protected:
  virtual const CodeRule& rule() const { return CodeRule::standard; }
  virtual bool usable() const { return true; }  // false: a success that lacks what it must bring
  virtual void fill() {}
  void logResult(const char* handler = "Response", const char* mark = "") const;
};

// The request of scripts that need to know no more than who asks.
struct NoKeys {
  template <class V>
  void fields(V&) {}
};

}  // namespace tessarine
