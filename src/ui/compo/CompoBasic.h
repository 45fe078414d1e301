#pragma once
// The general component: small operations on a node, its animations, and keeping it on the screen.

#include "_Lib/Compo.h"
#include "ui/compo/NodeOperations.h"

class CompoBasic : public Compo<CompoBasic, NodeOperations> {
public:
    static inline const std::string Name = "CompoBasic_";

    // A skeleton's animation, or a timeline of the owner's scene file; track and loop are the skeleton's.
    void playAni(const std::string& name, int track, bool loop);

    // The owner and every node below it.
    void resetProgrameStateTree();
    void setGreyProgrameStateTree();

    // Spreads children over equal slots of the owner's width. A slot of 0 or less stays empty; drawing nodes
    // are passed over.
    void unifyChildrenGapX(const std::vector<int>& slots);

    // How far the owner must move to lie on the screen, and the place of its middle after that, in the
    // parent's space. A size of 0 means the window.
    void getFitScreenOffset(engine::Vec2& offset, engine::Vec2& position, engine::Size screen) const;

    engine::Rect getBoundingBoxInWorld() const;
    engine::Rect getObb() const { return getObb(getBoundingBoxInWorld()); }
    static engine::Rect getObb(const engine::Rect& rect);  // turns negative sides round
    static engine::Vec2 getRectCenter(const engine::Rect& rect) { return {rect.getMidX(), rect.getMidY()}; }

    // Puts any node in the middle of its parent.
    static void centerNode(engine::Node* node, bool anchorMiddle, bool ignoreAnchor);

    void setRefPtr(const std::string& key, engine::Ref* object) { refs[key] = object; }  // not retained

private:
    std::unordered_map<std::string, engine::Ref*> refs;
};
