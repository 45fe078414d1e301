#pragma once

#include <string>
#include <utility>
#include <vector>

#include "Classes/level/data/eEleTypeLv.h"
#include "engine/base/Geometry.h"
#include "engine/scene/Node.h"

// The nodes of the screen that a theme animates.
struct BlockBaseAniParams {
    std::vector<engine::Node*> glowNodes;    // for each slot, the node that lights the slot up
    std::vector<engine::Node*> appearNodes;  // for each slot, the node with the animation for a new shape
    // The node that is animated whenever a new shape appears in any slot.
    engine::Node* appearAllNode = nullptr;
    // The page of the game. A theme may shake it when several lines are cleared.
    engine::Node* screenNode = nullptr;
};

// A level that a theme brings.
struct BlockBaseAni_LevelConfig {
    engine::Size size{8, 8};
    std::vector<std::vector<int>> tiles;  // for each tile: {element type, column, row}
    // For each of `tiles`, a list of numbers. For a bird's nest these are the places that hold a ball; other
    // tiles do not use their list.
    std::vector<std::vector<int>> tileLists;
    std::vector<std::pair<std::string, int>> goals;
    std::vector<std::vector<int>> covers;  // for each cover: {element type, column, row}
    std::vector<eEleTypeLv> blockColors;   // the colours that colour-changing tiles can take
    // Names of the elements that random tiles can leave behind; if empty, the tiles use their default list.
    std::vector<std::string> randomTypes;
};

// The base of themes: a theme has its own sounds and animations, and can bring levels.
class BlockBaseAni {
public:
    virtual ~BlockBaseAni() = default;

    virtual void onAppearByMove(const std::vector<engine::Node*>& /*shapes*/) {}
    virtual void resetShapeGuang() {}
    virtual void controlGuangShow(int /*slot*/, bool /*show*/) {}
    virtual void playShapeAppearEfx(int /*slot*/) {}

    virtual void onPlayEnterSound() {}
    virtual void onPlayEraseSound() {}
    virtual void onPlayShapeRefreshSound() {}
    virtual void onPlayPutUpSound() {}
    virtual void onPlayPutDownSound() {}
    virtual void onPlayEraseTip(engine::Vec2 /*position*/, int /*lines*/) {}

    virtual BlockBaseAni_LevelConfig onGetLevelConfig(const std::string& /*file*/) { return {}; }
    // Returns one level from a file that holds many. `level` counts from 1.
    virtual BlockBaseAni_LevelConfig onGetLevelConfig(const std::string& /*file*/, int /*level*/) {
        return {};
    }

    void setParams(const BlockBaseAniParams& next) { params = next; }

protected:
    BlockBaseAniParams params;
};
