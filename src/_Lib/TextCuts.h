#pragma once

#include <string>
#include <vector>

// Cuts paths and lines into parts.
struct TextCuts {
    // Returns a path without its extension: what stands before the last dot, even if that dot is in a
    // folder's name. Returns the whole path if it has no dot or ends with one.
    static std::string removeSuffix(const std::string& path);

    // Returns the part of the path after the last "/", or the whole path if there is no "/".
    static std::string removePathFast(const std::string& path);

    // Returns a text without the white space at both ends.
    static std::string lrTrim(const std::string& text);

    // Cuts a text at the separators and trims the pieces. Pieces may be empty, but a separator at the end of
    // the text adds no piece.
    static std::vector<std::string> splitStr(const std::string& text, char separator);

    // Shortens a text to at most `size` bytes, without cutting a UTF-8 character in two.
    static std::string shorten(std::string text, size_t size);

    // Returns how many bytes a UTF-8 character has, given its first byte.
    static size_t getCharacterSize(char first);
};
