// Writes the two lists in which the game looks for its texts: maketexts LIST FOLDER FONTS
//
// LIST, which people write, has all texts of a language together. "loc.plist" is arranged in the same way,
// for the game's code, which looks for a language first, and then for a text. "ZubLocalization.plist" is for
// the labels of scenes, which look for a text first, and then for a language.
//
// FONTS is the list of bitmap fonts. Texts of praise may only use the letters of the font praise.fnt.

#include <cstdio>
#include <map>
#include <pugixml.hpp>
#include <regex>
#include <string>
#include <string_view>

#include "../TextFile.h"
#include "ui/core/FillText.h"

namespace {

using Texts = std::map<std::string, std::string>;
using Table = std::map<std::string, Texts>;

struct Mistake {
    pugi::xml_node place;
    std::string text;
};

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

// Returns whether the code looks like one that the game uses for a language: two or three small letters, such
// as "de".
bool isLanguage(const std::string& code) {
    return (code.size() == 2 || code.size() == 3) &&
           code.find_first_not_of("abcdefghijklmnopqrstuvwxyz") == code.npos;
}

// Returns the texts of the language with this code. Throws for a key that `english` does not have, and for a
// text whose gaps to fill in, such as "%s", differ from those of the English text. `english` is null when the
// English texts themselves are read.
Texts readTexts(pugi::xml_node code, const Texts* english) {
    const std::string language = code.text().get();
    if (!isLanguage(language)) throw Mistake{code, "'" + language + "' is no language such as 'de'"};
    Texts texts;
    for (const pugi::xml_node key : code.next_sibling("dict").children("key")) {
        const std::string name = key.text().get(), text = key.next_sibling().text().get();
        const auto fail = [&](const std::string& more) {
            throw Mistake{key, "'" + language + "' has " + more};
        };
        if (std::string_view(key.next_sibling().name()) != "string") fail("no text for '" + name + "'");
        if (!texts.emplace(name, text).second) fail("'" + name + "' twice");
        if (!english) continue;
        if (!english->contains(name)) fail("'" + name + "', and 'en' has not");
        // If the English text has no gaps, nothing is filled in. A "%" is then a character like others, as in
        // the German "100%ige".
        const std::string gaps = gapsIn(text), wanted = gapsIn(english->at(name));
        if (!text.empty() && !wanted.empty() && gaps != wanted)
            fail("'" + gaps + "' in '" + name + "', where 'en' has '" + wanted + "'");
    }
    return texts;
}

Table readLanguages(pugi::xml_node list) {
    const pugi::xml_node original =
        list.find_child([](pugi::xml_node code) { return std::string_view(code.text().get()) == "en"; });
    if (!original) throw Mistake{list, "there is no 'en'"};
    const Texts english = readTexts(original, nullptr);
    Table languages = {{"en", english}};
    for (const pugi::xml_node code : list.children("key")) {
        if (code == original) continue;
        const std::string name = code.text().get();
        if (languages.contains(name)) throw Mistake{code, "there is another '" + name + "'"};
        Texts& texts = languages[name] = readTexts(code, &english);
        // The English text takes the place of each text that is empty or missing.
        std::erase_if(texts, [](const auto& entry) { return entry.second.empty(); });
        texts.insert(english.begin(), english.end());
    }
    return languages;
}

// Throws when texts of praise have letters that their font lacks, because the game would leave these out.
void checkPraise(pugi::xml_node list, const std::string& fonts) {
    std::smatch font;
    if (!std::regex_search(fonts, font, std::regex("\npraise[.]fnt .*letters=(.*)"))) return;
    // Texts may also use characters that the font lacks: spaces, line ends, and "%", because a number takes
    // the place of "%s".
    const std::string letters = font.str(1) + " \n%\u00a0\u202f";
    std::string lacking;
    pugi::xml_node first;
    for (const pugi::xpath_node found : list.select_nodes("dict/key[starts-with(., 'praise.')]")) {
        const std::string text = found.node().next_sibling().text().get();
        for (size_t start = 0, end; start < text.size(); start = end) {
            for (end = start + 1; end < text.size() && (text[end] & 0xc0) == 0x80;) ++end;
            const std::string letter = text.substr(start, end - start);
            if ((letters + lacking).find(letter) != letters.npos) continue;
            if (lacking.empty()) first = found.node();
            lacking += letter;
        }
    }
    if (!lacking.empty())
        throw Mistake{first, "praise.fnt in resources/pictures/fonts.list lacks '" + lacking + "'"};
}

// Adds each language that has an older and a newer code under both codes, because phones differ in which one
// they use.
void addOtherCodes(Table& languages) {
    for (const auto& [code, other] :
         {std::pair("he", "iw"), std::pair("id", "in"), std::pair("nb", "no"), std::pair("fil", "tl")}) {
        if (languages.contains(code)) languages.emplace(other, languages[code]);
        if (languages.contains(other)) languages.emplace(code, languages[other]);
    }
}

}  // namespace

int main(int count, char** arguments) {
    if (count != 4) {
        std::fputs("usage: maketexts LIST FOLDER FONTS\n", stderr);
        return 2;
    }
    const std::string list = arguments[1], folder = arguments[2];
    const std::string text = readText(list).value_or("");
    const auto fail = [&](std::ptrdiff_t offset, const std::string& mistake) {
        std::fprintf(stderr, "%s:%td: %s\n", list.c_str(), lineAt(text, static_cast<size_t>(offset)),
                     mistake.c_str());
        return 1;
    };
    pugi::xml_document document;
    const pugi::xml_parse_result outcome =
        document.load_buffer(text.data(), text.size(), pugi::parse_default, pugi::encoding_utf8);
    if (!outcome) return fail(outcome.offset, outcome.description());
    try {
        const pugi::xml_node content = document.child("plist").child("dict");
        Table languages = readLanguages(content), labels;
        checkPraise(content, readText(arguments[3]).value_or(""));
        addOtherCodes(languages);
        for (const auto& [language, texts] : languages)
            for (const auto& [key, translated] : texts) labels[key][language] = translated;
        const bool saved =
            save(languages, folder + "/loc.plist") && save(labels, folder + "/ZubLocalization.plist");
        return saved ? 0 : 1;
    } catch (const Mistake& mistake) {
        return fail(mistake.place.offset_debug(), mistake.text);
    }
}
