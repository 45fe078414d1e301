#pragma once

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

// The base of components that work on their owner, with small operations on it and on the nodes around it. An
// operation that does not fit the owner's class does nothing.
class NodeOperations : public engine::Component {
public:
    using Nodes = std::set<engine::Node*>;

    // ---- The owner and every node below it.

    void setCascade(bool cascade);  // sets whether children take over their parent's opacity
    void setOpacity(int opacity);   // sets the opacity, of which only the low 8 bits count
    void setGlobalZOrder(int z);
    // Pauses the node that this component belongs to, and all nodes below it that are not in `except`. Nodes
    // below an exception are paused, too.
    void pauseTree(const Nodes& except);
    void resumeTree(const Nodes& except);

    // ---- Every node below the owner.

    void modifyRGBRecurvely(bool modify);
    void setParticleRecurvely(engine::ParticleEmitter::Mode mode,
                              engine::ParticleEmitter::PositionType positionType);

    // ---- Direct children. Those of the class DrawNode keep their place and scale.

    void visualChild(bool visible);
    void unifyChildrenPosY(bool unused = true);
    void unifyChildrenScale(float scale, bool unused = true);

    // ---- The owner's own look.

    void setMaxWidthByScale(int width);  // shrinks the owner to this width if it is wider
    void setEnable(bool enabled);        // enables or disables a control button
    void resetProgrameState();           // gives a sprite the default shader program again

    // Sets the text of a label, or of a control button in all its states. With `resize` the owner becomes 1.2
    // times as large as its text.
    void setTitle(const std::string& text, bool resize);
    void setFontSize(float size);
    // Gives a control button the picture of this name. Does nothing when there is no such picture.
    void setPic(const std::string& name);

    // Returns the picture of this name: a cached sprite frame, or else an image file. Null when there is
    // neither.
    static engine::SpriteFrame* getSpriteFrameU(const std::string& name);

    // ---- Places.

    static engine::Vec2 posInVisibleSize(float xPercent, float yPercent);
    // Returns the point at these percentages of the owner's size, in the owner's space.
    engine::Vec2 getPosByPercent(float xPercent, float yPercent) const;
    // Returns the middle of the screen, in the owner's space.
    engine::Vec2 getWorldCenter() const;

    // Returns whether a touch, or a point of the world, lies in the owner's bounding box.
    bool _isTouchInside(const engine::Touch* touch) const;
    bool _isTouchInside(engine::Vec2 worldPoint) const { return _isPointInNode(worldPoint); }
    bool _isPointInNode(engine::Vec2 worldPoint) const;

    // ---- Relatives.

    Nodes getParents() const;                            // all nodes above the owner
    std::vector<engine::Node*> getParentsArray() const;  // all nodes above the owner, nearest first
    Nodes getChilds() const;                             // direct children of all nodes above the owner
    bool _hasVisibleParents() const;
    bool isAncestor(const engine::Node* node) const;  // whether `node` is this component's node or above it

    // ---- Values that other code stores with the owner, by name.

    void setValue(const std::string& key, const std::string& value) { values[key] = value; }
    std::string getValue(const std::string& key, const std::string& fallback = {}) const;
    void setPtr(const std::string& key, void* pointer) { pointers[key] = pointer; }

    // Returns how many seconds an animation of the owner takes, 0 for an unknown one. If the owner is a
    // skeleton, it also begins to play the animation.
    float getAniTime(const std::string& name) const;

protected:
    // Divides the owner's width into equal slots, one for each number in `slots`. Puts the children into the
    // middle of those slots whose number is above 0, in order.
    void spreadOverSlots(const std::vector<engine::Node*>& children, const std::vector<int>& slots);

private:
    std::unordered_map<std::string, std::string> values;
    std::unordered_map<std::string, void*> pointers;
};
