// Makes a sound file from the text that describes the sound: makesound SOURCE FILE.wav

#include <cmath>
#include <cstdint>
#include <cstdio>
#include <fstream>

#include "../TextLines.h"
#include "Performance.h"

static void save(const std::vector<float>& samples, const std::string& file) {
    const auto bytes = static_cast<uint32_t>(samples.size() * sizeof(int16_t));
    std::ofstream out(file, std::ios::binary);
    const auto put = [&out](auto value) { out.write(reinterpret_cast<const char*>(&value), sizeof value); };
    out << "RIFF";
    put(uint32_t(36 + bytes));
    out << "WAVEfmt ";
    put(uint32_t(16));
    put(uint16_t(1));  // the format: whole numbers, not compressed
    put(uint16_t(2));  // number of channels
    put(uint32_t(samplesPerSecond));
    put(uint32_t(samplesPerSecond * 4));
    put(uint16_t(4));
    put(uint16_t(16));  // bits of a sample
    out << "data";
    put(bytes);
    for (const float sample : samples) put(static_cast<int16_t>(std::lround(sample * 32767)));
    if (!out.flush()) throw Mistake{file + " cannot be written"};
}

int main(int count, char** arguments) {
    if (count != 3) {
        fputs("usage: makesound SOURCE FILE.wav\n", stderr);
        return 2;
    }
    try {
        save(perform(Score(arguments[1])), arguments[2]);
    } catch (const Mistake& mistake) {
        fprintf(stderr, "%s\n", mistake.what());
        return 1;
    }
}
