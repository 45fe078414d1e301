/*
 * Takes one request for shapes from the game to its answer. `startDeal` stores the callback and
 * starts a search on the director; a derived controller passes the result to `followSearch`, which
 * hands over the shapes, starts another search or at last picks shapes by weight alone. These
 * steps share the stored callback, `failedSearches` and `allTemplatesTried`, which `startDeal`
 * sets anew for each deal. The director, `dataFs` and `shapeTemplate` must be set before that.
 */
#include "Classes/dealing/BlockShapeStrategyCtrlBase.h"

#include <numeric>
#include <utility>

#include "Classes/dealing/DealingTools.h"

namespace SS {

void BlockShapeStrategyCtrlBase::calculateChukuai(GameCallback callback) {
    gameCallback = std::move(callback);
}

void BlockShapeStrategyCtrlBase::reliveChukuai(GameCallback callback) {
    gameCallback = std::move(callback);
}

void BlockShapeStrategyCtrlBase::chukuaiCallBack(const SubThreadReturn& result, RefreshShapeType /*kind*/,
                                                 bool solvable) {
    if (!solvable) return;
    SubThreadReturn dealt = result;
    dealt.shapeIds.clear();
    dealt.shapeCells.clear();
    // The indices are positions in the candidate lists, not shape ids: with the global ids {4, 9,
    // 17}, the indices {2, 0, 2} give the shape ids {17, 4, 17}.
    for (const int position : dealt.shapeIndices) {
        dealt.shapeIds.push_back(dealt.candidates.globalIds.at(position));
        dealt.shapeCells.push_back(dealt.candidates.cellLists.at(position));
    }
    dataFs->setDealtShapeIds(dealt.shapeIds);
    answer(dealt);
}

void BlockShapeStrategyCtrlBase::answer(const SubThreadReturn& result) {
    // The member is emptied before the call. So a request is answered at most once, and a callback
    // that asks for the next shapes does not lose its new request.
    if (const GameCallback callback = std::exchange(gameCallback, nullptr)) callback(result.solvable, result);
}

int BlockShapeStrategyCtrlBase::dealPutShape(const sGameInfo& info) {
    const int lines = info.linesCleared;
    int score = lines < 1 ? 0 : lines * getPerLineAddScoreByCnt(lines);
    // An entry replaces the whole score, not the points per line: with the entry {2: 50}, two
    // lines give 50.
    if (const auto entry = lineScoreTable.find(lines); useNewScore && entry != lineScoreTable.end())
        score = entry->second;
    if (const auto bonus = comboBonusTable.find(info.combo); bonus != comboBonusTable.end())
        score += bonus->second;
    return score;
}

// ---- Deals by a strategy

void BlockShapeStrategyCtrlBase::startDeal(std::shared_ptr<BlockShapeStrategyBase> strategy,
                                           GameCallback callback, bool relive) {
    gameCallback = std::move(callback);
    failedSearches = 0;
    allTemplatesTried = false;
    if (!strategy) return answer({});
    strategy->refreshData();
    search(*strategy, relive ? strategy->reliveChukuai() : strategy->calculateChukuai());
}

void BlockShapeStrategyCtrlBase::followSearch(std::shared_ptr<BlockShapeStrategyBase> strategy,
                                              const SubThreadReturn& result, RefreshShapeType kind,
                                              bool solvable) {
    // Some strategies would name further searches for ever. Others have a fixed row of them, which ends with
    // an easy template. The longest such row has four searches.
    constexpr int mostFollowingSearches = 4;
    if (solvable) {
        // The class is named here because derived controllers reach `followSearch` from their own
        // `chukuaiCallBack`. A virtual call would lead back here endlessly.
        BlockShapeStrategyCtrlBase::chukuaiCallBack(result, kind, true);
        if (strategy) strategy->chukuaiCallBack(kind, true);
        return;
    }
    if (!strategy) return answer(result);
    if (allTemplatesTried) return dealWithoutFitTest(*strategy);
    // Failures 1 to 4 may ask the strategy. The fifth makes 5 <= 4 false, so the search over the
    // whole template comes next, and if that fails, too, `dealWithoutFitTest` ends the deal.
    const bool mayAskAgain = ++failedSearches <= mostFollowingSearches && !isTemplatePick(kind);
    search(*strategy, mayAskAgain ? strategy->chukuaiCallBack(kind, false) : std::nullopt);
}

void BlockShapeStrategyCtrlBase::search(BlockShapeStrategyBase& strategy, std::optional<ShapeSearch> wanted) {
    if (!wanted) {
        allTemplatesTried = true;
        wanted =
            strategy.refreashByTypeAndShape(RefreshShapeType::Template, shapeTemplate->getAllTemplateSG(), 1);
    }
    director->setBoardAndShapesGroup(dataFs->getGameInfo().board, wanted->candidates, wanted->level);
    director->refreshBy(wanted->kind);
}

void BlockShapeStrategyCtrlBase::dealWithoutFitTest(BlockShapeStrategyBase& strategy) {
    SubThreadReturn dealt;
    dealt.usedTimeMs = SubThreadReturn::noTime;
    dealt.candidates = shapeTemplate->getAllTemplateSG();
    if (dealt.candidates.globalIds.empty()) dealt.candidates = allShapes();
    const int count = static_cast<int>(dealt.candidates.globalIds.size());
    if (count == 0) return answer(dealt);

    std::vector<int> positions(count);
    std::iota(positions.begin(), positions.end(), 0);
    // Draws positions in the candidate lists, not ids. The same position may come up for several
    // slots.
    for (int slot = 0; slot < 3; ++slot)
        dealt.shapeIndices.push_back(randomByRate(dealt.candidates.weights, positions));
    // Here this only means that there are shapes to hand over, not that they fit the board.
    dealt.solvable = true;
    BlockShapeStrategyCtrlBase::chukuaiCallBack(dealt, RefreshShapeType::Template, true);
    strategy.chukuaiCallBack(RefreshShapeType::Template, true);
}

ShapesGroup BlockShapeStrategyCtrlBase::allShapes() const {
    ShapesGroup group;
    for (int id = 0; id < shapeTemplate->getShapesCountGlobal(); ++id) {
        std::vector<engine::Vec2> cells = shapeTemplate->getShapeTposesGlobal(id);
        if (cells.empty()) continue;  // a damaged sheet may lack this shape
        // The three lists grow together, so one position means the same shape in all of them. Ids
        // may be skipped: if shape 1 has no cells, position 1 holds id 2.
        group.cellLists.push_back(std::move(cells));
        group.weights.push_back(1);
        group.globalIds.push_back(id);
    }
    return group;
}

}  // namespace SS
