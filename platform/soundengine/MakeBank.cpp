/*
 * Packs a folder with a "bank.json" into an archive and writes a list of names beside it.
 * makeBank() checks the description and opens the sounds before it writes anything, so bad input
 * leaves existing files as they were. The archive is written first, and the list is not touched if
 * that fails. Listing works out from the description alone which events depend on which parameters
 * and groups.
 */
#include <zip.h>

#include <set>

#include "engine/services/WholeFile.h"
#include "soundengine/Bank.h"
#include "soundengine/SoundEngine.h"

namespace soundengine {
namespace {

using Names = std::set<std::string>;

// A parameter, a group of switches or a group of states. The list of a bank's names has a line for each.
struct Control {
    Names values;  // the switches or states of the group; empty for a parameter
    Names events;  // events whose sound depends on this parameter or group
};
using Controls = std::map<std::string, Control>;

// Keeps a reference to the description, which must outlive it. The constructor gathers the names
// and text() writes them. Maps and sets keep them sorted, so equal descriptions give equal texts.
class Listing {
public:
    explicit Listing(const BankDescription& bank) : bank_(bank) {
        // Makes an entry, so that a parameter which no event uses still gets its line.
        for (const auto& [name, value] : bank.parameters) parameters_[name];
        for (const auto& [name, choice] : bank.choices) {
            if (!controlsOf(choice)) continue;
            for (const auto& [value, member] : choice.when)
                (*controlsOf(choice))[choice.group].values.insert(value);
        }
        for (const auto& [event, actions] : bank.events) {
            for (const Action& action : actions) {
                Names seen;
                if (action.what == Action::Play) follow(event, action.target, seen);
            }
        }
    }

    // Needs a temporary or moved object, since it moves the text out and leaves the listing used
    // up.
    std::string text() && {
        text_ += "Event ID\tName\r\n";
        for (const auto& [event, actions] : bank_.events) addLine(event);
        text_ += "\r\n";
        addControls("Switch Group", switches_);
        addValues("Switch ID", switches_);
        addControls("State Group", states_);
        addValues("State ID", states_);
        addControls("Game Parameter", parameters_);
        return std::move(text_);
    }

private:
    // Switch and state groups stay apart even under the same name. Choices that pick at random or
    // in order have no group and yield null.
    Controls* controlsOf(const Choice& choice) {
        if (choice.group.empty()) return nullptr;
        return choice.by == Choice::Switch ? &switches_ : &states_;
    }

    // Adds `event` to the `events` of each parameter and group that changes what the event plays. `seen`
    // holds the targets that were followed already, because choices may lead back to themselves.
    void follow(const std::string& event, const std::string& target, Names& seen) {
        if (!seen.insert(target).second) return;
        if (const auto sound = bank_.sounds.find(target); sound != bank_.sounds.end()) {
            for (const Curve& curve : sound->second.curves) parameters_[curve.parameter].events.insert(event);
            return;
        }
        const auto found = bank_.choices.find(target);
        if (found == bank_.choices.end()) return;
        const Choice& choice = found->second;
        // If "walk" plays a choice by the switch group "Ground", and one of its sounds has a curve
        // on "speed", then "walk" is noted at both "Ground" and "speed". All branches are
        // followed, as the group's value is not known here. An empty or unknown target ends its
        // branch.
        if (Controls* const controls = controlsOf(choice)) (*controls)[choice.group].events.insert(event);
        for (const std::string& member : choice.members) follow(event, member, seen);
        for (const auto& [value, member] : choice.when) follow(event, member, seen);
        follow(event, choice.otherwise, seen);
    }

    void addLine(const std::string& name, const std::string& fields = {}) {
        text_ += std::to_string(SoundEngine::idOf(name)) + '\t' + name + fields + "\r\n";
    }

    void addControls(const std::string& title, const Controls& controls) {
        text_ += title + "\tName\t-\tEvents\r\n";
        for (const auto& [name, control] : controls) {
            std::string events;
            for (const std::string& event : control.events) events += (events.empty() ? "" : ",") + event;
            addLine(name, "\t-\t" + events);
        }
        text_ += "\r\n";
    }

    void addValues(const std::string& title, const Controls& groups) {
        text_ += title + "\tName\tGroup\r\n";
        for (const auto& [group, control] : groups) {
            for (const std::string& value : control.values) addLine(value, '\t' + group);
        }
        text_ += "\r\n";
    }

    const BankDescription& bank_;
    Controls switches_, states_, parameters_;
    std::string text_;
};

// Adds a file to the archive. Its time stamp is always the same, so that equal files make equal archives.
bool addFile(zip_t* archive, const std::string& name, const std::string& path) {
    zip_source_t* const source = zip_source_file(archive, path.c_str(), 0, -1);
    const int64_t place = zip_file_add(archive, name.c_str(), source, ZIP_FL_ENC_UTF_8);
    // zip_file_add() takes over the source if it succeeds; after a failure this function still has
    // to free it.
    if (place < 0) zip_source_free(source);
    return place >= 0 && zip_file_set_mtime(archive, static_cast<zip_uint64_t>(place), 0, 0) == 0;
}

std::string writeArchive(const std::string& path, const std::map<std::string, std::string>& files) {
    int error = 0;
    zip_t* const archive = zip_open(path.c_str(), ZIP_CREATE | ZIP_TRUNCATE, &error);
    if (!archive) return path + " cannot be written";
    bool good = true;
    // Nothing is added after the first failure, so the archive's error still tells its cause.
    for (const auto& [name, file] : files) good = good && addFile(archive, name, file);
    // The files are read and the archive is written in zip_close(), which also frees the handle on
    // success. After a failure the handle stays valid, and the message has to be fetched before
    // zip_discard() frees it.
    if (good && zip_close(archive) == 0) return {};
    const std::string mistake = path + ": " + zip_strerror(archive);
    zip_discard(archive);
    return mistake;
}

}  // namespace

std::string makeBank(const std::string& folder, const std::string& bank, const std::string& sounds) {
    const std::string source = folder + "/bank.json";
    const auto json = engine::readWholeFile(source);
    if (!json) return source + " cannot be read";
    std::string mistake;
    const auto description = readDescription(*json, mistake);
    if (!description) return source + ": " + mistake;

    std::map<std::string, std::string> files = {{"bank.json", source}};
    for (const auto& [name, sound] : description->sounds) {
        // The key is the name inside the archive, the value the path on disk. `file` is a
        // reference, so the path that worked is the one that gets packed: with the folder "level"
        // and `sounds` "shared", a missing "level/step.ogg" is replaced by "shared/step.ogg" and
        // still stored as "step.ogg".
        std::string& file = files[sound.file];
        file = folder + "/" + sound.file;
        auto content = engine::readWholeFile(file);
        if (!content && !sounds.empty()) {
            file = sounds + "/" + sound.file;
            content = engine::readWholeFile(file);
        }
        if (!content) return source + ": sounds \"" + name + "\": there is no file " + sound.file;
        // Opened just as a test, because loadBank() refuses a whole bank if one of its sounds
        // cannot be opened.
        if (!engine::SoundFile::open(*std::move(content))) return file + " is no sound that can be played";
    }
    mistake = writeArchive(bank + ".bnk", files);
    if (!mistake.empty()) return mistake;
    const bool listed = engine::replaceWholeFile(bank + ".txt", Listing(*description).text());
    return listed ? std::string() : bank + ".txt cannot be written";
}

}  // namespace soundengine
