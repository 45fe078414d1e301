// Shows the goals of a level and the score.

#include <algorithm>

#include "Classes/level/data/CbCfgLv.h"
#include "Classes/level/flow/lvblockController2.h"
#include "Classes/level/skins/blockBaseSkin.h"
#include "ui/qj/node.h"

using namespace engine;

static constexpr const char* goalNodeName = "goalNode";

// Prepares the texts that tell scenes of the level's goals. If there is a score goal, the texts name no other
// goal.
void lvblockController2::setGoalTexts() {
    if (board->hasGoalOfType(eEleScore)) {
        goalTypeText = "分数目标";
        goalCountText = "1";
        goalScoreText = std::to_string(board->getNum2Goal(eEleScore, false));
        currentScoreText = std::to_string(getScoreReached());
    } else {
        goalTypeText = "收集目标";
        goalCountText = std::to_string(std::min(board->getGoals().size(), gameGoals.size()));
        currentScoreText = "0";
    }
}

// ---- The pictures of the goals, with the amounts left.

void lvblockController2::createTargets() {
    const auto goals = board->getGoals();
    for (const auto* const places : {&gameGoals, &hintGoals}) {
        for (size_t i = 0; i < places->size(); ++i) {
            Node* const place = (*places)[i];
            if (!place) continue;
            if (Node* const old = place->getChildByName(goalNodeName)) old->removeFromParent();
            if (i >= goals.size()) continue;
            Node* const goal = createGoal(goals[i].first, goals[i].second);
            if (!goal) continue;
            goal->setName(goalNodeName);
            qj::node::addNode2Center(place, goal, 0);
        }
    }
}

Node* lvblockController2::createGoal(const std::string& name, int count) const {
    Node* const goal = skin->getGoalNode(name);
    if (goal) showGoal(goal, count == 0 ? "完成状态" : "常态", count);
    return goal;
}

void lvblockController2::showGoal(Node* goal, const std::string& state, int count) {
    CompoZintra::runFunc(goal, "更新收集物状态", {}, {{"状态", state}, {"数量", std::to_string(count)}});
}

void lvblockController2::updateGoal(int goal, bool arrived) {
    const auto index = static_cast<size_t>(goal);
    if (!board || index >= std::min(board->getGoals().size(), gameGoals.size()) || !gameGoals[index]) return;
    const auto& [name, count] = board->getGoals()[index];
    Node* const shown = gameGoals[index]->getChildByName(goalNodeName);
    if (!shown || name == _block3dLevelConfig()->eleTypeNames.at(eEleScore)) return;
    showGoal(shown, arrived && count == 0 ? "完成状态" : "收集状态", count);
}

void lvblockController2::updateGoalByIdx(int goal) {
    updateGoal(goal, false);
}

void lvblockController2::updateGoalByIdxNoAni(int goal) {
    updateGoal(goal, true);
}

// Returns where the page shows this goal, as a point of the world. Goals without a place of their own share
// the last place.
Vec2 lvblockController2::getGoalPos2World(int goal) {
    const Node* const place = gameGoals[std::min(static_cast<size_t>(goal), gameGoals.size() - 1)];
    return place ? qj::node::posAtNode(place, {0.5f, 0.5f}, true) : Vec2();
}

// ---- Score.

int lvblockController2::getScoreReached() const {
    return board->getNum2Goal(eEleScore, false) - board->getNum2Goal(eEleScore, true);
}

// Tells the scene how many percent of the score goal are reached, because the scene's trees cannot divide.
void lvblockController2::shareScorePercentage() const {
    const int target = board->getNum2Goal(eEleScore, false);
    CompoZintra::GetOrCreateFrom(gamePage)->setCoderVar(
        "分数百分比", std::to_string(target == 0 ? 0 : getScoreReached() * 100 / target));
}

static constexpr const char* rollKey = "rollScore";

void lvblockController2::updateScore(int add) {
    board->goalAchieved(eEleScore, add, false);
    if (board->hasGoalOfType(eEleScore) && !board->isScheduled(rollKey)) rollScore();
}

// Lets the shown score roll up to the present score. If points are added meanwhile, the score rolls once more
// afterwards, so that the number never jumps.
void lvblockController2::rollScore() {
    constexpr float seconds = 0.4f;  // the length of the scene's own score animation
    const int score = getScoreReached();
    shareScorePercentage();
    CompoZintra::runFunc(gamePage, "进度条增长动画", {},
                         {{"更新当前分数", std::to_string(score)},
                          {"目标分数", std::to_string(board->getNum2Goal(eEleScore, false))}});
    const auto goOn = [this, score](float) {
        if (getScoreReached() != score) rollScore();
    };
    board->scheduleOnce(goOn, seconds, rollKey);
}

Node* lvblockController2::getCovers(int slot) {
    return covers.at(slot);
}
