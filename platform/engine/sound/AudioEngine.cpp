#include "engine/sound/AudioEngine.h"

#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <chrono>
#include <map>
#include <mutex>
#include <optional>
#include <span>
#include <utility>
#include <vector>

#include "engine/base/Handler.h"
#include "engine/files/FileUtils.h"
#include "engine/scene/Director.h"
#include "engine/services/Folders.h"
#include "engine/services/Log.h"
#include "engine/services/Worker.h"
#include "engine/sound/Playback.h"
#include "engine/sound/SoftSwitch.h"
#include "engine/sound/SoundFile.h"
#include "engine/sound/SoundOutput.h"
#include "engine/time/Scheduler.h"

namespace engine {
namespace {

// A file that `play` or `preload` has asked for.
struct Sound {
    bool isRead = false;
    std::shared_ptr<const SoundFile> file;  // null until the file is read; stays null if it cannot be played
    std::vector<std::function<void(bool)>> waiting;
};

// Whether the game is in the background. Not a member of Player, since making the Player opens the sound
// device.
std::atomic<bool> inBackground = false;

using Frames = std::chrono::duration<double, std::ratio<1, SoundOutput::framesPerSecond>>;

struct Channel {
    std::shared_ptr<Sound> sound;
    bool loop;
    float volume;
    size_t wait;  // frames of silence that are left before the sound begins
    bool paused = false;
    bool ended = false;
    std::optional<Playback> playback = {};  // plays the sound; empty until the sound begins
    SoftSwitch heard = {};

    void play(std::span<float> mix) {
        const bool isOn = !paused && !inBackground;
        if (ended || !sound->isRead || !(isOn || playback)) return;
        const size_t silent = std::min(wait, mix.size() / 2);
        wait -= silent;
        mix = mix.subspan(2 * silent);
        if (mix.empty()) return;
        heard.mix(mix, isOn, [this](std::span<float> stretch) {
            if (!playback && sound->file) playback.emplace(sound->file, loop ? 0 : 1);
            ended = !playback || !playback->play(stretch, {volume, volume});
        });
    }
};

float withinLimits(float volume) {
    return volume > 0 ? std::min(volume, 1.0f) : 0;
}

void answer(std::function<void(bool)> function, bool good) {
    if (!function) return;
    Director::getInstance()->getScheduler()->runOnMainThread(
        [function = std::move(function), good] { function(good); });
}

// Plays all sounds of AudioEngine. Never destroyed: the mixing thread and the reader run until the process
// ends.
class Player {
public:
    static Player& get() {
        static Player& only = *new Player;
        return only;
    }

    int play(const std::string& path, bool loop, float volume) {
        std::lock_guard guard(lock_);
        std::erase_if(channels_, [](const auto& entry) { return entry.second.ended; });
        if (channels_.size() == AudioEngine::channels) return -1;
        const auto sound = soundOf(path);
        if (sound->isRead && !sound->file) return -1;
        channels_.emplace(++lastId_, Channel{sound, loop, withinLimits(volume), framesToWait()});
        return lastId_;
    }

    void preload(const std::string& path, std::function<void(bool)> whenReady) {
        std::lock_guard guard(lock_);
        const auto sound = soundOf(path);
        if (sound->isRead) {
            answer(std::move(whenReady), sound->file != nullptr);
        } else {
            sound->waiting.push_back(std::move(whenReady));
        }
    }

    void uncache(const std::string& path) {
        std::lock_guard guard(lock_);
        sounds_.erase(path);
    }

    // Calls the function with the channel of this id. Does nothing when the id is unknown or its sound has
    // ended.
    template <class Function>
    void with(int id, Function function) {
        std::lock_guard guard(lock_);
        const auto found = channels_.find(id);
        if (found != channels_.end() && !found->second.ended) function(found->second);
    }

    void stop(int id) {
        std::lock_guard guard(lock_);
        auto channel = channels_.extract(id);
        if (!channel) return;
        channel.mapped().paused = true;
        stopped_.push_back(std::move(channel.mapped()));
    }

    Handler<std::string(const std::string&)> nameHook;

private:
    Player() {
        SoundOutput::open();
        SoundOutput::add([this](std::span<float> mix) {
            std::lock_guard guard(lock_);
            for (auto& [id, channel] : channels_) channel.play(mix);
            for (Channel& channel : stopped_) channel.play(mix);
            stopped_.clear();
            lastBegin_ -= Frames(mix.size() / 2);
        });
    }

    // Returns how many frames of silence a new sound begins with. Without this silence, sounds that are
    // started shortly after one another would all begin together, with the next stretch of the mix. A sound
    // that does not closely follow another one begins at once.
    size_t framesToWait() {
        constexpr std::chrono::milliseconds closely(100);
        const auto now = std::chrono::steady_clock::now();
        const Frames distance = now - std::exchange(lastAsked_, now);
        lastBegin_ = distance < closely ? std::max(lastBegin_ + distance, Frames(0)) : Frames(0);
        return static_cast<size_t>(lastBegin_.count());
    }

    std::shared_ptr<Sound> soundOf(const std::string& path) {
        std::shared_ptr<Sound>& sound = sounds_[path];
        if (!sound) {
            sound = std::make_shared<Sound>();
            reader_.enqueue([this, path, sound = sound] { read(path, *sound); });
        }
        return sound;
    }

    void read(const std::string& path, Sound& sound) {
        auto file = SoundFile::open(std::string(FileUtils::getInstance()->readBytes(path).view()));
        if (!file) log("%s is no sound that can be played", path.c_str());
        std::lock_guard guard(lock_);
        sound.file = std::move(file);
        sound.isRead = true;
        for (auto& function : sound.waiting) answer(std::move(function), sound.file != nullptr);
        sound.waiting.clear();
    }

    std::mutex lock_;
    std::map<int, Channel> channels_;  // the channels in use, by the ids of their sounds
    std::vector<Channel> stopped_;     // stopped sounds, which fade out in the next stretch of the mix
    std::map<std::string, std::shared_ptr<Sound>> sounds_;  // the sounds that were asked for, by full path
    int lastId_ = 0;
    std::chrono::steady_clock::time_point lastAsked_;  // when a sound was last started
    // When the newest sound begins, in frames from the beginning of the next stretch of the mix.
    Frames lastBegin_{0};
    Worker reader_;
};

// Returns the full path of a sound, or an empty text when there is no file that can be read.
std::string pathOf(const std::string& file) {
    const auto& hook = Player::get().nameHook;
    const std::string path = FileUtils::getInstance()->fullPath(hook ? hook(file) : file);
    const bool readable =
        FileUtils::getInstance()->fileExists(path) && access(folders::onDisk(path).c_str(), R_OK) == 0;
    return readable ? path : std::string();
}

}  // namespace

int AudioEngine::play(const std::string& file, bool loop, float volume) {
    const std::string path = pathOf(file);
    if (!path.empty()) return Player::get().play(path, loop, volume);
    log("There is no sound %s", file.c_str());
    return -1;
}

void AudioEngine::stop(int id) {
    Player::get().stop(id);
}

void AudioEngine::pause(int id) {
    Player::get().with(id, [](Channel& channel) { channel.paused = true; });
}

void AudioEngine::resume(int id) {
    Player::get().with(id, [](Channel& channel) { channel.paused = false; });
}

void AudioEngine::setVolume(int id, float volume) {
    Player::get().with(id, [&](Channel& channel) { channel.volume = withinLimits(volume); });
}

float AudioEngine::getVolume(int id) {
    float volume = 0;
    Player::get().with(id, [&](const Channel& channel) { volume = channel.volume; });
    return volume;
}

AudioEngine::State AudioEngine::getState(int id) {
    State state = State::None;
    Player::get().with(id, [&](const Channel& channel) {
        state = channel.paused || inBackground ? State::Paused : State::Playing;
    });
    return state;
}

void AudioEngine::preload(const std::string& file, std::function<void(bool)> whenReady) {
    const std::string path = pathOf(file);
    if (!path.empty()) return Player::get().preload(path, std::move(whenReady));
    log("There is no sound %s", file.c_str());
    answer(std::move(whenReady), false);
}

void AudioEngine::uncache(const std::string& file) {
    Player::get().uncache(pathOf(file));
}

void AudioEngine::setFileNameHook(std::function<std::string(const std::string&)> hook) {
    Player::get().nameHook = std::move(hook);
}

void AudioEngine::enterBackground() {
    inBackground = true;
}

void AudioEngine::enterForeground() {
    inBackground = false;
}

}  // namespace engine
