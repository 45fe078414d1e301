// Checks a text file of the game and copies it unchanged: copytext SOURCE TARGET
//
// The game leaves out what it cannot read. So JSON, XML and property lists are checked here first, and a
// mistake is reported as "file:line: text". Settings are also checked by the schema beside them, if there is
// one: "ad.schema.json" for "ad.json".

#include <rapidjson/error/en.h>
#include <rapidjson/memorystream.h>
#include <rapidjson/reader.h>

#include <cstdio>
#include <pugixml.hpp>
#include <set>
#include <string_view>
#include <vector>

#include "../TextFile.h"
#include "Mistake.h"
#include "Schema.h"
#include "Sections.h"

namespace fs = std::filesystem;

namespace {

// Throws unless the text is in UTF-8, because the game would show broken letters.
void checkLetters(const std::string& text) {
    rapidjson::MemoryStream letters(text.data(), text.size());
    for (unsigned letter; letters.Tell() < text.size();) {
        const size_t offset = letters.Tell();
        if (!rapidjson::UTF8<>::Decode(letters, &letter)) throw Mistake{"not in UTF-8", offset};
    }
}

// Makes the JSON reader stop when a group has the same name twice, because the game would only know one of
// the two values. Names of remarks, such as "//" and "_comment", may be repeated.
struct NamesOfGroups : rapidjson::BaseReaderHandler<rapidjson::UTF8<>, NamesOfGroups> {
    bool StartObject() {
        names.emplace_back();
        return true;
    }
    bool Key(const char* name, rapidjson::SizeType length, bool /*copy*/) {
        last.assign(name, length);
        const bool isRemark = last.find_first_of("/_#") == 0;
        return isRemark || names.back().insert(last).second;
    }
    bool EndObject(rapidjson::SizeType /*count*/) {
        names.pop_back();
        return true;
    }

    std::vector<std::set<std::string>> names;
    std::string last;
};

void checkJson(const std::string& text) {
    rapidjson::StringStream stream(text.c_str());
    NamesOfGroups names;
    const auto outcome = rapidjson::Reader().Parse(stream, names);
    if (outcome.Code() == rapidjson::kParseErrorTermination)
        throw Mistake{'"' + names.last + "\" stands here twice", outcome.Offset()};
    if (outcome.IsError()) throw Mistake{rapidjson::GetParseError_En(outcome.Code()), outcome.Offset()};
}

Mistake mistakeAt(pugi::xml_node element, const std::string& text) {
    return {text, static_cast<size_t>(element.offset_debug())};
}

void checkListValue(pugi::xml_node value) {
    const std::string kind = value.name();
    bool isKeyNext = true;
    for (const pugi::xml_node child : value) {
        if (child.type() != pugi::node_element) continue;
        if (kind == "dict" && isKeyNext != (std::string_view(child.name()) == "key"))
            throw mistakeAt(child, isKeyNext ? "a <key> is missing" : "a key has no value");
        if (kind != "dict" || !isKeyNext) checkListValue(child);
        isKeyNext = !isKeyNext;
    }
    if (kind == "dict" && !isKeyNext) throw mistakeAt(value, "the last key has no value");
    for (const char* known : {"dict", "array", "string", "integer", "real", "true", "false", "data", "date"})
        if (kind == known) return;
    throw mistakeAt(value, "there is no value <" + kind + ">");
}

// Throws for a <key> or <string> without an end tag. The XML reader would only report the fault at a place
// much later in the text.
void checkEnds(const pugi::xml_document& document) {
    const auto isElement = [](pugi::xml_node node) { return node.type() == pugi::node_element; };
    const pugi::xml_node open = document.find_node([&](pugi::xml_node node) {
        const std::string_view kind = node.name();
        return (kind == "key" || kind == "string") && node.find_child(isElement);
    });
    if (open) throw mistakeAt(open, "<" + std::string(open.name()) + "> has no end");
}

void checkXml(const std::string& text, bool isPropertyList) {
    pugi::xml_document document;
    const pugi::xml_parse_result outcome = document.load_buffer(text.data(), text.size());
    if (isPropertyList) checkEnds(document);
    if (!outcome) throw Mistake{outcome.description(), static_cast<size_t>(outcome.offset)};
    if (!isPropertyList) return;
    const pugi::xml_node list = document.child("plist"), dictionary = list.child("dict");
    if (!dictionary) throw Mistake{"<plist> with a <dict> is missing"};
    for (const pugi::xml_node behind : {dictionary.next_sibling(), list.next_sibling()})
        if (behind) throw mistakeAt(behind, "this stands behind the outer </dict>");
    checkListValue(dictionary);
}

// Throws a Mistake for the first fault in `text`. The offset of the Mistake is a position in `text` as the
// function leaves it: settings with sections are turned into JSON for some of the checks.
void check(std::string& text, const fs::path& source) {
    const fs::path kind = source.extension(), schema = fs::path(source).replace_extension(".schema.json");
    checkLetters(text);
    if (kind == ".json" || kind == ".skel") checkJson(text);
    if (kind == ".xml" || kind == ".plist") checkXml(text, kind == ".plist");
    if (!fs::exists(schema)) return;
    const std::string sections = text;
    if (kind == ".txt") text = sectionsAsJson(text);
    checkBySchema(text, schema);
    if (kind == ".txt") checkAdFiles(text = sections, source.parent_path());
}

}  // namespace

int main(int count, char** arguments) {
    if (count != 3) {
        std::fputs("usage: copytext SOURCE TARGET\n", stderr);
        return 2;
    }
    const fs::path source = arguments[1], target = arguments[2];
    const auto text = readText(source);
    if (!text) {
        std::fprintf(stderr, "%s cannot be read\n", source.c_str());
        return 1;
    }
    std::string checked = *text;
    try {
        check(checked, source);
    } catch (const Mistake& mistake) {
        std::fprintf(stderr, "%s:%td: %s\n", source.c_str(), lineAt(checked, mistake.offset),
                     mistake.text.c_str());
        return 1;
    }
    fs::create_directories(fs::absolute(target).parent_path());
    if (std::ofstream(target, std::ios::binary) << *text << std::flush) return 0;
    std::fprintf(stderr, "%s cannot be written\n", target.c_str());
    return 1;
}
