// Brings the sounds of scene files and of the engine to the sound service.

#include "engine/base/EngineConfig.h"
#include "engine/files/FileUtils.h"
#include "engine/services/Log.h"
#include "engine/sound/AudioEngine.h"
#include "engine_ext/ZubAudio.h"
#include "ui/core/QjCoreAudio.h"

using namespace engine;

namespace {

// Scenes name a sound without its extension. An event is the sound of its name, whatever bank it asks for.
class SceneSounds : public zubprotocol::ZubAudioImpl {
public:
    void playAudio(const std::string& name) override {
        for (const char* extension : {".mp3", ".ogg", ".wav"}) {
            const std::string file = name + extension;
            if (FileUtils::getInstance()->fileExists(file)) return QjCoreAudio::instance()->playEffect(file);
        }
        log("There is no sound %s for a scene", name.c_str());
    }
    void playAudio(const std::string& event, const std::string& /*bank*/) override { playAudio(event); }
    void playAudio(const std::string& event, const std::string& /*bank*/, bool /*flag*/,
                   const std::vector<zubprotocol::AudioParam>& /*params*/) override {
        playAudio(event);
    }
};

}  // namespace

std::string getFileNameToOgg(const std::string& file) {
    if (!EngineConfig::isAndroidMp3ReplaceOgg()) return file;
    const std::string twin = file.substr(0, file.rfind('.')) + ".ogg";
    return FileUtils::getInstance()->fileExists(twin) ? twin : file;
}

void installSounds() {
    AudioEngine::setFileNameHook(getFileNameToOgg);
    zubprotocol::ZubAudio::getInstance()->setAudioImpl(std::make_shared<SceneSounds>());
}
