// OpenSSL would take itself down when the process ends, under the hands of threads that still talk to servers
// and of static objects that still write encrypted values.

#include <openssl/crypto.h>

// Before the constructors of all static objects.
[[gnu::constructor(101)]] static void keepOpenSsl() {
    OPENSSL_init_crypto(OPENSSL_INIT_NO_ATEXIT, nullptr);
}
