#include "Lines.h"

#include <sstream>

namespace scenes {

namespace {

constexpr size_t indentation = 4;

bool isPunctuation(char c) {
    return c == ',' || c == '(' || c == ')';
}

// Returns the quoted part of a word. `at` must be just behind the opening quote, and is then moved behind the
// closing one.
std::string takeQuoted(const std::string& text, size_t& at) {
    std::string result;
    for (; at < text.size() && text[at] != '"'; ++at) {
        if (text[at] != '\\') {
            result += text[at];
            continue;
        }
        const char escaped = ++at < text.size() ? text[at] : ' ';
        if (escaped != 'n' && escaped != '"' && escaped != '\\') {
            throw Mistake(R"(expected \n, \" or \\ after a backslash)");
        }
        result += escaped == 'n' ? '\n' : escaped;
    }
    if (at == text.size()) throw Mistake("expected a \" at the end of the text");
    ++at;
    return result;
}

// Returns the word that begins at `at`, and moves `at` behind it. If the word is the first of its line, it
// may be the name of a property, which ends at a colon outside quotes.
Word takeWord(const std::string& text, size_t& at, bool isFirst) {
    Word word;
    while (at < text.size() && text[at] != ' ' && !isPunctuation(text[at])) {
        if (isFirst && text[at] == ':') break;
        const char c = text[at++];
        if (c == '"') {
            word.text += takeQuoted(text, at);
            word.quoted = true;
            continue;
        }
        if (c == '=' && word.equals == text.npos) word.equals = word.text.size();
        word.text += c == '$' ? placeholder : c;
    }
    return word;
}

void parseWords(const std::string& text, size_t at, Line& line) {
    while ((at = text.find_first_not_of(' ', at)) != text.npos) {
        if (text.compare(at, 2, "//") == 0) return;
        if (isPunctuation(text[at])) {
            line.words.push_back({std::string(1, text[at++])});
            continue;
        }
        const bool isFirst = line.words.empty();
        line.words.push_back(takeWord(text, at, isFirst));
        if (isFirst && at < text.size() && text[at] == ':') {
            line.isProperty = true;
            ++at;
        }
    }
}

}  // namespace

std::vector<std::vector<Word>> itemsOf(const Line& line) {
    std::vector<std::vector<Word>> items(1);
    for (size_t i = 1; i < line.words.size(); ++i) {
        if (line.words[i].is(","))
            items.emplace_back();
        else
            items.back().push_back(line.words[i]);
    }
    if (items.back().empty()) items.pop_back();
    for (const Line& below : line.below) items.push_back(below.words);
    return items;
}

std::vector<Line> parseLines(const std::string& text, const std::string& file, Report& report) {
    std::vector<Line> top;
    // For each depth of indentation, the list to which the next line of that depth is added.
    std::vector<std::vector<Line>*> levels{&top};
    std::istringstream stream(text);
    std::string raw;
    for (int number = 1; std::getline(stream, raw); ++number) {
        while (raw.ends_with(' ')) raw.pop_back();
        const size_t start = raw.find_first_not_of(' ');
        if (start == raw.npos || raw.compare(start, 2, "//") == 0) continue;
        Line line{file + ":" + std::to_string(number), {}, false, {}};
        report.at(line.place, [&] {
            if (raw.find('\t') != raw.npos) throw Mistake("expected spaces, found a tab");
            const size_t depth = start / indentation;
            if (start % indentation != 0 || depth >= levels.size()) {
                throw Mistake("expected 4 spaces more than the line that this one belongs to");
            }
            parseWords(raw, start, line);
            levels.resize(depth + 1);
            levels[depth]->push_back(std::move(line));
            levels.push_back(&levels[depth]->back().below);
        });
    }
    return top;
}

}  // namespace scenes
