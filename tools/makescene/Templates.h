#pragma once

#include <filesystem>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "Lines.h"

namespace scenes {

// Reads a scene source, and replaces its shorthands by what they stand for: included files, the palette,
// named values and templates.
class Templates {
public:
    // Every file that is read is added to `files`.
    Templates(Report& report, std::set<std::filesystem::path>& files) : report_(report), files_(files) {}

    // Returns the source's lines of sheets, timelines, trees and nodes. Returns none if the file was read
    // before.
    std::vector<Line> read(const std::filesystem::path& file);

private:
    using Values = std::map<std::string, std::vector<Word>>;

    struct Template {
        // The default value of each parameter, by the parameter's name. If the default has no words, each use
        // of the template must give a value.
        std::map<std::string, std::vector<Word>> parameters;
        Line body;  // the line of the template's node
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
