/*
 * Reads the text description of a sound bank, a row of tab-separated tables, into linked records,
 * and collects complaints in a ZWMessages. Events are listed first without their groups; the later
 * tables name their owner events, and from these the links back into each event are made. Names
 * that occur twice or groups without members are reported, but reading goes on.
 */
#include "audio/ZWBankInfo.h"

#include <gtest/gtest.h>

namespace {

using Names = std::set<std::string>;

// The rows differ on purpose: some begin with a tab, have extra columns or lack the later ones,
// "wood" and "rain" occur twice, and "land,,step" has an empty name in its list.
const char* const description =
    "Made for the test\r\n"
    "Event ID\tName\r\n7\tstep\tmore\r\n8\tland\r\n\r\n"
    "Switch Group\tName\r\n\t12\tground\t\\Path\tstep,land\r\n13\tempty\r\n\r\n"
    "Switch ID\tName\tGroup\r\n21\twood\tground\r\n22\tsand\tground\r\n23\twood\tempty2\r\n\r\n"
    "State Group\tName\r\n30\tweather\t-\tland\r\n31\tnight\t-\t\r\n\r\n"
    "State ID\tName\tGroup\r\n32\train\tweather\r\n33\train\tweather\r\n\r\n"
    "Game Parameter\tName\r\n40\theight\t-\tland,,step\r\n\r\n";

}  // namespace

TEST(ZWBankInfo, TellsWhatABankHolds) {
    ZWMessages messages;
    const ZWBankInfo bank = readBankDescription("Main", description, messages);
    EXPECT_EQ(bank.fileName, "Main.bnk");

    ASSERT_EQ(bank.events.size(), 2u);
    const ZWEventInfo& land = bank.events.at("land");
    EXPECT_EQ(land.id, 8u);
    EXPECT_EQ(land.bank, "Main");
    EXPECT_EQ(land.switchGroups, Names({"ground"}));
    EXPECT_EQ(land.stateGroups, Names({"weather"}));
    EXPECT_EQ(land.parameters, Names({"height"}));
    // Only "land" is named as an owner by "weather", so "step" gets no state group.
    EXPECT_EQ(bank.events.at("step").stateGroups, Names());

    const ZWSwitchGroupInfo& ground = bank.switchGroups.at("ground");
    EXPECT_EQ(ground.id, 12u);
    EXPECT_EQ(ground.members, Names({"sand", "wood"}));
    EXPECT_EQ(ground.ownerEvents, std::vector<std::string>({"step", "land"}));
    // The first "wood" wins: 23 has the same name and only causes a warning. Its group "empty2"
    // does not count as "empty", which is why that group is reported as having no switches.
    EXPECT_EQ(bank.switches.at("wood").id, 21u);
    EXPECT_EQ(bank.states.at("rain").group, "weather");
    EXPECT_EQ(bank.parameters.at("height").ownerEvents, std::vector<std::string>({"land", "step"}));

    EXPECT_EQ(messages.errors, "没有找到empty(SwitchGroup)的Switch集\n没有找到night(StateGroup)的State集\n");
    EXPECT_EQ(messages.warnings,
              "Main.txt中,wood(Switch)命名重复,建议更改\nWarn: Main.txt中,rain(State)命名重复,建议更改\n");
}

// Sections end at lines that hold a CR. Without one, what follows is read as part of the first.
TEST(ZWBankInfo, ReadsOneSectionOfAFileWithoutCRs) {
    std::string text = description;
    std::erase(text, '\r');
    ZWMessages messages;
    const ZWBankInfo bank = readBankDescription("Main", text, messages);
    EXPECT_EQ(bank.events.at("land").id, 8u);
    EXPECT_TRUE(bank.switches.empty());
    EXPECT_TRUE(readBankDescription("Main", "", messages).events.empty());
}

TEST(ZWMessages, KeepsTheLatest) {
    ZWMessages messages;
    for (int i = 0; i < 10000; ++i) messages.addError("message " + std::to_string(i));
    // All messages together would take 128890 characters, so old ones must have been dropped. The
    // next check shows that the cut falls between messages and not inside one.
    EXPECT_LT(messages.errors.size(), 70000u);
    EXPECT_TRUE(messages.errors.starts_with("message "));
    EXPECT_TRUE(messages.errors.ends_with("message 9999\n"));
}
