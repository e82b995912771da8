/*
 * Shows the console's lines in a list whose rows are filled on demand. addCommand and clear change
 * m_lstCommands and end in refresh, which passes on the new count and has the rows loaded again; a
 * row then finds its line by Index, and SetItem paints it.
 */
#include "poker/console/CommandList.h"

#include "engine/Class.h"

namespace tessarine {

void CommandList::started() {
  // Set before Create, so that it is in place for the first rows. The cast holds because the row
  // given to Create is a CommandListItem.
  _list->onItemLoaded = {this, [this](UIListItemBase& row) {
                           static_cast<CommandListItem&>(row).SetItem(m_lstCommands.at(row.Index));
                         }};
  _list->Create(static_cast<int>(m_lstCommands.size()), engine::Ref<UIListItemBase>(_listItem.get()));
}

void CommandList::addCommand(const std::string& command, engine::Color color, const std::string& extra) {
  m_lstCommands.push_back({command, color, extra});
  refresh();
}

void CommandList::clear() {
  m_lstCommands.clear();
  refresh();
}

void CommandList::refresh() {
  _list->resetListItemSize(static_cast<int>(m_lstCommands.size()));
  _list->setScrollBottom();
  _list->Recycle();  // the bottom has been in view before, so the view reports nothing new
}

void CommandListItem::SetItem(const CommandList::CommandItem& item) {
  std::string line = item.strCommand;
  // The pair goes first, so that "a\r\nb" becomes "a b" with one blank; replacing "\n" first would
  // leave the "\r" behind.
  for (const std::string_view end : {"\r\n", "\n"}) {
    for (std::size_t at; (at = line.find(end)) != std::string::npos;) line.replace(at, end.size(), " ");
  }
  _label->set(line);
  _label->color = item.color;
  _image->setActive(!item.strExtra.empty());
}

static const engine::Class<CommandList> declared("CommandList", [](auto& c) {
  c.field("_list", &CommandList::_list);
  c.field("_listItem", &CommandList::_listItem);
  c.method("clear", &CommandList::clear);
});
static const engine::Class<CommandListItem, UIListItemBase> declaredItem("CommandListItem", [](auto& c) {
  c.field("_image", &CommandListItem::_image);
  c.field("_label", &CommandListItem::_label);
});

}  // namespace tessarine
