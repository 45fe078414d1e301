#pragma once
// All bake files in use, and the animations of theirs that somebody has asked for.

#include <condition_variable>
#include <deque>
#include <mutex>
#include <string>
#include <thread>
#include <unordered_map>
#include <vector>

#include "bake/BakeFile.h"
#include "bake/ZubBakeSpineIO.h"

// A file goes by its key: its name without folder and ".zb". For the main thread.
class ZubSpineBakeManage {
public:
    static ZubSpineBakeManage* getInstance();
    static void destoryInstance();

    ZubSpineBakeManage(const ZubSpineBakeManage&) = delete;
    ZubSpineBakeManage& operator=(const ZubSpineBakeManage&) = delete;

    // The folder ends in "/"; without one the search paths count. A key is loaded once, also when its file is
    // missing. With `partialRead` the app's Java side reads each animation when it is needed.
    void loadAnimationFile(const std::string& fileKey, const std::string& folder, bool partialRead);
    void loadAnimationFileAsync(const std::string& fileKey, const std::string& folder, bool partialRead);

    // Null for an animation that the file does not hold, or not in good order. Who keeps the model retains
    // it.
    ZubAnimationBakeModel* getAnimateByName(const std::string& fileKey, const std::string& name);

    void fetchAnimations(const std::string& fileKey, std::vector<std::string>& names) const;  // appended

    // Forgets all about a file; it can be loaded again.
    void releaseAimationFile(const std::string& fileKey);

    // ---- For tools that bake: recorded animations join the file named last.
    void startBake(const std::string& fileKey) { bakeFileName_ = fileKey; }
    void setCurrentAnimationBakeModel(const std::string& name, ZubAnimationBakeModel* animation);
    void endBakeSaveToFile(const std::string& folder);  // every file that has animations

private:
    struct BakeFileRequest {
        std::string fileKey, path;
        bool partialRead;
    };
    struct File {
        std::string path;
        BakeIndex index;
        engine::Data bytes;          // null when each animation is read from the file
        BakedAnimations animations;  // those built so far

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
    std::mutex readMutex_;  // guards the two above
    std::condition_variable readCondition_;
};
