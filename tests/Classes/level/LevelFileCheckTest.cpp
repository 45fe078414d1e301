/*
 * Feeds level files to the director's checker and compares the whole report, so the wording, order
 * and number of its lines matter. check() completes a small level that is sound except for what
 * the test gives it, checkText() writes it to the test's folder, and checkLevelFile() reads it
 * from there. The last test sends the game's own levels through the same check.
 */
#include <gtest/gtest.h>

#include "Classes/level/Block3dLevelDirector.h"
#include "Classes/level/data/LevelFile.h"
#include "Classes/level/data/block3dLevelHelper.h"
#include "engine/files/FileUtils.h"
#include "support/SearchedFolder.h"

using json11::Json;

namespace {

class LevelFileCheckTest : public testing::Test {
protected:
    LevelFileCheckTest() { engine::FileUtils::getInstance()->addSearchPath("res"); }

    static Json layer(const char* name, std::vector<int> data) {
        // Zeros, which mean no tile, fill the layer up to 16 cells; data beyond 16 would be cut
        // off.
        data.resize(16);
        return Json::object{{"name", name}, {"type", "tilelayer"}, {"data", data}};
    }
    static Json tileset(const char* name, int first) {
        return Json::object{{"name", name}, {"firstgid", first}};
    }
    // A good level, but for what is given.
    std::string check(Json::object properties, const Json::array& layers, const Json::object& other = {}) {
        properties.emplace("shapeGenFile", "ShapeGenTest_block3dlevel.csv");
        Json::object level = {{"properties", properties},
                              {"layers", layers},
                              {"tilesets", Json::array{tileset("块元素", 1), tileset("覆盖层", 101),
                                                       tileset("出块列表", 201)}}};
        // Entries in other replace the defaults, as the case with two tilesets does, or add keys
        // such as width.
        for (const auto& [key, value] : other) level[key] = value;
        return checkText(Json(level).dump());
    }
    std::string checkText(const std::string& text) {
        folder.write("level.json", text);
        return Block3dLevelDirector::checkLevelFile(folder.path + "level.json");
    }

    const SearchedFolder folder;
};

}  // namespace

TEST_F(LevelFileCheckTest, FindsWhatIsWrong) {
    const Json none = layer("覆盖层", {}), deals = layer("出块层", {});
    const auto blocks = [](const std::vector<int>& data) { return layer("块层", data); };
    const std::string good = "未发现问题";

    EXPECT_EQ(check({{"goal1", "score#9"}}, {blocks({1, 1}), none, deals}), good);
    EXPECT_EQ(check({{"goal1", "music#9"}}, {blocks({7, 41, 46}), none, deals}), good);
    // Three ids of 101 meet Ice#5 and the two in the next case do not, which fits a count of two
    // for each: 6 is enough for 5, and 4 is not.
    EXPECT_EQ(check({{"goal1", "Ice#5"}}, {blocks({1, 1, 1}), layer("覆盖层", {101, 101, 101}), deals}),
              good);
    EXPECT_EQ(check({{"goal1", "Ice#5"}}, {blocks({1}), layer("覆盖层", {101, 101}), deals}),
              "\t冰块下方未放置块元素\n\t棋盘元素不足以达成目标'Ice#5'\n");
    // With a width of 4, the 7 stands in column 1 of row 1. A tile of two by two cells reaching
    // right and up from there covers the ice in columns 1 and 2 of row 0 and column 2 of row 1,
    // and leaves column 3 of row 0 bare.
    EXPECT_EQ(check({{"goal1", "Ice#2"}, {"goal2", "music#9"}},
                    {blocks({0, 0, 0, 0, 0, 7}), layer("覆盖层", {0, 102, 102, 102, 0, 0, 102}), deals},
                    {{"width", 4}}),
              "\t冰块下方未放置块元素\n")
        << "a large tile lies under all but one";
    Json::object guide = deals.object_items();
    guide["properties"] = Json::object{{"order", "0 1"}};
    EXPECT_EQ(check({{"goal1", "score#9"}}, {blocks({1}), none, guide}), "\t'0 1'含空字符\n");
    EXPECT_EQ(check({{"goal1", "bird#9"}}, {blocks({13, 13}), none, deals}),
              "\t棋盘元素不足以达成目标'bird#9'\n");
    // Blue is reported before Star although Star is goal1, since the order is that of the goal
    // names.
    EXPECT_EQ(
        check({{"goal1", "Star#0"}, {"goal2", "Blue#1"}, {"goal3", "x y#1"}}, {blocks({20}), none, deals}),
        "\t'x y#1'含空字符\n\t目标'Blue'不在随机颜色列表中\n\t'Star'数量要大于0\n\t收集目标'x y'不存在\n")
        << "goals go by name";
    // The 102 belongs to the overlay's range, so it is reported both as a bad id and as an overlay
    // element, and it asks for an Ice goal as well.
    EXPECT_EQ(check({{"goal1", "score#9"}, {"RandomTypes", "Star"}}, {blocks({9, 17, 20, 102}), none, deals}),
              "\t'块层'的瓦片id'9'不合法\n\t'块层'的瓦片id'102'不合法\n\t'覆盖层'元素出现在'块层'\n"
              "\t棋盘有'Ice',但未设定其对应目标\n\t棋盘有'Star',但未设定其对应目标\n"
              "\t棋盘有'ball',但未设定其对应目标\n")
        << "a closed shell has a ball as well";
    // The first two layers are swapped, which gives one line for each place. The 200 lies just
    // below 201, the first id for shapes.
    EXPECT_EQ(check({{"goal1", "Green#1"}, {"BlockColors", "Green"}, {"mapVer", "1"}},
                    {none, blocks({}), layer("出块1", {200, 201})}),
              "\t要求'mapVer'的value必须是int类型\n\t第'0'层不是'块层'\n\t第'1'层不是'覆盖层'\n"
              "\t'出块1'的瓦片id'200'不合法,合法区间[201,328]\n\t'块层'元素出现在'出块1'\n"
              "\t'块层'元素出现在'出块1'\n"
              "\t棋盘有'Blue',但未设定其对应目标\n");
}

TEST_F(LevelFileCheckTest, FindsWhatIsMissing) {
    EXPECT_EQ(checkText("{"), "\t解析失败,如不符合Json格式\n");
    EXPECT_EQ(Block3dLevelDirector::checkLevelFile(folder.path + "none.json"),
              "\t解析失败,如不符合Json格式\n");
    EXPECT_EQ(checkText("{}"),
              "\tTileLayer个数必须为3,''\n\t未设定目标,如goal1=ball#2,\n\t瓦片集个数不为3,''\n"
              "\t未指定shapeGenFile,使用包内'Vexa-lvl-9.json'\n");
    // Both the count and the odd name are reported. Only 'x' is refused: '出块1' passes although the
    // text offers '出块层'.
    const Json::array layers = {layer("块层", {}), layer("覆盖层", {}), layer("出块1", {}), layer("x", {9})};
    EXPECT_EQ(check({{"goal1", "score#9"}, {"myblock", 1}}, layers,
                    {{"tilesets", Json::array{tileset("a", 7), tileset("覆盖层", 101)}}}),
              "\tTileLayer名称'x'不合法,合法如:'块层 覆盖层 出块层 '\n"
              "\tTileLayer个数必须为3,'块层 覆盖层 出块1 x '\n\t瓦片集个数不为3,'a 覆盖层 '\n"
              "\t瓦片集'a'的firstgid '7',不合法,合法如'1 101 201 '\n"
              "\t瓦片集'a'的名称 'a'不合法,合法如'出块列表 块元素 覆盖层 '\n"
              "\t包内和'" +
                  folder.path + "'下无'Vexa-lvl-5.json'\n");
}

TEST_F(LevelFileCheckTest, TheGamesOwnLevelsAreGood) {
    // This is a copy, since the Json that owns the array is gone after the statement. An empty
    // list would let the loops pass without checking a single level, hence the assertion below.
    const Json::array lists = levelfile::readJson("block3dLevelListTotal.json")["关卡主题"].array_items();
    ASSERT_FALSE(lists.empty());
    for (const Json& list : lists) {
        const Json journey = levelfile::readJson(list.string_value());
        const Json::array& names = journey["关卡列表"].array_items();
        EXPECT_GE(names.size(), 12u);
        for (size_t i = 0; i < names.size(); ++i) {
            const std::string name = names[i].string_value();
            EXPECT_EQ(Block3dLevelDirector::checkLevelFile(name), "未发现问题") << name;
            // The journey also holds the contents of its levels, in the order of the names, so a
            // changed level file needs the same change there.
            EXPECT_EQ(journey["关卡数据列表"][i], levelfile::readJson(name)) << name;
        }
    }
}
