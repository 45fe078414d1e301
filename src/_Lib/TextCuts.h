#pragma once
// Cuts paths and lines into parts.

#include <string>
#include <vector>

struct TextCuts {
    // Without the last extension. A dot in a folder's name counts too when none comes after it.
    static std::string removeSuffix(const std::string& path);

    // What stands after the last "/".
    static std::string removePathFast(const std::string& path);

    // Without white space at both ends.
    static std::string lrTrim(const std::string& text);

    // Trimmed pieces. Those between two separators may be empty; after a final separator there is none.
    static std::vector<std::string> splitStr(const std::string& text, char separator);

    // At most so many bytes, without half a UTF-8 character at the end.
    static std::string shorten(std::string text, size_t size);

    // Bytes of the UTF-8 character that begins with this one.
    static size_t getCharacterSize(char first);
};
