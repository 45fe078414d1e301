#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/sound/SoundFrame.h"

namespace engine {

// A sound file in memory, as it is on the disk. It is decoded while it plays, a little at a time.
class SoundFile {
public:
    // Makes a SoundFile from the content of a wav, ogg, mp3 or similar file. Returns null if it cannot be
    // played.
    static std::shared_ptr<const SoundFile> open(std::string content);

    explicit SoundFile(std::string content) : content_(std::move(content)) {}
    const std::string& getContent() const { return content_; }

private:
    const std::string content_;
};

// Decodes a sound into the form of the output: 44,100 frames a second, left and right.
class SoundReader {
public:
    // Reads the sound `turns` times in a row; 0 means without end.
    SoundReader(const std::shared_ptr<const SoundFile>& file, int turns);
    SoundReader(SoundReader&&) noexcept;
    SoundReader& operator=(SoundReader&&) noexcept;
    ~SoundReader();

    bool canPlay() const;

    // Puts the next frame into `frame`. Returns false when the sound has ended.
    bool read(SoundFrame& frame);

private:
    struct Decoder;

    void decodeMore();

    std::unique_ptr<Decoder> decoder_;
    int turnsLeft_;  // how many more times the sound plays, the present one included; 0: without end
    std::vector<SoundFrame> frames_;
    size_t next_ = 0;
};

}  // namespace engine
