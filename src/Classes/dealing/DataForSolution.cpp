/*
 * Keeps the player's record and mirrors it as texts in two maps, whose keys are the labels below.
 * Events enter through `trigger`, which changes the record, refreshes the texts that depend on it
 * and stores the record where the event calls for it. `update` sets a single text, and readers get
 * the numeric ones as a fresh map from `getZintraVar`. `init` must run first, because it makes
 * both maps and reads the record; `create` does this.
 */
#include "Classes/dealing/DataForSolution.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>

#include "Classes/dealing/DealingTools.h"
#include "Classes/dealing/StatInfo.h"

namespace {

// The labels serve as keys of `varValues`, so two types with the same label would overwrite each
// other's value.
const std::map<ZintraVarType, std::string> varLabels{
    {ZintraVarType::Score, "分数"},
    {ZintraVarType::Wave, "波数"},
    {ZintraVarType::EmptyCells, "空格数"},
    {ZintraVarType::FilledCells, "填充数"},
    {ZintraVarType::GameSeconds, "关时长"},
    {ZintraVarType::GamesToday, "今天局数"},
    {ZintraVarType::GamesOfRun, "本次局数"},
    {ZintraVarType::LastScore, "本次上1局分数"},
    {ZintraVarType::SecondLastScore, "本次上2局分数"},
    {ZintraVarType::ThirdLastScore, "本次上3局分数"},
    {ZintraVarType::FourthLastScore, "本次上4局分数"},
    {ZintraVarType::FifthLastScore, "本次上5局分数"},
    {ZintraVarType::BestToday, "今天最高分"},
    {ZintraVarType::Best, "最高分"},
    {ZintraVarType::BestOfSevenDates, "7天最高分"},
    {ZintraVarType::HasHighHit, "是否有高爽布局"},
    {ZintraVarType::HasDominantHighHit, "是否有显性高爽布局"},
    {ZintraVarType::Today, ""},
    {ZintraVarType::Chaos, "混乱度"},
    {ZintraVarType::LevelId, "关卡ID"},
    {ZintraVarType::LevelProgress, "关卡进度"},
    {ZintraVarType::LevelCount, "关卡次数"},
};

const std::map<ZintraOtherVarType, std::string> otherLabels{
    {ZintraOtherVarType::Algorithm, "算法"},
    {ZintraOtherVarType::TimeTaken, "耗时"},
    {ZintraOtherVarType::TemplateId, "模版ID"},
    {ZintraOtherVarType::Front5Total, "前5关总分"},
};

// One for each type from `LastScore` to `FifthLastScore`.
constexpr int recentScoresShown = 5;

std::string linesOf(const DataForSolution::Texts& texts) {
    std::string lines;
    for (const auto& [name, text] : texts) lines += "DataForSolution::dumpStr" + name + "\t = " + text + "\n";
    return lines;
}

}  // namespace

std::shared_ptr<DataForSolution> DataForSolution::create(const std::string& key) {
    auto data = std::make_shared<DataForSolution>();
    data->init(key);
    return data;
}

void DataForSolution::init(const std::string& key) {
    varValues = std::make_shared<Texts>();
    otherValues = std::make_shared<Texts>();
    store.setMainDataKey(key, false);
    readStatInfo(store, statInfo);
    update(ZintraVarType::Today, statInfo.todayID);
    update(ZintraVarType::GamesToday, statInfo.todaySessions);
    update(ZintraVarType::BestToday, statInfo.bestScoreToday);
    update(ZintraVarType::BestOfSevenDates, statInfo.weekBest);
    // This overload also writes the record to the store, so it must not run before `readStatInfo`
    // has filled the record.
    update(ZintraOtherVarType::Front5Total, std::to_string(statInfo.front5LevelTotalScore));
}

// ---- Events

void DataForSolution::trigger(ZintraVarType type, int value) {
    switch (type) {
        case ZintraVarType::GamesToday:
            // Counts one more game whatever `value` is.
            update(type, ++statInfo.todaySessions);
            return writeStatInfo(store, statInfo);

        case ZintraVarType::GamesOfRun:
            // This count exists only as a text and is not part of the record, so a new object
            // starts again without it.
            return update(type, 1);

        case ZintraVarType::LastScore:
        case ZintraVarType::SecondLastScore:
        case ZintraVarType::ThirdLastScore:
        case ZintraVarType::FourthLastScore:
        case ZintraVarType::FifthLastScore:
            // All five types act alike: `value` is noted as the score of the latest game,
            // whichever type is named, and the texts of the older games are renewed with it.
            noteFinalScore(statInfo, value);
            showRecentScores(static_cast<int>(statInfo.recentScores.size()));
            return writeStatInfo(store, statInfo);

        case ZintraVarType::BestToday: {
            // A lower value still refreshes the texts, but causes no write: with a best of 300, a
            // value of 250 leaves "300" in place.
            const bool better = value > statInfo.bestScoreToday;
            if (better) statInfo.bestScoreToday = value;
            update(type, statInfo.bestScoreToday);
            noteBestOfToday(statInfo.bestScoreToday);
            if (better) writeStatInfo(store, statInfo);
            return;
        }

        case ZintraVarType::BestOfSevenDates:
            return noteBestOfToday(value);

        case ZintraVarType::Today:
            // The date comes from the clock, not from `value`. As long as it is unchanged, the
            // figures of the day stay as they are.
            if (!turnToDate(statInfo, SS::libTime_YMDID())) return;
            update(ZintraVarType::GamesToday, 0);
            update(ZintraVarType::BestToday, 0);
            return writeStatInfo(store, statInfo);

        default:
            // Types without a case of their own, such as `Score` or `Wave`, change only their
            // text. Numbers that have no label are ignored.
            if (varLabels.contains(type)) update(type, value);
    }
}

void DataForSolution::noteBestOfToday(int score) {
    noteScoreOfDate(statInfo, SS::libTime_YMDID(), score);
    update(ZintraVarType::BestOfSevenDates, statInfo.weekBest);
}

void DataForSolution::rollbackLastScore() {
    // The latest score stands first in the list.
    if (!statInfo.recentScores.empty()) statInfo.recentScores.erase(statInfo.recentScores.begin());
    // Shows all five places, not just those in use, so that the place that has become free is set
    // to 0: {90, 70} becomes {70}, which gives 70 for the last game and 0 for the one before.
    showRecentScores(recentScoresShown);
}

void DataForSolution::showRecentScores(int count) {
    const std::vector<int>& scores = statInfo.recentScores;
    // Relies on the consecutive numbers of the types: `LastScore` is 7, so i = 2 gives 9,
    // `ThirdLastScore`. A count above 5 would reach 12 and overwrite `BestToday`.
    for (int i = 0; i < count; ++i)
        update(static_cast<ZintraVarType>(static_cast<int>(ZintraVarType::LastScore) + i),
               i < std::ssize(scores) ? scores[i] : 0);
}

// ---- Variables

void DataForSolution::update(ZintraVarType type, int value) {
    const auto entry = varLabels.find(type);
    const std::string label = entry == varLabels.end() ? "" : entry->second;
    std::string& text = (*varValues)[label];
    // Adds to the old text: "3" and a value of 1 give "4". A missing entry has just been created
    // empty, which `atoi` reads as 0.
    if (type == ZintraVarType::GamesOfRun) value += std::atoi(text.c_str());
    text = std::to_string(value);
    std::printf("DataForSolution::update %s %d\n", label.c_str(), value);
}

void DataForSolution::update(ZintraOtherVarType type, const std::string& text) {
    const auto entry = otherLabels.find(type);
    (*otherValues)[entry == otherLabels.end() ? "" : entry->second] = text;
    if (type != ZintraOtherVarType::Front5Total) return;
    // A text that does not begin with a number sets the total in the record to 0.
    statInfo.front5LevelTotalScore = std::atoi(text.c_str());
    writeStatInfo(store, statInfo);
}

std::shared_ptr<DataForSolution::Texts> DataForSolution::getZintraVar() const {
    const auto variables = std::make_shared<Texts>();
    // Goes through the labels, not the stored values, so that variables that were never set are
    // included as well.
    for (const auto& [type, label] : varLabels) {
        const auto value = varValues->find(label);
        const bool known = value != varValues->end() && !value->second.empty();
        (*variables)["P-" + label] = known ? value->second : "0";
    }
    return variables;
}

bool DataForSolution::hasType(const std::string& name) const {
    // Expects the bare label, without the "P-" that `getZintraVar` puts before it, and does not
    // look at `otherLabels`.
    return std::ranges::any_of(varLabels, [&](const auto& entry) { return entry.second == name; });
}

std::string DataForSolution::dumpStr() const {
    return linesOf(*getZintraVar()) + "\n" + linesOf(*otherValues);
}

int DataForSolution::get10ScoreAverage() const {
    return averageFinalScore(statInfo);
}
