#pragma once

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

// Looks up the sprite frames of one batch scene file (".batchlumora") again after its sheets have been
// merged. The root of the file keeps this object alive.
class ZUBBatchNode : public engine::Ref, public ZUBBatchNodeListener {
public:
    static ZUBBatchNode* create() { return engine::createObject<ZUBBatchNode>(); }
    ZUBBatchNode();
    ~ZUBBatchNode() override;

    // Sets the root of the file, which is not retained. Only the first call has an effect.
    void setRootNode(engine::Node* root, ZUBAnimationManager* manager);

    // Sets the names of pictures that the scene file lists. They are meant for code that merges sheets; the
    // game itself does not read them.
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
