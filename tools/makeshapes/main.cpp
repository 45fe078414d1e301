// Draws all shapes onto the sheet from which the game deals: makeshapes LETTERS SHEET
// The drawings come from the tables of the program, in their order. LETTERS says which letter each one bears.

#include <cstdio>
#include <fstream>
#include <sstream>

#include "Classes/dealing/ShapeTemplate.h"
#include "Classes/shapes/ShapeTables.h"

using json11::Json;

namespace {

struct Sheet {
    static constexpr int width = ShapeTemplate::sheetWidth;

    std::vector<int> shapes = std::vector<int>(width * ShapeTemplate::sheetHeight);
    std::vector<int> names = shapes;
    int count = 0;

    static int cornerOf(int number) {
        const engine::Vec2 slot = ShapeTemplate::shapeTposFromIdx(number);
        const engine::Vec2 corner =
            ShapeTemplate::shapeOffset(static_cast<int>(slot.x), static_cast<int>(slot.y));
        return static_cast<int>(corner.y) * width + static_cast<int>(corner.x);
    }

    void add(std::string_view drawing) {
        int tile = cornerOf(count++);
        for (const char cell : drawing) {
            if (cell == '/')
                tile += width - ShapeTemplate::shapeSize;
            else
                shapes[tile++] = cell == '#';
        }
    }

    Json json() const {
        return Json::object{{"properties", Json::object{{"shapeCnt", count}}},
                            {"layers", Json::array{Json::object{{"name", "shapes"}, {"data", shapes}},
                                                   Json::object{{"name", "names"}, {"data", names}}}}};
    }
};

// False when a line is no letter with two numbers of shapes.
bool readLetters(const char* file, Sheet& sheet) {
    std::ifstream lines(file);
    if (!lines) return false;
    for (std::string line; std::getline(lines, line);) {
        if (line.empty() || line[0] == '#') continue;
        char letter = 0;
        int first = 0, last = 0;
        if (!(std::istringstream(line) >> letter >> first >> last) || letter < 'A' || letter > 'Z' ||
            first < 0 || last >= sheet.count)
            return false;
        for (int number = first; number <= last; ++number)
            sheet.names[Sheet::cornerOf(number)] = ShapeTemplate::firstLetterTile + letter - 'A';
    }
    return true;
}

}  // namespace

int main(int count, char** arguments) {
    if (count != 3) {
        fputs("usage: makeshapes LETTERS SHEET\n", stderr);
        return 2;
    }
    Sheet sheet;
    for (const ShapeRow& shape : SQUARE_SHAPES)
        for (const std::string_view drawing : shape.grids)
            if (!drawing.empty()) sheet.add(drawing);
    for (const std::string_view drawing : STYLE_EXTRAS) sheet.add(drawing);

    if (!readLetters(arguments[1], sheet)) {
        fprintf(stderr, "makeshapes: %s is missing or names shapes that do not exist\n", arguments[1]);
        return 1;
    }
    std::ofstream file(arguments[2]);
    if (!(file << sheet.json().dump() << '\n').flush()) {
        fprintf(stderr, "makeshapes: %s cannot be written\n", arguments[2]);
        return 1;
    }
}
