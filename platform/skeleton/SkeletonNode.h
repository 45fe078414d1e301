#pragma once
// A node that shows a skeleton and plays its animations: what the classes of both generations share.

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
    int index;  // in the skeleton's data
    engine::Texture* texture = nullptr;
    engine::BlendFunc blend;
    std::vector<engine::Vertex> vertices;  // none when the slot shows nothing
    std::vector<uint16_t> indices;
};

// Without a skeleton, also after an unreadable file, it lives, draws nothing and answers with none or 0.
class SkeletonNode : public engine::Node {
public:
    SkeletonNode();
    ~SkeletonNode() override;

    bool init() override;
    bool init(const std::string& skeletonFile, const std::string& atlasFile, float scale = 1);
    bool init(const std::string& skeletonFile, Atlas* atlas, float scale = 1);
    bool init(SkeletonData* data);

    // In either order: the skeleton is built once both are set, and again at every later change.
    void setDataFile(const std::string& name);
    void setAtlasFile(const std::string& name);
    void changeSkeleton(const std::string& skeletonFile, const std::string& atlasFile, float scale);

    SkeletonData* getData() const { return data_; }
    Atlas* getAtlas() const { return atlas_; }  // null when the skeleton was given as data

    // ---- Animations. A new one replaces what the track plays; null for an unknown name, which changes
    // nothing. One that does not loop holds its last pose.
    TrackEntry* setAnimation(int track, const std::string& name, bool loop);
    TrackEntry* addAnimation(int track, const std::string& name, bool loop, float delay = 0);
    // The empty animation adds nothing; what the track showed fades away over the mix time.
    void setEmptyAnimation(int track, float mix) { state_.setEmptyAnimation(track, mix); }
    void setEmptyAnimations(float mix) { state_.setEmptyAnimations(mix); }  // on every track in use
    void clearTrack(int track = 0) { state_.clearTrack(track); }
    void clearTracks() { state_.clearTracks(); }

    const Animation* findAnimation(const std::string& name) const;
    std::vector<std::string> getAnimationNames() const;  // in the data's order
    float getDuration(const std::string& name) const;

    // Called for every event that an animation passes.
    void setEventCallback(engine::Handler<void(const std::string& event)> callback) {
        eventCallback_ = std::move(callback);
    }

    // ---- Pose. With something on a track every update builds it anew from the setup pose; else it stays.
    void setToSetupPose();
    void setSlotsToSetupPose();
    void setSkin(const std::string& name);  // an unknown one changes nothing

    void update(float seconds) override;
    void onEnter() override;

    // In the present drawing order.
    const std::vector<DrawnSlot>& getDrawnSlots();

    void draw(engine::Renderer* renderer, const engine::Mat4& transform, uint32_t flags) override;

protected:
    // Ends every `init` and every change of the skeleton.
    virtual void initialize();

    virtual const char* getRuntimeVersion() const = 0;

    void updateColor() override { drawnSlotsDirty_ = true; }

private:
    const Animation* findWanted(const std::string& name) const;  // a missing one is told in the log
    void load(const std::string& skeletonFile, Atlas* atlas, float scale);
    void take(SkeletonData* data, Atlas* atlas);
    void poseByTracks();
    std::vector<engine::Mat4> placeBones() const;
    void drawSlot(DrawnSlot& drawn, const Picture& picture, const std::vector<engine::Mat4>& bones) const;

    std::string dataFile_, atlasFile_;
    engine::RefPtr<Atlas> atlas_;
    engine::RefPtr<SkeletonData> data_;
    const Skin* skin_ = nullptr;  // null: the default one
    Pose pose_;
    AnimationState state_;
    engine::Handler<void(const std::string&)> eventCallback_;

    std::vector<DrawnSlot> drawnSlots_;
    bool drawnSlotsDirty_ = true;
    std::vector<engine::TrianglesCommand> commands_;
};

}  // namespace skeleton
