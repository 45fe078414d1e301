/*
 * Runs trainfloors on two small configurations and checks that it fails with a message naming the
 * file at fault and the network.
 */
#include <gtest/gtest.h>

#include <fstream>

#include "programs/runProgram.h"
#include "support/NewFolder.h"
#include "support/testFolder.h"

TEST(TrainFloors, NetworksWithoutPricesOrCountriesAreTold) {
    const NewFolder folder;
    const struct {
        const char *worth, *told;
    } cases[] = {{R"({"inter": {"unity": {"All": {"ecpm_avg": 4}}}})",
                  "trainfloors: config_channel_idx.json has no prices for unity\n"},
                 {R"({"inter": {"admob": {}}})", "trainfloors: config_rc.json has no countries for admob\n"}};
    // Serves both cases: unity has no price here, while admob has one and so gets as far as its
    // missing countries.
    std::ofstream(folder.path / "config_channel_idx.json") << R"({"admob": {"0": 0.1}})";
    for (const auto& [worth, told] : cases) {
        std::ofstream(folder.path / "config_rc.json") << worth;
        const ProgramEnd end =
            runProgram({std::string(programFolder) + "/trainfloors", folder.path, folder.path});
        EXPECT_EQ(end.status, 1);
        EXPECT_EQ(end.told, told);
    }
}
