/*
 * Turns the text that describes a sound into voices and notes. The constructor cuts off remarks
 * and hands each line to readLine, which sets a value of the score or of a voice, or leaves "play"
 * to readNotes. The order of lines matters: settings such as "tone" go to the voice named last,
 * and a voice must be named before it plays.
 */
#include "Score.h"

#include <algorithm>
#include <cmath>
#include <sstream>

#include "../TextLines.h"

namespace {

// Returns the pitch of a note such as "A4", "C#5" or "Eb3", in Hz.
double pitchOf(const std::string& note) {
    // A letter's position is its distance from C in semitones, with spaces for the notes between:
    // D is at 2, E at 4, F at 5.
    static const std::string names = "C D EF G A B";
    const size_t step = names.find(note[0]);
    size_t at = 1;
    int semitones = static_cast<int>(step);
    if (note[at] == '#')
        ++semitones, ++at;
    else if (note[at] == 'b')
        --semitones, ++at;
    if (step == names.npos || note[0] == ' ' || at + 1 != note.size() || !std::isdigit(note[at]))
        throw Mistake{"not a note: " + note};
    // "Eb3" has 4 - 1 = 3 semitones, so the exponent is (3 - 9) / 12 + (3 - 4) = -1.5, which gives
    // about 155.6 Hz.
    return 440 * std::pow(2, (semitones - 9) / 12.0 + (note[at] - '4'));
}

constexpr double longestSound = 600, longestFade = 60;  // the most seconds that a text may ask for

double number(std::istream& words, double lowest, double highest) {
    std::string word;
    if (!(words >> word)) throw Mistake{"a number is missing"};
    std::istringstream digits(word);
    double value;
    char rest;
    // Nothing may follow the value, so "5x" is refused and not read as 5.
    if (!(digits >> value) || digits >> rest) throw Mistake{"not a number: " + word};
    if (value >= lowest && value <= highest) return value;
    std::ostringstream mistake;
    mistake << word << " is not from " << lowest << " to " << highest;
    throw Mistake{mistake.str()};
}

// Reads what follows "play": VOICE START STEP VOLUME NOTES... The note "-" is a rest, and "C4+E4" are two
// notes that sound together.
void readNotes(std::istream& words, Score& score) {
    std::string name;
    words >> name;
    const auto voice = std::find_if(score.voices.begin(), score.voices.end(),
                                    [&](const Voice& voice) { return voice.name == name; });
    if (voice == score.voices.end()) throw Mistake{"there is no voice " + name};
    double start = number(words, 0, longestSound);
    const double step = number(words, 0, longestSound), volume = number(words, 0, 1);
    // A rest takes a step too: from 0 with step 0.5, "C4 - C4+E4" puts the first C4 at 0 and the
    // pair at 1.
    for (std::string together; words >> together; start += step) {
        // Only the first start was checked by `number`; the steps can lead beyond the limit.
        if (start > longestSound) throw Mistake{"too late: " + together};
        if (together == "-") continue;
        std::istringstream notes(together);
        for (std::string note; std::getline(notes, note, '+');) {
            // Notes keep the voice's position and no pointer, because the vector may move its
            // voices when it grows.
            score.notes.push_back(
                {static_cast<size_t>(voice - score.voices.begin()), start, pitchOf(note), volume});
        }
    }
}

void readLine(const std::string& what, std::istream& words, Score& score) {
    if (what == "play") return readNotes(words, score);
    if (what == "length" || what == "loop") {
        score.length = number(words, 0.01, longestSound);
        score.loop = what == "loop";
    } else if (what == "room") {
        score.room = number(words, 0, 1);
    } else if (what == "peak") {
        score.peak = number(words, 0, 1);
    } else if (what == "voice") {
        std::string name;
        words >> name;
        if (std::ranges::find(score.voices, name, &Voice::name) != score.voices.end())
            throw Mistake{"another voice is called " + name};
        score.voices.emplace_back().name = name;
    } else if (score.voices.empty()) {
        throw Mistake{"before the first voice: " + what};
    } else if (Voice& voice = score.voices.back(); what == "tone") {
        const double ratio = number(words, 0.1, 20), level = number(words, 0, 1);
        voice.parts.push_back({ratio, level, number(words, 0, longestFade), 0});
    } else if (what == "noise") {
        // The text names the brightness first, but Part stores it last. The ratio 0 marks a noise,
        // which is why tones start at 0.1.
        const double brightness = number(words, 1, 22050), level = number(words, 0, 1);
        voice.parts.push_back({0, level, number(words, 0, longestFade), brightness});
    } else if (what == "attack") {
        voice.attack = number(words, 0, longestFade);
    } else if (what == "slide") {
        voice.slide = number(words, -48, 48);
        voice.slideTime = number(words, 0, longestFade);
    } else if (what == "side") {
        voice.side = number(words, -1, 1);
    } else {
        throw Mistake{"unknown: " + what};
    }
    if (std::string more; words >> more) throw Mistake{"too much: " + more};
}

}  // namespace

Score::Score(const std::string& file) {
    readLines(file, [this](const std::string& line) {
        // A remark needs a space before its "#", or else "C#5" would be cut.
        std::istringstream words(line.substr(0, line.find(" #")));
        std::string what;
        if (words >> what && what[0] != '#') readLine(what, words, *this);
    });
    if (notes.empty()) throw Mistake{file + " has no notes"};
    // A voice may get its tones after its "play" line, so this is checked at the end.
    for (const Note& note : notes)
        if (const Voice& voice = voices[note.voice]; voice.parts.empty())
            throw Mistake{file + ": voice " + voice.name + " has neither tone nor noise"};
}
