#pragma once
// Clips what a node draws, by the stencil buffer.

namespace engine {

// The steps run as custom commands: `beforeVisit`, then the stencil is drawn, then `afterDrawStencil`, then
// the children are drawn, then `afterVisit`. The stencil counts wherever it has triangles, whatever their
// colour. Clips inside one another take one of the 8 stencil bits each.
class StencilStateManager {
public:
    virtual ~StencilStateManager() = default;

    // On: shows what lies outside the stencil, not what lies inside.
    void setInverted(bool inverted) { inverted_ = inverted; }
    bool isInverted() const { return inverted_; }

    void beforeVisit();
    void afterDrawStencil();
    void afterVisit();

    // The present settings of the stencil buffer. A pass into another target starts with the default ones.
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
