// Writes the shape sheet: makeshapes LETTERS TARGET
//
// A shape's number is the position of its grid in the tables of Classes/shapes: first the square boards'
// shapes, then the extra styles.

#include <cstdio>
#include <fstream>
#include <map>
#include <sstream>

#include "Classes/dealing/ShapeTemplate.h"
#include "Classes/shapes/ShapeGrids.h"
#include "json11/json11.hpp"

using json11::Json;

static std::vector<ShapeGrid> everyShape() {
    std::vector<ShapeGrid> shapes;
    for (const ShapeRow& row : SQUARE_SHAPES)
        for (const std::string_view drawing : row.grids)
            if (!drawing.empty()) shapes.push_back(gridFromDrawing(drawing));
    for (const std::string_view drawing : STYLE_EXTRAS) shapes.push_back(gridFromDrawing(drawing));
    return shapes;
}

// Lines such as "B 1 2": the letter and the numbers of its shapes. False when a line says something else.
static bool readLetters(const char* file, int shapeCount, std::map<int, char>& letters) {
    std::ifstream text(file);
    for (std::string line; std::getline(text, line);) {
        if (line.empty() || line[0] == '#') continue;
        std::istringstream words(line);
        char letter = 0;
        words >> letter;
        bool good = letter >= 'A' && letter <= 'Z';
        for (int number; words >> number;)
            good &= number >= 0 && number < shapeCount && letters.emplace(number, letter).second;
        if (good && words.eof()) continue;
        std::fprintf(stderr, "%s: no letter with free shape numbers below %d: %s\n", file, shapeCount,
                     line.c_str());
        return false;
    }
    return !letters.empty();
}

static Json sheetOf(const std::vector<ShapeGrid>& shapes, const std::map<int, char>& letters) {
    constexpr int width = ShapeTemplate::sheetWidth;
    std::vector<int> cells(width * ShapeTemplate::sheetHeight), names = cells;
    for (int number = 0; number < static_cast<int>(shapes.size()); ++number) {
        const engine::Vec2 slot = ShapeTemplate::shapeTposFromIdx(number);
        const engine::Vec2 corner =
            ShapeTemplate::shapeOffset(static_cast<int>(slot.x), static_cast<int>(slot.y));
        const auto tileAt = [&](engine::Vec2 place) { return static_cast<int>(place.y * width + place.x); };
        for (const engine::Vec2 cell : pattern2Vecs(shapes[number], SQUARE_SHAPE_GRID))
            cells[tileAt(corner + cell)] = 1;
        if (const auto letter = letters.find(number); letter != letters.end())
            names[tileAt(corner)] = ShapeTemplate::firstLetterTile + letter->second - 'A';
    }
    return Json::object{
        {"properties", Json::object{{"shapeCnt", static_cast<int>(shapes.size())}}},
        {"layers", Json::array{Json::object{{"name", "shapes"}, {"data", cells}},
                               Json::object{{"name", "names"}, {"data", names}}}},
    };
}

int main(int count, char** arguments) {
    if (count != 3) {
        std::fputs("usage: makeshapes LETTERS TARGET\n", stderr);
        return 2;
    }
    const std::vector<ShapeGrid> shapes = everyShape();
    std::map<int, char> letters;
    if (!readLetters(arguments[1], static_cast<int>(shapes.size()), letters)) return 1;
    std::ofstream target(arguments[2]);
    target << sheetOf(shapes, letters).dump() << '\n';
    if (target.flush()) return 0;
    std::fprintf(stderr, "%s cannot be written\n", arguments[2]);
    return 1;
}
