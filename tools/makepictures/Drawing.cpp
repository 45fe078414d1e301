/*
 * Builds one SVG tree from source files and has rsvg-convert turn it into a PNG. The gaps in
 * braces are filled while a source is still text; only then is it parsed, copied under a parent
 * node and walked by finish(). That walk calls add() again for a use element that names another
 * .svg file, so the two methods recurse. Across these calls, files_ gathers the paths of the
 * sources, count_ gives each inserted picture its own id mark, and depth_ measures the nesting.
 */
#include "Drawing.h"

#include <cstdlib>
#include <sstream>
#include <string_view>

#include "../TextFile.h"
#include "programs/runProgram.h"

namespace {

// A colour's name and its shade in percent, from a text such as "face", "face+30" or "face-30".
struct Shaded {
    explicit Shaded(const std::string& text)
        : name(text.substr(0, text.find_first_of("+-"))), shade(std::atoi(text.c_str() + name.size())) {}

    // Must stay declared before `shade`, whose initializer skips name.size() characters: "face-30"
    // leaves "-30", and "face" leaves an empty text, which gives 0.
    std::string name;
    int shade;
};

// Returns whether this part of an SVG source ends where a colour must follow, as after `fill="`. Such colours
// are checked, because rsvg-convert draws black in place of a colour that it does not know.
bool isBeforeColor(std::string_view text) {
    return text.ends_with("fill=\"") || text.ends_with("stroke=\"") || text.ends_with("color=\"");
}

}  // namespace

pugi::xml_node Drawing::add(pugi::xml_node parent, const std::string& source, const Gaps& gaps) {
    const std::string text = fill(source, gaps);
    files_.insert(folder_ + "/" + source);
    pugi::xml_document document;
    const pugi::xml_parse_result result = document.load_buffer(text.data(), text.size());
    if (!result) {
        const auto line = lineAt(text, static_cast<size_t>(result.offset));
        throw Mistake{source + ", line " + std::to_string(line) + ": " + result.description()};
    }
    pugi::xml_node picture = parent.append_copy(document.child("svg"));
    if (!picture.attribute("width") || !picture.attribute("height"))
        throw Mistake{source + " needs an svg element with width and height"};
    // The box takes the source's own size, so this must come before the given size replaces it. A
    // 40 x 20 source that is given 80 x 40 is then drawn twice as large instead of on a larger,
    // partly empty canvas.
    if (!picture.attribute("viewBox")) {
        const std::string box = std::string("0 0 ") + picture.attribute("width").value() + " " +
                                picture.attribute("height").value();
        picture.append_attribute("viewBox") = box.c_str();
    }
    for (const char* side : {"width", "height"}) {
        const auto given = gaps.find(side);
        if (given != gaps.end()) picture.attribute(side) = given->second.c_str();
    }
    if (++depth_ > 20) throw Mistake{source + " holds itself"};
    finish(picture, "p" + std::to_string(++count_) + "-", gaps);
    --depth_;
    return picture;
}

std::string Drawing::fill(const std::string& source, const Gaps& gaps) const {
    const std::string text = readFile(folder_ + "/" + source);
    std::string filled;
    for (size_t at = 0;;) {
        // Without another brace both positions are npos, and append() then takes all the remaining
        // text.
        const size_t begin = text.find('{', at), end = text.find('}', begin);
        filled.append(text, at, begin - at);
        if (end == text.npos) return filled;
        at = end + 1;

        const std::string gap = text.substr(begin + 1, end - begin - 1);
        // The name ends at the first plus or minus sign, so the name of a gap cannot contain
        // either.
        Shaded color(gap);
        if (const auto given = gaps.find(color.name); given != gaps.end()) {
            const Shaded other(given->second);
            if (!palette_.has(other.name)) {
                const bool isFree = given->second == "none" || isColor(given->second);
                if (!isFree && isBeforeColor(std::string_view(text).substr(0, begin)))
                    throw Mistake{"no colour of the palette: " + given->second};
                filled += given->second;
                continue;
            }
            // Shades add up: {face+30} with "wood-10" given for face becomes wood with shade 20,
            // if the palette has wood.
            color.name = other.name;
            color.shade += other.shade;
        }
        if (!palette_.has(color.name)) throw Mistake{source + ": nothing is given for {" + gap + "}"};
        filled += palette_.color(color.name, color.shade);
    }
}

// Replaces <use> elements by the sources that they name. Puts `mark` in front of all ids, because many
// sources share one picture and may have the same ids.
void Drawing::finish(pugi::xml_node node, const std::string& mark, const Gaps& gaps) {
    const std::string link = node.attribute("href").value();
    if (std::string(node.name()) == "use" && link.find(".svg") != link.npos) {
        // Nested sources inherit the gaps, except for the size: an outer width would otherwise
        // stretch every picture inside.
        Gaps inner = gaps;
        for (const char* side : {"width", "height"}) {
            inner.erase(side);
            if (node.attribute(side)) inner[side] = node.attribute(side).value();
        }
        pugi::xml_node picture = add(node, link, inner);
        for (const char* place : {"x", "y"}) {
            picture.remove_attribute(place);
            picture.append_attribute(place) = node.attribute(place).as_double();
        }
        node.set_name("g");
        for (const char* own : {"href", "x", "y", "width", "height"}) node.remove_attribute(own);
        // add() has already marked the ids of the inserted picture with a mark of its own, so
        // walking on into it would mark them twice.
        return;
    }
    for (pugi::xml_attribute attribute : node.attributes()) {
        std::string value = attribute.value();
        if (std::string(attribute.name()) == "id") value = mark + value;
        // Links need the same mark as the ids they point to: with "p3-", "url(#a)" becomes
        // "url(#p3-a)".
        if (const size_t at = value.find("url(#"); at != value.npos) value.insert(at + 5, mark);
        if (std::string(attribute.name()) == "href" && value[0] == '#') value.insert(1, mark);
        attribute = value.c_str();
    }
    for (pugi::xml_node child = node.first_child(); child;) {
        const pugi::xml_node next = child.next_sibling();
        finish(child, mark, gaps);
        child = next;
    }
}

void savePicture(const pugi::xml_document& picture, const std::string& file) {
    std::ostringstream text;
    picture.save(text, "", pugi::format_raw);
    const ProgramEnd end = runProgram({"rsvg-convert", "--unlimited", "--format", "png", "--output", file},
                                      std::move(text).str());
    if (end.status != 0) throw Mistake{end.told + "rsvg-convert could not draw " + file};
}
