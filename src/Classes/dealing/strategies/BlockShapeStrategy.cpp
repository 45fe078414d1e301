/*
 * Holds the state that the deal strategies share and carries a request through to its search.
 * `refreshData` copies the facts about game and player, from which `updateWaveWeight` and
 * `drawTraps` adapt the chances and set what is due. `ask` then resolves the placeholders in a
 * request and passes it to `refreashByShapeType`, which remembers it for the callback and for
 * later decisions. One list of keys serves both saving and loading, so a resumed game continues
 * with the same numbers.
 */
#include "Classes/dealing/strategies/BlockShapeStrategy.h"

#include <fmt/format.h>

#include <algorithm>
#include <map>
#include <typeinfo>

#include "Classes/dealing/BlockShapeStrategyCtrlBase.h"
#include "Classes/dealing/strategies/StrategyInfo.h"
#include "engine/base/Random.h"

namespace SS {

namespace {

using engine::Random;

// How long the easy deals at the start of a game last at least, in seconds and in waves. A wave is one deal.
struct EasyPhase {
    int seconds;
    int waves;
};

constexpr EasyPhase usualEasyPhase{60, 8};
// How long the easy deals last at least, for each `subId`. Other ids have `usualEasyPhase`.
const std::map<int, EasyPhase> easyPhases{
    {1, {120, 15}},  {2, {120, 15}},  {3, {120, 12}},  {4, {120, 10}},  {5, {60, 8}},  {6, {30, 8}},
    {11, {120, 15}}, {12, {120, 15}}, {13, {120, 12}}, {14, {120, 10}}, {15, {60, 8}}, {16, {30, 8}},
};

// The milestones that a score can pass, as shares of the best score. A best score below `lowestBestScore` is
// replaced by `lowestBestScore`. The stored list has two entries more than there are milestones.
constexpr double milestoneShares[] = {0.5, 0.6, 0.7, 0.8, 0.9, 1.0, 1.1, 1.2};
constexpr std::size_t storedMilestones = 10;
constexpr int lowestBestScore = 800;

// Indexed by `BSStatus`, so the order must stay that of the enum: W, A, M, B.
const char* const statusNames[] = {"W态", "A态", "M态", "B态"};

// An unlisted kind gives an empty text, so it cannot break the debug output.
std::string nameOf(RefreshShapeType kind) {
    const auto name = refreshTypeNames.find(static_cast<int>(kind));
    return name == refreshTypeNames.end() ? "" : name->second;
}

}  // namespace

// ---- The start of a game, and the state of the game before each deal

void BlockShapeStrategy::onBeginGame() {
    scoreMilestones.resize(storedMilestones);
    const auto phase = easyPhases.find(subId);
    const EasyPhase easy = phase == easyPhases.end() ? usualEasyPhase : phase->second;
    easySeconds = easy.seconds;
    easyWaveLimit = easy.waves;
    // `heldTemplate` reads these three members, so for these ids every request with one of the
    // three placeholders gets template 25.
    if (subId == 1 || subId == 11) fillTemplateId = openingTemplateId = openBoardTemplateId = 25;

    pendingBiSi = pendingXianJing = pendingGaoShuang = false;
    biSiRate = 10;
    // Out of 10000, so 5 percent of draws make something due at first. With `biSiRate` at 10, one
    // in ten of those is a death deal.
    xianJingRate = 500;
    gaoShuangRate = 90;
    xianJingHardLevel = 1;
    phaseTemplateId = 9;
    biSiBudget = 1;
    trapBudget = 1;
    gaoShuangBudget = 3;
    status = W;
    statusDeals = {};
}

void BlockShapeStrategy::refreshData() {
    BlockShapeStrategyBase::refreshData();
    const DataForSolution2& data = *controller->getDataFs();

    const sGameInfo& game = data.getGameInfo();
    score = game.score;
    wave = game.wave;
    emptyCells = game.emptyCount;
    filledCells = game.filledCount;
    gameSeconds = game.timeUsed;
    bestScore = game.highScore;
    levelId = game.levelId;
    levelProgress = game.goalProgress;
    levelReplays = game.replayCount;

    const sGameStrategyInfo& analysis = data.getGameStrategyInfo();
    hasHighHit = analysis.hasHighHit;
    chaos = analysis.hunLuanDu;

    const sStatInfo& player = data.getStatInfo();
    todaySessions = player.todaySessions;
    gamesPlayed = player.sessionCount;
    bestScoreToday = player.bestScoreToday;
    weekBestScore = player.weekBest;
    // The two lists may differ in length. When the player has fewer scores, the remaining entries
    // keep their values.
    const std::size_t scores = std::min(player.recentScores.size(), recentScores.size());
    std::copy_n(player.recentScores.begin(), scores, recentScores.begin());
}

// ---- Chances of special deals, and loops of deals

void BlockShapeStrategy::updateWaveWeight(const BiSiGrowth& growth) {
    if (wave == 11) ++biSiRate;

    // A best score of 300 counts as 800, so the first milestone lies above 400 points and not
    // above 150.
    const double reference = std::max(bestScore, lowestBestScore);
    for (std::size_t i = 0; i < std::size(milestoneShares); ++i) {
        if (scoreMilestones[i] != 0 || score <= milestoneShares[i] * reference) continue;
        scoreMilestones[i] = 1;
        biSiRate += growth.perMilestone;
        // Stops after one milestone, so a big jump in score is spread over several deals. With a
        // best score of 1000, a score of 750 passes three milestones, which are credited in three
        // successive calls.
        break;
    }

    // Wave 0 counts as a fifth wave too. The limits are tested before the step: from 500, the trap
    // chance climbs to 4900 and then stops at 5100, while the GaoShuang chance falls from 90 to
    // 40.
    if (wave % 5 == 0) {
        if (xianJingRate <= 4999) xianJingRate += 200;
        if (gaoShuangRate >= 41) gaoShuangRate -= 2;
        biSiRate += growth.perFifthWave;
    }
    // Comes last so that the cap covers all the additions above.
    biSiRate = std::min(biSiRate, growth.highest);
}

int BlockShapeStrategy::updateNextLoopParam() {
    // Whole tens of waves give the level: wave 8 gives 0, raised to 1, wave 27 gives 2, and from
    // wave 40 on it stays 4.
    xianJingHardLevel = std::clamp(wave / 10, 1, 4);
    const int waves = Random::integer(5, 8);
    biSiBudget = 1;
    trapBudget = 1;
    // Loops of 5 or 6 waves get two GaoShuang deals, loops of 7 or 8 get three.
    gaoShuangBudget = (waves + 2) / 3;
    // `nextLoopWave` is not stored, so in a resumed game it may lie far behind `wave`.
    do {
        // Adds the same length until the next loop lies ahead: from 6 with a length of 5 at wave
        // 23, it passes 11, 16 and 21 and stops at 26.
        nextLoopWave += waves;
    } while (nextLoopWave <= wave);
    return waves;
}

void BlockShapeStrategy::drawTraps() {
    // Leaves the flags alone, so a deal that is already due stays due.
    if (Random::integer(0, 9999) >= xianJingRate) return;
    pendingXianJing = true;
    if (!happen(biSiRate)) return;
    pendingBiSi = true;
    // The death deal replaces the trap, even one that was due from an earlier draw.
    pendingXianJing = false;
}

int BlockShapeStrategy::takeLuck() {
    // The answer is stored with the game, so a game resumed after the first deal keeps its luck.
    // Without a delegate it is -1.
    if (wave == 0) extraParam2 = gameDelegate ? gameDelegate->getLucky() : -1;
    return extraParam2;
}

// ---- Requests for shapes, and how the searches end

ShapeSearch BlockShapeStrategy::ask(const Request& request) {
    // The marker has to be replaced before the sign is tested. A level that is negative after that
    // leaves the hard level of an earlier request in force.
    const int level = request.level == Request::loopLevel ? xianJingHardLevel : request.level;
    if (level >= 0) setHardLevel(level);
    return refreashByShapeType(request.kind, heldTemplate(request.templateId));
}

// Placeholders are resolved only when a request is made, so constant rule tables can follow
// template ids that change during a game.
int BlockShapeStrategy::heldTemplate(int templateId) const {
    switch (templateId) {
        case phaseTemplate:
            return phaseTemplateId;
        case fillTemplate:
            return fillTemplateId;
        case openingTemplate:
            return openingTemplateId;
        case openBoardTemplate:
            return openBoardTemplateId;
        case biHuoFallbackTemplate:
            return biHuoFallbackTemplateId;
        default:
            return templateId;
    }
}

ShapeSearch BlockShapeStrategy::refreashByShapeType(RefreshShapeType kind, int templateId) {
    lastRefreshType = static_cast<int>(kind);
    // `status` can come from stored data, so its range is checked before it is used as an index.
    const int deals = status >= W && status <= B ? statusDeals[status] : 0;
    // Here `lastTemplateId` is still the template of the request before this one.
    setDebuglog(fmt::format("[{}] \n -{},波:({},{}),{},{}:模板:{}", debugLabel(), statusName(), wave, deals,
                            nameOf(kind), getHardLevel(), lastTemplateId));
    // Keeps the resolved id, not the placeholder. `BlockShapeStrategyB::afterFailure` compares it
    // with a real template id.
    lastTemplateId = templateId;
    return BlockShapeStrategyBase::refreashByShapeType(kind, templateId);
}

std::optional<ShapeSearch> BlockShapeStrategy::chukuaiCallBack(RefreshShapeType kind, bool solvable) {
    const std::string label = debugLabel();
    setDebuglog(fmt::format("出块回调:类名:{} {},{},{}", label, nameOf(kind), solvable, wave));

    const std::string level = kind == XianJing ? fmt::format("难度:{}", getHardLevel()) : "";
    showStrategyInfo(fmt::format("{}-g:{}-波:{}", label, groupId, wave),
                     fmt::format("状态:{}({})", statusName(), statusNote),
                     fmt::format("算法:{}{}{},{},空格数:{},混乱度:{}", nameOf(kind), lastTemplateId, level,
                                 solvable, emptyCells, chaos));
    // Notes are partly built by appending, so without this the text of one deal would run into the
    // next.
    statusNote.clear();
    // An empty result means that no further search is wanted. Derived classes call this version
    // first for its debug texts, then decide on a replacement themselves.
    return {};
}

void BlockShapeStrategy::setDebuglog(const std::string& text) {
    controller->requestDebugText = text;
}

std::string BlockShapeStrategy::debugLabel() const {
    // `typeid` on the object gives the derived class, so the label tells strategies without a
    // `subId` apart.
    return subId < 1 ? typeid(*this).name() : std::to_string(subId);
}

std::string BlockShapeStrategy::statusName() const {
    return status >= W && status <= B ? statusNames[status] : "";
}

// ---- The stored state

template <class Visitor>
void BlockShapeStrategy::visitSavedNumbers(Visitor visit) {
    // Each key is tied to its member in stored games: renaming or swapping keys would lose or mix
    // up their numbers. Members that are not listed, such as the pending flags, are not stored.
    visit("a0", biSiRate);
    visit("a1", xianJingRate);
    visit("a2", gaoShuangRate);
    visit("b0", biSiBudget);
    visit("b1", trapBudget);
    visit("b2", gaoShuangBudget);
    visit("c0", statusDeals[W]);
    visit("c1", statusDeals[A]);
    visit("c2", statusDeals[M]);
    visit("c3", statusDeals[B]);
    visit("h1", loopCount);
    visit("h2", stepCounter);
    visit("h3", lastTemplateId);
    visit("h4", lastRefreshType);
    visit("h5", xianJingHardLevel);
    visit("h6", status);
    visit("h7", phaseTemplateId);
    visit("h8", subId);
    visit("h9", easyStreak);
    visit("i0", fillTemplateId);
    visit("i1", openingTemplateId);
    visit("i2", openBoardTemplateId);
    visit("i3", extraParam1);
    visit("i4", extraParam2);
}

void BlockShapeStrategy::saveData() {
    visitSavedNumbers([this](const char* key, int number) { setIntegerForKey(key, number); });
    setIntArrayForKey("o0", scoreMilestones);
}

void BlockShapeStrategy::updateBySaveData() {
    // The type is a template parameter because `status` is an enum and the other members are
    // integers; the cast serves both.
    visitSavedNumbers([this]<class Number>(const char* key, Number& number) {
        number = static_cast<Number>(getIntegerForKey(key, number));
    });
    getIntArrayForKey("o0", scoreMilestones);
    // `updateWaveWeight` indexes this list without checking its length, so a short stored list is
    // filled up with zeros.
    if (scoreMilestones.size() < storedMilestones) scoreMilestones.resize(storedMilestones);
}

}  // namespace SS
