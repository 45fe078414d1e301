/*
 * Runs maketexts on a small list of German and English texts, then checks the property lists it
 * writes or the mistake it tells. A test gives only what goes into the German dictionary; the
 * English texts and the list of fonts stay the same. The results hold the same texts two ways
 * round: loc.plist by language and then key, ZubLocalization.plist by key and then language.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "engine/files/FileUtils.h"
#include "programs/runProgram.h"
#include "support/NewFolder.h"
#include "support/testFolder.h"

using engine::valueAt;

namespace {

struct MakeTexts : testing::Test {
    ProgramEnd make(const std::string& german) const {
        std::ofstream(folder.path / "texts.plist")
            << "<plist><dict><key>de</key><dict>" << german << "</dict><key>en</key><dict>"
            << "<key>home</key><string>Home</string><key>play</key><string>Play</string>"
            << "<key>menu</key><string>Menu</string><key>level</key><string>Level "
               "%s</string><key>praise.won</key><string>Well</string></dict></dict></plist>";
        // These letters are just enough for the English "Well" of praise.won. In "groß, süß" they
        // cover g, r and o, so 'ß,sü' is told as lacking: each letter once, in order of
        // appearance, and without the space.
        std::ofstream(folder.path / "fonts.list") << "\npraise.fnt a.svg letters=Welgro\n";
        const std::string program = std::string(programFolder) + "/maketexts";
        return runProgram({program, folder.path / "texts.plist", folder.path, folder.path / "fonts.list"});
    }

    engine::ValueMap read(const char* file) const {
        return engine::FileUtils::getInstance()->readPropertyList(folder.path / file);
    }

    const NewFolder folder;
};

}  // namespace

TEST_F(MakeTexts, WhatIsNotTranslatedStaysEnglish) {
    // An empty string counts as not translated, just like the missing "home". The "%i" in "100%ig"
    // looks like a placeholder but is let through, whereas "%d" in place of "%s" is a mistake
    // below.
    const ProgramEnd end = make("<key>menu</key><string/><key>play</key><string>Los &amp; 100%ig</string>");
    ASSERT_EQ(end.status, 0) << end.told;
    const engine::ValueMap languages = read("loc.plist"), labels = read("ZubLocalization.plist");
    const engine::ValueMap& german = valueAt(languages, "de").asValueMap();
    EXPECT_EQ(valueAt(german, "home").asString(), "Home");
    EXPECT_EQ(valueAt(german, "menu").asString(), "Menu");
    EXPECT_EQ(valueAt(german, "play").asString(), "Los & 100%ig");
    EXPECT_EQ(valueAt(valueAt(labels, "play").asValueMap(), "de").asString(), "Los & 100%ig");
    EXPECT_EQ(valueAt(valueAt(labels, "play").asValueMap(), "en").asString(), "Play");
}

// Many phones call Indonesian "in".
TEST_F(MakeTexts, PhonesFindALanguageByItsOtherCode) {
    const ProgramEnd end = make("</dict><key>id</key><dict><key>play</key><string>Main</string>");
    ASSERT_EQ(end.status, 0) << end.told;
    const engine::ValueMap languages = read("loc.plist"), labels = read("ZubLocalization.plist");
    // The source says only "id", yet both results have to answer to "in".
    EXPECT_EQ(valueAt(valueAt(languages, "in").asValueMap(), "play").asString(), "Main");
    EXPECT_EQ(valueAt(valueAt(labels, "play").asValueMap(), "in").asString(), "Main");
}

TEST_F(MakeTexts, MistakesAreTold) {
    const struct {
        std::string german, told;
    } cases[] = {
        {"<key>pley</key><string>Los</string>", "'de' has 'pley', and 'en' has not\n"},
        {"<key>play</key><string>Los</string><key>play</key><string>Auf</string>", "'de' has 'play' twice\n"},
        {"<key>level</key><string>Level %d</string>",
         "texts.plist:1: 'de' has '%d' in 'level', where 'en' has '%s'\n"},
        {"<key>praise.won</key><string>groß, süß</string>", "fonts.list lacks 'ß,sü'\n"},
        {"</dict><key>DE</key><dict>", "'DE' is no language such as 'de'\n"},
        {"</dict><key>en</key><dict>", "there is another 'en'\n"},
        {"<key>fr</key><dict><key>play</key><string>Jouer</string></dict>", "'de' has no text for 'fr'\n"},
    };
    for (const auto& [german, told] : cases) {
        const ProgramEnd end = make(german);
        EXPECT_EQ(end.status, 1) << german;
        // Only the end is compared, since a message may begin with the file and line, as one case
        // spells out.
        EXPECT_TRUE(end.told.ends_with(told)) << end.told;
    }
}
