#pragma once

#include <list>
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

// Shortcuts for developers. They change the target, which is the scene until a node is picked. Alt and S with
// = or - zoom the target, and with an arrow they move it. Alt and T with = or - change the speed of time.
// While Alt is held, a touch picks the innermost node under the finger, and Shift then picks the next node
// further out. The picked node becomes the target and gets an outline. The node and its parents are made
// visible.
class LibKey {
public:
    static LibKey* getInstance();

    void setEnable(bool enable);  // true switches the shortcuts on for good; false does nothing
    bool isEnable() const { return enabled_; }

    // ---- Bindings of keys.

    using Keys = std::set<engine::KeyCode>;
    using Callback = engine::Handler<void(bool down)>;
    // Calls back with true when a `trigger` key is pressed while exactly the `hold` keys are down, and with
    // false when any of these keys is released. Does nothing before `setEnable(true)`.
    void click(const Keys& hold, const Keys& trigger, const Callback& callback);
    // Like `click`, but calls back with true in every frame until one of the keys is released, and then with
    // false.
    void press(const Keys& hold, const Keys& trigger, const Callback& callback);
    void update(float seconds);

    // ---- Picking nodes.

    void onChangeNodeToDraw();  // picks the next node further out under the finger
    // Hides the outlines, and makes every node as visible as it was before it was picked.
    void restoreAllState();
    // Removes the outlines, and the notes of how visible each node was. Call `restoreAllState` first, because
    // it needs these notes.
    void cleanAllState();

    // ---- Looking at the tree of nodes.

    // Returns the scene that is about to be shown, or else the running scene. May return null.
    static engine::Scene* getVisualScene();
    static size_t getDepth(const engine::Node* node) { return getNodePath(node).size() - 1; }
    static std::vector<engine::Node*> getNodePath(const engine::Node* node);  // the node and all its parents
    static void enumerateNodePath(engine::Node* node, const std::function<bool(engine::Node*)>& test);
    static constexpr auto& isTouchInNode = compo::isInBoundingBox;

    // Calls `test` for the nodes below `root`, the deepest first, until `test` returns true.
    static void getLeaf(const engine::Node* root, const std::function<bool(engine::Node*, int depth)>& test);

    // Draws an outline on a node and returns the nodes that show it. A sprite that a batch draws gets no
    // outline.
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
    std::list<EventInfo> bindings_;  // a list: a binding stays in place while its callback adds others
    Keys held_;

    engine::RefPtr<engine::Node> target_;
    engine::Vec2 targetPosition_;
    float targetScale_ = 1;
    float timeScale_ = 1;

    engine::RefPtr<engine::TouchListener> touchListener_;
    bool picking_ = false;
    bool touched_ = false;  // whether there was a touch since Alt was last released
    engine::Vec2 touchPoint_;
    // The nodes that were picked since the last touch, and the nodes that show their outlines.
    std::set<const engine::Node*> picked_;
};

}  // namespace libdebug
