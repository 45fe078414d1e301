#pragma once
// Arranges many pictures on one sheet.

#include <pugixml.hpp>
#include <vector>

struct Box {
    int width, height;
    int x = 0, y = 0;
};

// Adds an empty picture to the document. `arrange` sets the picture's size.
pugi::xml_node startPicture(pugi::xml_document& document);

// Places the pictures side by side in `sheet`, and makes the sheet large enough. `boxes` has the size of each
// picture; the function fills in where the picture lies.
void arrange(pugi::xml_node sheet, const std::vector<pugi::xml_node>& pictures, std::vector<Box>& boxes);
