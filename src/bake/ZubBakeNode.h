#pragma once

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

// One moment of an animation. Scene files and timelines tell the node to show it.
struct ZubBakeNodeFrame {
    std::string animationName;  // if empty, the node is hidden unless it is attached to another node
    float time = 0;             // seconds into the animation
    bool loop = true;
};

enum ZBN_STATE {
    ZBN_FINISH = 1,  // an animation that does not loop has reached its end
    ZBN_STOP,        // an animation was stopped before its end, perhaps because another one starts
    ZBN_PAUSE,
    ZBN_RESUME,
    ZBN_MIX_END,  // a fade is over and the new animation begins; the listener gets an empty name
};

// Plays the animations of a bake file, also with poses between two baked frames. All nodes that play the same
// animation share its frame rate. A node plays by itself, or is moved on by a timeline or by the node that it
// is attached to.
class ZubBakeNode : public engine::Node {
public:
    // Makes a node that plays by itself. `fileKey` is the key of a loaded bake file.
    static ZubBakeNode* create(const std::string& fileKey) {
        return engine::createObject<ZubBakeNode>(fileKey);
    }
    // Makes a node that shows nothing until it gets a bake file and an animation.
    static ZubBakeNode* create() { return engine::createObject<ZubBakeNode>(); }

    ZubBakeNode();
    ~ZubBakeNode() override;
    using Node::init;
    bool init(const std::string& fileKey);

    // ---- Files.

    // Loads a bake file. An animation that is already playing goes on. If there is none, shows the animation
    // that setBakeFrame has named.
    void setBakeDataFile(const std::string& path);
    const std::string& getBakeDataFile() const { return bakeDataFile_; }
    // An id for the users of the node. The node itself never reads it.
    void setBakeSpineID(const std::string& id) { bakeSpineID_ = id; }
    const std::string& getBakeSpineID() const { return bakeSpineID_; }
    std::vector<std::string> getAnimations() const;
    // Returns the length of an animation in seconds, or 0 if there is no such animation.
    float getAnimDuration(const std::string& name) const;

    // ---- Playing.

    // Switches to an animation, at its first frame. A node that plays by itself goes on playing. If the file
    // does not hold the animation, shows nothing and returns false.
    bool switchAnimation(const std::string& name, bool loop);

    // Lets the node play an animation by itself, from the first frame on. The callback of setEventCallBack
    // gets the events of the first round. Speed 1 is 15 frames per second. Returns false only when no bake
    // file is set.
    bool playAnimation(const std::string& name, bool loop, float speed);

    // Fades from the present pose to the animation within `mixTime` seconds, or starts the animation at once
    // when pose and animation do not fit together. Returns false while another fade is running. `offset` is
    // added to the attach points: in full when the fade begins, then less and less.
    bool playMixAnimation(const std::string& name, bool loop, float mixTime, engine::Vec2 offset = {});

    // Shows one moment of an animation. The node then stands still until its scene's timeline, or whoever
    // calls updateSelfFunc, moves it on. But a node from a scene file plays on by itself from this moment if
    // neither playAnimation nor startAutoDraw has been called before.
    void setBakeFrame(const ZubBakeNodeFrame& frame);
    const ZubBakeNodeFrame& getBakeFrame() const { return bakeFrame_; }

    // Stops the animation. Returns false when there is no animation or when it has already ended; so do
    // pauseCurrentAnimation and resumeCurrentAnimation.
    bool stopCurrentAnimation();
    bool pauseCurrentAnimation();
    bool resumeCurrentAnimation();
    bool IscurrentAnimationFinished() const { return finished_; }
    bool currentAnimationIsPaused() const { return paused_; }
    void updateLoop(bool loop) { loop_ = loop; }

    // Sets the function that is called when an animation or a fade ends, and when an animation is paused or
    // resumed. The function may change the node or release it.
    void setZBNListener(engine::Handler<void(const std::string& animation, ZBN_STATE)> listener) {
        listener_ = std::move(listener);
    }
    void setEventCallBack(engine::Handler<void(const std::string& event)> callback) {
        eventCallBack_ = std::move(callback);
    }
    // Call this when a round of the animation begins. In this round `callback` gets the events, instead of
    // the callback of setEventCallBack.
    void handleEvent(const engine::Handler<void(const std::string& event)>& callback);

    // ---- Moving the animation on.

    void startAutoDraw();
    void stopAutoDraw();
    void _startSelfDraw() { selfDraw_ = true; }
    void _stopSelfDraw() { selfDraw_ = false; }
    void update(float seconds) override;

    // Moves the animation on. A loop that reaches its end begins again at its first frame. With `force`,
    // `seconds` may reach into a later round of the loop, so that any moment can be shown.
    void updateSelfFunc(float seconds, bool force);

    // Goes back to the first frame of the present animation, if there is one. An animation that is paused or
    // has ended does not go on by this.
    void resetPlayInfo();

    // Shows this place of the animation: 1 is the first frame, 1.5 is half way to the second.
    void updateRealCurrentBakeFrame(float frame);
    float getRealCurrentBakeFrame() const { return currentFrame_; }

    // ---- Look.

    // Sets the texture for all slots without a skin. With null each slot shows its own texture. Only recorded
    // animations have such textures, animations from files do not.
    void setTexture(engine::Texture* texture);
    engine::Texture* getTexture() const { return texture_; }
    void changeSlotTex(const std::string& slotName, const ZubSkinInfo& skin);
    // When true, all nodes write all data of their vertices anew in every frame.
    static inline bool updateCalUV = false;
    void setFlipX(bool flip) { flipX_ = flip; }
    bool isFlipX() const { return flipX_; }

    // Keeps a texture in memory until removeBigTexMap is called or the node is destroyed.
    void addBigTexMap(const std::string& name, engine::Texture* texture);
    void removeBigTexMap(const std::string& name);

    void draw(engine::Renderer* renderer, const engine::Mat4& transform, uint32_t flags) override;
    void drawSelfFunc(engine::Renderer* renderer, const engine::Mat4& transform, uint32_t flags);
    bool animationIsInscreen() const { return model_; }
    // Returns how far the speech bubble (the slot "slot_duihua") was moved when it was last drawn. It is
    // moved only while this node follows another node.
    engine::Vec2 getSpeechPos() const { return speechPos_; }

    // Mixes the vertices of one frame, `a`, with those of the next frame, `b`, and stores the result in `a`.
    // `frameFraction_` is the share of `b`. Also moves the vertices by `offset`.
    void mergeTwoVert(engine::Vertex* a, const engine::Vertex* b, int count, engine::Vec2 offset) const;

    // ---- Nodes that are attached to this node, and nodes that this node follows.

    // Attaches `node` to a slot, unless the slot has a node already. From now on, this node moves the
    // animation of `node` on. `node` is drawn just before the slot, but only once this node starts its next
    // animation.
    void addAttachNodeBeforeSlot(const std::string& slotName, ZubBakeNode* node);
    void removeAttachNode(const std::string& slotName);
    void removeAllAttachNode();

    // Makes this node follow the attach point `boneName` of another node.
    void addFatherNodeBindMove(const std::string& boneName, ZubBakeNode* father);
    void removeFatherNode();
    void setDisPos(engine::Vec2 offset) { disPos_ = offset; }

    // Returns where an attach point of this node is now.
    engine::Vec2 getFatherBoneOffset(const std::string& boneName) const;
    engine::Vec2 getFatherBoneOffsetByIndex(int index) const;
    int getFatherBoneOffsetIndex(const std::string& boneName) const;  // the attach point's index, or -1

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
    engine::Color4 tint(engine::Color4 own, engine::BlendFunc blend) const;
    engine::Texture* findTexture(const ZubSlotBakeModel& slot, engine::Texture* own) const;
    void drawAttached(const BKAE_FRAME_PLAY& play, engine::Renderer* renderer, const engine::Mat4& transform,
                      uint32_t flags);

    // True while drawSelfFunc updates an animation that it is about to draw for the first time. If the
    // animation ends in this update, listeners are told only after the frame, because they must not change
    // what the renderer has already been given.
    static inline bool isDrawing_ = false;

    std::string bakeDataFile_, fileKey_, bakeSpineID_;
    engine::RefPtr<ZubAnimationBakeModel> model_;  // the animation that is shown, or null
    ZubBakeNodeFrame bakeFrame_;
    engine::Handler<void(const std::string&, ZBN_STATE)> listener_;
    engine::Handler<void(const std::string&)> eventCallBack_;

    bool loop_ = false;
    bool finished_ = true;
    bool paused_ = false;
    bool selfDraw_ = false;
    bool scheduledUpdate_ = false;  // whether stopAutoDraw has to end the calls of `update`
    bool needFirstUpdate_ = true;

    int totalFrames_ = -1;
    float currentFrame_ = -1;
    int frameIndex_ = -1;  // the frame that the pose is on or moves towards
    // How far the pose has moved from the previous frame towards `frameIndex_`, 0 to 1.
    float frameFraction_ = 0;

    std::vector<BKAE_FRAME_PLAY> playStates_;           // what each slot shows, by the slot's index
    std::vector<std::vector<engine::Vertex>> vertMap_;  // the vertices, in one buffer for each slot

    bool flipX_ = false;
    engine::RefPtr<engine::Texture> texture_;
    std::unordered_map<std::string, ZubSkinInfo> slotSkins_;
    std::unordered_map<std::string, engine::RefPtr<engine::Texture>> bigTextures_;
    engine::Vec2 speechPos_;

    std::map<std::string, engine::WeakPtr<ZubBakeNode>> attachNodes_;  // the keys are the names of slots
    // Whether `attachNodes_` has changed since updateSelfFunc last began its loop over these nodes.
    bool attachChanged_ = false;
    engine::WeakPtr<ZubBakeNode> fatherNode_;
    std::string fatherBoneName_;
    engine::Vec2 disPos_;
};
