#pragma once
// Loads pictures into textures and keeps one texture a file.

#include <functional>
#include <memory>
#include <string>

namespace engine {

class Image;
class Texture;

// In place of a missing or damaged picture comes the default one of `EngineConfig`, when there is one;
// nothing is then stored under the asked name.
class TextureCache {
public:
    static TextureCache* getInstance();

    // The same object for the same file; null when there is no picture. The picture is decoded when it is
    // first drawn, so one that nobody sees costs next to nothing.
    Texture* load(const std::string& name);

    // Null, without a word, where `load` gives the default picture.
    Texture* loadOwn(const std::string& name);

    // Decodes the picture on a thread of its own. `done` is called exactly once, on the main thread, never
    // inside this call, in the order of requests. A name without a picture gives null.
    void loadAsync(const std::string& name, std::function<void(Texture*)> done);

    // Full path of the file that `load` reads for a name; empty when it is missing.
    std::string findFile(const std::string& name) const;

    // Enters a picture under a free key. A key in use keeps its texture and returns it.
    Texture* add(const Image* image, const std::string& key);

    // By free key, by full path, or by the name used for loading. Loads nothing.
    Texture* find(const std::string& key) const;

    // A texture in use lives on outside the cache.
    void remove(const std::string& key);
    void remove(const Texture* texture);

    // Reads the file again into the same texture; loads an absent one. False when there is no such picture:
    // the old one stays. Decoded as in `load`.
    bool reload(const std::string& name);

    // A line a texture, `"<key>" rc=<count> <w>x<h> => <kilobytes> KB`, and one with the sums. What has not
    // been decoded yet takes no memory.
    std::string describe() const;

private:
    struct Data;

    TextureCache();

    std::string findKey(const std::string& name) const;
    Texture* loadFile(const std::string& file);
    Texture* getSubstitute(const std::string& name);
    void postDelivery();
    void deliver();

    std::unique_ptr<Data> data_;
};

}  // namespace engine
