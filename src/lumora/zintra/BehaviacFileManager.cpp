/*
 * Loads a tree's file as one text and hands it out through Read, which goes on where the last call
 * stopped.
 */
#include "lumora/zintra/BehaviacFileManager.h"

#include "engine/files/FileUtils.h"

namespace behaviac {

unsigned CCBehaviacFile::Read(void* buffer, unsigned count) {
    if (!buffer || content_.empty()) return 0;
    // copy returns the number of bytes really copied, so position_ never passes the end, where
    // copy would throw.
    position_ += content_.copy(static_cast<char*>(buffer), count, position_);
    return 1;
}

TreeFile* BehaviacFileManager::FileOpen(const std::string& path, Mode /*mode*/) {
    // Drops the leading "/". The path must not be empty, or substr throws.
    std::string name = path.substr(1);
    // A resource pack may store the file without its ending.
    if (!FileExists(name) && name.ends_with(".xml")) name.resize(name.rfind('.'));
    std::string content = engine::FileUtils::getInstance()->readText(name);
    return content.empty() ? nullptr : new CCBehaviacFile(std::move(content));
}

bool BehaviacFileManager::FileExists(const std::string& path) {
    return engine::FileUtils::getInstance()->fileExists(path);
}

long BehaviacFileManager::FileGetSize(const std::string& path) {
    return static_cast<long>(engine::FileUtils::getInstance()->fileSize(path));
}

}  // namespace behaviac
