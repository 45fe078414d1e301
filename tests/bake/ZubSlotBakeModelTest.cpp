/*
 * Records made-up meshes into a single slot, frame by frame, and checks both what is stored and
 * what is read back. A frame is opened with startBakeOneFrame and then either drawn or skipped,
 * and finishBake closes the recording before anything is read. Reading goes by frame numbers that
 * start at 1, through a play state that is passed from call to call. The last tests fill a slot by
 * hand, without recording, and work out texture coordinates for another picture.
 */
#include "bake/ZubSlotBakeModel.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

// A slot that is drawn with one mesh a frame.
struct Recorder {
    void draw(const std::string& key, std::vector<Vertex> vertices,
              std::vector<uint16_t> indices = {0, 1, 2}) {
        slot.startBakeOneFrame();
        slot.bakeFrameInfo(key, "sheet", texture, BlendFunc::premultiplied,
                           {vertices.data(), indices.data(), int(vertices.size()), int(indices.size())});
    }

    // No GL context is needed for a texture without a picture.
    RefPtr<Texture> texture = [] {
        // A new texture comes with a reference of its own. Autorelease gives that one up later,
        // and the RefPtr keeps the texture until the recorder goes.
        auto* const empty = new Texture;
        empty->autorelease();
        return empty;
    }();
    ZubSlotBakeModel slot{"arm", 3};
};

Vertex corner(float x, float y, float u = 0, Color4 color = Color4::white) {
    return {{x, y, 0}, color, {u, 0}};
}

}  // namespace

TEST(BakedSlot, StoresAValueWhenItChanges) {
    Recorder recorder;
    ZubSlotBakeModel& slot = recorder.slot;
    slot.startBakeOneFrame();
    slot.bakeFrameSkip();
    // Places are cut towards zero, 12.9 to 12 and -3.7 to -3, so the next frame counts as
    // unchanged. They are stored in 16 bits, where 40000 becomes 40000 - 65536 = -25536.
    recorder.draw("a", {corner(12.9f, -3.7f), corner(40000, 5), corner(1, 1)});
    recorder.draw("a", {corner(12, -3), corner(40000, 5), corner(1, 1)});
    recorder.draw("a",
                  {corner(13, -3), corner(40000, 5), corner(1, 1, 0.5f)});  // one mesh: nobody looks at it
    // Another key makes the slot compare everything. The places are those of the frame before, so
    // all but BAKE_CHANGE_POS is noted.
    recorder.draw("b", {corner(13, -3, 1, Color4(9, 9, 9, 128)), corner(40000, 5), corner(1, 1)}, {2, 1, 0});
    // The key stays "b", but a fourth corner makes it a different mesh, and all of it is stored
    // anew.
    recorder.draw("b", {corner(0, 0), corner(1, 0), corner(1, 1), corner(0, 1)}, {0, 1, 2, 2, 3, 0});
    slot.finishBake();

    EXPECT_EQ(
        slot.getFrameChangeArr(),
        (std::vector<uint8_t>{
            BAKE_CHANGE_SKIP, 0, 0, BAKE_CHANGE_POS,
            BAKE_CHANGE_UV | BAKE_CHANGE_INDICES | BAKE_CHANGE_COLOR | BAKE_CHANGE_ALPHA,
            BAKE_CHANGE_POS | BAKE_CHANGE_UV | BAKE_CHANGE_INDICES | BAKE_CHANGE_COLOR | BAKE_CHANGE_ALPHA}));
    EXPECT_EQ(slot.getPosArray()[0], (ZubSlotBakeModel::Places{{12, -3}, {-25536, 5}, {1, 1}}));
    // The bounds are taken from the full value and not from the 16 bits that are stored.
    EXPECT_EQ(slot.getMaxXPos(), 40000);
    EXPECT_EQ(slot.getMinXPos(), 0) << "the origin counts";
    EXPECT_EQ(slot.getMinYPos(), -3);
    EXPECT_TRUE(slot.slotShoudBeDrawSlot());
    EXPECT_EQ(slot.getTexture(1), recorder.texture);
    EXPECT_TRUE(slot.getFrameSkip(1));
    EXPECT_FALSE(slot.getFrameSkip(2));
    EXPECT_EQ(slot.getVertCount(), 3);
    EXPECT_EQ(slot.getLargestVertCount(), 4);

    BKAE_FRAME_PLAY play;
    slot.initBKAE_FRAME_PLAY(play);
    // Frame 5 is the first "b", as the skipped frame counts as frame 1.
    slot.getTriangles(5, play);
    EXPECT_EQ(play.verts[0].color, Color4(9, 9, 9, 128));
    EXPECT_EQ(play.indices[0], 2);
    slot.getTriangles(6, play);
    EXPECT_EQ(play.vertCount, 4);
    EXPECT_EQ(play.indexCount, 6);
    EXPECT_EQ(play.verts[3].color, Color4::white);
}

TEST(BakedSlot, IsNoneToDrawWhenItWasNeverDrawn) {
    ZubSlotBakeModel slot("arm", 3);
    slot.startBakeOneFrame();
    slot.bakeFrameSkip();
    slot.finishBake();
    EXPECT_FALSE(slot.slotShoudBeDrawSlot());
    BKAE_FRAME_PLAY play;
    // The slot has nothing to give, and the play state stays at no corners.
    slot.getTriangles(1, play);
    EXPECT_EQ(play.vertCount, 0);
}

TEST(BakedSlot, MovesBetweenFrames) {
    Recorder recorder;
    recorder.draw("a", {corner(0, 0), corner(0, 0), corner(0, 0)});
    recorder.draw("a", {corner(10, 4), corner(0, 0), corner(0, 0)});
    recorder.slot.finishBake();
    BKAE_FRAME_PLAY play;
    recorder.slot.initBKAE_FRAME_PLAY(play);
    std::vector<Vertex> vertices(3);
    const auto placeAt = [&](int frame, float mix) {
        // The mix is the share of the frame before: at 0.5 the corner is halfway from 0 to 10, and
        // the offset of 100 makes it 105. Frame 1 has none before it and stays where it is.
        recorder.slot.getTriangles(frame, play, {100, 100}, mix, vertices.data(), true, {});
        return Vec2(vertices[0].position.x, vertices[0].position.y);
    };
    EXPECT_EQ(placeAt(2, 0.5f), Vec2(105, 102));
    EXPECT_EQ(placeAt(2, 0), Vec2(110, 104));
    EXPECT_EQ(placeAt(1, 0.5f), Vec2(100, 100));
    // Frame 99 counts as the last one and is not mixed with the one before, which would give (100,
    // 100).
    EXPECT_EQ(placeAt(99, 1), Vec2(110, 104)) << "beyond the last frame";
}

TEST(BakedSlot, ComesBackAtItsNewPlace) {
    Recorder recorder;
    recorder.draw("a", {corner(0, 0)});
    recorder.slot.startBakeOneFrame();
    recorder.slot.bakeFrameSkip();
    recorder.draw("a", {corner(90, 0)});
    recorder.slot.finishBake();
    BKAE_FRAME_PLAY play;
    Vertex vertex;
    // The frame before was skipped and has no place to come from. Mixing with the last place drawn
    // would give 45.
    recorder.slot.getTriangles(3, play, {}, 0.5f, &vertex, true, {});
    EXPECT_EQ(vertex.position.x, 90);
}

TEST(BakedSlot, ShowsItsOnlyTextureInAllFrames) {
    const Recorder recorder;
    ZubSlotBakeModel slot("arm", 3);
    // The second frame notes a change of texture, yet only one texture is added. Both frames have
    // to find it.
    for (const uint8_t changes : {0, int{BAKE_CHANGE_TEXTURE}}) slot.addFrameChangeToArr(changes);
    slot.initBakeFrameInfos();
    slot.addTextureToArray(recorder.texture);
    for (const int frame : {1, 2}) EXPECT_EQ(slot.getTexture(frame), recorder.texture) << frame;
}

TEST(BakedSlot, TakesCoordinatesOnAnotherPicture) {
    ZubSkinInfo skin;
    skin.uvStart = {0.125f, 0.25f};
    skin.uvEnd = {0.5f, 0.75f};
    // Without sizes, four corners get the corners of the new area in a fixed order, whatever their
    // own coordinates are: here all four are zero.
    EXPECT_EQ(calUV(std::vector<Vec2>(4), skin),
              (std::vector<Vec2>{{0.5f, 0.75f}, {0.125f, 0.75f}, {0.125f, 0.25f}, {0.5f, 0.25f}}));
    skin.uvSize = {1, 2};
    skin.uvSourceSize = {4, 4};
    // With sizes, coordinates are scaled by 1 / 4 across and 2 / 4 down and moved to the start:
    // (1, 1) becomes (0.125 + 0.25, 0.25 + 0.5).
    EXPECT_EQ(calUV({{0, 0}, {1, 1}, {0.5f, 0}}, skin),
              (std::vector<Vec2>{{0.125f, 0.25f}, {0.375f, 0.75f}, {0.25f, 0.25f}}));
}
