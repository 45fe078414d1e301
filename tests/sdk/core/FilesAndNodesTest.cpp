// What KestroTool does with files and nodes.

#include <gtest/gtest.h>
#include <zip.h>

#include <filesystem>
#include <fstream>

#include "engine/events/EventDispatcher.h"
#include "engine/events/Listeners.h"
#include "engine/files/FileUtils.h"
#include "platform/engine/Stage.h"
#include "sdk/core/KestroTool.h"
#include "sdk/core/Unpack.h"
#include "support/Finger.h"

using engine::FileUtils;
namespace fs = std::filesystem;

class KestroToolFilesTest : public testing::Test {
protected:
    using Entries = std::vector<std::pair<std::string, std::string>>;

    // Removes the folder first, since a run that was killed may have left files in it. The members
    // below are set up before this body runs, so folder is already usable.
    KestroToolFilesTest() {
        FileUtils::getInstance()->removeFolder(folder);
        fs::create_directories(folder);
    }
    ~KestroToolFilesTest() override { FileUtils::getInstance()->removeFolder(folder); }

    // Writes a zip with the given entries, replacing one already at that path. A name that ends in
    // a slash makes a folder, and without a password the entries stay unencrypted.
    static void pack(const std::string& path, const Entries& entries, const char* password = nullptr) {
        zip_t* const archive = zip_open(path.c_str(), ZIP_CREATE | ZIP_TRUNCATE, nullptr);
        for (const auto& [name, content] : entries) {
            // The last argument leaves the buffer with the caller. libzip reads it only in
            // zip_close, so the entries must live until then.
            zip_source_t* const source = zip_source_buffer(archive, content.data(), content.size(), 0);
            const auto index = static_cast<zip_uint64_t>(zip_file_add(archive, name.c_str(), source, 0));
            if (password) zip_file_set_encryption(archive, index, ZIP_EM_TRAD_PKWARE, password);
        }
        ASSERT_EQ(zip_close(archive), 0);
    }

    // A missing file gives an empty string, so comparing with real content also proves that the
    // file exists.
    static std::string contentOf(const std::string& path) {
        std::ifstream file(path, std::ios::binary);
        return std::string(std::istreambuf_iterator<char>(file), {});
    }

    const std::string folder = FileUtils::getInstance()->baseWritablePath() + "tool_test/";
    KestroTool& tool = *KestroTool::getInstance();
};

TEST_F(KestroToolFilesTest, UnpackAnArchiveBesideItself) {
    const std::string archive = folder + "a.zip", large(100000, 'x');
    pack(archive, {{"sub/", ""}, {"sub/b", large}, {"c", "words"}}, "secret");
    // A wrong password must leave the archive in place for another try. Success deletes it, which
    // is why the last call of this test fails.
    EXPECT_FALSE(tool.unCompress(archive, ""));
    EXPECT_TRUE(fs::exists(archive));
    EXPECT_TRUE(tool.unCompress(archive, "secret"));
    EXPECT_EQ(contentOf(folder + "sub/b"), large);
    EXPECT_EQ(contentOf(folder + "c"), "words");
    EXPECT_FALSE(fs::exists(archive));
    EXPECT_FALSE(tool.unCompress(archive, ""));
}

TEST_F(KestroToolFilesTest, NeverUnpackOutsideTheFolder) {
    fs::create_directory(folder + "in");
    // All three names lead to the same place outside "in": one step up, down into x and then two
    // up, and an absolute path. The x/ entry makes the folder that the second name passes through.
    for (const std::string& name : {std::string("../out"), std::string("x/../../out"), folder + "out"}) {
        pack(folder + "in/a.zip", {{"x/", ""}, {name, "bad"}});
        EXPECT_FALSE(tool.unCompress(folder + "in/a.zip", "")) << name;
        EXPECT_FALSE(fs::exists(folder + "out")) << name;
    }
}

TEST_F(KestroToolFilesTest, UnpackNoMoreThanAllowed) {
    const auto unpack = [this](uint64_t mostBytes) {
        // Packed anew for each limit, so a try does not depend on what the one before left of the
        // archive.
        pack(folder + "a.zip", {{"own/deep/a", "four"}, {"other", "bad"}, {"own/b", "five!"}});
        return unpackAll(folder + "a.zip", "", {.below = "own/", .mostBytes = mostBytes});
    };
    // Only entries below own/ count: 4 bytes and 5 bytes make 9, so a limit of 8 is one too few.
    // The 3 bytes of "other" are neither counted nor unpacked.
    EXPECT_FALSE(unpack(8));
    EXPECT_TRUE(unpack(9));
    EXPECT_EQ(contentOf(folder + "own/deep/a"), "four") << "the archive names no folders";
    EXPECT_EQ(contentOf(folder + "own/b"), "five!");
    EXPECT_FALSE(fs::exists(folder + "other"));
}

TEST_F(KestroToolFilesTest, CopyAnArchiveOfTheAppFirst) {
    FileUtils* const files = FileUtils::getInstance();
    // The search paths belong to the shared FileUtils, so they are noted here and put back at the
    // end.
    const std::vector<std::string> paths = files->searchPaths();
    files->addSearchPath(folder);
    fs::create_directory(folder + "in");
    pack(folder + "app.zip", {{"a", "new"}});
    // app.zip is found through the search path and unpacked beside the target path. Unlike an
    // archive given to unCompress, it stays.
    EXPECT_TRUE(tool.loadZIP(folder + "in/kept.zip", "app.zip", ""));
    EXPECT_EQ(contentOf(folder + "in/a"), "new");
    EXPECT_TRUE(fs::exists(folder + "app.zip"));

    pack(folder + "in/kept.zip", {{"a", "from the kept one"}});
    // An archive already at the target path goes before the one of the app, so "new" must not come
    // back.
    EXPECT_TRUE(tool.loadZIP(folder + "in/kept.zip", "app.zip", ""));
    EXPECT_EQ(contentOf(folder + "in/a"), "from the kept one");
    // The kept archive was used up by the call before, and there is none to copy in its place.
    EXPECT_FALSE(tool.loadZIP(folder + "in/kept.zip", "absent.zip", ""));
    files->setSearchPaths(paths);
}

TEST_F(KestroToolFilesTest, ListFilesOnly) {
    std::ofstream(folder + "b") << "x";
    fs::create_directory(folder + "sub");
    std::ofstream(folder + "sub/c") << "x";
    // Names come without the folder, and neither "sub" nor the file in it is listed.
    EXPECT_EQ(tool.getFilePathVector(folder), std::vector<std::string>({"b"}));
    testing::internal::CaptureStderr();
    EXPECT_TRUE(tool.getFilePathVector(folder + "absent").empty());
    EXPECT_EQ(testing::internal::GetCapturedStderr(), "cannot open " + folder + "absent");
}

TEST(KestroToolNodes, SwallowTouches) {
    engine::Scene* const scene = newScene();
    engine::Node* const below = engine::Node::create();
    engine::Node* const above = engine::Node::create();
    scene->addChild(below);
    scene->addChild(above);
    int touches = 0;
    auto* const listener = engine::TouchListener::create();
    // Returns true for each touch, as the count is raised before it is compared, and so claims it.
    listener->onTouchBegan = [&](engine::Touch*, engine::Event*) { return ++touches > 0; };
    engine::Director::getInstance()->getEventDispatcher()->addListener(listener, below);
    Finger().tap({});
    KestroTool::getInstance()->swallowTouches(above);
    Finger().tap({});
    // The first tap was counted. The second stopped at the upper node, which was added later and
    // so gets touches first.
    EXPECT_EQ(touches, 1);
    // The swallowing has to end with the node, so the next tap reaches the lower one again.
    above->removeFromParent();
    Finger().tap({});
    EXPECT_EQ(touches, 2);
}
