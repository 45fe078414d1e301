#include "Score.h"

#include <algorithm>
#include <cmath>
#include <sstream>

#include "../TextFile.h"

namespace {

// "A4", "C#5", "Eb3"
double pitchOf(const std::string& note) {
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
    return 440 * std::pow(2, (semitones - 9) / 12.0 + (note[at] - '4'));
}

double number(std::istream& words) {
    double value;
    if (!(words >> value)) throw Mistake{"a number is missing"};
    return value;
}

// "play VOICE START STEP VOLUME NOTES...": "-" is a rest, "C4+E4" sound together.
void readNotes(std::istream& words, Score& score) {
    std::string name;
    words >> name;
    const auto voice = std::find_if(score.voices.begin(), score.voices.end(),
                                    [&](const Voice& voice) { return voice.name == name; });
    if (voice == score.voices.end()) throw Mistake{"there is no voice " + name};
    double start = number(words);
    const double step = number(words), volume = number(words);
    if (start < 0 || step < 0) throw Mistake{"a time below 0"};
    for (std::string together; words >> together; start += step) {
        if (together == "-") continue;
        std::istringstream notes(together);
        for (std::string note; std::getline(notes, note, '+');) {
            score.notes.push_back(
                {static_cast<size_t>(voice - score.voices.begin()), start, pitchOf(note), volume});
        }
    }
}

void readLine(const std::string& what, std::istream& words, Score& score) {
    if (what == "play") return readNotes(words, score);
    if (what == "length" || what == "loop") {
        score.length = number(words);
        score.loop = what == "loop";
    } else if (what == "room") {
        score.room = number(words);
    } else if (what == "peak") {
        score.peak = number(words);
    } else if (what == "voice") {
        score.voices.emplace_back();
        words >> score.voices.back().name;
    } else if (score.voices.empty()) {
        throw Mistake{"before the first voice: " + what};
    } else if (Voice& voice = score.voices.back(); what == "tone") {
        const double ratio = number(words), level = number(words);
        voice.parts.push_back({ratio, level, number(words), 0});
    } else if (what == "noise") {
        const double brightness = number(words), level = number(words);
        voice.parts.push_back({0, level, number(words), brightness});
    } else if (what == "attack") {
        voice.attack = number(words);
    } else if (what == "slide") {
        voice.slide = number(words);
        voice.slideTime = number(words);
    } else if (what == "side") {
        voice.side = number(words);
    } else {
        throw Mistake{"unknown: " + what};
    }
}

}  // namespace

Score::Score(const std::string& file) {
    const auto text = readText(file);
    if (!text) throw Mistake{"cannot be read"};
    std::istringstream lines(*text);
    int count = 0;
    for (std::string line; std::getline(lines, line);) {
        ++count;
        std::istringstream words(line);
        std::string what;
        if (!(words >> what) || what[0] == '#') continue;
        try {
            readLine(what, words, *this);
        } catch (const Mistake& mistake) {
            throw Mistake{"line " + std::to_string(count) + ": " + mistake.text};
        }
    }
    if (notes.empty()) throw Mistake{"no notes"};
}
