#include "lumora/reader/ZUBBatchNode.h"

#include "engine/drawing/Sprite.h"
#include "engine/drawing/SpriteFrameCache.h"
#include "engine/particles/ParticleEmitter.h"
#include "engine/widgets/ProgressTimer.h"
#include "lumora/timelines/ZUBAnimationManager.h"

using namespace engine;

namespace lumora {

ZUBBatchNode::ZUBBatchNode() = default;

ZUBBatchNode::~ZUBBatchNode() {
    ZUBBatchNodeManager::getInstance()->removeListener(fileName_, this);
}

void ZUBBatchNode::setRootNode(Node* root, ZUBAnimationManager* manager) {
    if (root_) return;
    root_ = root;
    manager_ = manager;
    fileName_ = manager->getZUBFileName();
    ZUBBatchNodeManager::getInstance()->addListener(fileName_, this);
}

void ZUBBatchNode::mergeFinish() {
    batchEnd(root_);
    manager_->resetSpriteFrameOfAllChildrenAnimtion();
}

// Renews the sprite frames of a node and of all nodes below it. Nested batch files are left out, because they
// have batch nodes of their own.
void ZUBBatchNode::batchEnd(Node* node) {
    resetNode(node);
    for (Node* child : node->getChildren()) {
        if (!child->getBatchNode()) batchEnd(child);
    }
}

// Looks up the node's sprite frame again. The node keeps its blend function, which a new frame would change.
void ZUBBatchNode::resetNode(Node* node) {
    if (auto* sprite = dynamic_cast<Sprite*>(node)) {
        resetSprite(sprite);
    } else if (auto* timer = dynamic_cast<ProgressTimer*>(node)) {
        if (timer->getSprite() && resetSprite(timer->getSprite())) timer->resetBySpriteFrame();
    } else if (auto* particles = dynamic_cast<ParticleEmitter*>(node)) {
        const BlendFunc blend = particles->getBlendFunc();
        particles->resetTextureByKeyInfo(manager_->getSecondPlists());
        particles->setBlendFunc(blend);
    }
}

// Looks up the sprite's frame again by its name. Returns false if the frame has no name, because
// it was made from a single picture. The sprite then keeps its frame.
bool ZUBBatchNode::resetSprite(Sprite* sprite) {
    const std::string name = sprite->getSpriteFrame() ? sprite->getSpriteFrame()->getName() : "";
    if (name.empty()) return false;
    const BlendFunc blend = sprite->getBlendFunc();
    sprite->setSpriteFrame(SpriteFrameCache::getInstance()->findIn(name, manager_->getSecondPlists()));
    sprite->setBlendFunc(blend);
    return true;
}

}  // namespace lumora
