#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/sound/SoundFile.h"

namespace soundengine {

// Changes the volume or the pitch of a sound, depending on the value of a parameter.
struct Curve {
    std::string parameter;
    bool changesPitch = false;
    // Each point has a value of the parameter, and the change at that value. The values ascend.
    std::vector<std::pair<float, float>> points;

    // Returns how much is added to the volume, in dB, or to the pitch, in semitones. Between two points the
    // curve is a straight line; beyond the ends it is flat.
    float at(float value) const;
};

struct Sound {
    std::string file;
    std::string bus;   // "BGM" for music, "SFX" for all else: the player's switches mute only these
    float volume = 0;  // volume in dB; 0 changes nothing
    float pitch = 0;   // pitch in semitones; 0 changes nothing
    int loops = 1;     // how many times the sound is played; 0: until it is stopped
    // Distance from the screen's centre at which the sound is silent; 0: equally loud everywhere.
    float range = 0;
    std::vector<Curve> curves;
    std::shared_ptr<const engine::SoundFile> content;  // null until the bank is loaded
};

// Picks one of several sounds or further choices.
struct Choice {
    enum By { Random, InOrder, Switch, State };

    By by = Random;
    std::vector<std::string> members;  // for Random and InOrder: the sounds or choices to pick from

    std::string group;  // for Switch and State: the group whose value decides what is played
    std::map<std::string, std::string> when;  // for Switch and State: what to play for each value
    std::string otherwise;
};

struct Action {
    enum What { Play, Stop, Mute, Unmute };

    What what = Play;
    std::string target;  // a sound or choice to play, a sound to stop, or a bus to mute or unmute
    float after = 0;     // seconds between the event and the action
    float fade = 0;      // for Stop: milliseconds in which the sound fades out
};

// What the file "bank.json" of a sound bank describes: its events, sounds, choices and parameters.
struct BankDescription {
    std::map<std::string, float> parameters;  // default values by name
    std::map<std::string, Sound> sounds;
    std::map<std::string, Choice> choices;
    std::map<std::string, std::vector<Action>> events;
};

// Reads the text of a "bank.json". If it has a mistake, returns nothing and tells the mistake in `mistake`.
std::optional<BankDescription> readDescription(const std::string& json, std::string& mistake);

}  // namespace soundengine
