#include "Sections.h"

#define SI_IMPLEMENTATION
#define SI_NO_CONVERSION
#include <SimpleIni.h>
#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>

#include <algorithm>
#include <cstdlib>
#include <set>
#include <sstream>
#include <string_view>
#include <utility>
#include <vector>

#include "Mistake.h"

namespace {

std::string trim(const std::string& text) {
    constexpr char spaces[] = " \t";
    const size_t start = text.find_first_not_of(spaces);
    return start == text.npos ? "" : text.substr(start, text.find_last_not_of(spaces) + 1 - start);
}

std::string quote(const std::string& text) {
    rapidjson::StringBuffer quoted;
    rapidjson::Writer(quoted).String(text.data(), static_cast<rapidjson::SizeType>(text.size()));
    return quoted.GetString();
}

}  // namespace

std::string sectionsAsJson(const std::string& text) {
    std::string json = "{\"\": {";  // this group is for keys above the first section
    const char* comma = "";
    std::string section;
    std::set<std::string> seen;  // the sections so far, and the keys so far, each behind its section's name
    size_t next = 0;
    std::istringstream lines(text);
    for (std::string line; std::getline(lines, line); json += '\n') {
        const size_t start = std::exchange(next, next + line.size() + 1);
        line = trim(line);
        if (line.empty() || line[0] == ';' || line[0] == '#') continue;
        const size_t equals = line.find('='), bracket = line.find(']');
        if (line[0] == '[' && bracket != line.npos) {  // a remark may follow the bracket
            const std::string name = trim(line.substr(1, bracket - 1));
            section = quote(name);
            // A section may be continued further down. The continuation becomes a group with another name,
            // because the schema would otherwise ask for all keys of the section in the continuation, too.
            const bool isRest = !seen.insert(section).second;
            json += "}, " + (isRest ? quote(name + ", the rest") : section) + ": {";
            comma = "";
        } else if (line[0] != '[' && equals != line.npos) {
            const std::string key = quote(trim(line.substr(0, equals)));
            if (!seen.insert(section + key).second) throw Mistake{key + " stands here twice", start};
            json += comma + key + ": " + quote(trim(line.substr(equals + 1)));
            comma = ", ";
        } else {
            throw Mistake{"this is neither a [section] nor a line such as key = value", start};
        }
    }
    return json + "}}";
}

void checkAdFiles(const std::string& text, const std::filesystem::path& folder) {
    CSimpleIniA settings;
    settings.LoadData(text);
    std::vector<std::string> sections = {"ad_init"};
    if (settings.GetBoolValue("ab_test", "open")) {
        std::istringstream groups(settings.GetValue("ab_test", "group", ""));
        for (std::string group; std::getline(groups, group, ',');)
            sections.push_back("ab_test_" + std::to_string(std::atoi(group.c_str())));
    }
    for (const std::string& section : sections) {
        const size_t own = text.find('[' + section + ']');
        const size_t start = own == text.npos ? text.find("[ab_test]") : own;
        if (!*settings.GetValue(section.c_str(), "file_path", ""))
            throw Mistake{'[' + section + "] with a file_path is missing", start};
        // A section may also name files for players whom an advertisement has brought, and for phones with
        // little memory. The settings for such phones may be empty: the phones then use the common file.
        CSimpleIniA::TNamesDepend keys;
        settings.GetAllKeys(section.c_str(), keys);
        for (const CSimpleIniA::Entry& entry : keys) {
            const std::string key = entry.pItem, file = settings.GetValue(section.c_str(), entry.pItem);
            const bool isForMemory = key == "file_path_no_ads" || key == "file_path_low_memory";
            if (!key.starts_with("file_path") || (file.empty() && isForMemory)) continue;
            if (file.empty())
                throw Mistake{'[' + section + "] names no file for " + key, text.find(key, start)};
            if (!std::filesystem::exists(folder / file))
                throw Mistake{'[' + section + "] names " + file + ", which does not lie beside this file",
                              text.find(file, start)};
        }
    }
}
