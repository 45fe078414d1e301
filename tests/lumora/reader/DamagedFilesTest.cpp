// Scene files come from the app's package, but also from patches that are downloaded. DAMAGED_COPIES in the
// environment makes more copies than are worth waiting for every time.

#include <google/protobuf/stubs/logging.h>

#include <random>

#include "SceneTest.h"
#include "engine/drawing/SpriteFrameCache.h"
#include "engine/services/WholeFile.h"

using namespace engine;

namespace lumora {

namespace {

// The test registers a picture under this name, so that the frames in the built scene can be
// found.
constexpr const char* frameName = "gem.png";

// Each type goes to its own field of the value. A type that isn't listed falls to the default,
// which writes the index of a string.
void fill(SceneBuilder& scene, PropertyType type, LumoraInfo::Value& value) {
    const int text = scene.string(frameName);
    switch (type) {
        case PropertyType::Position:
            return value.mutable_position()->set_x(20);
        case PropertyType::Size:
            return value.mutable_size()->set_width(30);
        case PropertyType::Point:
        case PropertyType::ScaleLock:
        case PropertyType::FloatVar:
        case PropertyType::FloatXY:
            return value.mutable_vec2()->set_x(2);
        case PropertyType::Degrees:
        case PropertyType::Float:
        case PropertyType::FloatScale:
            return value.set_floatvalue(12);
        case PropertyType::Check:
        case PropertyType::SeparatorCheck:
            return value.set_boolvalue(true);
        case PropertyType::Integer:
        case PropertyType::IntegerLabeled:
        case PropertyType::Byte:
            return value.set_intvalue(1);
        case PropertyType::SpriteFrame:
            return value.mutable_spriteframe()->set_spritefile(text);
        case PropertyType::FrameSet:
            return value.mutable_frameset()->add_frames()->set_spritefile(text);
        case PropertyType::ZUBFile:
        case PropertyType::TableviewZubFile:
            // The index of a name, not a plain number: the test saves a small scene as
            // nested.lumora, so that one file leads to another.
            return value.set_intvalue(scene.string("nested"));
        case PropertyType::MinMaxCurveData:
            return value.mutable_minmaxcurvedata()->mutable_maxcurve()->add_keys()->set_time(1);
        case PropertyType::MinMaxGradientData:
            return value.mutable_minmaxgradientdata()->mutable_maxgradient()->add_alphakeys()->set_alpha(9);
        case PropertyType::EmissionData:
            return value.mutable_emissiondata()->add_bursts()->set_count(3);
        case PropertyType::PolygonVerts:
            for (float x : {1, 2, 3, 4}) value.mutable_polygonverts()->add_verts()->set_x(x);
            return;
        default:
            return value.set_intvalue(text);
    }
}

// A timeline that changes what all nodes have, from its start to its end.
void animate(SceneBuilder& scene, LumoraInfo::Node& node) {
    LumoraInfo::SequencePropertyMap& timeline = *node.add_animatedproperties();
    const auto add = [&](PropertyType type, const char* name, auto write) {
        LumoraInfo::SequenceProperty& property = *timeline.add_properties();
        property.set_type(static_cast<int>(type));
        property.set_name(scene.string(name));
        // Keys at 0 and 1 span the whole duration of 1 second that completeScene sets. The value
        // is left to write, since each property uses a different field of it.
        for (const int time : {0, 1}) {
            LumoraInfo::Keyframe& keyframe = *property.add_keyframes();
            keyframe.set_time(static_cast<float>(time));
            keyframe.mutable_easing()->set_type(2);
            write(*keyframe.mutable_value());
        }
    };
    add(PropertyType::Position, "position", [](auto& value) { value.mutable_vec2()->set_x(9); });
    add(PropertyType::Byte, "opacity", [](auto& value) { value.set_intvalue(9); });
    add(PropertyType::Check, "visible", [](auto& value) { value.set_boolvalue(true); });
    add(PropertyType::Color3, "color", [](auto& value) { value.mutable_color3()->set_r(9); });
}

// Every class with every property that its loader knows.
SceneBuilder completeScene(const NodeLoaderLibrary& library) {
    SceneBuilder scene;
    // The sequence added below keeps the default id 0, so it is the one that is chosen here to
    // play by itself.
    scene.file.set_autoplaysequenceid(0);
    LumoraInfo::Sequences& timeline = *scene.file.add_sequences();
    timeline.set_duration(1);
    timeline.add_callbackkeyframes()->set_target(1);
    timeline.add_soundkeyframes()->set_name(scene.string("click.ogg"));
    timeline.add_wisekeyframes()->set_event_name("click");
    timeline.add_shakekeyframes()->set_time(0.5f);
    // Walks the library itself, so a newly registered loader or property is covered without a
    // change here.
    for (const auto& [className, loader] : library.getNodeLoaders()) {
        LumoraInfo::Node& node = scene.addChild(scene.root(), className);
        for (const PropertyRow& row : loader->getProperties().getRows()) {
            fill(scene, row.type, scene.add(node, row.type, row.name));
        }
        animate(scene, node);
    }
    return scene;
}

std::string damage(std::string bytes, int kind, std::minstd_rand& random) {
    // Needs at least one byte, as the remainder of a division by 0 is undefined.
    const size_t place = random() % bytes.size();
    switch (kind) {
        case 0:
            return bytes.substr(0, place);
        case 1:
            // A repeated piece of up to 199 bytes shifts all that follows, so lengths stored
            // earlier in the file may no longer fit.
            return bytes.insert(place, bytes.substr(place, random() % 200));
        default:
            // Shifting binds tighter than ^, so this flips one of the byte's eight bits.
            bytes[place] = static_cast<char>(bytes[place] ^ 1 << random() % 8);
            return bytes;
    }
}

}  // namespace

using DamagedFilesTest = SceneTest;

TEST_F(DamagedFilesTest, GiveASceneOrNone) {
    SpriteFrameCache::getInstance()->add(SpriteFrame::create(Texture::getWhite()), frameName);
    save(SceneBuilder("CCSprite"), "nested.lumora");
    std::vector<std::string> files{completeScene(*library).file.SerializeAsString()};

    // And those of the game, with the pictures and files that they need.
    FileUtils::getInstance()->addSearchPath("res");
    std::error_code noAssets;
    for (const auto& entry :
         std::filesystem::recursive_directory_iterator(std::getenv("GAME_ASSETS"), noAssets)) {
        if (entry.path().extension() == ".lumora") files.push_back(readWholeFile(entry.path()).value());
    }
    // Keeps protobuf from reporting each copy that it can't parse.
    google::protobuf::SetLogHandler(nullptr);
    const char* const wanted = std::getenv("DAMAGED_COPIES");
    const size_t copies = wanted ? std::stoul(wanted) : 500;
    // A fixed seed makes the same copies in each run over the same files, so a failure can be
    // repeated.
    std::minstd_rand random(1);
    size_t read = 0;
    for (size_t copy = 0; copy < copies; ++copy) {
        SceneBuilder scene;
        const std::string& whole = files[copy % files.size()];
        // Every file is first read whole, then damaged in turn. Of the six kinds drawn, 2 to 5 all
        // flip a bit, so about two thirds of the damaged copies differ in a single bit and have a
        // chance to get past the parser.
        const std::string bytes = copy < files.size() ? whole : damage(whole, random() % 6, random);
        if (!scene.file.ParseFromString(bytes)) continue;
        // Null is a valid outcome too. The class name is needed because the counter called read
        // hides the inherited method.
        if (Node* root = SceneTest::read(scene)) {
            ++read;
            // Joins the running scene, so that the frames below reach the nodes as well. Their
            // times pass the keyframe at 0.5 s and the end at 1 s.
            screen.scene->addChild(root);
        }
        // The start of its timelines, and their end.
        for (const float seconds : {0.0f, 0.7f, 2.0f}) Director::getInstance()->runFrame(seconds);
        // Takes the copy away, so that the next one runs without it.
        screen.scene->removeAllChildren();
        log.clear();
    }
    // Without this the test would also pass if nearly all copies were refused. Of 500 copies more
    // than 50 have to give a scene.
    EXPECT_GT(read, copies / 10);
}

}  // namespace lumora
