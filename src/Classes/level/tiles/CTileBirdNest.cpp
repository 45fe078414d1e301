#include "Classes/level/tiles/CTileBirdNest.h"

#include <algorithm>

#include "Classes/level/board/CVexaBoardLv.h"
#include "Classes/level/tiles/flights.h"
#include "engine/actions/Looks.h"
#include "engine/actions/Moves.h"
#include "engine/actions/Sequence.h"
#include "ui/qj/node.h"

using namespace engine;
using json11::Json;

CTileBirdNest::CTileBirdNest(CVexaBoardLv* board, const std::vector<Vec2>& cells, int type,
                             const std::vector<int>& places)
    : CVexaTileLv(board, cells, type),
      _nestNode(flights::addScene("科技关卡版_收集物_能量球组.lumora", this)) {
    if (!_nestNode) return;

    // The balls in the scene, by their place. The scene hands them over one by one while it is set up.
    const auto named = std::make_shared<std::array<Node*, 4>>();
    CompoZintra* const logic = CompoZintra::GetOrCreateFrom(_nestNode);
    logic->registerOnNotify([named](lumora::ZintraZubManager*, lumora::NotifyDevelopmentWaiter*,
                                    const std::string& key, const std::string& parameter, bool, Node* ball) {
        if (key != "设置程序节点") return;
        for (size_t place = 0; place < named->size(); ++place)
            if (parameter == "能量球" + std::to_string(place + 1)) (*named)[place] = ball;
    });
    logic->runFunc("程序初始化", {}, {});
    showBallCount(places.size());
    for (size_t place = 0; place < named->size(); ++place) {
        Node* const ball = (*named)[place];
        if (std::ranges::find(places, static_cast<int>(place)) != places.end())
            _ballPlaces[place] = ball;
        else if (ball)
            ball->setVisible(false);  // this ball was collected before the level was stored
    }
}

void CTileBirdNest::showBallCount(size_t count) {
    CompoZintra::runFunc(_nestNode, "初始化_能量球组状态", {}, {{"能量球数量", std::to_string(count)}});
}

Json CTileBirdNest::serialize() const {
    Json::array places;
    for (int place = 0; place < 4; ++place)
        if (_ballPlaces[place]) places.push_back(place);
    Json::object state = CVexaTileLv::serialize().object_items();
    state["sublist"] = places;
    return state;
}

bool CTileBirdNest::beatWhenErase(float /*delay*/) {
    const auto holdsBall = [](const Node* ball) { return ball != nullptr; };
    const auto place = std::ranges::find_if(_ballPlaces, holdsBall);
    if (place == _ballPlaces.end()) {  // the nest never had a ball
        removeSelf();
        return true;
    }
    Node* const ball = *place;
    *place = nullptr;
    const auto left = static_cast<size_t>(std::ranges::count_if(_ballPlaces, holdsBall));

    const Vec2 start = qj::node::nodePos2WorldPos(ball);
    const Vec2 goal = _board->getGoalWorldPosition(eEleBirdNest, start);
    ball->setPosition(_effectLayer->convertToNodeSpace(start));
    qj::node::changeParentNode(ball, _effectLayer);
    ball->setScale(0.5f);
    _board->goalAchieved(eEleBirdNest, 1, true);
    showBallCount(left);

    // The nest's scene tells when a ball has arrived, so the nest stays until its last ball has reached the
    // goal.
    flights::whenNotified(_nestNode, "收集物飞行结束", [this, ball, left] {
        if (!ball->isVisible()) return;
        ball->setVisible(false);
        // Gives the ball back to the nest's scene, which still uses it.
        qj::node::changeParentNode(ball, _nestNode);
        _board->goalAchieved(eEleBirdNest, 1, false);
        if (left == 0) runAction(Sequence::create(ScaleTo::create(0.1f, 0), RemoveSelf::create()));
    });
    CompoZintra::runFunc(ball, "能量球收集动画", {}, flights::target(goal));
    return left == 0;
}
