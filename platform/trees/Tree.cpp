/*
 * Turns XML into a tree whose elements Run can execute without checking kinds again. readTree
 * parses the text and hands the outermost node to a TreeReader, which descends through the nodes,
 * matches them against the table of forms and passes attribute texts to the functions that read
 * expressions. Elements are numbered on the way, parents before children. The first mistake stops
 * the descent, and readTree turns its offset into a line number.
 */
#include "trees/Tree.h"

#include <algorithm>
#include <iterator>
#include <pugixml.hpp>

namespace trees {
namespace {

// Limits how deep elements may be nested. Trees are read and run by functions that call themselves for each
// level, so deeper trees could use up the stack.
constexpr int deepestNesting = 100;

// A kind of element and the attributes that it must have. <else> has no form, because it is a part of <if>.
struct Form {
    std::string_view name;
    Element::Kind kind;
    // The order counts, because readElement takes attributes by their index here: for <set>, 0 is
    // the property and 1 the new value.
    std::vector<const char*> attributes;
    bool hasChildren;
};

const std::vector<Form>& forms() {
    // <wait> stands twice, once for each unit; readElement tries both rows before it refuses the
    // attributes.
    static const auto& list = *new std::vector<Form>{
        {"sequence", Element::Sequence, {}, true},
        {"select", Element::Select, {}, true},
        {"always", Element::Always, {}, true},
        {"if", Element::If, {"test"}, true},
        {"check", Element::Check, {"test"}, false},
        {"do", Element::Do, {"call"}, false},
        {"set", Element::Set, {"property", "to"}, false},
        {"wait", Element::WaitSeconds, {"seconds"}, false},
        {"wait", Element::WaitFrames, {"frames"}, false},
    };
    return list;
}

// Equal counts together with the presence of each name leave no room for a foreign or repeated
// attribute. `empty` tells that an attribute is absent; one with an empty value passes here.
bool hasExactly(pugi::xml_node node, const std::vector<const char*>& attributes) {
    const auto present = [&](const char* name) { return !node.attribute(name).empty(); };
    return std::distance(node.attributes_begin(), node.attributes_end()) ==
               static_cast<ptrdiff_t>(attributes.size()) &&
           std::all_of(attributes.begin(), attributes.end(), present);
}

class TreeReader {
public:
    explicit TreeReader(const Vocabulary& vocabulary) : vocabulary_(vocabulary) {}

    Element read(pugi::xml_node root) {
        Element tree = begin(Element::Sequence, root);
        if (std::string_view(root.name()) != "tree") fail(root, "the outermost element is not <tree>");
        if (root.next_sibling()) fail(root.next_sibling(), "<tree> is not the only element");
        if (!hasExactly(root, {})) fail(root, "<tree> has no attributes");
        readChildren(root, tree);
        return tree;
    }

    size_t elementCount() const { return count_; }

    // Returns the first mistake; an empty text if there is none. `offset` returns its place in the file.
    const std::string& mistake() const { return mistake_; }
    ptrdiff_t offset() const { return offset_; }

private:
    // Run keeps its places in a vector with `count_` entries, indexed by `place`. An element made
    // without this function would share place 0 with the root.
    Element begin(Element::Kind kind, pugi::xml_node node) {
        Element element;
        element.kind = kind;
        element.place = count_++;
        element.offset = node.offset_debug();
        return element;
    }

    // An empty `mistake` means success, so the results of readTest, readCall and readValue can be
    // passed in directly.
    void fail(pugi::xml_node node, const std::string& mistake) {
        if (!mistake_.empty() || mistake.empty()) return;
        mistake_ = mistake;
        offset_ = node.offset_debug();
    }

    void readChildren(pugi::xml_node node, Element& element) {
        // The content of <tree> is level 1, so level 101 is refused. The return within the loop
        // leaves `depth_` raised, but by then reading has ended.
        if (++depth_ > deepestNesting) fail(node, "elements are nested too deeply");
        for (const pugi::xml_node child : node) {
            if (!mistake_.empty()) return;
            if (element.kind == Element::If && std::string_view(child.name()) == "else") {
                readElse(child, element);
            } else {
                children(element).push_back(readElement(child));
            }
        }
        --depth_;
    }

    // An <if> holds exactly two sequences, and its direct children go into the first. Adding them
    // to `element.children` would break Run, which takes the front for true and the back for
    // false.
    static std::vector<Element>& children(Element& element) {
        return element.kind == Element::If ? element.children.front().children : element.children;
    }

    // The check for a sibling also refuses a second <else>. Without an <else>, the second sequence
    // stays empty, and Run ends it with Success.
    void readElse(pugi::xml_node node, Element& choice) {
        if (node.next_sibling()) fail(node, "<else> is not the last in <if>");
        if (!hasExactly(node, {})) fail(node, "<else> has no attributes");
        readChildren(node, choice.children.back());
    }

    Element readElement(pugi::xml_node node) {
        const std::string name = node.name();
        // A text has an empty name, so it matches no form and reaches the last `fail`, which keeps
        // this first mistake.
        if (node.type() != pugi::node_element) fail(node, "text stands between elements");
        const Form* known = nullptr;
        for (const Form& form : forms()) {
            if (form.name != name) continue;
            known = &form;
            if (hasExactly(node, form.attributes)) return readElement(node, form);
        }
        fail(node, known ? "<" + name + "> has other attributes" : "there is no element <" + name + ">");
        return {};
    }

    Element readElement(pugi::xml_node node, const Form& form) {
        Element element = begin(form.kind, node);
        const auto attribute = [&](size_t i) { return node.attribute(form.attributes[i]).value(); };
        switch (form.kind) {
            case Element::If:
                // If the <if> has number 4, its sequences get 5 and 6, and its children follow
                // from 7.
                element.children = {begin(Element::Sequence, node), begin(Element::Sequence, node)};
                [[fallthrough]];
            case Element::Check:
                fail(node, readTest(attribute(0), vocabulary_, element.test));
                break;
            case Element::Do:
                fail(node, readCall(attribute(0), vocabulary_, element.value));
                break;
            case Element::Set:
                // The value must be read before the target, because readTarget compares its kind
                // with that of the property.
                fail(node, readValue(attribute(1), vocabulary_, element.value));
                readTarget(node, attribute(0), element);
                break;
            case Element::WaitSeconds:
            case Element::WaitFrames:
                fail(node, readValue(attribute(0), vocabulary_, element.value));
                expect(node, element, form.kind == Element::WaitSeconds ? Kind::Float : Kind::Int);
                break;
            default:
                break;
        }
        if (form.hasChildren) {
            readChildren(node, element);
        } else if (node.first_child()) {
            fail(node, "<" + std::string(form.name) + "> holds nothing");
        }
        return element;
    }

    void readTarget(pugi::xml_node node, const std::string& name, Element& element) {
        const auto property = vocabulary_.properties.find(name);
        if (property == vocabulary_.properties.end()) return fail(node, "there is no property " + name);
        element.property = &property->second;
        expect(node, element, property->second.kind);
    }

    // Nothing is converted: for seconds, 2 is an int and is refused, while 2.0 passes.
    void expect(pugi::xml_node node, const Element& element, Kind kind) {
        if (element.value.kind() == kind) return;
        fail(node, std::string(nameOf(kind)) + " is needed, not " + nameOf(element.value.kind()));
    }

    const Vocabulary& vocabulary_;
    size_t count_ = 0;
    int depth_ = 0;
    std::string mistake_;
    ptrdiff_t offset_ = 0;
};

}  // namespace

std::shared_ptr<const Tree> readTree(std::string_view xml, const std::string& file,
                                     std::shared_ptr<const Vocabulary> vocabulary, std::string& mistake) {
    const auto refuse = [&](ptrdiff_t offset, const std::string& reason) {
        const auto begin = xml.begin();
        const ptrdiff_t line =
            1 + std::count(begin, begin + std::min<ptrdiff_t>(offset, std::ssize(xml)), '\n');
        mistake = file + ":" + std::to_string(line) + ": " + reason;
        return nullptr;
    };
    pugi::xml_document document;
    const auto outcome = document.load_buffer(xml.data(), xml.size());
    if (!outcome) return refuse(outcome.offset, outcome.description());

    TreeReader reader(*vocabulary);
    auto tree = std::make_shared<Tree>();
    tree->root = reader.read(document.first_child());
    if (!reader.mistake().empty()) return refuse(reader.offset(), reader.mistake());
    // The elements point into the vocabulary, so the tree must share its ownership. `reader`
    // refers to the vocabulary itself, not to this pointer, so the move does not disturb it.
    tree->vocabulary = std::move(vocabulary);
    tree->elementCount = reader.elementCount();
    return tree;
}

}  // namespace trees
