#pragma once
// Scene files from their sources, by the program that builds those of the game.

#include <gtest/gtest.h>

#include <cstdio>
#include <filesystem>
#include <string>

// Sources stand in `folder`/scenes, resources and what is made of the sources beside that. Gives what the
// program tells, and fails the test unless the program ends as expected.
inline std::string makeScene(const std::filesystem::path& folder, const std::string& source,
                             const std::string& target, bool expected = true) {
    const auto program = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "makescene";
    const std::string command = "cd " + folder.string() + " && " + program.string() + " scenes/" + source +
                                " " + target + " --scenes scenes --resources . 2>&1";
    FILE* const pipe = popen(command.c_str(), "r");
    std::string told;
    for (int c = 0; (c = std::fgetc(pipe)) != EOF;) told += static_cast<char>(c);
    EXPECT_EQ(pclose(pipe) == 0, expected) << told;
    return told;
}
