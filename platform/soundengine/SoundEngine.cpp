/*
 * Plays events by sharing one stage among three threads. The main thread collects changes as
 * functions in `waiting`, and `render` makes them on the stage under the lock, in the order of the
 * calls. The mixing thread takes its sound from the same stage, while the worker thread loads and
 * removes banks and runs callbacks. Objects are looked up and playing ids given out at once, but
 * what an object holds changes only in `render`, because mixing reads it. `start` must come first:
 * without a worker, changes are dropped and loads fail.
 */
#include "soundengine/SoundEngine.h"

#include <filesystem>
#include <mutex>
#include <vector>

#include "engine/services/Folders.h"
#include "engine/services/Worker.h"
#include "engine/sound/SoftSwitch.h"
#include "engine/sound/SoundOutput.h"
#include "soundengine/Bank.h"
#include "soundengine/Stage.h"

using soundengine::Bank;
using soundengine::Object;
using soundengine::Post;
using soundengine::Stage;

struct SoundEngine::State {
    // Guards `stage`, `worker` and `suspended`. The thread that mixes the sound needs this lock, too, so
    // never hold it for long.
    std::mutex lock;
    Stage stage;
    // Null while the engine is stopped. Only the main thread changes it.
    std::unique_ptr<engine::Worker> worker;
    bool suspended = false;
    engine::SoftSwitch all;

    // ---- Members that only the main thread uses.

    std::vector<std::function<void(Stage&)>> waiting;  // changes that the next `render` makes
    std::map<uint64_t, std::shared_ptr<Object>> objects;
    std::vector<std::string> basePaths;
    uint32_t lastPlayingId = firstPlayingId - 1;

    // Drops the change while the engine is stopped. `render` runs the changes with `lock` held, so
    // a change must not take the lock itself.
    void atRender(std::function<void(Stage&)> change) {
        if (worker) waiting.push_back(std::move(change));
    }

    std::shared_ptr<Object> find(uint64_t id) const {
        const auto found = objects.find(id);
        return found == objects.end() ? nullptr : found->second;
    }

    // Has the worker thread call the callbacks of the events that have ended. While the engine is suspended
    // or stopped, does nothing. The caller must hold `lock`.
    void notifyOfEnds() {
        // Ended posts stay in the stage here, and `wakeUp` finds them later. Taking them now would
        // lose their callbacks.
        if (suspended || !worker) return;
        for (const auto& post : stage.takeEnded()) {
            // The task shares ownership of the post, so `info` stays valid until the callback has
            // run, although the stage has let go of the post.
            if (post->callback) worker->enqueue([post] { post->callback(endOfEvent, post->info); });
        }
    }

    void mix(std::span<float> mix) {
        std::lock_guard guard(lock);
        all.mix(mix, !suspended, [this](std::span<float> stretch) { stage.mix(stretch); });
        notifyOfEnds();
    }

    // Returns the path of a bank's file. If no base path has the file, returns `file` itself.
    std::string findBank(const std::string& file) const {
        for (auto folder = basePaths.rbegin(); folder != basePaths.rend(); ++folder) {
            std::error_code error;
            // Needs no separator, because `addBasePath` ends each folder with a slash.
            const std::string path = *folder + file;
            if (std::filesystem::is_regular_file(engine::folders::onDisk(path), error)) return path;
        }
        return file;
    }

    // Loads a bank. Called on the main thread and on the worker thread.
    Result load(const std::string& path, uint32_t id) {
        std::unique_lock guard(lock);
        if (stage.hasBank(id)) return Done;
        // Reading the file can take a while, and mixing would have to wait for the lock.
        guard.unlock();
        auto bank = soundengine::loadBank(path, id);
        if (!bank) return Failed;
        guard.lock();
        // Looks again, because the other thread may have added the same bank while the lock was
        // free. The first one stays, which keeps the ids in the stage unique.
        if (!stage.hasBank(id)) stage.addBank(std::move(bank));
        return Done;
    }

    // Removes a bank. Called on the main thread and on the worker thread.
    Result unload(uint32_t id) {
        // Declared before the lock guard, so that the bank is freed after the lock is released.
        std::shared_ptr<const Bank> bank;
        std::lock_guard guard(lock);
        bank = stage.removeBank(id);
        notifyOfEnds();
        return bank ? Done : Failed;
    }
};

static uint32_t bankIdOf(const std::string& file) {
    // "music.bnk" and "music" give the same id, so a bank can be unloaded under either name.
    return SoundEngine::idOf(file.ends_with(".bnk") ? file.substr(0, file.size() - 4) : file);
}

SoundEngine* SoundEngine::getInstance() {
    // Never deleted, because the function that the constructor hands to the sound output keeps a
    // plain pointer to the state.
    static SoundEngine* const only = new SoundEngine;
    return only;
}

SoundEngine::SoundEngine() : state_(std::make_unique<State>()) {
    engine::SoundOutput::add([state = state_.get()](std::span<float> mix) { state->mix(mix); });
}

uint32_t SoundEngine::idOf(const std::string& name) {
    uint32_t hash = 2166136261;
    // This is the 32-bit FNV-1a hash. The cast keeps bytes from 128 up from turning negative where
    // `char` is signed, which would change the hash.
    for (const char c : name) hash = (hash ^ static_cast<unsigned char>(c)) * 16777619;
    // 0 is kept free, so a name that hashes to 0 gets 1.
    return hash ? hash : 1;
}

// ---- Starting and stopping

SoundEngine::Result SoundEngine::start() {
    if (isStarted()) return Done;
    if (!engine::SoundOutput::open()) return Failed;
    // Created before the lock is taken, so that mixing does not wait while the thread starts.
    auto worker = std::make_unique<engine::Worker>();
    std::lock_guard guard(state_->lock);
    state_->worker = std::move(worker);
    return Done;
}

// Stops the engine. Waits for the worker thread without holding the lock, because the worker may need the
// lock to add a bank.
void SoundEngine::stop() {
    std::unique_ptr<engine::Worker> worker;
    {
        std::lock_guard guard(state_->lock);
        worker = std::move(state_->worker);
    }
    worker.reset();
    // Outlives the lock guard below, so the old sounds and banks are freed without holding up the
    // mixing. The swap has to follow the end of the worker: a load that still ran would put its
    // bank into the new stage.
    Stage stage;
    {
        std::lock_guard guard(state_->lock);
        std::swap(stage, state_->stage);
        state_->suspended = false;
    }
    state_->waiting.clear();
    state_->objects.clear();
    state_->basePaths.clear();
}

bool SoundEngine::isStarted() const {
    // Reads without the lock, which is enough on the main thread, as no other thread changes
    // `worker`.
    return state_->worker != nullptr;
}

void SoundEngine::render() {
    std::lock_guard guard(state_->lock);
    // One lock spans all changes, so mixing sees either none or all of a frame's changes.
    for (const auto& change : state_->waiting) change(state_->stage);
    state_->waiting.clear();
    // An event that starts no sound has ended already; this reports it without waiting for the
    // next mix.
    state_->notifyOfEnds();
}

void SoundEngine::suspend() {
    std::lock_guard guard(state_->lock);
    state_->suspended = true;
}

void SoundEngine::wakeUp() {
    std::lock_guard guard(state_->lock);
    state_->suspended = false;
    // Reports the ends that were held back during the suspension.
    state_->notifyOfEnds();
}

// ---- Banks

void SoundEngine::addBasePath(const std::string& folder) {
    // "sound" becomes "assets/sound/", and "/data/sound/" stays as it is.
    const std::string path = folder.starts_with('/') ? folder : "assets/" + folder;
    state_->basePaths.push_back(path.ends_with('/') ? path : path + '/');
}

SoundEngine::Result SoundEngine::loadBank(const std::string& file, uint32_t& bankId) {
    // Set even if the load fails or the engine is stopped.
    bankId = bankIdOf(file);
    return isStarted() ? state_->load(state_->findBank(file), bankId) : Failed;
}

SoundEngine::Result SoundEngine::loadBank(const std::string& file, BankCallback callback, void* cookie) {
    if (!isStarted()) return Failed;
    // The path is found here and not in the task, because only the main thread may use
    // `basePaths`.
    state_->worker->enqueue([=, this, path = state_->findBank(file), id = bankIdOf(file)] {
        const Result result = state_->load(path, id);
        if (callback) callback(id, nullptr, result, cookie);
    });
    return Done;
}

SoundEngine::Result SoundEngine::unloadBank(const std::string& file) {
    // Needs no check for a stopped engine: its stage has no banks, so the result is Failed.
    return state_->unload(bankIdOf(file));
}

SoundEngine::Result SoundEngine::unloadBank(const std::string& file, BankCallback callback, void* cookie) {
    if (!isStarted()) return Failed;
    state_->worker->enqueue([=, this, id = bankIdOf(file)] {
        const Result result = state_->unload(id);
        if (callback) callback(id, nullptr, result, cookie);
    });
    return Done;
}

// ---- Objects

void SoundEngine::registerObject(uint64_t object, const std::string&) {
    // An object that is registered again keeps its position, switches and parameters.
    if (isStarted()) state_->objects.try_emplace(object, std::make_shared<Object>());
}

void SoundEngine::unregisterObject(uint64_t object) {
    // Posts share ownership of the object, so sounds that play keep its last settings. Registering
    // the same id again makes a new object, and later settings do not reach those older sounds.
    state_->objects.erase(object);
}

void SoundEngine::addListener(uint64_t, uint64_t) {}
void SoundEngine::removeListener(uint64_t, uint64_t) {}

void SoundEngine::setPosition(uint64_t object, engine::Vec3, engine::Vec3, engine::Vec3 position) {
    if (const auto found = state_->find(object))
        state_->atRender([=](Stage&) { found->position = position; });
}

void SoundEngine::setParameter(const std::string& name, float value, uint64_t object) {
    if (const auto found = state_->find(object)) {
        state_->atRender([=](Stage&) { found->parameters[name] = value; });
    }
}

void SoundEngine::setSwitch(const std::string& group, const std::string& value, uint64_t object) {
    if (group.empty() || value.empty()) return;
    if (const auto found = state_->find(object)) {
        // Takes its turn among the posted events: an event posted before this call still chooses
        // by the old value, even within the same frame.
        state_->atRender([=](Stage&) { found->switches[group] = value; });
    }
}

void SoundEngine::setState(const std::string& group, const std::string& value) {
    if (group.empty() || value.empty()) return;
    state_->atRender([=](Stage& stage) { stage.setState(group, value); });
}

// ---- Events

uint32_t SoundEngine::postEvent(uint32_t eventId, uint64_t object, uint32_t flags, EventCallback callback,
                                void* cookie) {
    // Also covers a stopped engine, since `stop` clears the objects and `registerObject` adds none
    // until the next start.
    const auto found = state_->find(object);
    if (!found) return 0;
    {
        // The worker may be adding or removing a bank right now. A bank can still vanish before
        // `render`; the event then ends there without a sound.
        std::lock_guard guard(state_->lock);
        if (!state_->stage.hasEvent(eventId)) return 0;
    }
    // The first id is 999 + 1 = 1000. `stop` does not reset the counter, so ids from before a
    // restart are not given out again.
    const uint32_t playingId = ++state_->lastPlayingId;
    // From here on, a callback that is set means that the end must be reported.
    if (!(flags & endOfEvent)) callback = nullptr;
    const auto post =
        std::make_shared<Post>(Post{{cookie, object, playingId, eventId}, std::move(callback), found});
    state_->atRender([post](Stage& stage) { stage.begin(post); });
    return playingId;
}

uint32_t SoundEngine::postEvent(const std::string& event, uint64_t object, uint32_t flags,
                                EventCallback callback, void* cookie) {
    return postEvent(idOf(event), object, flags, std::move(callback), cookie);
}

void SoundEngine::stopPlaying(uint32_t playingId, int fadeMilliseconds, int) {
    state_->atRender(
        [=](Stage& stage) { stage.stopPlaying(playingId, static_cast<float>(fadeMilliseconds)); });
}

void SoundEngine::stopAll(uint64_t object) {
    // Compares ids, not objects, so this also reaches sounds whose object has been unregistered.
    state_->atRender([=](Stage& stage) { stage.stopAll(object); });
}

void SoundEngine::setParameterOfPlaying(const std::string& name, float value, uint32_t playingId) {
    state_->atRender([=](Stage& stage) { stage.setParameterOfPlaying(name, value, playingId); });
}
