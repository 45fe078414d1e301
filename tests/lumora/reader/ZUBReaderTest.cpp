/*
 * Checks how a reader turns scene files into trees of nodes: how it finds and keeps files, in
 * which order it binds nodes and handlers, how it fits nested files in and what it logs when it
 * gives up. Scenes are read straight from memory, or saved first where names, caches or nesting
 * matter. Listener notes the calls it gets in order and serves as owner, root or nested root, so
 * its notes show both what was told and when. Parsed files are kept by name, so a case that
 * rewrites a file and wants it read anew has to empty that cache.
 */
#include "SceneTest.h"
#include "engine/drawing/Sprite.h"
#include "engine/widgets/ControlButton.h"

using namespace engine;

namespace lumora {

namespace {

// An owner, a root or a node of its own class that notes what it is told.
class Listener : public Node,
                 public ZUBSelectorResolver,
                 public ZUBMemberVariableAssigner,
                 public NodeLoaderListener {
public:
    static Listener* create() { return createObject<Listener>(); }

    MenuItemSelector onResolveZUBCCMenuItemSelector(Ref*, const std::string&) override { return nullptr; }
    ControlSelector onResolveZUBCCControlSelector(Ref*, const std::string& name) override {
        // Refuses this one name without a note, so that a case can play an owner that lacks the
        // handler.
        if (name == "unknown") return nullptr;
        told.push_back("resolve " + name);
        return static_cast<ControlSelector>(&Listener::press);
    }
    bool onAssignZUBMemberVariable(Ref*, const std::string& member, Node* node) override {
        told.push_back("member " + member);
        // A bare pointer that does not keep the node: it may be used only while the tree that was
        // read is still there.
        members[member] = node;
        return true;
    }
    void onAssignZUBMemberVariableWithClass(Ref*, const std::string&, Node*,
                                            const std::string& className) override {
        told.push_back("class " + className);
    }
    bool onAssignZUBCustomProperty(Ref*, const std::string& name, const Value& value) override {
        told.push_back("custom " + name + "=" + value.asString());
        return true;
    }
    void onNodeLoaded(Node* node, NodeLoader*) override {
        // The tag tells which node it was, and also whether its properties were already set when
        // the call came.
        told.push_back("loaded " + std::to_string(node->getTag()));
    }
    void press(Ref*, Control::EventType) { told.push_back("press"); }

    std::vector<std::string> told;
    std::map<std::string, Node*> members;
};

class ListenerLoader : public NodeLoader {
public:
    // Only making the node is special here. NodeLoader handles the properties, such as tag, and
    // hands those it does not know, such as speed, to the node as custom ones.
    Node* createNode(Node*, ZUBReader*) override { return Listener::create(); }
};

void nameMember(SceneBuilder& scene, LumoraInfo::Node& node, const std::string& name, int target = 2) {
    // 1 binds the node to the root of its file and 2 to the owner; with 0 the name is told to
    // nobody.
    node.set_membervarassignmenttype(target);
    // The message holds a number from the scene's own list of strings, so a name must come from
    // the same scene as the node.
    node.set_membervarassignmentname(scene.string(name));
}

LumoraInfo::Node& nest(SceneBuilder& scene, LumoraInfo::Node& parent, const std::string& file) {
    LumoraInfo::Node& node = scene.addChild(parent, "ZUBFile");
    // The file is the first property of the node; whatever a caller adds to the returned node
    // comes after it.
    scene.add(node, PropertyType::ZUBFile, "zubFile").set_intvalue(scene.string(file));
    return node;
}

using ZUBReaderTest = SceneTest;

}  // namespace

TEST_F(ZUBReaderTest, OpensFilesByTheirNames) {
    save(SceneBuilder("CCLayer"), "dialog.lumora");
    save(SceneBuilder("CCLayer"), "dialog.batchlumora");
    // The only dot is in the folder's name. The file has to be opened under exactly this name,
    // with no ending added.
    save(SceneBuilder("CCLayer"), "ui.old/dialog");
    // The file itself is sound, but a root of a class without a loader leaves no scene to return.
    save(SceneBuilder("UnknownClass"), "unknown.lumora");
    const struct {
        const char* name;
        const char* file;  // null: no scene
        bool isBatch;
    } cases[] = {
        {"dialog", "dialog.lumora", false},
        {"dialog.batchlumora", "dialog.batchlumora", true},
        {"ui.old/dialog", "ui.old/dialog", false},
        {"", nullptr, false},
        {"missing", nullptr, false},
        {"unknown", nullptr, false},
    };
    for (const auto& [name, file, isBatch] : cases) {
        SCOPED_TRACE(name);
        Node* root = read(name);
        // Compares the two null checks, so a scene where none is expected fails just like a
        // missing one. After this, a null root means that the entry is done.
        ASSERT_EQ(root != nullptr, file != nullptr);
        if (!root) continue;
        // The full name of the file that was opened, not the name that was asked for: "dialog" has
        // to give "dialog.lumora", although a batch file of that name lies beside it.
        EXPECT_EQ(ZUBAnimationManager::fromNode(root)->getZUBFileName(), file);
        EXPECT_EQ(root->getBatchNode() != nullptr, isBatch);
    }
}

TEST_F(ZUBReaderTest, ParsesAFileOnce) {
    save(SceneBuilder(), "popup.lumora");
    ASSERT_TRUE(read("popup"));
    erase("popup.lumora");
    // The new file could not be read, as its root has no loader. A second scene therefore proves
    // that the first parse was used again.
    save(SceneBuilder("UnknownClass"), "popup.lumora");

    EXPECT_TRUE(read("popup"));
}

TEST_F(ZUBReaderTest, KeepsTheBytesOfFilesUntilTheyAreReleased) {
    // A failed lookup must not be remembered, or the file saved in the next line would not be
    // found.
    EXPECT_FALSE(ZUBReader::getBytesFromZUBFileByName("bytes.lumora"));
    save("abc", "bytes.lumora");
    const auto bytes = ZUBReader::getBytesFromZUBFileByName("bytes.lumora");
    ASSERT_TRUE(bytes);
    EXPECT_EQ(bytes->size(), 3u);
    erase("bytes.lumora");
    // Compares the pointers, not the contents: the same buffer has to come back although the file
    // is gone.
    EXPECT_EQ(ZUBReader::getBytesFromZUBFileByName("bytes.lumora"), bytes);
    ZUBReader::releaseAllZUBFileCache();
    EXPECT_FALSE(ZUBReader::getBytesFromZUBFileByName("bytes.lumora"));
}

TEST_F(ZUBReaderTest, BindsNodesToTheirOwnerFromTheRootDown) {
    SceneBuilder scene("Listener");
    // Has to come before the read; without a loader for its root the scene would not load.
    library->registerNodeLoader("Listener", createObject<ListenerLoader>());
    scene.add(scene.root(), PropertyType::Integer, "tag").set_intvalue(1);
    scene.add(scene.root(), PropertyType::Integer, "speed").set_intvalue(5);
    nameMember(scene, scene.root(), "screen");
    LumoraInfo::Node& button = scene.addChild(scene.root(), "NewButton");
    // NewButton has no loader, so the node is made by that of the fallback class. The class name
    // that the root is told is still NewButton.
    button.set_fallbackclassname(scene.string("CCControlButton"));
    nameMember(scene, button, "ok", 1);
    LumoraInfo::BlockControl& click =
        *scene.add(button, PropertyType::BlockControl, "ccControl").mutable_block_control();
    click.set_selectorname(scene.string("onOk"));
    click.set_selectortarget(2);
    click.set_controlevents(Control::TouchUpInside);
    // No loader and no fallback: below the root such a node is left out and the rest is read on,
    // which is why two children are expected from three.
    scene.addChild(scene.root(), "UnknownClass");
    nameMember(scene, scene.addChild(scene.root(), "CCNode"), "unbound", 0);
    const RefPtr<Listener> owner = Listener::create();

    auto* const root = dynamic_cast<Listener*>(read(scene, owner));

    ASSERT_TRUE(root);
    using Texts = std::vector<std::string>;
    // The root is bound to the owner before its children are read, so its name and class come
    // ahead of the handler of the button inside it.
    EXPECT_EQ(owner->told, (Texts{"member screen", "class Listener", "resolve onOk"}));
    // Custom properties arrive first, then the members found among the children, and the loaded
    // call last, when the whole tree below is complete. By then the tag of 1 is set.
    EXPECT_EQ(root->told, (Texts{"custom speed=5", "member ok", "class NewButton", "loaded 1"}));
    EXPECT_EQ(root->getChildrenCount(), 2u);
    // Sent by hand to show that the handler was not just looked up but connected to this event and
    // to the owner.
    dynamic_cast<ControlButton&>(*root->members["ok"]).sendEvent(Control::TouchUpInside);
    EXPECT_EQ(owner->told.back(), "press");
}

TEST_F(ZUBReaderTest, HandlersThatNobodyHasAreTold) {
    SceneBuilder scene("CCControlButton");
    LumoraInfo::BlockControl& click =
        *scene.add(scene.root(), PropertyType::BlockControl, "ccControl").mutable_block_control();
    click.set_selectorname(scene.string("unknown"));
    click.set_selectortarget(2);
    save(scene, "page.lumora");
    const RefPtr<Listener> owner = Listener::create();
    // A handler that is not found costs a log line, but the scene is still returned.
    ASSERT_TRUE(read("page.lumora", owner));
    EXPECT_EQ(log, std::vector<std::string>{"Nobody has the handler unknown of scene page.lumora"});
}

TEST_F(ZUBReaderTest, ListsWhatTheFileNamesForItsOwnerAndItsRoot) {
    SceneBuilder scene("CCNode");
    // Makes two buttons that differ only in whom they are meant for, so a name that lands in the
    // wrong list shows up as a wrong value or a wrong count.
    for (const int target : {1, 2}) {
        const std::string suffix = target == 1 ? "Root" : "Owner";
        LumoraInfo::Node& button = scene.addChild(scene.root(), "CCControlButton");
        nameMember(scene, button, "button" + suffix, target);
        LumoraInfo::BlockControl& click =
            *scene.add(button, PropertyType::BlockControl, "ccControl").mutable_block_control();
        click.set_selectorname(scene.string("on" + suffix));
        click.set_selectortarget(target);
        click.set_controlevents(Control::TouchUpInside);
    }
    const RefPtr<Listener> owner = Listener::create();
    // The case needs the reader afterwards, because the lists for the owner are kept there; those
    // for the root are kept in the root's animation manager.
    ZUBReader reader(library);

    Node* const root = reader.readNodeGraphFromData(scene.file, owner, {200, 100});

    ASSERT_TRUE(root);
    ZUBAnimationManager* const manager = ZUBAnimationManager::fromNode(root);
    Node* const ofRoot = root->getChildren()[0];
    Node* const ofOwner = root->getChildren()[1];
    const auto text = [](const ValueVector& values) {
        // If there is not exactly one value, the text tells how many there were, which makes a
        // failure readable.
        return values.size() == 1 ? values[0].asString() : std::to_string(values.size()) + " values";
    };
    const std::string events = std::to_string(Control::TouchUpInside);
    using Nodes = std::vector<Node*>;
    EXPECT_EQ(text(reader.getOwnerOutletNames()), "buttonOwner");
    EXPECT_EQ(reader.getOwnerOutletNodes().items(), Nodes{ofOwner});
    EXPECT_EQ(text(reader.getOwnerCallbackNames()), "onOwner");
    EXPECT_EQ(reader.getOwnerCallbackNodes().items(), Nodes{ofOwner});
    EXPECT_EQ(text(reader.getOwnerCallbackControlEvents()), events);
    EXPECT_EQ(text(manager->getDocumentOutletNames()), "buttonRoot");
    EXPECT_EQ(manager->getDocumentOutletNodes(), Nodes{ofRoot});
    EXPECT_EQ(text(manager->getDocumentCallbackNames()), "onRoot");
    EXPECT_EQ(manager->getDocumentCallbackNodes(), Nodes{ofRoot});
    EXPECT_EQ(text(manager->getDocumentCallbackControlEvents()), events);
}

TEST_F(ZUBReaderTest, NodesFadeWithTheirParent) {
    SceneBuilder scene;
    scene.addChild(scene.root(), "CCSprite");
    Node* const root = read(scene);
    ASSERT_TRUE(root);
    root->setOpacity(100);
    // The child has no opacity of its own in the file and is fully opaque, so it shows the 100 of
    // its parent. The file does not ask for this passing on; the reader has to switch it on.
    EXPECT_EQ(root->getChildren().front()->getDisplayedOpacity(), 100);
}

TEST_F(ZUBReaderTest, PutsTheRootOfANestedFileInItsPlace) {
    SceneBuilder panel("CCSprite");
    // The nested root's own position, which has to give way to the 30 written at the place where
    // the file is nested.
    panel.add(panel.root(), PropertyType::Position, "position").mutable_position()->set_x(7);
    save(panel, "ui/panel.batchlumora");
    SceneBuilder scene;
    // Named with an old ending. As only a batch file of that name exists, the reader has to find
    // that one.
    LumoraInfo::Node& place = nest(scene, scene.root(), "ui/panel.ccb");
    scene.add(place, PropertyType::Position, "position").mutable_position()->set_x(30);
    scene.add(place, PropertyType::Integer, "tag").set_intvalue(9);
    scene.add(place, PropertyType::Check, "visible").set_boolvalue(false);

    Node* root = read(scene);

    ASSERT_TRUE(root);
    Node* const nested = root->getChildren().front();
    // The nested root stands directly in the tree, with no extra node around it, and so takes over
    // the position, tag and visibility of its place.
    EXPECT_TRUE(dynamic_cast<Sprite*>(nested));
    EXPECT_EQ(nested->getPosition(), Vec2(30, 0));
    EXPECT_EQ(nested->getTag(), 9);
    EXPECT_FALSE(nested->isVisible());
    EXPECT_TRUE(nested->getBatchNode());
    EXPECT_EQ(ZUBAnimationManager::fromNode(nested)->getZUBFileName(), "ui/panel.batchlumora");
    // Every file has its own manager, so that the timelines of the nested one stay apart from
    // those around it.
    EXPECT_NE(ZUBAnimationManager::fromNode(root), ZUBAnimationManager::fromNode(nested));
}

// The nested file holds a node of the same class, which must not take the outer one's properties along.
TEST_F(ZUBReaderTest, KeepsCustomPropertiesToTheirNode) {
    save(SceneBuilder(), "inner.lumora");
    SceneBuilder panel("Listener");
    library->registerNodeLoader("Listener", createObject<ListenerLoader>());
    nest(panel, panel.root(), "inner");
    save(panel, "panel.lumora");
    SceneBuilder scene;
    LumoraInfo::Node& place = scene.addChild(scene.root(), "ZUBFile");
    // Written before the file on purpose: when this property is read the nested root does not
    // exist yet, so it has to be held back while the panel, with a nested file of its own, is
    // read.
    scene.add(place, PropertyType::Float, "price").set_floatvalue(2.5f);
    scene.add(place, PropertyType::ZUBFile, "zubFile").set_intvalue(scene.string("panel"));

    Node* root = read(scene);

    ASSERT_TRUE(root);
    const auto& nested = dynamic_cast<Listener&>(*root->getChildren().front());
    // The panel is complete before the properties of its place reach it, hence the order, and the
    // tag is still the default of -1. The price must arrive once and at this node.
    EXPECT_EQ(nested.told, (std::vector<std::string>{"loaded -1", "custom price=2.5"}));
}

// Only the first overriding property is held to what the nested file declares.
TEST_F(ZUBReaderTest, OverridesWhatANestedFileDeclares) {
    SceneBuilder panel;
    // Declares opacity as open to change from outside. Colour is not declared, which the two
    // orders below make use of.
    panel.addOverride(panel.root(), PropertyType::Byte, "opacity").set_intvalue(50);
    save(panel, "panel.lumora");
    const auto readWith = [&](bool declaredFirst) {
        SceneBuilder scene;
        LumoraInfo::Node& place = nest(scene, scene.root(), "panel");
        if (declaredFirst) scene.addOverride(place, PropertyType::Byte, "opacity").set_intvalue(90);
        scene.addOverride(place, PropertyType::Color3, "color").mutable_color3()->set_r(7);
        if (!declaredFirst) scene.addOverride(place, PropertyType::Byte, "opacity").set_intvalue(90);
        // The nodes are not kept, but they last until the end of the frame and none is shown in
        // this case.
        return read(scene)->getChildren().front();
    };

    // Opacity comes first and is declared, so the colour behind it is accepted too.
    const Node* const both = readWith(true);
    EXPECT_EQ(both->getOpacity(), 90);
    EXPECT_EQ(both->getColor(), (Color3{7, 0, 0}));
    // Now the undeclared colour comes first and is dropped, which leaves white; the opacity after
    // it still counts.
    const Node* const second = readWith(false);
    EXPECT_EQ(second->getOpacity(), 90);
    EXPECT_EQ(second->getColor(), Color3::white);
}

TEST_F(ZUBReaderTest, GivesUpWithOneLogLine) {
    SceneBuilder own;
    // A file that names itself would be read without end, so the reader has to notice it. The line
    // names own.lumora and not main.lumora, as the circle lies in there.
    nest(own, own.root(), "own");
    save(own, "own.lumora");
    const auto nestMissing = [](SceneBuilder& scene, LumoraInfo::Node& node) {
        LumoraInfo::Node& place = nest(scene, node, "missing");
        nameMember(scene, place, "panel");
        place.set_zintraname(scene.string("面板"));
    };
    const struct {
        std::function<void(SceneBuilder&, LumoraInfo::Node&)> spoil;
        const char* line;
    } cases[] = {
        {nestMissing, "文件【main.lumora】节点名字【panel】zintraName【面板】加载失败了"},
        {[](auto& scene, auto& node) { nest(scene, node, "own"); }, "文件【own.lumora】嵌套了自己"},
        {[](auto& scene, auto& node) { scene.add(node, PropertyType(49), "x"); },
         "文件【main.lumora】zintraName【】无法解析的属性类型【49】"},
        {[](auto& scene, auto& node) { scene.add(node, PropertyType(-1), "x"); },
         "文件【main.lumora】zintraName【】无法解析的属性类型【-1】"},
        {[](auto& scene, auto& node) {
             auto& particles = scene.addChild(node, "PLWParticleSystem");
             // The property is there but names no picture, so the emitter gets no texture and the
             // whole scene is given up.
             scene.add(particles, PropertyType::Texture, "texture");
         },
         "PLWCCParticleSystemQuadLoader得到一个空的Texture2D"},
    };
    for (const auto& [spoil, line] : cases) {
        SCOPED_TRACE(line);
        SceneBuilder scene;
        // The fault is put one level below the root, to show that it fails the whole scene and not
        // just its branch.
        spoil(scene, scene.addChild(scene.root(), "CCNode"));
        save(scene, "main.lumora");
        // main.lumora has new contents in each round, and without this the scene parsed in the
        // first round would be used again.
        LumoraProtobufCache::getInstance()->removeAllLumoraInfo();
        log.clear();

        EXPECT_FALSE(read("main"));

        // Exactly one line: the levels above the fault have to pass the failure on without logging
        // it again.
        EXPECT_EQ(log, std::vector<std::string>{line});
    }
}

TEST_F(ZUBReaderTest, TellsTreesOfTheFilesBelowThem) {
    // Marks a file as having trees. The outer scene and the panel get the mark, the innermost file
    // does not.
    const auto carryTrees = [](SceneBuilder& scene) { scene.file.mutable_zintra()->set_hastrees(true); };
    SceneBuilder inner;
    inner.root().set_zintraname(inner.string("title"));
    inner.root().set_zintrakey(inner.string("t"));
    save(inner, "inner.lumora");
    SceneBuilder panel;
    carryTrees(panel);
    nest(panel, panel.root(), "inner").set_zintrakey(panel.string("b"));
    save(panel, "panel.lumora");
    SceneBuilder scene;
    carryTrees(scene);
    // The key, the name and the type come back in another arrangement: the table is asked by type,
    // then by name, and gives the key, so "btn" and "shop" lead to "OpenShop".
    auto& tree = (*scene.file.mutable_zintra()->mutable_zintratrees())["OpenShop"];
    tree.set_treename("shop");
    tree.set_treetype("btn");
    // The keys of nested places form a path. The panel is "a" here and the inner file is "b"
    // inside it, so from the top the inner file is "a::b".
    nest(scene, scene.root(), "panel").set_zintrakey(scene.string("a"));
    ZUBReader reader(library);

    Node* root = reader.readNodeGraphFromData(scene.file, nullptr, {});

    ASSERT_TRUE(root);
    ZintraZubManager* const top = reader.getZintraZubManager();
    EXPECT_EQ(top->treeTables["btn"]["shop"], "OpenShop");
    ASSERT_TRUE(top->getSubManager("a") && top->getSubManager("a::b"));
    // Going step by step or by the whole path has to lead to the same manager, not to a copy.
    EXPECT_EQ(top->getSubManager("a")->getSubManager("b"), top->getSubManager("a::b"));
    EXPECT_EQ(top->getNode("a"), root->getChildren().front());
    // The root of the inner file has two names: its own key "t" within its file, and the path of
    // its place when seen from the top.
    EXPECT_EQ(top->getSubManager("a::b")->getNode("t"), top->getNode("a::b"));
    EXPECT_EQ(reader.getZintraZubManagerMapPtr()->size(), 2u) << "files with trees only";

    ZUBReader plain(library);
    plain.readNodeGraphFromFile("inner");
    // Read by itself, the inner file has no trees and no file with trees above it, so no manager
    // is made. Within the panel it did have one.
    EXPECT_FALSE(plain.getZintraZubManager());
}

}  // namespace lumora
