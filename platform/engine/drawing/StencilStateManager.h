#pragma once
// The steps by which a node clips what is drawn inside it.

namespace engine {

// Every nesting level takes one of the 8 stencil bits. The three steps run as custom commands of one group,
// with the drawing of the stencil between the first two and that of the children between the last two. What
// counts is where triangles of the stencil fall, not their colour.
class StencilStateManager {
public:
    virtual ~StencilStateManager() = default;

    // On: what lies outside the stencil shows.
    void setInverted(bool inverted) { inverted_ = inverted; }
    bool isInverted() const { return inverted_; }

    void beforeVisit();
    void afterDrawStencil();
    void afterVisit();

    // What is tested and written at this moment. A pass into another target starts with a fresh one.
    struct State {
        int level = 0;
        unsigned test = 0;   // bits that must be 1
        unsigned write = 0;  // bits that drawing sets to `value`, without drawing any colour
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
