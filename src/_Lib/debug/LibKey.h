#pragma once
// Keys that move the scene and the clock, and show the nodes under a finger.

#include <set>
#include <string>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Handler.h"
#include "engine/base/Ref.h"
#include "engine/base/Vec2.h"
#include "engine/events/KeyCode.h"
#include "engine/events/Listeners.h"
#include "engine/scene/Node.h"
#include "ui/compo/TouchListeners.h"

namespace engine {
class Scene;
}

namespace libdebug {

// Alt and S with = and - zoom the target, with the arrows move it; Alt and T with = and - change the speed of
// the clock. While Alt is held a touch picks the innermost node under it, and Shift the next one further out:
// it is outlined, shown with all around it, and becomes the target. Otherwise that is the scene.
class LibKey {
public:
    static LibKey* getInstance();

    void setEnable(bool enable);  // for good
    bool isEnable() const { return enabled_; }

    // ---- Bindings: the callback hears whether the keys are down. The held keys are the only ones that may
    // be down when the last key is pressed. `press` calls in every frame until one of them is let go.
    using Keys = std::set<engine::KeyCode>;
    using Callback = engine::Handler<void(bool down)>;
    void click(const Keys& hold, const Keys& trigger, const Callback& callback);
    void press(const Keys& hold, const Keys& trigger, const Callback& callback);
    void update(float seconds);

    // ---- Picking.
    void onChangeNodeToDraw();
    void restoreAllState();  // nodes are as visible as before
    void cleanAllState();    // and carry no notes and outlines

    // ---- Looking at the tree.
    static engine::Scene* getVisualScene();  // the one about to be shown, or the one that is; may be null
    static size_t getDepth(const engine::Node* node) { return getNodePath(node).size() - 1; }
    static std::vector<engine::Node*> getNodePath(const engine::Node* node);  // from the node up
    static void enumerateNodePath(engine::Node* node, const std::function<bool(engine::Node*)>& test);
    static constexpr auto& isTouchInNode = compo::isInBoundingBox;

    // Runs the test on all nodes below, the deepest first, until one passes.
    static void getLeaf(const engine::Node* root, const std::function<bool(engine::Node*, int depth)>& test);

    // The nodes that show the outline; none for a sprite that a batch draws.
    static std::vector<engine::Node*> drawNodeBox(engine::Node* node, engine::ColorF color,
                                                  const std::string& name);
    static engine::ColorF genOneColor4F() { return engine::ColorF::red; }

private:
    struct EventInfo {
        Keys hold, trigger;
        Callback click, press;
        bool active = false;
    };

    void init();
    void listenKeyBoard();
    void keyDown(engine::KeyCode key);
    void keyUp(engine::KeyCode key);
    void setPicking(bool picking);
    bool pick(engine::Node* node);
    void setTarget(engine::Node* node);

    bool enabled_ = false;
    std::vector<EventInfo> bindings_;
    Keys held_;

    engine::RefPtr<engine::Node> target_;
    engine::Vec2 targetPosition_;
    float targetScale_ = 1;
    float timeScale_ = 1;

    engine::RefPtr<engine::TouchListener> touchListener_;
    bool picking_ = false;
    bool touched_ = false;  // since Alt went down
    engine::Vec2 touchPoint_;
    std::set<const engine::Node*> picked_;  // since the last touch, with their outlines
};

}  // namespace libdebug
