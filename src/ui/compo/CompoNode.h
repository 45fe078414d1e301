#pragma once
// Settings for a node and its tree, callbacks for entering and leaving the scene, touches and touch shields.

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

    // Spreads children over equal slots of the owner's width. A slot of 0 or less stays empty; the first
    // drawing node and all children behind it keep their places.
    void unifyChildrenGapX(const std::vector<int>& slots);

    // From the owner to the other node, or the other way round.
    void syncMember(engine::Node* other, bool fromOwner, const std::set<Member>& members);

    // The owner's skeleton plays it; null for other owners.
    skeleton::TrackEntry* playAni(const std::string& name, int track, bool loop);

    // ---- Callbacks.
    void addFunc(engine::Handler<void()> function) { funcs.push_back(std::move(function)); }
    void triggerAll();

    // Called each time the owner enters or leaves the running scene, beside the callback it had before. One
    // that is removed is called once more, and so is one added again under its name meanwhile.
    void addOnEnterFunc(const std::string& name, engine::Handler<void()> function);
    void removeOnEnterFunc(const std::string& name) { enterHook->pendingRemovals.insert(name); }
    void addOnExitFunc(const std::string& name, engine::Handler<void()> function);
    void removeOnExitFunc(const std::string& name) { exitHook->pendingRemovals.insert(name); }

    // ---- Touches, at the owner's place in the scene. The listeners live as long as the owner.

    // Tells touch down, drag exit, touch up inside and cancel, with a tolerance of 10 points.
    void addTouch(engine::Control::Function callback, bool swallow);
    void addTouchListener(compo::PointCallback began, compo::PointCallback moved, compo::PointCallback ended,
                          bool swallow);

    // The distance is that from the start of the touch, whatever its direction; left and right say which
    // side.
    void addSlideListener(engine::Handler<void()> onTap, compo::SlideCallback onSlideLeft,
                          compo::SlideCallback onSlideRight, engine::Handler<void()> onRelease);

    // Lays a button without a function over the owner, which takes the touches; one a tag, which is its z.
    void addShield(int tag);
    void removeShield(int tag);

private:
    // Shared with the owner's callback, which may outlive the component.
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
