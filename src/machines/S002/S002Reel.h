#pragma once
#include "slot/kit/DataReel.h"

namespace tessarine {

// Runs over a strip from the data file: a column of the set's table, or the big reel's list. Free games show
// no special symbols.
class S002Reel : public DataReel {
 public:
  int nextFiller() override;
  void SetRandomIndex();  // of the big reel

 private:
  const std::vector<int>* bigStrip() const;  // none for other reels
};

}  // namespace tessarine
