#pragma once

#include <memory>
#include <string>

struct z_stream_s;

namespace qj::http {

// Compresses a text that grows. Each call of `add` compresses only the new part of the text.
class GrowingZip {
public:
    GrowingZip();

    void add(const std::string& text);

    // Returns the text so far, followed by `end`, in the form that `zipContentBase64` returns. Does not add
    // `end` to the text itself.
    std::string contentBase64(const std::string& end) const;

private:
    // The state of zlib. It stands on the heap, because zlib remembers its address.
    using Stream = std::unique_ptr<z_stream_s, void (*)(z_stream_s*)>;
    static Stream newStream();
    static void compress(z_stream_s* stream, const std::string& text, int flush, std::string& packed);

    Stream stream;
    std::string packed;  // compressed bytes that zlib has given out so far
};

}  // namespace qj::http
