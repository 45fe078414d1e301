// Makes a sound bank, `<bank>.bnk`, and the list of its names, `<bank>.txt`, from a folder that holds the
// sounds and a "bank.json". Sounds may also lie in a folder that several banks share.

#include <algorithm>
#include <cstdio>
#include <set>

#include "../TextFile.h"
#include "json11/json11.hpp"
#include "soundengine/Bank.h"

using json11::Json;
using soundengine::Action;

namespace {

// Returns a message about the first name that is wrong in the bank, or an empty text. Choices and events must
// name sounds or choices of the bank, because the sound engine plays nothing for other names. Silence on
// purpose is written as null.
std::string findMistypedName(const soundengine::BankDescription& bank) {
    const auto isSound = [&](const std::string& name) { return bank.sounds.contains(name); };
    const auto isPlayed = [&](const std::string& name) {
        return name.empty() || isSound(name) || bank.choices.contains(name);
    };
    for (const auto& [name, choice] : bank.choices) {
        if (isSound(name)) return "choices \"" + name + "\": the sound of this name is played instead";
        std::vector<std::string> played = choice.members;
        for (const auto& [value, member] : choice.when) played.push_back(member);
        played.push_back(choice.otherwise);
        if (played == std::vector<std::string>{""})
            return "choices \"" + name + "\": there is nothing to choose";
        for (const std::string& member : played)
            if (!isPlayed(member)) return "choices \"" + name + "\": there is no sound " + member;
    }
    for (const auto& [name, actions] : bank.events)
        for (const Action& action : actions)
            if (action.target.empty())
                return "events \"" + name + "\": an action plays, stops, mutes or unmutes something";
            else if ((action.what == Action::Play && !isPlayed(action.target)) ||
                     (action.what == Action::Stop && !isSound(action.target)))
                return "events \"" + name + "\": there is no sound " + action.target;
    return {};
}

// Returns the first of the keys that has a value in the object, or an empty text.
std::string firstOf(const std::vector<std::string>& keys, const Json& object) {
    const auto found = std::ranges::find_if(keys, [&](const auto& key) { return !object[key].is_null(); });
    return found == keys.end() ? "" : *found;
}

// Returns a message about the first key that the sound engine would ignore, or an empty text. Accepts the
// keys of remarks, such as "//" and "_comment".
std::string findMistypedKey(const std::string& text) {
    using Keys = std::set<std::string>;
    std::string parseMistake, mistake;
    const Json bank = Json::parse(text, parseMistake);
    const auto check = [&](const std::string& place, const Json& object, const Keys& known) {
        for (const auto& [key, value] : object.object_items()) {
            const bool isRemark = key.find_first_of("/_#") == 0;
            if (mistake.empty() && !isRemark && !known.contains(key))
                mistake = place + "\"" + key + "\" has no effect";
        }
    };
    check("", bank, {"format", "parameters", "sounds", "choices", "events"});
    for (const auto& [name, sound] : bank["sounds"].object_items()) {
        const std::string place = "sounds \"" + name + "\": ";
        check(place, sound, {"file", "bus", "volume", "pitch", "loops", "range", "curves"});
        for (const Json& curve : sound["curves"].array_items()) {
            check(place, curve, {"parameter", "changes", "points"});
            if (mistake.empty() && (curve["parameter"].is_null() || curve["points"].array_items().empty()))
                mistake = place + "a curve needs a \"parameter\" and \"points\"";
        }
    }
    // If a choice names several ways to choose, or an action several things to do, the sound engine follows
    // only the one that comes first here.
    for (const auto& [name, choice] : bank["choices"].object_items()) {
        const std::string by = firstOf({"random", "inOrder", "switch", "state"}, choice);
        const bool isList = by == "random" || by == "inOrder";
        check("choices \"" + name + "\": ", choice,
              isList ? Keys{by} : Keys{by, by.empty() ? "" : "when", "else"});
    }
    for (const auto& [name, actions] : bank["events"].object_items())
        for (const Json& action : actions.array_items()) {
            const std::string what = firstOf({"unmute", "mute", "stop", "play"}, action);
            check("events \"" + name + "\": ", action, {what, "after", what == "stop" ? "fade" : ""});
        }
    return mistake;
}

}  // namespace

int main(int count, char** arguments) {
    if (count != 3 && count != 4) {
        fputs("usage: makebank <folder> <bank> [<shared sounds>]\n", stderr);
        return 2;
    }
    const std::string source = std::string(arguments[1]) + "/bank.json";
    std::string mistake;
    const std::string text = readText(source).value_or("");
    const auto bank = soundengine::readDescription(text, mistake);
    mistake = bank ? findMistypedKey(text) : "";
    if (bank && mistake.empty()) mistake = findMistypedName(*bank);
    if (!mistake.empty()) mistake = source + ": " + mistake;
    if (mistake.empty())
        mistake = soundengine::makeBank(arguments[1], arguments[2], count == 4 ? arguments[3] : "");
    if (!mistake.empty()) fprintf(stderr, "makebank: %s\n", mistake.c_str());
    return mistake.empty() ? 0 : 1;
}
