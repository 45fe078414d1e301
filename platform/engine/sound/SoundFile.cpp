#include "engine/sound/SoundFile.h"

#include <sndfile.h>

#include <algorithm>
#include <cmath>
#include <cstring>
#include <optional>

#include "engine/sound/Resampler.h"

namespace engine {

namespace {

constexpr int decodedAtOnce = 1024;

// The content of a sound file in memory, and how far libsndfile has read it.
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

// Returns whether the sample rate and the number of channels are plausible. The header of a damaged file may
// hold any number.
bool isLikely(const SF_INFO& info) {
    return info.samplerate >= 1000 && info.samplerate <= 384000 && info.channels >= 1 && info.channels <= 8;
}

// Converts a decoded value, for which 1 is full scale, to the scale of SoundFrame. Limits values to 2: good
// files go a little above 1, but damaged files may hold huge values, which would keep all other sounds turned
// down.
float fullScaleOf(float value) {
    return std::isnan(value) ? 0 : std::clamp(value, -2.0f, 2.0f) * 32768;
}

}  // namespace

struct SoundReader::Decoder {
    explicit Decoder(std::shared_ptr<const SoundFile> soundFile) : file(std::move(soundFile)) {
        SF_VIRTUAL_IO access{sizeOf, seekContent, readContent, nullptr, tellPlace};
        sound = sf_open_virtual(&access, SFM_READ, &info, &content);
        if (!sound || !isLikely(info)) return;
        values.resize(static_cast<size_t>(decodedAtOnce * info.channels));
        resampler.emplace(info.samplerate);
    }
    ~Decoder() {
        if (sound) sf_close(sound);
    }

    // Hands the next frames to the resampler and returns how many there were. A sound with one channel plays
    // on both sides. Of a sound with more than two channels, only the first two play.
    sf_count_t decode() {
        const sf_count_t count = sf_readf_float(sound, values.data(), decodedAtOnce);
        const int right = std::min(info.channels - 1, 1);
        for (const float* frame = values.data(); frame < values.data() + count * info.channels;
             frame += info.channels) {
            resampler->put({fullScaleOf(frame[0]), fullScaleOf(frame[right])});
        }
        return count;
    }

    const std::shared_ptr<const SoundFile> file;
    Content content{file->getContent()};
    SF_INFO info{};
    SNDFILE* sound = nullptr;
    std::vector<float> values;           // the frames decoded last, with one value for each channel
    std::optional<Resampler> resampler;  // converts the sample rate; empty if the sound cannot be played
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
    return decoder_->resampler.has_value();
}

bool SoundReader::read(SoundFrame& frame) {
    while (next_ == frames_.size()) {
        if (!canPlay() || decoder_->hasEnded) return false;
        decodeMore();
    }
    frame = frames_[next_++];
    return true;
}

// Decodes the next frames. A repeated sound has no gaps, since the resampler is told of the end only after
// the last repetition.
void SoundReader::decodeMore() {
    Decoder& decoder = *decoder_;
    sf_count_t count = decoder.decode();
    if (count == 0 && turnsLeft_ != 1) {
        turnsLeft_ = std::max(turnsLeft_ - 1, 0);
        sf_seek(decoder.sound, 0, SEEK_SET);
        count = decoder.decode();
    }
    decoder.hasEnded = count == 0;
    if (decoder.hasEnded) decoder.resampler->end();
    decoder.resampler->take(frames_);
    next_ = 0;
}

}  // namespace engine
