/*
 * Routes log lines through a sink that prints them and keeps one about a missing file in a slot,
 * which the lock guards against threads that log while another fetches.
 */
#include "Log.h"

#include <cstdio>
#include <mutex>
#include <regex>
#include <utility>

#include "engine/services/Log.h"

static std::mutex lock;
static std::string missingFile;

void watchLog() {
    engine::setLogSink([](int /*priority*/, const std::string& tag, const std::string& text) {
        static const std::regex missing(
            "no such file|is missing|annot (read|open|find)|There is no sound (?!device)");
        const std::lock_guard guard(lock);
        std::fprintf(stderr, "%s: %s\n", tag.c_str(), text.c_str());
        // Later matches are dropped until takeMissingFile empties the text.
        if (missingFile.empty() && std::regex_search(text, missing)) missingFile = text;
    });
}

std::string takeMissingFile() {
    const std::lock_guard guard(lock);
    return std::exchange(missingFile, "");
}
