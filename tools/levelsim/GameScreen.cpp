/*
 * Plays levels on an eight by eight board without a phone, for simulated players. The engine and
 * the screen are set up once; then each game gets a new board, which is read into a Board again
 * and again to choose a placement, and the shape is dragged there by touches. Game time passes in
 * run(), which drives the scheduler by hand. `isDealing` ties the search for new shapes to that
 * clock: the request sets it and the answer clears it.
 */
#include "GameScreen.h"

#include <algorithm>
#include <chrono>
#include <iostream>
#include <memory>
#include <thread>

#include "Classes/level/skins/ThemeAni.h"
#include "Classes/level/skins/blockBaseSkin_Tec.h"
#include "Classes/level/tiles/CVexaTileLv.h"
#include "Classes/shapes/blockShapeslv.h"
#include "engine/base/ReleasePool.h"
#include "engine/drawing/SpriteFrameCache.h"
#include "engine/files/FileUtils.h"
#include "engine/scene/Director.h"
#include "engine/scene/GLView.h"
#include "engine/scene/Scene.h"
#include "engine/time/Scheduler.h"
#include "jni/Java.h"
#include "players/Screen.h"
#include "ui/core/QCoreLayerLoader.h"
#include "ui/qj/ccb.h"

using namespace engine;

namespace {

constexpr float frame = 1.0f / 30;

}  // namespace

GameScreen* GameScreen::show() {
    std::cout.setstate(std::ios::failbit);  // hides what boards print
    Java::setVm(nullptr, nullptr);          // there is no phone to ask
    Director* const director = Director::getInstance();
    director->setView(GLView::create("Levels", 360, 640));
    director->getView()->setDesignResolutionSize(640, 1136, ResolutionPolicy::FixedWidth);
    FileUtils::getInstance()->addSearchPath("res");
    for (const char* const sheet : {"pGame.plist", "UI.plist"})
        SpriteFrameCache::getInstance()->addSheet(sheet);
    qj::ccb::registerNodeLoaderLibrary({{"QCoreLayer", createObject<QCoreLayerLoader>()}});
    _blockShapeslv();
    // Set before the reset, so that the reset already finds this type.
    _block3dLevelDirector()->shapeStrategyType = 13;
    _block3dLevelDirector()->resetShapeSystem();

    Scene* const scene = Scene::create();
    director->runWithScene(scene);
    director->runFrame(0);
    GameScreen* const screen = createObject<GameScreen>();
    screen->services = _block3dLevelDirector();
    screen->isTecLevel = screen->isCatOrTecLevel = true;
    screen->skin = blockBaseSkin_Tec::create();
    screen->themeAni = std::make_shared<ThemeAni>();  // has no sounds and no light effects
    scene->addChild(screen);
    return screen;
}

GameScreen::Game GameScreen::play(const std::string& journey, int level, Temper temper, int mostShapes) {
    constexpr int patience = 300;  // the game ends if no shape can be placed for so many frames
    begin(journey, level);
    run(0.1f);
    Game game;
    // 300 idle passes of 1/30 second make 10 seconds of game time. A placed shape sets the count
    // back to 0 and is given a whole second.
    for (int idle = 0; idle < patience && game.shapes < mostShapes && !board->isOver();) {
        game.won = board->isFinished();
        if (game.won) break;
        const bool placed = placeShape(temper);
        game.shapes += placed;
        idle = placed ? 0 : idle + 1;
        run(placed ? 1 : frame);
    }
    // The loop may also stop at `mostShapes` or for lack of patience, so the shape system is told
    // here that the level has ended.
    shapeSystemMsgLevelEnd();
    return game;
}

// Lets `seconds` pass in the game. While shapes are searched for, the game's clock stands still, so that no
// search exceeds its time limit when many games run at once. After a minute the clock moves on all the same,
// because a search that could not start a thread only ends at its time limit.
void GameScreen::run(float seconds) const {
    using std::chrono::steady_clock;
    constexpr auto longestSearch = std::chrono::minutes(1);
    for (auto begin = steady_clock::now(); seconds > 0;) {
        // The minute starts anew as long as no search runs, so it measures the search and not the
        // whole call.
        if (!isDealing) begin = steady_clock::now();
        const bool waits = isDealing && steady_clock::now() - begin < longestSearch;
        if (waits) std::this_thread::sleep_for(std::chrono::microseconds(200));
        // A step of 0 keeps the scheduler going without moving the game's clock. Other steps are
        // whole frames, so times are rounded up: 0.15 seconds take five steps, as four leave about
        // 0.017.
        Director::getInstance()->getScheduler()->update(waits ? 0 : frame);
        ReleasePool::drain();
        if (!waits) seconds -= frame;
    }
}

void GameScreen::begin(const std::string& journey, int level) {
    const auto place = [this](Size size, Vec2 position) {
        Node* const node = Node::create();
        node->setContentSize(size);
        node->setPosition(position);
        addChild(node);
        return node;
    };
    // The old board was given pointers to the layers and slots, so it goes first, while they still
    // exist. `slots` must be emptied too, as its nodes are removed with the other children.
    if (board) board->removeFromParent();
    removeAllChildren();
    slots.clear();
    CVexaBoardLvParams params;
    params.gameLayer = this;
    // A margin of 24 on both sides and 592 between them fill the design width of 640.
    for (Node** const layer : {&params.tileLayer, &params.flyLayer, &params.effectLayer})
        *layer = place({592, 592}, {24, 400});
    // The slots stand at x = 60, 260 and 460.
    for (int slot = 0; slot < 3; ++slot)
        slots.push_back(place({100, 100}, {60 + 200 * static_cast<float>(slot), 150}));
    params.slotTouchNodes = slots;
    params.shapeLayer = place({}, {});
    params.rootFile = journey;
    params.levelId = level;
    params.nextLevel = true;
    board = new CVexaBoardLv(params);
    board->release();
    addChild(board);
    run(0.1f);
}

void GameScreen::requestShapeRefreshFromStrategy(bool relive) {
    if (!board->shouldRefreshShape()) return;
    // Set before the request, so that even an immediate answer finds it set and can clear it. The
    // board hears of the end in any case, but gets new shapes only from a search that was solved.
    isDealing = true;
    system().refreshBy(relive, [this](bool solved, const SubThreadReturn& result) {
        isDealing = false;
        if (solved && !result.shapeIds.empty()) board->refreshShapes(result.shapeIds);
        board->onShapeRefreshEndByStrategy();
    });
}

Board GameScreen::boardNow() const {
    uint64_t filled = 0, staying = 0;
    for (int cell = 0; cell < 64; ++cell) {
        // Cell 10, for example, is x = 2 and y = 1, as in the bits of Board.
        CVexaTileLv* const tile =
            board->levelTileAt(Vec2(static_cast<float>(cell % 8), static_cast<float>(cell / 8)));
        if (!tile) continue;
        filled |= uint64_t{1} << cell;
        // A covered tile or one that cannot disappear stays when its line is cleared, so Board
        // must not count on that cell becoming free.
        if (tile->hasCoverTile() || !tile->canDisappearWhenErase()) staying |= uint64_t{1} << cell;
    }
    return Board(filled, staying);
}

std::vector<std::vector<Vec2>> GameScreen::shapesNow() const {
    std::vector<std::vector<Vec2>> shapes;
    // An empty slot becomes a shape without cells instead of being left out, so that the index
    // chosen later still fits `slots` and getShapes().
    for (const auto& shape : board->getShapes())
        shapes.push_back(shape ? shape->getPosArr() : std::vector<Vec2>());
    return shapes;
}

bool GameScreen::placeShape(Temper temper) {
    const auto place = boardNow().choose(shapesNow(), temper);
    if (!place) return false;
    drag(place->slot, place->cell);
    return true;
}

// Drags a shape to the board, with the top left of the shape's grid at `cell`.
void GameScreen::drag(int slot, Vec2 cell) {
    const auto index = static_cast<size_t>(slot);
    // The RefPtr keeps the shape alive while run() lets the game go on.
    const RefPtr<CVexaShapeLv> shape = board->getShapes()[index];

    Touch touch(0, screen::middleOf(slots[index]));
    if (!board->onTouchBegan(&touch)) return;
    run(0.15f);
    // The touch itself stays over the slot; this call tells the board where the shape is before
    // the touch ends.
    board->_shapeMoving(screen::middleOver(*board, cell, *shape));
    board->onTouchEnded(&touch);
}
