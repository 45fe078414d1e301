#pragma once

#include "engine/drawing/ClippingGroup.h"
#include "engine/scene/Node.h"

namespace engine {

// Shows its children only where another node, the stencil, draws something or, when inverted, only where it
// draws nothing. Without a stencil the children are drawn as usual.
class ClippingNode : public Node {
public:
    static ClippingNode* create(Node* stencil = nullptr) { return createObject<ClippingNode>(stencil); }
    using Node::init;
    bool init(Node* stencil);

    // Sets the node that serves as the stencil. The stencil does not become a child, but it is drawn with
    // this node's transform and enters and leaves the scene together with this node.
    void setStencil(Node* stencil);
    Node* getStencil() const { return stencil_; }

    void setInverted(bool inverted) { clip_.setInverted(inverted); }
    bool isInverted() const { return clip_.isInverted(); }

    void onEnter() override;
    void onExit() override;
    void cleanup() override;
    void visit(Renderer* renderer, const Mat4& parentTransform, uint32_t parentFlags) override;

private:
    RefPtr<Node> stencil_;
    ClippingGroup clip_;
};

}  // namespace engine
