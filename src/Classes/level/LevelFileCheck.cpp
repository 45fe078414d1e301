// Tells the makers of levels what is wrong with a level file.

#include <algorithm>
#include <array>
#include <cstdlib>
#include <map>
#include <set>

#include "Classes/level/Block3dLevelDirector.h"
#include "Classes/level/data/LevelFile.h"
#include "Classes/level/data/TileKind.h"
#include "_Lib/LibFile.h"
#include "engine/files/FileUtils.h"

using json11::Json;

namespace {

using Names = std::set<std::string>;
using Amounts = std::map<std::string, int>;  // the amount of each goal, by the goal's name

constexpr int unlimited = TileKind::unlimited;

template <class Test>
Names namesOfKinds(const Test& isMeant) {
    Names names;
    for (const TileKind& kind : tileKinds())
        if (isMeant(kind)) names.emplace(kind.name);
    return names;
}

// The names of the goals that tiles count for. Normal tiles count for the goal "Normal", although `brings` is
// 0 for them.
const Names boardGoals = namesOfKinds(
    [](const TileKind& kind) { return !kind.makeCover && (kind.brings || kind.type == eEleNormal); });
const Names coverGoals = namesOfKinds([](const TileKind& kind) { return kind.makeCover && kind.brings; });
const Names goalsFromBoard = namesOfKinds([](const TileKind& kind) { return kind.isScarce; });
const Names colors = namesOfKinds([](const TileKind& kind) { return kind.broughtBy != eEleNone; });
// Dereferenced without a test while the program's globals are set up: the table of kinds must be
// ready by then and contain eEleScore.
const std::string scoreGoal(findTileKind(eEleScore)->name);

const std::string blockLayer = "块层", coverLayer = "覆盖层", dealLayer = "出块1", dealLayer2 = "出块层";
// The order matters: checkLayer uses a layer's index in the file as the index here. The last place
// also accepts `dealLayer`.
const std::array layerNames = {blockLayer, coverLayer, dealLayer2};
const Names tilesetNames = {"出块列表", "块元素", "覆盖层"};

bool isDealLayer(const std::string& name) {
    return name == dealLayer || name == dealLayer2;
}

// The first number of each tile set in a level file.
constexpr int firstBlock = 1, firstCover = 101, firstShape = 201;

// Number 0 is an empty cell. Other numbers are translated by elementOfTheme for the look-up, but
// the limit applies to the number as written: 101 fails even if its translation is a tile.
bool isBlock(int value) {
    constexpr int unused[] = {5, 6, 8, 11, 12, 14};  // these numbers are allowed, though they make no tile
    const TileKind* const kind = findTileKind(levelfile::elementOfTheme(value));
    return value == 0 || (value < firstCover && kind && kind->make) ||
           std::ranges::find(unused, value) != std::end(unused);
}

bool isCover(int value) {
    const TileKind* const kind = findTileKind(value);
    return value == 0 || (value >= firstCover && kind && kind->makeCover);
}

// Returns the kind of tile or cover that this number stands for in a level file. Returns null if that kind
// adds nothing to a goal.
const TileKind* findCounted(int value) {
    const TileKind* kind = findTileKind(value);
    // A number whose kind turns into another counts as that other kind. The step is taken once,
    // and the second look-up may find nothing, hence the test for null below.
    if (kind && kind->becomes) kind = findTileKind(kind->becomes);
    return kind && kind->brings ? kind : nullptr;
}

bool hasBlank(const std::string& text) {
    return text.find_first_of(" \t\n\v\f\r") != std::string::npos;
}

std::string namesOf(const Json& list) {
    std::string names;
    for (const Json& one : list.array_items()) names += one["name"].string_value() + " ";
    return names;
}

// Checks one file: the constructor parses it, and `run` gathers the faults in `report` instead of
// stopping at the first. Goals and endless elements must be read before the layers are counted,
// and the goals can be judged only after that.
class LevelFileCheck {
public:
    // The folder keeps its slash: "a/b/x.json" gives "a/b/". Without a slash, rfind returns npos,
    // npos + 1 wraps to 0 and the folder is empty.
    explicit LevelFileCheck(const std::string& path) : folder(path.substr(0, path.rfind('/') + 1)) {
        const std::string text = engine::FileUtils::getInstance()->readText(path);
        std::string error;
        level = Json::parse(text, error);
        isReadable = error.empty() && !text.empty();
    }

    std::string run() {
        if (!isReadable) return "\t解析失败,如不符合Json格式\n";
        checkPropertyTexts(level["properties"]);
        checkIsInt(level, "mapVer");
        checkIsInt(level, "guide");
        readGoals();
        checkNames();
        // Must come before the layers are checked: checkCell then finds `unlimited` and leaves
        // these elements out of its counts.
        for (const std::string& name : endless) onBoard[name] = unlimited;
        const size_t layers = level["layers"].array_items().size();
        for (size_t place = 0; place < std::min(layerNames.size(), layers); ++place) checkLayer(place);
        checkGoals();
        checkShapeFile();
        return report.empty() ? "未发现问题" : report;
    }

private:
    void find(const std::string& words) { report += "\t" + words + "\n"; }
    void checkPropertyTexts(const Json& properties);
    void checkIsInt(const Json& owner, const std::string& key);
    void readGoals();
    void checkNames();
    void checkLayer(size_t place);
    void checkCell(const std::string& layer, size_t cell, int value, Amounts& inLayer);
    bool hasTile(size_t cell) const;  // whether a tile stands on this cell of the board
    void checkWhatLiesIn(const std::string& layer, const Amounts& inLayer);
    void checkGoals();
    void checkShapeFile();

    const std::string folder;
    Json level;
    bool isReadable = false;

    Amounts goals;
    // `endless`: elements that may appear in the game without limit.
    std::vector<std::string> blockColors, endless;
    Amounts onBoard;
    std::string report;
};

void LevelFileCheck::checkPropertyTexts(const Json& properties) {
    for (const auto& [key, value] : properties.object_items()) {
        if (hasBlank(key)) find("'" + key + "'含空字符");
        if (hasBlank(value.string_value())) find("'" + value.string_value() + "'含空字符");
    }
}

void LevelFileCheck::checkIsInt(const Json& owner, const std::string& key) {
    // The type comes from the separate "propertytypes" object, not from the value: 3 with the type
    // "float" is reported, and so is 3 without a type. A missing property passes.
    if (!owner["properties"][key].is_null() && owner["propertytypes"][key].string_value() != "int")
        find("要求'" + key + "'的value必须是int类型");
}

void LevelFileCheck::readGoals() {
    const Json& properties = level["properties"];
    // The prefix `levelfile::` is needed, as the plain name would mean this method. If a goal is
    // named twice, the last amount stands.
    for (const auto& [name, amount] : levelfile::readGoals(properties)) goals[name] = amount;
    blockColors = levelfile::readNames(properties["BlockColors"]);
    for (const char* const key : {"RandomTypes", "ElementTypes"})
        for (const std::string& name : levelfile::readNames(properties[key])) endless.push_back(name);
}

void LevelFileCheck::checkNames() {
    const Json::array& layers = level["layers"].array_items();
    for (const Json& layer : layers) {
        const std::string& name = layer["name"].string_value();
        if (name != blockLayer && name != coverLayer && !isDealLayer(name))
            find("TileLayer名称'" + name + "'不合法,合法如:'块层 覆盖层 出块层 '");
    }
    if (layers.size() != layerNames.size()) find("TileLayer个数必须为3,'" + namesOf(level["layers"]) + "'");
    if (goals.empty()) find("未设定目标,如goal1=ball#2,");

    const Json::array& tilesets = level["tilesets"].array_items();
    if (tilesets.size() != tilesetNames.size()) find("瓦片集个数不为3,'" + namesOf(level["tilesets"]) + "'");
    for (const Json& tileset : tilesets) {
        const std::string& name = tileset["name"].string_value();
        const int first = tileset["firstgid"].int_value();
        // isBlock, isCover and checkCell tell the tile sets apart by these starts; a set that
        // began elsewhere would shift its numbers into wrong ranges.
        if (first != firstBlock && first != firstCover && first != firstShape)
            find("瓦片集'" + name + "'的firstgid '" + std::to_string(first) + "',不合法,合法如'1 101 201 '");
        if (!tilesetNames.contains(name))
            find("瓦片集'" + name + "'的名称 '" + name + "'不合法,合法如'出块列表 块元素 覆盖层 '");
    }
}

void LevelFileCheck::checkLayer(size_t place) {
    const Json& layer = level["layers"][place];
    const std::string& name = layer["name"].string_value();
    checkPropertyTexts(layer["properties"]);
    checkIsInt(layer, "sBlank");
    if (layer["type"].string_value() != "tilelayer") return find("'" + name + "'不是TileLayer");
    // A wrong name is reported, but the cells are still checked, by the rules for the layer's name
    // and not for its place.
    if (name != layerNames[place] && !(place == 2 && name == dealLayer))
        find("第'" + std::to_string(place) + "'层不是'" + layerNames[place] + "'");

    Amounts inLayer;
    size_t cell = 0;
    for (const Json& value : layer["data"].array_items()) checkCell(name, cell++, value.int_value(), inLayer);
    checkWhatLiesIn(name, inLayer);
}

void LevelFileCheck::checkCell(const std::string& layer, size_t cell, int value, Amounts& inLayer) {
    const std::string tile = "'" + layer + "'的瓦片id'" + std::to_string(value) + "'不合法";
    if ((layer == blockLayer && !isBlock(value)) || (layer == coverLayer && !isCover(value))) find(tile);
    // 0 is an empty cell. In the deal layer, 201 and 328 pass, while 200 and 329 are reported.
    if (isDealLayer(layer) && value && (value < firstShape || value > 328)) find(tile + ",合法区间[201,328]");

    if (const TileKind* const kind = findCounted(value)) {
        const std::string goal(kind->name);
        // The first tile of a goal creates its entry with 0. Three tiles with `brings` 2 add 6 to
        // both sums. Endless elements enter neither sum, so checkWhatLiesIn does not report them
        // in a wrong layer.
        if (int& count = onBoard[goal]; count != unlimited) {
            count += kind->brings;
            inLayer[goal] += kind->brings;
        }
    }
    const bool needsTile = value == eEleIce1 || value == eEleIce2;
    if (needsTile && !hasTile(cell)) find("冰块下方未放置块元素");
}

bool LevelFileCheck::hasTile(size_t cell) const {
    // Layer 0 is read as the block layer, whatever its name. Indexes beyond the data need no test,
    // since json11 returns a null value there, which reads as 0.
    const Json& numbers = level["layers"][0]["data"];
    if (numbers[cell].int_value()) return true;
    // The number of a large tile stands only in its lower left cell.
    const auto isLarge = [&numbers](size_t corner) {
        const TileKind* const kind = findTileKind(numbers[corner].int_value());
        return kind && kind->isLarge;
    };
    // A missing or negative width becomes 0. The test of `columns` in the next line then prevents
    // a division by zero in `cell % columns`.
    const auto columns = static_cast<size_t>(std::max(0, level["width"].int_value()));
    const bool hasLeft = columns > 0 && cell % columns > 0;
    // Rows run downwards, so adding `columns` leads to the cell below. With 8 columns, cell 19
    // looks at 27 (below), 18 (left) and 26 (below left). Cell 16 begins a row: its predecessor 15
    // ends the row above and is left out.
    return isLarge(cell + columns) || (hasLeft && (isLarge(cell - 1) || isLarge(cell + columns - 1)));
}

void LevelFileCheck::checkWhatLiesIn(const std::string& layer, const Amounts& inLayer) {
    const auto liesHere = [&](const std::string& goal) {
        const auto found = inLayer.find(goal);
        return found != inLayer.end() && found->second > 0;
    };
    const bool isDeals = isDealLayer(layer);
    const std::string here = "元素出现在'" + (isDeals ? dealLayer : layer) + "'";
    // The deal layer may hold neither board elements nor covers, so both loops run for it; the
    // block layer and the cover layer get one each.
    if (isDeals || layer == coverLayer)
        for (const std::string& goal : boardGoals)
            if (liesHere(goal)) find("'" + blockLayer + "'" + here);
    if (isDeals || layer == blockLayer)
        for (const std::string& goal : coverGoals)
            if (liesHere(goal)) find("'" + coverLayer + "'" + here);
}

void LevelFileCheck::checkGoals() {
    for (const auto& [name, amount] : goals) {
        if (amount < 1) find("'" + name + "'数量要大于0");
        const auto found = onBoard.find(name);
        // A goal without an entry counts as 0 on the board. If the layers bring 3, a goal of 3
        // passes and one of 4 is reported.
        if (goalsFromBoard.contains(name) && amount > (found == onBoard.end() ? 0 : found->second))
            find("棋盘元素不足以达成目标'" + name + "#" + std::to_string(amount) + "'");
        if (colors.contains(name) && std::ranges::find(blockColors, name) == blockColors.end())
            find("目标'" + name + "'不在随机颜色列表中");
        if (!boardGoals.contains(name) && !coverGoals.contains(name) && name != scoreGoal)
            find("收集目标'" + name + "'不存在");
    }
    // The reverse test. `onBoard` also holds the endless names that `run` entered, so these need a
    // goal as well.
    for (const auto& [name, amount] : onBoard)
        if (!goals.contains(name)) find("棋盘有'" + name + "',但未设定其对应目标");
}

// Reports a fault if the file with the level's shapes is not among the game's resources. The report tells
// whether the file is beside the level file.
void LevelFileCheck::checkShapeFile() {
    const Json& properties = level["properties"];
    const engine::FileUtils* const files = engine::FileUtils::getInstance();
    // A positive "myblock" wins over "shapeGenFile". If it is missing or not a number, json11
    // yields 0 and "shapeGenFile" is used.
    const bool isNumbered = properties["myblock"].number_value() > 0;
    const std::string name = isNumbered ? "Vexa-lvl-5.json" : properties["shapeGenFile"].string_value();
    if (name.empty()) return find("未指定shapeGenFile,使用包内'Vexa-lvl-9.json'");
    if (files->fileExists(name)) return;
    const std::string beside = folder + LibFile::removePathFast(name);
    if (files->fileExists(beside))
        find("包内无'" + name + "',将采用'" + beside + "'");
    else
        find("包内和'" + folder + "'下无'" + name + "'");
}

}  // namespace

// Each call makes a new object, so that no counts or faults of an earlier file remain.
std::string Block3dLevelDirector::checkLevelFile(const std::string& path) {
    return LevelFileCheck(path).run();
}
