#pragma once
// What a skeleton is made of, as read from its file. Many nodes may share it.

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

// Relative to the parent bone. Angles in degrees, counter-clockwise.
struct BonePose {
    engine::Vec2 position;
    float rotation = 0;
    engine::Vec2 scale{1, 1};
};

struct Bone {
    std::string name;
    int parent = -1;  // comes before its children
    BonePose setup;
};

struct SlotPose {
    int picture = -1;  // index of its name; -1 shows nothing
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

// Triangles whose corners follow one or more bones each.
struct Picture {
    struct Influence {
        int bone;
        engine::Vec2 place;  // from the bone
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
    std::map<std::pair<int, int>, Picture> pictures;  // by slot and picture name
};

// Turns and moves are added to the setup pose, scales multiplied with it.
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
    Keys<std::vector<int>> drawOrder;  // slots, the hindmost first
    std::vector<Event> events;         // in order of time
};

class SkeletonData : public engine::Ref {
public:
    // From a JSON or packed file, told by the content; all lengths are multiplied by the scale. Null, with
    // the reason in `error`, for a missing or damaged file and for one of another version.
    static SkeletonData* load(const std::string& file, const Atlas& atlas, float scale,
                              const std::string& runtimeVersion, std::string& error);
    bool init() { return true; }

    // What a file says it was made for; none when it is missing or damaged.
    static std::optional<std::string> readVersion(const std::string& file);

    const Animation* findAnimation(const std::string& name) const;
    const Skin* findSkin(const std::string& name) const;

    // The picture that a skin, or else the default one, has for a slot; null when there is none.
    const Picture* findPicture(const Skin* skin, int slot, int picture) const;

    std::vector<Bone> bones;
    std::vector<Slot> slots;  // in drawing order
    std::vector<std::string> pictureNames;
    std::vector<Skin> skins;
    std::vector<Animation> animations;
};

}  // namespace skeleton
