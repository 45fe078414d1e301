#include "storage/LocalizationMgr.h"

#include <gtest/gtest.h>

#include "engine/files/FileUtils.h"
#include "storage/LocalizationMgrV2.h"

using engine::FileUtils;
using engine::LocalizationModel;
using engine::LocalizationModelV2;

namespace {

class Texts : public testing::Test {
protected:
    Texts() { files.addSearchPath(folder, true); }

    void write(const std::string& name, const std::string& members) {
        files.writeText("<plist><dict>" + members + "</dict></plist>", folder + name);
    }

    FileUtils& files = *FileUtils::getInstance();
    const std::string folder = files.writablePath();
    LocalizationMgr& first = *LocalizationMgr::getInstance();
    LocalizationMgrV2& second = *LocalizationMgrV2::getInstance();
};

constexpr char yesAndNo[] = R"(
    <key>yes</key><dict><key>en</key><string>Yes</string><key>zh</key><string>是</string></dict>
    <key>no</key><dict><key>en</key><string>No</string></dict>
    <key>seven</key><dict><key>zh-tw</key><integer>7</integer><key>fr</key><string>sept</string></dict>)";

}  // namespace

TEST_F(Texts, FollowTheLanguageAndFallBackToEnglish) {
    write("ZubLocalization.plist", yesAndNo);
    const struct {
        const char *language, *key, *text;
    } cases[] = {
        {"zh", "yes", "是"},           {"zh", "no", "No"},
        {"zh-Hans", "yes", "是"},      {"zh-Hans", "no", "No"},
        {"zh-Hans", "seven", "seven"}, {"zh-Hant", "seven", "7"},
        {"en", "seven", "seven"},      {"en-GB", "yes", "Yes"},
        {"fr", "unknown", "unknown"},  {"frp", "seven", "seven"},
    };
    for (const auto& each : cases) {
        first.setCurrentLanguageCode(each.language);
        EXPECT_EQ(first.getString(LocalizationModel{true, false, "", each.key}), each.text)
            << each.language << " " << each.key;
    }
    EXPECT_EQ(first.getString(LocalizationModel{false, false, "", "yes"}), "yes");
    EXPECT_EQ(first.getString("yes", "none.plist"), "yes");

    first.setCurrentLanguageCode("zh-Hans");
    EXPECT_EQ(first.getCurrentLanguageCode(), "zh-cn");
    write("own.plist", "<key>yes</key><dict><key>en</key><string>Yep</string></dict>");
    const LocalizationModel own{true, true, "own.plist", "yes"};
    EXPECT_EQ(first.getString(own), "Yep");
    EXPECT_EQ(engine::localizationLookups().first("yes", own), "Yep");
}

TEST_F(Texts, OfModelFilesComeWithTheirLanguages) {
    const auto model = [](const std::string& yes) {
        return R"(<key>lans</key><array><string>en</string><string>fr</string></array>
            <key>localization</key><array>
            <dict><key>yes</key><dict><key>en</key><string>old</string></dict></dict>
            <dict><key>yes</key><dict><key>en</key><string>)" +
               yes + R"(</string></dict></dict>
            <dict><key>oui</key><dict><key>fr</key><string>oui!</string></dict></dict></array>)";
    };
    write("model.plist", model("Yes"));
    const LocalizationModelV2 yes{true, "model.plist", "yes"};
    second.setCurrentLanguageCode("fr");
    EXPECT_EQ(second.getString(yes), "Yes");
    EXPECT_EQ(second.getString("oui", yes), "oui!");
    EXPECT_EQ(second.getString("unknown", yes), "unknown");
    second.setCurrentLanguageCode("zh-Hant");
    EXPECT_EQ(second.getCurrentLanguageCode(), "zh-Hant");
    EXPECT_EQ(second.getString("oui", yes), "");
    EXPECT_EQ(second.getString(LocalizationModelV2{false, "model.plist", "yes"}), "yes");
    EXPECT_EQ(second.getString(LocalizationModelV2{true, "none.plist", "yes"}), "yes");
    EXPECT_EQ(second.getString(LocalizationModelV2{true, "", "yes"}), "yes");

    EXPECT_EQ(second.getKeys(yes), std::vector<std::string>({"oui", "yes"}));
    EXPECT_EQ(second.getLanguageCodes(yes), std::vector<std::string>({"en", "fr"}));
    EXPECT_TRUE(second.getKeys({true, "none.plist", ""}).empty());

    write("model.plist", model("Yep"));
    EXPECT_EQ(engine::localizationLookups().second("yes", {true, "model.plist", "oui"}), "Yes");
    second.reloadModel(files.fullPath("model.plist"));
    EXPECT_EQ(second.getString(yes), "Yep");
}
