#pragma once
// Texts packed for addresses, reports and storage.

#include <functional>
#include <string>

// Streams of zlib and of gzip. For the latter a text ends at its first zero byte.
std::string zlibText(const std::string& text);
std::string gzipText(const std::string& text);

// Base64 with the two signs that may stand in an address.
std::string urlSafeBase64(const std::string& bytes);

// Undoes Base64 of either kind and then zlib or gzip. Empty for damaged texts.
std::string unpackText(std::string text);

// Packed and mixed up, so that it cannot be read at a glance; there is no key. `filler` gives the characters
// that are strewn in.
std::string scramble(const std::string& text, const std::function<char()>& filler);
std::string unscramble(const std::string& text);
