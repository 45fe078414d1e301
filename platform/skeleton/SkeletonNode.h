#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/base/Handler.h"
#include "engine/drawing/TrianglesCommand.h"
#include "engine/scene/Node.h"
#include "skeleton/AnimationState.h"
#include "skeleton/SkeletonData.h"

namespace skeleton {

class Atlas;

// A slot as it is drawn, in node space.
struct DrawnSlot {
    int index;  // index of the slot in the skeleton's data
    engine::Texture* texture = nullptr;
    engine::BlendFunc blend;
    std::vector<engine::Vertex> vertices;  // empty if the slot shows nothing
    std::vector<uint16_t> indices;
};

// Shows a skeleton and plays its animations. The base of the two SkeletonAnimation classes. If there is no
// skeleton, for example because its file is damaged, the node draws nothing, and its functions return null, 0
// or an empty list.
class SkeletonNode : public engine::Node {
public:
    SkeletonNode();
    ~SkeletonNode() override;

    bool init() override;
    bool init(const std::string& skeletonFile, const std::string& atlasFile, float scale = 1);
    bool init(const std::string& skeletonFile, Atlas* atlas, float scale = 1);
    bool init(SkeletonData* data);

    // Sets the skeleton file. The skeleton is loaded once both this file and the atlas file are set.
    void setDataFile(const std::string& name);
    // Sets the atlas file. The skeleton is loaded once both this file and the skeleton file are set.
    void setAtlasFile(const std::string& name);
    // Loads another skeleton. If either name is empty, nothing changes.
    void changeSkeleton(const std::string& skeletonFile, const std::string& atlasFile, float scale);

    SkeletonData* getData() const { return data_; }
    // Returns the atlas. Returns null if no atlas was read, or if the node was given SkeletonData.
    Atlas* getAtlas() const { return atlas_; }

    // ---- Animations.

    // Plays an animation in place of all animations on the track. Without `loop`, the last pose of the new
    // animation stays. If there is no such animation, returns null and changes nothing.
    TrackEntry* setAnimation(int track, const std::string& name, bool loop);
    // Plays an animation `delay` seconds after the track's last animation has ended. If that last animation
    // is a loop, it ends with its present round, or with its first one if it has not begun yet. On an empty
    // track the new animation begins at once. If there is no animation of this name, returns null and changes
    // nothing.
    TrackEntry* addAnimation(int track, const std::string& name, bool loop, float delay = 0);
    // Plays the empty animation, which does not change the pose. What the track showed fades out within `mix`
    // seconds.
    void setEmptyAnimation(int track, float mix) { state_.setEmptyAnimation(track, mix); }
    // Calls `setEmptyAnimation` for every track in use.
    void setEmptyAnimations(float mix) { state_.setEmptyAnimations(mix); }
    void clearTrack(int track = 0) { state_.clearTrack(track); }
    void clearTracks() { state_.clearTracks(); }

    const Animation* findAnimation(const std::string& name) const;
    // Returns the names of the skeleton's animations, in the order of the file.
    std::vector<std::string> getAnimationNames() const;
    float getDuration(const std::string& name) const;

    // Sets the function that is called for every event that an animation passes.
    void setEventCallback(engine::Handler<void(const std::string& event)> callback) {
        eventCallback_ = std::move(callback);
    }

    // ---- Pose. While an animation is on a track, every update poses the skeleton anew. Otherwise the pose
    // stays.

    void setToSetupPose();
    void setSlotsToSetupPose();
    // Shows the pictures of this skin; an unknown name changes nothing.
    void setSkin(const std::string& name);

    void update(float seconds) override;
    void onEnter() override;

    // Returns the slots as they are drawn now. The first one is drawn behind all others.
    const std::vector<DrawnSlot>& getDrawnSlots();

    void draw(engine::Renderer* renderer, const engine::Mat4& transform, uint32_t flags) override;

protected:
    // Prepares the node for a new skeleton. Called at the end of every `init` and after every change of the
    // skeleton.
    virtual void initialize();

    virtual const char* getRuntimeVersion() const = 0;

    void updateColor() override { drawnSlotsDirty_ = true; }

private:
    // Returns the animation of this name. If the skeleton has none, logs that and returns null.
    const Animation* findWanted(const std::string& name) const;
    void load(const std::string& skeletonFile, Atlas* atlas, float scale);
    void take(SkeletonData* data, Atlas* atlas);
    void poseByTracks();
    std::vector<engine::Mat4> placeBones() const;
    void drawSlot(DrawnSlot& drawn, const Picture& picture, const std::vector<engine::Mat4>& bones) const;

    std::string dataFile_, atlasFile_;
    engine::RefPtr<Atlas> atlas_;
    engine::RefPtr<SkeletonData> data_;
    const Skin* skin_ = nullptr;  // null: the skin "default"
    Pose pose_;
    AnimationState state_;
    engine::Handler<void(const std::string&)> eventCallback_;

    std::vector<DrawnSlot> drawnSlots_;
    bool drawnSlotsDirty_ = true;
    std::vector<engine::TrianglesCommand> commands_;
};

}  // namespace skeleton
