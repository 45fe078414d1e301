#include "engine/files/RemovableFolder.h"

#include <gtest/gtest.h>

// Only the decision is asked for here. Never hand these paths to a function that removes.
TEST(RemovableFolder, NoWayToWriteTheRootOrATopLevelFolderIsAccepted) {
    for (const char* path :
         {"",        "/",          "//",       "///",  "/.",     "/./",       "//./",        "/..",
          "/usr/..", "//a/..",     "/a/../..", "/etc", "//etc/", "/./home/.", "/usr/lib/..", "a",
          "assets/", "assets/res", ".",        ".."}) {
        EXPECT_EQ(engine::removableFolder(path), "") << path;
    }
    EXPECT_EQ(engine::removableFolder(std::string("/\0a", 3)), "");
    EXPECT_EQ(engine::removableFolder("//a/./b//"), "/a/b");
}
