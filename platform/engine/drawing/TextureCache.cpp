#include "engine/drawing/TextureCache.h"

#include <atomic>
#include <deque>
#include <map>

#include "engine/base/EngineConfig.h"
#include "engine/base/RefMap.h"
#include "engine/drawing/GLContext.h"
#include "engine/drawing/Image.h"
#include "engine/drawing/LogOnce.h"
#include "engine/drawing/PictureLoader.h"
#include "engine/drawing/Texture.h"
#include "engine/files/FileUtils.h"
#include "engine/scene/Director.h"
#include "engine/services/Log.h"
#include "engine/time/Scheduler.h"

namespace engine {

namespace {

// One that was there already has its texture, one that waits for a file has a job. With neither, there is no
// picture.
struct Request {
    std::function<void(Texture*)> done;
    RefPtr<Texture> texture;
    std::shared_ptr<PictureJob> job;
};

int kilobytes(size_t bytes) {
    return static_cast<int>(bytes / 1024);
}

}  // namespace

struct TextureCache::Data {
    RefMap<std::string, Texture*> textures;
    std::map<std::string, std::string> keysByName;  // names used for loading
    RefPtr<Texture> blank;

    PictureLoader loader;
    std::deque<Request> requests;
    std::atomic<bool> deliveryPosted = false;
};

TextureCache* TextureCache::getInstance() {
    static TextureCache* const only = new TextureCache;
    return only;
}

TextureCache::TextureCache() : data_(std::make_unique<Data>()) {}

// ---- Names

std::string TextureCache::findFile(const std::string& name) const {
    const FileUtils* files = FileUtils::getInstance();
    if (files->fileExists(name)) return files->fullPath(name);
    if (!EngineConfig::isPictureReplaceWebp()) return {};
    const std::string twin = name.substr(0, name.rfind('.')) + ".webp";
    return files->fileExists(twin) ? files->fullPath(twin) : std::string();
}

TextureCache::Source TextureCache::locate(const std::string& name) {
    if (const std::string file = findFile(name); !file.empty()) {
        data_->keysByName[name] = file;
        return {file};
    }
    logOnce("There is no picture " + name);
    const std::string substitute = EngineConfig::getDefaultEmptyPic();
    if (substitute.empty() || name == "(null).tiff") return {};
    const std::string file = findFile(substitute);
    return {file, file.empty()};
}

// Empty when the cache has no such texture.
std::string TextureCache::findKey(const std::string& name) const {
    const auto& textures = data_->textures;
    if (textures.contains(name)) return name;
    if (const std::string file = findFile(name); textures.contains(file)) return file;
    const auto used = data_->keysByName.find(name);
    return used != data_->keysByName.end() && textures.contains(used->second) ? used->second : std::string();
}

// ---- Loading

Texture* TextureCache::load(const std::string& name) {
    const Source source = locate(name);
    if (source.file.empty()) return source.blank ? getBlank() : nullptr;
    if (Texture* texture = data_->textures.at(source.file)) return texture;
    Image image;
    return image.init(source.file) ? enterFile(image, source.file) : nullptr;
}

Texture* TextureCache::enterFile(const Image& image, const std::string& file) {
    Texture* texture = enter(image, file);
    if (texture) texture->setPath(file);
    return texture;
}

Texture* TextureCache::enter(const Image& image, const std::string& key) {
    Texture* texture = Texture::create(image);
    if (texture) data_->textures.insert(key, texture);
    return texture;
}

Texture* TextureCache::getBlank() {
    if (!data_->blank) data_->blank = Texture::create(2, 2, nullptr, true);
    return data_->blank;
}

void TextureCache::loadAsync(const std::string& name, std::function<void(Texture*)> done) {
    const Source source = locate(name);
    Request request{std::move(done), data_->textures.at(source.file), nullptr};
    if (source.blank) request.texture = getBlank();
    if (source.file.empty() || request.texture) {
        data_->requests.push_back(std::move(request));
        postDelivery();
        return;
    }

    for (const Request& other : data_->requests) {
        if (other.job && other.job->file == source.file) request.job = other.job;
    }
    const bool isNew = !request.job;
    if (isNew) request.job = std::make_shared<PictureJob>(source.file);
    data_->requests.push_back(request);
    if (!isNew) return;
    GLContext::maxTextureSize();  // so that the loader threads know it
    data_->loader.start(
        request.job, [this] { postDelivery(); }, EngineConfig::isAddImageAsyncWith2Threads() ? 2 : 1);
}

void TextureCache::postDelivery() {
    if (data_->deliveryPosted.exchange(true)) return;
    Director::getInstance()->getScheduler()->runOnMainThread([this] { deliver(); });
}

// A picture that is ready waits for those asked for earlier. What the answers ask for comes in the next pass:
// someone may ask again and again for a missing one.
void TextureCache::deliver() {
    data_->deliveryPosted = false;
    auto& requests = data_->requests;
    const auto isReady = [&] {
        return !requests.empty() && (!requests.front().job || data_->loader.isDone(*requests.front().job));
    };
    for (size_t left = requests.size(); left > 0 && isReady(); --left) {
        Request request = std::move(requests.front());
        requests.pop_front();
        if (const PictureJob* job = request.job.get()) {
            request.texture = data_->textures.at(job->file);
            if (!request.texture && job->image) request.texture = enterFile(*job->image, job->file);
        }
        if (request.done) request.done(request.texture);
    }
    if (isReady()) postDelivery();
}

bool TextureCache::reload(const std::string& name) {
    const std::string key = findKey(name);
    if (key.empty()) return !findFile(name).empty() && load(name);
    Image image;
    return image.init(key) && data_->textures.at(key)->replace(image);
}

// ---- Entries

Texture* TextureCache::add(const Image* image, const std::string& key) {
    if (Texture* texture = data_->textures.at(key)) return texture;
    return image ? enter(*image, key) : nullptr;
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

// The game cuts the keys out of this text with patterns.
std::string TextureCache::describe() const {
    std::string text;
    size_t sum = 0;
    for (const auto& [key, texture] : data_->textures) {
        const int width = texture->getPixelsWide(), height = texture->getPixelsHigh();
        const size_t bytes = static_cast<size_t>(width) * static_cast<size_t>(height) * 4;
        sum += bytes;
        text += format("\"%s\" rc=%u %dx%d => %d KB\n", key.c_str(), texture->getReferenceCount(), width,
                       height, kilobytes(bytes));
    }
    return text + format("%zu textures, %d KB\n", data_->textures.size(), kilobytes(sum));
}

}  // namespace engine
