#include "engine/sound/SoundFile.h"

#include <SDL.h>
#include <sndfile.h>

#include <algorithm>
#include <cmath>
#include <cstring>
#include <span>

#include "engine/sound/SoundOutput.h"

namespace engine {

namespace {

constexpr int decodedAtOnce = 1024;

// What the library reads in place of a file on the disk.
struct Content {
    const std::string& bytes;
    sf_count_t place = 0;
};

Content& contentOf(void* user) {
    return *static_cast<Content*>(user);
}

sf_count_t sizeOf(void* user) {
    return static_cast<sf_count_t>(contentOf(user).bytes.size());
}

sf_count_t seekContent(sf_count_t offset, int origin, void* user) {
    Content& content = contentOf(user);
    if (origin == SEEK_CUR) offset += content.place;
    if (origin == SEEK_END) offset += sizeOf(user);
    return content.place = std::clamp<sf_count_t>(offset, 0, sizeOf(user));
}

sf_count_t readContent(void* target, sf_count_t count, void* user) {
    Content& content = contentOf(user);
    count = std::min(count, sizeOf(user) - content.place);
    std::memcpy(target, content.bytes.data() + content.place, static_cast<size_t>(count));
    content.place += count;
    return count;
}

sf_count_t tellPlace(void* user) {
    return contentOf(user).place;
}

// A damaged head may claim anything, which the converter takes for true.
bool isLikely(const SF_INFO& info) {
    return info.samplerate >= 1000 && info.samplerate <= 384000 && info.channels <= 8;
}

}  // namespace

// Without a converter there is no sound that can be played.
struct SoundReader::Decoder {
    explicit Decoder(std::shared_ptr<const SoundFile> soundFile) : file(std::move(soundFile)) {
        SF_VIRTUAL_IO access{sizeOf, seekContent, readContent, nullptr, tellPlace};
        sound = sf_open_virtual(&access, SFM_READ, &info, &content);
        if (!sound || !isLikely(info)) return;
        values.resize(static_cast<size_t>(decodedAtOnce * info.channels));
        converter = SDL_NewAudioStream(AUDIO_F32SYS, static_cast<Uint8>(info.channels), info.samplerate,
                                       AUDIO_F32SYS, 2, SoundOutput::framesPerSecond);
    }
    ~Decoder() {
        if (sound) sf_close(sound);
        SDL_FreeAudioStream(converter);
    }

    void convert(sf_count_t count) {
        constexpr float fullScale = 32768;
        const std::span<float> decoded(values.data(), static_cast<size_t>(count * info.channels));
        for (float& value : decoded) value *= fullScale;
        SDL_AudioStreamPut(converter, decoded.data(), static_cast<int>(decoded.size_bytes()));
        framesDue += static_cast<double>(count) * SoundOutput::framesPerSecond / info.samplerate;
    }

    size_t countConverted() const {
        return static_cast<size_t>(SDL_AudioStreamAvailable(converter)) / sizeof(SoundFrame);
    }

    // A converter that changes the rate keeps some frames back until others follow. Silence does.
    void end() {
        hasEnded = true;
        std::fill(values.begin(), values.end(), 0.0f);
        const double due = framesDue;
        while (static_cast<double>(countConverted()) < due) convert(decodedAtOnce);
        framesDue = due;
    }

    const std::shared_ptr<const SoundFile> file;
    Content content{file->getContent()};
    SF_INFO info{};
    SNDFILE* sound = nullptr;
    SDL_AudioStream* converter = nullptr;
    std::vector<float> values;  // as they were decoded last
    double framesDue = 0;       // of what was decoded so far, less what was read
    bool hasEnded = false;
};

std::shared_ptr<const SoundFile> SoundFile::open(std::string content) {
    auto file = std::make_shared<const SoundFile>(std::move(content));
    return SoundReader(file, 1).canPlay() ? file : nullptr;
}

SoundReader::SoundReader(const std::shared_ptr<const SoundFile>& file, int turns)
    : decoder_(std::make_unique<Decoder>(file)), turnsLeft_(turns) {}
SoundReader::SoundReader(SoundReader&&) noexcept = default;
SoundReader& SoundReader::operator=(SoundReader&&) noexcept = default;
SoundReader::~SoundReader() = default;

bool SoundReader::canPlay() const {
    return decoder_->converter;
}

bool SoundReader::read(SoundFrame& frame) {
    while (next_ == frames_.size()) {
        if (!canPlay() || decoder_->hasEnded) return false;
        decodeMore();
    }
    frame = frames_[next_++];
    return true;
}

// Turns follow each other without a seam, since the converter hears of no end before the last one.
void SoundReader::decodeMore() {
    Decoder& decoder = *decoder_;
    const auto decode = [&decoder] {
        return sf_readf_float(decoder.sound, decoder.values.data(), decodedAtOnce);
    };
    sf_count_t count = decode();
    if (count == 0 && turnsLeft_ != 1) {
        turnsLeft_ = std::max(turnsLeft_ - 1, 0);
        sf_seek(decoder.sound, 0, SEEK_SET);
        count = decode();
    }
    decoder.convert(count);
    if (count == 0) decoder.end();

    frames_.resize(std::min(decoder.countConverted(), static_cast<size_t>(std::lround(decoder.framesDue))));
    SDL_AudioStreamGet(decoder.converter, frames_.data(),
                       static_cast<int>(frames_.size() * sizeof(SoundFrame)));
    decoder.framesDue -= static_cast<double>(frames_.size());
    next_ = 0;
}

}  // namespace engine
