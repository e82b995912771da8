#pragma once
#include <string>

#include "engine/Static.h"
#include "engine/Value.h"

namespace tessarine {

// The title's first step: the server-balance file, a switch to the beta server, maintenance.
class ProcCheckServer {
 public:
  enum { MODE_GET_DATA, MODE_WAIT, MODE_END, MODE_CHECK_SERVER };

  static void Init();
  static void Process();
  static void ProcRegist();
  static void RegistTimer();
  static void Event(engine::Value str);
  static void ErrorServerCheck();  // the maintenance notice; its OK closes the app
  static int mode() { return s_iMode; }
  static void SetMode(int m);

 private:
  static void Query();
  static inline engine::Static<int> s_iMode{0};
  static inline engine::Static<int> idx_query{-1};
};

}  // namespace tessarine
