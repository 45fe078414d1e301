// Plays the sounds of scene files through the sound service `ZubWise`.

#include "audio/ZubWise.h"
#include "engine/base/EngineConfig.h"
#include "engine/files/FileUtils.h"
#include "engine/services/Log.h"
#include "engine/sound/AudioEngine.h"
#include "engine_ext/ZubAudio.h"
#include "ui/core/QjCoreAudio.h"

using namespace engine;

namespace {

// Passes the sound requests of scene files on to `ZubWise`. Each request fetches the service
// through `service()`, which first copies the player's switches to it, and a sound that cannot be
// played leads to a log line instead of an error for the scene.
class SceneSounds : public zubprotocol::ZubAudioImpl {
public:
    void playAudio(const std::string& name) override {
        if (!service()->postEvent(name, true, nullptr).found)
            log("There is no sound %s for a scene", name.c_str());
    }
    void playAudio(const std::string& event, const std::string& bank) override {
        logErrors(service()->postEventByBnk(bank, event, nullptr));
    }
    void playAudio(const std::string& event, const std::string& bank, bool force,
                   const std::vector<zubprotocol::AudioParam>& params) override {
        // Only the key and value of each parameter go on to the service, in the same order.
        std::vector<ZWLumoraParam> values;
        for (const zubprotocol::AudioParam& param : params) values.push_back({param.key, param.value});
        logErrors(service()->postEventByBnk(bank, event, values, force));
    }

private:
    // Returns the service that plays the sounds of scenes, switched as the player wants it.
    static ZubWise* service() {
        // Brings the switches up to date before every sound, so a change since the last one counts
        // at once.
        switchSceneSounds();
        return ZubWise::getInstance();
    }

    static void logErrors(const ZWReturn& posted) {
        if (!posted.messages.errors.empty()) log("A scene's sound: %s", posted.messages.errors.c_str());
    }
};

}  // namespace

std::string getFileNameToOgg(const std::string& file) {
    if (!EngineConfig::isAndroidMp3ReplaceOgg()) return file;
    // Swaps the extension: "a/hit.mp3" becomes "a/hit.ogg". In a name without any dot, `rfind`
    // returns npos, so `substr` keeps the whole name and ".ogg" is appended.
    const std::string twin = file.substr(0, file.rfind('.')) + ".ogg";
    return FileUtils::getInstance()->fileExists(twin) ? twin : file;
}

void installSounds() {
    AudioEngine::setFileNameHook(getFileNameToOgg);
    zubprotocol::ZubAudio::getInstance()->setAudioImpl(std::make_shared<SceneSounds>());
    ZubWise::getInstance()->retainBank("Scenes", [] {});  // loads in the background
}

void switchSceneSounds() {
    ZubWise& service = *ZubWise::getInstance();
    const bool effects = QjCoreAudio::instance()->isEffectsOn();
    // With effects off this is false even if the player's music switch is on.
    const bool music = effects && QjCoreAudio::instance()->isMusicOn();
    // The setters are called only on a change, since this runs before each scene sound.
    if (service.isSFXEnable() != effects) service.setSFXEnable(effects);
    if (service.isBGMEnable() != music) service.setBGMEnable(music);
}
