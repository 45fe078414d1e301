/*
 * Keeps one zlib stream open, so that text added later continues the compressed data of the
 * earlier text. A result is made from a copy of that stream, which is finished in place of the
 * original, so adding can go on afterwards.
 */
#include "ui/qj/GrowingZip.h"

#include <zlib.h>

#include <array>
#include <new>

#include "engine/files/Codecs.h"

namespace qj::http {

GrowingZip::GrowingZip() : stream(newStream()) {
    if (deflateInit(stream.get(), Z_DEFAULT_COMPRESSION) != Z_OK) throw std::bad_alloc();
}

GrowingZip::Stream GrowingZip::newStream() {
    return {new z_stream{}, [](z_stream* stream) {
                deflateEnd(stream);
                delete stream;
            }};
}

void GrowingZip::add(const std::string& text) {
    compress(stream.get(), text, Z_NO_FLUSH, packed);
}

// zlib may still hold back input that is not in `packed` yet. The copied state includes it, and
// Z_FINISH writes it out.
std::string GrowingZip::contentBase64(const std::string& end) const {
    const Stream copy = newStream();
    if (deflateCopy(copy.get(), stream.get()) != Z_OK) throw std::bad_alloc();
    std::string whole = packed;
    compress(copy.get(), end, Z_FINISH, whole);
    return engine::base64Encode(whole);
}

void GrowingZip::compress(z_stream* stream, const std::string& text, int flush, std::string& packed) {
    std::array<Bytef, 16 * 1024> room;
    stream->next_in = const_cast<Bytef*>(reinterpret_cast<const Bytef*>(text.data()));
    stream->avail_in = static_cast<uInt>(text.size());
    do {
        stream->next_out = room.data();
        stream->avail_out = static_cast<uInt>(room.size());
        deflate(stream, flush);
        packed.append(reinterpret_cast<const char*>(room.data()), room.size() - stream->avail_out);
    } while (stream->avail_out == 0);
}

}  // namespace qj::http
