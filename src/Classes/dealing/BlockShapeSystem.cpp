/*
 * Joins the parts that deal shapes for a game screen: the player's data, the shape templates, the
 * controller and the director that runs the searches. `setup` must come before level events and
 * requests, because it makes the data and the controller that they use. A request goes from
 * `refreshBy` through the board analysis to the controller, and the answer returns through a
 * callback that first checks whether the screen still exists.
 */
#include "Classes/dealing/BlockShapeSystem.h"

#include <utility>

std::shared_ptr<BlockShapeSystem> BlockShapeSystem::create(std::shared_ptr<BlockShapeDirector> director) {
    if (!director) director = BlockShapeDirector::create();
    // The constructor is private, so `std::make_shared` could not call it.
    return std::shared_ptr<BlockShapeSystem>(new BlockShapeSystem(std::move(director)));
}

BlockShapeSystem::~BlockShapeSystem() {
    director->dropRequest();  // the director may live on, but must not answer this system any more
}

void BlockShapeSystem::setup(const BlockShapeSystemSetupParams& record) {
    params = record;
    if (controller) return;

    dataFs = DataForSolution2::create(params.statsKey);
    shapeTemplate.init("AllBlockShapes.json", params.weightFile);
    shapeTemplate.setAllShapeTemplateID(params.allTemplateId);
    // `dataFs` and the controller get plain pointers to this member, which stays in place as long
    // as the system exists.
    dataFs->setShapeTemplate(&shapeTemplate);

    controller = createController(params);
    controller->setDataFs(dataFs.get());
    controller->setShapeTemplate(&shapeTemplate);
    controller->delegate = params.delegate;
    controller->initStartegy(params.strategyGroupId);

    director->setTimeLimit(params.timeLimit);
    // This pointer to the controller keeps the whole system alive, not only the controller. So both still
    // exist when the director reports a result.
    director->setSSDelegate(
        std::shared_ptr<BSBlockShapeStrategyDelegate>(shared_from_this(), controller.get()));
    controller->director = director;
    dataFs->setDirector(director);
}

void BlockShapeSystem::setDelegate(BlockShapeDelegate* screen) {
    controller->delegate = screen;
}

void BlockShapeSystem::onLevelBegin(const sGameInfo& info) {
    dataFs->onLevelBegin(info);
    controller->onLevelBegin(info);
}

int BlockShapeSystem::dealPutShape(sGameInfo& info) {
    const int points = controller->dealPutShape(info);
    // The points are added before `dataFs` sees the placement, so that its best scores include
    // them: a score of 100 and 20 points are noted as 120.
    info.score += points;
    dataFs->dealPutShape(info);
    return points;
}

void BlockShapeSystem::onLevelEnd() {
    dataFs->onLevelEnd();
    controller->onLevelEnd();
}

void BlockShapeSystem::refreshBy(bool relive, GameCallback callback) {
    // Keeps the screen that is set at the time of the request. A later `setDelegate` does not
    // redirect the answer.
    const GameCallback toScreen = [screen = controller->delegate, callback = std::move(callback)](
                                      bool solvable, const SubThreadReturn& result) {
        if (!screen.isGone()) callback(solvable, result);
    };
    // The waiting function holds only a weak pointer, so an unfinished analysis does not keep the
    // system alive. Once locked, the pointer keeps the system until the controller has taken the
    // request.
    dataFs->boardAnalysis([weak = weak_from_this(), relive, toScreen] {
        const auto system = weak.lock();
        if (!system) return;
        if (relive) {
            system->controller->reliveChukuai(toScreen);
        } else {
            system->controller->calculateChukuai(toScreen);
        }
    });
}

int BlockShapeSystem::getHunLuanDuForEditor(const BoardGrid& board) {
    // Uses the same candidates and level as `DataForSolution2::boardAnalysis`, so both rate a
    // board alike.
    director->setBoardAndShapesGroup(board, shapeTemplate.getAllTemplateSG(), 1);
    return director->getHunLuanDu();
}

int BlockShapeSystem::getFront5Score() const {
    return dataFs->getFront5Score();
}

void BlockShapeSystem::setFront5Score(int score) {
    dataFs->setFront5Score(score);
}

bool BlockShapeSystem::isUseUniqueTipByStrategy() const {
    return controller->getUseTip();
}

float BlockShapeSystem::getGlobalScoreScale() const {
    return controller->getScoreScale();
}

float BlockShapeSystem::getGlobalJewelScale() const {
    return controller->getJewelScale();
}

std::string BlockShapeSystem::getStrategyDebugInfo() const {
    return controller->levelDebugText + controller->requestDebugText;
}
