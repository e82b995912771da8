#pragma once
#include "slot/kit/KitReel.h"

namespace tessarine {

// Runs over a strip from the data file: a column of the set's table, or the big reel's list.
class S002Reel : public KitReel {
 public:
  int nextFiller() override;
  int symbolAbove(int) override { return nextFiller(); }
  void SetRandomIndex();  // of the big reel

 private:
  const std::vector<int>* bigStrip() const;  // none for other reels
};

}  // namespace tessarine
