/*
 * Deciphers RSA data with OpenSSL, one key-sized piece after another, and joins the results.
 * OpenSSL objects are held by owning pointers, so every early return frees them. A failure at any
 * step gives an empty text, never a partial one.
 */
#include "sdk/analytics/log/RsaText.h"

#include <openssl/evp.h>
#include <openssl/pem.h>
#include <openssl/rsa.h>

#include <algorithm>
#include <memory>
#include <vector>

namespace {

// Makes a deleter type out of a C release function, so the owning pointer needs no stored function
// pointer.
template <auto release>
struct Release {
    void operator()(auto* object) const { release(object); }
};

template <class T, auto release>
using Owned = std::unique_ptr<T, Release<release>>;

using Context = Owned<EVP_PKEY_CTX, EVP_PKEY_CTX_free>;

// Returns null for damaged PEM text. The BIO reads straight from `pem` without copying it, so the
// text must outlive it.
Owned<EVP_PKEY, EVP_PKEY_free> readKey(const std::string& pem) {
    const Owned<BIO, BIO_free> file(BIO_new_mem_buf(pem.data(), static_cast<int>(pem.size())));
    char noPassword[] = "";  // empty, so that the library does not ask for a password on the terminal
    return Owned<EVP_PKEY, EVP_PKEY_free>(PEM_read_bio_PrivateKey(file.get(), nullptr, nullptr, noPassword));
}

}  // namespace

std::string rsaDecrypt(std::string_view bytes, const std::string& privateKey) {
    const auto key = readKey(privateKey);
    const Context context(key ? EVP_PKEY_CTX_new(key.get(), nullptr) : nullptr);
    if (!context || EVP_PKEY_decrypt_init(context.get()) <= 0 ||
        EVP_PKEY_CTX_set_rsa_padding(context.get(), RSA_PKCS1_PADDING) <= 0) {
        return "";
    }
    // A 2048-bit key gives 256: 512 bytes are two pieces, and 300 bytes are refused.
    const auto pieceSize = static_cast<size_t>(EVP_PKEY_get_size(key.get()));
    // Refuses an incomplete piece, which newer versions of the library would decipher to random bytes.
    if (bytes.size() % pieceSize != 0) return "";
    std::string text;
    std::vector<uint8_t> plain(pieceSize);
    while (!bytes.empty()) {
        const std::string_view piece = bytes.substr(0, pieceSize);
        // Must be reset for each piece: the call takes the buffer size here and replaces it with
        // the length of the plain text.
        size_t length = plain.size();
        if (EVP_PKEY_decrypt(context.get(), plain.data(), &length,
                             reinterpret_cast<const uint8_t*>(piece.data()), piece.size()) <= 0) {
            return "";
        }
        text.append(plain.begin(), plain.begin() + static_cast<std::ptrdiff_t>(length));
        bytes.remove_prefix(piece.size());
    }
    return text;
}
