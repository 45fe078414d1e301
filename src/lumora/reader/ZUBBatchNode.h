#pragma once
// Gives the nodes of a batch scene file their frames anew when its sprite sheets have been merged.

#include <map>
#include <string>
#include <vector>

#include "engine/base/Ref.h"
#include "lumora/reader/ZUBBatchNodeManager.h"

namespace engine {
class Node;
class Sprite;
}  // namespace engine

namespace lumora {

class ZUBAnimationManager;

// Lives in the batch-node slot of the file's root.
class ZUBBatchNode : public engine::Ref, public ZUBBatchNodeListener {
public:
    static ZUBBatchNode* create() { return engine::createObject<ZUBBatchNode>(); }
    ZUBBatchNode();
    ~ZUBBatchNode() override;
    bool init() { return true; }

    // Once. The root is not retained.
    void setRootNode(engine::Node* root, ZUBAnimationManager* manager);

    // What the file says of its pictures, for who merges them.
    void setBatchPlistSpriteNames(std::map<std::string, std::vector<std::string>> names) {
        spriteNames_ = std::move(names);
    }
    const std::map<std::string, std::vector<std::string>>& getBatchPlistSpriteNames() const {
        return spriteNames_;
    }

    void onListener() override { mergeFinish(); }
    void mergeFinish();

private:
    void batchEnd(engine::Node* node);
    void resetNode(engine::Node* node);
    bool resetSprite(engine::Sprite* sprite);

    engine::Node* root_ = nullptr;
    engine::RefPtr<ZUBAnimationManager> manager_;
    std::string fileName_;
    std::map<std::string, std::vector<std::string>> spriteNames_;
};

}  // namespace lumora
