// Writes the file with all shapes, AllBlockShapes.json, and the tables of their weights into FOLDER:
// makeshapes FOLDER LETTERS WEIGHTS...
//
// A shape's number is the position of its grid in the tables of Classes/shapes: first the shapes of the
// square boards, then the extra styles.

#include <algorithm>
#include <charconv>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <map>
#include <set>
#include <sstream>

#include "../TextLines.h"
#include "Classes/dealing/BlockShapeSystem.h"
#include "Classes/shapes/ShapeGrids.h"
#include "_Lib/TextCuts.h"
#include "json11/json11.hpp"

using json11::Json;

namespace {

using Letters = std::map<int, char>;  // the letter of each shape, by the shape's number

// The flush pushes buffered text out before the check, so that a full disk counts as a mistake
// too. The same check catches a file that cannot be opened, because the stream then stays in its
// failed state.
void write(const std::filesystem::path& file, const std::string& content) {
    std::ofstream target(file);
    target << content;
    if (!target.flush()) throw Mistake(file.string() + " cannot be written");
}

// ---- Shapes.

std::vector<ShapeGrid> everyShape() {
    std::vector<ShapeGrid> shapes;
    // Empty drawings get no number, so the shapes after them move up. The order of these loops
    // decides which numbers LETTERS must use: a change here gives its letters to other shapes.
    for (const ShapeRow& row : SQUARE_SHAPES)
        for (const std::string_view drawing : row.grids)
            if (!drawing.empty()) shapes.push_back(gridFromDrawing(drawing));
    for (const std::string_view drawing : STYLE_EXTRAS) shapes.push_back(gridFromDrawing(drawing));
    return shapes;
}

// Reads lines such as "B 1 2": a letter and the numbers of its shapes.
Letters readLetters(const std::string& file, int shapeCount) {
    Letters letters;
    readLines(file, [&](const std::string& line) {
        if (line[0] == '#') return;
        std::istringstream words(line);
        char letter = 0;
        words >> letter;
        bool good = letter >= 'A' && letter <= 'Z';
        // A number is refused when it is out of range or already has a letter, because emplace
        // then adds nothing. The loop also stops at a word that is no number, which the check of
        // eof tells from the end of the line: "B 1 x" stops too early and is refused.
        for (int number; words >> number;)
            good &= number >= 0 && number < shapeCount && letters.emplace(number, letter).second;
        if (!good || !words.eof())
            throw Mistake("no letter with free shape numbers below " + std::to_string(shapeCount));
    });
    // readWeights relies on this: it takes an empty list of columns as the sign that the heading
    // is still to come.
    if (letters.empty()) throw Mistake(file + " has no letters");
    return letters;
}

// Draws the shapes into one layer and their letters into a second layer of the same size. A shape
// without a letter is drawn all the same, and its place in the second layer stays 0.
Json sheetOf(const std::vector<ShapeGrid>& shapes, const Letters& letters) {
    constexpr int width = ShapeTemplate::sheetWidth;
    std::vector<int> cells(width * ShapeTemplate::sheetHeight), names = cells;
    for (int number = 0; number < static_cast<int>(shapes.size()); ++number) {
        const engine::Vec2 slot = ShapeTemplate::shapeTposFromIdx(number);
        const engine::Vec2 corner =
            ShapeTemplate::shapeOffset(static_cast<int>(slot.x), static_cast<int>(slot.y));
        // The layers are stored row after row: column 3 of row 2 is at 2 * width + 3.
        const auto tileAt = [&](engine::Vec2 place) { return static_cast<int>(place.y * width + place.x); };
        for (const engine::Vec2 cell : pattern2Vecs(shapes[number], SQUARE_SHAPE_GRID))
            cells[tileAt(corner + cell)] = 1;
        // The letter goes on the tile at the corner of the shape's slot: "C" becomes
        // firstLetterTile + 2.
        if (const auto letter = letters.find(number); letter != letters.end())
            names[tileAt(corner)] = ShapeTemplate::firstLetterTile + letter->second - 'A';
    }
    return Json::object{
        {"properties", Json::object{{"shapeCnt", static_cast<int>(shapes.size())}}},
        {"layers", Json::array{Json::object{{"name", "shapes"}, {"data", cells}},
                               Json::object{{"name", "names"}, {"data", names}}}},
    };
}

// ---- Weights.

std::vector<std::string> cellsOf(const std::string& line, char separator) {
    // Starting with one cell means that even an empty line has a cells[0], which readWeights reads
    // without asking.
    std::vector<std::string> cells(1);
    bool isQuoted = false;
    for (const char c : line) {
        // Quotes are dropped and only switch the state, so that, separated by commas, "1,5",2
        // becomes the two cells 1,5 and 2.
        if (c == '"') {
            isQuoted = !isQuoted;
        } else if (c == separator && !isQuoted) {
            cells.emplace_back();
        } else {
            cells.back() += c;
        }
    }
    for (std::string& cell : cells) cell = TextCuts::lrTrim(cell);
    return cells;
}

int numberIn(const std::string& cell, const std::string& column) {
    int number = -1;
    const char* const end = cell.data() + cell.size();
    const auto [rest, error] = std::from_chars(cell.data(), end, number);
    // from_chars is content with the start of "12a" or "1.5", so the number must also reach the
    // end of the cell. An empty cell or a number too large for int gives an error.
    if (error == std::errc() && rest == end && number >= 0) return number;
    throw Mistake("column " + column + " needs a whole number, not '" + cell + "'");
}

// Returns a table of weights as the game reads it: commas, no quotes, a column for each letter. `letters`
// tells how many shapes each letter has. Throws for mistakes in the file, because the game would read a wrong
// number as 0.
std::string readWeights(const std::string& file, const std::map<std::string, int>& letters) {
    const int standIn = BlockShapeSystemSetupParams().allTemplateId;
    std::set<int> rows;
    // Is 0 until the first line decides it, and then holds for the whole file, so that rows are
    // cut in the same way as the heading.
    char separator = 0;
    // Where each letter's column is in the file. The map also sorts the output: the heading
    // "id,B,note,A" gives B = 1 and A = 3, and the result begins with "id,A,B".
    std::map<std::string, size_t> columns;
    std::string text = "id";
    readLines(file, [&](const std::string& line) {
        // In languages with decimal commas, spreadsheets separate cells by semicolons.
        if (!separator) separator = line.find(',') == std::string::npos ? ';' : ',';
        const std::vector<std::string> cells = cellsOf(line, separator);
        if (std::ranges::all_of(cells, &std::string::empty)) return;  // spreadsheets add empty rows
        if (columns.empty()) {
            // Longer headings such as "note" are ignored, but a single character is taken for a
            // letter, so that weights for a letter without shapes are not dropped silently.
            for (const std::string& cell : cells)
                if (cell.size() == 1 && !letters.contains(cell))
                    throw Mistake("no shape has the letter " + cell);
            for (const auto& [letter, shapeCount] : letters) {
                const auto found = std::ranges::find(cells, letter);
                if (found == cells.end())
                    throw Mistake("no column " + letter + " (the text is read as UTF-8)");
                if (std::ranges::count(cells, letter) > 1) throw Mistake("two columns " + letter);
                columns[letter] = static_cast<size_t>(found - cells.begin());
                text += ',' + letter;
            }
            text += '\n';
            return;
        }
        // The first cell is the row's number, whatever its heading says.
        const int row = numberIn(cells[0], "id");
        if (!rows.insert(row).second) throw Mistake("another row " + std::to_string(row));
        text += std::to_string(row);
        for (const auto& [letter, column] : columns) {
            // A row may have fewer cells than the heading; the missing ones count as 0.
            const bool isEmpty = column >= cells.size() || cells[column].empty();
            const int weight = isEmpty ? 0 : numberIn(cells[column], letter);
            if (row == standIn && weight == 0) throw Mistake("this row needs every letter, also " + letter);
            // The game gives each shape 8 / `shapeCount` of the weight, without decimals.
            const int shapeCount = letters.at(letter), least = (shapeCount + 7) / 8;
            // For 20 shapes, `least` is 27 / 8 = 3. A weight of 3 gives each shape 24 / 20 = 1,
            // but 2 would give 16 / 20 = 0, as if the letter had no weight.
            if (weight > 0 && weight < least)
                throw Mistake("column " + letter + " needs at least " + std::to_string(least) + " for its " +
                              std::to_string(shapeCount) + " shapes, or 0");
            text += ',' + std::to_string(weight);
        }
        text += '\n';
    });
    // Rows may come in any order, so this has to wait for the last line.
    if (!rows.contains(standIn)) throw Mistake(file + " has no row " + std::to_string(standIn));
    return text;
}

}  // namespace

int main(int count, char** arguments) {
    if (count < 4) {
        std::fputs("usage: makeshapes FOLDER LETTERS WEIGHTS...\n", stderr);
        return 2;
    }
    try {
        const std::filesystem::path folder = arguments[1];
        const std::vector<ShapeGrid> shapes = everyShape();
        const Letters letters = readLetters(arguments[2], static_cast<int>(shapes.size()));
        std::map<std::string, int> columns;
        // The braces make a string of one character, as the headings are compared with strings.
        // The line "B 1 2" leads to columns["B"] = 2.
        for (const auto& [shape, letter] : letters) ++columns[{letter}];
        // readWeights is done before `write` opens the target, so a table with a mistake leaves
        // its earlier output as it was. Tables named before it are already written by then.
        for (int i = 3; i < count; ++i)
            write(folder / std::filesystem::path(arguments[i]).filename(),
                  readWeights(arguments[i], columns));
        // Comes last, so that the shapes are written only when each table has passed its checks.
        write(folder / "AllBlockShapes.json", sheetOf(shapes, letters).dump() + '\n');
        return 0;
    } catch (const Mistake& mistake) {
        std::fprintf(stderr, "%s\n", mistake.what());
        return 1;
    }
}
