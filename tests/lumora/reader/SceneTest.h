#pragma once
// Scene files in a folder of their own, and what is logged while they are read.

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <string>
#include <vector>

#include "engine/base/ReleasePool.h"
#include "engine/files/FileUtils.h"
#include "engine/services/Log.h"
#include "lumora/reader/LumoraProtobufCache.h"
#include "lumora/reader/ZUBReader.h"
#include "sceneformat/SceneBuilder.h"
#include "support/Screen.h"

namespace lumora {

using LumoraInfo::PropertyType;
using LumoraInfo::SceneBuilder;

class SceneTest : public testing::Test {
protected:
    SceneTest() : oldPaths_(engine::FileUtils::getInstance()->searchPaths()) {
        engine::FileUtils::getInstance()->addSearchPath(folder_.string() + "/", true);
        engine::setLogSink([this](int, const std::string&, const std::string& text) { log.push_back(text); });
    }

    ~SceneTest() override {
        engine::setLogSink({});
        engine::FileUtils::getInstance()->setSearchPaths(oldPaths_);
        LumoraProtobufCache::getInstance()->removeAllLumoraInfo();
        engine::ReleasePool::drain();
        std::filesystem::remove_all(folder_);
    }

    void save(const std::string& bytes, const std::string& name) {
        const std::filesystem::path path = folder_ / name;
        std::filesystem::create_directories(path.parent_path());
        std::ofstream(path, std::ios::binary) << bytes;
    }
    void save(const SceneBuilder& scene, const std::string& name) {
        save(scene.file.SerializeAsString(), name);
    }
    void erase(const std::string& name) { std::filesystem::remove(folder_ / name); }

    // With the default loaders. Lasts until the end of the frame unless it is kept.
    engine::Node* read(const std::string& name, engine::Ref* owner = nullptr) {
        return ZUBReader(library).readNodeGraphFromFile(name, owner);
    }
    engine::Node* read(const SceneBuilder& scene, engine::Ref* owner = nullptr) {
        return ZUBReader(library).readNodeGraphFromData(scene.file, owner, {200, 100});
    }

    Screen screen;
    engine::RefPtr<NodeLoaderLibrary> library = NodeLoaderLibrary::newDefaultNodeLoaderLibrary();
    std::vector<std::string> log;

private:
    static std::filesystem::path newFolder() {
        std::string path = (std::filesystem::temp_directory_path() / "scenesXXXXXX").string();
        return mkdtemp(path.data());
    }

    const std::filesystem::path folder_ = newFolder();
    const std::vector<std::string> oldPaths_;
};

}  // namespace lumora
