#pragma once

#include <string>
#include <vector>

// One of the tones that sound together in a voice, or a noise.
struct Part {
    double ratio;  // the tone's pitch as a multiple of the note's pitch; 0 for noise
    double level;
    double fade;        // seconds until the tone or noise has faded to a thousandth of its first volume
    double brightness;  // the highest pitch that a noise keeps, in Hz
};

struct Voice {
    std::string name;
    double attack = 0.002;    // seconds until a note has its full volume
    double slide = 0;         // semitones by which a note begins too high; negative: too low
    double slideTime = 0.05;  // seconds until a tenth of the slide is left
    double side = 0;  // where the sound is heard: -1 only on the left, 0 in the middle, 1 only on the right
    std::vector<Part> parts;
};

struct Note {
    size_t voice;
    double start;  // seconds from the beginning of the sound
    double pitch;  // Hz
    double volume;
};

// A sound as its text describes it: voices, and the notes that they play.
struct Score {
    explicit Score(const std::string& file);

    std::vector<Voice> voices;
    std::vector<Note> notes;
    double length = 0;  // seconds; 0: until all notes have faded
    bool loop = false;  // whether notes that last beyond the end go on at the beginning
    double room = 0;    // how much echo is added, from 0 to 1
    double peak = 0.7;  // the volume of the loudest moment, up to 1
};
