/*
 * Splits the loading of a picture in two: `open` checks the head and the size at once and keeps
 * the encoded bytes, and the first `decode` turns them into an `Image` and drops them.
 */
#include "engine/drawing/LatePicture.h"

#include <utility>

#include "engine/drawing/GLContext.h"
#include "engine/drawing/LogOnce.h"
#include "engine/files/FileUtils.h"

namespace engine {

std::shared_ptr<LatePicture> LatePicture::open(const std::string& file) {
    return open(file, FileUtils::getInstance()->readBytes(file));
}

std::shared_ptr<LatePicture> LatePicture::open(const std::string& file, Data encoded) {
    const std::optional<PictureHead> head = readPictureHead(encoded.view());
    const int limit = GLContext::maxTextureSize();
    if (head && head->width <= limit && head->height <= limit)
        return std::make_shared<LatePicture>(file, std::move(encoded), *head);
    logOnce("Picture " + file + (head ? " has a side that no texture can have" : " is damaged"));
    return nullptr;
}

LatePicture::LatePicture(std::string file, Data encoded, const PictureHead& head)
    : file_(std::move(file)), head_(head), encoded_(std::move(encoded)) {}

std::string LatePicture::getContentToKeep() const {
    return file_.starts_with("assets/") ? std::string() : std::string(encoded_.view());
}

const Image* LatePicture::decode() {
    // A failed attempt counts as the one call, too: later calls return null without trying again,
    // as the bytes are gone by then.
    std::call_once(once_, [this] {
        auto image = std::make_unique<Image>();
        // A size that differs from the head counts as damage, so `getHead` and a decoded image
        // always agree.
        const bool isWhole = image->init(encoded_.bytes(), encoded_.size()) &&
                             image->getWidth() == head_.width && image->getHeight() == head_.height;
        if (isWhole)
            image_ = std::move(image);
        else
            logOnce("Picture " + file_ + " is damaged");
        encoded_ = {};
        // Set last, and also after a failure: it tells that `image_` is final, not that there is
        // one.
        decoded_ = true;
    });
    return image_.get();
}

}  // namespace engine
