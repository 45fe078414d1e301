#pragma once

#include <string>

// Errors and warnings of the sound service as texts, one message in each line. When a text grows too long,
// its oldest messages are removed.
struct ZWMessages {
    std::string errors, warnings;

    void addError(const std::string& message) { add(errors, message); }
    void addWarning(const std::string& message) { add(warnings, message); }

private:
    static constexpr size_t mostBytes = 65536;

    static void add(std::string& text, const std::string& message) {
        text += message + '\n';
        if (text.size() > mostBytes) text.erase(0, text.find('\n', text.size() - mostBytes) + 1);
    }
};
