#include "Sheet.h"

#include <algorithm>
#include <cmath>

// How many pixels lie between two pictures, so that neither shows the smoothed edge of the other.
static const int gap = 2;

// Sets the place of each box. The boxes lie in rows, the tallest ones in the first row. Returns the size of
// the sheet, which is about as wide as high.
static Box findPlaces(std::vector<Box>& boxes) {
    std::vector<Box*> byHeight;
    double area = 0;
    int width = 0;
    for (Box& box : boxes) {
        byHeight.push_back(&box);
        area += (box.width + gap) * (box.height + gap);
        width = std::max(width, box.width + 2 * gap);
    }
    std::stable_sort(byHeight.begin(), byHeight.end(),
                     [](const Box* a, const Box* b) { return a->height > b->height; });
    width = std::max(width, static_cast<int>(std::ceil(std::sqrt(area * 1.1))));

    int x = gap, y = gap, row = 0;
    for (Box* box : byHeight) {
        if (x + box->width + gap > width) {
            x = gap;
            y += row + gap;
            row = 0;
        }
        box->x = x;
        box->y = y;
        x += box->width + gap;
        row = std::max(row, box->height);
    }
    return {width, y + row + gap};
}

pugi::xml_node startPicture(pugi::xml_document& document) {
    pugi::xml_node picture = document.append_child("svg");
    picture.append_attribute("xmlns") = "http://www.w3.org/2000/svg";
    return picture;
}

void arrange(pugi::xml_node sheet, const std::vector<pugi::xml_node>& pictures, std::vector<Box>& boxes) {
    const Box size = findPlaces(boxes);
    sheet.append_attribute("width") = size.width;
    sheet.append_attribute("height") = size.height;
    for (size_t i = 0; i < boxes.size(); ++i) {
        pugi::xml_node picture = pictures[i];
        picture.append_attribute("x") = boxes[i].x;
        picture.append_attribute("y") = boxes[i].y;
    }
}
