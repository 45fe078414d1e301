// Computes checksums of which lines are full when some cells are filled, on classic boards and on boards of
// levels.

#include <cstdlib>
#include <random>

#include "Behaviour.h"
#include "Classes/board/CBoard.h"
#include "Classes/board/EraseLines.h"
#include "Classes/level/Block3dLevelDirector.h"
#include "Classes/level/board/CVexaBoardLv.h"
#include "Classes/level/skins/BlockBaseAni.h"
#include "Classes/level/skins/blockBaseSkin_Tec.h"
#include "engine/base/ReleasePool.h"
#include "engine/files/FileUtils.h"
#include "engine/scene/Director.h"
#include "engine/scene/GLView.h"
#include "ui/core/QCoreLayer.h"

using namespace engine;

namespace {

// Each checksum covers 20 * 20 = 400 drops. A change to any of these numbers changes the sequence
// of draws, and with it the boards and cells that are tested.
constexpr int columns = 8, rows = 7, boardCount = 20, drops = 20;

// All random choices come from this one generator, so the order of the draws decides every board.
// Both public functions seed it anew, which makes their checksums independent of which runs first.
std::mt19937 chance;

// Returns a number from 0 to `count` - 1, so `count` must be above zero. The remainder gives the
// same number with every standard library, whereas the results of the standard distributions may
// differ between them.
int drawn(int count) {
    return static_cast<int>(chance() % static_cast<unsigned>(count));
}

// Returns the cells of a random rectangle on the board. Some of them may already hold tiles.
std::vector<Vec2> someCells() {
    // Both sides are 1 to 3 cells long. The width is drawn before the height, and swapping them
    // would give other rectangles.
    const int width = 1 + drawn(3), height = 1 + drawn(3);
    // The range shrinks with the size, so that the rectangle stays on the board: a width of 3
    // leaves 0 to 5 for `left`, and the last column is at most 7.
    const int left = drawn(columns - width + 1), top = drawn(rows - height + 1);
    std::vector<Vec2> cells;
    // Goes row by row. With width 2, left 5 and top 1, cell 3 lands on (5 + 1, 1 + 1) = (6, 2).
    for (int cell = 0; cell < width * height; ++cell)
        cells.emplace_back(left + cell % width, top + cell / width);
    return cells;
}

// Calls `add` for most cells of a board, chosen at random.
template <class Add>
void fill(Add add) {
    // Seven of eight cells are filled on average, about 49 of the 56. Draws made inside `add` fall
    // between those for the cells, so they shift what follows.
    for (int y = 0; y < rows; ++y)
        for (int x = 0; x < columns; ++x)
            if (drawn(8) > 0) add(x, y);
}

RefPtr<CBoard> classicBoard() {
    RefPtr<CBoard> board = createObject<CBoard>();
    board->initWithMapCfg({.mapSz = {columns, rows},
                           .tileSz = {20, 20},
                           .defValue = -1,
                           .mapOffset = {},
                           .containerSz = {320, 240},
                           .containerOffset = {}});
    fill([&](int x, int y) {
        CEntity* const tile = createObject<CEntity>();
        tile->setPosAndBoard({static_cast<float>(x), static_cast<float>(y)}, board);
        // Values run from 1 to 6 and so never equal the board's `defValue` of -1.
        tile->setValue(1 + drawn(6));
        board->insertTile(tile, {-1, -1});
    });
    return board;
}

class LevelOfChance : public BlockBaseAni {
public:
    // Ignores the file and the level and draws a new set of tiles at each call, so every call
    // moves the shared generator on.
    BlockBaseAni_LevelConfig onGetLevelConfig(const std::string& /*file*/, int /*level*/) override {
        BlockBaseAni_LevelConfig level;
        level.size = {columns, rows};
        fill([&](int x, int y) { level.tiles.push_back({drawn(8) ? eEleNormal : eEleMagnet, x, y}); });
        return level;
    }
};

// A level screen with nothing but the board.
class LevelStage : public QCoreLayer, public LevelScreen {
public:
    static LevelStage* create() { return createObject<LevelStage>(); }
    QCoreLayer* getScreenLayer() override { return this; }

    // Clears away the layers of the previous board first, then builds fresh ones. The board gets a
    // pointer to this stage, so the stage has to outlive it.
    RefPtr<CVexaBoardLv> nextBoard() {
        removeAllChildren();
        CVexaBoardLvParams params;
        params.gameLayer = this;
        params.replay = true;
        for (Node** const layer :
             {&params.tileLayer, &params.flyLayer, &params.effectLayer, &params.shapeLayer}) {
            *layer = Node::create();
            (*layer)->setContentSize({592, 592});
            addChild(*layer);
        }
        // Has to follow the loop, which sets `shapeLayer`. All three slots share that layer.
        params.slotTouchNodes.assign(3, params.shapeLayer);
        RefPtr<CVexaBoardLv> board = new CVexaBoardLv(params);
        // Gives up the reference that came with `new`. The one held by `board` keeps the object
        // alive and passes to the caller.
        board->release();
        return board;
    }
};

RefPtr<LevelStage> levelStage() {
    // Must be set before the view is created. The last argument keeps a driver that the
    // environment already names.
    setenv("SDL_VIDEODRIVER", "offscreen", false);
    Director* const director = Director::getInstance();
    if (!director->getView()) director->setView(GLView::create("bench"));
    FileUtils::getInstance()->addSearchPath("res");
    _block3dLevelDirector()->resetShapeSystem();
    RefPtr<LevelStage> stage = LevelStage::create();
    stage->services = _block3dLevelDirector();
    stage->isTecLevel = stage->isCatOrTecLevel = true;
    stage->skin = blockBaseSkin_Tec::create();
    stage->themeAni = std::make_shared<LevelOfChance>();
    return stage;
}

}  // namespace

void addClassicLines(Digest& digest) {
    chance.seed(1);
    for (int i = 0; i < boardCount; ++i) {
        const RefPtr<CBoard> board = classicBoard();
        for (int drop = 0; drop < drops; ++drop) {
            // Nothing here puts the drawn cells on the board, so a drop is a question about the
            // board and not a move in a game. A drop that fills no line adds nothing to the
            // digest.
            for (const EraseObj& line : findFullLines(*board, someCells()).lines) {
                digest.add(line.axis, line.lineIdx, line.sideDirA, line.sideDirB);
                for (const EraseObj::LineCell& one : line.lineCells) digest.add(one.cell, one.step);
            }
        }
    }
}

void addLevelLines(Digest& digest) {
    chance.seed(1);
    const RefPtr<LevelStage> stage = levelStage();
    for (int i = 0; i < boardCount; ++i) {
        const RefPtr<CVexaBoardLv> board = stage->nextBoard();
        for (int drop = 0; drop < drops; ++drop) {
            const std::vector<Vec2> cells = someCells();
            // All cells of a drop share one type, drawn once after the cells: a magnet in one of
            // four drops.
            const std::vector<int> types(cells.size(), drawn(4) ? eEleNormal : eEleMagnet);
            for (const EraseObjLv& line : board->getEraseStatic(cells, types).lines) {
                digest.add(line.axis, line.lineIdx, line.sideDirA, line.sideDirB, line.full, line.magnetLine);
                for (const EraseObjLv::LineCell& one : line.lineCells) digest.add(one.cell, one.step);
            }
        }
    }
    // No frames run here that could empty the pool, so the objects left in it are let go at the
    // end.
    ReleasePool::drain();
}
