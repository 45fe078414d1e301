// Reads skeleton files. Such a file is a JSON object, either plain or packed with zlib behind the letters
// "SKLB":
//
//   version      "3" or "4.2"
//   bones        parents first: name, parent, x, y, rotation, scaleX, scaleY
//   slots        in drawing order: name, bone, picture, color ("rrggbbaa"), blend ("normal", "additive",
//                "multiply", "screen")
//   skins        skin > slot > picture name > the picture. Its "region" names its place in the atlas. The
//                  picture is either a rectangle on the slot's bone: x, y (its middle), width, height,
//                  rotation; or a mesh: "points", each with u, v (shares of the picture, from its top
//                  left) and x, y on the slot's bone or "bones", a list of bone, x, y, weight;
//                  "triangles" lists the points' numbers
//   animations   name > duration; "bones": bone > "rotate" (keys with angle), "move" and "scale" (x, y);
//                "slots": slot > "picture" (name), "color" (color); "drawOrder" (slots); "events" (name)
//
// Every key has a time and may have a "curve": "stepped", or x1, y1, x2, y2 of a cubic one.

#include <algorithm>
#include <numbers>
#include <string>
#include <unordered_map>

#include "engine/drawing/LogOnce.h"
#include "engine/files/Codecs.h"
#include "engine/files/FileUtils.h"
#include "engine/services/Log.h"
#include "skeleton/Atlas.h"
#include "skeleton/Json.h"
#include "skeleton/SkeletonData.h"

namespace skeleton {

namespace {

constexpr std::string_view packedMark = "SKLB";

// Fills a SkeletonData in one pass. Names in the file become indexes into the lists of `data_`, so
// what is referred to must be read first: bones, then slots, then skins and animations. Most
// mistakes do not stop the pass; the first one stays in `error_`, and load() uses the result only
// if that is empty. The references must outlive the reader, which holds for the temporary in
// load().
class Reader {
public:
    Reader(SkeletonData& data, const std::string& file, const Atlas& atlas, float scale, std::string& error)
        : data_(data), file_(file), atlas_(atlas), scale_(scale), error_(error) {}

    void read(const Json& file) {
        for (const Json& bone : listOf(member(file, "bones"))) readBone(bone);
        if (data_.bones.empty()) fail("it has no bones");
        for (const Json& slot : listOf(member(file, "slots"))) readSlot(slot);
        if (!error_.empty()) return;
        for (const auto& [name, skin] : mapOf(member(file, "skins"))) readSkin(textOf(name), skin);
        for (const auto& [name, animation] : mapOf(member(file, "animations")))
            readAnimation(textOf(name), animation);
    }

private:
    using Numbers = std::unordered_map<std::string, int>;

    // Stores what is wrong with the file, unless an earlier mistake is stored already. Reading goes on, but
    // its result is thrown away.
    void fail(const std::string& reason) {
        if (error_.empty()) error_ = reason;
    }

    // The index 0 after a failure is a filler that lets the caller go on. It lies outside an empty
    // list, so code that uses the index at once, as readSkin() does, has to look at `error_`
    // first.
    int find(const Numbers& numbers, const Json& name, const char* kind) {
        const auto found = numbers.find(textOf(name));
        if (found != numbers.end()) return found->second;
        fail(std::string("there is no ") + kind + " " + textOf(name));
        return 0;
    }
    int findBone(const Json& name) { return find(boneNumbers_, name, "bone"); }
    int findSlot(const Json& name) { return find(slotNumbers_, name, "slot"); }

    // Returns the index of a picture's name, and adds the name if it is new. Returns -1 for an empty name.
    int pictureNumber(const std::string& name) {
        if (name.empty()) return -1;
        // The size is taken before the name is added, so it is the index that push_back() then
        // fills. Slots, skins and animations share this numbering: with two names stored, a new
        // one gets 2, and later uses of it get 2 again.
        const auto [entry, isNew] = pictureNumbers_.try_emplace(name, int(data_.pictureNames.size()));
        if (isNew) data_.pictureNames.push_back(name);
        return entry->second;
    }

    // `missing` stands in for x and y separately: with 1, a scale key that has just x = 2 becomes
    // (2, 1).
    engine::Vec2 pointOf(const Json& value, float missing = 0) {
        return {numberOf(member(value, "x"), missing), numberOf(member(value, "y"), missing)};
    }

    engine::ColorF colorOf(const Json& value) {
        if (value.IsNull()) return {1, 1, 1, 1};
        const std::string text = textOf(value);
        // Eight hex digits are what 32 bits can hold. The check also keeps out signs, blanks and
        // "0x", which strtoul() would accept.
        if (text.size() != 8 || text.find_first_not_of("0123456789abcdefABCDEF") != std::string::npos)
            fail("a colour is no \"rrggbbaa\"");
        const auto digits = static_cast<uint32_t>(std::strtoul(text.c_str(), nullptr, 16));
        // The first pair of digits is the highest byte: "ff8000ff" gives 255, 128, 0 and 255, that
        // is 1, about 0.502, 0 and 1.
        const auto channel = [digits](int shift) { return static_cast<float>(digits >> shift & 255) / 255; };
        return {channel(24), channel(16), channel(8), channel(0)};
    }

    void readBone(const Json& value) {
        Bone bone;
        bone.name = textOf(member(value, "name"));
        // `boneNumbers_` holds just the bones read so far, so a parent that comes later in the
        // file counts as unknown. This keeps a parent's index below that of its children.
        if (const Json& parent = member(value, "parent"); !parent.IsNull()) bone.parent = findBone(parent);
        // Positions are lengths and take the scale of load(); angles and scale factors do not
        // depend on it.
        bone.setup.position = pointOf(value) * scale_;
        bone.setup.rotation = numberOf(member(value, "rotation"));
        bone.setup.scale = {numberOf(member(value, "scaleX"), 1), numberOf(member(value, "scaleY"), 1)};
        boneNumbers_[bone.name] = static_cast<int>(data_.bones.size());
        data_.bones.push_back(bone);
    }

    void readSlot(const Json& value) {
        static const std::unordered_map<std::string, Slot::Blend> blends = {
            {"", Slot::Blend::Normal},
            {"normal", Slot::Blend::Normal},
            {"additive", Slot::Blend::Additive},
            {"multiply", Slot::Blend::Multiply},
            {"screen", Slot::Blend::Screen}};
        Slot slot;
        slot.name = textOf(member(value, "name"));
        slot.bone = findBone(member(value, "bone"));
        slot.setup = {pictureNumber(textOf(member(value, "picture"))), colorOf(member(value, "color"))};
        const auto blend = blends.find(textOf(member(value, "blend")));
        if (blend == blends.end()) {
            fail("slot " + slot.name + " blends in an unknown way");
        } else {
            slot.blend = blend->second;
        }
        slotNumbers_[slot.name] = static_cast<int>(data_.slots.size());
        data_.slots.push_back(slot);
    }

    // ---- Pictures

    void readSkin(const std::string& name, const Json& value) {
        Skin skin{name, {}};
        for (const auto& [slotName, pictures] : mapOf(value)) {
            const int slot = findSlot(slotName);
            // Must come before `data_.slots` is indexed below: an unknown slot yields 0, which
            // does not exist if the file has no slots.
            if (!error_.empty()) return;
            for (const auto& [pictureName, picture] : mapOf(pictures)) {
                const std::string region = textOf(member(picture, "region"));
                const AtlasRegion* const place = atlas_.find(region);
                if (!place) {
                    // A missing region is no mistake of the skeleton file: the picture is left out
                    // and the rest still loads.
                    engine::logOnce("Skeleton " + file_ + " needs region " + region +
                                    ", which its atlas lacks");
                    continue;
                }
                // The key joins slot and picture name, so two slots can use one name for different
                // regions. The entry is made after the region was found, so a skipped picture
                // leaves no empty entry in the skin.
                Picture& target = skin.pictures[{slot, pictureNumber(textOf(pictureName))}];
                target.texture = place->frame->getTexture();
                const int bone = data_.slots[size_t(slot)].bone;
                if (member(picture, "points").IsArray()) {
                    readMesh(picture, *place->frame, bone, target);
                } else {
                    readRectangle(picture, *place->frame, bone, target);
                }
            }
        }
        data_.skins.push_back(std::move(skin));
    }

    // The atlas may hold less than the whole picture: `box` is the full size, `trimmed` the part
    // that is kept. Its corners are measured from the middle of the full box, stretched to the
    // wanted size, turned and then moved; stretching after the turn could skew the rectangle. With
    // a box 100 wide, a part from 10 to 90 and a width of 200, the left edge lies at (10 - 50) * 2
    // = -80 and the right one at (90 - 50) * 2 = 80.
    void readRectangle(const Json& value, const engine::SpriteFrame& frame, int bone, Picture& picture) {
        const engine::Size box = frame.getOriginalSize();
        const engine::Rect trimmed = frame.getTrimmedRect();
        // Without a width or height in the file the picture keeps its own size. The lower bound of
        // 1 prevents a division by zero for an empty frame.
        const engine::Vec2 stretch(
            numberOf(member(value, "width"), box.width) / std::max(1.0f, box.width),
            numberOf(member(value, "height"), box.height) / std::max(1.0f, box.height));
        const float turn = numberOf(member(value, "rotation")) * std::numbers::pi_v<float> / 180;
        for (const engine::Vec2 corner :
             {engine::Vec2(0, 1), engine::Vec2(0, 0), engine::Vec2(1, 1), engine::Vec2(1, 0)}) {
            const engine::Vec2 place(trimmed.getMinX() + corner.x * trimmed.size.width - box.width / 2,
                                     trimmed.getMinY() + corner.y * trimmed.size.height - box.height / 2);
            const engine::Vec2 turned =
                engine::Vec2(place.x * stretch.x, place.y * stretch.y).rotated({}, turn);
            picture.points.push_back(
                {{{bone, (pointOf(value) + turned) * scale_, 1}}, frame.getTexCoord(corner)});
        }
        // The corners above are top left, bottom left, top right and bottom right, with y pointing
        // up. The two triangles share the diagonal from 1 to 2 and both run counterclockwise.
        picture.indices = {0, 1, 2, 3, 2, 1};
    }

    void readMesh(const Json& value, const engine::SpriteFrame& frame, int bone, Picture& picture) {
        const engine::Size box = frame.getOriginalSize();
        const engine::Rect trimmed = frame.getTrimmedRect();
        for (const Json& point : listOf(member(value, "points"))) {
            const float u = numberOf(member(point, "u")), v = numberOf(member(point, "v"));
            // u and v are shares of the full picture, while getTexCoord() takes shares of the
            // trimmed part, and v counts from the top but y from the bottom. With a box 100 high
            // and a part from 10 to 90, v = 0.3 is height 70 and gives (70 - 10) / 80 = 0.75. A
            // point in the cut-off margin gets a share below 0 or above 1.
            const engine::Vec2 place(
                (u * box.width - trimmed.getMinX()) / std::max(1.0f, trimmed.size.width),
                ((1 - v) * box.height - trimmed.getMinY()) / std::max(1.0f, trimmed.size.height));
            picture.points.push_back({readInfluences(point, bone), frame.getTexCoord(place)});
        }
        for (const Json& index : listOf(member(value, "triangles"))) {
            const float number = numberOf(index, -1);
            // The range is checked before the cast, since the index has 16 bits. The points must
            // be complete by now: a mesh of 4 points allows 0 to 3. An entry that is no number
            // counts as -1 and is refused.
            if (!(number >= 0 && number < std::min<float>(65536, float(picture.points.size()))))
                return fail("a triangle lies outside its mesh");
            picture.indices.push_back(static_cast<uint16_t>(number));
        }
        if (picture.indices.size() % 3 != 0) fail("a triangle has not three corners");
    }

    // Weights are divided by their sum, so that those of a point add up to 1: 3 and 1 become 0.75
    // and 0.25. A point without a list of bones hangs wholly on the slot's bone.
    std::vector<Picture::Influence> readInfluences(const Json& point, int bone) {
        std::vector<Picture::Influence> influences;
        float sum = 0;
        for (const Json& influence : listOf(member(point, "bones"))) {
            const float weight = numberOf(member(influence, "weight"), 1);
            influences.push_back({findBone(member(influence, "bone")), pointOf(influence) * scale_, weight});
            sum += weight;
        }
        if (influences.empty()) return {{bone, pointOf(point) * scale_, 1}};
        if (!(sum > 0)) fail("a point hangs on no bone");
        for (Picture::Influence& influence : influences) influence.weight /= sum;
        return influences;
    }

    // ---- Animations

    template <class Value, class Read>
    Keys<Value> readKeys(const Json& list, Read readValue) {
        // Serves all timelines: `readValue` gets the whole key object and picks the value from it.
        // As a side effect `lastTime_` rises to the latest time, which readAnimation() needs for
        // the duration.
        Keys<Value> keys;
        for (const Json& value : listOf(list)) {
            Key<Value> key{numberOf(member(value, "time")), readValue(value), {}};
            const Json& curve = member(value, "curve");
            if (textOf(curve) == "stepped") key.curve.kind = Curve::Kind::Stepped;
            if (curve.IsArray() && curve.Size() == 4)
                key.curve = {Curve::Kind::Cubic, numberOf(curve[0]), numberOf(curve[1]), numberOf(curve[2]),
                             numberOf(curve[3])};
            lastTime_ = std::max(lastTime_, key.time);
            keys.push_back(std::move(key));
        }
        // The file may list keys in any order. The sort is stable, so keys of the same time keep
        // the order of the file.
        std::stable_sort(keys.begin(), keys.end(),
                         [](const Key<Value>& a, const Key<Value>& b) { return a.time < b.time; });
        return keys;
    }

    void readAnimation(const std::string& name, const Json& value) {
        Animation animation;
        animation.name = name;
        // Without this reset, a short animation could inherit the last time of a longer one before
        // it.
        lastTime_ = 0;
        for (const auto& [bone, keys] : mapOf(member(value, "bones"))) {
            animation.bones.push_back(
                {findBone(bone),
                 readKeys<float>(member(keys, "rotate"),
                                 [](const Json& key) { return numberOf(member(key, "angle")); }),
                 readKeys<engine::Vec2>(member(keys, "move"),
                                        [this](const Json& key) { return pointOf(key) * scale_; }),
                 readKeys<engine::Vec2>(member(keys, "scale"),
                                        [this](const Json& key) { return pointOf(key, 1); })});
        }
        for (const auto& [slot, keys] : mapOf(member(value, "slots"))) {
            animation.slots.push_back(
                {findSlot(slot),
                 readKeys<int>(
                     member(keys, "picture"),
                     [this](const Json& key) { return pictureNumber(textOf(member(key, "name"))); }),
                 readKeys<engine::ColorF>(member(keys, "color"), [this](const Json& key) {
                     return colorOf(member(key, "color"));
                 })});
        }
        animation.drawOrder = readKeys<std::vector<int>>(
            member(value, "drawOrder"), [this](const Json& key) { return readOrder(member(key, "slots")); });
        // readKeys() is used here to sort the events and to count their times into `lastTime_`;
        // the curve of such a key is dropped.
        for (const Key<std::string>& event : readKeys<std::string>(
                 member(value, "events"), [](const Json& key) { return textOf(member(key, "name")); }))
            animation.events.push_back({event.time, event.value});
        // Has to follow the calls of readKeys() above. Without a duration in the file the
        // animation ends with its last key: keys at 0.5 and 1.2 give 1.2. A negative duration
        // becomes 0.
        animation.duration = std::max(0.0f, numberOf(member(value, "duration"), lastTime_));
        data_.animations.push_back(std::move(animation));
    }

    // As many entries as slots and none twice means that each slot occurs once. With three slots,
    // 2 0 1 passes, 2 0 0 repeats a slot and 2 0 is too short. A copy is sorted for the check,
    // because the order itself is the result.
    std::vector<int> readOrder(const Json& slots) {
        std::vector<int> order;
        for (const Json& slot : listOf(slots)) order.push_back(findSlot(slot));
        std::vector<int> sorted = order;
        std::sort(sorted.begin(), sorted.end());
        const bool once = std::adjacent_find(sorted.begin(), sorted.end()) == sorted.end();
        if (!once || order.size() != data_.slots.size()) fail("a drawing order has not every slot once");
        return order;
    }

    SkeletonData& data_;
    const std::string& file_;  // the name of the skeleton file
    const Atlas& atlas_;
    float scale_;
    std::string& error_;
    Numbers boneNumbers_, slotNumbers_, pictureNumbers_;
    float lastTime_ = 0;
};

// Reads the content of a skeleton file, plain or packed. Returns a null value if it is damaged.
rapidjson::Document unpack(const engine::Data& content) {
    if (!content.view().starts_with(packedMark)) return parseObject(content.view());
    return parseObject(engine::inflate(content.view().substr(packedMark.size())).view());
}

std::string versionOf(const Json& document) {
    return textOf(member(document, "version"));
}

}  // namespace

std::optional<std::string> SkeletonData::readVersion(const std::string& file) {
    const rapidjson::Document document = unpack(engine::FileUtils::getInstance()->readBytes(file));
    return document.IsNull() ? std::nullopt : std::optional(versionOf(document));
}

SkeletonData* SkeletonData::load(const std::string& file, const Atlas& atlas, float scale,
                                 const std::string& runtimeVersion, std::string& error) {
    // Reader keeps the first text that it finds in `error`, and an empty one means success, so a
    // message left from an earlier call would make a good file fail.
    error.clear();
    const engine::Data content = engine::FileUtils::getInstance()->readBytes(file);
    if (content.isNull()) {
        error = "No skeleton " + file;
        return nullptr;
    }
    const rapidjson::Document document = unpack(content);
    if (document.IsNull()) {
        error = "Damaged skeleton " + file;
        return nullptr;
    }
    const std::string version = versionOf(document);
    // Compared before Reader touches the content. The texts must match exactly: "4.2" and "4.20"
    // differ.
    if (version != runtimeVersion) {
        error = engine::format("Skeleton version %s does not match runtime version %s", version.c_str(),
                               runtimeVersion.c_str());
        return nullptr;
    }
    auto* const data = engine::createObject<SkeletonData>();
    Reader(*data, file, atlas, scale, error).read(document);
    if (error.empty()) return data;
    error = "Damaged skeleton " + file + ": " + error;
    return nullptr;
}

}  // namespace skeleton
