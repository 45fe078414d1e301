/*
 * Checks how sound banks are made, described and loaded. A bank is built from a folder holding
 * bank.json and its sounds; the result is a zip archive next to a text listing of the names and
 * their ids. The tests read the listing, give descriptions straight to the parser, and damage a
 * finished bank to see that loading refuses it. BankFolder keeps its source files from one make to
 * the next, and the damage test relies on that.
 */
#include "soundengine/Bank.h"

#include <gtest/gtest.h>
#include <zip.h>

#include "BankFolder.h"
#include "engine/services/Log.h"
#include "engine/sound/SoundOutput.h"
#include "soundengine/SoundEngine.h"
#include "support/Loudspeaker.h"

namespace {

// The listing holds ids as decimal text.
std::string idOf(const std::string& name) {
    return std::to_string(SoundEngine::idOf(name));
}

}  // namespace

// The values are those of 32-bit FNV-1a, which takes in a byte with an exclusive or before it
// multiplies. Ids are also stored in banks and listings, so another hash would no longer match
// them.
TEST(Bank, IdsAreHashesOfTheNames) {
    EXPECT_EQ(SoundEngine::idOf(""), 2166136261u);
    EXPECT_EQ(SoundEngine::idOf("a"), 0xE40C292Cu);
    EXPECT_EQ(SoundEngine::idOf("foobar"), 0xBF9CF968u);
}

TEST(Bank, TheListingTellsWhichEventsEachGroupAndParameterChanges) {
    const BankFolder folder;
    // The walk event reaches put through wood, and through sand the choice hit with its weather
    // state. So combo and weather both list hit and walk, while ground lists walk alone. The
    // choice step names itself under "else", which the search has to survive. Stopping put does
    // not count as being changed by its parameter, so hush is not listed there.
    const std::string json = R"json({"format": 1,
        "parameters": {"combo": 0, "unused": 1},
        "sounds": {"put": {"file": "put.wav", "curves": [
            {"parameter": "combo", "changes": "pitch", "points": [[0, 0], [10, 12]]}]}},
        "choices": {
            "step": {"switch": "ground", "when": {"wood": "put", "sand": "hit"}, "else": "step"},
            "hit": {"state": "weather", "when": {"rain": "put"}}},
        "events": {
            "walk": [{"play": "step"}],
            "hit": [{"play": "hit"}],
            "hush": [{"mute": "SFX"}, {"stop": "put"}]}})json";
    ASSERT_EQ(folder.make("main", {{"bank.json", json}, {"put.wav", wavOf(rising(10))}}), "");
    EXPECT_EQ(folder.read("main.txt"),
              "Event ID\tName\r\n" + idOf("hit") + "\thit\r\n" + idOf("hush") + "\thush\r\n" + idOf("walk") +
                  "\twalk\r\n\r\n" +                                                                    //
                  "Switch Group\tName\t-\tEvents\r\n" + idOf("ground") + "\tground\t-\twalk\r\n\r\n" +  //
                  "Switch ID\tName\tGroup\r\n" + idOf("sand") + "\tsand\tground\r\n" + idOf("wood") +
                  "\twood\tground\r\n\r\n" +  //
                  "State Group\tName\t-\tEvents\r\n" + idOf("weather") +
                  "\tweather\t-\thit,walk\r\n\r\n" +                                        //
                  "State ID\tName\tGroup\r\n" + idOf("rain") + "\train\tweather\r\n\r\n" +  //
                  "Game Parameter\tName\t-\tEvents\r\n" + idOf("combo") + "\tcombo\t-\thit,walk\r\n" +
                  idOf("unused") + "\tunused\t-\t\r\n\r\n");
}

TEST(Bank, MostKeysMayBeMissing) {
    std::string told;
    EXPECT_TRUE(soundengine::readDescription(R"({"format": 1})", told)) << told;
    // A byte order mark in front of the JSON is passed over.
    EXPECT_TRUE(soundengine::readDescription("\xef\xbb\xbf{\"format\": 1}", told)) << told;
    const auto bank = soundengine::readDescription(
        R"({"format": 1, "sounds": {"a": {"file": "a.wav", "curves": [{}, {"parameter": "p"}]}},
            "choices": {"c": {}, "d": {"switch": "s"}}, "events": {"e": [{}, {"after": 1}]}})",
        told);
    ASSERT_TRUE(bank) << told;
    EXPECT_EQ(bank->sounds.at("a").bus, "SFX");
    EXPECT_EQ(bank->sounds.at("a").loops, 1);
    // The curve without a parameter has nothing to follow and is dropped.
    EXPECT_EQ(bank->sounds.at("a").curves.size(), 1u);
}

TEST(Bank, AMistakeIsToldWithItsPlace) {
    const struct {
        std::string json, mistake;
    } cases[] = {
        {R"({"format": 2})", "\"format\" is not 1"},
        {R"([])", "\"format\" is not 1"},
        {R"({"format": 1, "sounds": []})", "\"sounds\" is no object"},
        {R"({"format": 1, "sounds": {"a": {}}})", "sounds \"a\": \"file\" is missing"},
        {R"({"format": 1, "sounds": {"a b": {"file": "a.wav"}}})",
         "sounds \"a b\": names are texts without blanks and commas"},
        {R"({"format": 1, "sounds": {"a": {"file": "a.wav", "pitch": 1e300}}})",
         "sounds \"a\": \"pitch\": a number is needed, within a billion"},
        {R"({"format": 1, "choices": {"c": {"random": "a"}}})", "choices \"c\": a list is needed"},
        {R"({"format": 1, "events": {"e": [{"play": 1}]}})",
         "events \"e\": names are texts without blanks and commas"},
    };
    for (const auto& [json, mistake] : cases) {
        std::string told;
        EXPECT_FALSE(soundengine::readDescription(json, told)) << json;
        EXPECT_EQ(told, mistake);
    }
    std::string told;
    EXPECT_FALSE(soundengine::readDescription(R"({"format": 1,})", told));
    // The words come from the JSON parser, so only their presence is checked.
    EXPECT_NE(told, "");
}

TEST(Bank, ADamagedBankIsRefusedWithOneLogLine) {
    engine::SoundOutput::open();
    const BankFolder folder;
    const std::string json = R"({"format": 1, "sounds": {"a": {"file": "a.wav"}}})";
    EXPECT_NE(folder.make("main", {{"bank.json", json}}), "") << "the sound is missing";
    // bank.json still lies in the source folder from the failed call above, so adding the sound
    // completes the bank.
    ASSERT_EQ(folder.make("main", {{"a.wav", wavOf(std::vector<int16_t>(3000, 7))}}), "");
    const std::string path = folder.path + "/main.bnk", whole = folder.read("main.bnk");

    int lines = 0;
    engine::setLogSink([&](int, const std::string&, const std::string&) { ++lines; });
    EXPECT_TRUE(soundengine::loadBank(path, 1));
    EXPECT_EQ(lines, 0);
    // One byte in five is changed, one at a time, starting from the whole bank each time.
    for (size_t i = 0; i < whole.size(); i += 5) {
        std::string changed = whole;
        changed[i] = static_cast<char>(changed[i] ^ 0x55);
        folder.write("main.bnk", changed);
        lines = 0;
        const bool loaded = soundengine::loadBank(path, 1) != nullptr;
        // Some bytes of an archive do not matter to its reader, so a changed bank may still load.
        // What counts is that success is silent and a refusal is told once.
        EXPECT_EQ(lines, loaded ? 0 : 1) << "byte " << i;
    }
    // A zip archive has its directory at the end, so the first half has none.
    folder.write("main.bnk", whole.substr(0, whole.size() / 2));
    EXPECT_FALSE(soundengine::loadBank(path, 1));

    EXPECT_NE(folder.make("main", {{"a.wav", "RIFF"}}), "") << "the sound is damaged";
    folder.write("main.bnk", whole);
    zip_t* const archive = zip_open(path.c_str(), 0, nullptr);
    // Puts the bad sound in through the zip library, so the archive itself stays valid and the
    // sound has to be checked on its own. The buffer is not copied before zip_close, which a
    // literal outlives.
    zip_file_add(archive, "a.wav", zip_source_buffer(archive, "RIFF", 4, 0), ZIP_FL_OVERWRITE);
    ASSERT_EQ(zip_close(archive), 0);
    EXPECT_FALSE(soundengine::loadBank(path, 1)) << "the sound is damaged";
    // The sink counts into a local variable and must not outlive it.
    engine::setLogSink(nullptr);
}
