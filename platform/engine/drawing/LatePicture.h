#pragma once

#include <atomic>
#include <memory>
#include <mutex>
#include <string>

#include "engine/drawing/Image.h"
#include "engine/drawing/PictureHead.h"
#include "engine/files/Data.h"

namespace engine {

// A picture file that is read at once but decoded only when its pixels are needed. Can be used from any
// thread.
class LatePicture {
public:
    // Reads a picture file without decoding it. Returns null and logs the reason once when the file is
    // missing, damaged or too large for a texture.
    static std::shared_ptr<LatePicture> open(const std::string& file);
    static std::shared_ptr<LatePicture> open(const std::string& file, Data encoded);

    LatePicture(std::string file, Data encoded, const PictureHead& head);

    const PictureHead& getHead() const { return head_; }

    // Returns the encoded content, with which the picture can be opened again later. Returns an empty text
    // for a file of the app's package, because such a file can be read again at any time. Other files may be
    // moved or replaced by an update. Must be called before the picture is decoded.
    std::string getContentToKeep() const;

    // Returns the pixels. The first call decodes them; calls from other threads wait until this is done.
    // Returns null when the file has a damage that `open` did not find.
    const Image* decode();
    bool isDecoded() const { return decoded_; }

private:
    const std::string file_;
    const PictureHead head_;
    Data encoded_;
    std::once_flag once_;
    std::atomic<bool> decoded_ = false;
    std::unique_ptr<Image> image_;
};

}  // namespace engine
