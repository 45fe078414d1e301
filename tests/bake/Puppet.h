/*
 * Writes a small skeleton with its texture and atlas into the package folder, loads it, and turns
 * its animations into one bake file. The bake steps the live skeleton a fifteenth of a second at a
 * time and hands the model the events, the draw order and the mesh of each drawn slot. All
 * animations of a file are baked between startBake and endBakeSaveToFile. The file key ties these
 * steps together and also names the file, so baking again under the same key leads to the same
 * path.
 */
#pragma once
// A skeleton with a bit of everything, and how it is baked.

#include <cmath>
#include <string>
#include <vector>

#include "bake/ZubSpineBakeManage.h"
#include "platform/engine/drawing/Pictures.h"
#include "skeleton/Atlas.h"
#include "skeleton/SkeletonAnimation.h"

// Waving bends the body (a mesh on two bones), turns it blue and closes the hand, which goes behind the body.
// The hat comes later. Drooping is the same the other way, without a hat.
inline spine4::SkeletonAnimation* makePuppet() {
    // Four squares of 16 points in a row: x = 40 gives 40 / 16 = 2, which is red. The first two
    // rows are grey in all of them. The regions of the atlas below cut out the same squares.
    writePicture("puppet.png", 64, 16, [](int x, int y) {
        using engine::Color4;
        const Color4 colors[] = {Color4::white, Color4::green, Color4::red, Color4(255, 255, 0, 255)};
        return y % 16 < 2 ? Color4::grey : colors[x / 16];
    });
    writePackageFile("puppet.atlas", R"({"pages": ["puppet.png"], "regions": [
        {"name": "body", "x": 0, "y": 0, "w": 16, "h": 16},
        {"name": "open", "x": 16, "y": 0, "w": 16, "h": 16},
        {"name": "fist", "x": 32, "y": 0, "w": 16, "h": 16},
        {"name": "hat", "x": 48, "y": 0, "w": 16, "h": 16}]})");
    // At rest both bones put the middle corners of the body at y = 60, as the chest itself is 60
    // up. When the wave ends, the chest has turned by 50 degrees: the left one is then halfway
    // between (-25, 60) and (-16, 41), at about (-20, 50). At 15 frames a second the hat comes at
    // frame 6, the fist between 7 and 8, and the hand goes behind at 9. Two events share the time
    // 0.5, so their order can be checked too. The slot "never" gets no picture.
    writePackageFile("puppet.json", R"({"version": "4.2",
        "bones": [{"name": "root"}, {"name": "chest", "parent": "root", "y": 60},
                  {"name": "hand", "parent": "chest", "x": 40}, {"name": "head", "parent": "chest", "y": 50}],
        "slots": [{"name": "body", "bone": "root", "picture": "body"},
                  {"name": "hand", "bone": "hand", "picture": "open"},
                  {"name": "hat", "bone": "head"},
                  {"name": "never", "bone": "head"}],
        "skins": {"default": {
            "body": {"body": {"region": "body", "points": [
                {"u": 0, "v": 1, "x": -25, "y": 0}, {"u": 1, "v": 1, "x": 25, "y": 0},
                {"u": 0, "v": 0.5, "bones": [{"bone": "root", "x": -25, "y": 60, "weight": 0.5},
                                             {"bone": "chest", "x": -25, "y": 0, "weight": 0.5}]},
                {"u": 1, "v": 0.5, "bones": [{"bone": "root", "x": 25, "y": 60, "weight": 0.5},
                                             {"bone": "chest", "x": 25, "y": 0, "weight": 0.5}]},
                {"u": 0, "v": 0, "bones": [{"bone": "chest", "x": -25, "y": 50, "weight": 1}]},
                {"u": 1, "v": 0, "bones": [{"bone": "chest", "x": 25, "y": 50, "weight": 1}]}],
                "triangles": [0, 1, 2, 2, 1, 3, 2, 3, 4, 4, 3, 5]}},
            "hand": {"open": {"region": "open", "width": 40, "height": 24},
                     "fist": {"region": "fist", "width": 30, "height": 30}},
            "hat": {"hat": {"region": "hat", "width": 70, "height": 20}}}},
        "animations": {
            "wave": {"duration": 1,
                "bones": {"chest": {"rotate": [{"time": 0, "angle": 0}, {"time": 1, "angle": 50}]},
                          "hand": {"rotate": [{"time": 0, "angle": 0}, {"time": 0.5, "angle": 90}],
                                   "move": [{"time": 0}, {"time": 1, "x": -30}]}},
                "slots": {"body": {"color": [{"time": 0, "color": "ffffffff"}, {"time": 1, "color": "4060ffff"}]},
                          "hand": {"picture": [{"time": 0.5, "name": "fist"}]},
                          "hat": {"picture": [{"time": 0.4, "name": "hat"}]}},
                "drawOrder": [{"time": 0.6, "slots": ["hand", "body", "hat", "never"]}],
                "events": [{"time": 0.25, "name": "up"}, {"time": 0.5, "name": "hit"}, {"time": 0.5, "name": "stop"}]},
            "droop": {"duration": 1,
                "bones": {"chest": {"rotate": [{"time": 0, "angle": -50}, {"time": 1, "angle": 0}]}},
                "slots": {"hat": {"picture": [{"time": 0.8, "name": "hat"}]}}}}})");
    return spine4::SkeletonAnimation::create("puppet.json", "puppet.atlas");
}

// At 15 frames a second. The middle of a slot "hand" becomes an attach point.
inline void bake(skeleton::SkeletonNode& skeleton, const std::string& fileKey, const std::string& animation) {
    using namespace engine;
    const RefPtr<ZubAnimationBakeModel> model = ZubAnimationBakeModel::create(fileKey, animation);
    for (const skeleton::Slot& slot : skeleton.getData()->slots) {
        // The place in the skeleton's list is the slot's key. It has to equal the index of a drawn
        // slot, by which findSlotFromKey looks it up below.
        const int index = static_cast<int>(&slot - skeleton.getData()->slots.data());
        model->addSlotByName(std::make_unique<ZubSlotBakeModel>(slot.name, index));
    }
    model->addboneAttachNames("hand");

    std::vector<std::string> events;
    skeleton.setEventCallback([&events](const std::string& event) { events.push_back(event); });
    skeleton.setAnimation(0, animation, false);
    // One second gives 15, and with frame 0 that makes 16 frames, both ends included. Rounding
    // keeps the last frame when the product comes out slightly below a whole number.
    const int last = static_cast<int>(std::lround(skeleton.getDuration(animation) * 15));
    for (int frame = 0; frame <= last; ++frame) {
        // Frame 0 takes no time, so that the starting pose is baked as well.
        skeleton.update(frame == 0 ? 0 : 1.0f / 15);
        model->drawOneFrame();
        // The exchange empties the list, so an event is recorded only in the frame whose step set
        // it off.
        for (const std::string& event : std::exchange(events, {})) model->addEventData(event);
        std::vector<skeleton::DrawnSlot> drawn = skeleton.getDrawnSlots();
        model->updateDrawOrder(drawn);
        for (skeleton::DrawnSlot& slot : drawn) {
            Vec2 middle;
            std::string picture;
            for (const Vertex& vertex : slot.vertices) {
                middle += Vec2(vertex.position.x, vertex.position.y) *
                          (1.0f / static_cast<float>(slot.vertices.size()));
                // The texture coordinates across serve as the key of the picture. The open hand
                // covers 0.25 to 0.5 of the sheet and the fist 0.5 to 0.75, so the change between
                // them gives another key.
                picture += std::to_string(vertex.texCoord.x) + " ";
            }
            // Goes by the slot's name and not by its picture, so the point is baked for the fist
            // as for the open hand.
            if (skeleton.getData()->slots[static_cast<size_t>(slot.index)].name == "hand")
                model->bakeAModePoint("hand", middle);
            model->findSlotFromKey(slot.index)
                ->bakeFrameInfo(
                    picture, "puppet", slot.texture, slot.blend,
                    {slot.vertices.data(), slot.indices.data(), static_cast<int>(slot.vertices.size()),
                     static_cast<int>(slot.indices.size())});
        }
    }
    // The callback refers to the local list of events, and the skeleton outlives this function.
    skeleton.setEventCallback(nullptr);
    // Has to agree with the step of 1.0f / 15 above, or the animation would play at another speed.
    model->setCurrentFrameRate(15);
    model->setBakeFinish(1);
}

// Full path of a bake file with all of its animations, of which nothing stays in memory.
inline std::string bakeAll(skeleton::SkeletonNode& skeleton, const std::string& fileKey) {
    auto* const cache = ZubSpineBakeManage::getInstance();
    cache->releaseAimationFile(fileKey);
    cache->startBake(fileKey);
    for (const std::string& animation : skeleton.getAnimationNames()) bake(skeleton, fileKey, animation);
    const std::string folder = engine::folders::package() + "baked";
    std::filesystem::create_directories(folder);
    cache->endBakeSaveToFile(folder);
    // Whoever plays the animations afterwards has to read them from the file, which puts saving
    // and loading to the test as well.
    cache->releaseAimationFile(fileKey);
    return folder + "/" + fileKey + ".zb";
}

// Nothing here holds the puppet for longer, as it is needed only until bakeAll returns.
inline std::string bakePuppet() {
    return bakeAll(*makePuppet(), "puppet");
}
