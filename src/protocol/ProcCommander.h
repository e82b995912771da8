#pragma once
#include <string>
#include <vector>

#include "engine/Static.h"
#include "engine/Value.h"

namespace tessarine {

struct DataCommander {
  std::vector<std::string> commands;  // a name, then its arguments
};

// Commands run one after the other, each once the one before has finished.
class ProcCommander {
 public:
  enum { MODE_IDLE, MODE_RUN };

  static void Init() { Close(); }
  static void Parsing(const std::string& json_data);
  static void Process();
  static void Close();
  static void BandNotice(engine::Value str);

  static inline engine::Static<std::vector<DataCommander>> lst;
  static inline engine::Static<int> mode{0};
  static inline engine::Static<int> pos{0};

 private:
  static void CommandInit(const DataCommander& command);
  static bool CommandProcess(const DataCommander& command);
};

}  // namespace tessarine
