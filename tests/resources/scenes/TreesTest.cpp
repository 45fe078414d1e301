/*
 * Loads each .xml file under res as a behaviour tree into one agent, and expects every load to
 * succeed.
 */
#include <gtest/gtest.h>

#include <filesystem>

#include "engine/files/FileUtils.h"
#include "engine/services/Folders.h"
#include "lumora/zintra/BTManger.h"
#include "lumora/zintra/ZubBehaviacTree.h"

// Mistakes in trees show only when they run, and some seldom do.
TEST(Trees, AllOfTheGameCanBeRead) {
    engine::FileUtils::getInstance()->addSearchPath("res");
    BTManger::getInstance();
    TreeAgent* const agent = TreeAgent::create<zub::ZubBehaviacTree>();
    const std::filesystem::path folder = engine::folders::package() + "res";
    int count = 0;
    for (const auto& file : std::filesystem::recursive_directory_iterator(folder)) {
        if (file.path().extension() != ".xml") continue;
        // Trees are named by their path below res without the extension: a/b.xml is loaded as a/b.
        EXPECT_TRUE(agent->load(std::filesystem::relative(file, folder).replace_extension())) << file;
        ++count;
    }
    // Guards against passing with a wrong or nearly empty folder.
    EXPECT_GT(count, 50);
    TreeAgent::destroy(agent);
}
