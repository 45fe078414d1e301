/*
 * Checks what runs before a game begins: data upgrades, log prefixes, a weighted ID pool and the
 * fitting of the design size into a window. LibVersion and LibBugly are reached through static
 * calls, and the stored version and the log sink outlive a test. So the tests clear the one
 * beforehand and take the other out afterwards.
 */
#include <gtest/gtest.h>

#include <map>

#include "_Lib/LibBugly.h"
#include "_Lib/LibEditor.h"
#include "_Lib/LibIDPool.h"
#include "_Lib/LibVersion.h"
#include "engine/files/UserStore.h"
#include "engine/scene/Director.h"
#include "engine/scene/GLView.h"
#include "engine/services/Log.h"

TEST(LibVersion, OlderDataIsBroughtUpOnce) {
    engine::UserStore::getInstance()->remove("2024_1_27_LibVersion_version");
    int steps = 0;
    EXPECT_EQ(LibVersion::getVersion(), 0);
    // Three starts in a row: the first finds 0, which is less than 129, runs the step and stores
    // 129. The other two then skip it.
    for (int start = 0; start < 3; ++start) {
        LibVersion::isLessThan(129, [&] { ++steps; });
        LibVersion::upgrade(129);
    }
    EXPECT_EQ(steps, 1);
}

TEST(LibBugly, LinesCarryTheirPartsAndAreNotRepeated) {
    std::string lines;
    engine::setLogSink([&](int, const std::string&, const std::string& text) { lines += text + "\n"; });
    // Set before setEnable(true), this part writes no line and is missing from the later prefixes.
    LibBugly::setPart(3, "lost");
    LibBugly::setEnable(true);
    LibBugly::setPart(2, "30");
    LibBugly::setPart(1, "A");
    // A text is dropped when it equals the one just before; the last "hello" follows "other" and
    // is written again.
    for (const char* text : {"hello", "hello", "other", "hello"}) LibBugly::logStr(text);
    LibBugly::logTime("");
    // The sink holds a reference to the local lines, so it has to go before the test returns.
    engine::setLogSink({});
    EXPECT_EQ(lines, "setPart:30/\nsetPart:A/30/\nA/30/hello\nA/30/other\nA/30/hello\nA/30/time:0\n");
}

TEST(LibIDPool, DrawsByChancesAndStepsRound) {
    LibIDPool pool;
    EXPECT_EQ(pool.getOneIDByPR(), 0);
    pool.setIDs(29, 31);
    // The weights belong to 29, 30 and 31: 30 is not drawn, and 29 gets 1 of 4 parts, about 1000
    // of 4000 draws.
    pool.setPRs({1, 0, 3});
    std::map<int, int> draws;
    for (int i = 0; i < 4000; ++i) ++draws[pool.getOneIDByPR()];
    EXPECT_EQ(draws.size(), 2u);
    EXPECT_NEAR(draws[29], 1000, 200);
    EXPECT_EQ(pool.getOneID(31, true, false), 29);
    EXPECT_EQ(pool.getOneID(29, false, false), 31);
    EXPECT_EQ(pool.getOneID(30, true, false), 31);
    EXPECT_EQ(pool.getOneID(7, true, false), 29);  // unknown
}

TEST(LibEditor, ShowsTheWholeBasePictureInEveryWindow) {
    // The scale is chosen so that 640x1136 fits whole: 1080x1920 keeps the width (1920 * 640 /
    // 1080 = 1137.78), the wider 1536x2048 keeps the height (1536 * 1136 / 2048 = 852).
    const struct {
        int width, height;
        engine::Size shown;
    } windows[] = {{1080, 1920, {640, 1137.78f}}, {1080, 2400, {640, 1422.22f}}, {1536, 2048, {852, 1136}}};
    for (const auto& [width, height, shown] : windows) {
        engine::Director::getInstance()->setView(engine::GLView::create("Test", width, height));
        int inits = 0;
        LibEditor editor;
        for (int i = 0; i < 2; ++i) editor.setUp({{1000, 1000}, true, [&] { ++inits; }});
        EXPECT_EQ(inits, 1);
        const engine::Size size = engine::Director::getInstance()->getWindowSize();
        EXPECT_NEAR(size.width, shown.width, 0.1);
        EXPECT_NEAR(size.height, shown.height, 0.1);
    }
}

TEST(LibEditor, IsDeafOutsideTheEditor) {
    int calls = 0;
    LibEditor editor;
    const auto count = [&] { ++calls; };
    editor.setUp({{1000, 1000}, false, count});
    editor.exec(count);
    EXPECT_EQ(calls, 0);
    EXPECT_EQ(editor.removePathFast("a/b"), "");
    editor.setUp({{}, true, count});
    editor.exec(count);
    EXPECT_EQ(calls, 1);
    EXPECT_EQ(editor.removePathFast("a/b"), "b");
}
