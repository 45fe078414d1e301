#pragma once

#include "_Lib/Compo.h"
#include "ui/compo/NodeOperations.h"

// The general component: small operations on a node, its animations, and keeping it on the screen.
class CompoBasic : public Compo<CompoBasic, NodeOperations> {
public:
    static inline const std::string Name = "CompoBasic_";

    // Plays an animation of the owner's skeleton, or a timeline of its scene file. `track` and `loop` only
    // matter for skeletons.
    void playAni(const std::string& name, int track, bool loop);

    // Gives the owner and all nodes below it, if they are sprites, the default shader program again.
    void resetProgrameStateTree();
    // Shows the owner and all nodes below it, if they are sprites, in shades of grey.
    void setGreyProgrameStateTree();

    // Divides the owner's width into equal slots, one for each number in `slots`, and puts a child into each
    // slot whose number is above 0. Children of the class DrawNode keep their places.
    void unifyChildrenGapX(const std::vector<int>& slots);

    // Finds out how far the owner must move to lie on the screen (`offset`), and where its middle is then, in
    // the parent's space (`position`). A screen of size 0 means the window.
    void getFitScreenOffset(engine::Vec2& offset, engine::Vec2& position, engine::Size screen) const;

    engine::Rect getBoundingBoxInWorld() const;
    engine::Rect getObb() const { return getObb(getBoundingBoxInWorld()); }
    // Returns a rectangle of the same place and size whose sides are not negative.
    static engine::Rect getObb(const engine::Rect& rect);
    static engine::Vec2 getRectCenter(const engine::Rect& rect) { return {rect.getMidX(), rect.getMidY()}; }

    // Puts any node in the middle of its parent.
    static void centerNode(engine::Node* node, bool anchorMiddle, bool ignoreAnchor);

    // Keeps the pointer under this key, but does not retain the object.
    void setRefPtr(const std::string& key, engine::Ref* object) { refs[key] = object; }

private:
    std::unordered_map<std::string, engine::Ref*> refs;
};
