/*
 * Saves a scene whose root is a plain node and loads it twice: as a node it arrives, as a label it
 * yields null and prints one message.
 */
#include "ui/qj/ccb.h"

#include "engine/labels/Label.h"
#include "lumora/reader/SceneTest.h"

using namespace engine;

class Ccb : public lumora::SceneTest {};

TEST_F(Ccb, SaysThatAFileIsOfAnotherKind) {
    save(lumora::SceneBuilder("CCNode"), "node.lumora");
    testing::internal::CaptureStdout();
    EXPECT_TRUE(qj::ccb::safeLoadFromCCB<Node*>("node"));
    EXPECT_EQ(qj::ccb::safeLoadFromCCB<Label*>("node"), nullptr);
    EXPECT_EQ(testing::internal::GetCapturedStdout(), "向下转换失败");
}
