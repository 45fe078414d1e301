// Draws a board's background, and the texts that move over its tiles.

#include "Classes/board/CBoard.h"
#include "engine/actions/Looks.h"
#include "engine/actions/Moves.h"
#include "engine/actions/Sequence.h"
#include "engine/drawing/NineSliceSprite.h"
#include "engine/labels/Label.h"
#include "ui/qj/sprite.h"

using engine::Vec2;

// The background is centred on the map and becomes a child of the game layer. Null is returned
// when the name is empty or no picture can be made. Only a nine-slice picture is stretched: for a
// map 480 pixels wide and a margin of 10 it becomes 500 wide. Any other picture keeps its own
// size, and `margin` has no effect on it.
engine::Node* CBoard::createBoardBk(const std::string& picture, int degrees, bool nineSlice, float margin) {
    if (picture.empty()) return nullptr;
    const int width = map.getMapWidthPx(), height = map.getMapHeightPx();
    engine::Node* background = nullptr;
    if (nineSlice)
        background = engine::NineSliceSprite::createWithFrameName(picture);
    else
        background = qj::sprite::getSpriteU(picture);
    if (!background) return nullptr;
    if (nineSlice) background->setContentSize({width + 2 * margin, height + 2 * margin});
    background->setRotation(static_cast<float>(degrees));
    background->setPosition(map.getMapOffset() +
                            Vec2(static_cast<float>(width / 2), static_cast<float>(height / 2)));
    gameLayer->addChild(background, -10);
    return background;
}

engine::SpriteBatchNode* CBoard::createBkSprites(const std::string& textureFile, const std::string& frame,
                                                 const SpriteVisitor& visitor, int z) {
    // With the same frame for both colours the index has no meaning, so the wrapper drops it.
    // Capturing `visitor` by reference is enough, because createBkSpritesCross calls the wrapper
    // only before it returns.
    return createBkSpritesCross(
        textureFile, {frame, frame},
        [&visitor](engine::Sprite* sprite, Vec2 cell, int) {
            if (visitor) visitor(sprite, cell);
        },
        z);
}

engine::SpriteBatchNode* CBoard::createBkSpritesCross(const std::string& textureFile,
                                                      const std::vector<std::string>& frames,
                                                      const CrossVisitor& visitor, int z) {
    engine::SpriteBatchNode* const batch = engine::SpriteBatchNode::create(textureFile);
    if (!batch) return nullptr;
    gameLayer->addChild(batch, z);
    for (const Vec2 cell : blankPosArr()) {
        // Neighbours in a row or column differ by 1 in x + y, so they get different frames: (2, 3)
        // gives 5 % 2 = 1 and (3, 3) gives 0. `frames` must therefore have two entries.
        const int index = (static_cast<int>(cell.x) + static_cast<int>(cell.y)) % 2;
        const std::string& frame = frames[index];
        engine::Sprite* const sprite = frame.empty() ? nullptr : qj::sprite::getSpriteU(frame);
        if (!sprite) continue;
        sprite->setPosition(position(cell, eAnchorCenter));
        batch->addChild(sprite);
        if (visitor) visitor(sprite, cell, index);
    }
    return batch;
}

void CBoard::addFlowFntLabel(const std::string& text, const std::string& fontFile, Vec2 cell,
                             const std::function<void(engine::Label*)>& visitor, float seconds, Vec2 offset,
                             int z) {
    engine::Label* const label = engine::Label::createWithBitmapFont(text, fontFile);
    if (!label) return;
    label->setPosition(position(cell, eAnchorCenter));
    gameLayer->addChild(label, z);
    if (visitor) visitor(label);
    // RemoveSelf stands last in the sequence, so the label leaves the layer when the move is over
    // and no caller has to keep track of it.
    label->runAction(
        engine::Sequence::create(engine::MoveBy::create(seconds, offset), engine::RemoveSelf::create()));
}
