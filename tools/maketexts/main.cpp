// Writes the lists in which the game looks for its texts: maketexts LIST FOLDER
//
// People write all texts of a language together, and code looks for them so: in "loc.plist". The labels of
// scenes look for a text first, and then for its language: in "ZubLocalization.plist".

#include <cstdio>
#include <map>
#include <pugixml.hpp>
#include <string>
#include <string_view>

namespace {

using Table = std::map<std::string, std::map<std::string, std::string>>;

bool save(const Table& table, const std::string& file) {
    pugi::xml_document document;
    pugi::xml_node rows = document.append_child("plist").append_child("dict");
    for (const auto& [name, texts] : table) {
        rows.append_child("key").text() = name.c_str();
        pugi::xml_node row = rows.append_child("dict");
        for (const auto& [key, text] : texts) {
            row.append_child("key").text() = key.c_str();
            row.append_child("string").text() = text.c_str();
        }
    }
    if (document.save_file(file.c_str(), " ")) return true;
    std::fprintf(stderr, "%s cannot be written\n", file.c_str());
    return false;
}

}  // namespace

int main(int count, char** arguments) {
    if (count != 3) {
        std::fputs("usage: maketexts LIST FOLDER\n", stderr);
        return 2;
    }
    const std::string list = arguments[1], folder = arguments[2];
    pugi::xml_document document;
    const pugi::xml_parse_result outcome =
        document.load_file(list.c_str(), pugi::parse_default, pugi::encoding_utf8);
    if (!outcome) {
        std::fprintf(stderr, "%s: %s at byte %td\n", list.c_str(), outcome.description(), outcome.offset);
        return 1;
    }
    Table languages, labels;
    for (const pugi::xml_node language : document.child("plist").child("dict").children("key")) {
        for (const pugi::xml_node key : language.next_sibling("dict").children("key")) {
            const pugi::xml_node text = key.next_sibling();
            if (std::string_view(text.name()) != "string") {
                std::fprintf(stderr, "%s: '%s' has no text for '%s'\n", list.c_str(), language.text().get(),
                             key.text().get());
                return 1;
            }
            languages[language.text().get()][key.text().get()] = text.text().get();
        }
    }
    const auto english = languages["en"];
    for (auto& [language, texts] : languages) {
        for (const auto& [key, text] : texts) {
            if (english.contains(key)) continue;
            std::fprintf(stderr, "%s: '%s' has '%s', and 'en' has not\n", list.c_str(), language.c_str(),
                         key.c_str());
            return 1;
        }
        // What is not translated stays English.
        std::erase_if(texts, [](const auto& entry) { return entry.second.empty(); });
        texts.insert(english.begin(), english.end());
        for (const auto& [key, text] : texts) labels[key][language] = text;
    }
    return save(languages, folder + "/loc.plist") && save(labels, folder + "/ZubLocalization.plist") ? 0 : 1;
}
