#include "engine/drawing/TextureCache.h"

#include <atomic>
#include <deque>
#include <map>

#include "engine/base/EngineConfig.h"
#include "engine/base/RefMap.h"
#include "engine/drawing/GLContext.h"
#include "engine/drawing/LatePicture.h"
#include "engine/drawing/LogOnce.h"
#include "engine/drawing/Texture.h"
#include "engine/files/FileUtils.h"
#include "engine/scene/Director.h"
#include "engine/services/Log.h"
#include "engine/services/Worker.h"
#include "engine/time/Scheduler.h"

namespace engine {

namespace {

struct Request {
    std::function<void(Texture*)> done;
    RefPtr<Texture> texture;
    std::shared_ptr<LatePicture> picture;  // the picture to decode before `done` is called, or null
};

int kilobytes(size_t bytes) {
    return static_cast<int>(bytes / 1024);
}

}  // namespace

struct TextureCache::Data {
    RefMap<std::string, Texture*> textures;
    std::map<std::string, std::string> keysByName;  // the keys of textures, by the names used to load them
    RefPtr<Texture> blank;

    std::deque<Worker> loaders;  // threads that take turns in decoding pictures
    size_t lastLoader = 0;
    std::deque<Request> requests;
    std::atomic<bool> deliveryPosted = false;
};

TextureCache* TextureCache::getInstance() {
    static TextureCache* const only = new TextureCache;
    return only;
}

TextureCache::TextureCache() : data_(std::make_unique<Data>()) {}

// ---- Finding textures by name

std::string TextureCache::findFile(const std::string& name) const {
    const FileUtils* files = FileUtils::getInstance();
    if (files->fileExists(name)) return files->fullPath(name);
    if (!EngineConfig::isPictureReplaceWebp()) return {};
    const std::string twin = name.substr(0, name.rfind('.')) + ".webp";
    return files->fileExists(twin) ? files->fullPath(twin) : std::string();
}

// Returns the key of a texture, or an empty text when it is not in the cache.
std::string TextureCache::findKey(const std::string& name) const {
    const auto& textures = data_->textures;
    if (textures.contains(name)) return name;
    if (const std::string file = findFile(name); textures.contains(file)) return file;
    const auto used = data_->keysByName.find(name);
    return used != data_->keysByName.end() && textures.contains(used->second) ? used->second : std::string();
}

// ---- Loading

Texture* TextureCache::load(const std::string& name) {
    Texture* const own = loadOwn(name);
    return own ? own : getSubstitute(name);
}

Texture* TextureCache::loadOwn(const std::string& name) {
    const std::string file = findFile(name);
    if (file.empty()) return nullptr;
    data_->keysByName[name] = file;
    return loadFile(file);
}

Texture* TextureCache::loadFile(const std::string& file) {
    if (Texture* texture = data_->textures.at(file)) return texture;
    const std::shared_ptr<LatePicture> picture = LatePicture::open(file);
    Texture* texture = picture ? Texture::create(picture) : nullptr;
    if (!texture) return nullptr;
    texture->setPath(file);
    data_->textures.insert(file, texture);
    return texture;
}

Texture* TextureCache::getSubstitute(const std::string& name) {
    logOnce("There is no picture " + name);
    const std::string substitute = EngineConfig::getDefaultEmptyPic();
    if (substitute.empty() || name == "(null).tiff") return nullptr;
    const std::string file = findFile(substitute);
    if (Texture* texture = file.empty() ? nullptr : loadFile(file)) return texture;
    if (!data_->blank) data_->blank = Texture::create(2, 2, nullptr, true);
    return data_->blank;
}

void TextureCache::loadAsync(const std::string& name, std::function<void(Texture*)> done) {
    Texture* const texture = load(name);
    const auto picture = texture ? texture->getAwaitedPicture() : nullptr;
    data_->requests.push_back({std::move(done), texture, picture});
    if (!picture) return postDelivery();
    auto& loaders = data_->loaders;
    const size_t count = EngineConfig::isAddImageAsyncWith2Threads() ? 2 : 1;
    while (loaders.size() < count) loaders.emplace_back();
    loaders[++data_->lastLoader % count].enqueue([this, picture] {
        picture->decode();
        postDelivery();
    });
}

void TextureCache::postDelivery() {
    if (data_->deliveryPosted.exchange(true)) return;
    Director::getInstance()->getScheduler()->runOnMainThread([this] { deliver(); });
}

// Calls `done` for the pictures that are ready, in the order of requests. Requests that are made meanwhile
// wait for the next frame, because a caller may ask again and again for a missing picture. Only one picture
// in each frame goes to the graphics memory, so that no frame takes long.
void TextureCache::deliver() {
    data_->deliveryPosted = false;
    auto& requests = data_->requests;
    const auto isReady = [&requests] {
        return !requests.empty() && (!requests.front().picture || requests.front().picture->isDecoded());
    };
    bool moved = false;
    for (size_t left = requests.size(); left > 0 && isReady() && !moved; --left) {
        const Request request = std::move(requests.front());
        requests.pop_front();
        moved = request.texture && request.texture->getAwaitedPicture();
        if (moved) request.texture->getName();
        if (request.done) request.done(request.texture);
    }
    if (isReady()) postDelivery();
}

bool TextureCache::reload(const std::string& name) {
    const std::string key = findKey(name);
    if (key.empty()) return loadOwn(name);
    const std::shared_ptr<LatePicture> picture = LatePicture::open(key);
    return picture && data_->textures.at(key)->init(picture);
}

// ---- Textures in the cache

Texture* TextureCache::add(const Image* image, const std::string& key) {
    if (Texture* texture = data_->textures.at(key)) return texture;
    Texture* texture = image ? Texture::create(*image) : nullptr;
    if (texture) data_->textures.insert(key, texture);
    return texture;
}

Texture* TextureCache::find(const std::string& key) const {
    return data_->textures.at(findKey(key));
}

void TextureCache::remove(const std::string& key) {
    data_->textures.erase(findKey(key));
}

void TextureCache::remove(const Texture* texture) {
    for (const auto& [key, cached] : data_->textures) {
        if (cached == texture) return data_->textures.erase(std::string(key));
    }
}

// The game searches the returned text by patterns, so the form of the text must not change.
std::string TextureCache::describe() const {
    std::string text;
    size_t sum = 0;
    for (const auto& [key, texture] : data_->textures) {
        const int width = texture->getPixelsWide(), height = texture->getPixelsHigh();
        const bool isSeen = !texture->getAwaitedPicture();
        const size_t bytes = isSeen ? static_cast<size_t>(width) * static_cast<size_t>(height) * 4 : 0;
        sum += bytes;
        text += format("\"%s\" rc=%u %dx%d => %d KB\n", key.c_str(), texture->getReferenceCount(), width,
                       height, kilobytes(bytes));
    }
    return text + format("%zu textures, %d KB\n", data_->textures.size(), kilobytes(sum));
}

}  // namespace engine
