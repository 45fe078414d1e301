#pragma once

#include <string>
#include <string_view>

// Deciphers bytes that a server has enciphered with the public half of an RSA key, in pieces as long as the
// key. The key is PEM text. Returns an empty text when the key or the bytes are damaged.
std::string rsaDecrypt(std::string_view bytes, const std::string& privateKey);
