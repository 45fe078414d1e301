// Makes level files: makelevels FOLDER JOURNEY...
//
// Each journey becomes a list with the levels in it, and a file for each level. The list of lists names them
// in the order given.

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <map>
#include <sstream>
#include <stdexcept>
#include <string>
#include <vector>

#include "Classes/level/data/eEleTypeLv.h"
#include "json11/json11.hpp"

using json11::Json;

namespace {

constexpr int side = 8;

// Colours have numbers of their own in level files.
const std::map<char, int> tileNumbers = {
    {'.', eEleNone},
    {'R', 45},
    {'O', 44},
    {'Y', 42},
    {'G', 46},
    {'B', 41},
    {'P', 43},
    {'r', eEleRedGem2},
    {'g', eEleGreenGem2},
    {'p', eElePinkGem2},
    {'y', eEleYellowGem2},
    {'b', eEleBlueGem2},
    {'N', eEleBirdNest},
    {'n', eEleNone},
    {'Z', eEleMail},
};

// A mistake of the level's maker.
struct Mistake : std::runtime_error {
    using std::runtime_error::runtime_error;
};

struct Level {
    std::string name;
    std::vector<std::string> goals;  // "ball1#4"
    std::vector<std::string> rows;

    char at(int x, int y) const { return rows.at(static_cast<size_t>(y)).at(static_cast<size_t>(x)); }
    void check() const;
    Json toJson() const;
};

void Level::check() const {
    if (goals.empty() || goals.size() > 5) throw Mistake(name + " needs one to five goals");
    if (rows.size() != side) throw Mistake(name + " needs 8 rows");
    int nestCells = 0, nests = 0;
    for (int i = 0; i < side; ++i) {
        bool fullRow = true, fullColumn = true;
        for (int k = 0; k < side; ++k) {
            fullRow &= at(k, i) != '.';
            fullColumn &= at(i, k) != '.';
            nestCells += at(k, i) == 'n';
            if (at(k, i) != 'N') continue;
            ++nests;
            if (i == 0 || k == side - 1 || at(k + 1, i) != 'n' || at(k, i - 1) != 'n' ||
                at(k + 1, i - 1) != 'n')
                throw Mistake(name + " has a nest without n above it and to its right");
        }
        if (fullRow || fullColumn) throw Mistake(name + " has a full row or column");
    }
    if (nestCells != 3 * nests) throw Mistake(name + " has an n without a nest");
}

Json Level::toJson() const {
    std::vector<int> tiles;
    for (const std::string& row : rows)
        for (const char tile : row) tiles.push_back(tileNumbers.at(tile));
    const auto layer = [](const char* layerName, const std::vector<int>& data) {
        return Json::object{{"name", layerName}, {"type", "tilelayer"}, {"data", data}};
    };
    const auto tileset = [](const char* tilesetName, int first) {
        return Json::object{{"name", tilesetName}, {"firstgid", first}};
    };
    const std::vector<int> nothing(side * side);
    Json::object properties = {{"mapVer", 1}, {"shapeGenFile", "ShapeGenTest_block3dlevel.csv"}};
    for (size_t i = 0; i < goals.size(); ++i) properties["goal" + std::to_string(i + 1)] = goals[i];
    return Json::object{
        {"width", side},
        {"height", side},
        {"properties", properties},
        {"propertytypes", Json::object{{"mapVer", "int"}}},
        {"tilesets", Json::array{tileset("块元素", 1), tileset("覆盖层", 101), tileset("出块列表", 201)}},
        {"layers", Json::array{layer("块层", tiles), layer("覆盖层", nothing), layer("出块1", nothing)}},
    };
}

struct Journey {
    std::string id;
    std::vector<Level> levels;

    void readLine(const std::string& line);
};

void Journey::readLine(const std::string& line) {
    std::istringstream words(line.substr(0, line.find("//")));
    std::string word, name;
    if (!(words >> word)) return;
    if (word == "id" && words >> id) return;
    if (word == "level" && words >> name) {
        levels.push_back({name, {}, {}});
        return;
    }
    if (levels.empty()) throw Mistake("a level begins with its name");
    if (int amount; word == "goal" && words >> name >> amount && amount > 0) {
        levels.back().goals.push_back(name + "#" + std::to_string(amount));
        return;
    }
    const bool isRow = word.size() == side &&
                       std::ranges::all_of(word, [](char tile) { return tileNumbers.contains(tile); });
    if (!isRow) throw Mistake("no id, level, goal or row of 8 cells");
    levels.back().rows.push_back(word);
}

Journey readJourney(const std::string& file) {
    std::ifstream text(file);
    if (!text) throw Mistake(file + " cannot be read");
    Journey journey;
    int number = 0;
    for (std::string line; std::getline(text, line);) {
        ++number;
        try {
            journey.readLine(line);
        } catch (const Mistake& mistake) {
            throw Mistake(file + ":" + std::to_string(number) + ": " + mistake.what());
        }
    }
    if (journey.id.empty()) throw Mistake(file + " has no id");
    for (const Level& level : journey.levels) level.check();
    return journey;
}

void write(const std::filesystem::path& file, const Json& content) {
    std::ofstream target(file);
    target << content.dump() << '\n';
    if (!target.flush()) throw Mistake(file.string() + " cannot be written");
}

}  // namespace

int main(int count, char** arguments) {
    if (count < 3) {
        std::fputs("usage: makelevels FOLDER JOURNEY...\n", stderr);
        return 2;
    }
    try {
        const std::filesystem::path folder = arguments[1];
        Json::array lists;
        for (int i = 2; i < count; ++i) {
            const Journey journey = readJourney(arguments[i]);
            Json::array names, levels;
            for (const Level& level : journey.levels) {
                names.emplace_back(level.name + ".json");
                levels.push_back(level.toJson());
                write(folder / (level.name + ".json"), levels.back());
            }
            const std::string list = std::filesystem::path(arguments[i]).stem().string() + ".json";
            write(folder / list,
                  Json::object{{"数据ID", journey.id}, {"关卡列表", names}, {"关卡数据列表", levels}});
            lists.emplace_back(list);
        }
        write(folder / "block3dLevelListTotal.json", Json::object{{"关卡主题", lists}});
        return 0;
    } catch (const Mistake& mistake) {
        std::fprintf(stderr, "%s\n", mistake.what());
        return 1;
    }
}
