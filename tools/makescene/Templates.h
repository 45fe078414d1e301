#pragma once
// What shortens scene sources: included files, the palette, named values and templates.

#include <filesystem>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "Lines.h"

namespace scenes {

// Reads a source and puts in place what its lines stand for.
class Templates {
public:
    // Every file that is read is added to `files`.
    Templates(Report& report, std::set<std::filesystem::path>& files) : report_(report), files_(files) {}

    // What remains: sheets, timelines, trees and nodes.
    std::vector<Line> read(const std::filesystem::path& file);

private:
    using Values = std::map<std::string, std::vector<Word>>;

    struct Template {
        std::map<std::string, std::vector<Word>> parameters;  // no words: must be given
        Line body;                                            // a node
        bool isOpen = false;
    };
    struct Opened;

    std::string readText(const std::filesystem::path& file);
    void readPalette(const std::filesystem::path& file);
    void define(const Line& line);
    std::vector<Word> fill(const std::vector<Word>& words, const Values& values) const;
    Line expand(const Line& line, const Values& values);
    Line useTemplate(Template& used, Line line);

    Report& report_;
    std::set<std::filesystem::path>& files_;
    Values values_;
    std::map<std::string, Template> templates_;
};

}  // namespace scenes
