#pragma once
// The text of scene sources: lines of words, each with the lines that stand indented below it.

#include <stdexcept>
#include <string>
#include <vector>

namespace scenes {

// What a person has to mend in a source. Who walks the lines adds the place.
class Mistake : public std::runtime_error {
    using std::runtime_error::runtime_error;
};

// Collects the mistakes of a run, as "file:line: text".
class Report {
public:
    void add(const std::string& mistake) { mistakes_.push_back(mistake); }
    const std::vector<std::string>& getMistakes() const { return mistakes_; }

    // Does one piece of work, and notes its mistake.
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
    bool quoted = false;        // at least in part
    size_t equals = text.npos;  // the first "=" outside quotes

    bool is(const char* plain) const { return !quoted && text == plain; }
    bool isArgument() const { return equals != text.npos && equals > 0; }
    std::string key() const { return text.substr(0, equals); }
    std::string value() const { return text.substr(equals + 1); }
};

// Commas and parentheses outside quotes are words of their own.
struct Line {
    std::string place;
    std::vector<Word> words;  // at least one
    bool isProperty = false;  // a colon follows the first word
    std::vector<Line> below;

    const std::string& name() const { return words[0].text; }
};

// The items of a property's value stand behind commas or on lines of their own.
std::vector<std::vector<Word>> itemsOf(const Line& line);

// Stands in front of a name that is to be replaced: an unquoted "$".
constexpr char placeholder = '\x01';

std::vector<Line> parseLines(const std::string& text, const std::string& file, Report& report);

}  // namespace scenes
