// Baked animations against the live skeletons that they were baked from, picture by picture.
#include <gtest/gtest.h>

#include "Puppet.h"
#include "bake/ZubBakeNode.h"
#include "support/Screen.h"
#include "support/testFolder.h"

using namespace engine;

namespace {

// Corners are baked in whole points, so a point may have its like up to two points away. Fine lines may lose
// theirs.
bool looksAlike(const Screen& a, const Screen& b) {
    // Each channel must differ by less than 24: a difference of 23 passes, 24 does not.
    const auto alike = [](Color3 one, Color3 other) {
        return std::abs(one.r - other.r) < 24 && std::abs(one.g - other.g) < 24 &&
               std::abs(one.b - other.b) < 24;
    };
    int drawn = 0, odd = 0;
    for (int y = 2; y + 2 < Screen::height; ++y) {
        for (int x = 2; x + 2 < Screen::width; ++x) {
            bool found = false, foundBack = false;
            for (int near = 0; near < 25 && !(found && foundBack); ++near) {
                // Counts through the 5 by 5 points around (x, y): near = 7 gives the offsets 7 % 5
                // - 2 = 0 and 7 / 5 - 2 = -1. The loops above leave out a border of two points so
                // that this stays inside the picture.
                const int nearX = x + near % 5 - 2, nearY = y + near / 5 - 2;
                found |= alike(a.at(x, y), b.at(nearX, nearY));
                // A line drawn only in b lies where a is black, and black is easily found nearby
                // in b too. Only this search the other way notices it.
                foundBack |= alike(b.at(x, y), a.at(nearX, nearY));
            }
            odd += !found || !foundBack;
            drawn += a.at(x, y) != Color3::black;
        }
    }
    // With 2000 points drawn in a, up to 119 may be odd. The 20 leaves some room in pictures that
    // are almost empty.
    return odd < 20 + drawn / 20;
}

// At these moments of every animation, given in baked frames.
void compare(const RefPtr<skeleton::SkeletonNode>& skeleton, const std::string& fileKey,
             std::initializer_list<float> moments) {
    Screen screen;
    ZubBakeNode* const baked = ZubBakeNode::create();
    for (Node* const node : {static_cast<Node*>(skeleton.get()), static_cast<Node*>(baked)}) {
        node->setPosition(160, 90);
        screen.scene->addChild(node);
    }
    Texture* const texture = skeleton->getAtlas()->getRegions().front().frame->getTexture();
    texture->setNearest();
    baked->setTexture(texture);
    // Baking plays the skeleton through its animations, so the loop below sets animation and time
    // afresh for each picture.
    baked->setBakeDataFile(bakeAll(*skeleton, fileKey));
    EXPECT_EQ(baked->getAnimations().size(), skeleton->getAnimationNames().size());

    int shown = 0;
    for (const std::string& animation : skeleton->getAnimationNames()) {
        for (const float moment : moments) {
            // Moment 6.5 is 0.43 seconds. A moment past the end, such as 60 in a one-second
            // animation, becomes the end.
            const float time = std::min(moment / 15, skeleton->getDuration(animation));
            skeleton->setAnimation(0, animation, false);
            skeleton->update(time);
            skeleton->setVisible(true);
            baked->setVisible(false);
            screen.show();
            const Screen live = screen;
            shown += live.at(160, 90) != Color3::black;

            skeleton->setVisible(false);
            baked->setVisible(true);
            baked->setBakeFrame({animation, time, false});
            screen.show();
            EXPECT_TRUE(looksAlike(live, screen)) << fileKey << ": " << animation << " at " << time;
        }
    }
    // Two black pictures are alike as well, so at least one live picture must have something in
    // its middle.
    EXPECT_GT(shown, 0);
}

}  // namespace

TEST(BakedAnimation, LooksLikeItsSkeleton) {
    const Screen screen;
    compare(makePuppet(), "puppet", {0, 3, 6.5f, 10.5f, 15});
}

TEST(BakedAnimation, CanBeMadeOfEverySkeletonOfTheGame) {
    const Screen screen;
    const std::string folder = std::string(programFolder) + "/assets/res";
    int count = 0;
    for (const auto& entry : std::filesystem::directory_iterator(folder)) {
        const std::filesystem::path file = entry.path();
        const std::string atlas = std::filesystem::path(file).replace_extension(".atlas");
        const bool isSkeleton = file.extension() == ".skel" || file.extension() == ".json";
        // A json file may hold something other than a skeleton, so one without an atlas of the
        // same name is passed over.
        if (!isSkeleton || !std::filesystem::exists(atlas)) continue;
        SCOPED_TRACE(file);
        compare(spine::SkeletonAnimation::create(file.string(), atlas), file.stem(), {0, 2, 5, 60});
        ++count;
    }
    EXPECT_GT(count, 0);
}
