#include "lumora/zintra/BehaviacFileManager.h"

#include "engine/files/FileUtils.h"

namespace behaviac {

unsigned CCBehaviacFile::read(void* buffer, unsigned count) {
    if (!buffer || content_.empty()) return 0;
    position_ += content_.copy(static_cast<char*>(buffer), count, position_);
    return 1;
}

TreeFile* BehaviacFileManager::open(const std::string& path, Mode /*mode*/) {
    std::string content = engine::FileUtils::getInstance()->readText(path.substr(1));
    return content.empty() ? nullptr : new CCBehaviacFile(std::move(content));
}

}  // namespace behaviac
