#pragma once
#include <deque>
#include <string>

#include "engine/Scene.h"

namespace engine {

// A row of clips for the ClipPlayer beside it, one after the other: how a figure of many parts gets up, goes
// on and comes to rest.
class ClipTrack : public Component {
 public:
  void set(std::string clip, bool loops = false);  // at once, in place of the row
  // So many seconds after the last clip of the row; one that loops ends its round first.
  void add(std::string clip, bool loops = false, float delay = 0);
  void clear();                // the figure stays as it stands
  void setSpeed(float speed);  // of the clip that plays

  void hidden() override;
  void step() override;

 private:
  struct Entry {
    std::string clip;
    bool loops = false;
    float delay = 0;
  };
  void play(const Entry& entry);

  std::deque<Entry> row_;  // still to come
  bool loops_ = false;     // the clip that plays
};

}  // namespace engine
