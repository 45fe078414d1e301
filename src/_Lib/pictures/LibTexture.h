#pragma once
// Loads sprite sheets, and lets go of textures, frames and bitmap fonts once nobody uses them.

#include <functional>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "_Lib/TextCuts.h"

namespace engine {
class Texture;
}

// What is to go is looked at again in every frame until only the engine's caches hold it. For the main
// thread.
class LibTexture : public TextCuts {
public:
    static LibTexture* getInstance();

    // ---- Loading. Extensions in file names do not count: of the pictures ".webp", ".png" and ".jpg" the
    // first that exists is taken, with the frames of its ".plist".
    using Loaded = std::function<void(engine::Texture*)>;

    // Waits for the picture unless there is a callback. That is told when, but not what: it always gets null.
    void _loadTexture(const std::string& fileName, const Loaded& callback);

    struct AsyncTask {
        std::vector<std::string> files;
        std::function<void()> callback;  // after the last file, also when some cannot be loaded
        int loaded = 0;
    };
    // Ignored while a task of that name is under way.
    void asyncLoadTextures(const std::string& name, AsyncTask task);

    // ---- Letting go. The callback hears when the thing has left its cache.
    using Done = std::function<void()>;
    void releaseBMFontTexture(const std::string& fontFile);  // from the next pass on
    void removeUnused(const std::string& key, const Done& callback = nullptr);
    void removeUnused(const std::vector<std::string>& keys, const Done& callback = nullptr);
    void removeFrame(const std::string& name, const Done& callback);
    void _removeTexture(const std::string& sheet, bool withFrames);  // the sheet's own frames go at once
    void autoRemoveUnused();
    void update(float seconds);

    // ---- Long texts for the log, which takes short lines only.
    static void consoleLog(const std::string& text, char separator);

    // Cuts at separators, and after the character with which a piece reaches the limit.
    static std::vector<std::string> safeSplitStr(const std::string& text, char separator, int limit);

private:
    LibTexture() = default;
    void countLoaded(const std::string& name);
    void releaseFonts();

    std::set<std::string> _fontReleases;
    std::map<std::string, Done> _textureRemovals;
    std::map<std::string, Done> _frameRemovals;
    std::set<std::string> _releasingFonts;  // without extension; their textures wait in `_textureRemovals`
    std::map<std::string, AsyncTask> _asyncTasks;
    bool updated_ = false;
};
