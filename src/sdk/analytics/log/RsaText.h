#pragma once
// Deciphers texts that a server has enciphered with the public half of an RSA key.

#include <string>
#include <string_view>

// Deciphers `bytes` piece by piece. Each piece is as long as the key. The key is PEM text. Returns an empty
// text when the key or the bytes are damaged.
std::string rsaDecrypt(std::string_view bytes, const std::string& privateKey);
