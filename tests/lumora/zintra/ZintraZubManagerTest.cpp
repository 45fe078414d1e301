/*
 * Checks what makes a manager start its trees: a function name, a button or a message. Scenes are
 * built in memory with bindings from trees to triggers, read by a reader and then poked from
 * outside. Most tests judge the result by counting runs, which relies on the running number in the
 * name of each run. Tree files are written first, because a run needs its file to be found.
 */
#include "lumora/zintra/ZintraZubManager.h"

#include "engine/files/ResourcePack.h"
#include "engine/widgets/ControlButton.h"
#include "lumora/reader/SceneTest.h"
#include "support/SearchedFolder.h"

using namespace engine;
using namespace lumora;

namespace {

// The tree's name is the key of the map, so binding the same tree twice in one scene replaces the
// first trigger. The trigger is a function name, a button's key or a message, depending on the
// kind.
void bindTree(SceneBuilder& scene, const std::string& tree, const char* kind, const std::string& trigger) {
    scene.file.mutable_zintra()->set_hastrees(true);
    auto& binding = (*scene.file.mutable_zintra()->mutable_zintratrees())[tree];
    binding.set_treetype(kind);
    binding.set_treename(trigger);
}

// How many trees the manager has started so far.
int countRuns(ZintraZubManager* manager) {
    // Run names end in a number that counts up for each manager, as in \"count::4\". This call
    // starts a tree itself, so that one is taken off, giving 3, but it stays counted for the next
    // call.
    const std::string name = manager->runBehaviacTree("count", {}, {});
    return std::stoi(name.substr(name.rfind(':') + 1)) - 1;
}

}  // namespace

class ZintraZubManagerTest : public SceneTest {
protected:
    ZintraZubManagerTest() {
        // The tree \"open\" exists only inside the folder, so it starts only if that folder is
        // searched for a plain name as well.
        for (const char* name : {"count.xml", "Zintra_BT/open.xml"}) save("<tree/>", name);
    }
};

TEST_F(ZintraZubManagerTest, TreesStartByFunctionsButtonsAndMessages) {
    // A button under its key in a file below, with a tree above that listens to it as well.
    SceneBuilder panel;
    LumoraInfo::Node& button = panel.addChild(panel.root(), "CCControlButton");
    button.set_zintraname(panel.string("name"));
    button.set_zintrakey(panel.string("ok"));
    bindTree(panel, "count", "btn", "ok");
    save(panel, "panel.lumora");
    SceneBuilder scene;
    bindTree(scene, "open", "func", "show");
    // The key of the nested file comes before the key of the button, which lets the outer file
    // listen to a button it does not contain.
    bindTree(scene, "Zintra_BT/open", "btn", "panel::ok");
    bindTree(scene, "count", "msg", "hello");
    LumoraInfo::Node& place = scene.addChild(scene.root(), "ZUBFile");
    place.set_zintrakey(scene.string("panel"));
    scene.add(place, PropertyType::ZUBFile, "zubFile").set_intvalue(scene.string("panel"));
    ZUBReader reader(library);
    Node* const root = reader.readNodeGraphFromData(scene.file, nullptr, {});
    const RefPtr<ZintraZubManager> top = reader.getZintraZubManager(), below = top->getSubManager("panel");

    EXPECT_EQ(top->runBehaviacWhitFunName("show", {}, {}), "open::1");
    EXPECT_EQ(top->runBehaviacWhitFunName("show", {{"a", true}}, {{"b", "c"}}), "open::2");
    EXPECT_EQ(top->runBehaviacWhitFunName("hide", {}, {}), "");
    EXPECT_NE(log.back().find("no function hide"), std::string::npos);

    // One press starts a tree in both files. The outer one has had two runs by function before,
    // and the failed \"hide\" took no number, so it reaches three.
    dynamic_cast<ControlButton&>(*below->getNode("ok")).sendEvent(Control::TouchUpInside);
    EXPECT_EQ(countRuns(below), 1);
    EXPECT_EQ(countRuns(top), 3);

    // Messages reach files on stage only.
    below->messageSend("hello", "you");
    // Four are the three from before and the run started by counting them. The message has added
    // nothing.
    EXPECT_EQ(countRuns(top), 4);
    screen.scene->addChild(root);
    below->messageSend("hello", "you");
    // The previous count was the fifth run and the message starts the sixth.
    EXPECT_EQ(countRuns(top), 6);
}

TEST_F(ZintraZubManagerTest, TreesKnowANestedFileThatIsTheRootOfTheirs) {
    SceneBuilder panel;
    LumoraInfo::Node& button = panel.addChild(panel.root(), "CCControlButton");
    button.set_zintraname(panel.string("name"));
    button.set_zintrakey(panel.string("ok"));
    save(panel, "panel.lumora");
    // Here the root node is itself the place of the nested file, so no parent node lies between
    // the two. The panel has to be found by its key all the same.
    SceneBuilder scene("ZUBFile");
    bindTree(scene, "count", "btn", "panel::ok");
    scene.root().set_zintrakey(scene.string("panel"));
    scene.add(scene.root(), PropertyType::ZUBFile, "zubFile").set_intvalue(scene.string("panel"));
    ZUBReader reader(library);
    const RefPtr<Node> root = reader.readNodeGraphFromData(scene.file, nullptr, {});
    ZintraZubManager* const below = reader.getZintraZubManager()->getSubManager("panel");
    ASSERT_NE(below, nullptr);
    dynamic_cast<ControlButton&>(*below->getNode("ok")).sendEvent(Control::TouchUpInside);
    EXPECT_EQ(countRuns(reader.getZintraZubManager()), 1);
}

// Trees count the timelines of their scene.
TEST_F(ZintraZubManagerTest, AnOpenSceneKeepsItsTreesWhenAnUpdateComes) {
    save("<tree/>", "step.xml");
    SceneBuilder scene;
    bindTree(scene, "step", "func", "step");
    ZUBReader before(library), after(library);
    const RefPtr<Node> open = before.readNodeGraphFromData(scene.file, nullptr, {});
    // The first scene was read before this folder was there and the second is read after it, both
    // from the same data. Only the second may get the new step.
    const SearchedFolder update;
    update.write("step.xml", "<tree><do call=\"customFunc('', 'count')\"/></tree>");
    const RefPtr<Node> opened = after.readNodeGraphFromData(scene.file, nullptr, {});
    // The old tree is empty, so its manager counts 1 run. The new one starts \"count\" as well,
    // which makes 2.
    for (const auto& [reader, runs] : {std::pair(&before, 1), {&after, 2}}) {
        reader->getZintraZubManager()->runBehaviacWhitFunName("step", {}, {});
        EXPECT_EQ(countRuns(reader->getZintraZubManager()), runs);
    }
}

TEST_F(ZintraZubManagerTest, TreesComeFromAResourcePackToo) {
    // The tree is stored only under the name the pack gives, so without the mapping it could not
    // start. The run keeps the name that the scene uses.
    static struct : ResourcePack {
        void mapName(std::string&, std::string& file) override {
            if (file == "packed.xml") file = "p1";
        }
        bool cached(const std::string&, Data&) override { return false; }
        bool isEnciphered(const std::string&) override { return false; }
        void decipher(uint8_t*, size_t) override {}
        void offer(const std::string&, const uint8_t*, size_t) override {}
    } pack;
    save("<tree/>", "p1");
    SceneBuilder scene;
    bindTree(scene, "packed", "func", "step");
    ZUBReader reader(library);
    const RefPtr<Node> root = reader.readNodeGraphFromData(scene.file, nullptr, {});
    // The pack comes after the scene was read, so the file has to be looked up through it when the
    // tree starts.
    FileUtils::getInstance()->setResourcePack(&pack);
    EXPECT_EQ(reader.getZintraZubManager()->runBehaviacWhitFunName("step", {}, {}), "packed::1");
    // The file service is shared by all tests and would go on mapping names for them.
    FileUtils::getInstance()->setResourcePack(nullptr);
}

TEST_F(ZintraZubManagerTest, AMessageTreeThatSendsItsOwnMessageEndsWithALine) {
    save("<tree><do call=\"messageSend('', 'again', '')\"/></tree>", "again.xml");
    SceneBuilder scene;
    bindTree(scene, "again", "msg", "again");
    ZUBReader reader(library);
    screen.scene->addChild(reader.readNodeGraphFromData(scene.file, nullptr, {}));
    // With two listeners on stage the trees could keep waking each other for ever, even if each
    // file only watched its own calls.
    screen.scene->addChild(read(scene));  // each wakes the other as well
    // Only lines from the message itself may be counted below.
    log.clear();
    reader.getZintraZubManager()->messageSend("again", "");
    ASSERT_EQ(log.size(), 2u) << "one for each file";
    EXPECT_NE(log[0].find("starts itself"), std::string::npos);
    EXPECT_GT(countRuns(reader.getZintraZubManager()), 0) << "other trees start as before";
}
