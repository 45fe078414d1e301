#include "Classes/search/GetTemplateIndex.h"

#include <algorithm>
#include <numeric>

#include "Classes/analysis/BoardMatch.h"
#include "Classes/analysis/IndexProcessFunc.h"

namespace {

constexpr int EQUAL_WEIGHT = 20;

// Chooses one of the shapes at these positions at random, by their weights, and returns its position. Leaves
// out the shapes in `drawnBefore` if any other shape has a weight. If all weights are 0, all shapes are
// equally likely.
int draw(const std::vector<int>& list, const std::vector<Reshape>& shapes, bool equalWeights,
         const std::vector<int>& drawnBefore) {
    std::vector<int> weights;
    for (const int position : list)
        weights.push_back(equalWeights ? EQUAL_WEIGHT : std::max(0, shapes[position].weight));
    const auto total = [](const std::vector<int>& weights) {
        return std::accumulate(weights.begin(), weights.end(), 0);
    };
    if (total(weights) == 0) weights.assign(list.size(), EQUAL_WEIGHT);

    std::vector<int> others = weights;
    for (size_t i = 0; i < list.size(); ++i)
        if (std::ranges::find(drawnBefore, shapes[list[i]].index) != drawnBefore.end()) others[i] = 0;
    return shapes[list[IndexProcessFunc::selectRandomIndex(total(others) > 0 ? others : weights)]].index;
}

}  // namespace

AlgoSolution GetTemplateIndex::templateBase(const BoardGrid& board, const std::vector<Reshape>& shapes,
                                            std::vector<MatchInfo>& infos, bool firstMustFit,
                                            int distinctCount, bool equalWeights) {
    const std::vector<int> all = IndexProcessFunc::createShapeIndex(shapes);
    std::vector<int> firsts = all;
    if (firstMustFit) {
        BoardMatch::matchAllShape(board, shapes, infos);
        std::erase_if(firsts, [&](int shape) { return infos[shape].matchPoints.empty(); });
    }
    if (firsts.empty()) return {};

    AlgoSolution solution;
    for (int position = 0; position < 3; ++position) {
        // The shape can only differ from those chosen before it if there are enough shapes.
        const bool distinct = position > 0 && distinctCount > position && std::ssize(all) > position;
        const std::vector<int> before = distinct ? solution.indices : std::vector<int>();
        solution.indices.push_back(draw(position == 0 ? firsts : all, shapes, equalWeights, before));
    }
    return solution;
}
