#pragma once
// What a sound's text says: voices, and the notes that they play.

#include <string>
#include <vector>

// One of the tones that sound together in a voice, or its noise.
struct Part {
    double ratio;  // to the note's pitch; 0 for noise
    double level;
    double fade;        // seconds until it is a thousandth as loud
    double brightness;  // of noise: the highest pitch that passes, in Hz
};

struct Voice {
    std::string name;
    double attack = 0.002;  // seconds until it is fully there
    double slide = 0;       // semitones above the note at its beginning; negative for below
    double slideTime = 0.05;
    double side = 0;  // -1 left, 1 right
    std::vector<Part> parts;
};

struct Note {
    size_t voice;
    double start;  // seconds
    double pitch;  // Hz
    double volume;
};

struct Score {
    explicit Score(const std::string& file);

    std::vector<Voice> voices;
    std::vector<Note> notes;
    double length = 0;  // seconds; 0: until all has faded
    bool loop = false;  // what still sounds at the end goes on at the beginning
    double room = 0;    // how much of it comes back from the walls
    double peak = 0.7;  // of the loudest moment
};
