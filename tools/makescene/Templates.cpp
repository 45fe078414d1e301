#include "Templates.h"

#include <algorithm>
#include <cctype>
#include <functional>

#include "../Colors.h"
#include "../TextFile.h"

namespace fs = std::filesystem;

namespace scenes {

namespace {

// Returns a line of a template, with all lines below it. Messages about mistakes in these lines will also
// name `user`, the place where the template is used.
Line placedFor(Line line, const std::string& user) {
    line.place += " (for " + user + ")";
    for (Line& below : line.below) below = placedFor(std::move(below), user);
    return line;
}

}  // namespace

std::string Templates::readText(const fs::path& file) {
    files_.insert(file);
    auto text = ::readText(file);
    if (!text) throw Mistake("expected a file that can be read, found " + file.string());
    return *std::move(text);
}

std::vector<Line> Templates::read(const fs::path& file) {
    if (files_.contains(file)) return {};  // the file was included before
    std::vector<Line> result;
    for (const Line& line : parseLines(readText(file), file.string(), report_)) {
        report_.at(line.place, [&] {
            if (line.name() == "include" || line.name() == "palette") {
                if (line.words.size() != 2) throw Mistake("expected: " + line.name() + " FILE");
                const fs::path other = (file.parent_path() / line.words[1].text).lexically_normal();
                if (line.name() == "palette") return readPalette(other);
                std::ranges::move(read(other), std::back_inserter(result));
            } else if (line.name() == "let" || line.name() == "template") {
                define(line);
            } else {
                result.push_back(expand(line, values_));
            }
        });
    }
    return result;
}

// Reads a palette. Afterwards `$NAME` stands for the colour NAME, as after a line `let`.
void Templates::readPalette(const fs::path& file) {
    files_.insert(file);
    for (const auto& [name, color] : readColors(file.string())) values_[name] = {{color}};
}

void Templates::define(const Line& line) {
    if (line.name() == "let") {
        if (line.words.size() < 3) throw Mistake("expected: let NAME VALUE");
        values_[line.words[1].text] = fill({line.words.begin() + 2, line.words.end()}, values_);
        return;
    }
    const auto is = std::ranges::find_if(line.words, [](const Word& word) { return word.is("is"); });
    if (is - line.words.begin() < 2 || line.words.end() - is < 2) {
        throw Mistake("expected: template NAME PARAMETER... is CLASS");
    }
    Template made;
    for (auto word = line.words.begin() + 2; word != is; ++word) {
        std::vector<Word> preset;
        if (word->isArgument()) preset = fill({{word->value(), word->quoted}}, values_);
        made.parameters[word->isArgument() ? word->key() : word->text] = preset;
    }
    made.body = {line.place, {is + 1, line.words.end()}, false, line.below};
    if (!templates_.emplace(line.words[1].text, std::move(made)).second)
        throw Mistake("expected one template of a name, found another " + line.words[1].text);
}

namespace {

bool isPartOfName(unsigned char c) {
    return std::isalnum(c) || c == '_';
}

// Returns the text with each placeholder and its name replaced by the word that `valueOf` gives for the name.
std::string fillText(const std::string& text, const std::function<const Word&(const std::string&)>& valueOf) {
    std::string filled;
    for (auto at = text.begin(); at != text.end();) {
        if (*at != placeholder) {
            filled += *at++;
            continue;
        }
        const auto end = std::find_if_not(at + 1, text.end(), isPartOfName);
        filled += valueOf({at + 1, end}).text;
        at = end;
    }
    return filled;
}

}  // namespace

// Replaces placeholders by their values. A value of several words may only replace a placeholder that is a
// whole word.
std::vector<Word> Templates::fill(const std::vector<Word>& words, const Values& values) const {
    const auto find = [&](const std::string& name) -> const std::vector<Word>& {
        const auto found = values.find(name);
        if (found != values.end()) return found->second;
        throw Mistake("expected a name that `let` or a template gives, found $" + name);
    };
    const auto findWord = [&](const std::string& name) -> const Word& {
        const std::vector<Word>& value = find(name);
        if (value.size() == 1) return value[0];
        throw Mistake("expected a single word in $" + name + ", since it is a part of one");
    };
    std::vector<Word> result;
    for (Word word : words) {
        const bool isWhole = word.text.size() > 1 && word.text[0] == placeholder &&
                             std::all_of(word.text.begin() + 1, word.text.end(), isPartOfName);
        if (isWhole) {
            std::ranges::copy(find(word.text.substr(1)), std::back_inserter(result));
            continue;
        }
        word.text = fillText(word.text, findWord);
        result.push_back(std::move(word));
    }
    return result;
}

Line Templates::expand(const Line& line, const Values& values) {
    Line filled{line.place, fill(line.words, values), line.isProperty, {}};
    for (const Line& below : line.below) {
        report_.at(below.place, [&] { filled.below.push_back(expand(below, values)); });
    }
    if (filled.words.empty()) throw Mistake("expected a class, a property or a value");
    const auto used = templates_.find(filled.name());
    return line.isProperty || used == templates_.end() ? filled
                                                       : useTemplate(used->second, std::move(filled));
}

// Marks a template as open while its lines are expanded, so that a template inside itself is noticed.
struct Templates::Opened {
    explicit Opened(Template& opened) : used(opened) { used.isOpen = true; }
    ~Opened() { used.isOpen = false; }
    Template& used;
};

// Returns the template's node with what the line adds to it: words after the class, properties that replace
// the template's own, and further nodes.
Line Templates::useTemplate(Template& used, Line line) {
    Values values = values_;
    for (const auto& [name, preset] : used.parameters) values[name] = preset;
    std::vector<Word> others;
    for (auto word = line.words.begin() + 1; word != line.words.end(); ++word) {
        if (word->isArgument() && used.parameters.contains(word->key())) {
            values[word->key()] = {{word->value(), word->quoted}};
        } else {
            others.push_back(*word);
        }
    }
    for (const auto& [name, preset] : used.parameters) {
        if (values[name].empty()) throw Mistake("expected " + name + "=... for the template " + line.name());
    }

    if (used.isOpen) throw Mistake("expected no template inside itself: " + line.name());
    const Opened opened(used);
    Line node = expand(placedFor(used.body, line.place), values);
    node.place = line.place;
    std::ranges::move(others, std::back_inserter(node.words));
    for (Line& below : line.below) {
        if (below.isProperty) {
            std::erase_if(node.below,
                          [&](const Line& old) { return old.isProperty && old.name() == below.name(); });
        }
        node.below.push_back(std::move(below));
    }
    return node;
}

}  // namespace scenes
