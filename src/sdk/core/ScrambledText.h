#pragma once
// Texts packed and mixed up, as stored ad data and reports carry them.

#include <functional>
#include <string>

// The gzip stream of a text, which ends at its first zero byte.
std::string gzipText(const std::string& text);

// `filler` gives the characters that are strewn in.
std::string scramble(const std::string& text, const std::function<char()>& filler);
std::string unscramble(const std::string& text);  // empty for what `scramble` did not make
