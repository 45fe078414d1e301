#pragma once

#include <map>
#include <pugixml.hpp>
#include <set>
#include <string>

#include "Palette.h"

using Gaps = std::map<std::string, std::string>;

// Fills in the gaps of SVG sources and puts the sources together.
//
// A gap is written `{name}`. It gets the value that the list of pictures gives for the name, or else the
// palette's colour of that name. A colour may be shaded: `{face+30}` is lighter by 30 percent, `{face-30}`
// darker.
// `<use href="other.svg" x=".." y=".." width=".." height=".."/>` puts in another source, whose gaps get the
// same values.
class Drawing {
public:
    Drawing(const std::string& folder, const Palette& palette) : folder_(folder), palette_(palette) {}

    // Adds the picture of a source to `parent` and returns it. The picture has the source's size, unless the
    // gaps "width" and "height" give another size.
    pugi::xml_node add(pugi::xml_node parent, const std::string& source, const Gaps& gaps);

    const std::set<std::string>& files() const { return files_; }

private:
    std::string fill(const std::string& source, const Gaps& gaps) const;
    void finish(pugi::xml_node node, const std::string& mark, const Gaps& gaps);

    const std::string folder_;
    const Palette& palette_;
    std::set<std::string> files_;
    int count_ = 0;
    int depth_ = 0;  // how many sources are being filled in now, one inside the other
};

// Saves the picture as a PNG file. The program rsvg-convert draws it.
void savePicture(const pugi::xml_document& picture, const std::string& file);
