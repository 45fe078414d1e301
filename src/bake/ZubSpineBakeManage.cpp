/*
 * Loads bake files and hands out the animations in them, both through one map that is keyed by
 * file. Loading reads a file's index and, unless it is read partially, its bytes; an animation is
 * built from its range when it is first asked for and then stays in the file's entry. Asynchronous
 * requests pass through a queue to one reader thread, which parses them and posts the results to
 * the main thread, so the map itself is touched there alone. Recorded animations go into the same
 * entries, from which endBakeSaveToFile writes new files.
 */
#include "bake/ZubSpineBakeManage.h"

#include "bake/BakeFile.pb.h"
#include "bake/BakeMistakes.h"
#include "engine/base/EngineConfig.h"
#include "engine/drawing/LogOnce.h"
#include "engine/files/FileUtils.h"
#include "engine/scene/Director.h"
#include "engine/services/Log.h"
#include "engine/time/Scheduler.h"

using namespace engine;

static ZubSpineBakeManage* manager = nullptr;

ZubSpineBakeManage* ZubSpineBakeManage::getInstance() {
    if (!manager) manager = new ZubSpineBakeManage;
    return manager;
}

void ZubSpineBakeManage::destoryInstance() {
    // The pointer becomes null before the destructor runs, so a read result that reaches the main
    // thread afterwards finds no manager and is dropped.
    delete std::exchange(manager, nullptr);
}

// ---- Loading files

std::string ZubSpineBakeManage::findPath(const std::string& fileKey, const std::string& folder) {
    const std::string name = folder + fileKey + ".zb";
    const std::string path = FileUtils::getInstance()->fullPath(name);
    if (FileUtils::getInstance()->fileExists(path)) return path;
    logOnce("No bake file " + name);
    return {};
}

void ZubSpineBakeManage::loadAnimationFile(const std::string& fileKey, const std::string& folder,
                                           bool partialRead) {
    // The entry is made before the search. If the file is missing, an empty entry stays behind and
    // stops later calls from searching again, until releaseAimationFile erases it.
    const auto [file, isNew] = files_.try_emplace(fileKey);
    if (!isNew) return;
    const std::string path = findPath(fileKey, folder);
    if (!path.empty()) file->second = _parseProtoData(path, partialRead);
}

ZubSpineBakeManage::File ZubSpineBakeManage::_parseProtoData(const std::string& path, bool partialRead) {
    File file;
    file.path = path;
    // Bytes that stay null tell build to read each animation from the path instead.
    if (!partialRead || EngineConfig::isCharacterZbCache())
        file.bytes = FileUtils::getInstance()->readBytes(path);
    auto index = partialRead ? readBakeIndexPartially(path) : std::nullopt;
    if (!index) index = readBakeIndex(file.bytes.view());
    if (index) {
        file.index = std::move(*index);
    } else {
        logOnce("Damaged bake file " + path);
    }
    return file;
}

void ZubSpineBakeManage::loadAnimationFileAsync(const std::string& fileKey, const std::string& folder,
                                                bool partialRead) {
    // No entry is made here, so a request repeated before the first result arrives is queued
    // again. The later result is then dropped on the main thread.
    if (files_.count(fileKey)) return;
    const std::string path = findPath(fileKey, folder);
    if (path.empty()) return;
    {
        std::lock_guard guard(readMutex_);
        readQueue_.push_back({fileKey, path, partialRead});
    }
    // The thread starts with the first request and then waits for more until _release ends it.
    if (!readThread_.joinable()) readThread_ = std::thread([this] { _readAnimationFileInThread(); });
    readCondition_.notify_one();
}

void ZubSpineBakeManage::_readAnimationFileInThread() {
    for (;;) {
        std::unique_lock lock(readMutex_);
        readCondition_.wait(lock, [this] { return readEnds_ || !readQueue_.empty(); });
        // The end is checked before the queue, so requests still waiting at that point are not
        // read.
        if (readEnds_) return;
        const BakeFileRequest request = std::move(readQueue_.front());
        readQueue_.pop_front();
        // Parsing runs without the lock, so the main thread can queue more files meanwhile.
        lock.unlock();

        File file = _parseProtoData(request.path, request.partialRead);
        if (file.isEmpty()) continue;
        Director::getInstance()->getScheduler()->runOnMainThread(
            [fileKey = request.fileKey, file = std::move(file)]() mutable {
                // The callback uses the global pointer, not `this`, because the manager may be
                // gone when it runs.
                if (!manager) return;
                // Another call may have loaded the file by now.
                File& known = manager->files_[fileKey];
                // An entry without index and bytes counts as empty even if it holds recorded
                // animations. The next step moves those into the new file, or replacing the entry
                // would lose them.
                if (!known.isEmpty()) return;
                file.animations = std::move(known.animations);
                known = std::move(file);
            });
    }
}

// The thread uses the mutex, queue and condition of this object, so it must be joined before they
// are destroyed. The join waits for a file that is being parsed.
void ZubSpineBakeManage::_release() {
    if (!readThread_.joinable()) return;
    {
        std::lock_guard guard(readMutex_);
        readEnds_ = true;
    }
    readCondition_.notify_one();
    readThread_.join();
}

void ZubSpineBakeManage::releaseAimationFile(const std::string& fileKey) {
    files_.erase(fileKey);
}

// ---- Animations

ZubAnimationBakeModel* ZubSpineBakeManage::getAnimateByName(const std::string& fileKey,
                                                            const std::string& name) {
    const auto found = files_.find(fileKey);
    if (found == files_.end()) return nullptr;
    File& file = found->second;
    const auto built = file.animations.find(name);
    // Recorded animations are found here too, so they take precedence over those of the same name
    // in the file.
    if (built != file.animations.end()) return built->second;
    // This check also protects build, where `index.at` would throw for an unknown name.
    if (!file.index.count(name)) return nullptr;
    const RefPtr<ZubAnimationBakeModel> animation = build(file, name);
    if (animation) file.animations[name] = animation;
    return animation;
}

RefPtr<ZubAnimationBakeModel> ZubSpineBakeManage::build(const File& file, const std::string& name) {
    const bool partialRead = file.bytes.isNull();
    const BakeRange range = file.index.at(name);
    const Data part = partialRead ? readRangePartially(file.path, range) : Data();
    // Offsets count from the start of the whole file. For offset 300 and length 50, the cut starts
    // at 300 in the full bytes, but at 0 in a part that was read separately, which begins with the
    // animation.
    const auto bytes = cutRange(partialRead ? part.view() : file.bytes.view(),
                                {partialRead ? 0 : range.offset, range.length});
    ZubSpineBakeProto::ZubAnimationBakeModel message;
    if (!bytes || !message.ParseFromArray(bytes->data(), static_cast<int>(bytes->size()))) {
        logOnce(partialRead ? "android getAnimationByName model_pb失败"
                            : "Damaged animation " + name + " in bake file " + file.path);
        return {};
    }
    const RefPtr<ZubAnimationBakeModel> animation = ZubAnimationBakeModel::create("", name);
    spine::ZubBakeSpineIO::getInstance()->readAnimationBakeModel(message, animation);
    const std::string mistake = findMistake(*animation);
    if (mistake.empty()) return animation;
    logOnce("Damaged animation " + name + " in bake file " + file.path + ": " + mistake);
    return {};
}

void ZubSpineBakeManage::fetchAnimations(const std::string& fileKey, std::vector<std::string>& names) const {
    const auto found = files_.find(fileKey);
    if (found == files_.end()) return;
    for (const auto& [name, range] : found->second.index) names.push_back(name);
}

// ---- Baking

void ZubSpineBakeManage::setCurrentAnimationBakeModel(const std::string& name,
                                                      ZubAnimationBakeModel* animation) {
    const std::string mistake = findMistake(*animation);
    if (mistake.empty()) {
        // The first recording of a name stays; later ones with that name are ignored. Without a
        // startBake the key is empty, and endBakeSaveToFile skips that entry.
        files_[bakeFileName_].animations.try_emplace(name, animation);
    } else {
        log("Animation %s is baked badly: %s", name.c_str(), mistake.c_str());
    }
}

void ZubSpineBakeManage::endBakeSaveToFile(const std::string& folder) {
    // If a file holds "walk" and "run" and "run" was recorded anew, the old "walk" is built and
    // written beside the new "run". Building adds to `animations` and leaves `index`, over which
    // the inner loop runs, unchanged.
    for (auto& [fileKey, file] : files_) {
        if (fileKey.empty() || file.animations.empty()) continue;
        // The new file replaces the old one, so it must hold the animations of the old one as well.
        for (const auto& [name, range] : file.index) getAnimateByName(fileKey, name);
        spine::ZubBakeSpineIO::getInstance()->write(folder + "/" + fileKey + ".zb", file.animations);
    }
}
