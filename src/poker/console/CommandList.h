#pragma once
#include "engine/Draw.h"

#include "shell/UIList.h"

namespace tessarine {

class CommandListItem;

// The lines of the console, the latest one in view.
class CommandList : public engine::Component {
 public:
  struct CommandItem {
    std::string strCommand;
    engine::Color color;
    std::string strExtra;  // marks the line with a picture
  };

  void started() override;
  void addCommand(const std::string& command, engine::Color color, const std::string& extra);
  void clear();

  engine::Ref<UIList> _list;
  engine::Ref<CommandListItem> _listItem;
  std::vector<CommandItem> m_lstCommands;  // oldest first

 private:
  void refresh();
};

class CommandListItem : public UIListItemBase {
 public:
  void SetItem(const CommandList::CommandItem& item);

  engine::Ref<engine::Object> _image;
  engine::Ref<engine::Text> _label;
};

}  // namespace tessarine
