/*
 * Resolves the names in a scene source against the resource folders and throws a Mistake for those
 * that lead nowhere. Each lookup goes through `look`, which also records the file it finds in the
 * set shared with the caller. Sheets have to be added before the frames in them are looked up. The
 * frames found are collected, so that a batch file can list them.
 */
#include "Resources.h"

#include <algorithm>
#include <cctype>

#include "Lines.h"
#include "audio/ZWBankInfo.h"
#include "engine/files/FileUtils.h"
#include "engine/services/WholeFile.h"

namespace fs = std::filesystem;

namespace scenes {

void Resources::addSheet(const std::string& name) {
    const fs::path file = look(name);
    engine::ValueMap sheet;
    if (!file.empty()) sheet = engine::FileUtils::getInstance()->readPropertyList(fs::absolute(file));
    // A missing file leaves the map empty, so it ends in the same mistake as a property list that
    // is no sheet.
    if (!sheet.contains("frames")) throw Mistake("expected a sprite sheet, found " + name);
    for (const char* names : {"frames", "aliases"}) {
        for (const auto& entry : engine::valueAt(sheet, names).asValueMap()) {
            // Keeps the first entry: if two sheets have a frame of the same name, it belongs to
            // the sheet added first.
            sheetOfFrame_.try_emplace(entry.first, name);
        }
    }
}

Frame Resources::findFrame(const std::string& name) {
    const auto found = sheetOfFrame_.find(name);
    const std::string sheet = found == sheetOfFrame_.end() ? "" : found->second;
    // A sheet's frame goes before a picture file of the same name. The file is then not even
    // looked up, and so not recorded as used.
    if (sheet.empty() && look(name).empty()) {
        throw Mistake("expected a frame of the file's sheets or a picture, found " + name);
    }
    return *usedFrames_.insert({sheet, name}).first;
}

void Resources::findFile(const std::string& name) {
    if (look(name).empty()) throw Mistake("expected a file of the resources, found " + name);
}

// The game would play nothing for an unknown event. For a parameter that changes only another event, it would
// play that event as well.
void Resources::findSound(const LumoraInfo::Wise& sound) {
    const std::string& file = sound.bnkfile();
    findFile(file);
    // The list has the bank's path with another ending: "a/b.bnk" leads to "a/b.txt".
    const fs::path list = look(fs::path(file).replace_extension("txt").string());
    if (list.empty()) return;
    ZWMessages messages;
    const ZWBankInfo bank = readBankDescription("", engine::readWholeFile(list).value_or(""), messages);
    const auto event = bank.events.find(sound.eventname());
    if (event == bank.events.end())
        throw Mistake("expected an event of " + file + ", found " + sound.eventname());
    for (const LumoraInfo::WiseParam& param : sound.params())
        if (!event->second.parameters.contains(param.key()))
            throw Mistake("expected a parameter that changes " + event->first + ", found " + param.key());
}

// Throws for an unknown key, because players would read the key itself. A text without letters, such as "+3"
// or "100 %", needs no key: it is the same in all languages.
void Resources::findText(const std::string& key) {
    // Bytes above 0x7f belong to characters outside ASCII and count as letters, so "100 €" does
    // need a key.
    const bool hasLetters =
        std::ranges::any_of(key, [](unsigned char one) { return std::isalpha(one) || one > 0x7f; });
    const fs::path file = hasLetters ? look("ZubLocalization.plist") : fs::path();
    if (file.empty()) return;
    // The texts are read at the first key that needs them and kept for later ones.
    if (texts_.empty()) texts_ = engine::FileUtils::getInstance()->readPropertyList(fs::absolute(file));
    if (!texts_.contains(key))
        throw Mistake("expected the key of a text, found " + key + ", which resources/texts/loc.plist lacks");
}

// Earlier folders win over later ones. An empty name finds nothing, because the path is then the
// folder itself and no regular file.
fs::path Resources::look(const std::string& name) {
    for (const fs::path& folder : folders_) {
        const fs::path file = folder / name;
        if (!fs::is_regular_file(file)) continue;
        files_.insert(file);
        return file;
    }
    return {};
}

}  // namespace scenes
