/*
 * Poses a skeleton and draws it as triangles. All ways of loading end in `take`, which swaps the
 * data and drops what points into the old data. `update` moves the tracks on, rebuilds `pose_`
 * from the setup pose and the tracks, and then hands out the events. Changes of pose, skin or node
 * colour only set `drawnSlotsDirty_`; `getDrawnSlots` computes the vertices when they are next
 * needed, and `draw` makes one command for each slot that has any.
 */
#include "skeleton/SkeletonNode.h"

#include <cmath>
#include <numbers>

#include "engine/drawing/LogOnce.h"
#include "engine/drawing/Renderer.h"
#include "skeleton/Atlas.h"

namespace skeleton {

namespace {

// Returns the blend factors for a slot. They depend on whether the picture has premultiplied alpha.
engine::BlendFunc blendOf(Slot::Blend blend, bool premultiplied) {
    // These are OpenGL's numbers for the blend factors.
    constexpr uint32_t one = 1, oneMinusSourceColor = 769, sourceAlpha = 770, oneMinusSourceAlpha = 771,
                       targetColor = 774;
    // Premultiplied colours already contain their alpha, so multiplying by it again would darken
    // translucent parts.
    const uint32_t source = premultiplied ? one : sourceAlpha;
    switch (blend) {
        case Slot::Blend::Additive:
            return {source, one};
        case Slot::Blend::Multiply:
            return {targetColor, oneMinusSourceAlpha};
        case Slot::Blend::Screen:
            return {one, oneMinusSourceColor};
        default:
            return {source, oneMinusSourceAlpha};
    }
}

// Scales first, then rotates, then moves. With a rotation of 90 and a scale of (2, 1), the point
// (1, 0) lands at (0, 2) from the bone's position.
engine::Mat4 matrixOf(const BonePose& bone) {
    const float radians = bone.rotation * std::numbers::pi_v<float> / 180;
    const float cosine = std::cos(radians), sine = std::sin(radians);
    engine::Mat4 matrix;
    matrix.m[0] = cosine * bone.scale.x;
    matrix.m[1] = sine * bone.scale.x;
    matrix.m[4] = -sine * bone.scale.y;
    matrix.m[5] = cosine * bone.scale.y;
    matrix.m[12] = bone.position.x;
    matrix.m[13] = bone.position.y;
    return matrix;
}

}  // namespace

SkeletonNode::SkeletonNode() = default;
SkeletonNode::~SkeletonNode() = default;

// ---- Loading

bool SkeletonNode::init() {
    initialize();
    return true;
}

// Succeeds even if a file cannot be loaded; the node then exists without a skeleton.
bool SkeletonNode::init(const std::string& skeletonFile, const std::string& atlasFile, float scale) {
    dataFile_ = skeletonFile;
    atlasFile_ = atlasFile;
    load(skeletonFile, Atlas::create(atlasFile), scale);
    return true;
}

bool SkeletonNode::init(const std::string& skeletonFile, Atlas* atlas, float scale) {
    load(skeletonFile, atlas, scale);
    return true;
}

// No file names are stored here, so log messages about this skeleton contain an empty name.
bool SkeletonNode::init(SkeletonData* data) {
    take(data, nullptr);
    return true;
}

// Stores the name even while the atlas file is still unknown, so that `setAtlasFile` can load both
// later. On a node that has both, each setter loads at once, with scale 1 whatever the scale was
// before.
void SkeletonNode::setDataFile(const std::string& name) {
    dataFile_ = name;
    changeSkeleton(dataFile_, atlasFile_, 1);
}

void SkeletonNode::setAtlasFile(const std::string& name) {
    atlasFile_ = name;
    changeSkeleton(dataFile_, atlasFile_, 1);
}

void SkeletonNode::changeSkeleton(const std::string& skeletonFile, const std::string& atlasFile,
                                  float scale) {
    if (skeletonFile.empty() || atlasFile.empty()) return;
    // The two setters pass these members themselves, in which case the assignments change nothing.
    dataFile_ = skeletonFile;
    atlasFile_ = atlasFile;
    load(skeletonFile, Atlas::create(atlasFile), scale);
}

void SkeletonNode::load(const std::string& skeletonFile, Atlas* atlas, float scale) {
    // Without an atlas the skeleton file is not even read, and the previous skeleton goes away as
    // well.
    if (!atlas) return take(nullptr, nullptr);
    std::string error;
    // The version comes from the derived class, so loading must not start in this class's
    // constructor.
    SkeletonData* const data = SkeletonData::load(skeletonFile, *atlas, scale, getRuntimeVersion(), error);
    if (!data) engine::logOnce(error);
    take(data, atlas);
}

// Track entries and `skin_` hold plain pointers into the old data, which may be destroyed once
// `data_` lets go of it. They must therefore be reset whenever the data changes.
void SkeletonNode::take(SkeletonData* data, Atlas* atlas) {
    state_.clearTracks();
    skin_ = nullptr;
    data_ = data;
    atlas_ = atlas;
    initialize();
}

// An override must call this function: until then `pose_` still has the bones and slots of the old
// skeleton, and drawing would use their indexes on the new data.
void SkeletonNode::initialize() {
    setToSetupPose();
}

// ---- Animations

const Animation* SkeletonNode::findAnimation(const std::string& name) const {
    return data_ ? data_->findAnimation(name) : nullptr;
}

const Animation* SkeletonNode::findWanted(const std::string& name) const {
    const Animation* const animation = findAnimation(name);
    // Without a skeleton nothing is logged here, as the name is not at fault.
    if (data_ && !animation) engine::logOnce("Skeleton " + dataFile_ + " has no animation " + name);
    return animation;
}

TrackEntry* SkeletonNode::setAnimation(int track, const std::string& name, bool loop) {
    const Animation* const animation = findWanted(name);
    return animation ? state_.setAnimation(track, *animation, loop) : nullptr;
}

TrackEntry* SkeletonNode::addAnimation(int track, const std::string& name, bool loop, float delay) {
    const Animation* const animation = findWanted(name);
    return animation ? state_.addAnimation(track, *animation, loop, delay) : nullptr;
}

std::vector<std::string> SkeletonNode::getAnimationNames() const {
    std::vector<std::string> names;
    if (data_) {
        for (const Animation& animation : data_->animations) names.push_back(animation.name);
    }
    return names;
}

float SkeletonNode::getDuration(const std::string& name) const {
    const Animation* const animation = findAnimation(name);
    return animation ? animation->duration : 0;
}

// Poses the skeleton at once, because the node may be drawn before its first update.
void SkeletonNode::onEnter() {
    // Does nothing more on a node that is already running. Without tracks, a pose set beforehand
    // stays.
    if (!isRunning()) {
        scheduleUpdate();
        poseByTracks();
    }
    Node::onEnter();
}

void SkeletonNode::update(float seconds) {
    Node::update(seconds);
    if (!data_ || state_.isEmpty()) return;
    state_.update(seconds);
    poseByTracks();

    // The callback may remove or even release this node. Then it hears no more events.
    const engine::RefPtr<SkeletonNode> self(this);
    // Comparing with the earlier state, instead of asking for a running node, also lets events
    // through when `update` is called on a node that is not running.
    const bool wasRunning = isRunning();
    // Goes on taking events after the node has stopped, so that a later update does not deliver
    // them belatedly.
    while (const auto event = state_.takeEvent()) {
        if (isRunning() == wasRunning) eventCallback_(*event);
    }
}

// ---- Pose

void SkeletonNode::poseByTracks() {
    if (!data_ || state_.isEmpty()) return;
    // Starts from the setup pose each time; otherwise a property that no track changes any more
    // would keep its value from the previous frame.
    pose_ = Pose::setupOf(*data_);
    state_.apply(*data_, pose_);
    drawnSlotsDirty_ = true;
}

void SkeletonNode::setToSetupPose() {
    pose_ = data_ ? Pose::setupOf(*data_) : Pose();
    drawnSlotsDirty_ = true;
}

// Leaves the bones as they are; only pictures, colours and drawing order go back.
void SkeletonNode::setSlotsToSetupPose() {
    if (!data_) return;
    Pose setup = Pose::setupOf(*data_);
    pose_.slots = std::move(setup.slots);
    pose_.drawOrder = std::move(setup.drawOrder);
    drawnSlotsDirty_ = true;
}

void SkeletonNode::setSkin(const std::string& name) {
    if (!data_ || name.empty()) return;
    const Skin* const skin = data_->findSkin(name);
    if (!skin) return engine::logOnce("Skeleton " + dataFile_ + " has no skin " + name);
    // Points into `data_`, which the node keeps alive. The pose holds indexes of picture names,
    // not pictures, so it fits any skin of this skeleton.
    skin_ = skin;
    drawnSlotsDirty_ = true;
}

// ---- Drawing

std::vector<engine::Mat4> SkeletonNode::placeBones() const {
    std::vector<engine::Mat4> bones;
    for (size_t i = 0; i < pose_.bones.size(); ++i) {
        const engine::Mat4 own = matrixOf(pose_.bones[i]);
        const int parent = data_->bones[i].parent;
        // Parents come before children, so the parent's matrix is already in the list. If the
        // parent lies at (10, 0) and is turned by 90 degrees, a child at (5, 0) ends up at (10,
        // 5).
        bones.push_back(parent < 0 ? own : bones[size_t(parent)] * own);
    }
    return bones;
}

const std::vector<DrawnSlot>& SkeletonNode::getDrawnSlots() {
    if (!drawnSlotsDirty_) return drawnSlots_;
    drawnSlotsDirty_ = false;
    const std::vector<engine::Mat4> bones = placeBones();
    drawnSlots_.resize(pose_.drawOrder.size());
    // Without a skeleton the drawing order is empty, so the loop never touches the null `data_`.
    for (size_t i = 0; i < drawnSlots_.size(); ++i) {
        // Entries are in drawing order and get reused: with the order 2, 0, 1, entry 0 holds slot
        // 2. What the entry held before must be cleared, or a slot without a picture would show
        // it.
        DrawnSlot& drawn = drawnSlots_[i];
        drawn.index = pose_.drawOrder[i];
        drawn.texture = nullptr;
        drawn.vertices.clear();
        drawn.indices.clear();
        const int picture = pose_.slots[size_t(drawn.index)].picture;
        if (const Picture* const shown = data_->findPicture(skin_, drawn.index, picture))
            drawSlot(drawn, *shown, bones);
    }
    return drawnSlots_;
}

void SkeletonNode::drawSlot(DrawnSlot& drawn, const Picture& picture,
                            const std::vector<engine::Mat4>& bones) const {
    drawn.texture = picture.texture;
    drawn.blend = blendOf(data_->slots[size_t(drawn.index)].blend, picture.texture->hasPremultipliedAlpha());
    drawn.indices = picture.indices;

    const engine::ColorF own = pose_.slots[size_t(drawn.index)].color;
    const engine::Color3 shown = getDisplayedColor();
    const auto channel = [](float share, uint8_t nodeValue) {
        // Multiplies the slot's share by the node's value: 0.5 of 255 gives 127. The clamp keeps
        // shares outside 0 to 1 within a byte.
        return static_cast<uint8_t>(std::clamp(share * static_cast<float>(nodeValue), 0.0f, 255.0f));
    };
    engine::Color4 color(channel(own.r, shown.r), channel(own.g, shown.g), channel(own.b, shown.b),
                         channel(own.a, getDisplayedOpacity()));
    // Only with this factor does the renderer multiply colours by their opacity itself.
    if (drawn.blend.src != engine::BlendFunc::straight.src) color = color.premultiplied();

    for (const Picture::Point& point : picture.points) {
        engine::Vec2 place;
        // Adds up the corner's place as each bone sees it, by weight: x = 10 with weight 0.75 and
        // x = 20 with 0.25 give 12.5. The weights are used as they are, so a sum other than 1
        // shifts the corner.
        for (const Picture::Influence& influence : point.influences)
            place += bones[size_t(influence.bone)].transformPoint(influence.place) * influence.weight;
        drawn.vertices.push_back({{place.x, place.y, 0}, color, point.texCoord});
    }
}

void SkeletonNode::draw(engine::Renderer* renderer, const engine::Mat4& transform, uint32_t flags) {
    getDrawnSlots();
    // Must happen before the loop, since growing the vector moves the commands and the renderer
    // receives pointers to them.
    commands_.resize(std::max(commands_.size(), drawnSlots_.size()));
    for (size_t i = 0; i < drawnSlots_.size(); ++i) {
        DrawnSlot& slot = drawnSlots_[i];
        if (slot.vertices.empty()) continue;
        // The command gets pointers to the slot's own vertices and indices, still in node space;
        // `transform` places them.
        commands_[i].init(
            getGlobalZOrder(), slot.texture, getProgramState(), slot.blend,
            {slot.vertices.data(), slot.indices.data(), int(slot.vertices.size()), int(slot.indices.size())},
            transform, flags);
        renderer->addCommand(&commands_[i]);
    }
}

}  // namespace skeleton
