#pragma once

#include <functional>
#include <memory>
#include <string>

namespace engine {

class Image;
class Texture;

// Loads pictures into textures and keeps one texture for each file. A missing or damaged picture is replaced
// by the one that `EngineConfig::getDefaultEmptyPic` names, or by a transparent one if that is missing, too.
// If `getDefaultEmptyPic` returns an empty text, there is no substitute. For a missing picture `find` returns
// null, not the substitute.
class TextureCache {
public:
    static TextureCache* getInstance();

    // Returns the texture of a picture file, the same object each time. Returns null when there is neither
    // the picture nor a substitute. The picture is decoded when it is first drawn, so a picture that nobody
    // sees costs next to nothing.
    Texture* load(const std::string& name);

    // Like `load`, but returns null instead of a substitute.
    Texture* loadOwn(const std::string& name);

    // Loads a picture like `load` but decodes it on another thread. `done` gets the texture exactly once, on
    // the main thread, and never before this call has returned. Several requests are answered in their order.
    void loadAsync(const std::string& name, std::function<void(Texture*)> done);

    // Returns the full path of the file that `load` reads for a name. Empty when there is none.
    std::string findFile(const std::string& name) const;

    // Makes a texture from the image and stores it under this key. If the key is in use, the texture there
    // stays and is returned.
    Texture* add(const Image* image, const std::string& key);

    // Returns the texture with this key, or null when the cache has none. The texture's full path and the
    // name that it was loaded by are keys, too. Nothing is loaded.
    Texture* find(const std::string& key) const;

    // Removes a texture from the cache. The texture lives on as long as others use it.
    void remove(const std::string& key);
    void remove(const Texture* texture);

    // Reads a picture file again into its texture, or loads it if it is not in the cache. Returns false when
    // the file cannot be read; the texture then keeps its old picture.
    bool reload(const std::string& name);

    // Returns a text with a line for each texture, `"<key>" rc=<count> <w>x<h> => <kilobytes> KB`, and a last
    // line with the sums. Pictures that have not been decoded yet count as 0 KB.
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
