#pragma once

#include "engine/sound/SoundFile.h"

// All frames of a sound file's content. None when it is no sound.
inline std::vector<engine::SoundFrame> soundFrames(const std::string& content, int turns = 1) {
    std::vector<engine::SoundFrame> frames;
    if (const auto file = engine::SoundFile::open(content)) {
        engine::SoundReader reader(file, turns);
        for (engine::SoundFrame frame; reader.read(frame);) frames.push_back(frame);
    }
    return frames;
}
