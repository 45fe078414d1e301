#pragma once
// Compresses a text that grows. Each time, only the new part of the text has to be compressed.

#include <memory>
#include <string>

struct z_stream_s;

namespace qj::http {

class GrowingZip {
public:
    GrowingZip();

    void add(const std::string& text);

    // Returns the text so far with `end` behind it, packed as by `zipContentBase64`. `end` is only in this
    // result: it does not become a part of the text.
    std::string contentBase64(const std::string& end) const;

private:
    // On the heap, because zlib keeps the stream's address.
    using Stream = std::unique_ptr<z_stream_s, void (*)(z_stream_s*)>;
    static Stream newStream();
    static void compress(z_stream_s* stream, const std::string& text, int flush, std::string& packed);

    Stream stream;
    std::string packed;  // compressed bytes that zlib has given out so far
};

}  // namespace qj::http
