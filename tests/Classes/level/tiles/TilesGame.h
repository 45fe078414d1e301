/*
 * Lets tests lay chosen tiles on a board and clear cells as a full line would. The constructor
 * prepares loaders, sprites and the technical skin; a test that wants the other skin switches
 * before it calls lay(). That call writes tiles and goals into the theme's level and starts it,
 * and the remaining helpers then act on or query the running board.
 */
#pragma once

#include "Classes/level/board/LevelGame.h"
#include "Classes/level/skins/blockBaseSkin_Gem.h"
#include "Classes/level/skins/blockBaseSkin_Tec.h"
#include "Classes/level/tiles/CVexaTileLv.h"
#include "engine/base/Random.h"
#include "ui/core/QCoreLayerLoader.h"
#include "ui/qj/ccb.h"

// A level with every kind of tile, in either theme.
class TilesGame : public LevelGame {
protected:
    using Tiles = std::vector<std::vector<int>>;  // {element type, column, row}

    TilesGame() {
        qj::ccb::registerNodeLoaderLibrary({{"QCoreLayer", engine::createObject<QCoreLayerLoader>()}});
        engine::SpriteFrameCache::getInstance()->addSheet("tecVexa_menuLayer.plist");
        useTecSkin();
    }

    void useTecSkin() {
        layer->skin = blockBaseSkin_Tec::create();
        layer->skin->setSkin("科技关卡2D皮肤");
    }
    void useGemSkin() {
        layer->skin = blockBaseSkin_Gem::create();
        layer->skin->setSkin("宝石关卡2D皮肤");
    }

    void lay(const Tiles& tiles, const std::vector<std::pair<std::string, int>>& goals = {}) {
        theme->level.tiles = tiles;
        theme->level.tileLists.assign(tiles.size(), {0, 1, 2, 3});
        theme->level.goals = goals;
        // Drops the saved state, so that start() uses the new tiles. Tests of a restart call
        // start() themselves and keep the state.
        CDataJsonSer::_deleteData(stateKey, false);
        start();
    }

    // One line goes through the cells.
    void clear(const Cells& cells) {
        // Shared by all cells of the call, so a large tile under several of them is hit once.
        std::set<const CVexaTileLv*> hits;
        for (const engine::Vec2 cell : cells) board->disappearTileAt(cell, 0, false, hits);
    }

    // What is left of a goal: as it is stored, and as it is shown.
    using Left = std::pair<int, int>;
    Left left(int type) const {
        return {board->getNum2Goal(type, true),
                board->getGoals().at(static_cast<size_t>(board->getIdxOfGoal(type))).second};
    }

    template <class Tile>
    Tile* tile(engine::Vec2 cell) const {
        // Gives nullptr both for an empty cell and for a tile of another class.
        return dynamic_cast<Tile*>(board->levelTileAt(cell));
    }
    int typeAt(engine::Vec2 cell) const {
        const CVexaTileLv* const found = board->levelTileAt(cell);
        return found ? found->getValue() : eEleNone;
    }
};
