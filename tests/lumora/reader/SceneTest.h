#pragma once

#include <gtest/gtest.h>

#include <filesystem>
#include <string>
#include <vector>

#include "engine/base/ReleasePool.h"
#include "engine/services/Log.h"
#include "lumora/reader/LumoraProtobufCache.h"
#include "lumora/reader/ZUBReader.h"
#include "sceneformat/SceneBuilder.h"
#include "support/Screen.h"
#include "support/SearchedFolder.h"

namespace lumora {

using LumoraInfo::PropertyType;
using LumoraInfo::SceneBuilder;

// Scene files in a folder of their own, and what is logged while they are read.
class SceneTest : public testing::Test {
protected:
    SceneTest() {
        engine::setLogSink([this](int, const std::string&, const std::string& text) { log.push_back(text); });
    }

    ~SceneTest() override {
        screen.scene->removeAllChildren();  // timelines would go on and tell the case, which is over
        engine::setLogSink({});
        LumoraProtobufCache::getInstance()->removeAllLumoraInfo();
        engine::ReleasePool::drain();
    }

    void save(const std::string& bytes, const std::string& name) { folder_.write(name, bytes); }
    void save(const SceneBuilder& scene, const std::string& name) {
        save(scene.file.SerializeAsString(), name);
    }
    void erase(const std::string& name) { std::filesystem::remove(folder_.path + name); }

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
    const SearchedFolder folder_;
};

}  // namespace lumora
