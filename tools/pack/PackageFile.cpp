/*
 * Joins the sheets, pictures, templates, texts and sounds of a package, in this order, behind a
 * head that describes them.
 */
#include "PackageFile.h"

#include "engine/TemplateData.h"

#include "TemplatePacker.h"

namespace tessarine {

std::string PackageFile::write(const TemplatePacker& templates) const {
  engine::ByteWriter out;
  out.number(sheets.size());
  for (const std::string& sheet : sheets) out.text(sheet);
  out.number(pictures.size());
  for (const Picture& picture : pictures) {
    out.text(picture.name);
    // One more than the index, so that the -1 of a picture without a sheet becomes 0 and fits an
    // unsigned number.
    out.number(static_cast<std::uint64_t>(picture.sheet + 1));
    out.raw(picture.area);
    out.raw(picture.size);
    out.raw(engine::Vec2{0.5f, 0.5f});
    out.raw(picture.border);
  }
  templates.write(out);
  for (const auto* list : {&texts, &sounds}) {
    out.number(list->size());
    for (const auto& [name, bytes] : *list) {
      out.text(name);
      out.text(bytes);
    }
  }
  // Filled last, because size and sum cover the finished bytes behind the head.
  engine::PackageHead head;
  head.size = out.bytes.size();
  head.sum = engine::checksum(out.bytes);
  return std::string(reinterpret_cast<const char*>(&head), sizeof(head)) + out.bytes;
}

}  // namespace tessarine
