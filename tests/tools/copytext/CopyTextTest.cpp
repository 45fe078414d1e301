/*
 * Runs the copytext program on small files and checks its exit status, what it tells and what it
 * copies. The fixture writes a source into a new folder and has it copied to "made" below that
 * folder. One test gives broken JSON, XML and plist files, one a file with a byte order mark and
 * Windows line ends, and one changes a single place in settings that are otherwise right. A
 * mistake must lead to status 1 and a message that begins with the file and the line.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <iterator>

#include "programs/runProgram.h"
#include "support/NewFolder.h"
#include "support/testFolder.h"

namespace {

// GoogleTest makes this anew for each test, but the cases within one test share the folder and
// what earlier cases left in it.
struct CopyText : testing::Test {
    // The stream is a temporary, so the source is complete on disk before the program starts. With
    // `env -C` the program runs inside the folder and gets bare names, which is why the messages
    // begin with "ads.json:3" and not with a long path.
    ProgramEnd copy(const std::string& name, const std::string& text) const {
        std::ofstream(folder.path / name) << text;
        const std::string program = std::string(programFolder) + "/copytext";
        return runProgram({"env", "-C", folder.path, program, name, "made/" + name});
    }

    const NewFolder folder;
};

std::string list(const std::string& content) {
    return "<plist>\n<dict>\n<key>en</key>\n" + content + "</dict></plist>\n";
}

}  // namespace

// A wrong file must leave no copy behind, since a build would otherwise go on with it.
TEST_F(CopyText, MistakesAreToldWithTheirLineAndNothingIsCopied) {
    // `told` is the beginning of the message with its line. The byte \xfc stands for ü in Latin-1
    // but occurs nowhere in UTF-8, so that case is a file saved in the wrong encoding.
    const struct {
        std::string name, text, told;
    } cases[] = {
        {"ads.json", "{\n\"a\": 1\n\"b\": 2}", "ads.json:3: Missing a comma"},
        {"ads.json", "{\"a\": 1},\n", "ads.json:1: The document root must not be followed"},
        {"ads.json", "{\"a\": {\"b\": 1},\n\"b\": 2,\n\"a\": 3}", "ads.json:3: \"a\" stands here twice"},
        {"tree.xml", "<tree>\n<if>\n</tree>", "tree.xml:3: Start-end tags mismatch"},
        {"loc.plist", list("<dict><key>a</key>\n<string>A</string>"), "loc.plist:5: Start-end tags mismatch"},
        {"loc.plist", list("<dict><key>a</key>\n<string>A/string>\n<key>b</key>\n<string>B</string></dict>"),
         "loc.plist:5: <string> has no end"},
        {"loc.plist", list("<dict><key>a</key>\n<key>b</key><string>B</string></dict>"),
         "loc.plist:5: a key has no value"},
        {"loc.plist", list("<dict>\n<string>A</string></dict>"), "loc.plist:5: a <key> is missing"},
        {"loc.plist", list("<dict><key>a</key>\n<sting>A</sting></dict>"),
         "loc.plist:5: there is no value <sting>"},
        {"loc.plist", list("<dict><key>a</key>\n<string>Gr\xfcn</string></dict>"),
         "loc.plist:5: not in UTF-8"},
        {"loc.plist", list("<dict/></dict>\n<key>de</key><dict><dict/>"),
         "loc.plist:5: this stands behind the outer </dict>"},
        {"loc.plist", list("<dict/>") + "<key>de</key><dict/>",
         "loc.plist:5: this stands behind the outer </dict>"},
        {"loc.plist", "<dict/>", "loc.plist:1: <plist> with a <dict> is missing"},
    };
    for (const auto& [name, text, told] : cases) {
        const ProgramEnd end = copy(name, text);
        EXPECT_EQ(end.status, 1) << text;
        // Just the beginning is compared, so a message may go on with details without a change
        // here.
        EXPECT_TRUE(end.told.starts_with(told)) << text << "\n" << end.told;
        // Several cases share one name, so a copy that one of them left would make the later ones
        // of that name fail too.
        EXPECT_FALSE(std::filesystem::exists(folder.path / "made" / name)) << text;
    }
}

// The three bytes of a byte order mark at the start go, and each \r\n becomes \n.
TEST_F(CopyText, MarksThatNobodySeesStayBehind) {
    EXPECT_EQ(copy("app.txt", "\xef\xbb\xbf[ads]\r\nuse = yes\r\n").status, 0);
    std::ifstream made(folder.path / "made/app.txt");
    // This iterator takes every character as it is, whereas std::istream_iterator would skip
    // spaces and line breaks and hide a difference.
    EXPECT_EQ(std::string(std::istreambuf_iterator<char>(made), {}), "[ads]\nuse = yes\n");
}

// With the schemas of the SDK's settings.
TEST_F(CopyText, SettingsThatTheirSchemaForbidsAreToldInASentence) {
    const std::string ads = R"({
"version": "10.0.0", "package": "a.b", "parameters": "{\"LSR\": \"1\", \"GTSR\": \"1\"}",
"ad": {
    "platform_ids": [],
    "global": {"showGap": 30, "bci": 50},
    "banners": {"pools": {}, "bidders": {"admob": {}}, "pages": {"banner": {"ctrl": {}, "pools": ["admob"]}}},
    "interstitials": {"pools": {"admob": {"preload_strategy": "Static", "ad_unit_list": ["i1"]}},
        "pages": {"Back": {"ctrl": {"level": 4}, "pools": []}}},
    "videos": {"pools": {}, "pages": {}}}
})";
    const std::string sections =
        "version = 3\n[ad_init]\nfile_path = ad.json\n[gs2s]\n"
        "googleS2SToken = a\ngoogleS2SLinkId = b\n[ab_test]\nopen = no\n";
    const std::string events = R"({"version": "1", "extras": {"condition_config": {}}, "events": {
"1": {"sendPlatform": {}, "condition": {
    "and_then": {"userGroup": {"value": 1}}}}
}})";
    const std::string rules = R"({"version": "1", "global_config": {"bidding_pool": []}, "ruleSet": {},
"groups": [{"name": "a", "ruleSets": [], "condition": {"type": "login_day", "operator": "GT", "value": 1}}]})";
    // The order matters, as a case changes the first of these files that contains its `right`.
    const std::pair<std::string, std::string> files[] = {{"ad_dynamic.json", ads},
                                                         {"app.txt", sections},
                                                         {"ad_worth_event.json", events},
                                                         {"ad_rule.json", rules}};
    // In the file with `right`, its first occurrence is replaced by `wrong`. An empty `told` means
    // that the result must be accepted: "levle" is told because it resembles "level", while "ours"
    // passes. Where both texts are the same, the file is tried unchanged.
    const struct {
        std::string right, wrong, told;
    } cases[] = {
        {"50", "\"50\"",
         "5: ad/global/bci is \"50\", but must be a whole number from 1 on, seconds until the next banner, "
         "without quotes"},
        {"30", "-30", "5: ad/global/showGap is -30, but must be a whole number from 0 on"},
        {"\"showGap\": 30, ", "", "5: ad/global lacks \"showGap\""},
        {"[\"admob\"]", "\"admob\"",
         "6: ad/banners/pages/banner/pools is \"admob\", but must be a list in [ ]"},
        {"[\"admob\"]", "[\"unity\"]", "6: \"unity\" is not among the names in pools or bidders"},
        {"\"admob\": {}", "\"unity\": {}", "6: \"unity\" is none of the names that the schema has"},
        {"\"interstitials\": {\"pools\": {\"admob\"", "\"interstitials\": {\"pools\": {\"smaato\"",
         "7: \"smaato\" is none of the names that the schema has"},
        {"level", "levle", "8: \"levle\" is not known here, but \"level\" is"},
        {"\"videos\": {\"pools\": {}, \"pages\": {",
         "\"videos\": {\"pools\": {}, \"pages\": {\"reliveSingle\": {}",
         "9: \"reliveSingle\" is not known here, but \"ReliveSingle\" is"},
        {"level", "ours", ""},
        {"\"platform_ids\"", "\"//\": 1, \"//\": 2, \"platform_ids\"", ""},
        {"\\\"}\"", "\\\"\"", "2: parameters is"},
        {"\"videos\": {\"pools\": {}",
         R"("videos": {"pools": {"admob": {"preload_strategy": "Static", "ad_unit_list": ["i1"]}})",
         "9: \"i1\" stands here twice"},
        {"= no", "= perhaps", "8: ab_test/open is \"perhaps\", but must be yes or no"},
        {"= no", "", "8: this is neither a [section] nor a line such as key = value"},
        {"= no", "= On", ""},
        {"= no", "= no\n[hot_update]\nhost = http://example.com:80/", ""},
        {"= no", "= no\n[hot_update]\nhost = example.com/updates",
         "10: hot_update/host is \"example.com/updates\", but must be a host without a path"},
        {"= no", "= no\n[s2s_bidding]\ns2s_bidding_path = bids",
         "10: s2s_bidding/s2s_bidding_path is \"bids\", but must be a path such as /bids"},
        {"= no", "= no\n[ad_init]\nuse_dy_pricing = yes", ""},
        {"= no", "= no\nopen = yes", "9: \"open\" stands here twice"},
        {"[ab_test]", "[ab_test] ; a note", ""},
        {"= no", "= yes\ngroup = 1", "7: [ab_test_1] with a file_path is missing"},
        {"= no", "= yes\ngroup = 1\n[ab_test_1]\nfile_path = b.json",
         "11: [ab_test_1] names b.json, which does not lie beside this file"},
        {"ad.json", "ad.json\nfile_path_low_memory =", ""},
        {"ad.json", "ad.json\nfile_path_google =", "4: [ad_init] names no file for file_path_google"},
        {"ad.json", "ad.json\nfile_path_gogle = ad.json", "4: \"file_path_gogle\" is not known here"},
        {"userGroup", "userGroup", ""},
        {"userGroup", "playerGroup", "3: \"playerGroup\" is none of the names that the schema has"},
        {"and_then", "or2", "3: \"or2\" is none of the names that the schema has"},
        {"login_day", "session_count", ""},
        {"login_day", "inter_first_max", "2: groups/0/condition must be"},
        {"login_day", "today_ad_show_count", "2: groups/0/condition must be"},
        {"\"ruleSet\": {}",
         R"("ruleSet": {"b": {"PauseShow": {
         "pause_show_type_fix_time": {"showTypes": ["VIDEO", "INTERSTITIAL"], "duration_seconds": 9}}}})",
         ""},
    };
    const std::filesystem::path schemas = std::filesystem::path(testFolder) / "../../../resources/sdk";
    for (const char* name : {"ad.schema.json", "ad_dynamic.schema.json", "app.schema.json",
                             "ad_worth_event.schema.json", "ad_rule.schema.json"})
        std::filesystem::copy(schemas / name, folder.path);
    // The settings in app.txt name this file, and a named file that does not lie beside them is a
    // mistake, so without it the right cases would fail as well.
    std::ofstream(folder.path / "ad.json") << ads;
    for (const auto& [right, wrong, told] : cases) {
        // The pair is copied, so the replacement below does not reach the next case. Some file has
        // to contain `right`, as the result of the search is used without a look at whether it
        // found one.
        auto [name, text] = *std::ranges::find_if(
            files, [&](const auto& file) { return file.second.find(right) != std::string::npos; });
        const ProgramEnd end = copy(name, text.replace(text.find(right), right.size(), wrong));
        EXPECT_EQ(end.status, told.empty() ? 0 : 1) << wrong << "\n" << end.told;
        // The name is put before `told`, which begins with the line, so "5: ad/global" is awaited
        // as "ad_dynamic.json:5: ad/global".
        EXPECT_TRUE(told.empty() || end.told.starts_with(name + ":" + told)) << wrong << "\n" << end.told;
    }
}
