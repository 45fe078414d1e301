/*
 * Runs the makebank program on one small bank.json after another and checks its exit status and
 * what it tells. Each case gives the inside of the JSON object, and the loop adds the braces and
 * the format. Names that lead nowhere and keys without effect must be told with the entry they
 * stand in.
 */
#include <gtest/gtest.h>

#include <fstream>

#include "programs/runProgram.h"
#include "support/NewFolder.h"
#include "support/testFolder.h"

TEST(MakeBank, MistypedNamesAreTold) {
    // An empty `told` means that the bank must be made. No sound file is ever written, so the
    // cases with a.wav also show which mistakes are told although that file is missing. The two
    // cases with a bus differ in whether an event mutes it: BMG is told as muted by nothing, while
    // with UI it is the missing file.
    const std::pair<const char*, const char*> cases[] = {
        {R"("events": {"quiet": [], "mute": [{"mute": "SFX"}]}, "choices": {"rarely": {"random": [null]}})",
         ""},
        {R"("choices": {"step": {"switch": "ground", "when": {"sand": null}}, "sky": {"state": "s", "else": "step"}},
             "events": {"walk": [{"play": "step", "after": 1}, {"unmute": "SFX", "after": 2}]})",
         ""},
        {R"("//": "a remark", "events": {"quiet": [{"_comment": "likewise", "mute": "SFX"}]})", ""},
        {R"("events": {"tap": [{"play": "tpa"}]})", "events \"tap\": there is no sound tpa"},
        {R"("events": {"tap": [{"paly": "tap"}]})", "events \"tap\": \"paly\" has no effect\n"},
        {R"("events": {"tap": [{"play": null, "fade": 9}]})", "events \"tap\": \"fade\" has no effect"},
        {R"("events": {"tap": [{"play": "a", "stop": "b"}]})",
         "events \"tap\": \"play\" has no effect beside \"stop\""},
        {R"("events": {"tap": [{"mute": "SFX", "stop": "b"}]})", "events \"tap\": \"stop\" has no effect"},
        {R"("events": {"tap": [{"after": 1}]})", "events \"tap\": an action plays"},
        {R"("sounds": {"tap": {"file": "a.wav", "curve": []}})", "sounds \"tap\": \"curve\" has no effect"},
        {R"("sounds": {"tap": {"file": "a.wav", "curves": [{"points": [[0, 0]]}]}})",
         "sounds \"tap\": a curve needs"},
        {R"("sounds": {"tap": {"file": "a.wav", "curves": [{"parameter": "combo"}]}})",
         "sounds \"tap\": a curve needs"},
        {R"("choices": {"any": {"random": ["tap"]}}, "events": {"tap": [{"play": "any"}]})",
         "choices \"any\": there is no sound tap"},
        {R"("choices": {"any": {"random": [null], "else": null}})",
         "choices \"any\": \"else\" has no effect beside \"random\""},
        {R"("choices": {"any": {"random": [null], "inOrder": [null]}})",
         "choices \"any\": \"inOrder\" has no effect"},
        {R"("choices": {"any": {"when": {"sand": null}}})", "choices \"any\": \"when\" has no effect"},
        {R"("choices": {"any": ["tap"]})", "choices \"any\": there is nothing to choose"},
        {R"("sounds": {"tap": {"file": "a.wav"}}, "choices": {"tap": {"random": ["tap"]}})",
         "choices \"tap\": the sound of this name is played instead"},
        {R"("sounds": {"tap": {"file": "a.wav"}})", "sounds \"tap\": there is no file a.wav"},
        {R"("sounds": {"tap": {"file": "a.wav", "bus": "BMG"}})",
         "sounds \"tap\": nothing mutes the bus BMG"},
        {R"("sounds": {"tap": {"file": "a.wav", "bus": "UI"}}, "events": {"hush": [{"mute": "UI"}]})",
         "sounds \"tap\": there is no file a.wav"},
    };
    for (const auto& [content, told] : cases) {
        // A new folder for each case, so nothing that an earlier one made can be found.
        const NewFolder folder;
        // The stream ends with this statement, which puts the whole file on disk before the
        // program reads it.
        std::ofstream(folder.path / "bank.json") << R"({"format": 1, )" << content << "}";
        const ProgramEnd end =
            runProgram({std::string(programFolder) + "/makebank", folder.path, folder.path / "made"});
        EXPECT_EQ(end.status, *told ? 1 : 0) << end.told;
        // The text may stand anywhere in the output. An empty one is found in any output, so for
        // right banks the status alone decides.
        EXPECT_NE(end.told.find(told), std::string::npos) << end.told;
    }
}
