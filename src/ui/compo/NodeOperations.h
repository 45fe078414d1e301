#pragma once
// Small operations on a component's owner and on the nodes around it.

#include <set>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/particles/ParticleEmitter.h"
#include "engine/scene/Component.h"
#include "engine/scene/Node.h"

namespace engine {
class SpriteFrame;
class Touch;
}  // namespace engine

// For components that are on a node. What their owner is not fit for does nothing.
class NodeOperations : public engine::Component {
public:
    using Nodes = std::set<engine::Node*>;

    // ---- The owner and every node below it.
    void setCascade(bool cascade);  // of the opacity
    void setOpacity(int opacity);   // the low 8 bits count
    void setGlobalZOrder(int z);
    void pauseTree(const Nodes& except);  // the owner and what is below an exception are paused all the same
    void resumeTree(const Nodes& except);

    // ---- Every node below the owner.
    void modifyRGBRecurvely(bool modify);
    void setParticleRecurvely(engine::ParticleEmitter::Mode mode,
                              engine::ParticleEmitter::PositionType positionType);

    // ---- Direct children. Drawing nodes keep place and scale.
    void visualChild(bool visible);
    void unifyChildrenPosY(bool unused = true);
    void unifyChildrenScale(float scale, bool unused = true);

    // ---- The owner's own look.
    void setMaxWidthByScale(int width);  // never takes back an earlier scale
    void setEnable(bool enabled);        // a control button
    void resetProgrameState();           // a sprite draws with the default program again

    // A label, or a control button in all its states. On resizing the owner grows to 1.2 times its text.
    void setTitle(const std::string& text, bool resize);
    void setFontSize(float size);
    void setPic(const std::string& name);  // a missing picture changes nothing

    // From the frames in the cache or an image file; null when there is neither.
    static engine::SpriteFrame* getSpriteFrameU(const std::string& name);

    // ---- Places.
    static engine::Vec2 posInVisibleSize(float xPercent, float yPercent);
    engine::Vec2 getPosByPercent(float xPercent, float yPercent) const;  // in the owner's space
    engine::Vec2 getWorldCenter() const;  // of the screen, in the owner's space

    // Whether a place in the world lies in the owner's bounding box.
    bool _isTouchInside(const engine::Touch* touch) const;
    bool _isTouchInside(engine::Vec2 worldPoint) const { return _isPointInNode(worldPoint); }
    bool _isPointInNode(engine::Vec2 worldPoint) const;

    // ---- Relatives.
    Nodes getParents() const;                            // up to the root
    std::vector<engine::Node*> getParentsArray() const;  // nearest first
    Nodes getChilds() const;                             // the direct children of all of these
    bool _hasVisibleParents() const;
    bool isAncestor(const engine::Node* node) const;  // the owner counts as its own ancestor

    // ---- Values by name, for whoever wants to leave something with the node.
    void setValue(const std::string& key, const std::string& value) { values[key] = value; }
    std::string getValue(const std::string& key, const std::string& fallback = {}) const;
    void setPtr(const std::string& key, void* pointer) { pointers[key] = pointer; }

    // Seconds of a skeleton's animation, which starts to play, or of a scene file's timeline. 0: unknown.
    float getAniTime(const std::string& name) const;

protected:
    // Gives the children, in their order, the middles of the positive slots of a row as wide as the owner.
    void spreadOverSlots(const std::vector<engine::Node*>& children, const std::vector<int>& slots);

private:
    std::unordered_map<std::string, std::string> values;
    std::unordered_map<std::string, void*> pointers;
};
