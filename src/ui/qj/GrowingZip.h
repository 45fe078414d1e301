#pragma once
// A text that grows and is stored packed each time: only what is new is compressed.

#include <memory>
#include <string>

struct z_stream_s;

namespace qj::http {

class GrowingZip {
public:
    GrowingZip();

    void add(const std::string& text);

    // The text so far and this end, as `zipContentBase64` packs them. The next text goes in front of the end.
    std::string contentBase64(const std::string& end) const;

private:
    // zlib keeps the stream's address.
    using Stream = std::unique_ptr<z_stream_s, void (*)(z_stream_s*)>;
    static Stream newStream();
    static void compress(z_stream_s* stream, const std::string& text, int flush, std::string& packed);

    Stream stream;
    std::string packed;  // what the stream has given so far
};

}  // namespace qj::http
