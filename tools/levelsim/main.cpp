// levelsim [-g GAMES] JOURNEY [LEVEL...]
//
// Plays each level of a journey, such as block3dLevelList1.json, with a player who only looks for lines and a
// smooth board, and never goes on after a defeat. Prints how often the level was won, after how many shapes,
// and how often it was lost while the first three shapes were placed.

#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <iostream>
#include <thread>
#include <vector>

#include "Classes/level/Block3dLevelDirector.h"
#include "Classes/level/data/LevelFile.h"
#include "Classes/level/screen/CVexaGameLayerLv.h"
#include "Classes/level/skins/LevelCollection.h"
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
#include "tools/players/Board.h"
#include "ui/core/QCoreLayerLoader.h"
#include "ui/qj/ccb.h"
#include "ui/qj/node.h"

using namespace engine;

namespace {

constexpr float frame = 1.0f / 30;

// Without sounds and lights.
class QuietTheme : public BlockBaseAni {
public:
    BlockBaseAni_LevelConfig onGetLevelConfig(const std::string& file, int level) override {
        return collection.readLevel(file, level);
    }

private:
    LevelCollection collection;
};

// A screen with nothing but the board. Goals are somewhere at its top.
class GameScreen : public CVexaGameLayerLv {
public:
    static GameScreen* create() { return createObject<GameScreen>(); }

    void begin(const std::string& journey, int level);
    bool hasWon() const { return board->isFinished(); }
    bool hasLost() const { return board->isOver(); }
    bool awaitsShapes() const { return isDealing; }

    // Gives false when there is none to place.
    bool placeBestShape();

    void requestShapeRefreshFromStrategy(bool relive) override;
    void shapeSystemMsgLevelBegin() override { system().onLevelBegin(board->getGameInfo()); }
    void shapeSystemMsgDealPutShape(sGameInfo& info) override { system().dealPutShape(info); }
    void shapeSystemMsgLevelEnd() override { system().onLevelEnd(); }
    void updateGoalByIdx(int /*goal*/) override {}
    Vec2 getGoalPos2World(int /*goal*/) override { return {320, 1000}; }
    void updateScore(int add) override { board->goalAchieved(eEleScore, add, false); }
    void playEraseTip(Vec2 /*position*/, int /*lines*/) override {}
    void openSuccessLayer() override {}
    void openFailLayer(bool /*noShapesLeft*/) override {}

private:
    static BlockShapeSystem& system() { return *_block3dLevelDirector()->shapeSystem; }
    Board boardNow() const;
    std::vector<std::vector<Vec2>> shapesNow() const;
    void drag(int slot, Vec2 cell);

    std::vector<Node*> slots;
    bool isDealing = false;
};

// The clock stands still while shapes are looked for, so no search is late, however many games run at once.
// After some time it goes on, since a search that found no thread is only answered by its time limit.
void run(const GameScreen& screen, float seconds) {
    using std::chrono::steady_clock;
    constexpr auto longestSearch = std::chrono::seconds(10);
    for (auto begin = steady_clock::now(); seconds > 0;) {
        if (!screen.awaitsShapes()) begin = steady_clock::now();
        const bool waits = screen.awaitsShapes() && steady_clock::now() - begin < longestSearch;
        if (waits) std::this_thread::sleep_for(std::chrono::microseconds(200));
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
    if (board) board->removeFromParent();
    removeAllChildren();
    slots.clear();
    CVexaBoardLvParams params;
    params.gameLayer = this;
    for (Node** const layer : {&params.tileLayer, &params.flyLayer, &params.effectLayer})
        *layer = place({592, 592}, {24, 400});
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
    run(*this, 0.1f);
}

void GameScreen::requestShapeRefreshFromStrategy(bool relive) {
    if (!board->shouldRefreshShape()) return;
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
        CVexaTileLv* const tile =
            board->levelTileAt(Vec2(static_cast<float>(cell % 8), static_cast<float>(cell / 8)));
        if (!tile) continue;
        filled |= uint64_t{1} << cell;
        if (tile->hasCoverTile() || !tile->canDisappearWhenErase()) staying |= uint64_t{1} << cell;
    }
    return Board(filled, staying);
}

std::vector<std::vector<Vec2>> GameScreen::shapesNow() const {
    std::vector<std::vector<Vec2>> shapes;
    for (const auto& shape : board->getShapes())
        shapes.push_back(shape ? shape->getPosArr() : std::vector<Vec2>());
    return shapes;
}

bool GameScreen::placeBestShape() {
    const auto best = boardNow().choose(shapesNow(), Temper::LooksAhead);
    if (!best) return false;
    drag(best->slot, {static_cast<float>(best->anchor % 8), static_cast<float>(best->anchor / 8)});
    return true;
}

// The top left of the shape's cells goes to the cell.
void GameScreen::drag(int slot, Vec2 cell) {
    const auto index = static_cast<size_t>(slot);
    const RefPtr<CVexaShapeLv> shape = board->getShapes()[index];
    Vec2 corner(9, 9);
    for (const Vec2 one : shape->getPosArr()) corner = {std::min(corner.x, one.x), std::min(corner.y, one.y)};

    Touch touch(0, qj::node::posAtNode(slots[index], {0.5f, 0.5f}, true));
    if (!board->onTouchBegan(&touch)) return;
    run(*this, 0.15f);
    const Size size = shape->getContentSize();
    const Vec2 middle =
        board->position(cell - corner, eAnchorTopLeft) + Vec2(size.width, -size.height) * 0.5f;
    touch.moveTo(touch.getLocation() + board->getGameLayer()->convertToWorldSpace(middle) -
                 shape->getPosition());
    board->onTouchMoved(&touch);
    board->onTouchEnded(&touch);
}

struct Tally {
    int games = 0;
    int lostAtOnce = 0;
    std::vector<int> shapes;  // of each game that was won
};

void play(GameScreen* screen, const std::string& journey, int level, Tally& tally) {
    constexpr int mostShapes = 600;
    constexpr int patience = 300;  // frames without a shape to place
    screen->begin(journey, level);
    run(*screen, 0.1f);
    ++tally.games;
    int shapes = 0;
    for (int idle = 0; idle < patience && shapes < mostShapes && !screen->hasLost();) {
        if (screen->hasWon()) {
            tally.shapes.push_back(shapes);
            break;
        }
        const bool placed = screen->placeBestShape();
        shapes += placed;
        idle = placed ? 0 : idle + 1;
        run(*screen, placed ? 1 : frame);
    }
    tally.lostAtOnce += shapes < 3 && !screen->hasWon();
    screen->shapeSystemMsgLevelEnd();
}

void setUp() {
    std::cout.setstate(std::ios::failbit);  // boards print themselves
    Director* const director = Director::getInstance();
    director->setView(GLView::create("Levels", 360, 640));
    director->getView()->setDesignResolutionSize(640, 1136, ResolutionPolicy::FixedWidth);
    FileUtils::getInstance()->addSearchPath("res");
    for (const char* const sheet : {"pGame.plist", "UI.plist"})
        SpriteFrameCache::getInstance()->addSheet(sheet);
    qj::ccb::registerNodeLoaderLibrary({{"QCoreLayer", QCoreLayerLoader::create()}});
    _blockShapeslv();
    _block3dLevelDirector()->shapeStrategyType = 13;
    _block3dLevelDirector()->resetShapeSystem();
}

}  // namespace

int main(int count, char** arguments) {
    int games = 10;
    for (int option; (option = getopt(count, arguments, "g:")) != -1;) {
        if (option != 'g') return 2;
        games = std::max(1, std::atoi(optarg));
    }
    if (optind == count) {
        std::fputs("usage: levelsim [-g GAMES] JOURNEY [LEVEL...]\n", stderr);
        return 2;
    }
    std::string folder = (std::filesystem::temp_directory_path() / "levelsimXXXXXX").string();
    if (!mkdtemp(folder.data())) return 1;
    setenv("GAME_DATA", folder.c_str(), true);
    setenv("SDL_VIDEODRIVER", "offscreen", true);
    setenv("SDL_AUDIODRIVER", "dummy", true);
    setUp();

    const std::string journey = arguments[optind];
    const json11::Json names = levelfile::readJson(journey)["关卡列表"];
    std::vector<int> levels;
    for (int i = optind + 1; i < count; ++i) levels.push_back(std::atoi(arguments[i]));
    if (levels.empty())
        for (size_t i = 1; i <= names.array_items().size(); ++i) levels.push_back(static_cast<int>(i));

    Scene* const scene = Scene::create();
    Director::getInstance()->runWithScene(scene);
    Director::getInstance()->runFrame(0);
    GameScreen* const screen = GameScreen::create();
    screen->services = _block3dLevelDirector();
    screen->isTecLevel = screen->isCatOrTecLevel = true;
    screen->skin = blockBaseSkin_Tec::create();
    screen->themeAni = std::make_shared<QuietTheme>();
    scene->addChild(screen);
    for (const int level : levels) {
        Tally tally;
        while (tally.games < games) play(screen, journey, level, tally);
        std::ranges::sort(tally.shapes);
        const size_t won = tally.shapes.size();
        std::printf("%3d  won %3zu%%  %2d shapes  %d of %d lost at once\n", level, 100 * won / tally.games,
                    won ? tally.shapes[won / 2] : 0, tally.lostAtOnce, tally.games);
        std::fflush(stdout);
    }
    std::fflush(nullptr);
    std::filesystem::remove_all(folder);
    _exit(0);  // searches may still be running
}
