#pragma once
// Loads pictures into textures and keeps one texture a file.

#include <functional>
#include <memory>
#include <string>

namespace engine {

class Image;
class Texture;

// A missing picture is replaced by the default picture of `EngineConfig`, when there is one; nothing is then
// stored under the missing name.
class TextureCache {
public:
    static TextureCache* getInstance();

    // The same object for the same file; null when there is no picture.
    Texture* load(const std::string& name);

    // `done` is called exactly once, on the main thread, never inside this call, in the order of requests. A
    // name without a picture gives null.
    void loadAsync(const std::string& name, std::function<void(Texture*)> done);

    // Enters a picture under a free key. A key in use keeps its texture and returns it.
    Texture* add(const Image* image, const std::string& key);

    // By free key, by full path, or by the name used for loading. Loads nothing.
    Texture* find(const std::string& key) const;

    // A texture in use lives on outside the cache.
    void remove(const std::string& key);
    void remove(const Texture* texture);

    // Decodes the file again into the same texture; loads an absent one. False when that is not possible.
    bool reload(const std::string& name);

    // A line a texture, `"<key>" rc=<count> <w>x<h> => <kilobytes> KB`, and a closing line with the sums.
    std::string describe() const;

private:
    struct Data;
    TextureCache();

    std::unique_ptr<Data> data_;
};

}  // namespace engine
