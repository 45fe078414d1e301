#include "Performance.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <random>

namespace {

using Channel = std::vector<float>;

// Returns the factor that brings a sound down to a thousandth in `seconds` when it is applied at each sample.
double fadeFactor(double seconds) {
    return std::pow(0.001, 1 / (std::max(seconds, 0.001) * samplesPerSecond));
}

double longestFade(const Voice& voice) {
    double longest = 0;
    for (const Part& part : voice.parts) longest = std::max(longest, part.fade);
    return longest + voice.attack;
}

// Adds a note of a voice to both channels. In a loop, a note that lasts beyond the end goes on at the
// beginning.
void playNote(const Note& note, const Voice& voice, bool loop, Channel& left, Channel& right,
              std::minstd_rand& random) {
    const auto begin = static_cast<size_t>(note.start * samplesPerSecond);
    const auto count = static_cast<size_t>(longestFade(voice) * samplesPerSecond);
    const double leftLevel = note.volume * std::min(1.0, 1 - voice.side);
    const double rightLevel = note.volume * std::min(1.0, 1 + voice.side);
    const double attack = std::max(1.0, voice.attack * samplesPerSecond);
    const double slideFade = fadeFactor(voice.slideTime * 3);
    std::uniform_real_distribution<double> noise(-1, 1);

    for (const Part& part : voice.parts) {
        const double fade = fadeFactor(part.fade), step = note.pitch * part.ratio / samplesPerSecond;
        const double smoothing = 1 - std::exp(-2 * std::numbers::pi * part.brightness / samplesPerSecond);
        double level = part.level, phase = 0, smooth = 0, smoother = 0, slide = voice.slide;
        for (size_t i = 0; i < count; ++i) {
            size_t at = begin + i;
            if (at >= left.size()) {
                if (!loop) break;
                at %= left.size();
            }
            double value;
            if (part.ratio > 0) {
                value = std::sin(2 * std::numbers::pi * phase);
                phase += slide == 0 ? step : step * std::exp2(slide / 12);
                phase -= std::floor(phase);
                slide = std::abs(slide) < 0.001 ? 0 : slide * slideFade;
            } else {
                // Noise that is smoothed only once still hisses far above its brightness.
                smooth += (noise(random) - smooth) * smoothing;
                smoother += (smooth - smoother) * smoothing;
                value = smoother;
            }
            value *= level * std::min(1.0, i / attack);
            level *= fade;
            left[at] += static_cast<float>(value * leftLevel);
            right[at] += static_cast<float>(value * rightLevel);
        }
    }
}

// Adds the sound of a small room: four repeating echoes of different lengths, then two short ones that blur
// them. `spread` is the number of samples by which the echoes are lengthened: it differs between left and
// right, so that they do not sound the same.
void addRoom(Channel& channel, double amount, int spread, bool loop) {
    const Channel dry = channel;
    Channel wet(dry.size());
    // A loop is played twice, and only the second round is kept: it begins with the echoes from the end of
    // the first round.
    const size_t rounds = loop ? 2 : 1;
    for (const int length : {1557, 1617, 1491, 1422}) {
        Channel line(static_cast<size_t>(length + spread));
        float soft = 0;
        for (size_t i = 0; i < rounds * dry.size(); ++i) {
            float& echo = line[i % line.size()];
            soft += (echo - soft) * 0.6f;
            if (i / dry.size() == rounds - 1) wet[i % dry.size()] += echo * 0.25f;
            echo = dry[i % dry.size()] + soft * 0.8f;
        }
    }
    for (const int length : {225, 556}) {
        Channel line(static_cast<size_t>(length + spread));
        for (size_t i = 0; i < wet.size(); ++i) {
            float& echo = line[i % line.size()];
            const float in = wet[i];
            wet[i] = echo - in * 0.5f;
            echo = in + echo * 0.5f;
        }
    }
    for (size_t i = 0; i < dry.size(); ++i) channel[i] += static_cast<float>(amount) * wet[i];
}

}  // namespace

std::vector<float> perform(const Score& score) {
    double length = score.length;
    if (length == 0) {
        for (const Note& note : score.notes)
            length = std::max(length, note.start + longestFade(score.voices[note.voice]));
        if (score.room > 0) length += 0.6;
    }
    Channel left(static_cast<size_t>(length * samplesPerSecond) + 1), right(left.size());
    std::minstd_rand random;  // always has the same seed, so that every build has the same noise
    for (const Note& note : score.notes)
        playNote(note, score.voices[note.voice], score.loop, left, right, random);
    if (score.room > 0) {
        addRoom(left, score.room, 0, score.loop);
        addRoom(right, score.room, 23, score.loop);
    }

    float loudest = 0.0001f;
    for (const Channel* channel : {&left, &right})
        for (const float value : *channel) loudest = std::max(loudest, std::abs(value));
    const float factor = static_cast<float>(score.peak) / loudest;
    std::vector<float> samples;
    for (size_t i = 0; i < left.size(); ++i)
        samples.insert(samples.end(), {left[i] * factor, right[i] * factor});

    // Fades out the last hundredth of a second, because a sound that is cut off clicks. Loops have no end and
    // are not faded.
    const size_t end = std::min<size_t>(samples.size(), 2 * samplesPerSecond / 100);
    for (size_t i = 0; i < end && !score.loop; ++i)
        samples[samples.size() - 1 - i] *= static_cast<float>(i) / static_cast<float>(end);
    return samples;
}
