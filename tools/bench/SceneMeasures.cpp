// Measures how long it takes to open a scene file of 500 nodes, compared with parsing its bytes and creating
// the same number of nodes without properties.

#include <algorithm>
#include <cstdio>
#include <string>

#include "Bench.h"
#include "engine/base/ReleasePool.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/SpriteFrameCache.h"
#include "engine/scene/Director.h"
#include "engine/scene/GLView.h"
#include "lumora/reader/ZUBReader.h"
#include "sceneformat/SceneBuilder.h"

using namespace engine;
using LumoraInfo::PropertyType;

namespace {

constexpr int groups = 100, groupSize = 5;  // a group is a plain node with four sprites
constexpr const char* frameName = "bench.png";

// Adds the properties that a scene editor writes for every node.
void fill(LumoraInfo::SceneBuilder& scene, LumoraInfo::Node& node) {
    scene.add(node, PropertyType::Position, "position").mutable_position()->set_x(10);
    scene.add(node, PropertyType::Point, "anchorPoint").mutable_vec2()->set_x(0.5f);
    scene.add(node, PropertyType::ScaleLock, "scale").mutable_vec2()->set_x(1);
    scene.add(node, PropertyType::Degrees, "rotation").set_floatvalue(30);
    scene.add(node, PropertyType::Byte, "opacity").set_intvalue(200);
    scene.add(node, PropertyType::Check, "visible").set_boolvalue(true);
}

std::string writeScene() {
    LumoraInfo::SceneBuilder scene;
    for (int group = 0; group < groups; ++group) {
        LumoraInfo::Node& parent = scene.addChild(scene.root(), "CCNode");
        fill(scene, parent);
        for (int i = 1; i < groupSize; ++i) {
            LumoraInfo::Node& sprite = scene.addChild(parent, "CCSprite");
            fill(scene, sprite);
            scene.add(sprite, PropertyType::SpriteFrame, "displayFrame")
                .mutable_spriteframe()
                ->set_spritefile(scene.string(frameName));
            scene.add(sprite, PropertyType::BlendFunc, "blendFunc").mutable_mode()->set_src(1);
        }
    }
    return scene.file.SerializeAsString();
}

// Returns the milliseconds of the fastest run, the one that other programs have disturbed least. The time to
// destroy the nodes after a run does not count.
template <class Work>
double costOf(Work work) {
    double least = 1e9;
    for (int run = 0; run < 30; ++run) {
        least = std::min(least, millisecondsOf(work));
        ReleasePool::drain();
    }
    return least;
}

Measured measureOpening() {
    Director* const director = Director::getInstance();
    if (!director->getView()) director->setView(GLView::create("bench"));
    SpriteFrameCache::getInstance()->add(SpriteFrame::create(Texture::getWhite()), frameName);
    const std::string bytes = writeScene();
    const RefPtr<lumora::NodeLoaderLibrary> library(lumora::NodeLoaderLibrary::newDefaultNodeLoaderLibrary());

    const double opening = costOf([&] {
        LumoraInfo::ZubFile file;
        file.ParseFromString(bytes);
        lumora::ZUBReader(library).readNodeGraphFromData(file, nullptr, {640, 1136});
    });
    const double parsing = costOf([&] { LumoraInfo::ZubFile().ParseFromString(bytes); });
    const double creation = costOf([&] {
        for (int i = 0; i < groups * groupSize; ++i) i % groupSize == 0 ? Node::create() : Sprite::create();
    });
    char remark[80];
    std::snprintf(remark, sizeof remark, "%.2f ms, parsing %.2f ms, creation %.2f ms", opening, parsing,
                  creation);
    return {.value = opening / (parsing + creation), .unit = "x", .limit = 3, .remark = remark};
}

void measureScenes(Bench& bench) {
    bench.measure("scenes.opening", measureOpening);
}

const Family family(measureScenes);

}  // namespace
