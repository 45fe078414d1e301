#pragma once
// A picture file that has been read and is decoded when somebody needs its pixels.

#include <atomic>
#include <memory>
#include <mutex>
#include <string>

#include "engine/drawing/Image.h"
#include "engine/drawing/PictureHead.h"
#include "engine/files/Data.h"

namespace engine {

// Safe from any thread.
class LatePicture {
public:
    // Null, and one log line, for a file that is missing, damaged or too large for a texture.
    static std::shared_ptr<LatePicture> open(const std::string& file);
    static std::shared_ptr<LatePicture> open(const std::string& file, Data encoded);

    LatePicture(std::string file, Data encoded, const PictureHead& head);

    const PictureHead& getHead() const { return head_; }

    // What to keep for another `open`. Empty for a file of the package, which stays as it is; an update moves
    // or replaces others while their pictures are in use. For the time before anybody decodes.
    std::string getContentToKeep() const;

    // Whoever comes first decodes, the others wait. Null when the file is damaged in a way that its head and
    // its checksums do not show.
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
