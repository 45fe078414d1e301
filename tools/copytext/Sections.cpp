#include "Sections.h"

#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>

#include <sstream>
#include <utility>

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
    std::string json = "{\"\": {";  // what stands above the first section
    const char* comma = "";
    size_t next = 0;
    std::istringstream lines(text);
    for (std::string line; std::getline(lines, line); json += '\n') {
        const size_t start = std::exchange(next, next + line.size() + 1);
        line = trim(line);
        if (line.empty() || line[0] == ';' || line[0] == '#') continue;
        const size_t equals = line.find('='), bracket = line.find(']');
        if (line[0] == '[' && bracket != line.npos) {  // a note may follow
            json += "}, " + quote(trim(line.substr(1, bracket - 1))) + ": {";
            comma = "";
        } else if (line[0] != '[' && equals != line.npos) {
            json += comma + quote(trim(line.substr(0, equals))) + ": " + quote(trim(line.substr(equals + 1)));
            comma = ", ";
        } else {
            throw Mistake{"this is neither a [section] nor a line such as key = value", start};
        }
    }
    return json + "}}";
}
