#pragma once
// Reports to the game's server, and texts packed for storage.

#include <cstdint>
#include <string>

#include "engine/base/Handler.h"
#include "json11/json11.hpp"

namespace qj::http {

using TextHandler = engine::Handler<void(const std::string&)>;

// Posts a form with the fields "act" and "data". One of the handlers gets the answer or the error's text.
void getStrFromServer(const std::string& address, const json11::Json& data, int action, TextHandler succeeded,
                      TextHandler failed);

// Blanks become "+".
std::string UrlEncode(const std::string& text);
std::string UrlDecode(const std::string& text);
unsigned char ToHexT(unsigned char value);
unsigned char FromHexT(unsigned char digit);

// Compressed, as Base64. A text ends at its first zero byte. Unpacking what was not packed gives an empty
// text.
std::string zipContentBase64(const std::string& text);
std::string unzipBase64Content(const std::string& text);
bool zipUnzipCheck(const std::string& text);  // whether it comes back as it was

}  // namespace qj::http
