/*
 * Loads a bank in one go: the archive's files are indexed by name, "bank.json" is read and
 * checked, and the sounds it names are opened and attached. A failure in any of these steps gives
 * up the whole bank, so a caller who gets one has all its sounds.
 */
#include <array>

#include "engine/files/ZipReader.h"
#include "engine/services/Log.h"
#include "soundengine/Bank.h"
#include "soundengine/SoundEngine.h"

namespace soundengine {
namespace {

class Archive {
public:
    explicit Archive(std::unique_ptr<engine::ZipReader> zip) : zip_(std::move(zip)) {
        for (int64_t i = 0; i < zip_->count(); ++i) {
            // The zip reader addresses its entries by number; the map leads from a name to that
            // number.
            if (const auto entry = zip_->entry(i)) entries_[entry->name] = i;
        }
    }

    bool has(const std::string& name) const { return entries_.contains(name); }

    // Returns the content of a file in the archive. Returns nothing if the file is damaged; the zip reader
    // has then logged the damage.
    std::optional<std::string> read(const std::string& name) {
        // at() throws for an unknown name, so callers ask has() first.
        if (!zip_->openEntry(entries_.at(name))) return std::nullopt;
        std::string content;
        std::array<char, 65536> part;
        int64_t count;
        while ((count = zip_->read(part.data(), part.size())) > 0) {
            content.append(part.data(), static_cast<size_t>(count));
        }
        // A negative count means that reading failed. The part that was read until then is
        // dropped.
        return count < 0 ? std::nullopt : std::optional(std::move(content));
    }

private:
    std::unique_ptr<engine::ZipReader> zip_;
    std::map<std::string, int64_t> entries_;
};

}  // namespace

std::shared_ptr<const Bank> loadBank(const std::string& path, uint32_t id) {
    auto zip = engine::ZipReader::open(path);
    if (!zip) return nullptr;
    Archive archive(std::move(zip));
    const auto refuse = [&](const std::string& mistake) {
        engine::log("%s: %s", path.c_str(), mistake.c_str());
        return nullptr;
    };

    if (!archive.has("bank.json")) return refuse("bank.json is missing");
    const auto json = archive.read("bank.json");
    if (!json) return nullptr;
    auto bank = std::make_shared<Bank>();
    bank->id = id;
    std::string mistake;
    auto description = readDescription(*json, mistake);
    if (!description) return refuse(mistake);
    bank->description = std::move(*description);

    // Sounds that name the same file share one opened SoundFile, so it is read from the archive
    // and opened once.
    std::map<std::string, std::shared_ptr<const engine::SoundFile>> files;
    for (auto& [name, sound] : bank->description.sounds) {
        auto& content = files[sound.file];
        if (!content) {
            if (!archive.has(sound.file)) return refuse(sound.file + " is missing");
            auto file = archive.read(sound.file);
            if (!file) return nullptr;
            content = engine::SoundFile::open(std::move(*file));
        }
        if (!content) return refuse(sound.file + " is no sound that can be played");
        sound.content = content;
    }
    for (const auto& [name, actions] : bank->description.events) bank->events[SoundEngine::idOf(name)] = name;
    return bank;
}

}  // namespace soundengine
