#pragma once

#include <gtest/gtest.h>

#include <filesystem>
#include <string>

#include "programs/runProgram.h"
#include "support/testFolder.h"

// Makes a scene file from its source, by the program that builds those of the game. Sources stand in
// `folder`/scenes, resources and what is made of the sources beside that. Returns what the program tells, and
// fails the test unless the program ends as expected.
inline std::string makeScene(const std::filesystem::path& folder, const std::string& source,
                             const std::string& target, bool expected = true) {
    const std::string program = std::string(programFolder) + "/makescene";
    const ProgramEnd end = runProgram(
        {"env", "-C", folder, program, "scenes/" + source, target, "--scenes", "scenes", "--resources", "."});
    EXPECT_EQ(end.status == 0, expected) << end.told;
    return end.told;
}
