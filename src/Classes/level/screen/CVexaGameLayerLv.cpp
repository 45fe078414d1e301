/*
 * Passes touches to the board and shows the level's goals, score bar and line-clear effects around
 * it. createTargetsToNode builds one node for each entry of the board's goal list and, with
 * `keep`, stores them in goalNodes. updateGoalByIdx and getGoalPos2World find a goal there by its
 * index in that list, so they need that call first. Points go to the board before the bar is
 * filled from the board's values.
 */
#include "Classes/level/screen/CVexaGameLayerLv.h"

#include <algorithm>
#include <cmath>

#include "Classes/level/LevelServices.h"
#include "Classes/level/data/CbCfgLv.h"
#include "engine/actions/Calls.h"
#include "engine/base/Random.h"
#include "engine/drawing/AnimationCache.h"
#include "engine/scene/Director.h"
#include "engine/widgets/ProgressTimer.h"
#include "sdk/bridge/ActivityBridge.h"
#include "ui/compo/CompoNode.h"
#include "ui/qj/ccb.h"
#include "ui/qj/node.h"
#include "ui/qj/res.h"

using namespace engine;

namespace {

// Serves as the number of animations, as an argument of each one and, halved, as the point where
// the second group starts, so a change here affects all three.
constexpr int woodDrops = 60;

std::string woodDropName(int number) {
    return "xiaochu_" + std::to_string(number);
}

}  // namespace

void CVexaGameLayerLv::onLayerDidLoad() {
    QCoreLayer::onLayerDidLoad();
    fromDailyChallenge = layerData["fromDailyChallenge"].bool_value();
    isTecLevel = layerData["_isTecLevel"].bool_value();
    isCatOrTecLevel = isTecLevel || layerData["_isCatLevel"].bool_value();
    registerTouchListener();

    // The top bar moves down by half the notch: with a window height of 2000 and a share of 0.04,
    // the notch is 80 and the bar drops by 40.
    const float notch = Director::getInstance()->getWindowSize().height * getSafeAeraTopPercent();
    if (Node* const top = getMember("lnTopUi")) top->setPosition(top->getPosition() - Vec2(0, notch / 2));
    // `services` is used without a check, so it must be set before the layer finishes loading.
    services->shapeSystem->setDelegate(this);
}

// ---- Touches.

bool CVexaGameLayerLv::onTouchBegan(Touch* touch, Event* /*event*/) {
    // Between levels there is no board, and the result is then false.
    return board && board->onTouchBegan(touch);
}

void CVexaGameLayerLv::onTouchMoved(Touch* touch, Event* /*event*/) {
    if (board) board->onTouchMoved(touch);
}

void CVexaGameLayerLv::onTouchEnded(Touch* touch, Event* /*event*/) {
    if (board) board->onTouchEnded(touch);
}

void CVexaGameLayerLv::onTouchCancelled(Touch* touch, Event* /*event*/) {
    if (board) board->onTouchCancelled(touch);
}

// ---- Goals.

Node* CVexaGameLayerLv::createGoalCcb(const std::string& element, int count) {
    auto* const goal = qj::ccb::safeLoadFromCCB<QCoreLayer*>("target.lumora");
    if (!goal) return nullptr;
    for (const char* const picture : {"spTarget1", "spTarget2"})
        goal->setQjSpriteFrame(picture, "goal_" + element + ".png");
    goal->setQjLableStr("lbTarget", std::to_string(count));
    return goal;
}

void CVexaGameLayerLv::createTargetsToNode(Node* node, bool keep, float scale) {
    // The nodes for mail and music boxes belong to the scene file, so they stay when the nodes of the last
    // level's goals are removed.
    const auto& names = _block3dLevelConfig()->eleTypeNames;
    const std::map<std::string, Node*> special = {{names.at(eEleMail), getMember("mailGoal")},
                                                  {names.at(eEleMusicBox), getMember("musicGoal")}};
    // Loops over a copy of the child list, because removeFromParent changes the list itself. The
    // RefPtrs keep the children alive meanwhile.
    for (const RefPtr<Node>& child :
         std::vector<RefPtr<Node>>(node->getChildren().begin(), node->getChildren().end()))
        if (std::ranges::none_of(special, [&](const auto& one) { return one.second == child.get(); }))
            child->removeFromParent();
    if (keep) goalNodes.clear();

    const auto& goals = board->getGoals();
    if (goals.empty()) return;
    // Each goal is centred in an equal share of the width: 300 for three goals gives a step of 100
    // and places at 50, 150 and 250.
    const int step = static_cast<int>(node->getContentSize().width / static_cast<float>(goals.size()));
    int x = step / 2;
    for (const auto& [element, count] : goals) {
        Node* const goal = createGoalCcb(element, count);
        // An entry is added even if the goal's node failed to load, so that positions here still
        // match those in the board's goal list.
        if (keep) goalNodes.emplace_back(dynamic_cast<QCoreLayer*>(goal));
        if (goal) {
            goal->setPosition(static_cast<float>(x), node->getContentSize().height / 2);
            node->addChild(goal);
            goal->setScale(scale);
            const auto own = special.find(element);
            // The scene's own mail or music box node is moved to the same place as the goal that
            // counts it.
            if (keep && own != special.end() && own->second) own->second->setPosition(goal->getPosition());
        }
        x += step;
    }
}

void CVexaGameLayerLv::updateGoalByIdx(int goal) {
    const auto& [element, count] = board->getGoals().at(goal);
    // The score goal has no count to update here; updateScore moves the bar for it.
    if (element == _block3dLevelConfig()->eleTypeNames.at(eEleScore)) return;
    QCoreLayer* const shown = goalNodes.at(goal);
    // A finished goal plays only its animation; its label is not set to 0.
    if (count < 1) return shown->playAnimation("shouji_wancheng");
    shown->setQjLableStr("lbTarget", std::to_string(count));
    shown->playAnimation("shouji_1");
}

Vec2 CVexaGameLayerLv::getGoalPos2World(int goal) {
    return qj::node::nodePos2WorldPos(goalNodes.at(goal));
}

// ---- Score.

// Fills the score bar up to `value` out of `target`. A target of 0 counts as reached.
float CVexaGameLayerLv::fillProgressArea(int value, int target, QCoreLayer* layer, bool animate) {
    auto* const bar = layer->getMember<ProgressTimer>("scoreProgress");
    const WeakPtr<Node> marker = layer->getMember("scoreFeature");
    if (!bar || !marker) return 0;
    const int shown = std::min(value, target);
    // 150 of 200 gives 75. With 250 of 200, `shown` is already cut to 200, which gives 100. The
    // test for 0 avoids a division by zero.
    const float percent =
        target == 0 ? 100 : std::min(100.0f, static_cast<float>(shown) / static_cast<float>(target) * 100);
    // The bar is held weakly because the marker's tween calls this in later frames, when the bar
    // may be gone.
    const auto moveMarker = [marker, place = WeakPtr<Node>(bar)](float reached) {
        if (place) marker->setPosition(CompoNode::GetOrCreateFrom(place)->getPosByPercent(reached, 50));
    };

    if (animate) {
        constexpr float seconds = 0.3f;
        // Starts from what the bar shows now, so it moves on from there instead of jumping. The
        // two number labels are written only when not animating.
        const float from = bar->getPercentage();
        const auto fill = [bar](float reached) { bar->setPercentage(reached); };
        bar->runAction(FloatTween::create(seconds, from, percent, fill));
        marker->runAction(FloatTween::create(seconds, from, percent, moveMarker));
        return seconds;
    }
    // A tween that is still running would overwrite the values set below in its next frame, so
    // both are stopped first.
    bar->stopAllActions();
    marker->stopAllActions();
    bar->setPercentage(percent);
    moveMarker(percent);
    layer->setQjLableStr("progressNow", std::to_string(shown));
    layer->setQjLableStr("progressHead", std::to_string(target));
    return 0;
}

void CVexaGameLayerLv::updateScore(int add) {
    board->goalAchieved(eEleScore, add, false);
    if (isCatOrTecLevel && board->hasGoalOfType(eEleScore))
        fillProgressArea(board->getScore(), board->getNum2Goal(eEleScore, false), this, true);
}

// Only sets the flag: a later call without a record leaves it true.
void CVexaGameLayerLv::playScorePluseAni(bool scored) {
    if (scored && board->isNewRecord()) scorePulse = true;
}

void CVexaGameLayerLv::playEraseTip(Vec2 position, int lines) {
    if (lines < 1 || !showEraseTip) return;
    auto* const tag = qj::ccb::safeLoadFromCCB<QCoreLayer*>("scoreTag.lumora");
    if (!tag) return;
    tag->setPosition(position);
    addChild(tag, 100);
    // Clearing 8 lines plays "6x", as the number is capped at 6. The tag removes itself when its
    // animation ends.
    tag->playAnimation(std::to_string(std::min(lines, 6)) + "x", [tag] { tag->removeFromParent(); });
    if (lines > 2) playAnimation("zhendong");
}

// ---- Falling wood.

// Makes the animations of falling wood. Half of them begin with the middle picture, and each plays at a speed
// of its own.
void CVexaGameLayerLv::cacheWoodDropAni() {
    for (int number = 1; number <= woodDrops; ++number) {
        // Animations 1 to 30 begin at picture 0, and 31 to 60 at picture 30.
        const int first = number <= woodDrops / 2 ? 0 : woodDrops / 2;
        const float framesPerSecond = Random::real(44, 54);
        // The time for one frame is passed, not the speed: 50 frames per second becomes 0.02
        // seconds.
        qj::res::cacheAnimationAni("xiaochu_%d.png", woodDrops, first, 1 / framesPerSecond,
                                   woodDropName(number), 4294967294u);
    }
}

// Builds the names with the same function as cacheWoodDropAni, so that exactly those entries are
// removed.
void CVexaGameLayerLv::uncacheWoodDropAni() {
    for (int number = 1; number <= woodDrops; ++number)
        AnimationCache::getInstance()->remove(woodDropName(number));
}
