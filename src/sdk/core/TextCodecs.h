#pragma once
// Packs texts for web addresses, reports and storage, and unpacks them.

#include <functional>
#include <string>

// Compresses a text to a zlib stream.
std::string zlibText(const std::string& text);
// Compresses a text to a gzip stream. The text is cut at its first zero byte.
std::string gzipText(const std::string& text);

// Encodes bytes as Base64 for web addresses: with "-" and "_" in place of "+" and "/".
std::string urlSafeBase64(const std::string& bytes);

// Decodes Base64, either the usual kind or that of `urlSafeBase64`, and unpacks the zlib or gzip stream in
// it. Returns an empty text if the text is damaged.
std::string unpackText(std::string text);

// Compresses a text and mixes it up, so that it cannot be read at a glance. There is no key. `filler` gives
// the characters that are inserted between the others. The text is cut at its first zero byte.
std::string scramble(const std::string& text, const std::function<char()>& filler);
std::string unscramble(const std::string& text);

// Returns the digest by which servers know that a request comes from the app. It is made of user and time,
// with a character of `marks` before, between and behind them. The servers know these three characters, too.
std::string signUserAndTime(const std::string& user, const std::string& time, std::string marks);
