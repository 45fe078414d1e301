// Guide levels in the level mode.

#include "LevelMode.h"
#include "support/Finger.h"
#include "support/SearchedFolder.h"
#include "ui/qj/node.h"

using engine::Node;
using engine::Vec2;
using json11::Json;

namespace {

class Guide : public LevelMode {
protected:
    // The same level with a guide and without it: two cells are missing in the top row.
    Guide() {
        const Json tiles = Json::object{{"name", "块层"}, {"data", Json::array{1, 1, 1, 0, 0, 1, 1, 1}}};
        const auto write = [&](const char* name, const Json::object& properties, const Json::array& layers) {
            const Json level =
                Json::object{{"width", 8}, {"height", 8}, {"properties", properties}, {"layers", layers}};
            folder.write(name, level.dump());
        };
        write("group148_catlevel_level1.json", {{"mapVer", 1}, {"goal1", "Normal#20"}}, {tiles});

        // The shape's cells lie somewhere in a square of five.
        const int pair = findPair();
        const Vec2 corner = _block3dLevelDirector()->shapeSystem->getShapeTposesGlobal(pair).front();
        const std::string place = {static_cast<char>('3' - static_cast<int>(corner.x)),
                                   static_cast<char>('0' - static_cast<int>(corner.y))};
        write("group148_catlevel_level1_guide.json", {{"mapVer", 1}, {"goal1", "Normal#6"}, {"guide", 1}},
              {tiles,
               Json::object{{"name", "出块1"},
                            {"data", Json::array{201 + pair}},
                            {"properties", Json::object{{"sBlanks", 2}, {"order", "1"}, {"spos0", place}}}}});
    }

    static int findPair() {
        const BlockShapeSystem& shapes = *_block3dLevelDirector()->shapeSystem;
        for (int id = 0; id < shapes.getShapeCountGlobal(); ++id) {
            const auto cells = shapes.getShapeTposesGlobal(id);
            if (cells.size() == 2 && cells[0].y == cells[1].y) return id;
        }
        return -1;
    }

    // Takes the shape in the middle, and brings the finger to where that of the guide ends.
    void follow() {
        const CVexaBoardLv& board = *mode->board;
        const Node* const shape = board.getShapes()[1];
        Vec2 target;
        for (const Vec2 offset : board.getShapes()[1]->getPosArr())
            target +=
                board.position(board.getArmPutPos(board.getNextShapeArmTpos(), offset), eAnchorCenter) * 0.5f;
        target = board.getGameLayer()->convertToWorldSpace(target);
        const Vec2 start = qj::node::nodePos2WorldPos(shape);
        Finger player;
        player.down(start);
        wait(0.2f);
        player.move(target);
        EXPECT_FALSE(finger()->isVisible());
        wait(0.1f);
        player.up();
    }
    Node* finger() const { return mode->getMember("spFinger"); }

    const SearchedFolder folder;
};

}  // namespace

TEST_F(Guide, LeadsIntoTheLevel) {
    open();
    tap({320, 516});  // to the journey
    tap({320, 133});  // to the level
    mode->isTecLevel = false;
    CDataJsonSer::_deleteData(stateKey, false);  // a level that was begun goes on without its guide
    mode->onEnterGameLayer();
    wait(2.5f);
    ASSERT_TRUE(mode->board->isGuiding());
    EXPECT_LOOKS_LIKE(screen, "guide");

    follow();
    wait(2.5f);
    EXPECT_EQ(finger(), nullptr);
    EXPECT_FALSE(mode->board->isGuiding());
    EXPECT_EQ(mode->board->getGoals()[0].second, 20);
}
