#pragma once
// What the sound service has to say about its work.

#include <string>

// Each text holds one message a line. Nobody may ever ask for them, so old ones go when there are too many.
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
