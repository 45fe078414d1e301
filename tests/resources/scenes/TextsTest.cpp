/*
 * Gathers the texts of all scenes and behaviour trees under res and expects each of them as a key
 * in the localization list. Scenes are parsed and walked node by node, while trees are searched as
 * plain text for the calls that set labels. The list is read once, before the walk through the
 * folders.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <regex>

#include "engine/files/FileUtils.h"
#include "engine/services/Folders.h"
#include "sceneformat/PropertyType.h"
#include "sceneformat/SceneFile.pb.h"

namespace {

// Keys that labels ask for, and words that stand in the scene itself.
void collect(const LumoraInfo::ZubFile& scene, const LumoraInfo::Node& node,
             std::vector<std::string>& texts) {
    // Two Latin letters in a row make a word, so "100" or "x5" needs no translation.
    static const std::regex word("[A-Za-z]{2}");
    for (const LumoraInfo::Property& property : node.properties()) {
        const LumoraInfo::Value& value = property.value();
        // A key is taken whatever the type of its property, hence before the type is checked.
        if (value.has_localization()) texts.push_back(value.localization().key());
        if (LumoraInfo::PropertyType(property.type()) != LumoraInfo::PropertyType::Text) continue;
        // The value of a text property is an index into the string table of the scene, not the
        // text itself.
        const std::string& text = scene.stringcache(value.intvalue());
        if (std::regex_search(text, word)) texts.push_back(text);
    }
    for (const LumoraInfo::Node& child : node.children()) collect(scene, child, texts);
}

}  // namespace

// A translator finds them all in one place.
TEST(Texts, OfScenesAndTreesStandInTheList) {
    engine::FileUtils& files = *engine::FileUtils::getInstance();
    files.addSearchPath("res");
    const engine::ValueMap list = files.readPropertyList("ZubLocalization.plist");
    // Skips the quoted arguments that come before the text: two, three or none, depending on the
    // call. From setLabelTitle('a', 'b', 'Play' it captures Play.
    const std::regex shown(
        R"((?:setLabelTitle\((?:'[^']*', ){2}|setSceneLabelTitle\((?:'[^']*', ){3}|localizedText\()'([^']*)')");
    size_t count = 0;
    for (const auto& file :
         std::filesystem::recursive_directory_iterator(engine::folders::package() + "res")) {
        std::vector<std::string> texts;
        // Folders turn up in the walk as well and count as empty.
        const std::string content = file.is_regular_file() ? files.readText(file.path()) : "";
        if (file.path().extension() == ".lumora") {
            LumoraInfo::ZubFile scene;
            ASSERT_TRUE(scene.ParseFromString(content)) << file;
            collect(scene, scene.root(), texts);
        } else if (file.path().extension() == ".xml") {
            for (std::sregex_iterator found(content.begin(), content.end(), shown), end; found != end;
                 ++found)
                texts.push_back((*found)[1]);
        }
        for (const std::string& text : texts) EXPECT_TRUE(list.contains(text)) << text << " in " << file;
        count += texts.size();
    }
    // Without this the test would also pass if no files or texts were found.
    EXPECT_GT(count, 50u);
}
