/*
 * Checks how level files become an sLvlCfgLv, and some of the tables and stored values that belong
 * to it. The fixture writes small maps into a searched folder, and block3dLevelHelper finds them
 * by name, as a plain file, a journey level, a guide or a daily challenge. The same numbers can
 * mean different things in new, old and daily maps, so each kind has its own test. The last two
 * tests need no map: they cover names, scores, the best score and the shader programs of the split
 * shadow.
 */
#include <gtest/gtest.h>

#include <set>

#include "Classes/level/data/CDataCenterLv.h"
#include "Classes/level/data/CbCfgLv.h"
#include "Classes/level/data/block3dLevelHelper.h"
#include "Classes/shapes/blockShapeslv.h"
#include "engine/files/FileUtils.h"
#include "engine/files/UserStore.h"
#include "json11/json11.hpp"
#include "support/Screen.h"
#include "support/SearchedFolder.h"

using engine::Vec2;
using json11::Json;
using Lists = std::vector<std::vector<int>>;

namespace {

class LevelFiles : public testing::Test {
protected:
    LevelFiles() { _blockShapeslv(); }  // brings the names of elements

    static Json layer(const std::string& name, const std::vector<int>& data, const Json& properties = {}) {
        return Json::object{{"name", name}, {"data", data}, {"properties", properties}};
    }
    // Maps are 3 wide and 2 high, so entry i of a layer belongs to x = i % 3, y = i / 3. A layer
    // may be shorter than the six cells.
    void write(const std::string& file, const Json::object& properties, const Json::array& layers) {
        folder.write(
            file,
            Json(Json::object{{"width", 3}, {"height", 2}, {"properties", properties}, {"layers", layers}})
                .dump());
    }

    const SearchedFolder folder;
};

}  // namespace

TEST_F(LevelFiles, ALevelIsRead) {
    // A gap in the goals does not end the list, but goal6 is not read. A goal without "#" gives
    // its text as both name and amount.
    write("a.json",
          {{"goal1", "ball#12"},
           {"goal3", "7"},
           {"goal6", "Ice#1"},
           {"mapVer", "1"},
           {"refreshAlg", 3},
           {"ElementTypes", "Random##Star#"},
           {"ElementInterval", "4#x"},
           {"BlockColors", "Green#Red#"}},
          {layer("出块1", {202, 0, 328}), layer("块层", {0, 45, 0, 2, 7}), layer("覆盖层", {0, 101})});
    const sLvlCfgLv level = block3dLevelHelper::getLevelConfig("a.json", false);
    EXPECT_EQ(level.mapSize, engine::Size(3, 2));
    EXPECT_EQ(level.goals, (std::vector<std::pair<std::string, int>>{{"ball", 12}, {"7", 7}}));
    EXPECT_EQ(level.blocks, (Lists{{eEleColor1, 1, 0}, {eEleNormal, 0, 1}, {eEleMusicBox, 1, 1}}));
    // The second cover comes from the block layer: its 2 at {0, 1} is split into a normal block
    // and a solid cover.
    EXPECT_EQ(level.covers, (Lists{{eEleIce2, 1, 0}, {eEleSolid, 0, 1}}));
    EXPECT_EQ(level.blockParams, Lists(3, {0, 1, 2, 3}));
    // A shape's id is its number minus 201: 202 gives 1 and 328 gives 127. The 0 between them is
    // skipped.
    EXPECT_EQ(level.dealList, (Lists{{-1, 1}, {-1, 127}}));
    EXPECT_EQ(level.refreshAlg, 3);
    // An empty name in the middle is kept, so the places still match, while the one after the last
    // "#" is dropped.
    EXPECT_EQ(level.elementTypes, (std::vector<std::string>{"Random", "", "Star"}));
    EXPECT_EQ(level.elementInterval, (std::vector<int>{4, 0}));
    EXPECT_EQ(level.blockColors, (std::vector<eEleTypeLv>{eEleGreen, eEleRed}));
    EXPECT_FALSE(level.isGuideFile || level.guideRead || level.oldMapVersion);
}

TEST_F(LevelFiles, OldMapsNumberTheirShapesInAnotherWay) {
    // Without mapVer the file counts as old. Its shapes go by a table instead of minus 201, and
    // its block numbers stay as they are.
    write("lvl_catV3_1_4.json", {{"refreshAlg", 4}},
          {layer("块层", {45}), layer("出块1", {202, 208, 231, 232, 5})});
    const sLvlCfgLv level = block3dLevelHelper::getCatLevelCfgLv("catlevel", 4, true);
    EXPECT_TRUE(level.oldMapVersion);
    EXPECT_EQ(level.dealList, (Lists{{-1, 3}, {-1, 91}, {-1, 21}})) << "unknown ones are left out";
    EXPECT_EQ(level.blocks, (Lists{{45, 0, 0}}));
    EXPECT_EQ(level.refreshAlg, 1);
}

TEST_F(LevelFiles, AGuideTakesThePlaceOfItsLevel) {
    write("x_level3.json", {}, {});
    write(
        "x_level3_guide.json", {{"guide", "1"}, {"mapVer", 1}},
        {layer("出块1", {201, 202, 203},
               Json::object{
                   {"sBlank", "2"}, {"order", "10"}, {"spos0", "34"}, {"spos1", "3"}, {"se_0_1", "Star"}})});
    const sLvlCfgLv level = block3dLevelHelper::getCatLevelCfgLv("x", 3, false);
    EXPECT_TRUE(level.isGuideFile && level.guideRead);
    EXPECT_EQ(level.guideBlankMode, 2);
    EXPECT_EQ(level.guideOrder, (std::vector<int>{1, 0}));
    EXPECT_EQ(level.guidePositions, (std::vector<Vec2>{{3, 4}, {3, -48}}));
    EXPECT_EQ(level.guideCellElements.at("se_0_1"), "Star");
    // With true as the last argument the guide is not taken, though its file is there.
    EXPECT_FALSE(block3dLevelHelper::getCatLevelCfgLv("x", 3, true).isGuideFile);
}

TEST_F(LevelFiles, TheDailyChallengeGoesByTheOrderOfLayers) {
    // The layers carry no useful names: the first is blocks, the second covers, the third shapes.
    // Here 2 becomes a solid block and is not split. As the file names no goal, the two normal
    // blocks become the goal.
    write("dc_v2_11.json", {}, {layer("?", {1, 2, 1}), layer("?", {0, 102}), layer("?", {202})});
    const sLvlCfgLv level = block3dLevelHelper::getLevelCfgLv(1851, true);
    EXPECT_EQ(level.blocks, (Lists{{1, 0, 0}, {eEleSolid, 1, 0}, {1, 2, 0}}));
    EXPECT_EQ(level.covers, (Lists{{eEleIce1, 1, 0}}));
    EXPECT_EQ(level.dealList, (Lists{{-1, 1}}));
    EXPECT_EQ(level.goals, (std::vector<std::pair<std::string, int>>{{"Normal", 2}}));
}

TEST_F(LevelFiles, AMissingOrDamagedLevelIsEmpty) {
    folder.write("bad.json", "{");
    folder.write("noSize.json", R"({"layers": [{"name": "块层", "data": [1]}]})");
    for (const char* file : {"none.json", "bad.json", "noSize.json"}) {
        const sLvlCfgLv level = block3dLevelHelper::getLevelConfig(file, false);
        EXPECT_TRUE(level.blocks.empty() && level.goals.empty() && level.mapSize == engine::Size());
    }
}

TEST_F(LevelFiles, NamesAndScores) {
    const auto& types = _block3dLevelConfig()->eleNameTypes;
    EXPECT_EQ(types.at("ball"), eEleBall);
    EXPECT_EQ(types.at("Ice"), eEleIce2);
    EXPECT_EQ(types.at("SpecialBlock"), eEleSpecialBlock);
    // The steps between the scores are not even (310 up to level 9, then 380), so the values are
    // compared one by one.
    const int scores[] = {0, 80, 180, 310, 470, 660, 880, 1130, 1410, 1720, 2100, 2510, 2950};
    for (int level = 0; level <= 12; ++level) EXPECT_EQ(getLevelScoreLv(level), scores[level]);
    EXPECT_EQ(4 * getPerLineAddScoreByCntLv(4), 100);

    // A score from an earlier run would spoil the check. A new data centre knows nothing until
    // init reads the store.
    engine::UserStore::getInstance()->remove("block3dLevel_gameCfg");
    _block3dLevelData()->setBestScore(70);
    CDataCenterLv next;
    EXPECT_EQ(next.getBestScore(), 0);
    next.init();
    EXPECT_EQ(next.getBestScore(), 70);
}

TEST(SplitShadow, HasAProgramForEachKind) {
    Screen screen;
    engine::FileUtils::getInstance()->addSearchPath("res");
    EXPECT_EQ(block3dLevelHelper::getSplitShadowProgram(0), nullptr);
    block3dLevelHelper::_3d = true;
    // A set keeps equal pointers once, so its size shows that no two kinds share a program.
    std::set<const engine::GLProgram*> programs;
    for (int kind = 0; kind < 10; ++kind) {
        const engine::GLProgram* const program = block3dLevelHelper::getSplitShadowProgram(kind);
        ASSERT_TRUE(program);
        // The shift binds tighter than &, so this tests the one bit that belongs to Extra.
        EXPECT_TRUE(program->getAttributeMask() & 1 << engine::GLProgram::Extra);
        // Asking again must give the same program and not build another.
        EXPECT_EQ(program, block3dLevelHelper::getSplitShadowProgram(kind));
        programs.insert(program);
    }
    EXPECT_EQ(programs.size(), 10u);
    EXPECT_FALSE(block3dLevelHelper::getSplitShadowProgram(-1) ||
                 block3dLevelHelper::getSplitShadowProgram(10));
    // The flag is static and would otherwise stay on for later tests.
    block3dLevelHelper::_3d = false;
}
