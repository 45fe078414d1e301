/*
 * Holds the one object through which the game starts, feeds and stops the sound engine. `paths_`
 * remembers the folders already passed on. It is lost with the object when the engine stops, so
 * folders must be added again after that.
 */
#include "audio/QmtWwise.h"

#include <algorithm>
#include <memory>

#include "engine/services/Log.h"
#include "soundengine/SoundEngine.h"

static std::unique_ptr<QmtWwise> wwise;

QmtWwise* QmtWwise::GetInstance() {
    if (!wwise) wwise.reset(new QmtWwise);
    return wwise.get();
}

bool QmtWwise::Initialize(const std::string& basePath) {
    SoundEngine* const engine = SoundEngine::getInstance();
    if (engine->start() != SoundEngine::Done) {
        engine::log("The sound engine does not start");
        // This deletes the object itself, so nothing after it may touch a member.
        TerminateWwise();
        return false;
    }
    // Sounds without a node are posted on this object, and it is the listener for those of nodes.
    engine->registerObject(listener, "Listener (Default)");
    AddSearchPath(basePath);
    uint32_t bankId = 0;
    if (engine->loadBank("Init.bnk", bankId) == SoundEngine::Done) return true;
    engine::log("The sound engine has no bank Init.bnk in \"%s\"", basePath.c_str());
    // The engine keeps running here, unlike after a failed start.
    return false;
}

void QmtWwise::TerminateWwise() {
    SoundEngine::getInstance()->stop();
    wwise.reset();
}

void QmtWwise::UpdateWwise() {
    SoundEngine::getInstance()->render();
}

bool QmtWwise::AddSearchPath(const std::string& path) {
    if (std::find(paths_.begin(), paths_.end(), path) != paths_.end()) return false;
    SoundEngine::getInstance()->addBasePath(path);
    paths_.push_back(path);
    return true;
}

uint32_t QmtWwise::GetDefaultAudioDeviceSharesetId() {
    return SoundEngine::idOf("System");
}
