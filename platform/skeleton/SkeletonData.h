#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Geometry.h"
#include "engine/drawing/Texture.h"
#include "skeleton/Keys.h"

namespace skeleton {

class Atlas;

// Position, rotation and scale of a bone, relative to its parent. Angles are in degrees, counter-clockwise.
struct BonePose {
    engine::Vec2 position;
    float rotation = 0;
    engine::Vec2 scale{1, 1};
};

struct Bone {
    std::string name;
    int parent = -1;  // index in `SkeletonData::bones`, where parents come before children; -1: no parent
    BonePose setup;
};

struct SlotPose {
    int picture = -1;  // index in `SkeletonData::pictureNames`; -1 shows nothing
    engine::ColorF color{1, 1, 1, 1};
};

// A place in the drawing order that shows one picture at a time.
struct Slot {
    enum class Blend { Normal, Additive, Multiply, Screen };

    std::string name;
    int bone = 0;
    SlotPose setup;
    Blend blend = Blend::Normal;
};

// A picture that is made of triangles. Each corner follows one or more bones.
struct Picture {
    struct Influence {
        int bone;
        engine::Vec2 place;  // place of the corner, relative to the bone
        float weight;
    };
    struct Point {
        std::vector<Influence> influences;
        engine::Vec2 texCoord;
    };

    engine::RefPtr<engine::Texture> texture;
    std::vector<Point> points;
    std::vector<uint16_t> indices;
};

struct Skin {
    std::string name;
    // The pictures of the skin. The key consists of the slot's index and the index of the picture's name.
    std::map<std::pair<int, int>, Picture> pictures;
};

// How an animation changes a bone: `rotate` and `move` are added to the setup pose, `scale` multiplies it.
struct BoneKeys {
    int bone = 0;
    Keys<float> rotate;
    Keys<engine::Vec2> move, scale;
};

struct SlotKeys {
    int slot = 0;
    Keys<int> picture;
    Keys<engine::ColorF> color;
};

struct Event {
    float time = 0;
    std::string name;
};

struct Animation {
    std::string name;
    float duration = 0;
    std::vector<BoneKeys> bones;
    std::vector<SlotKeys> slots;
    Keys<std::vector<int>> drawOrder;  // indexes of the slots; the first one is drawn behind all others
    std::vector<Event> events;         // in order of time
};

// What a skeleton is made of, as read from its file. Many nodes may share it.
class SkeletonData : public engine::Ref {
public:
    // Reads a skeleton file and multiplies all lengths by `scale`. If the file is missing or damaged, or its
    // version is not `runtimeVersion`, returns null and puts the reason into `error`.
    static SkeletonData* load(const std::string& file, const Atlas& atlas, float scale,
                              const std::string& runtimeVersion, std::string& error);

    // Returns the version that a skeleton file has; nothing if the file is missing or damaged.
    static std::optional<std::string> readVersion(const std::string& file);

    const Animation* findAnimation(const std::string& name) const;
    const Skin* findSkin(const std::string& name) const;

    // Returns what a skin shows in a slot for the picture name with the index `picture`. If `skin` is null or
    // lacks this picture, looks in the skin "default". Returns null if that skin lacks it, too.
    const Picture* findPicture(const Skin* skin, int slot, int picture) const;

    std::vector<Bone> bones;
    std::vector<Slot> slots;  // drawn in this order, unless an animation changes it
    std::vector<std::string> pictureNames;
    std::vector<Skin> skins;
    std::vector<Animation> animations;
};

}  // namespace skeleton
