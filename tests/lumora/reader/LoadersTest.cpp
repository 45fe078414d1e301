/*
 * Builds small scenes in memory, reads them with the default loaders and checks what the resulting
 * nodes took from their properties. Apart from the first case, which works on the loader library
 * alone, they go through load(): it puts a node of the named class below a root of known size,
 * lets a callback write the node's properties and returns the node as the engine class that is
 * expected. Cases that look at pixels first add that root to the screen's scene and then show a
 * frame. Cases that look at messages compare the fixture's log, which collects what is logged
 * since the fixture was set up.
 */
#include <set>

#include "SceneTest.h"
#include "engine/base/EngineConfig.h"
#include "engine/drawing/NineSliceSprite.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/SpriteFrameCache.h"
#include "engine/labels/Label.h"
#include "engine/particles/ParticleEmitter.h"
#include "engine/scene/ColorLayer.h"
#include "engine/widgets/ControlButton.h"
#include "engine/widgets/EditBox.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Slider.h"
#include "engine/widgets/TableView.h"
#include "engine_ext/CustomMaterial.h"
#include "engine_ext/MatteNode.h"
#include "engine_ext/TiledPolygonSprite.h"
#include "kparticle/KParticleSystem.h"
#include "lumora/reader/LayerLoader.h"
#include "platform/engine/drawing/Pictures.h"

using namespace engine;

namespace lumora {

namespace {

class LoadersTest : public SceneTest {
protected:
    // A node of the class in a parent of 200 × 100, with what `write` gives it.
    template <class NodeClass>
    NodeClass& load(const std::string& className,
                    const std::function<void(SceneBuilder&, LumoraInfo::Node&)>& write,
                    Ref* owner = nullptr) {
        // The callback runs before the scene is read, so it only describes the node; anything that
        // needs the real node has to be done with the returned reference.
        SceneBuilder scene;
        // The child's relative positions are measured against this size, which is why the root
        // needs one.
        LumoraInfo::Size& size = *scene.add(scene.root(), PropertyType::Size, "contentSize").mutable_size();
        size.set_width(200);
        size.set_height(100);
        write(scene, scene.addChild(scene.root(), className));
        Node* const root = read(scene, owner);
        EXPECT_TRUE(root && root->getChildrenCount() == 1);
        // Casting to a reference throws if the loader made another class, so the cast is itself a
        // check. The node belongs to its parent, and nothing here keeps the parent beyond the
        // frame; cases that go on to show the node add getParent() to the scene.
        return dynamic_cast<NodeClass&>(*root->getChildren().front());
    }
};

}  // namespace

// A loader registered under a name that is taken must be ignored, while unregistering a name does
// take its loader away.
TEST_F(LoadersTest, TheFirstLoaderOfAClassStays) {
    std::set<NodeLoader*> loaders;
    // Goes over a copy, because the loop body registers loaders in the very map that is being
    // listed.
    for (const auto& [name, loader] : std::map(library->getNodeLoaders())) {
        library->registerNodeLoader(name, createObject<LayerLoader>());
        EXPECT_EQ(library->getNodeLoader(name), loader) << name;
        // A set drops repeated pointers, so its size matches the number of names below only if no
        // two classes share a loader.
        loaders.insert(loader);
    }
    EXPECT_EQ(loaders.size(), library->getNodeLoaders().size()) << "one for each class";
    // A lower bound rather than an exact number, so that new classes can be added without touching
    // this case, while the loss of old ones is noticed.
    EXPECT_GE(loaders.size(), 33u) << "scene files of updates may name any class that there ever was";
    EXPECT_FALSE(library->getNodeLoader("CCOther"));
    library->unregisterNodeLoader("CCNode");
    EXPECT_FALSE(library->getNodeLoader("CCNode"));
}

TEST_F(LoadersTest, PlacesNodesInTheirParent) {
    const Node& node = load<Node>("CCNode", [](auto& scene, auto& node) {
        // Across, 50 becomes 100, which is half of the parent's width of 200. Upwards, 25 becomes
        // 75, which is the height of 100 less a quarter of it, so y counts down from the top here.
        LumoraInfo::Position& place = *scene.add(node, PropertyType::Position, "position").mutable_position();
        place.set_x(50);
        place.set_y(25);
        place.set_referencecorner(2);
        place.set_xunit(2);
        place.set_yunit(2);
        // A name that the loader of CCNode does not know. It must cost one log line and nothing
        // else: the node is still made and placed.
        scene.add(node, PropertyType::Color3, "colour").mutable_color3()->set_r(1);
    });
    EXPECT_EQ(node.getPosition(), Vec2(100, 75));
    EXPECT_EQ(log, std::vector<std::string>{"Unexpected property: 'colour'!\n"});
}

TEST_F(LoadersTest, SizesMeanWhatTheClassMakesOfThem) {
    // Returns a writer for one size property. The inner lambda holds a copy of the name, since the
    // parameter of the outer one is gone by the time load() calls it.
    const auto size = [](const char* name) {
        return [name](SceneBuilder& scene, LumoraInfo::Node& node) {
            LumoraInfo::Size& size = *scene.add(node, PropertyType::Size, name).mutable_size();
            size.set_width(40);
            size.set_height(30);
        };
    };
    EXPECT_EQ(load<Node>("CCNode", size("contentSize")).getContentSize(), Size(40, 30));
    // This class leaves contentSize aside, so the sprite stays at the empty size; only
    // preferedSize in the next line changes it.
    EXPECT_EQ(load<NineSliceSprite>("CCScale9Sprite", size("contentSize")).getContentSize(), Size());
    EXPECT_EQ(load<NineSliceSprite>("CCScale9Sprite", size("preferedSize")).getContentSize(), Size(40, 30));
    // For a scroll view the size is that of the visible window, so it is asked for with
    // getViewSize().
    EXPECT_EQ(load<ScrollView>("CCScrollView", size("contentSize")).getViewSize(), Size(40, 30));
    EXPECT_EQ(load<Node>("ZUBNodeButton", size("preferedSize")).getContentSize(), Size(40, 30));
    // The 40 × 30 of the file must lose against the size of the screen.
    EXPECT_EQ(load<Node>("ZubSafeAreaLayer", size("contentSize")).getContentSize(),
              Size(Screen::width, Screen::height));
}

TEST_F(LoadersTest, ButtonsHaveATitleForEachState) {
    const auto& button = load<ControlButton>("CCControlButton", [](auto& scene, auto& node) {
        // The number behind the bar picks the state of the button: what is written with 2 turns up
        // under Highlighted and what is written with 3 under Disabled. Normal was given nothing
        // and keeps its empty title.
        scene.add(node, PropertyType::String, "title|2").set_intvalue(scene.string("OK"));
        // Only green is set. Red and blue are left out of the message and read as 0, which makes
        // the colour equal to Color3::green.
        scene.add(node, PropertyType::Color3, "titleColor|3").mutable_color3()->set_g(255);
        scene.add(node, PropertyType::Float, "scaleRatio").set_floatvalue(1.5f);
    });
    EXPECT_EQ(button.getTitleForState(Control::Normal), "");
    EXPECT_EQ(button.getTitleForState(Control::Highlighted), "OK");
    EXPECT_EQ(button.getTitleColorForState(Control::Disabled), Color3::green);
    EXPECT_EQ(button.getScaleRatio(), 1.5f);
}

// Whatever kind of font the label before it had.
TEST_F(LoadersTest, FontSizesBelongToTheLabelsOwnFont) {
    const auto font = [](const char* name) {
        return [name](SceneBuilder& scene, LumoraInfo::Node& node) {
            // A null name leaves the property out altogether, which is another case than a name
            // that no font file has. When there is a name it is written before the size, so the
            // size meets a label whose font is already chosen.
            if (name) scene.add(node, PropertyType::FontTTF, "fontName").set_intvalue(scene.string(name));
            scene.add(node, PropertyType::FloatScale, "fontSize").set_floatvalue(30);
        };
    };
    // Has to exist on the machine that runs the case, as the label gets a font file configuration
    // only from a real file.
    const char* const file = "/usr/share/fonts/truetype/dejavu/DejaVuSans.ttf";
    // The size must arrive where the label's kind of font keeps it: in the font file configuration
    // here, in the system font size for a missing or unknown name below.
    EXPECT_EQ(load<Label>("CCLabelTTF", font(file)).getFontFileConfig().fontSize, 30);
    EXPECT_EQ(load<Label>("CCLabelTTF", font(nullptr)).getSystemFontSize(), 30);
    EXPECT_EQ(load<Label>("CCLabelTTF", font("Some Font")).getSystemFontSize(), 30);
}

TEST_F(LoadersTest, ParticlesTakeEachSettingWithItsVariance) {
    // Both classes are read through the same base class, ParticleEmitter, and have to understand
    // the same property names.
    for (const char* className : {"CCParticleSystemQuad", "PLWParticleSystem"}) {
        const auto& emitter = load<ParticleEmitter>(className, [](auto& scene, auto& node) {
            const auto varied = [&](const char* name, float value, float variance) {
                // One property carries the pair: x is the value and y its variance, so speed
                // becomes 40 with a variance of 5.
                LumoraInfo::Vec2& pair = *scene.add(node, PropertyType::FloatVar, name).mutable_vec2();
                pair.set_x(value);
                pair.set_y(variance);
            };
            varied("speed", 40, 5);
            varied("life", 2, 1);
            // Still fits into a 32-bit integer, but is far more than one draw command can hold.
            // The loader has to cut it down to maxQuadsInCommand at most.
            scene.add(node, PropertyType::Integer, "totalParticles").set_intvalue(2'000'000'000);
        });
        EXPECT_EQ(emitter.getSpeed(), 40);
        EXPECT_EQ(emitter.getSpeedVar(), 5);
        EXPECT_EQ(emitter.life.variance, 1);
        EXPECT_LE(emitter.getTotalParticles(), maxQuadsInCommand);
    }
    const auto& modules = load<KQV::KParticleSystem>("KParticleSystem", [](auto& scene, auto& node) {
        scene.add(node, PropertyType::IntegerLabeled, "ShapeModuleType").set_intvalue(3);
        scene.add(node, PropertyType::Float, "PositionZ").set_floatvalue(8);
        // A negative number stands for no limit of its own and has to end up as maxQuadsInCommand,
        // not as -1.
        scene.add(node, PropertyType::Integer, "InitialModuleMaxNumParticles").set_intvalue(-1);
        // Start and end are expected back unchanged, so a loader must not bring such large frame
        // numbers into a smaller range.
        scene.add(node, PropertyType::Integer, "UVModuleFrameStartIndex").set_intvalue(10001);
        scene.add(node, PropertyType::Integer, "UVModuleFrameEndIndex").set_intvalue(10016);
        // The burst sets a count and leaves its other fields at their defaults; it must become the
        // first entry of burstParticleCounts.
        LumoraInfo::BurstData& burst = *scene.add(node, PropertyType::EmissionData, "EmissionModuleBurst")
                                            .mutable_emissiondata()
                                            ->add_bursts();
        burst.set_count(12);
    });
    EXPECT_EQ(modules.shapeModule.type, 3);
    EXPECT_EQ(modules.getPositionZ(), 8);
    EXPECT_EQ(modules.initialModule.maxNumParticles, maxQuadsInCommand) << "no limit of its own";
    EXPECT_EQ(modules.uvModule.frameStartIndex, 10001);
    EXPECT_EQ(modules.uvModule.frameEndIndex, 10016);
    EXPECT_EQ(modules.emissionModule.data.burstParticleCounts[0], 12);
}

TEST_F(LoadersTest, MattesMaterialsAndTilesComeFromTheFile) {
    CustomMaterial::serveSprites();
    // Has to be written before the sprite is read, since the loader opens the material by its
    // path. The uniform declared here is the one to which the scene gives the value 2.
    save("material m { technique { pass { editorUniforms { height = true } } } }", "water.material");
    const auto& sprite = load<Sprite>("CCSprite", [](auto& scene, auto& node) {
        LumoraInfo::MaterialBall& ball =
            *scene.add(node, PropertyType::MaterialBall, "materialBall").mutable_materialball();
        ball.set_materialballpath("water.material");
        (*ball.mutable_params())["height"] = 2;
        scene.add(node, PropertyType::Check, "useMaterial").set_boolvalue(true);
    });
    // The cast gives null for a missing material as well as for one of another class, so this one
    // line rules out both.
    EXPECT_TRUE(dynamic_cast<CustomMaterial*>(sprite.getCustomMaterial()));
    EXPECT_TRUE(sprite.getMaterialEnable());

    const auto& tiles = load<TiledPolygonSprite>("TiledPolygonSprite", [](auto& scene, auto& node) {
        // No file wall.tri is written: the node has to load all the same and remember the name.
        scene.add(node, PropertyType::PbVertsFile, "pbVertsFile").set_intvalue(scene.string("wall.tri"));
    });
    EXPECT_EQ(tiles.getPbvertsFile(), "wall.tri");

    auto& matte = load<MatteNode>("MatteNode", [](auto& scene, auto& node) {
        scene.add(node, PropertyType::IntegerLabeled, "algorithmType").set_intvalue(1);
        // These two children are what the count below expects; the background is added by hand
        // only after that, so it cannot hide a missing child.
        for (int layer = 0; layer < 2; ++layer) scene.addChild(node, "MatteRenderNode");
    });
    ASSERT_EQ(matte.getChildrenCount(), 2u);
    matte.addBackgroundNode(ColorLayer::create(Color4::green));
    // Puts the corner of the matte at its position, as the file gives it neither a position nor an
    // anchor.
    matte.setAnchorPoint({0, 0});
    // The matte already has a parent, so the whole tree is added rather than the matte alone.
    screen.scene->addChild(matte.getParent());
    screen.show();
    EXPECT_EQ(screen.at(50, 50), Color3::green) << "where the mask is empty";
}

TEST_F(LoadersTest, TablesShowThreeCellsOfTheirFile) {
    // The scene below names the file without its ending, so the ending has to be added when the
    // cells are filled.
    save(SceneBuilder("CCSprite"), "cell.lumora");
    auto& table = load<TableView>("CCTableView", [](auto& scene, auto& node) {
        scene.add(node, PropertyType::TableviewZubFile, "tableviewZubFile")
            .set_intvalue(scene.string("cell"));
    });
    // Collects the content of the cells by address. Three different addresses show that the file
    // was made into nodes once for each cell, instead of one node being passed around.
    std::set<Node*> cells;
    for (int i = 0; i < 3; ++i) {
        ASSERT_TRUE(table.cellAtIndex(i));
        // Must stop the case on failure, because front() in the next line needs a child to be
        // there.
        ASSERT_EQ(table.cellAtIndex(i)->getChildrenCount(), 1u);
        cells.insert(table.cellAtIndex(i)->getChildren().front());
    }
    EXPECT_EQ(cells.size(), 3u);
}

// Unlike a nested scene file that is missing, which makes the whole read fail, missing content
// leaves a usable scroll view and one log line.
TEST_F(LoadersTest, AScrollViewStaysEmptyWithoutTheFileOfItsContent) {
    const auto& view = load<ScrollView>("CCScrollView", [](auto& scene, auto& node) {
        scene.add(node, PropertyType::ZUBFile, "container").set_intvalue(scene.string("missing"));
    });
    EXPECT_EQ(view.getContainer()->getChildrenCount(), 0u);
    EXPECT_EQ(log, std::vector<std::string>{"Scene file missing is missing or damaged"});
}

// Where the paths of scene files are ignored, as in the running game, their sheets are loaded already.
TEST_F(LoadersTest, WidgetsShowFramesOfLoadedSheets) {
    // A frame of 8 × 6 is put into the cache by hand, in place of a loaded sheet; its size is how
    // the box is recognised below.
    SpriteFrameCache::getInstance()->add(SpriteFrame::create(Texture::getWhite(), {0, 0, 8, 6}), "box.png");
    // The flag and the frame cache are shared by the whole process. Both are put back as soon as
    // the box is read, or later cases would run with them.
    EngineConfig::setIgnoreCCBPath(true);
    const auto& box = load<CheckBox>("UICheckBox", [](auto& scene, auto& node) {
        LumoraInfo::SpriteFrame& frame =
            *scene.add(node, PropertyType::FrameSet, "backgrounds").mutable_frameset()->add_frames();
        // This sheet does not exist here. With paths ignored it must not be needed, and the frame
        // is found by its own name.
        frame.set_spritesheet(scene.string("ui.plist"));
        frame.set_spritefile(scene.string("box.png"));
    });
    EngineConfig::setIgnoreCCBPath(false);
    SpriteFrameCache::getInstance()->remove("box.png");
    EXPECT_EQ(box.getContentSize(), Size(8, 6));
}

TEST_F(LoadersTest, TheSecondPictureShowsWhatIsSelectedOrFilled) {
    const std::string plain = writePicture("plain.png", Color4::red, 20, 20);
    const std::string chosen = writePicture("chosen.png", Color4::green, 20, 20);
    // Writes the red picture first and the green one second. The order is what is tested, since
    // the frames carry nothing else that tells them apart.
    const auto pictures = [&](const char* name) {
        return [&, name](SceneBuilder& scene, LumoraInfo::Node& node) {
            LumoraInfo::FrameSet& set = *scene.add(node, PropertyType::FrameSet, name).mutable_frameset();
            // The two paths are used by reference and so have to outlive the loading; only the
            // property name is copied.
            for (const std::string& file : {plain, chosen})
                set.add_frames()->set_spritefile(scene.string(file));
        };
    };
    auto& box = load<CheckBox>("UICheckBox", pictures("backgrounds"));
    box.setPosition(20, 20);
    screen.scene->addChild(box.getParent());
    auto& slider = load<Slider>("UISlider", pictures("bar"));
    // Centred at x = 100 with a width of 100, the bar reaches from 50 to 150. Half of it is
    // filled, so the limit lies at 100: x = 60 shows the second picture and x = 140 the first.
    slider.setContentSize({100, 20});
    slider.setPosition(100, 60);
    slider.setPercent(50);
    screen.scene->addChild(slider.getParent());
    screen.show();
    EXPECT_EQ(screen.at(20, 20), Color3::red);
    EXPECT_EQ(screen.at(60, 60), Color3::green);
    EXPECT_EQ(screen.at(140, 60), Color3::red);
    box.setSelected(true);
    // Pixels are those of the last frame shown, so the change of state needs another frame before
    // it can be seen.
    screen.show();
    EXPECT_EQ(screen.at(20, 20), Color3::green);
}

namespace {

// Resolves every name to one of its own functions.
class Form : public Node, public ZUBSelectorResolver {
public:
    static Form* create() { return createObject<Form>(); }
    MenuItemSelector onResolveZUBCCMenuItemSelector(Ref*, const std::string&) override { return nullptr; }
    ControlSelector onResolveZUBCCControlSelector(Ref*, const std::string&) override { return nullptr; }
    EditBoxSelector onResolveZUBUIEditBoxSelector(Ref*, const std::string& name) override {
        // A pointer to a member of a derived class does not turn into one of a base class by
        // itself, hence the cast. Calling it is valid only on a Form, which the owner is.
        if (name == "typed") return static_cast<EditBoxSelector>(&Form::type);
        // For any other name null is returned, so the property is left without a handler.
        return name == "done" ? static_cast<EditBoxSelector>(&Form::finish) : nullptr;
    }
    void type(Ref*) { ++typed; }
    void finish(Ref*) { ++done; }
    int typed = 0, done = 0;
};

}  // namespace

TEST_F(LoadersTest, EditBoxesTellTheirOwner) {
    // Kept by a pointer of its own, because the owner must still be there when the box calls it,
    // long after the scene was read.
    const RefPtr<Form> owner = Form::create();
    auto& box = load<EditBox>(
        "UIEditBox",
        [](auto& scene, auto& node) {
            const auto event = [&](const char* name, const char* handler) {
                LumoraInfo::Callbacks& callbacks =
                    *scene.add(node, PropertyType::Callbacks, name).mutable_callbacks();
                callbacks.set_selectorname(scene.string(handler));
                // 2 means the owner and 1 the root of the file; here the handlers are looked up in
                // the Form.
                callbacks.set_selectortarget(2);
            };
            event("textChangedEvent", "typed");
            event("returnEvent", "done");
            // The fraction is cut off, not rounded: 15.9 has to become 15.
            scene.add(node, PropertyType::FloatScale, "fontSize").set_floatvalue(15.9f);
        },
        owner);
    EXPECT_EQ(box.getFontSize(), 15);
    screen.scene->addChild(box.getParent());
    box.openKeyboard();
    // Two characters typed at once are one change, and the line break ends the input instead of
    // counting as a second change. So both counters stand at 1.
    box.insertText("ab\n");
    EXPECT_EQ(owner->typed, 1);
    EXPECT_EQ(owner->done, 1);
}

}  // namespace lumora
