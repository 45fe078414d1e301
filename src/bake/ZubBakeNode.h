#pragma once
// Plays the animations of a bake file.

#include <functional>
#include <map>
#include <string>
#include <unordered_map>
#include <vector>

#include "bake/ZubSlotBakeModel.h"
#include "engine/base/Handler.h"
#include "engine/base/WeakPtr.h"
#include "engine/scene/Node.h"

class ZubAnimationBakeModel;
class ZubMixAnimationBakeModel;

// What scene files and timelines say of a baked animation.
struct ZubBakeNodeFrame {
    std::string animationName;  // empty: the node shows nothing by itself
    float time = 0;             // seconds into the animation
    bool loop = true;
};

enum ZBN_STATE {
    ZBN_FINISH = 1,  // an animation that does not loop has reached its end
    ZBN_STOP,        // or was stopped on its way, perhaps by the next one
    ZBN_PAUSE,
    ZBN_RESUME,
    ZBN_MIX_END,  // a fade is over and its target plays; comes without a name
};

// The pose is a place between two baked frames, which moves on by the animation's frame rate. All nodes with
// one animation share that rate. A node may be driven by itself, by a timeline, or by another node that it
// hangs on.
class ZubBakeNode : public engine::Node {
public:
    // Driven by itself. The key is that of a loaded bake file.
    static ZubBakeNode* create(const std::string& fileKey) {
        return engine::createObject<ZubBakeNode>(fileKey);
    }
    // Shows nothing until it is told to.
    static ZubBakeNode* create() { return engine::createObject<ZubBakeNode>(); }

    ZubBakeNode();
    ~ZubBakeNode() override;
    using Node::init;
    bool init(const std::string& fileKey);

    // ---- Files. Loading changes nothing of what plays.
    void setBakeDataFile(const std::string& path);
    const std::string& getBakeDataFile() const { return bakeDataFile_; }
    void setBakeSpineID(const std::string& id) { bakeSpineID_ = id; }  // for whoever made the node
    const std::string& getBakeSpineID() const { return bakeSpineID_; }
    std::vector<std::string> getAnimations() const;
    float getAnimDuration(const std::string& name) const;  // seconds; 0 for an unknown one

    // ---- Playing. False for an animation that the file does not hold; then the node shows nothing.
    bool switchAnimation(const std::string& name, bool loop);

    // Also moves on by itself and tells the events of the first round. Speed 1 is 15 frames a second. False
    // only without a file.
    bool playAnimation(const std::string& name, bool loop, float speed);

    // Goes over from the present pose in so many seconds, or at once when the two animations do not fit.
    // False while another fade runs.
    bool playMixAnimation(const std::string& name, bool loop, float mixTime, engine::Vec2 offset = {});

    // Shows one moment. From there on only others move the node, as scenes do with theirs.
    void setBakeFrame(const ZubBakeNodeFrame& frame);
    const ZubBakeNodeFrame& getBakeFrame() const { return bakeFrame_; }

    // False when nothing runs.
    bool stopCurrentAnimation();
    bool pauseCurrentAnimation();
    bool resumeCurrentAnimation();
    bool IscurrentAnimationFinished() const { return finished_; }
    bool currentAnimationIsPaused() const { return paused_; }
    void updateLoop(bool loop) { loop_ = loop; }

    // The listener may change or drop the node.
    void setZBNListener(engine::Handler<void(const std::string& animation, ZBN_STATE)> listener) {
        listener_ = std::move(listener);
    }
    void setEventCallBack(engine::Handler<void(const std::string& event)> callback) {
        eventCallBack_ = std::move(callback);
    }
    // Tells the events of one round from now on to somebody else.
    void handleEvent(const engine::Handler<void(const std::string& event)>& callback);

    // ---- Moving on.
    void startAutoDraw();
    void stopAutoDraw();
    void _startSelfDraw() { selfDraw_ = true; }
    void _stopSelfDraw() { selfDraw_ = false; }
    void update(float seconds) override;

    // With `force` a looping animation keeps its whole time, so that any moment can be shown.
    void updateSelfFunc(float seconds, bool force);

    // From the first frame on.
    void resetPlayInfo();

    // The place, where 1 is the first frame.
    void updateRealCurrentBakeFrame(float frame);
    float getRealCurrentBakeFrame() const { return currentFrame_; }

    // ---- Look.
    // In place of the slots' own textures; may be null.
    void setTexture(engine::Texture* texture);
    engine::Texture* getTexture() const { return texture_; }
    void changeSlotTex(const std::string& slotName, const ZubSkinInfo& skin);
    static inline bool updateCalUV = false;  // every node writes all of its vertices in every frame
    void setFlipX(bool flip) { flipX_ = flip; }
    bool isFlipX() const { return flipX_; }

    // Textures that must not go while the node lives.
    void addBigTexMap(const std::string& name, engine::Texture* texture);
    void removeBigTexMap(const std::string& name);

    void draw(engine::Renderer* renderer, const engine::Mat4& transform, uint32_t flags) override;
    void drawSelfFunc(engine::Renderer* renderer, const engine::Mat4& transform, uint32_t flags);
    bool animationIsInscreen() const { return model_; }
    engine::Vec2 getSpeechPos() const { return speechPos_; }  // offset of the speech bubble when last drawn

    // Moves `a` as far towards `b` as the pose is on its way to the next frame.
    void mergeTwoVert(engine::Vertex* a, const engine::Vertex* b, int count, engine::Vec2 offset) const;

    // ---- Other nodes of this kind.
    // Moved on and drawn by this one, from its next animation on. The first node for a slot stays.
    void addAttachNodeBeforeSlot(const std::string& slotName, ZubBakeNode* node);
    void removeAttachNode(const std::string& slotName);
    void removeAllAttachNode();

    // Follows an attach point of another node.
    void addFatherNodeBindMove(const std::string& boneName, ZubBakeNode* father);
    void removeFatherNode();
    void setDisPos(engine::Vec2 offset) { disPos_ = offset; }

    // Where an attach point of this node is now.
    engine::Vec2 getFatherBoneOffset(const std::string& boneName) const;
    engine::Vec2 getFatherBoneOffsetByIndex(int index) const;
    int getFatherBoneOffsetIndex(const std::string& boneName) const;  // -1 for a missing one

private:
    void notify(ZBN_STATE state);
    void show(float frame);
    void endRound(bool force);
    void endMix();

    std::map<int, BKAE_FRAME_PLAY> getPose();
    template <class Lookup>
    engine::Vec2 getPointNow(const Lookup& getPoint) const;
    engine::Vec2 getDrawOffset() const;
    engine::Mat4 getDrawTransform(engine::Mat4 transform) const;

    void drawBake(engine::Renderer* renderer, const engine::Mat4& transform, uint32_t flags);
    void drawMixBake(engine::Renderer* renderer, const engine::Mat4& transform, uint32_t flags);
    void fillSlot(ZubSlotBakeModel& slot, BKAE_FRAME_PLAY& play, engine::Vec2 offset,
                  engine::Vertex* vertices);
    engine::Texture* findTexture(const ZubSlotBakeModel& slot) const;

    // The first picture of an animation moves it by 0 seconds, which may end it. What the renderer has been
    // given by then must not change, so listeners hear of that after the frame.
    static inline bool isDrawing_ = false;

    std::string bakeDataFile_, fileKey_, bakeSpineID_;
    engine::RefPtr<ZubAnimationBakeModel> model_;  // null: nothing is shown
    ZubBakeNodeFrame bakeFrame_;
    engine::Handler<void(const std::string&, ZBN_STATE)> listener_;
    engine::Handler<void(const std::string&)> eventCallBack_;

    bool loop_ = false;
    bool finished_ = true;
    bool paused_ = false;
    bool selfDraw_ = false;
    bool scheduledUpdate_ = false;  // by the node itself
    bool needFirstUpdate_ = true;

    int totalFrames_ = -1;
    float currentFrame_ = -1;
    int frameIndex_ = -1;      // the frame that comes, or is there
    float frameFraction_ = 0;  // the way to it from the one before; 1 on the frame

    std::vector<BKAE_FRAME_PLAY> playStates_;           // by slot index
    std::vector<std::vector<engine::Vertex>> vertMap_;  // a buffer a slot

    bool flipX_ = false;
    engine::RefPtr<engine::Texture> texture_;
    std::unordered_map<std::string, ZubSkinInfo> slotSkins_;
    std::unordered_map<std::string, engine::RefPtr<engine::Texture>> bigTextures_;
    engine::Vec2 speechPos_;

    std::map<std::string, engine::WeakPtr<ZubBakeNode>> attachNodes_;  // by slot
    bool attachChanged_ = false;                                       // while they are moved on
    engine::WeakPtr<ZubBakeNode> fatherNode_;
    std::string fatherBoneName_;
    engine::Vec2 disPos_;
};
