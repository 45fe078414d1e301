#include <openssl/crypto.h>

// Keeps OpenSSL from cleaning up when the process ends: threads may still talk to servers then, and static
// objects may still write encrypted values. Runs before the constructors of all static objects.
[[gnu::constructor(101)]] static void keepOpenSsl() {
    OPENSSL_init_crypto(OPENSSL_INIT_NO_ATEXIT, nullptr);
}
