// Writes the list in which labels look for their texts: maketexts LIST TARGET
//
// People write all texts of a language together. Labels look for a text first, and then for its language.

#include <cstdio>
#include <map>
#include <pugixml.hpp>
#include <string>

int main(int count, char** arguments) {
    if (count != 3) {
        std::fputs("usage: maketexts LIST TARGET\n", stderr);
        return 2;
    }
    pugi::xml_document list, target;
    const pugi::xml_parse_result outcome = list.load_file(arguments[1]);
    if (!outcome) {
        std::fprintf(stderr, "%s: %s at byte %td\n", arguments[1], outcome.description(), outcome.offset);
        return 1;
    }
    pugi::xml_node texts = target.append_child("plist").append_child("dict");
    std::map<std::string, pugi::xml_node> languagesOf;
    for (const pugi::xml_node language : list.child("plist").child("dict").children("key")) {
        for (const pugi::xml_node key : language.next_sibling("dict").children("key")) {
            pugi::xml_node& languages = languagesOf[key.text().get()];
            if (!languages) {
                texts.append_copy(key);
                languages = texts.append_child("dict");
            }
            languages.append_copy(language);
            languages.append_copy(key.next_sibling("string"));
        }
    }
    if (target.save_file(arguments[2], " ")) return 0;
    std::fprintf(stderr, "%s cannot be written\n", arguments[2]);
    return 1;
}
