/*
 * Parses XML into a tree with pugixml and turns it into nested Values. `parsePropertyList` finds
 * the root dictionary, and from there `dictionaryFrom` and `valueFrom` call each other, passing on
 * the depth to limit nesting. Broken XML and a missing dictionary are logged and give an empty
 * map, while an unknown element inside only becomes a null value.
 */
#include "engine/files/PropertyList.h"

#include <cstdlib>
#include <limits>
#include <pugixml.hpp>
#include <string_view>

#include "engine/services/Log.h"

namespace engine {
namespace {

// Values that are nested deeper than this are read as null. A damaged file may nest without end, and copying
// or destroying a value needs stack for each level.
constexpr int deepestNesting = 500;

// Comments or CDATA sections can split a text into several nodes, so the pieces are joined.
std::string textOf(pugi::xml_node element) {
    std::string text;
    for (const pugi::xml_node part : element) {
        if (part.type() == pugi::node_pcdata || part.type() == pugi::node_cdata) text += part.value();
    }
    return text;
}

Value integerFrom(const std::string& text) {
    using Limits = std::numeric_limits<int>;
    // Numbers too large for long long are cut to its limits, which still lie outside int. So
    // "3000000000" and anything larger become floats, and a text without digits gives 0.
    const long long number = std::strtoll(text.c_str(), nullptr, 10);
    if (number >= Limits::min() && number <= Limits::max()) return Value(static_cast<int>(number));
    return Value(Value(text).asFloat());
}

ValueMap dictionaryFrom(pugi::xml_node element, int depth);

Value valueFrom(pugi::xml_node element, int depth) {
    const std::string_view kind = element.name();
    // The root dictionary has depth 1 and its members depth 2, so a value at depth 500 is still
    // read and one at 501 is not.
    if (depth > deepestNesting) return {};
    if (kind == "dict") return Value(dictionaryFrom(element, depth));
    if (kind == "array") {
        ValueVector items;
        for (const pugi::xml_node child : element) {
            if (child.type() == pugi::node_element) items.push_back(valueFrom(child, depth + 1));
        }
        return Value(std::move(items));
    }
    if (kind == "string" || kind == "data" || kind == "date") return Value(textOf(element));
    if (kind == "integer") return integerFrom(textOf(element));
    if (kind == "real") return Value(Value(textOf(element)).asFloat());
    if (kind == "true" || kind == "false") return Value(kind == "true");
    return {};
}

// Pairs each key with the next element that is not a key. Of two keys in a row the second counts,
// a value without a key is skipped, and a repeated key takes the later value.
ValueMap dictionaryFrom(pugi::xml_node element, int depth) {
    ValueMap members;
    std::string key;
    bool named = false;
    for (const pugi::xml_node child : element) {
        if (child.type() != pugi::node_element) continue;
        if (std::string_view(child.name()) == "key") {
            key = textOf(child);
            named = true;
        } else if (named) {
            members.insert_or_assign(key, valueFrom(child, depth + 1));
            named = false;
        }
    }
    return members;
}

}  // namespace

ValueMap parsePropertyList(std::string_view xml, const std::string& name) {
    pugi::xml_document document;
    // `parse_ws_pcdata` keeps strings that consist only of blanks. It also keeps the blanks
    // between elements as text nodes, which is why the loops above check for `node_element`.
    const auto outcome =
        document.load_buffer(xml.data(), xml.size(), pugi::parse_default | pugi::parse_ws_pcdata);
    if (!outcome) {
        log("%s is no property list: %s at byte %td", name.c_str(), outcome.description(), outcome.offset);
        return {};
    }
    pugi::xml_node root = document.document_element();
    if (std::string_view(root.name()) == "plist") {
        // The first child may be such a text node, so the first real element is looked for. An
        // empty plist gives a null node, whose empty name fails the check below.
        root = root.find_child([](pugi::xml_node child) { return child.type() == pugi::node_element; });
    }
    if (std::string_view(root.name()) != "dict") {
        log("%s holds no dictionary", name.c_str());
        return {};
    }
    return dictionaryFrom(root, 1);
}

}  // namespace engine
