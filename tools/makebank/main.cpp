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
// purpose is written as null. A sound on a mistyped bus would be heard although the player has sounds off.
std::string findMistypedName(const soundengine::BankDescription& bank) {
    const auto isSound = [&](const std::string& name) { return bank.sounds.contains(name); };
    const auto isPlayed = [&](const std::string& name) {
        return name.empty() || isSound(name) || bank.choices.contains(name);
    };
    std::set<std::string> buses = {"BGM", "SFX"};
    for (const auto& [name, actions] : bank.events)
        for (const Action& action : actions)
            if (action.what == Action::Mute) buses.insert(action.target);
    for (const auto& [name, sound] : bank.sounds)
        if (!buses.contains(sound.bus))
            return "sounds \"" + name + "\": nothing mutes the bus " + sound.bus + ", unlike BGM and SFX";
    for (const auto& [name, choice] : bank.choices) {
        if (isSound(name)) return "choices \"" + name + "\": the sound of this name is played instead";
        if (choice.members.empty() && choice.when.empty() && choice.otherwise.empty())
            return "choices \"" + name + "\": there is nothing to choose";
        std::vector<std::string> played = choice.members;
        for (const auto& [value, member] : choice.when) played.push_back(member);
        played.push_back(choice.otherwise);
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

using Keys = std::vector<std::string>;
using Kinds = std::vector<Keys>;

// The kinds of choices and of actions: for each kind, the keys that have an effect. An object is of the first
// kind whose first key has a value there, otherwise of the last.
const Kinds choiceKinds = {
    {"random"}, {"inOrder"}, {"switch", "when", "else"}, {"state", "when", "else"}, {"else"}};
const Kinds actionKinds = {
    {"unmute", "after"}, {"mute", "after"}, {"stop", "after", "fade"}, {"play", "after"}, {"after"}};

const Keys& keysOf(const Json& object, const Kinds& kinds) {
    const auto kind =
        std::ranges::find_if(kinds, [&](const Keys& keys) { return !object[keys.front()].is_null(); });
    return kind == kinds.end() ? kinds.back() : *kind;
}

// Returns a message about the first key that the sound engine would ignore, or an empty text. Accepts the
// keys of remarks, such as "//" and "_comment".
std::string findMistypedKey(const std::string& text) {
    std::string parseMistake, mistake;
    const Json bank = Json::parse(text, parseMistake);
    const auto check = [&](const std::string& place, const Json& object, const Kinds& kinds) {
        const Keys& known = keysOf(object, kinds);
        for (const auto& [key, value] : object.object_items()) {
            const auto hasKey = [&](const Keys& keys) { return std::ranges::find(keys, key) != keys.end(); };
            const bool isRemark = key.find_first_of("/_#") == 0;
            if (!mistake.empty() || isRemark || hasKey(known)) continue;
            mistake = place + "\"" + key + "\" has no effect";
            const bool isOfAnotherKind = &known != &kinds.back() && std::ranges::any_of(kinds, hasKey);
            if (isOfAnotherKind) mistake += " beside \"" + known.front() + '"';
        }
    };
    check("", bank, {{"format", "parameters", "sounds", "choices", "events"}});
    for (const auto& [name, sound] : bank["sounds"].object_items()) {
        const std::string place = "sounds \"" + name + "\": ";
        check(place, sound, {{"file", "bus", "volume", "pitch", "loops", "range", "curves"}});
        for (const Json& curve : sound["curves"].array_items()) {
            check(place, curve, {{"parameter", "changes", "points"}});
            if (mistake.empty() && (curve["parameter"].is_null() || curve["points"].array_items().empty()))
                mistake = place + "a curve needs a \"parameter\" and \"points\"";
        }
    }
    for (const auto& [name, choice] : bank["choices"].object_items())
        check("choices \"" + name + "\": ", choice, choiceKinds);
    for (const auto& [name, actions] : bank["events"].object_items())
        for (const Json& action : actions.array_items())
            check("events \"" + name + "\": ", action, actionKinds);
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
