/*
 * Checks a JSON text against a JSON Schema and throws a Mistake for the first violation. Two
 * passes share the work: checkNames walks the parsed settings for the rules about names, then
 * rapidjson's validator reads the raw text for the standard keywords. The validator reports only
 * two pointers and a keyword, from which the helpers build a sentence.
 */
#include "Schema.h"

#include <rapidjson/document.h>
#include <rapidjson/schema.h>
#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>

#include <map>
#include <string_view>

#include "../TextFile.h"
#include "Mistake.h"
#include "Names.h"

using rapidjson::Document;
using rapidjson::Value;

namespace {

std::string asJson(const Value& value) {
    rapidjson::StringBuffer text;
    rapidjson::Writer writer(text);
    value.Accept(writer);
    return text.GetString();
}

// Reads a schema from a file. If the file holds only a "$ref", which names another file, reads the schema
// from that file.
Document readSchema(const std::filesystem::path& file) {
    Document schema;
    // If the file yields no text, the empty string fails to parse and ends in the same Mistake as
    // broken JSON.
    schema.Parse(readText(file).value_or("").c_str());
    if (schema.HasParseError() || !schema.IsObject()) throw Mistake{file.string() + " is no schema"};
    const auto other = schema.FindMember("$ref");
    if (other == schema.MemberEnd()) return schema;
    // The reference is relative to the file it stands in, and may lead to a further reference.
    return readSchema(file.parent_path() / other->value.GetString());
}

// Returns in words what a rule allows: the kind of value, then the schema's description, if there is one. An
// example is "a whole number from 0 on, seconds until the next banner". For rules with "pattern", "anyOf" or
// "allOf", the description stands alone.
std::string describe(const Value& rule) {
    static const std::map<std::string_view, const char*> kinds = {
        {"integer", "a whole number"}, {"number", "a number"},     {"string", "a text in quotes"},
        {"boolean", "true or false"},  {"array", "a list in [ ]"}, {"object", "a group in { }"}};
    const auto help = rule.FindMember("description");
    const std::string described = help == rule.MemberEnd() ? "" : help->value.GetString();
    // Without a description, such a rule would leave the message ending in "must be".
    for (const char* hard : {"pattern", "anyOf", "allOf"})
        if (rule.HasMember(hard)) return described;

    std::string text;
    const auto add = [&text](const std::string& choice) { text += (text.empty() ? "" : " or ") + choice; };
    // Listed values say more than a type, so they take precedence: [1, 2] becomes "1 or 2".
    if (rule.HasMember("enum")) {
        for (const Value& choice : rule["enum"].GetArray()) add(asJson(choice));
    } else if (rule["type"].IsArray()) {
        for (const Value& kind : rule["type"].GetArray()) add(kinds.at(kind.GetString()));
    } else {
        add(kinds.at(rule["type"].GetString()));
    }
    if (rule.HasMember("minimum")) text += " from " + asJson(rule["minimum"]) + " on";
    if (rule.HasMember("minItems")) text += " that is not empty";
    return described.empty() ? text : text + ", " + described;
}

// Turns the pointer "/steps/2" into "steps/2". The whole document gives "", for which explain has
// its own wording.
std::string nameOf(const rapidjson::Pointer& place) {
    std::string name;
    for (size_t i = 0; i < place.GetTokenCount(); ++i) {
        const auto& token = place.GetTokens()[i];
        if (token.length > 0) name += (name.empty() ? "" : "/") + std::string(token.name, token.length);
    }
    return name;
}

std::string firstMissing(const Value& group, const Value& names) {
    for (const Value& name : names.GetArray())
        if (!group.HasMember(name)) return asJson(name);
    return "";
}

// For example, the text "5" at delay, where the rule has the type "integer", gives: delay is "5",
// but must be a whole number, without quotes.
std::string explain(const std::string& name, const Value& value, const Value& rule,
                    std::string_view keyword) {
    if (keyword == "required") {
        const std::string missing = firstMissing(value, rule["required"]);
        return name.empty() ? missing + " is missing" : name + " lacks " + missing;
    }
    const bool isLong = value.IsObject() || value.IsArray();
    const bool isQuoted =
        value.IsString() && keyword == "type" && rule["type"] != "array" && rule["type"] != "object";
    return (name.empty() ? "this file" : name) +
           (isLong ? " must be " : " is " + asJson(value) + ", but must be ") + describe(rule) +
           (isQuoted ? ", without quotes" : "");
}

}  // namespace

void checkBySchema(const std::string& json, const std::filesystem::path& schemaFile) {
    const Document schema = readSchema(schemaFile);
    // Parsing in place overwrites the text, and the second parse needs `json` intact, hence the
    // copy. The strings in `settings` point into it, so it must outlive them; checkNames computes
    // its offsets from that.
    std::string parsed = json;
    Document settings;
    settings.ParseInsitu(parsed.data());
    checkNames(settings, schema, parsed.c_str());

    const rapidjson::SchemaDocument rules(schema);
    rapidjson::SchemaValidator validator(rules);
    rapidjson::StringStream stream(json.c_str());
    // The validator stops the reader at the first violation, so the offset tells where in the text
    // that was.
    const rapidjson::ParseResult outcome = rapidjson::Reader().Parse(stream, validator);
    if (validator.IsValid()) return;
    const rapidjson::Pointer place = validator.GetInvalidDocumentPointer();
    const Value& rule = *validator.GetInvalidSchemaPointer().Get(schema);
    throw Mistake{explain(nameOf(place), *place.Get(settings), rule, validator.GetInvalidSchemaKeyword()),
                  outcome.Offset()};
}
