/*
 * Plays baked animations on a scene node. switchAnimation fetches a model and resetPlayInfo
 * prepares the state of its slots. Updates then move currentFrame_ on, show turns it into a frame
 * index and a fraction, and endRound repeats, finishes or goes from a fade to the next animation.
 * Listeners may start another animation or change the attached nodes while they are told of
 * something, so the state is set before they are called or checked again afterwards. Attached
 * nodes are moved on by the node that carries them.
 */
#include "bake/ZubBakeNode.h"

#include <algorithm>
#include <cmath>

#include "bake/ZubMixAnimationBakeModel.h"
#include "bake/ZubSpineBakeManage.h"
#include "engine/drawing/GLProgramState.h"
#include "engine/drawing/LogOnce.h"
#include "engine/scene/Director.h"

using namespace engine;

ZubBakeNode::ZubBakeNode() {
    Node::setProgramState(GLProgramState::getStock());
}
ZubBakeNode::~ZubBakeNode() = default;

bool ZubBakeNode::init(const std::string& fileKey) {
    fileKey_ = fileKey;
    startAutoDraw();
    return true;
}

// ---- Files

void ZubBakeNode::setBakeDataFile(const std::string& path) {
    bakeDataFile_ = path;
    // Without a slash, rfind returns npos, and adding 1 wraps to 0, so the whole path is the name.
    // The path "res/hero.zb" gives the key "hero" and the folder "res/".
    const size_t nameBegin = path.rfind('/') + 1;
    fileKey_ = path.substr(nameBegin);
    if (fileKey_.ends_with(".zb")) fileKey_.resize(fileKey_.size() - 3);
    if (fileKey_.empty()) {
        selfDraw_ = false;
        return;
    }
    ZubSpineBakeManage::getInstance()->loadAnimationFile(fileKey_, path.substr(0, nameBegin), false);
    // A scene file may name the animation before the bake file. Then the animation can only be shown now.
    if (!model_ && !bakeFrame_.animationName.empty()) setBakeFrame(bakeFrame_);
}

std::vector<std::string> ZubBakeNode::getAnimations() const {
    std::vector<std::string> names;
    ZubSpineBakeManage::getInstance()->fetchAnimations(fileKey_, names);
    return names;
}

float ZubBakeNode::getAnimDuration(const std::string& name) const {
    const auto* const animation = ZubSpineBakeManage::getInstance()->getAnimateByName(fileKey_, name);
    if (!animation) return 0;
    // 45 frames at 15 frames per second last 3 seconds.
    return static_cast<float>(animation->getTotalBakeFrame()) /
           static_cast<float>(animation->getCurrentFrameRate());
}

// ---- Playing

bool ZubBakeNode::switchAnimation(const std::string& name, bool loop) {
    // The listener may release the last reference to this node during the stop.
    const KeepAlive kept(this);
    stopCurrentAnimation();
    // The listener that was told of the stop may have started another animation. That animation must not go
    // on.
    if (!finished_) model_->dropEvents(this);
    // Set before the lookup, so a missing animation leaves the node finished and without a model.
    // The functions that stop, pause and resume test only finished_ before they use model_.
    finished_ = true;
    model_ = ZubSpineBakeManage::getInstance()->getAnimateByName(fileKey_, name);
    if (!model_) {
        if (!fileKey_.empty()) logOnce("Bake file " + fileKey_ + " has no animation " + name);
        return false;
    }
    loop_ = loop;
    finished_ = paused_ = false;
    resetPlayInfo();
    return true;
}

void ZubBakeNode::resetPlayInfo() {
    if (!model_) return;
    needFirstUpdate_ = true;
    // Must come before the call below, because show limits the frame index to this number.
    totalFrames_ = model_->getTotalBakeFrame();
    updateRealCurrentBakeFrame(1);
    if (model_->isMixAnimation()) return;  // a fade keeps the slots of the animation that it comes from

    const auto& slots = model_->getSlotArr();
    // The table is indexed by slot index, and the last key of the map is the highest. Slots 0, 3
    // and 7 need 8 entries.
    playStates_.resize(slots.empty() ? 0 : static_cast<size_t>(slots.rbegin()->first) + 1);
    vertMap_.clear();
    for (const auto& [key, slot] : slots) {
        BKAE_FRAME_PLAY& play = playStates_[static_cast<size_t>(key)];
        slot->initBKAE_FRAME_PLAY(play);
        play.hasAttachNode = attachNodes_.count(slot->getSlotName());
        // Taken before the buffer is added, so it is the index of the buffer that the next line
        // creates.
        play.vertBufferIndex = static_cast<int>(vertMap_.size());
        vertMap_.emplace_back(slot->getLargestVertCount());
    }
}

bool ZubBakeNode::playAnimation(const std::string& name, bool loop, float speed) {
    if (fileKey_.empty()) {
        selfDraw_ = false;
        return false;
    }
    const KeepAlive kept(this);
    if (switchAnimation(name, loop)) {
        startAutoDraw();
        // Speed 1 means 15 frames per second, and 1.5 gives 22 because the fraction is cut off.
        // The rate must be set before handleEvent, which computes the delays from it.
        model_->setCurrentFrameRate(static_cast<int>(speed * 15.0));
        handleEvent(eventCallBack_);
    }
    return true;
}

bool ZubBakeNode::playMixAnimation(const std::string& name, bool loop, float mixTime, Vec2 offset) {
    const bool isMix = model_ && model_->isMixAnimation();
    // A running fade is not interrupted, and the caller learns this from the result.
    if (isMix && !finished_) return false;
    const RefPtr<ZubMixAnimationBakeModel> mix(ZubMixAnimationBakeModel::create());
    // Without an animation to fade from, or when setMixInfo refuses, the new animation starts at
    // once without a fade.
    if (!model_ || isMix ||
        !mix->setMixInfo(frameIndex_, mixTime, getPose(), name, model_->getAimationName(), fileKey_,
                         offset)) {
        playAnimation(name, loop, 1);
        return true;
    }
    // Only the timers are cancelled. The listener does not get ZBN_STOP for the animation that is
    // faded out.
    if (!finished_) model_->dropEvents(this);
    model_ = mix.get();
    totalFrames_ = mix->getTotalBakeFrame();
    // A fade starts at 0, which show turns into index 1 and fraction 0. Starting at 1 would give
    // fraction 1.
    updateRealCurrentBakeFrame(0);
    loop_ = loop;
    finished_ = false;
    return true;
}

void ZubBakeNode::setBakeFrame(const ZubBakeNodeFrame& frame) {
    bakeFrame_ = frame;
    if (frame.animationName.empty()) {
        selfDraw_ = false;
        return;
    }
    const KeepAlive kept(this);
    if (!switchAnimation(frame.animationName, frame.loop)) return;
    // The node now shows a chosen moment, so scheduled updates must not move it on.
    stopAutoDraw();
    selfDraw_ = true;
    // The time is added to frame 1, where switchAnimation has left the animation. At 30 frames per
    // second, 0.5 seconds lead to frame 16.
    updateSelfFunc(frame.time, true);
    needFirstUpdate_ = false;
}

bool ZubBakeNode::stopCurrentAnimation() {
    if (finished_) return false;
    // The state is complete before the listener is told, because the listener may start an
    // animation whose state must not be overwritten here.
    finished_ = true;
    paused_ = false;
    model_->dropEvents(this);
    notify(ZBN_STOP);
    return true;
}

bool ZubBakeNode::pauseCurrentAnimation() {
    if (finished_) return false;
    paused_ = true;
    notify(ZBN_PAUSE);
    return true;
}

bool ZubBakeNode::resumeCurrentAnimation() {
    if (finished_) return false;
    paused_ = false;
    notify(ZBN_RESUME);
    return true;
}

void ZubBakeNode::notify(ZBN_STATE state) {
    const std::string name = model_->getAimationName();
    // During drawing, the listener is called later through the scheduler. The name is copied
    // because model_ may have changed by then, and the weak pointer allows for the node being
    // gone.
    if (!isDrawing_) return listener_(name, state);
    Director::getInstance()->getScheduler()->runOnMainThread([node = WeakPtr(this), name, state] {
        if (node) node->listener_(name, state);
    });
}

void ZubBakeNode::handleEvent(const Handler<void(const std::string&)>& callback) {
    if (model_) model_->handleEventByFrame(this, callback);
}

// ---- Moving the animation on

void ZubBakeNode::startAutoDraw() {
    selfDraw_ = true;
    // Updates end when the node is removed from its parent.
    if (!isScheduled(&ZubBakeNode::update)) schedule(&ZubBakeNode::update);
    scheduledUpdate_ = true;
}

void ZubBakeNode::stopAutoDraw() {
    if (scheduledUpdate_) unschedule(&ZubBakeNode::update);
    scheduledUpdate_ = false;
}

void ZubBakeNode::update(float seconds) {
    Node::update(seconds);
    if (selfDraw_) updateSelfFunc(seconds, false);
}

void ZubBakeNode::updateSelfFunc(float seconds, bool force) {
    if (!model_) return;
    const KeepAlive kept(this);
    // Listeners of attached nodes may add or remove entries of the map. The flag ends the loop
    // then, since its iterator may no longer be valid. The nodes not yet reached are skipped in
    // this update.
    attachChanged_ = false;
    for (const auto& [slotName, node] : attachNodes_) {
        if (node) node->updateSelfFunc(seconds, force);
        if (attachChanged_) break;
    }
    // Tested only after the loop, so attached nodes move on even while this node is paused or
    // finished. The model is tested again because a listener may have replaced it.
    if (!model_ || finished_ || paused_) return;

    updateRealCurrentBakeFrame(currentFrame_ + static_cast<float>(model_->getCurrentFrameRate()) * seconds);
    // With 45 frames, the round ends at 45 if getLastDrawOverTime returns 1, and at 46 if it
    // returns 2.
    if (currentFrame_ >= totalFrames_ - 1 + double{model_->getLastDrawOverTime()}) endRound(force);
}

void ZubBakeNode::updateRealCurrentBakeFrame(float frame) {
    currentFrame_ = frame;
    show(frame);
}

// Shows the pose at this frame or between two frames. Beyond the last frame, the pose of the last frame
// stays.
void ZubBakeNode::show(float frame) {
    if (std::isnan(frame)) frame = 1;  // damaged scene files may ask for any moment
    // Frame 2.25 gives index 3 and fraction 0.25, a quarter of the way from frame 2 to frame 3.
    // The value is limited before the cast, because a float outside the range of int must not be
    // converted. An animation without frames counts as having one, which keeps the limits in
    // order.
    frameIndex_ =
        static_cast<int>(std::clamp(std::ceil(frame), 1.0f, static_cast<float>(std::max(totalFrames_, 1))));
    frameFraction_ = std::min(frame - static_cast<float>(frameIndex_ - 1), 1.0f);
}

void ZubBakeNode::endRound(bool force) {
    // Comes first because loop_ already belongs to the animation that follows the fade.
    if (model_->isMixAnimation()) {
        endMix();
    } else if (loop_ && force) {
        // Only the pose wraps here, and currentFrame_ keeps the moment asked for. With 45 frames,
        // moment 50 shows frame 5.
        show(std::fmod(currentFrame_, static_cast<float>(std::max(totalFrames_, 1))));
    } else if (loop_) {
        // The fraction is carried over to keep the motion even, so 45.25 becomes 1.25.
        updateRealCurrentBakeFrame(1 + currentFrame_ - std::trunc(currentFrame_));
    } else {
        finished_ = true;
        show(static_cast<float>(totalFrames_));
        // Comes last, since the listener may start another animation.
        notify(ZBN_FINISH);
    }
}

void ZubBakeNode::endMix() {
    // Keeps the fade alive while the listener runs, for the comparison and for getNextAnimation.
    const RefPtr<ZubAnimationBakeModel> mix = model_;
    notify(ZBN_MIX_END);
    if (model_ != mix) return;  // the listener has started another animation
    model_ = static_cast<ZubMixAnimationBakeModel*>(mix.get())->getNextAnimation();
    finished_ = paused_ = false;
    resetPlayInfo();
}

// ---- Attached nodes

void ZubBakeNode::addAttachNodeBeforeSlot(const std::string& slotName, ZubBakeNode* node) {
    WeakPtr<ZubBakeNode>& attached = attachNodes_[slotName];
    // A living node keeps its place, while the entry of a node that is gone is filled again.
    if (attached) return;
    attached = node;
    node->selfDraw_ = false;
    attachChanged_ = true;
}

void ZubBakeNode::removeAttachNode(const std::string& slotName) {
    const auto found = attachNodes_.find(slotName);
    if (found == attachNodes_.end()) return;
    if (found->second) found->second->selfDraw_ = true;
    // The name may refer to the key inside this entry, as in removeAllAttachNode, so it must not
    // be used after this line.
    attachNodes_.erase(found);
    attachChanged_ = true;
}

void ZubBakeNode::removeAllAttachNode() {
    while (!attachNodes_.empty()) removeAttachNode(attachNodes_.begin()->first);
}

void ZubBakeNode::addFatherNodeBindMove(const std::string& boneName, ZubBakeNode* father) {
    if (!father || boneName.empty()) return;
    fatherNode_ = father;
    fatherBoneName_ = boneName;
}

void ZubBakeNode::removeFatherNode() {
    fatherNode_ = nullptr;
    fatherBoneName_.clear();
}

// frameIndex_ counts from 1 but the points count from 0, so index 3 lies between points 1 and 2. A
// fraction of 0.25 gives point 1 plus a quarter of the distance. The first frame has no point
// before it and returns point 0 directly.
template <class Lookup>
Vec2 ZubBakeNode::getPointNow(const Lookup& getPoint) const {
    if (!model_) return {};
    if (frameIndex_ <= 1) return getPoint(0);
    const Vec2 from = getPoint(frameIndex_ - 2);
    return from + (getPoint(frameIndex_ - 1) - from) * frameFraction_;
}

Vec2 ZubBakeNode::getFatherBoneOffset(const std::string& boneName) const {
    return getPointNow([&](int frame) { return model_->getABakeModePoint(boneName, frame); });
}

Vec2 ZubBakeNode::getFatherBoneOffsetByIndex(int index) const {
    return getPointNow([&](int frame) { return model_->getABakeModePoint(index, frame); });
}

// The index is a position among the sorted names of the present model, so it must be fetched again
// after a change of animation.
int ZubBakeNode::getFatherBoneOffsetIndex(const std::string& boneName) const {
    return model_ ? model_->getBoneAttachsSearchIndex(boneName) : -1;
}
