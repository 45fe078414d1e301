#include "engine/drawing/SpriteFrameCache.h"

#include <algorithm>
#include <functional>
#include <unordered_map>
#include <vector>

#include "engine/base/EngineConfig.h"
#include "engine/drawing/LogOnce.h"
#include "engine/drawing/SpriteFrame.h"
#include "engine/drawing/TextureCache.h"
#include "engine/files/FileUtils.h"

namespace engine {

namespace {

// A frame that is stored under a name. If several frames have the same name, `find` returns the one with the
// highest rank. Each sheet and each single frame that is added gets a higher rank than all before.
struct Entry {
    SpriteFrame* frame;
    std::string sheet;  // the file name of the frame's sheet; empty for a frame that was added by itself
    int rank;
};

// The files that a sheet was last read from.
struct Source {
    std::string path;   // full path of the sheet file
    std::string image;  // the `image` given to addSheet; may be empty
};

using Condition = std::function<bool(const Entry&)>;

}  // namespace

struct SpriteFrameCache::Data {
    // The entries of each name, sorted by rank, the highest rank last.
    std::unordered_map<std::string, std::vector<Entry>> names;

    // How many names each frame has. Each frame is retained only once.
    std::unordered_map<SpriteFrame*, int> uses;

    std::unordered_map<std::string, int> ranks;       // the rank of each sheet, by its file name
    std::unordered_map<std::string, Source> sources;  // where each sheet was read from, by its file name
    int lastRank = 0;

    const Entry* owner(const std::string& name) const {
        const auto found = names.find(name);
        return found == names.end() ? nullptr : &found->second.back();
    }

    const Entry* ofSheet(const std::string& name, const std::string& sheet) const {
        const auto found = names.find(name);
        if (found == names.end()) return nullptr;
        const auto entry = std::find_if(found->second.begin(), found->second.end(),
                                        [&](const Entry& entry) { return entry.sheet == sheet; });
        return entry == found->second.end() ? nullptr : &*entry;
    }

    void add(const std::string& name, const Entry& entry) {
        if (++uses[entry.frame] == 1) entry.frame->retain();
        auto& list = names[name];
        const auto place = std::upper_bound(list.begin(), list.end(), entry,
                                            [](const Entry& a, const Entry& b) { return a.rank < b.rank; });
        list.insert(place, entry);
    }

    // Removes all entries that meet the condition. Their frames are released after all tables have been
    // updated, because destructors may use the cache.
    void removeWhere(const Condition& isUnwanted) {
        std::vector<RefPtr<SpriteFrame>> removed;
        for (auto item = names.begin(); item != names.end();) {
            removeFrom(item->second, isUnwanted, removed);
            item = item->second.empty() ? names.erase(item) : std::next(item);
        }
    }
    void removeWhere(const std::string& name, const Condition& isUnwanted) {
        std::vector<RefPtr<SpriteFrame>> removed;
        const auto item = names.find(name);
        if (item == names.end()) return;
        removeFrom(item->second, isUnwanted, removed);
        if (item->second.empty()) names.erase(item);
    }
    void removeFrom(std::vector<Entry>& list, const Condition& isUnwanted,
                    std::vector<RefPtr<SpriteFrame>>& removed) {
        std::erase_if(list, [&](const Entry& entry) {
            if (!isUnwanted(entry)) return false;
            if (--uses[entry.frame] == 0) {
                uses.erase(entry.frame);
                removed.emplace_back(entry.frame);
                entry.frame->release();
            }
            return true;
        });
    }
};

SpriteFrameCache* SpriteFrameCache::getInstance() {
    static SpriteFrameCache* const only = new SpriteFrameCache;
    return only;
}

SpriteFrameCache::SpriteFrameCache() : data_(std::make_unique<Data>()) {}

// ---- Sheets

// A sheet is a property list with "image", "frames" (a record for each frame name) and "aliases" (a frame
// name for each alias).
void SpriteFrameCache::addSheet(const std::string& file, const std::string& image) {
    const ValueMap sheet = FileUtils::getInstance()->readPropertyList(file);
    const ValueMap& frames = valueAt(sheet, "frames").asValueMap();
    if (frames.empty()) {
        // A damaged sheet is not logged here, because `readPropertyList` has already done so.
        if (!sheet.empty() || !FileUtils::getInstance()->fileExists(file))
            logOnce("There are no frames in sheet " + file);
        return;
    }

    TextureCache* const textures = TextureCache::getInstance();
    const std::string beside = file.substr(0, file.rfind('/') + 1) + valueAt(sheet, "image").asString();
    const std::string& picture = image.empty() ? beside : image;
    // The picture is loaded from its file, if there is one, and only otherwise taken from the cache. An
    // update may have brought a newer file than the cache holds under this name.
    Texture* texture = textures->loadOwn(picture);
    if (!texture) texture = textures->find(picture);
    if (!texture) return logOnce("Sheet " + file + " has no picture " + picture);

    if (data_->ranks.try_emplace(file, data_->lastRank + 1).second) ++data_->lastRank;
    data_->sources[file] = {FileUtils::getInstance()->fullPath(file), image};
    for (const auto& [name, record] : frames) {
        if (!data_->ofSheet(name, file)) readFrame(name, record.asValueMap(), file, texture);
    }
    for (const auto& [alias, name] : valueAt(sheet, "aliases").asValueMap()) {
        const Entry* entry = data_->ofSheet(name.asString(), file);
        if (entry && !data_->ofSheet(alias, file)) data_->add(alias, Entry(*entry));
    }
}

void SpriteFrameCache::addNewFrames() {
    const auto sources = data_->sources;
    for (const auto& [sheet, source] : sources) {
        const std::string path = FileUtils::getInstance()->fullPath(sheet);
        if (!path.empty() && path != source.path) addSheet(sheet, source.image);
    }
}

void SpriteFrameCache::readFrame(const std::string& name, const ValueMap& record, const std::string& sheet,
                                 Texture* texture) {
    SpriteFrame* frame = SpriteFrame::create(texture, record);
    if (!frame) return logOnce("Frames of sheet " + sheet + " lie outside their picture");
    frame->setName(name);
    frame->setSheet(sheet);
    data_->add(name, {frame, sheet, data_->ranks[sheet]});
}

bool SpriteFrameCache::hasSheet(const std::string& file) const {
    return data_->ranks.count(file) > 0;
}

void SpriteFrameCache::removeSheet(const std::string& file) {
    if (data_->ranks.erase(file) == 0) return;
    data_->sources.erase(file);
    data_->removeWhere([&file](const Entry& entry) { return entry.sheet == file; });
}

// ---- Frames

void SpriteFrameCache::add(SpriteFrame* frame, const std::string& name) {
    if (!frame) return;
    const RefPtr<SpriteFrame> kept(frame);
    data_->removeWhere(name, [](const Entry& entry) { return entry.sheet.empty(); });
    frame->setName(name);
    frame->setSheet({});
    data_->add(name, {frame, {}, ++data_->lastRank});
}

SpriteFrame* SpriteFrameCache::find(const std::string& name) const {
    const Entry* entry = data_->owner(name);
    return entry ? entry->frame : nullptr;
}

SpriteFrame* SpriteFrameCache::findIn(const std::string& name, const std::set<std::string>& sheets) const {
    const Entry* plain = data_->owner(name);
    if (sheets.empty() || (plain && sheets.count(plain->sheet))) return find(name);
    bool anyAdded = false;
    for (const std::string& sheet : sheets) {
        if (const Entry* entry = data_->ofSheet(name, sheet)) return entry->frame;
        anyAdded |= hasSheet(sheet);
    }
    return anyAdded ? nullptr : find(name);
}

SpriteFrame* SpriteFrameCache::findOrLoad(const std::string& name) {
    SpriteFrame* frame = find(name);
    if (frame || !EngineConfig::getAutoAddSingleImage2Cache()) return frame;
    TextureCache* const textures = TextureCache::getInstance();
    frame = SpriteFrame::create(textures->loadOwn(name));

    // When the picture is missing, `load` returns a substitute, which must not be stored under the picture's
    // name.
    if (!frame) return SpriteFrame::create(textures->load(name));
    add(frame, name);
    return frame;
}

// Removes the frame that `find` returns for this name. If the frame comes from a sheet, its other names there
// are removed, too.
void SpriteFrameCache::remove(const std::string& name) {
    const Entry* plain = data_->owner(name);
    if (!plain) return;
    const Entry unwanted = *plain;
    if (unwanted.sheet.empty()) {
        data_->removeWhere(name, [](const Entry& entry) { return entry.sheet.empty(); });
    } else {
        data_->removeWhere([&unwanted](const Entry& entry) {
            return entry.frame == unwanted.frame && entry.sheet == unwanted.sheet;
        });
    }
}

void SpriteFrameCache::removeFramesOf(const Texture* texture) {
    data_->removeWhere([texture](const Entry& entry) { return entry.frame->getTexture() == texture; });
}

}  // namespace engine
