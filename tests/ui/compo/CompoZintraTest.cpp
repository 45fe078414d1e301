/*
 * Loads a screen and the panel nested in it from files that the fixture writes, then checks how
 * CompoZintra runs their functions and passes their notifications on. A loader of its own keeps
 * the reader's map of managers while the root is created. With that map the tests can make a
 * single manager send a notification, as if its tree had sent it, and see which component hears
 * it.
 */
#include "ui/compo/CompoZintra.h"

#include "engine/scene/Layer.h"
#include "lumora/reader/LayerLoader.h"
#include "lumora/reader/SceneTest.h"

using namespace engine;
using namespace lumora;

namespace {

// Global because the loader, which fills it, is made by the library and knows nothing of the test.
// The fixture empties it so that no managers stay on for the next test.
std::shared_ptr<const ZUBReader::ZintraManagers> managers;  // of the file read last

// A layer that shows what the reader collects.
struct ScreenLoader : LayerLoader {
    Node* createNode(Node* parent, ZUBReader* reader) override {
        managers = reader->getZintraZubManagerMapPtr();
        return LayerLoader::createNode(parent, reader);
    }
};

void notify(ZintraZubManager* manager) {
    ZintraErrorInfo error;
    // The waiter is run on the spot, so the manager's delegate has been called when this returns.
    NotifyDevelopmentWaiter::create(manager, nullptr, "key", "text", false, nullptr)->run(error);
}

}  // namespace

// A screen with a panel in a file of its own, both with trees.
class CompoZintraTest : public SceneTest {
protected:
    CompoZintraTest() {
        save("<tree/>", "open.xml");
        // Makes the root type "Screen" of the scene's file go through the loader above.
        CompoZintra::registerNodeLoaderLibrary({{"Screen", createObject<ScreenLoader>()}});
        SceneBuilder panel, scene("Screen");
        for (SceneBuilder* builder : {&panel, &scene}) {
            builder->file.mutable_zintra()->set_hastrees(true);
            // Names the tree "open" as the function "show" of the file. Callers ask for "show" and
            // get an answer that begins with "open".
            auto& tree = (*builder->file.mutable_zintra()->mutable_zintratrees())["open"];
            tree.set_treetype("func");
            tree.set_treename("show");
        }
        save(panel, "panel.lumora");
        LumoraInfo::Node& place = scene.addChild(scene.root(), "ZUBFile");
        // The child refers to the panel by name, both as its key and as the file to load.
        place.set_zintrakey(scene.string("panel"));
        scene.add(place, PropertyType::ZUBFile, "zubFile").set_intvalue(scene.string("panel"));
        save(scene, "scene.lumora");
    }
    ~CompoZintraTest() override { managers.reset(); }

    auto hear(const std::string& who) {
        // Just key and text are noted; who tells apart the several callbacks registered below.
        return [this, who](auto, auto, const std::string& key, const std::string& text, bool, auto) {
            heard += who + " " + key + " " + text + ";";
        };
    }

    std::string heard;
};

TEST_F(CompoZintraTest, RunsTheFunctionsOfAFile) {
    Node* const root = CompoZintra::loadWithOneNotify("scene");
    // The answer is the tree's name and a number that rises with each run. An unknown function, or
    // a node that was not loaded this way, gives an empty string.
    EXPECT_EQ(CompoZintra::runFunc(root, "show", {}, {}), "open::1");
    EXPECT_EQ(CompoZintra::runFunc(root, "show", {{"flag", true}}, {{"text", "a"}}), "open::2");
    EXPECT_EQ(CompoZintra::runFunc(root, "hide", {}, {}), "");
    EXPECT_EQ(CompoZintra::runFunc(Node::create(), "show", {}, {}), "");

    EXPECT_NE(CompoZintra::safeLoadFromZintra<Layer*>("scene"), nullptr);
    // The file exists, but its root is no Layer, so the typed load gives null.
    EXPECT_EQ(CompoZintra::safeLoadFromZintra<Layer*>("panel"), nullptr);
    EXPECT_EQ(CompoZintra::loadWithOneNotify("missing"), nullptr);
}

TEST_F(CompoZintraTest, OneComponentHearsAllFilesOrEachItsOwn) {
    for (const bool one : {true, false}) {
        // The pointer keeps the screen alive while its managers send.
        const RefPtr<Node> root(one ? CompoZintra::loadWithOneNotify("scene")
                                    : CompoZintra::loadWithSubNotify("scene"));
        ASSERT_EQ(managers->size(), 2u);
        Node* const panel = root->getChildren().front();
        CompoZintra::GetFrom(root)->registerOnNotify(hear("first"));
        // Drops what was registered before, so "first" is never heard, while "too" joins
        // afterwards.
        CompoZintra::GetFrom(root)->resetNotify(hear("root"));
        CompoZintra::GetFrom(root)->registerOnNotify(hear("too"));
        CompoZintra::GetFrom(panel)->registerOnNotify(hear("panel"));
        heard.clear();
        notify(managers->at(panel));
        // With one component for all files the panel's notification goes to the root, and the
        // callback on the panel stays silent.
        EXPECT_EQ(heard, one ? "root key text;too key text;" : "panel key text;");
        heard.clear();
        notify(managers->at(root));
        EXPECT_EQ(heard, "root key text;too key text;");
    }
}

TEST_F(CompoZintraTest, AComponentThatGoesIsNotCalled) {
    CompoZintra::loadWithOneNotify("scene");
    ReleasePool::drain();  // nobody has kept the screen
    ASSERT_EQ(managers->size(), 2u);
    // The screen is gone by now, so the node is not used here. Each manager must have lost its
    // delegate, or it would call a component that no longer exists.
    for (const auto& [node, manager] : *managers) {
        EXPECT_EQ(manager->getNotifyDevelopmentDelegate(), nullptr);
    }
}
