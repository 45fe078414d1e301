// The board itself: construction, names, tiles, colours.

#include "Classes/classic/board/CVexaBoard.h"

#include <algorithm>

#include "Classes/classic/board/CEffectPool.h"
#include "Classes/classic/player/CDataCenter.h"
#include "Classes/classic/settings/CStyle.h"
#include "Classes/classic/settings/CbCfg.h"
#include "Classes/classic/settings/GameCfg.h"
#include "Classes/classic/settings/PlayerGroups.h"
#include "Classes/dealing/BlockShapeSystem.h"
#include "engine/actions/Moves.h"
#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/drawing/DrawNode.h"
#include "sdk/game/GameEvents.h"
#include "ui/qj/debug.h"
#include "ui/qj/sprite.h"

using namespace engine;
using json11::Json;

// ---- Construction.

CVexaBoard::CVexaBoard(BoardScreen* onScreen, bool restart, int level, int type, eGameMode mode, eLogMode use,
                       const Json& savedState)
    : DealerBoard(onScreen, type),
      playerLevel(level),
      boardType(type),
      gameMode(mode),
      logMode(use),
      feedback(this, onScreen),
      startStamp(std::to_string(static_cast<int64_t>(Clock::seconds()))) {
    cachePatterns();

    const bool isOpponent = logMode == eLogModeVsOpponent;
    shapeScale = slotNode(0)->getScale();
    Node* const container = layer()->getMember(isOpponent ? "lyVsBoard" : "lyBoard");
    // The size has to be in `layout` before `initWithMapCfg` receives it.
    layout.containerSz = container->getContentSize();
    initWithMapCfg(layout);
    // `cleanOnDestroy` is false, because `leaveScreen` empties the container.
    setGameLayer(container, false, false);
    boardScale = autoScaleGameLayer(1, 0);
    initTray(screen, layer()->getMember(isOpponent ? "lnVsShape" : "lnShape"), layout.shapeCount,
             {g_bCfg.shapeUpTime, g_bCfg.shapeFollowTime, g_bCfg.shapeBackSpeed});
    flyLayer = Node::create();
    layer()->addChild(flyLayer, 1000);

    const std::string suffix = g_style.styleImageSuffix.at(g_data->getColorStyle()) + ".png";
    bkImage = layout.bkImage + suffix;
    hintImage = layout.hintImage + suffix;
    shadowImage = layout.shadowImage + suffix;
    gameKey = getGameProfileKey();
    highScoreKey = getHighScoreProfileKey();
    startTime = qj::debug::getuSecond();
    // Needs the game layer and `boardScale`, which are both set above.
    initFlashClip();
    createBeginTiles();

    const Json state = logMode == eLogModeNormal ? _loadData(gameKey, false) : savedState;
    // A null state would read `over` as false, so without the null test a missing game would be
    // resumed instead of begun anew.
    if (restart || state.is_null() || state["over"].bool_value()) {
        startNewGame();
    } else {
        startFromStateData(state);
        // A resumed game counts one more entry, while `startNewGame` sets the count to 1.
        ++game.enterCount;
    }
    if (g_bCfg.recordGames) startLog(restart, state);
    createLvlSpecies();
    loadHighScore();

    if (!isNormalMode() || !guide.running) {
        // Dealing may end the game and so call virtual methods such as `checkedGameWillOver`.
        // Until the constructors are done, such calls would not reach an override in a derived
        // class, so the deal waits for the scheduler.
        scheduleOnce([this](float) { startDealing(); }, 0, "shapeRefresh");
        startTishi();
    }
    // Replays and games against a recorded one are not reported as started levels.
    if (logMode == eLogModeNormal) onLvlBegin();
}

CVexaBoard::~CVexaBoard() {
    // The virtual calls inside `leaveScreen` still reach this class's versions here; in a base
    // destructor they no longer would.
    leaveScreen();
}

void CVexaBoard::cleanup() {
    CBoard::cleanup();
    leaveScreen();
}

// Takes everything off the screen, since the next board may draw into the same nodes before this board is
// destroyed.
void CVexaBoard::leaveScreen() {
    // Both `cleanup` and the destructor come here. The second call must do nothing, because the
    // next board may already use the same nodes.
    if (hasLeft) return;
    hasLeft = true;
    removeAllShapes();
    removeAllTiles();
    flyLayer->removeFromParent();
    feedback.leaveScreen();
    Node* const tiles = getGameLayer();
    if (!tiles) return;
    // Tiles with a leaving animation are still children of the container, so only the board's own
    // layers are taken out. Emptying the container would cut the animations short.
    if (g_bCfg.animateTileRemoval) {
        tipLayer->removeFromParent();
        flashClip->removeFromParent();
    } else {
        tiles->removeAllChildren();
    }
}

// Stores all shapes in the solver's table, under the numbers that pattern records use for them. All boards
// share this table.
void CVexaBoard::cachePatterns() const {
    const auto cache = [](const patternItem& pattern, int index) {
        cachePattern({.index = index,
                      .cells = pattern.cellCount,
                      .width = pattern.size.x,
                      .height = pattern.size.y,
                      .mask = pattern.mask,
                      .min_x = pattern.corner.x,
                      .min_y = pattern.corner.y});
    };
    // An index in the table is a position in `patterns` or a global shape id, depending on who
    // deals. As the table is shared, each new board fills it again for its own way of dealing.
    if (!useShapeSystem) {
        for (size_t i = 0; i < patterns.size(); ++i) cache(patterns[i], static_cast<int>(i));
        return;
    }
    const BlockShapeSystem* const system = screen->getShapeSystem();
    for (int id = 0; id < system->getShapeCountGlobal(); ++id) {
        patternItem pattern;
        // The system supplies just the cells. `patternT7Extract` has to run before `cache`, which
        // reads the count, size, mask and corner.
        pattern.cells = system->getShapeTposesGlobal(id);
        patternT7Extract(pattern, layout.shapeGridSz);
        cache(pattern, id);
    }
}

// The light is a child of a clipping node, so it shows only where the stencil is drawn. The node
// tree owns these nodes and the board keeps plain pointers to them, which must not be used once
// `leaveScreen` has removed them.
void CVexaBoard::initFlashClip() {
    const Size size = getGameLayer()->getContentSize();
    const Vec2 middle(size.width / 2, size.height / 2);
    const auto centre = [&](Node* node) {
        node->setContentSize(size);
        node->setPosition(middle);
        node->setAnchorPoint({0.5f, 0.5f});
    };
    flashStencil = DrawNode::create();
    centre(flashStencil);
    flashClip = ClippingNode::create(flashStencil);
    centre(flashClip);
    flashClip->setScale(boardScale);

    flashLight = qj::sprite::getSpriteU("zouguang.png");
    flashLight->setBlendFunc({1, 1});
    flashLight->setPosition(middle);
    flashLight->setScale(2);  // the picture is stored at half its size, which is enough for a soft light
    flashLight->setVisible(false);
    flashClip->addChild(flashLight);
    getGameLayer()->addChild(flashClip, 10);
}

void CVexaBoard::startNewGame() {
    // Nothing is stored in the middle of a guide level, so an old game left here would come back
    // if the program were killed during the guide.
    if (logMode == eLogModeNormal) _deleteData(gameKey, false);
    game.enterCount = 1;
    // Levels count from 1, the list from 0. With three guide levels, a player on level 2 that
    // cannot be followed moves on to 3; if that fails too, the level becomes 4, the loop ends and
    // an ordinary game begins.
    while (playerLevel >= 1 && playerLevel <= std::ssize(g_guideLvls)) {
        const sGuideLvlCfg& level = g_guideLvls[playerLevel - 1];
        if (canBeFollowed(level, patterns)) {
            // From here on the board deals by itself, without the dealing layer.
            useShapeSystem = false;
            return startGuideByCfg(level);
        }
        // The level is made for the patterns of the other classic mode, so the player goes on with the next.
        ++playerLevel;
        // Only the player's own game may change the stored level; a replay must not.
        if (logMode == eLogModeNormal) g_data->setLevel(playerLevel);
    }
}

void CVexaBoard::startDealing() {
    // The dealing layer hears of the new level before it is asked for shapes.
    if (useShapeSystem) screen->shapeSystemMsgLevelBegin();
    // Deals shapes if the tray is empty. `justVideoLooked` tells that a stored game still waits for the
    // shapes of a watched video. If the tray holds shapes, but none of them fits, the game ends.
    if (!refreshShapesIfNeeded(game.justVideoLooked != 0, {})) endIfNoneFits();
}

void CVexaBoard::onLvlBegin() {
    onEvent_startLevel(g_group, playerLevel, "");
}

// ---- Names under which a game is stored and reported.

std::string CVexaBoard::getGameProfileKey() const {
    // Each pair of board type and mode has its own stored game. A change to this format would make
    // games stored under the old keys unreachable.
    return g_bCfg.gameSaveKeyStem + "_block" + g_data->getBoardTypeName(boardType) + "_mode" +
           g_data->getPlayModeName(gameMode);
}

std::string CVexaBoard::getHighScoreProfileKey() const {
    // Only the stem sets this key apart from the one in `getGameProfileKey`, so the two stems must
    // differ.
    return g_bCfg.highScoreKeyStem + "_block" + g_data->getBoardTypeName(boardType) + "_mode" +
           g_data->getPlayModeName(gameMode);
}

std::string CVexaBoard::getLeaderBoardKey() const {
    const auto& modes = g_bCfg.leaderboardIds.at(g_gameCfg.gameKey);
    // A negative mode or type becomes a huge number in this cast, so the size checks below reject
    // it too.
    const auto mode = static_cast<size_t>(gameMode), type = static_cast<size_t>(boardType);
    return mode < modes.size() && type < modes[mode].size() ? modes[mode][type] : "";
}

std::string CVexaBoard::getLvlType(int kind) const {
    // `kind` is used as an index without a check and must be 0 to 3; 1 gives a name that ends in
    // "_guide".
    static constexpr const char* suffixes[] = {"", "_guide", "_first", "_normal"};
    return g_data->getBoardTypeName(boardType) + "_" + g_data->getPlayModeName(gameMode) + suffixes[kind];
}

bool CVexaBoard::isSkipLevel(int level) {
    // Up to 300 no level is skipped, then all but multiples of 25 are: 325 is reported, 326 is
    // not. Above 10000 all are skipped, even 10025.
    return level > 10000 || (level > 300 && level % 25 != 0);
}

// ---- The game in numbers.

// Returns the seconds played, or 0 if the phone's clock was set back to before the start of the game.
int CVexaBoard::getTimeUsed() const {
    // Both times are in milliseconds, and a begun second is dropped: 61999 gives 61.
    return static_cast<int>(std::max<int64_t>(qj::debug::getuSecond() - startTime, 0) / 1000);
}

int CVexaBoard::getBoardTileTotal() const {
    return tilesNum();
}

int CVexaBoard::getBlankTileCount() const {
    return static_cast<int>(posInfo().blankCells.size());
}

int CVexaBoard::getHighLvlFromHighScore() const {
    // Finds the first level whose score is still above the high score. If the levels needed 100,
    // 250 and 500 points, a high score of 250 would pass the first two and give 3.
    int level = 1;
    while (high.score >= getLevelScore(level)) ++level;
    return level;
}

sGameInfo CVexaBoard::getGameInfo() const {
    sGameInfo info;
    info.board = getMap().getGidLayer();
    info.score = game.score;
    info.wave = game.wave;
    info.emptyCount = getBlankTileCount();
    info.filledCount = getBoardTileTotal() - info.emptyCount;
    info.timeUsed = getTimeUsed();
    info.highScore = high.score;
    info.videoLooked = game.videoLooked;
    info.levelNo = playerLevel;
    info.combo = game.combo;
    // An empty slot is listed as -1, so positions in the list stay equal to slot numbers.
    for (const CVexaShape* const shape : getShapes())
        info.slotShapeIds.push_back(shape ? shape->getPattern().at(1) : -1);
    return info;
}

// ---- Tiles.

// Puts invisible tiles into the cells that are no part of the board.
void CVexaBoard::createBeginTiles() {
    for (const Vec2 cell : layout.cellMask) createTile(cell, layout.startTileValue, false);
}

std::pair<CVexaTile*, float> CVexaBoard::createTile(Vec2 cell, int value, bool animate) {
    auto* const tile = new CVexaTile(this, cell, value);
    tile->autorelease();
    insertTile(tile, {-1, -1});
    const float seconds = animate ? g_bCfg.tileCreateTime : 0;
    if (animate) {
        tile->setScale(g_bCfg.tileScale);
        tile->runAction(ScaleTo::create(seconds, 1));
    }
    getGameLayer()->addChild(tile);
    return {tile, seconds};
}

int CVexaBoard::validTileValue(int value) const {
    return value >= 1 && value <= g_bCfg.tileColorCount ? value : Random::integer(1, g_bCfg.tileColorCount);
}

void CVexaBoard::forEachVexaTile(const std::function<void(CVexaTile* tile)>& visitor) const {
    // The cast relies on the rule that the board holds no entities but `CVexaTile`, so another
    // kind must not be inserted.
    for (CEntity* const entity : tilesArr()) visitor(static_cast<CVexaTile*>(entity));
}

void CVexaBoard::resetBoardTiles2Normal() {
    forEachVexaTile([](CVexaTile* tile) { tile->chgStatus(eTileNormal); });
}

float CVexaBoard::disappearTileAt(Vec2 cell, int order, eDir /*dir*/, float delay) {
    // With a step of 0.05, order 3 and a delay of 0.2, the tile starts after 0.35 seconds. An
    // empty cell returns the same time.
    const float start = static_cast<float>(order) * g_bCfg.tileDisappearStep + delay;
    if (const RefPtr<CEntity> tile = tileAt(cell)) {
        // Tiles that leave earlier lie above later ones: on an 8 by 8 board, order 0 gets 8 and
        // order 3 gets 5.
        tile->setLocalZOrder(static_cast<int>(std::max(layout.mapSz.width, layout.mapSz.height)) - order);
        // The tile leaves the board's data at once, though it stays visible until its animation is
        // over. The reference taken above keeps it alive meanwhile.
        removeTile(tile);
        static_cast<CVexaTile*>(tile.get())->disappearAni(start, nullptr, UNKNOWN_DIR);
    }
    return start;
}

void CVexaBoard::disappearTileNoAniAt(Vec2 cell) {
    const RefPtr<CEntity> tile = tileAt(cell);
    if (!tile) return;
    removeTile(tile);
    tile->removeFromParent();
}

void CVexaBoard::removeAllTiles() {
    forEachVexaTile([this](CVexaTile* tile) {
        // Holds the tile, because it is still used after `removeTile` has taken it off the board.
        const RefPtr<CVexaTile> kept(tile);
        removeTile(tile);
        if (g_bCfg.animateTileRemoval) {
            tile->disappearAni(0, nullptr, UNKNOWN_DIR);
        } else {
            tile->removeFromParent();
        }
    });
}

// ---- Colours.

// Returns the name of the colour to paint a tile with. A tile that is about to be cleared takes the colour of
// the shape that clears it.
std::string CVexaBoard::colorInHand(const std::string& name) const {
    // Just the "select" state is replaced, and only if tiles have colours. Once the shape has left
    // the hand, `placed.color` stands in for it, so the tiles keep their colour until they are
    // cleared.
    if (name != g_bCfg.tileStateSuffix["select"] || !g_bCfg.useTileColor) return name;
    const auto* const shape = static_cast<const CVexaShape*>(shapeInHand());
    return std::to_string(shape ? shape->getShapeColor() : placed.color);
}

Color4 CVexaBoard::getTileColor(const std::string& name) const {
    return g_style.getColor(colorInHand(name), g_data->getColorStyle());
}

std::string CVexaBoard::getTileImg(const std::string& name) const {
    // Cells outside the board share the picture "0orth1.png". Other names go through
    // `colorInHand`: "3" gives "0orth3.png", and "select" with a shape of colour 5 in the hand
    // gives "0orth5.png".
    const bool isMasked = name == std::to_string(layout.startTileValue);
    return "0orth" + (isMasked ? "1" : colorInHand(name)) + ".png";
}

void CVexaBoard::updateBkTilesColor() {
    if (!g_bCfg.colorBkTiles) return;
    forEachVexaTile([](CVexaTile* tile) { tile->updateColorCustom(); });
    // An empty slot holds null.
    for (CVexaShape* const shape : getShapes())
        if (shape) shape->updateColorCustom();
}
