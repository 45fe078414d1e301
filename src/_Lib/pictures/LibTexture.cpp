/*
 * Loads pictures together with their sheets of frames, and removes textures, frames and bitmap
 * fonts from the engine's caches once nothing else uses them. Requests to remove something wait in
 * containers that `update` goes through, dropping those it could fulfil and trying the rest again
 * later. Asking for the removal of a texture or frame runs `update` at once, and its first run
 * also schedules it for the following frames. Loading in the background is tracked by task name,
 * and a task ends when all its files have been counted.
 */
#include "_Lib/pictures/LibTexture.h"

#include <climits>
#include <regex>

#include "engine/drawing/SpriteFrame.h"
#include "engine/drawing/SpriteFrameCache.h"
#include "engine/drawing/TextureCache.h"
#include "engine/files/FileUtils.h"
#include "engine/labels/FontAtlas.h"
#include "engine/labels/FontAtlasCache.h"
#include "engine/scene/Director.h"
#include "engine/services/Log.h"
#include "engine/time/Scheduler.h"

using namespace engine;

namespace {

// Lets callers name either file of a pair: "ui/hero.plist" and "ui/hero.png" both give "ui/hero".
// A bare ".png" gives an empty text, which the loading functions test for.
std::string withoutExtensions(const std::string& fileName) {
    static const std::regex extension(R"(\.(plist|png|webp|jpg))");
    return std::regex_replace(fileName, extension, "");
}

// Prefers webp to png if both exist. The jpg name is the fallback and is returned without a check.
std::string pictureOf(const std::string& base) {
    for (const char* extension : {".webp", ".png"}) {
        if (FileUtils::getInstance()->fileExists(base + extension)) return base + extension;
    }
    return base + ".jpg";
}

// Relies on the cache holding exactly one reference to the object, so a count of 1 means that
// there is no other user.
bool isHeldByCacheOnly(const Ref* object) {
    return object->getReferenceCount() == 1;
}

}  // namespace

LibTexture* LibTexture::getInstance() {
    static LibTexture* const only = new LibTexture;
    return only;
}

// ---- Loading

void LibTexture::_loadTexture(const std::string& fileName, const Loaded& callback) {
    const std::string base = withoutExtensions(fileName);
    if (base.empty()) return;
    const std::string picture = pictureOf(base), sheet = base + ".plist";
    // Without a callback, everything is loaded before the function returns.
    if (!callback) {
        TextureCache::getInstance()->load(picture);
        SpriteFrameCache::getInstance()->addSheet(sheet, picture);
        return;
    }
    TextureCache::getInstance()->loadAsync(picture, [=](Texture*) {
        // Adds the sheet before calling back, so that the callback can already use its frames. The
        // callback is given null rather than the texture.
        SpriteFrameCache::getInstance()->addSheet(sheet, picture);
        callback(nullptr);
    });
}

// Loads the files of a task. Leaves out names that are nothing but an extension, because `_loadTexture` would
// never call back for them.
void LibTexture::asyncLoadTextures(const std::string& name, AsyncTask task) {
    // While a task is running, another one with the same name is ignored, and so is its callback.
    if (_asyncTasks.count(name)) return;
    std::erase_if(task.files, [](const std::string& file) { return withoutExtensions(file).empty(); });
    // Copies what is needed below, because the task is moved into the map and `countLoaded` erases
    // it after the last file. The task must be in the map before loading starts, since `at` throws
    // for an unknown name.
    const std::vector<std::string> files = task.files;
    const auto callback = task.callback;
    _asyncTasks[name] = std::move(task);
    for (const std::string& file : files) _loadTexture(file, [=, this](Texture*) { countLoaded(name); });
    // With no files `countLoaded` does not run, so the task is finished here.
    if (!files.empty()) return;
    callback();
    _asyncTasks.erase(name);
}

void LibTexture::countLoaded(const std::string& name) {
    AsyncTask& task = _asyncTasks.at(name);
    // With three files, the first two calls return here and the third finishes the task. The name
    // stays taken until the callback has returned, so the callback cannot start a new task under
    // it.
    if (++task.loaded < static_cast<int>(task.files.size())) return;
    task.callback();
    _asyncTasks.erase(name);
}

// ---- Removing

void LibTexture::releaseBMFontTexture(const std::string& fontFile) {
    // Skips fonts that `releaseFonts` has already released and whose textures are waiting to be
    // removed.
    if (!_releasingFonts.count(removeSuffix(fontFile))) _fontReleases.insert(fontFile);
}

void LibTexture::removeUnused(const std::string& key, const Done& callback) {
    removeUnused(std::vector{key}, callback);
}

void LibTexture::removeUnused(const std::vector<std::string>& keys, const Done& callback) {
    // A new request for a waiting key replaces the earlier callback. With several keys the
    // callback runs once for each key, not once for the whole list.
    for (const std::string& key : keys) _textureRemovals[key] = callback;
    update(0);
}

void LibTexture::removeFrame(const std::string& name, const Done& callback) {
    _frameRemovals[name] = callback;
    update(0);
}

void LibTexture::_removeTexture(const std::string& sheet, bool withFrames) {
    static const std::regex extension(R"(\.(plist|png|webp)$)");
    const std::string base = std::regex_replace(sheet, extension, "");
    // The sheet and the frames go first, because frames hold references to their texture and would
    // keep its count above 1.
    SpriteFrameCache::getInstance()->removeSheet(base + ".plist");
    for (const char* kind : {".png", ".webp"}) {
        const Texture* texture = TextureCache::getInstance()->find(base + kind);
        if (!texture) continue;
        if (withFrames) SpriteFrameCache::getInstance()->removeFramesOf(texture);
        removeUnused(base + kind);
    }
}

// Removes each texture that is now in the cache as soon as nobody uses it. Finds the textures' keys in the
// text that describes the cache: the line of each texture begins with its key in quotes.
void LibTexture::autoRemoveUnused() {
    std::string keys;
    for (const std::string& line : splitStr(TextureCache::getInstance()->describe(), '\n')) {
        // In a line that starts with "ui/a.png" in quotes, the closing quote is at position 9, so
        // the 8 characters after the first quote are taken.
        if (line.starts_with('"')) keys += line.substr(1, line.find("\" ") - 1) + "\n";
    }
    consoleLog(keys, '\n');
    removeUnused(splitStr(keys, '\n'));
}

// Removes the textures and frames that nobody uses any more. Frames are removed first, because they hold
// their textures.
void LibTexture::update(float /*seconds*/) {
    // `exchange` returns the old value while setting the new one, so the scheduling happens only
    // once.
    if (!std::exchange(updated_, true)) {
        Director::getInstance()->getScheduler()->scheduleUpdate(this, INT_MAX, false);
    }
    // Comes first because it can add textures to `_textureRemovals`, which the same run then tries
    // to remove.
    releaseFonts();

    // Collects the callbacks and runs them after both loops. A callback may ask for another
    // removal, which would change the containers while `erase_if` is still going through them.
    std::vector<Done> done;
    std::erase_if(_frameRemovals, [&](const auto& removal) {
        const SpriteFrame* frame = SpriteFrameCache::getInstance()->find(removal.first);
        // A frame that is not in the cache counts as removed, so its callback still runs.
        if (frame && !isHeldByCacheOnly(frame)) return false;
        if (frame) SpriteFrameCache::getInstance()->remove(removal.first);
        done.push_back(removal.second);
        return true;
    });
    std::erase_if(_textureRemovals, [&](const auto& removal) {
        const Texture* texture = TextureCache::getInstance()->find(removal.first);
        if (texture && !isHeldByCacheOnly(texture)) return false;
        if (texture) TextureCache::getInstance()->remove(texture);
        _releasingFonts.erase(removeSuffix(removal.first));
        done.push_back(removal.second);
        return true;
    });
    for (const Done& callback : done) {
        if (callback) callback();
    }
}

void LibTexture::releaseFonts() {
    // Returning true drops the request and false keeps it for the next update. Requests without a
    // texture or an atlas in the cache are dropped, as there is nothing to release.
    std::erase_if(_fontReleases, [this](const std::string& file) {
        const std::string base = removeSuffix(file);
        const TextureCache* textures = TextureCache::getInstance();
        if (!textures->find(base + ".png") && !textures->find(base + ".webp")) return true;
        FontAtlas* atlas = FontAtlasCache::findBitmap(base + ".fnt");
        if (!atlas) return true;
        if (!FontAtlasCache::release(atlas)) return false;
        // Asks for both kinds, because the texture may be stored under either name.
        for (const char* kind : {".png", ".webp"}) _textureRemovals[base + kind] = nullptr;
        _releasingFonts.insert(base);
        return true;
    });
}

// ---- Long texts

void LibTexture::consoleLog(const std::string& text, char separator) {
    log("%s", (removePathFast(__FILE__) + __func__).c_str());
    // Passes the text as an argument and not as the format, so percent signs in it are printed as
    // they are.
    for (const std::string& piece : safeSplitStr(text, separator, 300)) log("\t%s", piece.c_str());
}

// Splits at separators and also when a piece reaches `limit` bytes. With a comma and a limit of 3,
// "ab,cdefg" gives "ab", "cde" and "fg". Two separators in a row give an empty piece, one at the
// very end adds none, and an empty text gives no pieces.
std::vector<std::string> LibTexture::safeSplitStr(const std::string& text, char separator, int limit) {
    std::vector<std::string> pieces;
    size_t start = 0;
    for (size_t i = 0; i < text.size();) {
        const bool atSeparator = text[i] == separator;
        // Moves on by whole characters, so a piece can exceed the limit by part of its last
        // character: with a limit of 4, two characters of 3 bytes stay together as 6. `min` keeps
        // an incomplete last character within the text.
        const size_t end = std::min(i + getCharacterSize(text[i]), text.size());
        const bool full = static_cast<int64_t>(end - start) >= limit || end == text.size();
        if (atSeparator || full) {
            pieces.push_back(text.substr(start, (atSeparator ? i : end) - start));
            start = end;
        }
        i = end;
    }
    return pieces;
}
