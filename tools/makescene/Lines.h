#pragma once
// Splits the text of scene sources into lines of words. Each line holds the lines that stand indented below
// it.

#include <string>
#include <vector>

#include "../TextLines.h"

namespace scenes {

// Collects the mistakes that are found in sources, as "file:line: text".
class Report {
public:
    void add(const std::string& mistake) { mistakes_.push_back(mistake); }
    const std::vector<std::string>& getMistakes() const { return mistakes_; }

    // Calls `work`. If `work` throws a Mistake, adds the mistake to the list, with the place in front.
    template <class Work>
    void at(const std::string& place, const Work& work) {
        try {
            work();
        } catch (const Mistake& mistake) {
            add(place + ": " + mistake.what());
        }
    }

private:
    std::vector<std::string> mistakes_;
};

struct Word {
    std::string text;
    bool quoted = false;        // whether at least a part of the word is in quotes
    size_t equals = text.npos;  // position of the first "=" outside quotes

    bool is(const char* plain) const { return !quoted && text == plain; }
    bool isArgument() const { return equals != text.npos && equals > 0; }
    std::string key() const { return text.substr(0, equals); }
    std::string value() const { return text.substr(equals + 1); }
};

// A line of a source. Commas and parentheses outside quotes are words of their own.
struct Line {
    std::string place;
    std::vector<Word> words;  // never empty
    bool isProperty = false;  // whether a colon follows the first word
    std::vector<Line> below;

    const std::string& name() const { return words[0].text; }
};

// Returns the items of a property's value, each as a list of words. Items are separated by commas, or stand
// in lines of their own below the property.
std::vector<std::vector<Word>> itemsOf(const Line& line);

// Takes the place of each unquoted "$", which marks a name that is to be replaced.
constexpr char placeholder = '\x01';

std::vector<Line> parseLines(const std::string& text, const std::string& file, Report& report);

}  // namespace scenes
