// The goals of a level: counts what was collected, and chooses the elements that must come into the game.

#include <algorithm>
#include <numeric>

#include "Classes/level/board/CVexaBoardLv.h"
#include "Classes/level/data/CbCfgLv.h"
#include "Classes/level/data/TileKind.h"
#include "Classes/level/tiles/CSameTileManger.h"
#include "engine/actions/Calls.h"
#include "engine/actions/Ease.h"
#include "engine/actions/Looks.h"
#include "engine/actions/Moves.h"
#include "engine/actions/Sequence.h"
#include "engine/base/Random.h"
#include "engine/labels/Label.h"
#include "ui/qj/other.h"

using namespace engine;

namespace {

using Goals = std::vector<std::pair<std::string, int>>;

bool isComplete(const Goals& goals) {
    return std::ranges::all_of(goals, [](const auto& goal) { return goal.second <= 0; });
}

int typeOf(const std::string& goalName) {
    return _block3dLevelConfig()->eleNameTypes[goalName];
}

// Returns the element type that has to come into the game for this goal.
int bringerOf(const std::string& goalName) {
    const TileKind* const kind = findTileKind(typeOf(goalName));
    return kind && kind->broughtBy ? kind->broughtBy : typeOf(goalName);
}

// Returns one of the types at random, or 0 when the list is empty.
int drawOne(const std::vector<int>& types) {
    if (types.empty()) return eEleNone;
    return Random::oneOf(types);
}

}  // namespace

int CVexaBoardLv::getIdxOfGoal(int type) const {
    const std::map<int, std::string>& names = _block3dLevelConfig()->eleTypeNames;
    const auto name = names.find(type);
    if (name == names.end()) return -1;
    const auto goal = std::ranges::find(_lvlCfg.goals, name->second, &Goals::value_type::first);
    return goal == _lvlCfg.goals.end() ? -1 : static_cast<int>(goal - _lvlCfg.goals.begin());
}

int CVexaBoardLv::getNum2Goal(int type, bool save) const {
    const int goal = getIdxOfGoal(type);
    const Goals& goals = save ? _lvlCfgState.goals : _lvlCfgOrigin.goals;
    return goal < 0 ? 0 : goals[goal].second;
}

bool CVexaBoardLv::checkGameFinished(bool save) const {
    return isComplete(save ? _lvlCfgState.goals : _lvlCfg.goals);
}

bool CVexaBoardLv::goalAchieved(int type, int amount, bool save) {
    const int goal = getIdxOfGoal(type);
    if (goal < 0 || (save && finish) || (!save && checkGameFinished(false))) return true;
    int& left = (save ? _lvlCfgState : _lvlCfg).goals[goal].second;
    const int before = left;
    left = std::max(0, before - amount);
    if (!save && before > 0) _gameLayer->updateGoalByIdx(goal);
    if (checkGameFinished(save)) {
        if (!finish) {
            finish = true;
            _gameLayer->onGoalsReached();
        }
        if (!save && !isScheduled(&CVexaBoardLv::checkGameOver)) schedule(&CVexaBoardLv::decideEnd);
    }
    return before <= amount;
}

bool CVexaBoardLv::areStoredGoalsShown() const {
    return std::ranges::equal(_lvlCfg.goals, _lvlCfgState.goals, std::less_equal(),
                              &Goals::value_type::second, &Goals::value_type::second);
}

void CVexaBoardLv::showStoredGoals() {
    for (size_t i = 0; i < _lvlCfg.goals.size(); ++i) {
        if (_lvlCfg.goals[i].second <= _lvlCfgState.goals[i].second) continue;
        _lvlCfg.goals[i] = _lvlCfgState.goals[i];
        _gameLayer->updateGoalByIdx(static_cast<int>(i));
    }
}

Vec2 CVexaBoardLv::getGoalWorldPosition(int type, Vec2 fallback) const {
    const int goal = getIdxOfGoal(type);
    return goal < 0 ? fallback : _gameLayer->getGoalPos2World(goal);
}

Vec2 CVexaBoardLv::getGoalPosition(int type, Vec2 fallback) const {
    const int goal = getIdxOfGoal(type);
    return goal < 0 ? fallback : _tileLayer->convertToNodeSpace(_gameLayer->getGoalPos2World(goal));
}

// Counts the collected amount towards the goal, and shows it as a number that flies from `worldPoint` to the
// goal's picture.
void CVexaBoardLv::play_achievedTargetGoalCount_ani(int type, int amount, Vec2 worldPoint) {
    Label* const label = Label::createWithBitmapFont(std::to_string(amount), "target_ziti.fnt");
    Node* const number = label ? label : Node::create();
    const Vec2 start = _effectLayer->convertToNodeSpace(worldPoint);
    const Vec2 target = _effectLayer->convertToNodeSpace(getGoalWorldPosition(type, worldPoint));
    number->setPosition(start);
    number->setScale(0.6f);
    goalAchieved(type, amount, true);

    constexpr float speed = 600;  // points a second
    const auto appear =
        Spawn::create(EaseIn::create(MoveBy::create(0.3f, {30, 30}), 0.3f), ScaleTo::create(0.4f, 1));
    const auto fly = EaseOut::create(MoveTo::create(start.distance(target) / speed, target), 1.7f);
    const auto arrive = CallFunc::create([this, type, amount] { goalAchieved(type, amount, false); });
    number->runAction(Sequence::create({appear, fly, arrive, RemoveSelf::create()}));
    _effectLayer->addChild(number, 2000);
}

int CVexaBoardLv::getProgressTotal() const {
    const auto sum = [](const Goals& goals) {
        return std::accumulate(goals.begin(), goals.end(), 0,
                               [](int total, const auto& goal) { return total + goal.second; });
    };
    const int total = sum(_lvlCfgOrigin.goals);
    return total ? (total - sum(_lvlCfgState.goals)) * 100 / total : 0;
}

// ---- Elements that must come into the game for the goals.

struct CVexaBoardLv::GoalCandidates {
    std::vector<int> forShapes, specials;
    bool anyPresent = false;  // whether the board or a dealt shape already has some of the wanted elements
};

// Finds the elements that must still come into the game: the board and the dealt shapes have too few of them
// for the goals.
CVexaBoardLv::GoalCandidates CVexaBoardLv::findGoalCandidates() const {
    std::map<int, int> wanted;
    for (const auto& [name, amount] : _lvlCfgState.goals)
        if (amount > 0) wanted[bringerOf(name)] += amount;

    GoalCandidates found;
    for (const auto& [type, amount] : wanted) {
        const CSameTileManger* const manger = mangerOf(type);
        if (!manger) continue;
        const auto dealt = _dealGoalElements.find(type);
        const int present = manger->getTileCnt() + (dealt == _dealGoalElements.end() ? 0 : dealt->second);
        // If the board has a cannon, shapes need not bring balls, because the cannon makes them.
        const bool isEnough = type == eEleBall
                                  ? mangerOf(eEleCannon)->getTileCnt() > 0 || beCurBoardBallEnough()
                                  : present >= amount;
        if (type == eEleBall ? isEnough : present > 0) found.anyPresent = true;
        if (isEnough) continue;
        const bool isSpecial = type == eEleTimerBomb || type == eEleSpecialBlock;
        (isSpecial ? found.specials : found.forShapes).push_back(type);
    }
    if (std::ranges::find(_lvlCfg.elementTypes, "Random") != _lvlCfg.elementTypes.end())
        found.forShapes.push_back(eEleRandom);
    return found;
}

int CVexaBoardLv::getAppearGoalElement(bool forDeal) {
    const GoalCandidates candidates = findGoalCandidates();
    if (forDeal) return drawOne(candidates.forShapes);
    if (candidates.specials.empty() || !doesSpecialTileAppear(candidates.anyPresent)) return eEleNone;
    if (drawOne(candidates.specials) == eEleTimerBomb) {
        changeANormalTileToBomb();
    } else {
        createASpecialTileToBlankPos();
    }
    return eEleNone;
}

bool CVexaBoardLv::doesSpecialTileAppear(bool anyPresent) {
    switch (_lvlCfgState.refreshAlg) {
        case 1:
            return qj::other::happen(15, 2);
        case 2:  // a special tile comes after one to six placements
            if (_specialCountdown < 0) _specialCountdown = Random::integer(1, 6);
            if (_specialCountdown > 1) {
                --_specialCountdown;
                return false;
            }
            _specialCountdown = -1;
            return true;
        case 3:
            return !anyPresent;
        default:
            return false;
    }
}

int CVexaBoardLv::getAppearGoalElement() const {
    struct Count {
        int come = 0, limit = 0;
    };
    std::map<int, Count> counts;
    for (size_t i = 0; i < _lvlCfgState.goals.size(); ++i) {
        const auto& [name, left] = _lvlCfgState.goals[i];
        if (left <= 0) continue;
        const int whole = _lvlCfgOrigin.goals[i].second;
        Count& count = counts[bringerOf(name)];
        count.come += whole - left;
        // The game brings at most a fifth more of these elements than the goal needs.
        count.limit += static_cast<int>(static_cast<float>(whole) * 1.2f);
    }
    std::vector<int> candidates;
    for (const auto& [type, count] : counts)
        if (const CSameTileManger* const manger = mangerOf(type);
            manger && count.come + manger->getTileCnt() < count.limit)
            candidates.push_back(type);
    return drawOne(candidates);
}
