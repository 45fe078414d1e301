/*
 * Parses text into a tree of blocks and interprets the values as text, flags or numbers. Comments
 * are cut out first; then a recursive reader walks once through the rest, with one position shared
 * by all depths. A mistake at any depth makes the whole result empty, so callers never get half a
 * tree. Values stay strings until `kindOf` or `numbersOf` looks at them.
 */
#include "engine/drawing/Properties.h"

#include <algorithm>
#include <cstdlib>
#include <string_view>

#include "engine/drawing/LogOnce.h"
#include "engine/files/FileUtils.h"

namespace engine {

namespace {

constexpr int deepest = 16;  // how many blocks may lie inside one another

std::string_view trim(std::string_view text) {
    const size_t first = text.find_first_not_of(" \t\r\n");
    if (first == std::string_view::npos) return {};
    return text.substr(first, text.find_last_not_of(" \t\r\n") + 1 - first);
}

// Cuts from // up to the line break but keeps the break itself, because it ends a value: "a = 1 //
// x" followed by "b = 2" still gives two values.
std::string withoutComments(const std::string& text) {
    std::string rest;
    for (size_t at = 0; at < text.size();) {
        const size_t comment = std::min(text.find("//", at), text.size());
        rest.append(text, at, comment - at);
        at = std::min(text.find('\n', comment), text.size());
    }
    return rest;
}

// Reads a file's blocks and values. A value ends with its line or at the end of its block. The keyword and
// the id of a block end at the block's opening brace.
class Reader {
public:
    explicit Reader(std::string_view text) : text_(text) {}

    // Returns the outermost blocks; none when a brace is missing, something stands in the wrong place or too
    // many blocks lie inside one another.
    std::vector<Properties> readFile() {
        Properties file;
        return readBody(file, 0) ? std::move(file.blocks) : std::vector<Properties>();
    }

private:
    // Reads up to the end of one block. Depth 0 is the file, which must end with the text; a
    // deeper block must end with its brace. Blocks may be nested 16 deep, and a 17th level fails.
    bool readBody(Properties& block, int depth) {
        if (depth > deepest) return false;
        while (true) {
            at_ = std::min(text_.find_first_not_of(" \t\r\n", at_), text_.size());
            if (at_ == text_.size()) return depth == 0;
            if (text_[at_] == '}') {
                ++at_;
                return depth > 0;
            }

            // The first of these signs decides what comes next: = makes a value, { a block. A
            // closing brace here means that a name stands without a value.
            const size_t mark = text_.find_first_of("={}", at_);
            if (mark == std::string_view::npos || text_[mark] == '}') return false;
            const std::string_view front = trim(text_.substr(at_, mark - at_));
            if (front.empty()) return false;
            at_ = mark + 1;
            if (text_[mark] == '=') {
                // A line break before = means that an earlier line had neither a value nor a
                // brace. Between a block's id and its brace, line breaks are allowed.
                if (front.find('\n') != std::string_view::npos) return false;
                // The closing brace is not consumed, so that the next round of the loop sees it
                // and ends the block, as in "pass { blend = true }".
                const size_t end = std::min(text_.find_first_of("\n}", at_), text_.size());
                block.values.emplace_back(front, trim(text_.substr(at_, end - at_)));
                at_ = end;
                continue;
            }
            Properties& inner = block.blocks.emplace_back();
            // "pass first one" gives the keyword "pass" and the id "first one". Without a gap, the
            // id is empty.
            const size_t gap = std::min(front.find_first_of(" \t\r\n"), front.size());
            inner.keyword = front.substr(0, gap);
            inner.id = trim(front.substr(gap));
            if (!readBody(inner, depth + 1)) return false;
        }
    }

    std::string_view text_;
    size_t at_ = 0;
};

// Returns the numbers of a text that consists of numbers separated by commas, and none for other texts.
std::vector<float> numbersIn(const std::string& text) {
    std::vector<float> numbers;
    // The loop also runs when `start` equals the size. So "1,2," yields an empty third part, which
    // is no number, and the whole text is rejected.
    for (size_t start = 0; start <= text.size();) {
        const size_t end = std::min(text.find(',', start), text.size());
        const std::string part(trim(std::string_view(text).substr(start, end - start)));
        char* rest = nullptr;
        numbers.push_back(std::strtof(part.c_str(), &rest));
        // The digit is required because strtof also accepts words such as "inf". The check of
        // `rest` rejects leftovers, as in "1px".
        const bool isNumber = part.find_first_of("0123456789") != std::string::npos && *rest == 0;
        if (!isNumber) return {};
        start = end + 1;
    }
    return numbers;
}

}  // namespace

std::vector<Properties> Properties::read(const std::string& file) {
    const std::string text = FileUtils::getInstance()->readText(file);
    std::vector<Properties> blocks = parse(text);
    if (blocks.empty()) logOnce("There are no blocks to read in " + file);
    return blocks;
}

std::vector<Properties> Properties::parse(const std::string& text) {
    const std::string content = withoutComments(text);
    return Reader(content).readFile();
}

const std::string* Properties::find(const std::string& name) const {
    // When a name occurs twice, the first value wins.
    const auto found = std::find_if(values.begin(), values.end(),
                                    [&name](const auto& value) { return value.first == name; });
    return found == values.end() ? nullptr : &found->second;
}

std::string Properties::getText(const std::string& name, const std::string& fallback) const {
    const std::string* value = find(name);
    return value ? *value : fallback;
}

bool Properties::getBool(const std::string& name, bool fallback) const {
    const std::string* value = find(name);
    // A value other than "true", even "TRUE", gives false and not the fallback.
    return value ? *value == "true" : fallback;
}

Properties::Kind Properties::kindOf(const std::string& value) {
    switch (numbersIn(value).size()) {
        case 1:
            return Kind::Float;
        case 2:
            return Kind::Vec2;
        case 3:
            return Kind::Vec3;
        case 4:
            return Kind::Vec4;
        case 16:
            return Kind::Mat4;
        default:
            return Kind::Text;
    }
}

std::array<float, 16> Properties::numbersOf(const std::string& value) {
    std::array<float, 16> numbers = {};
    const std::vector<float> found = numbersIn(value);
    // Numbers after the 16th are dropped. A text that is not a list of numbers gives 16 zeros.
    std::copy_n(found.begin(), std::min(found.size(), numbers.size()), numbers.begin());
    return numbers;
}

}  // namespace engine
