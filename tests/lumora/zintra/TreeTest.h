/*
 * Builds the stage on which tree tests run and offers short ways to start trees and let time pass.
 * The constructor writes two scene texts, turns them into scene files, reads the outer one and
 * puts it on the screen. Tests then write steps as lines, which become a tree file that the
 * manager runs. As an observer of both managers, the fixture collects what the trees report, and
 * the status of a run is looked up from there.
 */
#pragma once

#include <map>
#include <sstream>
#include <string>
#include <vector>

#include "lumora/reader/SceneTest.h"
#include "lumora/zintra/TreeRunObserver.h"
#include "lumora/zintra/ZintraZubManager.h"
#include "support/MakeScene.h"
#include "trees/TreeWorkspace.h"

namespace lumora {

// A scene on stage with a panel in a file of its own, and trees to run in it. Both files have the same nodes
// by key. Whatever trees report is noted.
class TreeTest : public SceneTest, public TreeRunObserver {
protected:
    TreeTest() {
        const std::string content = R"(
    CCNode logic=box
        position: 10 20
        CCSprite logic=picture
            position: 1 2
    CCLabelTTF logic=label
    CCProgressTimer logic=bar
    CCControlButton logic=button
    SkeletonAnimation logic=doll
    SkeletonAnimation4 logic=doll4
timeline come 0.5s
timeline idle 1s
trees
    none: function none
)";
        save("CCNode" + content, "scenes/panel.scene");
        // The panel stands at (100, 0) while its nodes have the same places as those outside. The
        // picture is thus at 10 + 1 = 11 in the outer file and at 111 in the panel.
        save("CCNode\n    ZUBFile logic=panel\n        zubFile: panel.lumora\n        position: 100 0" +
                 content,
             "scenes/screen.scene");
        save("<tree/>", "scenes/none.xml");
        const std::string folder = engine::FileUtils::getInstance()->searchPaths().front();
        makeScene(folder, "panel.scene", "panel.lumora");
        makeScene(folder, "screen.scene", "screen.lumora");

        ZUBReader reader(library);
        root = reader.readNodeGraphFromFile("screen.lumora");
        manager = reader.getZintraZubManager();
        panel = manager->getSubManager("panel");
        for (ZintraZubManager* file : {manager.get(), panel}) file->setTreeRunObserver(this);
        screen.scene->addChild(root);
    }
    // The workspace outlives the fixture and may still hold running trees. They are cleared here,
    // while the members that the callbacks write to still exist.
    ~TreeTest() override { TreeWorkspace::getInstance()->cleanup(); }

    // 3 points wide and 2 high.
    void savePicture(const std::string& name) {
        // The colours do not matter. Tests recognise the picture by its size.
        const engine::Color4 pixels[6] = {};
        engine::Image image;
        image.init(3, 2, pixels, false);
        image.save(engine::FileUtils::getInstance()->searchPaths().front() + name);
    }

    // A line is a step, "check" and a test, or an element as it is.
    void saveTree(const std::string& name, const std::string& lines) {
        // Lines go into a quoted attribute as they are, so a step must not contain double quotes
        // or other signs that XML reserves. Empty lines add nothing, and a text without steps
        // gives an empty tree.
        std::string xml;
        std::istringstream in(lines);
        for (std::string line; std::getline(in, line);) {
            if (line.starts_with("check ")) {
                xml += "<check test=\"" + line.substr(6) + "\"/>";
            } else {
                xml += line.empty() || line.starts_with('<') ? line : "<do call=\"" + line + "\"/>";
            }
        }
        save("<tree>" + xml + "</tree>", name + ".xml");
    }

    // Runs one of its own. Gives the status of its first tick.
    TreeStatus run(const std::string& lines) {
        // Each call has a name of its own, so a tree that still runs does not have its file
        // overwritten by the next one.
        saveTree("steps" + std::to_string(++count), lines);
        // The name is known only once the call returns. Callbacks during the first tick still see
        // the previous one in this field, while their results are filed under the right run.
        last = manager->runBehaviacTree("steps" + std::to_string(count), {}, {});
        EXPECT_NE(last, "") << lines << (log.empty() ? "" : "\n" + log.back());
        return statusOf(last);
    }
    TreeStatus statusOf(const std::string& runName) const {
        const auto found = ended.find(runName);
        // A run that has not reported its end counts as running. That includes a name that was
        // never started, so this alone does not prove that a tree is alive.
        return found == ended.end() ? TreeStatus::Running : found->second;
    }

    void closeScreen() {
        // The root leaves the stage first, then the fixture lets go of its own references. The
        // plain panel pointer is not cleared and must not be used afterwards.
        root->removeFromParent();
        root.reset();
        manager.reset();
    }

    void pass(float seconds) {
        // Time passes in whole frames, so 0.12 seconds become three frames, or 0.15. The small
        // margin keeps a rounding rest from adding a frame that nobody asked for.
        for (constexpr float frame = 0.05f; seconds > 0.001f; seconds -= frame) screen.show(frame);
    }

    void onTreeStart(const std::string& runName) override { started.push_back(runName); }
    void onTreeEnd(const std::string& runName, int status,
                   const std::map<std::string, std::string>&) override {
        ended[runName] = TreeStatus(status);
    }
    void onTreeStep(const std::string&, const std::string& block) override { steps.push_back(block); }
    void onTreeError(const std::string& json) override { errors.push_back(json); }

    engine::RefPtr<engine::Node> root;
    engine::RefPtr<ZintraZubManager> manager;
    // Not owned: it belongs to the scene and is valid only as long as that holds it.
    ZintraZubManager* panel;
    std::vector<std::string> started, steps, errors;
    std::map<std::string, TreeStatus> ended;  // by run
    std::string last;                         // name of the run started last
    int count = 0;
};

}  // namespace lumora
