#pragma once

#include <condition_variable>
#include <deque>
#include <mutex>
#include <string>
#include <thread>
#include <unordered_map>
#include <vector>

#include "bake/BakeFile.h"
#include "bake/ZubBakeSpineIO.h"

// Loads bake files and returns their animations. Keeps the files that are in use, and those of their
// animations that were asked for. For the main thread only. The key of a file is its name without folder and
// ".zb".
class ZubSpineBakeManage {
public:
    static ZubSpineBakeManage* getInstance();
    static void destoryInstance();

    ZubSpineBakeManage(const ZubSpineBakeManage&) = delete;
    ZubSpineBakeManage& operator=(const ZubSpineBakeManage&) = delete;

    // Loads a bake file. Later calls with the same key do nothing, even if the file was missing. `folder`
    // ends in "/"; when it is empty, the search paths are used. With `partialRead` the app's Java side reads
    // each animation when it is needed.
    void loadAnimationFile(const std::string& fileKey, const std::string& folder, bool partialRead);
    void loadAnimationFileAsync(const std::string& fileKey, const std::string& folder, bool partialRead);

    // Returns an animation, or null when it is missing or damaged. Callers that keep the model must retain
    // it.
    ZubAnimationBakeModel* getAnimateByName(const std::string& fileKey, const std::string& name);

    // Adds the names of the file's animations to `names`.
    void fetchAnimations(const std::string& fileKey, std::vector<std::string>& names) const;

    // Forgets a file and its animations. The file can be loaded again.
    void releaseAimationFile(const std::string& fileKey);

    // ---- For tools that bake. Recorded animations are added to the file that startBake named last.

    void startBake(const std::string& fileKey) { bakeFileName_ = fileKey; }
    void setCurrentAnimationBakeModel(const std::string& name, ZubAnimationBakeModel* animation);
    void endBakeSaveToFile(const std::string& folder);  // writes all files that have animations

private:
    struct BakeFileRequest {
        std::string fileKey, path;
        bool partialRead;
    };
    struct File {
        std::string path;
        BakeIndex index;
        engine::Data bytes;          // the whole file; null when each animation is read separately
        BakedAnimations animations;  // the animations that were asked for or recorded so far

        bool isEmpty() const { return index.empty() && bytes.isNull(); }
    };

    ZubSpineBakeManage() = default;
    ~ZubSpineBakeManage() { _release(); }

    void _release();
    static std::string findPath(const std::string& fileKey, const std::string& folder);
    static File _parseProtoData(const std::string& path, bool partialRead);
    void _readAnimationFileInThread();
    static engine::RefPtr<ZubAnimationBakeModel> build(const File& file, const std::string& name);

    std::unordered_map<std::string, File> files_;
    std::string bakeFileName_;

    std::thread readThread_;
    std::deque<BakeFileRequest> readQueue_;
    bool readEnds_ = false;
    std::mutex readMutex_;  // guards `readQueue_` and `readEnds_`
    std::condition_variable readCondition_;
};
