// What the strategies of every group deal in the first games of players good and bad.

#include <algorithm>
#include <memory>
#include <utility>

#include "Board.h"
#include "Classes/dealing/BlockShapeSystem.h"
#include "Signature.h"
#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/files/FileUtils.h"
#include "engine/files/UserStore.h"
#include "engine/scene/Director.h"
#include "engine/time/Scheduler.h"

namespace {

constexpr int groups[] = {5,  6,  7,  8,  9,  10,  11,  12,  13,  14,  17,  18,  21,   23,   27,   28,
                          29, 30, 31, 32, 33, 103, 104, 105, 201, 202, 203, 204, 9996, 9997, 9998, 9999};
constexpr int front5Scores[] = {0, 2000, 5000};
constexpr int deals = 25, secondsForPlacement = 3;
constexpr double now = 1.7e9;  // seconds since 1970

// These take the best that they find in their time.
bool hangsOnTime(RefreshShapeType kind) {
    using enum RefreshShapeType;
    return kind == BinSi || kind == BiSi || kind == BiHuo || kind == XianJing ||
           kind == TianKuai_LowSkillGaoOuHe;
}

// Stands between the strategies and their searches. These run one after the other, on this thread, and a
// template pick stands in for those that hang on time, or a failure.
class Searches : public BlockShapeDirector, public BSBlockShapeStrategyDelegate {
public:
    explicit Searches(Digest& digest) : digest(digest) {}

    void refreshBy(RefreshShapeType kind) override {
        digest.add(kind, getHardLevel(), *candidateWeights);
        asked = kind;
        BlockShapeDirector::refreshBy(hangsOnTime(kind) ? RefreshShapeType::Template : kind);
    }
    void limitTimeTask(int /*milliseconds*/, Task task, GameCallback callback) override {
        next = [task = std::move(task), callback = std::move(callback)] {
            const SubThreadReturn result = task({});
            callback(result.solvable, result);
        };
    }
    void runAll() {
        while (const auto search = std::exchange(next, nullptr)) search();
    }

    void initStartegy(int /*strategyGroupId*/) override {}
    void calculateChukuai(GameCallback /*callback*/) override {}
    void reliveChukuai(GameCallback /*callback*/) override {}
    void chukuaiCallBack(const SubThreadReturn& result, RefreshShapeType kind, bool solvable) override {
        if (!hangsOnTime(asked)) return controller->chukuaiCallBack(result, kind, solvable);
        const bool fails = engine::Random::integer(0, 2) == 0;
        controller->chukuaiCallBack(fails ? SubThreadReturn() : result, asked, solvable && !fails);
    }

    SS::BlockShapeStrategyCtrlBase* controller = nullptr;

private:
    Digest& digest;
    RefreshShapeType asked = RefreshShapeType::Template;
    std::function<void()> next;
};

class Player : public BlockShapeDelegate {
public:
    Player(Digest& digest, int strategyGroup, int front5Score)
        : digest(digest), days(front5Score > 0 ? 3 : 0), searches(std::make_shared<Searches>(digest)) {
        const bool playsLevels = strategyGroup == 9996 || strategyGroup == 9997;
        BlockShapeSystemSetupParams params;
        params.strategyGroupId = strategyGroup;
        params.ctrlDataKey = "signature choice";
        params.strategyDataKey = "signature state";
        for (const std::string& key : {statsKey, params.ctrlDataKey, params.strategyDataKey})
            engine::UserStore::getInstance()->remove(key);

        templates.init("AllBlockShapes.json",
                       playsLevels ? "ShapeGenTest_block3dlevel.csv" : "ShapeGenTest.csv");
        templates.setAllShapeTemplateID(params.allTemplateId);
        data = DataForSolution2::create(statsKey);
        data->setShapeTemplate(&templates);
        data->setDirector(searches);
        data->setFront5Score(front5Score);
        controller = createController(params);
        controller->setDataFs(data.get());
        controller->setShapeTemplate(&templates);
        controller->delegate = this;
        controller->initStartegy(strategyGroup);
        controller->director = searches;
        searches->controller = controller.get();
        searches->setSSDelegate(std::shared_ptr<BSBlockShapeStrategyDelegate>(searches, searches.get()));
    }

    int getFirstLaunchSec() override { return static_cast<int>(now) - days * 86400; }
    bool maxLevelGreaterThan(int /*level*/) override { return days > 0; }
    int getLucky() override { return 6; }

    // Until the deals are over or a game is lost for the second time.
    void play() {
        lookAtBoard();
        data->onLevelBegin(info);
        controller->onLevelBegin(info);
        bool mayRelive = true;
        for (bool relive = false; info.wave < deals; ++info.wave) {
            requestShapes(relive);
            relive = !placeShapes();
            if (relive && !std::exchange(mayRelive, false)) break;
        }
        controller->onLevelEnd();
    }

private:
    void requestShapes(bool relive) {
        const GameCallback take = [this](bool, const SubThreadReturn& result) {
            digest.add(result.shapeIds);
            shapes = result.shapeCells;
        };
        data->boardAnalysis([this, relive, take] {
            relive ? controller->reliveChukuai(take) : controller->calculateChukuai(take);
        });
        searches->runAll();
    }

    bool placeShapes() {
        for (size_t left = shapes.size(); left > 0; --left) {
            const auto placement = board.bestPlacement(shapes);
            if (!placement) return false;
            shapes[placement->slot].clear();
            board.place(*placement);
            info.placedSlot = placement->slot;
            info.linesCleared = placement->linesCleared;
            info.combo = info.linesCleared > 0 ? info.combo + 1 : 0;
            info.timeUsed += secondsForPlacement;
            info.goalProgress = std::min(info.goalProgress + info.linesCleared, 100);
            engine::Director::getInstance()->getScheduler()->update(secondsForPlacement);
            lookAtBoard();
            info.score += controller->dealPutShape(info);
            digest.add(info.score);
            data->dealPutShape(info);
        }
        return true;
    }

    void lookAtBoard() {
        info.board = board.grid();
        info.filledCount = board.filledCount();
        info.emptyCount = 64 - info.filledCount;
    }

    const std::string statsKey = "signature";
    Digest& digest;
    const int days;  // since the first launch
    std::shared_ptr<Searches> searches;
    ShapeTemplateManager templates;
    std::unique_ptr<DataForSolution2> data;
    std::unique_ptr<SS::BlockShapeStrategyCtrlBase> controller;

    Board board;
    sGameInfo info;
    std::vector<std::vector<engine::Vec2>> shapes;  // placed ones have no cells
};

}  // namespace

void addDeals(Digest& digest) {
    engine::FileUtils::getInstance()->addSearchPath("res");
    engine::Clock::setSource([] { return now; });
    for (const int group : groups)
        for (const int front5Score : front5Scores) Player(digest, group, front5Score).play();
    engine::Clock::setSource({});
}
