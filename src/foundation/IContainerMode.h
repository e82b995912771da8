#pragma once

namespace tessarine {

// A screen: only the current one steps.
class IContainerMode {
 public:
  virtual ~IContainerMode() = default;
  virtual void Process() = 0;  // each frame while current
  virtual void Init() = 0;     // becomes current
  virtual void Close() = 0;    // stops being current
};

}  // namespace tessarine
