#pragma once
// A node that shows its children only where another node, the stencil, draws, or only where it does not.

#include "engine/drawing/ClippingGroup.h"
#include "engine/scene/Node.h"

namespace engine {

// With a stencil that draws nothing no child is seen, or all of them when inverted. Without a stencil the
// children are drawn as usual.
class ClippingNode : public Node {
public:
    static ClippingNode* create(Node* stencil = nullptr) { return createObject<ClippingNode>(stencil); }
    using Node::init;
    bool init(Node* stencil);

    // Sets the node that is the stencil. It is drawn with this node's transform, and enters and leaves the
    // scene with it, but is not one of its children.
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
