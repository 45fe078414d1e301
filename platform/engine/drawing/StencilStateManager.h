#pragma once

namespace engine {

// Clips the children of a node by a stencil. The steps run as custom commands: `beforeVisit`, then the
// stencil is drawn, then `afterDrawStencil`, then the children are drawn, then `afterVisit`. The stencil
// counts wherever it has triangles, whatever their colour. Clips that lie inside one another need one stencil
// bit each, and there are 8 bits.
class StencilStateManager {
public:
    virtual ~StencilStateManager() = default;

    // Sets whether the children are shown outside the stencil instead of inside it.
    void setInverted(bool inverted) { inverted_ = inverted; }
    bool isInverted() const { return inverted_; }

    void beforeVisit();
    void afterDrawStencil();
    void afterVisit();

    // The settings of the stencil buffer. Drawing into the window or into a texture starts with the defaults
    // of this struct.
    struct State {
        int level = 0;
        unsigned test = 0;   // bits that must be 1 for a pixel to be drawn
        unsigned write = 0;  // bits that drawing sets to `value`
        bool value = true;
        bool color = true;
    };
    static State getState();
    static void setState(const State& state);

private:
    bool inverted_ = false;
    State before_;
};

}  // namespace engine
