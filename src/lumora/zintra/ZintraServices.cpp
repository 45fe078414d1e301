// Finds and changes nodes, and plays timelines and sounds, for the steps of trees. This is a part of
// ZintraZubManager.

#include "engine/actions/Calls.h"
#include "engine/actions/Sequence.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/SpriteFrameCache.h"
#include "engine/drawing/TextureCache.h"
#include "engine/labels/Label.h"
#include "engine/services/Log.h"
#include "engine/widgets/ProgressTimer.h"
#include "engine_ext/ZubAd.h"
#include "engine_ext/ZubAudio.h"
#include "lumora/reader/LumoraAnim.h"
#include "lumora/timelines/ZUBAnimationManager.h"
#include "lumora/zintra/AnimationWaiters.h"
#include "lumora/zintra/Numbers.h"
#include "lumora/zintra/ZintraZubManager.h"
#include "skeleton/SkeletonAnimation.h"

using namespace engine;

namespace lumora {

// ---- Files and nodes

Node* ZintraZubManager::getNode(const std::string& key) const {
    // Uses find and not operator[], so asking for an unknown key adds no entry. After
    // parseTreeMapAndStartUpdate, the map also holds the root of each nested file under its path.
    const auto found = nodes_.find(key);
    return found == nodes_.end() ? nullptr : found->second.get();
}

// Writes `error` only when the path is unknown. On success it leaves `error` as it was, so an
// error from an earlier call with the same object stays in it.
ZintraZubManager* ZintraZubManager::getZintraZubManagerByPath(const std::string& path,
                                                              ZintraErrorInfo& error) const {
    ZintraZubManager* const manager = getSubManager(path);
    if (!manager) error = {ZintraErrorInfo::Manager, format("找不到这个路径[%s]对应的zub文件", path.c_str())};
    return manager;
}

// Returns null in two cases that the caller cannot tell apart: no nested file has this path, or
// that file has no timeline player. No error is reported for either.
ZUBAnimationManager* ZintraZubManager::getSubZUBAnimationManager(const std::string& path) const {
    const ZintraZubManager* const manager = getSubManager(path);
    return manager ? manager->getZUBAnimationManager() : nullptr;
}

// Looks up a node and checks its type in one step. dynamic_cast turns a null into a null, so an
// unknown key and a node of another type end in the same error. For example, asking for a Label
// under the key of a Sprite reports that the node was not found.
template <class Item>
Item* ZintraZubManager::findItem(const std::string& key, ZintraErrorInfo& error) const {
    Item* const item = dynamic_cast<Item*>(getNode(key));
    if (!item) {
        error = {ZintraErrorInfo::Manager,
                 format("没找到【%s】中的【%s】节点", zintraId_.c_str(), key.c_str())};
    }
    return item;
}

// Does the same lookup in the manager of a nested file. The nested manager writes the error for a
// missing node, so the message names the nested file's `zintraId_` and not the one of this file.
// Only an unknown path is reported here.
template <class Item>
Item* ZintraZubManager::findItemBelow(const std::string& path, const std::string& key,
                                      ZintraErrorInfo& error) const {
    if (const ZintraZubManager* const below = getSubManager(path)) return below->findItem<Item>(key, error);
    error = {ZintraErrorInfo::Manager, format("[%s] 子zub不存在", path.c_str())};
    return nullptr;
}

// Every entry is already a Node, so here the cast fails only for a null, and the error never means
// a wrong type.
Node* ZintraZubManager::getNodeByKey(const std::string& key, ZintraErrorInfo& error) const {
    return findItem<Node>(key, error);
}

Control* ZintraZubManager::getControlByKey(const std::string& key, ZintraErrorInfo& error) const {
    return findItem<Control>(key, error);
}

spine::SkeletonAnimation* ZintraZubManager::getSpineByKey(const std::string& key,
                                                          ZintraErrorInfo& error) const {
    return findItem<spine::SkeletonAnimation>(key, error);
}

spine4::SkeletonAnimation* ZintraZubManager::getSpine4ByKey(const std::string& key,
                                                            ZintraErrorInfo& error) const {
    return findItem<spine4::SkeletonAnimation>(key, error);
}

// An unknown path gets the message of getZintraZubManagerByPath here, which differs from the one
// that findItemBelow writes for controls and skeletons.
Node* ZintraZubManager::getSubzubNodeByKey(const std::string& path, const std::string& key,
                                           ZintraErrorInfo& error) const {
    const ZintraZubManager* const below = getZintraZubManagerByPath(path, error);
    return below ? below->getNodeByKey(key, error) : nullptr;
}

Control* ZintraZubManager::getSubzubControlByKey(const std::string& path, const std::string& key,
                                                 ZintraErrorInfo& error) const {
    return findItemBelow<Control>(path, key, error);
}

spine::SkeletonAnimation* ZintraZubManager::getSubzubSpineByKey(const std::string& path,
                                                                const std::string& key,
                                                                ZintraErrorInfo& error) const {
    return findItemBelow<spine::SkeletonAnimation>(path, key, error);
}

spine4::SkeletonAnimation* ZintraZubManager::getSubzubSpine4ByKey(const std::string& path,
                                                                  const std::string& key,
                                                                  ZintraErrorInfo& error) const {
    return findItemBelow<spine4::SkeletonAnimation>(path, key, error);
}

// A node's position is given in the space of its parent, so the parent has to convert it; the
// node's own conversion would apply its transform a second time. A missing node and a missing
// parent both return a default Vec2. Only `error` shows that this is not a real place.
Vec2 ZintraZubManager::getPlaceInWorld(const std::string& key, ZintraErrorInfo& error) const {
    const Node* const node = getNodeByKey(key, error);
    if (!node) return {};
    if (node->getParent()) return node->getParent()->convertToWorldSpace(node->getPosition());
    error = {ZintraErrorInfo::Manager, "没有找到父节点无法转化为世界坐标"};
    return {};
}

float ZintraZubManager::getNodeGlobalPostionX(const std::string& key, ZintraErrorInfo& error) const {
    return getPlaceInWorld(key, error).x;
}

float ZintraZubManager::getNodeGlobalPostionY(const std::string& key, ZintraErrorInfo& error) const {
    return getPlaceInWorld(key, error).y;
}

// Returns 0 when the path is unknown. Since 0 is also a valid coordinate, callers have to look at
// `error` to tell the two apart.
float ZintraZubManager::getSubzubNodeGlobalPostionX(const std::string& path, const std::string& key,
                                                    ZintraErrorInfo& error) const {
    const ZintraZubManager* const below = getZintraZubManagerByPath(path, error);
    return below ? below->getNodeGlobalPostionX(key, error) : 0;
}

float ZintraZubManager::getSubzubNodeGlobalPostionY(const std::string& path, const std::string& key,
                                                    ZintraErrorInfo& error) const {
    const ZintraZubManager* const below = getZintraZubManagerByPath(path, error);
    return below ? below->getNodeGlobalPostionY(key, error) : 0;
}

// ---- Timelines

void ZintraZubManager::playTimeLine(const std::string& id, ZintraErrorInfo& /*error*/) {
    // Takes a tag from getAnimIndex for each call, even if there is no player. Code that needs to
    // know the tag can choose its own and call playOneTimeLine directly.
    playOneTimeLine(id, getAnimIndex());
}

void ZintraZubManager::playOneTimeLine(const std::string& id, int tag) {
    // The check covers both uses of the player, since readTimelineId gets it too. A scene file
    // without timelines does nothing here and reports no error.
    if (animationManager_)
        animationManager_->runAnimationsWithTag(readTimelineId(id, animationManager_), tag);
}

void ZintraZubManager::stopTimeLine(ZintraErrorInfo& /*error*/) {
    if (animationManager_) animationManager_->stopAllNodeAction();
}

// The nested manager plays the timeline with its own player and takes the tag from its own
// getAnimIndex. An unknown path sets `error`, but a nested file without a player is passed over
// silently.
void ZintraZubManager::playSubzubTimeLine(const std::string& path, const std::string& id,
                                          ZintraErrorInfo& error) {
    if (auto* const below = getZintraZubManagerByPath(path, error)) below->playTimeLine(id, error);
}

void ZintraZubManager::stopSubzubTimeLine(const std::string& path, ZintraErrorInfo& error) {
    if (auto* const below = getZintraZubManagerByPath(path, error)) below->stopTimeLine(error);
}

// ---- The look of nodes

void ZintraZubManager::showNode(const std::string& key, ZintraErrorInfo& error) {
    if (Node* const node = getNodeByKey(key, error)) node->setVisible(true);
}

void ZintraZubManager::setLabelTitle(const std::string& key, const std::string& text,
                                     ZintraErrorInfo& error) {
    auto* const label = findItem<Label>(key, error);
    if (!label) return;
    // Without this, an action with this tag that still runs on the label would go on after the new
    // text is set.
    label->stopActionByTag(numberRunTag);
    label->setLocalizationString(text);
}

void ZintraZubManager::setSubzubLabelTitle(const std::string& path, const std::string& key,
                                           const std::string& text, ZintraErrorInfo& error) {
    if (auto* const below = getZintraZubManagerByPath(path, error)) below->setLabelTitle(key, text, error);
}

void ZintraZubManager::zubProgressBar(const std::string& key, float percentage, ZintraErrorInfo& error) {
    auto* const timer = findItem<ProgressTimer>(key, error);
    if (!timer) return;
    // Stops a running action with the same tag as in setLabelTitle, so that it does not go on
    // after the percentage is set.
    timer->stopActionByTag(numberRunTag);
    timer->setPercentage(percentage);
}

void ZintraZubManager::subzubProgressBar(const std::string& path, const std::string& key, float percentage,
                                         ZintraErrorInfo& error) {
    if (auto* const below = getZintraZubManagerByPath(path, error))
        below->zubProgressBar(key, percentage, error);
}

void ZintraZubManager::setSpriteImage(const std::string& key, const std::string& file,
                                      ZintraErrorInfo& error) {
    auto* const sprite = findItem<Sprite>(key, error);
    if (!sprite) return;
    // Loads the texture before touching the sprite. If the load fails, the sprite keeps its
    // present picture and only `error` changes.
    if (TextureCache::getInstance()->load(file)) {
        sprite->setTexture(file);
    } else {
        error = {ZintraErrorInfo::Manager, format("[%s] 没有找到这个纹理", file.c_str())};
    }
}

void ZintraZubManager::setSubzubSpriteImage(const std::string& path, const std::string& key,
                                            const std::string& file, ZintraErrorInfo& error) {
    if (auto* const below = getZintraZubManagerByPath(path, error)) below->setSpriteImage(key, file, error);
}

void ZintraZubManager::setSpritePlist(const std::string& key, const std::string& sheet,
                                      const std::string& frame, ZintraErrorInfo& error) {
    auto* const sprite = findItem<Sprite>(key, error);
    if (!sprite) return;
    auto* const cache = SpriteFrameCache::getInstance();
    // Searches this one sheet, and only if the cache has it. It is a lambda because the same
    // search runs again after the sheet has been added.
    const auto find = [&] { return cache->hasSheet(sheet) ? cache->findIn(frame, {sheet}) : nullptr; };
    SpriteFrame* found = find();
    if (!found) {
        // The result of loading is judged by the second search alone. If the sheet was not in the
        // cache, the first search gives null, the sheet is added, and the second search can find
        // the frame. A sheet that is present but lacks the frame also comes through here, so each
        // such call asks for the sheet again.
        cache->addSheet(sheet);
        found = find();
    }
    if (found) {
        sprite->setSpriteFrame(found);
    } else {
        // One message covers both a missing sheet and a missing frame. The sprite keeps its old
        // frame.
        error = {ZintraErrorInfo::Manager,
                 format("[%s] [%s] 没有找到这个纹理", sheet.c_str(), frame.c_str())};
    }
}

void ZintraZubManager::setSubzubSpritePlist(const std::string& path, const std::string& key,
                                            const std::string& sheet, const std::string& frame,
                                            ZintraErrorInfo& error) {
    if (auto* const below = getZintraZubManagerByPath(path, error)) {
        below->setSpritePlist(key, sheet, frame, error);
    }
}

// Plays an animation file on a node, from `start` to `end` in world coordinates, and then calls
// `onEnd`. `node` must not be null, because it is used at once. Without a parent, `error` is set
// and `onEnd` is never called, so a caller that waits for the end has to handle that case itself.
void ZintraZubManager::runAnimFile(Node* node, const std::string& file, Vec2 start, Vec2 end,
                                   std::function<void()> onEnd, ZintraErrorInfo& error) {
    const Node* const parent = node->getParent();
    if (!parent) {
        error = {ZintraErrorInfo::Manager, "播放动画文件的节点，没有父节点，所以他不能播放"};
        return;
    }
    LumoraAnim* const animation = LumoraAnim::createFromAnimFile(file);
    if (!animation) {  // a tree may wait for the end all the same
        // A file that gives no animation sets no error. `onEnd` still goes through the node's
        // actions, as it does after a real animation.
        node->runAction(CallFunc::create(std::move(onEnd)));
        return;
    }
    // Both places must be set before getAction, which takes no arguments. They are converted into
    // the parent's space, where the node's position is measured. If the parent's origin lies at
    // (100, 50) in the world, without scale or rotation, a start of (130, 90) becomes (30, 40).
    // The conversion happens once, so a parent that moves later carries the whole path along.
    animation->startPosition = parent->convertToNodeSpace(start);
    animation->endPosition = parent->convertToNodeSpace(end);
    node->runAction(Sequence::create(animation->getAction(), CallFunc::create(std::move(onEnd))));
}

void ZintraZubManager::nodeSetAnimAction(const std::string& key, const std::string& file, Vec2 start,
                                         Vec2 end, ZintraErrorInfo& error) {
    // Passes an empty `onEnd`, so the calling tree is not told when the animation is over.
    if (Node* const node = getNodeByKey(key, error)) runAnimFile(node, file, start, end, {}, error);
}

// ---- Sounds and ads

void ZintraZubManager::playWiseSound(const std::string& event, const std::string& bank,
                                     ZintraErrorInfo& /*error*/) {
    // Nothing is reported back to the tree; `error` stays unchanged whatever the audio service
    // does.
    zubprotocol::ZubAudio::getInstance()->playAudio(event, bank);
}

// Asks the ad service anew at each call and keeps no answer, so a tree may get a different result
// later.
bool ZintraZubManager::rewardVideoIsLoad(const std::string& placement) const {
    return zubprotocol::ZubAd::getInstance()->hasVideo(placement);
}

}  // namespace lumora
