// Makes level files: makelevels FOLDER JOURNEY... [OTHER.json...]
//
// Writes a file for each level and, for each journey, a list that contains all its levels. One more file
// names these lists in the order given. The OTHER files lie in the same folder of the game, so no level may
// have the name of one of them.

#include <algorithm>
#include <bit>
#include <cctype>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <map>
#include <set>
#include <sstream>
#include <string>
#include <string_view>
#include <vector>

#include "../TextLines.h"
#include "Classes/analysis/Board64.h"
#include "Classes/analysis/ReShapeFunc.h"
#include "Classes/dealing/BlockShapeSystem.h"
#include "Classes/level/data/TileKind.h"
#include "engine/files/FileUtils.h"
#include "json11/json11.hpp"

using json11::Json;

namespace {

constexpr int side = 8;
constexpr size_t placesOnMap = 12;  // how many levels a journey has: one for each place on its map
constexpr const char* weightFile = "ShapeGenTest_block3dlevel.csv";
constexpr const char* listOfLists = "block3dLevelListTotal";

char restOf(const TileKind& largeTile) {
    return static_cast<char>(std::tolower(largeTile.letter));
}

// For each letter that stands for a tile or a cover in journeys: the number that level files have instead.
using Numbers = std::map<char, int>;

// Returns the numbers for all letters of covers or, if `ofCovers` is false, of tiles. A large tile has two
// letters: one for its corner and one for its other cells.
Numbers readLetters(bool ofCovers) {
    Numbers numbers = {{'.', eEleNone}};
    for (const TileKind& kind : tileKinds()) {
        if (!kind.letter || ofCovers != !kind.make) continue;
        numbers[kind.letter] = kind.getNumberInLevels();
        if (kind.isLarge) numbers[restOf(kind)] = eEleNone;
    }
    return numbers;
}

const Numbers tileNumbers = readLetters(false), coverNumbers = readLetters(true);

using Shapes = std::vector<Reshape>;

// Returns all shapes that the level mode deals.
Shapes readShapes() {
    engine::FileUtils::getInstance()->addSearchPath("res");
    ShapeTemplateManager sheet;
    sheet.init("AllBlockShapes.json", weightFile);
    sheet.setAllShapeTemplateID(BlockShapeSystemSetupParams().allTemplateId);
    const Shapes shapes = ReShapeFunc::reshapeAllShape(sheet.getAllShapesByAllShapeTemplate());
    if (shapes.empty()) throw Mistake("there are no shapes");
    return shapes;
}

struct Level {
    std::string name;
    std::vector<std::string> goals;   // such as "ball1#4", which stands for 4 red gems
    std::string colors, randomTiles;  // names of tiles, such as "Red#Blue"
    std::vector<std::string> rows;
    std::vector<std::string> covers;  // 8 rows with a letter for each cell's cover, or no rows

    char at(int x, int y) const { return rows.at(static_cast<size_t>(y)).at(static_cast<size_t>(x)); }
    void check(const Shapes& dealt) const;
    Json toJson() const;

private:
    void checkGoals() const;
    void checkAmount(const std::string& collected, int amount) const;
    int64_t countCovered() const;
    void checkLargeTile(char corner, char rest) const;
    void checkLines() const;
    void checkCovers() const;
    void checkRoom(const Shapes& dealt) const;
};

void Level::check(const Shapes& dealt) const {
    if (rows.size() != side) throw Mistake(name + " needs 8 rows");
    for (const TileKind& kind : tileKinds())
        if (kind.isLarge) checkLargeTile(kind.letter, restOf(kind));
    checkLines();
    checkCovers();
    checkGoals();
    checkRoom(dealt);
}

// Throws for goals that the game cannot handle. The game counts only the first of two equal goals, and if
// points are a goal, it shows no other goal.
void Level::checkGoals() const {
    if (goals.empty() || goals.size() > 5) throw Mistake(name + " needs one to five goals");
    const std::string points(findTileKind(eEleScore)->name);
    std::set<std::string> known;
    for (const std::string& goal : goals) {
        const size_t end = goal.find('#');
        const std::string collected = goal.substr(0, end);
        if (!known.insert(collected).second) throw Mistake(name + " has the goal " + collected + " twice");
        if (collected != points) checkAmount(collected, std::stoi(goal.substr(end + 1)));
    }
    if (known.contains(points) && known.size() > 1) throw Mistake(name + " has other goals beside " + points);
}

// Throws when a goal wants more than the level is sure to have. Some tiles come with the dealt shapes for as
// long as a goal needs them. All others must lie on the board at the beginning. Random tiles count as well if
// they can only become the wanted tile.
void Level::checkAmount(const std::string& collected, int amount) const {
    int64_t there = 0;
    for (const TileKind& kind : tileKinds()) {
        if (kind.name != collected || !kind.brings) continue;
        const bool isWanted = kind.broughtBy && colors.find(collected) != std::string::npos;
        if (kind.makeManger || isWanted) return;
        if (kind.makeCover) {
            there = countCovered();
            break;
        }
        // Random tiles count, too, if all of them become the collected kind. They do not count for a large
        // kind, because a random tile may have no room to become a large one.
        const bool isLeft = kind.make && !kind.isLarge && randomTiles == collected;
        for (const std::string& row : rows) {
            there += std::ranges::count(row, kind.letter) * kind.brings;
            if (isLeft) there += std::ranges::count(row, findTileKind(eEleRandom)->letter) * kind.brings;
        }
    }
    if (amount > there)
        throw Mistake(name + " wants " + std::to_string(amount) + " " + collected + " but has only " +
                      std::to_string(there) + " for sure");
}

// Returns how many tiles lie under glass. A large tile counts once, even if glass is drawn on several of its
// cells.
int64_t Level::countCovered() const {
    int64_t count = 0;
    for (size_t y = 0; y < covers.size(); ++y) {
        for (size_t x = 0; x < side; ++x) {
            const auto kind = std::ranges::find(tileKinds(), rows[y][x], &TileKind::letter);
            if (kind == tileKinds().end()) continue;
            const auto isDrawn = [&](size_t right, size_t up) { return covers[y - up][x + right] != '.'; };
            count += isDrawn(0, 0) || (kind->isLarge && (isDrawn(1, 0) || isDrawn(0, 1) || isDrawn(1, 1)));
        }
    }
    return count;
}

void Level::checkLargeTile(char corner, char rest) const {
    int corners = 0, others = 0;
    for (int y = 0; y < side; ++y) {
        for (int x = 0; x < side; ++x) {
            others += at(x, y) == rest;
            if (at(x, y) != corner) continue;
            ++corners;
            if (y == 0 || x == side - 1 || at(x + 1, y) != rest || at(x, y - 1) != rest ||
                at(x + 1, y - 1) != rest)
                throw Mistake(name + " has a " + corner + " without " + rest + " above it and to its right");
        }
    }
    if (others != 3 * corners) throw Mistake(name + " has a " + rest + " that belongs to no " + corner);
}

void Level::checkLines() const {
    for (int i = 0; i < side; ++i) {
        bool fullRow = true, fullColumn = true;
        for (int k = 0; k < side; ++k) {
            fullRow &= at(k, i) != '.';
            fullColumn &= at(i, k) != '.';
        }
        if (fullRow || fullColumn) throw Mistake(name + " has a full row or column");
    }
}

void Level::checkCovers() const {
    if (!covers.empty() && covers.size() != side) throw Mistake(name + " needs 8 rows of covers, or none");
    for (size_t y = 0; y < covers.size(); ++y)
        for (size_t x = 0; x < side; ++x)
            if (covers[y][x] != '.' && rows[y][x] == '.')
                throw Mistake(name + " has a cover without a tile below it");
}

// Throws unless the board has enough room for every shape. A shape must fit in several places, and must still
// fit after an equal shape has been put in any one of them.
void Level::checkRoom(const Shapes& dealt) const {
    constexpr int fewestPlaces = 4;
    uint64_t filled = 0;
    for (int y = 0; y < side; ++y)
        for (int x = 0; x < side; ++x) filled |= uint64_t{at(x, y) != '.'} << (x + side * y);
    for (const Reshape& one : dealt) {
        const board64::Shape shape(one);
        const uint64_t places = shape.anchors(filled);
        bool hasRoom = std::popcount(places) >= fewestPlaces;
        for (uint64_t rest = places; rest; rest &= rest - 1)
            hasRoom &= shape.fits(filled | shape.at(std::countr_zero(rest)));
        if (!hasRoom)
            throw Mistake(name + " has too little room for one of the shapes of " +
                          std::to_string(one.size.x) + " x " + std::to_string(one.size.y) + " cells");
    }
}

std::vector<int> numbersOf(const std::vector<std::string>& rows, const Numbers& numbers) {
    std::vector<int> cells;
    for (const std::string& row : rows)
        for (const char letter : row) cells.push_back(numbers.at(letter));
    cells.resize(side * side);
    return cells;
}

Json Level::toJson() const {
    const auto layer = [](const char* layerName, const std::vector<int>& data) {
        return Json::object{{"name", layerName}, {"type", "tilelayer"}, {"data", data}};
    };
    const auto tileset = [](const char* tilesetName, int first) {
        return Json::object{{"name", tilesetName}, {"firstgid", first}};
    };
    Json::object properties = {{"mapVer", 1}, {"shapeGenFile", weightFile}};
    for (size_t i = 0; i < goals.size(); ++i) properties["goal" + std::to_string(i + 1)] = goals[i];
    if (!colors.empty()) properties["BlockColors"] = colors;
    if (!randomTiles.empty()) properties["RandomTypes"] = randomTiles;
    return Json::object{
        {"width", side},
        {"height", side},
        {"properties", properties},
        {"propertytypes", Json::object{{"mapVer", "int"}}},
        {"tilesets", Json::array{tileset("块元素", 1), tileset("覆盖层", 101), tileset("出块列表", 201)}},
        {"layers",
         Json::array{layer("块层", numbersOf(rows, tileNumbers)),
                     layer("覆盖层", numbersOf(covers, coverNumbers)), layer("出块1", numbersOf({}, {}))}},
    };
}

bool isRow(const std::string& word, const Numbers& letters) {
    return word.size() == side && std::ranges::all_of(word, [&](char one) { return letters.contains(one); });
}

// Reads names of tiles and joins them in `all`, with "#" between them. Throws for a name that belongs to no
// tile, or to a tile that `isRight` rejects: the game would leave out such a name.
void readKinds(std::istringstream& words, bool (*isRight)(const TileKind&), std::string& all) {
    if (!all.empty()) throw Mistake("the level has such a line already");
    for (std::string name; words >> name; all += (all.empty() ? "" : "#") + name)
        if (std::ranges::none_of(tileKinds(),
                                 [&](const auto& kind) { return kind.name == name && isRight(kind); }))
            throw Mistake("nothing that can come here is called " + name);
    if (all.empty()) throw Mistake("names are missing");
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
    const auto end = [&words] {
        if (std::string more; words >> more) throw Mistake("too much: " + more);
    };
    if (word == "id" && !id.empty()) throw Mistake("the journey has an id already");
    if (word == "id" && words >> id) return end();
    if (word == "level" && words >> name) {
        levels.emplace_back().name = name;
        return end();
    }
    if (levels.empty()) throw Mistake("a level begins with its name");
    Level& level = levels.back();
    if (int amount; word == "goal" && words >> name >> amount && amount > 0) {
        const auto isGoal = [&](const TileKind& kind) {
            return kind.name == name && (kind.brings || kind.type == eEleScore);
        };
        if (std::ranges::none_of(tileKinds(), isGoal)) throw Mistake("nothing to collect is called " + name);
        level.goals.push_back(name + "#" + std::to_string(amount));
    } else if (word == "colors") {
        readKinds(
            words, [](const TileKind& kind) { return kind.broughtBy != eEleNone; }, level.colors);
    } else if (word == "random") {
        readKinds(
            words, [](const TileKind& kind) { return kind.make != nullptr; }, level.randomTiles);
    } else if (level.rows.size() < side && isRow(word, tileNumbers)) {
        level.rows.push_back(word);
    } else if (level.rows.size() == side && isRow(word, coverNumbers)) {
        level.covers.push_back(word);
    } else {
        throw Mistake("no id, level, goal, colors, random or row of 8 cells");
    }
    end();
}

Journey readJourney(const std::string& file, const Shapes& dealt) {
    Journey journey;
    readLines(file, [&journey](const std::string& line) { journey.readLine(line); });
    if (journey.id.empty()) throw Mistake(file + " has no id");
    if (journey.levels.size() != placesOnMap)
        throw Mistake(file + " has " + std::to_string(journey.levels.size()) + " levels, not " +
                      std::to_string(placesOnMap));
    for (const Level& level : journey.levels) level.check(dealt);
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
        std::fputs("usage: makelevels FOLDER JOURNEY... [OTHER.json...]\n", stderr);
        return 2;
    }
    try {
        const std::filesystem::path folder = arguments[1];
        const Shapes dealt = readShapes();
        const auto nameOf = [&](int i) { return std::filesystem::path(arguments[i]).stem().string(); };
        const auto isJourney = [&](int i) { return !std::string_view(arguments[i]).ends_with(".json"); };
        Json::array lists;
        std::set<std::string> ids, levelNames, otherNames = {listOfLists};
        for (int i = 2; i < count; ++i) otherNames.insert(nameOf(i));
        for (int i = 2; i < count && isJourney(i); ++i) {
            const Journey journey = readJourney(arguments[i], dealt);
            if (!ids.insert(journey.id).second)
                throw Mistake(arguments[i] + (": another journey has the id " + journey.id));
            Json::array names, levels;
            for (const Level& level : journey.levels) {
                if (!levelNames.insert(level.name).second)
                    throw Mistake(arguments[i] + (": another level is called " + level.name));
                if (otherNames.contains(level.name))
                    throw Mistake(arguments[i] + (": the game has another file called " + level.name));
                names.emplace_back(level.name + ".json");
                levels.push_back(level.toJson());
                write(folder / (level.name + ".json"), levels.back());
            }
            const std::string list = nameOf(i) + ".json";
            write(folder / list,
                  Json::object{{"数据ID", journey.id}, {"关卡列表", names}, {"关卡数据列表", levels}});
            lists.emplace_back(list);
        }
        write(folder / (std::string(listOfLists) + ".json"), Json::object{{"关卡主题", lists}});
        return 0;
    } catch (const Mistake& mistake) {
        std::fprintf(stderr, "%s\n", mistake.what());
        return 1;
    }
}
