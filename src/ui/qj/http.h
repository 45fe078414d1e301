#pragma once
// Sends reports to the game's server, and packs texts for storage.

#include <cstdint>
#include <string>

#include "engine/base/Handler.h"
#include "json11/json11.hpp"

namespace qj::http {

using TextHandler = engine::Handler<void(const std::string&)>;

// Posts a form with the fields "act", which is the action, and "data". Then calls `succeeded` with the answer
// or `failed` with the error's text. The answer is also printed, so it must not hold a secret.
void getStrFromServer(const std::string& address, const json11::Json& data, int action, TextHandler succeeded,
                      TextHandler failed);

// Encodes a text for a URL. Blanks become "+".
std::string UrlEncode(const std::string& text);
std::string UrlDecode(const std::string& text);
unsigned char ToHexT(unsigned char value);
unsigned char FromHexT(unsigned char digit);

// Compresses the text and returns the result as Base64. Leaves out what follows the first zero byte.
std::string zipContentBase64(const std::string& text);
// Unpacks a text that `zipContentBase64` has packed. Returns an empty text for anything else.
std::string unzipBase64Content(const std::string& text);
bool zipUnzipCheck(const std::string& text);  // whether packing and unpacking gives the same text

}  // namespace qj::http
