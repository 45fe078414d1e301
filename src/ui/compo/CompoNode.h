#pragma once

#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "_Lib/Compo.h"
#include "engine/widgets/Control.h"
#include "ui/compo/NodeOperations.h"
#include "ui/compo/TouchListeners.h"

namespace skeleton {
class TrackEntry;
}

// Settings for a node and its tree, callbacks for entering and leaving the scene, touches and touch shields.
class CompoNode : public Compo<CompoNode, NodeOperations> {
public:
    static inline const std::string Name = "CompoNode_";

    void onRemove() override;

    enum class Member { Position, ScaleX, ScaleY, GlobalZOrder, LocalZOrder };

    void _setOpacity(int opacity) { setOpacity(opacity); }
    void _setParticleRecurvely(engine::ParticleEmitter::Mode mode,
                               engine::ParticleEmitter::PositionType positionType) {
        setParticleRecurvely(mode, positionType);
    }
    void _unifyTitle(const std::string& text, bool grow) { setTitle(text, grow); }
    void _unifyFontSize(float size) { setFontSize(size); }
    void _unifyPic(const std::string& name) { setPic(name); }

    // Divides the owner's width into equal slots, one for each number in `slots`, and puts a child into each
    // slot whose number is above 0. The first child of the class DrawNode and all children after it keep
    // their places.
    void unifyChildrenGapX(const std::vector<int>& slots);

    // Copies these members from the owner to the other node or, without `fromOwner`, from the other node to
    // the owner.
    void syncMember(engine::Node* other, bool fromOwner, const std::set<Member>& members);

    // Plays an animation of the owner's skeleton. Returns null when the owner is no skeleton.
    skeleton::TrackEntry* playAni(const std::string& name, int track, bool loop);

    // ---- Callbacks.

    void addFunc(engine::Handler<void()> function) { funcs.push_back(std::move(function)); }
    void triggerAll();

    // Calls the function each time the owner enters the running scene. The callback that the owner had before
    // is called, too.
    void addOnEnterFunc(const std::string& name, engine::Handler<void()> function);
    // Removes the function with this name after its next call. If another function is added under the name
    // before that call, the new function is called once and removed.
    void removeOnEnterFunc(const std::string& name) { enterHook->pendingRemovals.insert(name); }
    // Calls the function each time the owner leaves the running scene. The callback that the owner had before
    // is called, too.
    void addOnExitFunc(const std::string& name, engine::Handler<void()> function);
    // Removes the function with this name after its next call. If another function is added under the name
    // before that call, the new function is called once and removed.
    void removeOnExitFunc(const std::string& name) { exitHook->pendingRemovals.insert(name); }

    // ---- Touches. The listeners live as long as the owner. Where nodes overlap, the node in front gets a
    // touch first.

    // Reports touches as a button does: touch down, drag exit, touch up inside and cancel. A finger that
    // moves less than 10 points is not dragging.
    void addTouch(engine::Control::Function callback, bool swallow);
    void addTouchListener(compo::PointCallback began, compo::PointCallback moved, compo::PointCallback ended,
                          bool swallow);

    // Follows a finger that touches the owner. Calls `onSlideLeft` while the finger is left of the place
    // where the touch began, and `onSlideRight` while it is right of it. Both get the whole distance from
    // that place.
    void addSlideListener(engine::Handler<void()> onTap, compo::SlideCallback onSlideLeft,
                          compo::SlideCallback onSlideRight, engine::Handler<void()> onRelease);

    // Covers the owner with a button that takes all touches and does nothing. The owner can have one such
    // button for each tag. The tag is also the button's z.
    void addShield(int tag);
    void removeShield(int tag);

private:
    // The functions for entering, or for leaving, the scene. They are shared with the owner's callback, which
    // may outlive the component.
    struct Hook {
        std::set<std::string> pendingRemovals;
        std::map<std::string, engine::Handler<void()>> functions;
        void run();
    };
    void addTo(const std::shared_ptr<Hook>& hook, const std::string& name, engine::Handler<void()> function,
               engine::Handler<void()> (engine::Node::*get)() const,
               void (engine::Node::*set)(engine::Handler<void()>));

    std::vector<engine::Handler<void()>> funcs;
    std::shared_ptr<Hook> exitHook = std::make_shared<Hook>();
    std::shared_ptr<Hook> enterHook = std::make_shared<Hook>();
};
