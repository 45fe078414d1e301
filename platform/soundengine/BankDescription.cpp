/*
 * Turns the text of a "bank.json" into a BankDescription and evaluates the curves in it.
 * readDescription() parses the text and hands the tree to Reader, which goes on after a mistake
 * with fillers such as 0 or an empty text. The first mistake is kept with its place and decides at
 * the end whether the description is handed out, so the small readers need no error paths of their
 * own. Whether a name that an event or a choice refers to exists is not checked here.
 */
#include "soundengine/BankDescription.h"

#include <algorithm>
#include <cmath>

#include "json11/json11.hpp"

using json11::Json;

namespace soundengine {
namespace {

// Returns whether a text can be a name. White space and commas are not allowed, because they separate the
// fields in the list of a bank's names.
bool isName(const std::string& text) {
    // The cast matters for bytes from 128 on, as in UTF-8 letters: where char is signed they are
    // negative and would count as blanks.
    const auto parts = [](char c) { return static_cast<unsigned char>(c) <= ' ' || c == ','; };
    return !text.empty() && std::none_of(text.begin(), text.end(), parts);
}

// Reads a bank's description. Most keys may be missing. `mistake` tells the first mistake that was found.
class Reader {
public:
    BankDescription read(const Json& bank) {
        if (bank["format"] != Json(1)) fail("\"format\" is not 1");
        BankDescription description;
        each(bank, "parameters", [&](const std::string& name, const Json& value) {
            description.parameters[name] = number(value);
        });
        each(bank, "sounds", [&](const std::string& name, const Json& sound) {
            description.sounds[name] = readSound(sound);
        });
        each(bank, "choices", [&](const std::string& name, const Json& choice) {
            description.choices[name] = readChoice(choice);
        });
        each(bank, "events", [&](const std::string& name, const Json& actions) {
            auto& event = description.events[name];
            for (const Json& action : list(actions)) event.push_back(readAction(action));
        });
        return description;
    }

    const std::string& mistake() const { return mistake_; }

private:
    static constexpr char noName[] = "names are texts without blanks and commas";

    void fail(const std::string& mistake) {
        if (mistake_.empty()) mistake_ = place_ + mistake;
    }

    template <class Read>
    void each(const Json& bank, const std::string& section, Read read) {
        const Json& members = bank[section];
        if (!members.is_null() && !members.is_object()) fail("\"" + section + "\" is no object");
        for (const auto& [name, member] : members.object_items()) {
            // fail() puts this before the reason, as in: sounds "step": "file" is missing. It is
            // cleared after the section, so that a later mistake is not blamed on an old entry.
            place_ = section + " \"" + name + "\": ";
            if (!isName(name)) fail(noName);
            read(name, member);
        }
        place_.clear();
    }

    Sound readSound(const Json& json) {
        Sound sound;
        if (!json["file"].is_string()) fail("\"file\" is missing");
        sound.file = json["file"].string_value();
        sound.bus = json["bus"].is_null() ? "SFX" : name(json["bus"]);
        sound.volume = number(json, "volume", 0);
        sound.pitch = number(json, "pitch", 0);
        // A negative count becomes 0, which means playing until stopped. Fractions are cut off, so
        // 2.7 becomes 2.
        sound.loops = static_cast<int>(std::clamp(number(json, "loops", 1), 0.0f, 1e6f));
        sound.range = number(json, "range", 0);
        for (const Json& curve : list(json["curves"])) {
            // name() gives an empty text for a missing parameter, and such a curve is left out
            // without a mistake.
            if (!name(curve["parameter"]).empty()) sound.curves.push_back(readCurve(curve));
        }
        return sound;
    }

    Curve readCurve(const Json& json) {
        Curve curve;
        curve.parameter = name(json["parameter"]);
        const std::string changes = json["changes"].is_null() ? "volume" : json["changes"].string_value();
        if (changes != "pitch" && changes != "volume") fail("a curve changes \"pitch\" or \"volume\"");
        curve.changesPitch = changes == "pitch";
        for (const Json& point : list(json["points"])) {
            curve.points.emplace_back(number(point[0]), number(point[1]));
        }
        // Curve::at() does a binary search and needs ascending values. Points of equal value keep
        // their order, which allows a jump in the curve.
        std::stable_sort(curve.points.begin(), curve.points.end(),
                         [](const auto& a, const auto& b) { return a.first < b.first; });
        return curve;
    }

    Choice readChoice(const Json& json) {
        Choice choice;
        // The first key that is found settles the kind: beside "random", the keys "inOrder",
        // "switch" and "state" are ignored.
        for (const auto& [key, by] :
             {std::pair("random", Choice::Random), std::pair("inOrder", Choice::InOrder)}) {
            if (json[key].is_null()) continue;
            choice.by = by;
            for (const Json& member : list(json[key])) choice.members.push_back(name(member));
            return choice;
        }
        choice.by = json["switch"].is_null() ? Choice::State : Choice::Switch;
        choice.group = name(json[choice.by == Choice::Switch ? "switch" : "state"]);
        if (!json["when"].is_null() && !json["when"].is_object()) fail("\"when\" is no object");
        for (const auto& [value, member] : json["when"].object_items()) {
            choice.when[name(Json(value))] = name(member);
        }
        choice.otherwise = name(json["else"]);
        return choice;
    }

    Action readAction(const Json& json) {
        Action action;
        // Unlike in readChoice(), the loop goes on after a hit, so with several of these keys the
        // last one in this order wins.
        for (const auto& [key, what] :
             {std::pair("play", Action::Play), std::pair("stop", Action::Stop),
              std::pair("mute", Action::Mute), std::pair("unmute", Action::Unmute)}) {
            if (json[key].is_null()) continue;
            action.what = what;
            action.target = name(json[key]);
        }
        action.after = std::max(number(json, "after", 0), 0.0f);
        action.fade = number(json, "fade", 0);
        return action;
    }

    const Json::array& list(const Json& json) {
        if (!json.is_null() && !json.is_array()) fail("a list is needed");
        return json.array_items();
    }

    float number(const Json& json, const std::string& key, float fallback) {
        return json[key].is_null() ? fallback : number(json[key], "\"" + key + "\": ");
    }

    float number(const Json& json, const std::string& key = {}) {
        // A number that overflows, such as 1e999, is infinite and fails this test too. What passes
        // fits into a float.
        const bool usable = json.is_number() && std::abs(json.number_value()) < 1e9;
        if (!usable) fail(key + "a number is needed, within a billion");
        return usable ? static_cast<float>(json.number_value()) : 0;
    }

    // Null stands for a missing name, which is allowed and gives an empty text. Other values that
    // are no text, such as 5, have an empty string_value() and fail the check.
    std::string name(const Json& json) {
        if (!json.is_null() && !isName(json.string_value())) fail(noName);
        return json.string_value();
    }

    std::string place_;
    std::string mistake_;
};

}  // namespace

float Curve::at(float value) const {
    if (points.empty()) return 0;
    // Finds the first point beyond `value`. The point before it is at or below `value`, so the
    // division further down never meets a zero, even where two points share a value. With (0, 0)
    // and (100, -12), a value of 25 gives 0 + (-12 - 0) * 25 / 100 = -3. With (10, 0) and (10,
    // -6), a value of 10 gives -6, the change of the later point.
    const auto right = std::upper_bound(points.begin(), points.end(), value,
                                        [](float x, const auto& point) { return x < point.first; });
    if (right == points.begin()) return right->second;
    const auto left = right - 1;
    if (right == points.end()) return left->second;
    return left->second +
           (right->second - left->second) * (value - left->first) / (right->first - left->first);
}

std::optional<BankDescription> readDescription(const std::string& json, std::string& mistake) {
    // Some programs write this mark in front of a text.
    constexpr std::string_view byteOrderMark = "\xef\xbb\xbf";
    const Json bank =
        Json::parse(json.starts_with(byteOrderMark) ? json.substr(byteOrderMark.size()) : json, mistake);
    // Callers pass an empty `mistake`, because text that stands in it after the parse counts as a
    // failure.
    if (!mistake.empty()) return std::nullopt;
    Reader reader;
    BankDescription description = reader.read(bank);
    mistake = reader.mistake();
    return mistake.empty() ? std::optional(std::move(description)) : std::nullopt;
}

}  // namespace soundengine
