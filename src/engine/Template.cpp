/*
 * Loads a package in one read, checks it against its head and indexes its entries by name.
 * Pictures and texts are ready after loading, while templates, shared records and sounds stay
 * packed until first asked for and are then kept. Most views point into the file's buffer, so
 * Content holds that buffer as long as the entries. A template is built in two passes: first all
 * objects and components, then the field values, which may refer to any of them by number.
 * Resources answers from one such package that ignores case.
 */
#include "engine/Template.h"

#include <chrono>
#include <fstream>
#include <set>

#include "engine/Clock.h"
#include "engine/Curve.h"
#include "engine/Draw.h"
#include "engine/Log.h"
#include "engine/Static.h"
#include "engine/Storage.h"
#include "engine/TemplateData.h"

namespace engine {

// ---- Prototypes ----

std::unique_ptr<Object> Prototypes::object(std::string name, bool active) {
  std::unique_ptr<Object> made(new Object(std::move(name)));
  made->active_ = active;
  return made;
}

// The child stays at its place on the heap, so references and raw pointers to it survive when the
// list of children grows.
Object& Prototypes::adopt(Object& parent, std::unique_ptr<Object> child) {
  child->parent_ = &parent;
  parent.children_.push_back(std::move(child));
  return *parent.children_.back();
}

Component& Prototypes::adopt(Object& object, const ClassInfo& info, bool enabled) {
  // Calls make unchecked: prototype() has already refused classes that have none.
  auto made = info.make();
  made->object_ = &object;
  made->class_ = &info;
  made->enabled_ = enabled;
  object.components_.push_back(std::move(made));
  return *object.components_.back();
}

std::vector<std::unique_ptr<Object>> Prototypes::takeChildren(Object& object) {
  // Leaves the object with an empty list. The children's parent_ isn't touched here.
  return std::exchange(object.children_, {});
}

void Prototypes::expect(Object& object, std::size_t components, std::size_t children) {
  object.components_.reserve(components);
  object.children_.reserve(children);
}

// ---- reading ----

std::uint64_t checksum(std::string_view bytes) {
  // Starting from the length tells apart inputs that differ only in zero bytes at the end. Empty
  // input gives 0.
  std::uint64_t sum = bytes.size();
  // Each step can be undone (xor, an odd factor, a shifted xor), so a change within a single word
  // always changes the sum. The shift brings high bits down again, as multiplying only carries
  // upwards.
  const auto mix = [&sum](std::uint64_t word) {
    sum = (sum ^ word) * 0x9e3779b97f4a7c15u;
    sum ^= sum >> 29;
  };
  std::size_t at = 0;
  // 20 bytes are mixed as two words and then four single bytes. The copy avoids reading a word
  // from an unaligned address.
  for (std::uint64_t word; at + sizeof(word) <= bytes.size(); at += sizeof(word)) {
    std::memcpy(&word, bytes.data() + at, sizeof(word));
    mix(word);
  }
  for (; at < bytes.size(); ++at) mix(static_cast<unsigned char>(bytes[at]));
  return sum;
}

namespace {

std::string lower(std::string_view text) {
  std::string low(text);
  // Without the cast a letter beyond ASCII could be negative, for which tolower is undefined.
  for (char& letter : low) letter = static_cast<char>(std::tolower(static_cast<unsigned char>(letter)));
  return low;
}

struct FieldEntry {
  std::string_view className, name;
  const ClassInfo::Field* field = nullptr;  // found when first needed
};

struct SharedEntry {
  std::string_view bytes;
  FieldSource::Shared read;
};

struct SoundEntry {
  std::string name;
  std::string_view wave;
  SoundClip clip;  // made when first asked for
};

// Has three states: not read yet (no root, not damaged), ready (a root), or damaged (no root, and
// never tried again).
struct TemplateEntry {
  std::string name;
  std::string_view bytes;
  std::unique_ptr<Object> root;
  bool damaged = false;
};

}  // namespace

struct Package::Content {
  std::shared_ptr<const char[]> bytes;  // of the file: textures and the entries below point into them
  bool anyCase = false;
  std::vector<FieldEntry> fields;
  std::vector<SharedEntry> shared;
  std::vector<Picture> pictures;
  std::map<std::string, TemplateEntry, std::less<>> templates;
  std::map<std::string, std::string, std::less<>> texts;
  std::map<std::string, Picture, std::less<>> picturesByName;
  std::map<std::string, SoundEntry, std::less<>> sounds;
  // Names as they were packed, of all kinds together, so one that is both a picture and a sound is
  // here twice.
  std::vector<std::string> names;

  explicit Content(const std::string& file, bool anyCase);
  Object* prototype(std::string_view name);
  template <class Map>
  auto* find(Map& map, std::string_view name) const {
    // The maps compare with std::less<>, so an exact search needs no temporary string; one that
    // ignores case makes a lowered copy.
    const auto found = anyCase ? map.find(lower(name)) : map.find(name);
    return found == map.end() ? nullptr : &found->second;
  }

 private:
  // Also notes the name for names(), so call it once for each entry, when filling a map and not
  // when searching.
  std::string key(std::string_view name) {
    names.emplace_back(name);
    return anyCase ? lower(name) : std::string(name);
  }
};

namespace {

// Reads the values of one template's fields, or of a record that many share.
class PackedSource final : public FieldSource {
 public:
  // Keeps references to both lists, not copies: prototype() fills them after making the source,
  // and they must outlive it.
  PackedSource(Package::Content& package, std::string_view bytes, const std::vector<Object*>& objects,
               const std::vector<Component*>& components)
      : in(bytes), package_(package), objects_(objects), components_(components) {}

  std::int64_t integer() override {
    // Small negative numbers stay short: 0, 1, 2, 3 stand for 0, -1, 1, -2. For 3, the half is 1
    // and the low bit gives -1, all ones; 1 ^ -1 is -2.
    const auto zigzag = in.number();
    return static_cast<std::int64_t>(zigzag >> 1) ^ -static_cast<std::int64_t>(zigzag & 1);
  }
  double number() override { return in.raw<double>(); }
  bool truth() override { return in.raw<bool>(); }
  std::string text() override { return std::string(in.text()); }
  Value value() override {
    switch (in.raw<std::uint8_t>()) {
      case 1:
        return truth();
      case 2:
        return integer();
      case 3:
        return number();
      case 4:
        return text();
      default:
        return {};
    }
  }
  std::int64_t choice(const EnumNames&) override { return integer(); }
  Color color() override { return in.raw<Color>(); }
  Vec3 vector() override {
    const float x = in.raw<float>(), y = in.raw<float>();
    return {x, y, in.raw<float>()};
  }
  Curve curve() override {
    std::vector<Curve::Key> keys(in.count());
    for (auto& key : keys) key = in.raw<Curve::Key>();
    return Curve(std::move(keys));
  }
  Picture picture() override {
    const auto number = in.number();
    // Counted from 1, with 0 for none. A number beyond the list makes at() throw, which
    // prototype() turns into a damaged template.
    return number == 0 ? nullptr : package_.pictures.at(number - 1);
  }
  Object* object() override {
    const auto number = in.number();
    // 2 is the template's own top object and 5 the fourth object read. This needs the list to be
    // complete before any field is read.
    return number == 0 ? nullptr : number == 1 ? outside() : objects_.at(number - 2);
  }
  Component* component(bool (*)(Component&)) override {
    const auto number = in.number();
    if (number != 1) return number == 0 ? nullptr : components_.at(number - 2);
    const Object* object = outside();
    // Read even when the other template wasn't found; otherwise the next value would begin at the
    // wrong byte.
    const auto index = in.number();
    return object ? object->components().at(index).get() : nullptr;
  }
  int list() override { return static_cast<int>(in.count()); }
  void beginRecord() override {}
  bool member(const char*) override { return in.raw<bool>(); }
  void endRecord() override {}
  Shared shared(Shared (*read)(FieldSource&)) override {
    const auto number = in.number();
    if (number == 0) return nullptr;
    SharedEntry& entry = package_.shared.at(number - 1);
    // The first user decodes the record through a reader of its own, which leaves this one's
    // position alone; later users get the same record.
    if (!entry.read) {
      PackedSource body(package_, entry.bytes, objects_, components_);
      entry.read = read(body);
    }
    return entry.read;
  }

  ByteReader in;

 private:
  // The package's own templates go before the built-in ones of the same name.
  Object* outside() {
    const std::string_view name = in.text();
    if (Object* found = package_.prototype(name)) return found;
    return Resources::prototype(name).get();
  }

  Package::Content& package_;
  const std::vector<Object*>& objects_;
  const std::vector<Component*>& components_;
};

std::string_view readFile(const std::string& path, std::shared_ptr<const char[]>& bytes) {
  // Opened at its end, so that tellg gives the size.
  std::ifstream in(path, std::ios::binary | std::ios::ate);
  if (!in) throw std::runtime_error("there is no such file");
  const auto size = static_cast<std::size_t>(in.tellg());
  const auto read = std::make_shared_for_overwrite<char[]>(size);
  in.seekg(0).read(read.get(), static_cast<std::streamsize>(size));
  if (!in) throw std::runtime_error("it can't be read");
  // The returned view is valid only while this buffer lives, so the caller must keep it.
  bytes = read;
  return {read.get(), size};
}

}  // namespace

// Throws on any failure; Package::open turns that into a log line and none.
Package::Content::Content(const std::string& file, bool anyCase) : anyCase(anyCase) {
  const std::string_view whole = readFile(file, bytes);
  PackageHead head;
  if (whole.size() < sizeof(head)) throw std::runtime_error("it ends too early");
  std::memcpy(&head, whole.data(), sizeof(head));
  if (std::memcmp(head.mark, PackageHead().mark, sizeof(head.mark)) != 0) {
    throw std::runtime_error("it is no package");
  }
  const std::string_view body = whole.substr(sizeof(head));
  // The size is compared first, so a file cut short is refused without summing it.
  if (body.size() != head.size || checksum(body) != head.sum) throw std::runtime_error("it is damaged");

  // Nothing marks where a section begins: each starts where the last one ended, so this order must
  // match the packer's.
  ByteReader in(body);
  std::vector<std::shared_ptr<Texture>> textures(in.count());
  for (auto& texture : textures) texture = Texture::fromBytes(in.text(), bytes);

  pictures.resize(in.count());
  for (Picture& entry : pictures) {
    auto picture = std::make_shared<PictureData>();
    picture->name = in.text();
    const auto texture = in.number();
    if (texture > 0) picture->texture = textures.at(texture - 1);
    picture->area = in.raw<Box>();
    picture->size = in.raw<Vec2>();
    picture->pivot = in.raw<Vec2>();
    picture->border = in.raw<Edges>();
    entry = picture;
    // Under equal names the last picture wins here, while the list keeps both, as templates refer
    // to pictures by number.
    picturesByName[key(picture->name)] = std::move(picture);
  }
  fields.resize(in.count());
  // Braces evaluate from left to right, which ensures that the class is read before the field.
  for (FieldEntry& entry : fields) entry = {in.text(), in.text()};
  shared.resize(in.count());
  for (SharedEntry& entry : shared) entry.bytes = in.text();
  for (auto count = in.number(); count > 0; --count) {
    const std::string name(in.text());
    templates[key(name)] = {name, in.text()};
  }
  for (auto count = in.number(); count > 0; --count) {
    const std::string name(in.text());
    texts[key(name)] = in.text();
  }
  for (auto count = in.number(); count > 0; --count) {
    const std::string name(in.text());
    // "Sounds/se_button" is called "se_button". Without a slash rfind gives npos, and npos + 1 is
    // 0, so the whole name stays.
    sounds[key(name)] = {name.substr(name.rfind('/') + 1), in.text()};
  }
}

// Builds the template on the first call and returns the same object afterwards. The root is set
// before any field is read, so two templates that refer to each other find it here instead of
// recursing without end.
Object* Package::Content::prototype(std::string_view name) {
  TemplateEntry* entry = find(templates, name);
  if (!entry || entry->damaged || entry->root) return entry ? entry->root.get() : nullptr;

  try {
    std::vector<Object*> objects;
    std::vector<Component*> components;
    PackedSource source(*this, entry->bytes, objects, components);
    ByteReader& in = source.in;
    objects.reserve(in.count());
    components.reserve(in.count());
    std::vector<const ClassInfo*> classes(in.count());
    for (auto& info : classes) {
      const std::string_view className = in.text();
      info = ClassInfo::find(className);
      if (!info || !info->make) throw std::runtime_error("unknown class " + std::string(className));
    }

    // Calls itself for the children, so numbers run depth first: the top object, its first child,
    // everything below that, then the second child.
    const auto readObject = [&](auto& self, Object* parent) -> void {
      const auto flags = in.raw<std::uint8_t>();
      auto made = Prototypes::object(std::string(in.text()), !(flags & PackedHidden));
      Object& object =
          parent ? Prototypes::adopt(*parent, std::move(made)) : *(entry->root = std::move(made));
      objects.push_back(&object);
      // The values come in this order, not in that of the flag bits, and an absent one takes no
      // bytes.
      if (flags & PackedSize) object.setSize(in.raw<Vec2>());
      if (flags & PackedPivot) object.setPivot(in.raw<Vec2>());
      if (flags & PackedAnchors) object.setAnchors(in.raw<Anchors>());
      if (flags & PackedPosition) object.setPosition(source.vector());
      if (flags & PackedScale) object.setScale(source.vector());
      if (flags & PackedAngle) object.setAngle(in.raw<float>());
      const auto componentCount = in.count(), childCount = in.count();
      Prototypes::expect(object, componentCount, childCount);
      for (std::uint64_t i = 0; i < componentCount; ++i) {
        // 7 is class 3, switched off; 6 is the same class switched on.
        const auto number = in.number();  // class, and whether it starts switched off
        components.push_back(&Prototypes::adopt(object, *classes.at(number >> 1), (number & 1) == 0));
      }
      for (std::uint64_t i = 0; i < childCount; ++i) self(self, &object);
    };
    readObject(readObject, nullptr);

    // The second pass, in the order the components were made. Only now can each reference be
    // resolved, also one to a later object.
    for (Component* component : components) {
      for (auto count = in.number(); count > 0; --count) {
        FieldEntry& field = fields.at(in.number());
        // The search by name happens once per package; other components and templates reuse the
        // result.
        if (!field.field) {
          const ClassInfo* info = ClassInfo::find(field.className);
          field.field = info ? info->field(field.name) : nullptr;
          if (!field.field) {
            throw std::runtime_error("unknown field " + std::string(field.className) + "." +
                                     std::string(field.name));
          }
        }
        field.field->read(*component, source);
      }
    }
  } catch (const std::exception& failure) {
    Log::error("can't load template " + entry->name + ": " + failure.what());
    // Later calls return none at once, so the failure is logged a single time.
    entry->damaged = true;
    entry->root = nullptr;
  }
  return entry->root.get();
}

// ---- Package ----

Package::Loading Package::load(const std::string& path) {
  // Captures a copy of the path, so the caller's string needn't outlive the call.
  return Loading([path] { return loadNow(path); });
}

std::shared_ptr<Package> Package::loadNow(const std::string& path) {
  return open(path, false);
}

std::shared_ptr<Package> Package::open(const std::string& path, bool anyCase) {
  try {
    std::shared_ptr<Package> package(new Package);
    package->content_ = std::make_unique<Content>(path, anyCase);
    return package;
  } catch (const std::exception& failure) {
    Log::error("can't load package " + path + ": " + failure.what());
    return nullptr;
  }
}

// Defined here because unique_ptr needs the complete Content to delete it.
Package::~Package() = default;

Ref<Object> Package::prototype(std::string_view name) const {
  return content_->prototype(name);
}

const std::string* Package::text(std::string_view name) const {
  return content_->find(content_->texts, name);
}

SoundClip Package::sound(std::string_view name) const {
  SoundEntry* entry = content_->find(content_->sounds, name);
  if (!entry) return nullptr;
  // A clip that came out as none isn't remembered as such: the next call tries again.
  if (!entry->clip) entry->clip = openSound(entry->name, entry->wave.data(), entry->wave.size());
  return entry->clip;
}

Picture Package::picture(std::string_view name) const {
  const auto* found = content_->find(content_->picturesByName, name);
  return found ? *found : nullptr;
}

std::vector<std::string> Package::names() const {
  return content_->names;
}

void Package::bringAhead(bool largeToo) const {
  std::set<const Texture*> known;
  for (const Picture& picture : content_->pictures) {
    const auto& texture = picture->texture;
    // Many pictures may share a texture; it is handled once, at the first of them.
    if (!texture || !known.insert(texture.get()).second) continue;
    // A picture that covers its whole texture has it to itself. Without largeToo those are left
    // out and only shared textures are brought ahead.
    const bool isAlone = picture->area.width == static_cast<float>(texture->width()) &&
                         picture->area.height == static_cast<float>(texture->height());
    if (largeToo || !isAlone) Renderer::bringAhead(texture);
  }
}

// ---- Resources ----

namespace {
// Empty until open() and again after a reset, hence the checks below. *builtIn is the pointer
// itself, while builtIn-> reaches through to the package.
Static<std::shared_ptr<Package>> builtIn;
}

void Resources::open(const std::string& path) {
  // When the file can't be read, a package opened before is dropped too.
  builtIn = Package::open(path, true);
  if (*builtIn) builtIn->bringAhead();
}

Ref<Object> Resources::prototype(std::string_view path) {
  return *builtIn ? builtIn->prototype(path) : nullptr;
}

bool Resources::enter(std::string_view path) {
  const Ref<Object> found = prototype(path);
  if (!found) return false;
  const auto still = Prototypes::object({});  // a copy below it doesn't wake yet
  // Only the children go on to enter; the emptied top object stays below the temporary one and
  // goes with it.
  Prototypes::enter(Prototypes::takeChildren(*found->copy(still.get())));
  return true;
}

const std::string* Resources::text(std::string_view path) {
  return *builtIn ? builtIn->text(path) : nullptr;
}

SoundClip Resources::sound(std::string_view path) {
  return *builtIn ? builtIn->sound(path) : nullptr;
}

Picture Resources::picture(std::string_view path) {
  return *builtIn ? builtIn->picture(path) : nullptr;
}

std::vector<std::string> Resources::folder(std::string_view path) {
  std::vector<std::string> below;
  if (!*builtIn) return below;
  const std::string start = lower(path);
  for (const std::string& name : builtIn->names()) {
    // A plain test of the beginning: "Thumbnail/0" finds "Thumbnail/000" too, and an empty path
    // finds every name. The results keep their packed spelling.
    if (lower(name).starts_with(start)) below.push_back(name);
  }
  std::sort(below.begin(), below.end());
  return below;
}

}  // namespace engine
