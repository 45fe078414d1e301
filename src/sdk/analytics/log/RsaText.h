#pragma once
// Texts that a server enciphers with the public half of an RSA key.

#include <string>
#include <string_view>

// Deciphers bytes. They consist of pieces that are as long as the key and were enciphered one by one. The key
// is PEM text. Returns an empty text when the key or the bytes are damaged.
std::string rsaDecrypt(std::string_view bytes, const std::string& privateKey);
