#pragma once

#include <vector>

#include "Classes/board/EraseLines.h"
#include "Classes/board/TrayShape.h"
#include "engine/base/WeakPtr.h"
#include "ui/core/QCoreLayer.h"

class CVexaBoard;

// One dealt shape of the classic board.
class CVexaShape : public TrayShape {
public:
    // `pattern` names the shape: see DealerBoard::getPattern. `dragScale` is the shape's scale in the hand,
    // `glowLayer` the light in its slot.
    CVexaShape(CVexaBoard* board, const std::vector<int>& pattern, engine::Vec2 slotPosition, float dragScale,
               QCoreLayer* glowLayer, int slot);

    const std::vector<int>& getPattern() const { return pattern; }
    int getShapeColor() const { return color; }

    void setShapeStatus(eShapeStatus newStatus, bool animated) override;
    void takeSlot(int newSlot, engine::Vec2 slotPosition);
    void runEntrance(engine::Action* entrance);
    void finishEntrance() override;

    void setCanPut(bool fits) override;

    // Paints the shape in the hand so that its cells on `lines` stand out. `cell` is the board's cell under
    // the top left of the shape's grid.
    void updateShapeColorCanPut(const FullLines& lines, engine::Vec2 cell);
    void updateShapeColorNormal() override;
    void updateTilesCanPut(bool fits);
    void updateColorCustom();  // paints the shape anew after a change of colours

private:
    void createPattern(const std::vector<int>& record);
    void createTiles();
    void createATile(engine::Vec2 cell, int tileColor);
    engine::Sprite* createSmallBlock(engine::Vec2 cell, int tileColor) const;
    engine::Node* createShapeBatchNode(const SpriteVisitor& visitor);
    void paint(engine::Sprite* sprite, const std::string& colorName) const;
    void showCircle(bool visible) override;
    std::string getShadowPicture() const override;

    CVexaBoard* board;
    std::vector<int> pattern;
    int color = 1;
    float dragScale = 1;
    engine::WeakPtr<QCoreLayer> glowLayer;
};
