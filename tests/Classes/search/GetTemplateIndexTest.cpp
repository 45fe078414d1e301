/*
 * Tests templateBase, which draws three shape indices by weight, on a board with one free cell.
 * That board decides the first index, as only the single cell fits, and leaves the two other draws
 * to the weights. One test measures how often a shape comes, the other collects all deals that
 * occur and compares them with the possible ones.
 */
#include "Classes/search/GetTemplateIndex.h"

#include <gtest/gtest.h>

#include <set>

#include "Classes/analysis/Boards.h"

namespace {

// Only a single cell is free: the second shape fits, and no other.
const BoardGrid tight = drawnBoard("########/########/########/###.####/########/########/########/########");

// Takes the shapes by value, so `three` keeps its own weights. There must be at least as many
// weights as shapes.
std::vector<Reshape> weighted(std::vector<Reshape> shapes, const std::vector<int>& weights) {
    for (size_t i = 0; i < shapes.size(); ++i) shapes[i].weight = weights[i];
    return shapes;
}

const std::vector<Reshape> three = drawnShapes({"##", "#", "###"});

}  // namespace

TEST(GetTemplateIndex, DrawsByWeightAndAsksTheFirstShapeToFit) {
    const auto shapes = weighted(three, {3, 1, 0});
    std::vector<MatchInfo> infos;
    int heavy = 0;
    for (int i = 0; i < 2000; ++i) {
        const AlgoSolution deal = GetTemplateIndex::templateBase(tight, shapes, infos, true, 1, false);
        ASSERT_EQ(deal.indices.size(), 3u);
        ASSERT_EQ(deal.indices[0], 1);
        heavy += (deal.indices[1] == 0) + (deal.indices[2] == 0);
    }
    // Shape 0 has 3 of the 4 parts of the weight, so 4000 * 3 / 4 = 3000 is expected. The standard
    // deviation is about 27, which makes a miss by 200 practically impossible.
    EXPECT_NEAR(heavy, 3000, 200);  // of 4000 draws
    ASSERT_EQ(infos.size(), 3u);
    EXPECT_EQ(infos[1].matchPoints, std::vector({AlgoVec2(3, 3)}));

    // The domino has no place and the first shape is asked to fit, so there is no deal at all.
    EXPECT_TRUE(
        GetTemplateIndex::templateBase(tight, drawnShapes({"##"}), infos, true, 1, false).indices.empty());
    EXPECT_TRUE(GetTemplateIndex::templateBase(tight, {}, infos, false, 1, false).indices.empty());
}

TEST(GetTemplateIndex, DrawsDifferentShapesAsFarAsThereAreSome) {
    // In the third case two different shapes are asked for: after shape 1 the second must be 0,
    // and the third may then repeat either. In the second case all weights are 0, and only
    // equalWeights makes the shapes drawable.
    struct {
        std::vector<int> weights;
        int distinctCount;
        bool equalWeights;
        std::set<std::vector<int>> deals;  // all that can come
    } cases[] = {
        {{1, 1, 1}, 3, false, {{1, 0, 2}, {1, 2, 0}}},
        {{0, 0, 0}, 3, true, {{1, 0, 2}, {1, 2, 0}}},
        {{1, 1, 0}, 2, false, {{1, 0, 0}, {1, 0, 1}}},
        {{1, 1, 0}, 3, false, {{1, 0, 0}, {1, 0, 1}}},  // no third shape has a weight
        {{0, 5, 0}, 3, false, {{1, 1, 1}}},             // nor any other
        {{1, 1}, 3, false, {{1, 0, 0}, {1, 0, 1}}},
        {{}, 3, false, {{0, 0, 0}}},  // the single cell alone
    };
    for (const auto& [weights, distinctCount, equalWeights, deals] : cases) {
        // No weights stand for a list with the single cell alone; otherwise the list is the first
        // shapes of `three`, one for each weight.
        const auto shapes = weights.empty()
                                ? drawnShapes({"#"})
                                : weighted({three.begin(), three.begin() + weights.size()}, weights);
        std::set<std::vector<int>> seen;
        std::vector<MatchInfo> infos;
        // A case has at most two possible deals, so 200 draws are plenty to see both.
        for (int i = 0; i < 200; ++i)
            seen.insert(
                GetTemplateIndex::templateBase(tight, shapes, infos, true, distinctCount, equalWeights)
                    .indices);
        EXPECT_EQ(seen, deals) << "case " << &weights - &cases[0].weights;
    }
}
