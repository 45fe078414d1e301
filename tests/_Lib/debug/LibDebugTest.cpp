/*
 * Runs the debug overlay in a 640x1136 window and checks its main switch, its log, the reports
 * made from it and its lists of files. An Overlay object stands for one start of the game. What
 * the switch remembers passes from one overlay to the next through UserStore, while log lines and
 * log path are static members of LibDebug. The fixture wipes both kinds of state before each test.
 * Much of the overlay's work happens while frames are shown, so the tests show some before they
 * look.
 */
#include "_Lib/debug/LibDebug.h"

#include "engine/files/FileUtils.h"
#include "engine/files/UserStore.h"
#include "engine/scene/ColorLayer.h"
#include "engine/scene/Scene.h"
#include "engine/time/Scheduler.h"
#include "platform/engine/files/TestPackage.h"
#include "support/Finger.h"
#include "support/Screen.h"

using namespace engine;

namespace {

using Window = ScreenOf<640, 1136>;

// The overlay as the next start of the game would make it.
class Overlay : public LibDebug {
public:
    Overlay() { setEnable(true); }
    // The scheduler outlives the overlay, and an update left in it would be called on a destroyed
    // object.
    ~Overlay() override { Director::getInstance()->getScheduler()->unscheduleUpdate(this); }
};

// Starts each test with the switch off and at its first place, and with an empty log and no log
// path, whatever the test before has left.
class LibDebugTest : public testing::Test {
protected:
    LibDebugTest() {
        for (const char* key : {"2021_11_02_20_14_LibDebugData_NodeVisible",
                                "2022_03_11_15_27_LibDebug_DragMove_mainSwitch__X__",
                                "2022_03_11_15_27_LibDebug_DragMove_mainSwitch__Y__"}) {
            UserStore::getInstance()->remove(key);
        }
        LibDebug::AllLog.clear();
        LibDebug::LogFilePath.clear();
    }

    Node* addNode() {
        Node* node = Node::create();
        window.scene->addChild(node);
        return node;
    }
    // The main switch stands there at first.
    void clickSwitch() {
        Finger().tap({320, 1056});
        window.show(0.1f);
    }
    // Sorting puts the children in drawing order, so the last one lies on top; where the tests
    // call this, that is the main switch. The scene must have at least one child.
    Node* topmost() const {
        window.scene->sortAllChildren();
        return window.scene->getChildren().back();
    }

    Window window;
};

}  // namespace

TEST_F(LibDebugTest, NothingIsSeenOrKeptWithoutTheOverlay) {
    LibDebug off;
    off.setEnable(false);
    int calls = 0;
    EXPECT_FALSE(off.isEnable([&] { ++calls; }));
    Node* node = addNode();
    off.addDebugNodes({node});
    // A disabled overlay takes the node out of the scene instead of hiding it, which is also why
    // the scene has no children below.
    EXPECT_FALSE(node->getParent());
    EXPECT_FALSE(off.visualLog("line"));
    EXPECT_TRUE(LibDebug::AllLog.empty());
    EXPECT_EQ(off.getLogReport(LibDebug::FullLog), "");
    off.skipScene();
    off.setCursorEnable(true);
    EXPECT_EQ(window.scene->getChildrenCount(), 0u);
    // The count is checked before isRelease gets a callback of its own.
    EXPECT_EQ(calls, 0);
    EXPECT_TRUE(LibDebug::isDebug() != LibDebug::isRelease([&] { ++calls; }));
}

TEST_F(LibDebugTest, TheSwitchShowsDebugNodesAlsoAtTheNextStart) {
    Node* node = addNode();
    {
        Overlay overlay;
        overlay.addDebugNodes({node});
        window.show(0.1f);
        EXPECT_FALSE(node->isVisible());
        clickSwitch();
        EXPECT_TRUE(node->isVisible());
        clickSwitch();
        EXPECT_FALSE(node->isVisible());
        // The third click leaves the switch on, and that is the state the next overlay has to find
        // in the store.
        clickSwitch();
        // The overlay's destructor leaves the switch in the scene, so it is taken out by hand
        // before another overlay brings its own.
        topmost()->removeFromParent();
    }
    Overlay overlay;
    overlay.addDebugNodes({node});
    Node* global = addNode();
    overlay.addGlobalDebugNodes({global});
    // The stored state counts as soon as the node is added, without a click or a frame. The global
    // node stays hidden although the same state is on.
    EXPECT_TRUE(node->isVisible());
    EXPECT_FALSE(global->isVisible());
}

TEST_F(LibDebugTest, TheSwitchGoesWithEverySceneAndStaysWhereItWasDragged) {
    {
        Overlay overlay;
        window.show(0.1f);
        Finger().down({320, 1056}).move({100.7f, 50.2f}).up();
        window.show(0.1f);
        const Node* mainSwitch = topmost();
        // The switch hangs in the scene and would be lost with it. The same node, not a new one,
        // has to turn up in the next scene.
        window.scene = Scene::create();
        Director::getInstance()->replaceScene(window.scene);
        window.show(0.1f);
        EXPECT_EQ(topmost(), mainSwitch);
        topmost()->removeFromParent();
    }
    Overlay overlay;
    window.show(0.1f);
    // The position is stored in whole numbers with the fraction cut off: 100.7 and 50.2 come back
    // as 100 and 50.
    EXPECT_EQ(topmost()->getPosition(), Vec2(100, 50));
}

TEST_F(LibDebugTest, TheSwitchOfALargerWindowIsSeenInASmallerOne) {
    UserStore::getInstance()->setInt("2022_03_11_15_27_LibDebug_DragMove_mainSwitch__X__", 1100);
    UserStore::getInstance()->setInt("2022_03_11_15_27_LibDebug_DragMove_mainSwitch__Y__", 800);
    Overlay overlay;
    window.show(0.1f);
    // x = 1100 lies beyond the window and is brought back to its edge at 640; y = 800 fits into
    // 1136 and stays.
    EXPECT_EQ(topmost()->getPosition(), Vec2(640, 800));
}

TEST_F(LibDebugTest, LongLinesAreBrokenAndUntrackedPlayersMarked) {
    Overlay overlay;
    // Lines are broken after 50 characters: 120 become 50, 50 and 20.
    overlay.visualLog(std::string(120, 'x'));
    // Characters count, not bytes: the first one takes three bytes in UTF-8 but one place, so 49 x
    // fill its line and the fiftieth goes to the next. The line break in the text starts the count
    // anew.
    overlay.visualLog("第" + std::string(50, 'x') + "\ny");
    overlay.visualLog("GT", "event", {{"b", "2"}, {"a", "1"}});
    // With a state of 0 a line gets the mark at its end. The function is static, so the old one is
    // put back for whatever logs later.
    const auto before = std::exchange(LibDebug::getStatisticsState, [] { return 0; });
    overlay.visualLog("line");
    LibDebug::getStatisticsState = before;
    const std::string full(50, 'x');
    EXPECT_EQ(LibDebug::AllLog, (std::vector<std::string>{
                                    full + "\n" + full + "\n" + std::string(20, 'x') + "\n",
                                    "第" + std::string(49, 'x') + "\nx\ny\n",
                                    "平台:GT\n事件:event\n参数:a:1,b:2,\n",
                                    "line\t(不传GT)\n",
                                }));
}

TEST_F(LibDebugTest, ReportsCountLinesAndGoIntoNumberedFiles) {
    FileUtils* files = FileUtils::getInstance();
    const std::string folder = files->writablePath() + "log";
    files->createFolder(folder);
    // With VisualLog1.txt there and VisualLog2.txt gone, 2 is the first free number.
    files->removeFile(folder + "/VisualLog2.txt");
    files->writeText("", folder + "/VisualLog1.txt");

    Overlay overlay;
    // A folder that does not exist is refused, and the path stays empty.
    overlay.setLogPath(folder + "/missing");
    EXPECT_EQ(LibDebug::LogFilePath, "");
    overlay.setLogPath(folder);
    for (const char* line : {"score 10", "score 25", "other", "score 10"}) overlay.visualLog(line);
    // The newest line comes first and gets number 1, so the four lines stand in the reverse order
    // of their logging.
    EXPECT_EQ(files->readText(folder + "/VisualLog2.txt"),
              "[1]\nscore 10\n\n[2]\nother\n\n[3]\nscore 25\n\n[4]\nscore 10\n\n");
    // The first report counts equal lines and sorts them by their text.
    EXPECT_EQ(files->readText(folder + "/VisualLog2Report.txt"),
              "1\tother\t\n2\tscore 10\t\n1\tscore 25\t\n");
    // The second report puts %d in place of numbers before it counts, so two "score 10" and one
    // "score 25" become 3 times "score %d".
    EXPECT_EQ(files->readText(folder + "/VisualLog2Report2.txt"), "1\tother\t\n3\tscore %d\t\n");
}

TEST_F(LibDebugTest, ListsFiles) {
    // The names are the keys below "path". They are listed in alphabetical order, although b.png
    // comes first here.
    writePackageFile("bin/Data/mainData", R"({"path": {"b.png": "1", "a.png": "2"}})");
    writePackageFile("res/one.txt", "");
    FileUtils* files = FileUtils::getInstance();
    files->createFolder(files->writablePath() + "listed/below");
    Overlay overlay;
    overlay.logFilesInBigFile("");
    overlay.logFilesInAndroidWrite("res");
    // A missing folder still logs an entry, with no names in it.
    overlay.logFilesInAndroidWrite("missing");
    overlay.logFilesInAppleWrite("listed");
    EXPECT_EQ(LibDebug::AllLog,
              (std::vector<std::string>{"\na.png\nb.png\n", "\none.txt\n", "\n", "\nbelow\n"}));
}

TEST_F(LibDebugTest, TheLogOpensOverTheSceneUntilItIsClosed) {
    window.scene->addChild(ColorLayer::create({60, 90, 160, 255}));
    Overlay overlay;
    overlay.visualLog("nobody looks");
    window.show(0.1f);
    clickSwitch();
    const size_t before = window.scene->getChildrenCount();
    overlay.skipScene();
    overlay.visualLog("Score: 120\nThe board is full, and this line is so long that it has to be broken");
    overlay.visualLog("GT", "level_end", {{"level", "7"}, {"time", "93"}});
    window.show(0.1f);
    EXPECT_EQ(window.scene->getChildrenCount(), before + 1);  // the mark
    // The log takes the place of the mark once that is gone: two frames later the count is before
    // + 1 again, and a tap brings it back to before.
    window.scene->removeChild("2022_03_09_15_50_LibDebug_SkipSceneNodeName");
    window.show(0.1f);
    window.show(0.1f);
    EXPECT_EQ(window.scene->getChildrenCount(), before + 1);  // the log
    Finger().tap({320, 100});
    EXPECT_EQ(window.scene->getChildrenCount(), before);
}
