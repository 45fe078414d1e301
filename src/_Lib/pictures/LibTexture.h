#pragma once

#include <functional>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "_Lib/TextCuts.h"

namespace engine {
class Texture;
}

// Loads sprite sheets, and removes textures, frames and bitmap fonts. A texture or frame that is to be
// removed stays until only the engine's caches hold it. For the main thread only.
class LibTexture : public TextCuts {
public:
    static LibTexture* getInstance();

    // ---- Loading.

    using Loaded = std::function<void(engine::Texture*)>;

    // Loads a picture and the frames of its ".plist". The extension in `fileName` is ignored: the picture is
    // the first file that exists with ".webp", ".png" or ".jpg". Without a callback, returns when the picture
    // is loaded. With a callback, returns at once, and calls back after the loading, always with null.
    void _loadTexture(const std::string& fileName, const Loaded& callback);

    struct AsyncTask {
        std::vector<std::string> files;
        std::function<void()> callback;  // called once every file is loaded or has failed to load
        int loaded = 0;
    };
    // Loads the files of a task. Does nothing if a task of this name has not finished yet.
    void asyncLoadTextures(const std::string& name, AsyncTask task);

    // ---- Removing. `callback` is called once for each texture or frame, after its removal from the cache.

    using Done = std::function<void()>;
    // Removes a bitmap font and its texture once nobody uses them, but not before the next `update`.
    void releaseBMFontTexture(const std::string& fontFile);
    void removeUnused(const std::string& key, const Done& callback = nullptr);
    void removeUnused(const std::vector<std::string>& keys, const Done& callback = nullptr);
    void removeFrame(const std::string& name, const Done& callback);
    // Removes the frames of a sheet at once, and the sheet's texture when nobody uses it any more. With
    // `withFrames`, also removes the frames that other sheets have added for this texture.
    void _removeTexture(const std::string& sheet, bool withFrames);
    void autoRemoveUnused();
    void update(float seconds);

    // ---- Long texts.

    // Logs a text in pieces, because the log takes only short lines.
    static void consoleLog(const std::string& text, char separator);

    // Cuts a text at the separators. A piece also ends as soon as it has `limit` bytes or more, but never
    // within a character.
    static std::vector<std::string> safeSplitStr(const std::string& text, char separator, int limit);

private:
    LibTexture() = default;
    void countLoaded(const std::string& name);
    void releaseFonts();

    std::set<std::string> _fontReleases;
    std::map<std::string, Done> _textureRemovals;
    std::map<std::string, Done> _frameRemovals;
    // The bitmap fonts whose textures wait in `_textureRemovals`, by file name without extension.
    std::set<std::string> _releasingFonts;
    std::map<std::string, AsyncTask> _asyncTasks;
    bool updated_ = false;
};
