/*
 * Builds a prefix from numbered texts and puts it before the lines it logs, except for the report
 * that a text was set.
 */
#include "_Lib/LibBugly.h"

#include "engine/base/Clock.h"
#include "engine/services/Log.h"

void LibBugly::setPart(int number, const std::string& text) {
    if (!_enable) return;
    partDic[number] = text;
    // The map sorts by number, so text 2 "b" and text 1 "a" give "a/b/", whichever was set first.
    partStr.clear();
    for (const auto& [place, part] : partDic) partStr += part + "/";
    write("setPart:" + partStr);
}

void LibBugly::logStr(const std::string& text) {
    if (_enable) write(partStr + text);
}

void LibBugly::logTime(const std::string& label) {
    if (!_enable) return;
    const int64_t now = engine::Clock::milliseconds();
    if (label.empty()) start = now;
    logStr((label.empty() ? "time" : label) + ":" + std::to_string(static_cast<int32_t>(now - start)));
}

void LibBugly::write(const std::string& line) {
    if (line == lastStr) return;
    lastStr = line;
    engine::log("%s", line.c_str());
}
