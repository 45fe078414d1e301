#include "lumora/zintra/BTManger.h"

#include "engine/base/Clock.h"
#include "engine/files/FileUtils.h"
#include "engine/scene/Director.h"
#include "engine/time/Scheduler.h"
#include "trees/TreeFileManager.h"
#include "trees/TreeWorkspace.h"

using namespace engine;

namespace {

class GameTreeFile : public TreeFile {
public:
    explicit GameTreeFile(std::string text) : text_(std::move(text)) {}
    unsigned size() override { return static_cast<unsigned>(text_.size()); }
    unsigned read(void* buffer, unsigned count) override {
        position_ += text_.copy(static_cast<char*>(buffer), count, position_);
        return 1;
    }

private:
    std::string text_;
    size_t position_ = 0;
};

// Tree files lie among the game's resources.
class GameTreeFiles : public TreeFileManager {
public:
    TreeFile* open(const std::string& path, Mode /*mode*/) override {
        std::string text = FileUtils::getInstance()->readText(path.substr(1));
        return text.empty() ? nullptr : new GameTreeFile(std::move(text));
    }
    void close(TreeFile* file) override { delete file; }
};

}  // namespace

BTManger* BTManger::getInstance() {
    static BTManger* const instance = [] {
        new GameTreeFiles;  // the trees know it from now on
        return new BTManger;
    }();
    return instance;
}

void BTManger::startGame() {
    frame_ = 0;
    start_ = Clock::seconds();
    Director::getInstance()->getScheduler()->scheduleUpdate(this, 0, false);
}

void BTManger::update(float /*seconds*/) {
    TreeWorkspace::getInstance()->setFrame(++frame_);
    TreeWorkspace::getInstance()->setTime(Clock::seconds() - start_);
}

std::string BTManger::getGlobalDataVar(const std::string& name) const {
    const auto found = variables_.find(name);
    return found == variables_.end() ? std::string() : found->second;
}
