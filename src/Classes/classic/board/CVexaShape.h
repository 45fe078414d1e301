#pragma once
// One dealt shape of the classic board.

#include <functional>
#include <vector>

#include "Classes/board/EraseLines.h"
#include "Classes/board/TrayShape.h"
#include "engine/base/WeakPtr.h"
#include "engine/drawing/Sprite.h"
#include "ui/core/QCoreLayer.h"

class CVexaBoard;

class CVexaShape : public TrayShape {
public:
    // The pattern record names the shape; see DealerBoard::getPattern. The glow layer lights up its slot.
    CVexaShape(CVexaBoard* board, const std::vector<int>& pattern, engine::Vec2 slotPosition, float dragScale,
               QCoreLayer* glowLayer, int slot);

    const std::vector<int>& getPattern() const { return pattern; }
    int getShapeColor() const { return color; }

    void setShapeStatus(eShapeStatus newStatus, bool animated) override;
    void takeSlot(int newSlot, engine::Vec2 slotPosition);
    void runEntrance(engine::Action* entrance);
    void finishEntrance() override;

    void setCanPut(bool fits) override;

    // In the hand: cells that would clear a line stand out.
    void updateShapeColorCanPut(const FullLines& lines, engine::Vec2 cell);
    void updateShapeColorNormal() override;
    void updateTilesCanPut(bool fits);
    void updateColorCustom();  // after a change of colours

private:
    using SpriteVisitor = std::function<void(engine::Sprite* sprite, engine::Vec2 cell)>;

    void createPattern(const std::vector<int>& record);
    void createTiles();
    void createATile(engine::Vec2 cell, int tileColor);
    engine::Sprite* createSmallBlock(engine::Vec2 cell, int tileColor) const;
    engine::Node* createShapeBatchNode(const SpriteVisitor& visitor);
    engine::Node* createTilesShadowBatchNode(const SpriteVisitor& visitor);
    void paint(engine::Sprite* sprite, const std::string& colorName) const;
    void showCircle(bool visible) override;

    CVexaBoard* board;
    std::vector<int> pattern;
    int color = 1;

    // Children, one for each cell and in its order.
    std::vector<engine::Sprite*> tiles, ghostSprites, shadowSprites;
    float dragScale = 1;
    engine::WeakPtr<QCoreLayer> glowLayer;
};
