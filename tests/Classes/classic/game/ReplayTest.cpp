// Recorded games play themselves, alone and beside the player's own.

#include "Classes/classic/replay/CVexaBoardVSMan.h"
#include "Classes/dealing/BlockShapeSystem.h"
#include "Play.h"

using json11::Json;

namespace {

// The log of a game that was dealt twice.
std::string twoDeals() {
    // The low byte holds the pattern and the bits above it are all set, which reads as -1. So -256
    // | 1 is -255 and stands for {-1, 1}, and -256 alone for {-1, 0}.
    const auto deal = [](int second) { return Json::array{0, Json::array{-256, -256 | second, -256}}; };
    const Json move = Json::array{1, 0.1, 0, 0, 0.1, 1, Json::array{}, Json::array{}};
    return Json(Json::object{{"b", 3},
                             {"g", 0},
                             {"l", 21},
                             {"n", 1},
                             {"p", "null"},
                             {"r", 1},
                             {"o", Json::array{deal(1), move, move, move, deal(2), move}}})
        .dump();
}

}  // namespace

TEST_F(Play, ARecordedGamePlaysItself) {
    g_bCfg.recordGames = true;
    // Row 0 lacks column 7. The first dot fills it, so the record holds a cleared line as well as
    // a plain placement.
    openWith({"xxxxxxx.", "x"}, {Dot, BarOf3, Dot});
    put(0, {5, -2});
    put(2, {1, 1});
    wait(1);
    const std::string played = rows();
    const int score = board()->getGame().score;
    const std::string log = board()->getRecord()->serialize().dump();

    // Switched off so that the replay is not recorded in its turn.
    g_bCfg.recordGames = false;
    layer->_onStart(false, log);
    // Without this the wait below could end at once, on a board that has not been replayed.
    EXPECT_NE(rows(), played);
    waitForReplay([&] { return rows() == played; });
    EXPECT_EQ(rows(), played);
    EXPECT_EQ(board()->getGame().score, score);
    EXPECT_EQ(data.getLevel(), 21) << "a replay is no game of the player's";
}

// Testers watch recorded games on boards that deal by themselves.
TEST_F(Play, ARecordedGameHasItsOwnShapes) {
    // Returns nothing, as ASSERT_TRUE demands of the function it stands in.
    const auto expectItsShapes = [this] {
        wait(1);
        const std::vector<int> ids = {12, 91, 5};
        for (size_t slot = 0; slot < ids.size(); ++slot) {
            ASSERT_TRUE(board()->getShapes()[slot]);
            EXPECT_EQ(board()->getShapes()[slot]->getCells(),
                      layer->getShapeSystem()->getShapeTposesGlobal(ids[slot]));
        }
    };
    open();
    // Here the shapes come from a saved position, a JSON text inside the log, with the same pairs
    // that openWith() writes.
    layer->_onStart(false, R"({"b": 3, "l": 21, "p": "{\"_shape\": [[-1, 12], [-1, 91], [-1, 5]]}"})");
    expectItsShapes();
    // The same shapes as a packed deal: -244 is -256 + 12, -165 is -256 + 91 and -251 is -256 + 5.
    const std::string log = R"({"b": 3, "l": 21, "n": 1, "o": [[0, [-244, -165, -251]]]})";
    layer->_onStart(false, log);
    expectItsShapes();
    EXPECT_EQ(text("lbGameScore"), "OK");
    layer->_onStart(true, "");
    EXPECT_EQ(text("lbGameScore"), "Score");
    // The third way in: the versus screen takes its log from this key when it opens.
    engine::UserStore::getInstance()->setText("recordTest", log);
    open(true);
    expectItsShapes();
}

TEST_F(Play, ALogThatCannotBeReadIsAnEmptyGame) {
    openWith({"x"}, {Dot, Dot, Dot});
    const std::string stored = engine::UserStore::getInstance()->getText(stateKey);
    // Text that is no JSON, a log without operations, operations that are too short or no lists,
    // negative patterns, and a deal of four shapes. After each the board must still have shapes.
    for (const char* log :
         {"no log", R"({"b": 3, "l": 21, "n": 1})", R"({"b": 99, "o": [[1, 0, 9], [7], [0, [-1, 5]], "x"]})",
          R"({"b": 4, "g": 1, "n": 1})", R"({"b": 3, "g": -7, "n": 1})",
          R"({"b": 3, "n": 1, "o": [[0, [-1, -1, -1]]]})", R"({"b": 3, "n": 1, "o": [[0, [0, 0, 0, 0]]]})",
          R"({"b": 3, "n": 1, "o": [[0, [0, 0, 0]], [1, 0, 0, 0, 0, 0, [0, 0], [900, 0]]]})"}) {
        layer->_onStart(false, log);
        wait(2);
        EXPECT_FALSE(board()->shouldRefreshShape());
        EXPECT_EQ(board()->getLeaderBoardKey(), "");
    }
    // Saving during a replay must leave the player's own stored game untouched.
    board()->saveWhenAppTerminate();
    EXPECT_EQ(engine::UserStore::getInstance()->getText(stateKey), stored);
}

// The last operation is never looked at, so the third deal is the board's own.
TEST_F(Play, TheOwnBoardIsDealtWhatTheRecordedOneWas) {
    openWith({}, {Dot, Dot, Dot});
    CVexaBoardVSMan own(layer, Record::create(twoDeals()));
    EXPECT_EQ(own.getRefreshPatterns(), (Deal{{-1, 0}, {-1, 1}, {-1, 0}}));
    // Passes over the three moves to the second deal. The cursor then stands at 6, the number of
    // operations, and a further deal does not move it.
    EXPECT_EQ(own.getRefreshPatterns(), (Deal{{-1, 0}, {-1, 2}, {-1, 0}}));
    EXPECT_EQ(own.getPlayedRecord().cursor, 6);
    EXPECT_EQ(own.getRefreshPatterns().size(), 3u);
    EXPECT_EQ(own.getPlayedRecord().cursor, 6);
}

TEST_F(Play, TwoBoardsPlaySideBySide) {
    g_bCfg.recordGames = true;
    open();
    put(0, {3, 3});
    wait(0.5f);
    const int points = board()->getGame().score;
    board()->saveRecordDataTest();
    // Copied now, because open(true) removes this screen with its shapes.
    const std::vector<int> second = board()->getShapes()[1]->getPattern();

    g_bCfg.recordGames = false;
    open(true);
    EXPECT_EQ(board()->getShapes()[1]->getPattern()[1], second[1]);
    EXPECT_EQ(text("lbCurScore"), "0");
    EXPECT_EQ(text("lbVsCurScore"), "0");
    waitForReplay([&] { return text("lbVsCurScore") == std::to_string(points); });
    EXPECT_EQ(text("lbVsCurScore"), std::to_string(points));
    // The opponent's points must not reach the player's own score.
    EXPECT_EQ(text("lbCurScore"), "0");
    put(1, {2, 2});
    EXPECT_GT(board()->getGame().score, 0);
}
