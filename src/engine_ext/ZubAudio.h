#pragma once

#include <memory>
#include <string>
#include <vector>

namespace zubprotocol {

// A setting of a sound event. Only `key` and `value` are used; the other members are passed on unread.
struct AudioParam {
    std::string key;
    float value = 0;
    int low = 0, high = 0;
    std::string texts[3];
};

// The base class of the object that plays sounds. The base class itself is silent; the game installs a
// derived class.
class ZubAudioImpl {
public:
    virtual ~ZubAudioImpl() = default;
    virtual void playAudio(const std::string& /*name*/) {}
    virtual void playAudio(const std::string& /*event*/, const std::string& /*bank*/) {}
    virtual void playAudio(const std::string& /*event*/, const std::string& /*bank*/, bool /*flag*/,
                           const std::vector<AudioParam>& /*params*/) {}
};

// Lets scene files and their behaviour trees play sounds without knowing the game's sound code.
class ZubAudio {
public:
    static ZubAudio* getInstance();

    // Installs the object that plays sounds. With null there are no sounds.
    void setAudioImpl(std::shared_ptr<ZubAudioImpl> impl) { impl_ = std::move(impl); }

    template <class... Arguments>
    void playAudio(const Arguments&... arguments) {
        if (const std::shared_ptr<ZubAudioImpl> impl = impl_) impl->playAudio(arguments...);
    }

private:
    ZubAudio() = default;

    std::shared_ptr<ZubAudioImpl> impl_ = std::make_shared<ZubAudioImpl>();
};

}  // namespace zubprotocol
