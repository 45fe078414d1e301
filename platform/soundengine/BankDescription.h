#pragma once
// What a sound bank holds, as its author wrote it down.

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/sound/SoundFile.h"

namespace soundengine {

// Adds to a sound's volume or pitch what a parameter asks for.
struct Curve {
    std::string parameter;
    bool changesPitch = false;
    std::vector<std::pair<float, float>> points;  // in ascending order

    // On straight lines between the points, flat beyond the ends.
    float at(float value) const;
};

struct Sound {
    std::string file;
    std::string bus;
    float volume = 0;  // in dB
    float pitch = 0;   // in semitones
    int loops = 1;     // 0: until stopped
    float range = 0;   // where a positioned sound can no longer be heard; 0: heard alike everywhere
    std::vector<Curve> curves;
    std::shared_ptr<const engine::SoundFile> content;  // once the bank is loaded
};

// Picks one of several sounds or further choices.
struct Choice {
    enum By { Random, InOrder, Switch, State };

    By by = Random;
    std::vector<std::string> members;  // Random, InOrder

    std::string group;                        // Switch, State
    std::map<std::string, std::string> when;  // what is played for which value of the group
    std::string otherwise;
};

struct Action {
    enum What { Play, Stop, Mute, Unmute };

    What what = Play;
    std::string target;  // a sound, a choice or a bus
    float after = 0;     // in seconds
    float fade = 0;      // Stop: in milliseconds
};

struct BankDescription {
    std::map<std::string, float> parameters;  // with their defaults
    std::map<std::string, Sound> sounds;
    std::map<std::string, Choice> choices;
    std::map<std::string, std::vector<Action>> events;
};

// Reads a "bank.json". None after a mistake, which is then told.
std::optional<BankDescription> readDescription(const std::string& json, std::string& mistake);

}  // namespace soundengine
