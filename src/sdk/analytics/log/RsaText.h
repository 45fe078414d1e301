#pragma once
// Texts that a server enciphers with the public half of an RSA key.

#include <string>
#include <string_view>

// Each piece as long as the key is enciphered on its own. The key is PEM text. Empty when key or text are
// damaged.
std::string rsaDecrypt(std::string_view bytes, const std::string& privateKey);
