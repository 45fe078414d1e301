// Draws SVG sources: makepictures LIST PALETTE FOLDER STAMP
//
// A list "name.sheet" becomes the sprite sheet name.plist with name.png. A list "name.atlas" becomes an atlas
// for skeletons, name.atlas with name.png. Of any other list, each line becomes a picture file, or a bitmap
// font if the name in the line ends in ".fnt". STAMP is written when all is done, and STAMP.d names the
// sources that were read, for the build.

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <fstream>

#include "../DependencyRule.h"
#include "Font.h"
#include "List.h"
#include "Sheet.h"

namespace {

// Calls `work` and returns its result. If `work` throws a Mistake, adds the entry's file and line to the
// message.
template <class Work>
auto drawEntry(const Entry& entry, const Work& work) {
    try {
        return work();
    } catch (const Mistake& mistake) {
        throw Mistake{entry.place + ": " + mistake.what()};
    }
}

void addPair(pugi::xml_node dictionary, const std::string& key, const char* type, const std::string& value) {
    dictionary.append_child("key").text() = key.c_str();
    dictionary.append_child(type).text() = value.c_str();
}

pugi::xml_node addDictionary(pugi::xml_node dictionary, const std::string& key) {
    dictionary.append_child("key").text() = key.c_str();
    return dictionary.append_child("dict");
}

// A picture that shows all frames with their names, for people who look for a certain frame.
struct Overview {
    std::string file;
    std::string ground;  // the colour behind the frames
};

void saveOverview(const Overview& wanted, const List& list, const std::vector<pugi::xml_node>& pictures) {
    pugi::xml_document document;
    pugi::xml_node overview = startPicture(document);
    std::vector<pugi::xml_node> cards;
    std::vector<Box> boxes;
    for (size_t i = 0; i < pictures.size(); ++i) {
        const std::string& name = list.entries[i].name;
        const int width = pictures[i].attribute("width").as_int();
        const int height = pictures[i].attribute("height").as_int();
        boxes.push_back({std::max(width, 9 * static_cast<int>(name.size())) + 12, height + 28});
        pugi::xml_node card = overview.append_child("svg");
        card.append_attribute("width") = boxes.back().width;
        card.append_attribute("height") = boxes.back().height;
        pugi::xml_node copy = card.append_copy(pictures[i]);
        for (const char* place : {"x", "y"}) copy.attribute(place) = 0;
        pugi::xml_node text = card.append_child("text");
        text.append_attribute("y") = height + 16;
        text.append_attribute("font-size") = 14;
        text.append_attribute("fill") = "white";
        text.text() = name.c_str();
        cards.push_back(card);
    }
    arrange(overview, cards, boxes);
    pugi::xml_node back = overview.prepend_child("rect");
    back.append_attribute("width") = "100%";
    back.append_attribute("height") = "100%";
    back.append_attribute("fill") = wanted.ground.c_str();
    savePicture(document, wanted.file);
}

void saveFrames(const List& list, const std::vector<Box>& boxes, const std::string& folder,
                const std::string& name) {
    pugi::xml_document plist;
    pugi::xml_node root = plist.append_child("plist").append_child("dict");
    addPair(root, "image", "string", name + ".png");
    pugi::xml_node frames = addDictionary(root, "frames");
    for (size_t i = 0; i < boxes.size(); ++i) {
        pugi::xml_node frame = addDictionary(frames, list.entries[i].name);
        addPair(frame, "x", "integer", std::to_string(boxes[i].x));
        addPair(frame, "y", "integer", std::to_string(boxes[i].y));
        addPair(frame, "w", "integer", std::to_string(boxes[i].width));
        addPair(frame, "h", "integer", std::to_string(boxes[i].height));
    }
    if (!list.aliases.empty()) {
        pugi::xml_node aliases = addDictionary(root, "aliases");
        for (const auto& [alias, picture] : list.aliases) addPair(aliases, alias, "string", picture);
    }
    if (!plist.save_file((folder + "/" + name + ".plist").c_str(), " "))
        throw Mistake{"the sheet " + name + " cannot be written"};
}

void saveRegions(const List& list, const std::vector<Box>& boxes, const std::string& folder,
                 const std::string& name) {
    std::ofstream atlas(folder + "/" + name + ".atlas");
    atlas << "{\"pages\": [\"" << name << ".png\"], \"regions\": [";
    for (size_t i = 0; i < boxes.size(); ++i)
        atlas << (i ? "," : "") << "\n  {\"name\": \"" << list.entries[i].name << "\", \"x\": " << boxes[i].x
              << ", \"y\": " << boxes[i].y << ", \"w\": " << boxes[i].width << ", \"h\": " << boxes[i].height
              << "}";
    atlas << "]}\n";
    if (!atlas.flush()) throw Mistake{"the atlas " + name + " cannot be written"};
}

// Saves a sheet with all pictures of the list, and the overview. Returns the place of each picture on the
// sheet.
std::vector<Box> saveTogether(const List& list, Drawing& drawing, const std::string& file,
                              const Overview& overview) {
    pugi::xml_document document;
    pugi::xml_node sheet = startPicture(document);
    std::vector<pugi::xml_node> pictures;
    std::vector<Box> boxes;
    for (const Entry& entry : list.entries) {
        const pugi::xml_node picture =
            drawEntry(entry, [&] { return drawing.add(sheet, entry.source, entry.gaps); });
        pictures.push_back(picture);
        boxes.push_back({picture.attribute("width").as_int(), picture.attribute("height").as_int()});
    }
    arrange(sheet, pictures, boxes);
    savePicture(document, file);
    saveOverview(overview, list, pictures);
    return boxes;
}

void saveFiles(const List& list, Drawing& drawing, const std::string& folder) {
    for (const Entry& entry : list.entries) {
        drawEntry(entry, [&] {
            if (entry.name.ends_with(".fnt")) return saveFont(entry, drawing, folder);
            pugi::xml_document document;
            drawing.add(document, entry.source, entry.gaps);
            savePicture(document, folder + "/" + entry.name);
        });
    }
}

// Throws when another list has a different picture of the same name. The game finds pictures by their names
// alone, so it could show the wrong one. Lists may share the same picture.
void checkOtherLists(const std::filesystem::path& file, const List& list) {
    for (const auto& other : std::filesystem::directory_iterator(absolute(file).parent_path())) {
        const std::filesystem::path kind = other.path().extension();
        if ((kind != ".sheet" && kind != ".list") || other.path().filename() == file.filename()) continue;
        for (const Entry& entry : List(other.path()).entries) {
            const auto own = std::ranges::find(list.entries, entry.name, &Entry::name);
            if (own != list.entries.end() && (own->source != entry.source || own->gaps != entry.gaps))
                throw Mistake{own->place + ": " + other.path().filename().string() +
                              " has another picture called " + entry.name};
        }
    }
}

}  // namespace

int main(int count, char** arguments) {
    if (count != 5) {
        fputs("usage: makepictures LIST PALETTE FOLDER STAMP\n", stderr);
        return 2;
    }
    const std::filesystem::path file = arguments[1];
    const std::string folder = arguments[3], stamp = arguments[4];
    try {
        const Palette palette(arguments[2]);
        const List list(file.string());
        if (file.extension() != ".atlas") checkOtherLists(file, list);
        if (file.extension() != ".sheet" && !list.aliases.empty())
            throw Mistake{file.string() + ": only pictures of a .sheet have second names"};
        Drawing drawing(file.parent_path().string(), palette);
        if (file.extension() == ".sheet" || file.extension() == ".atlas") {
            const std::string name = file.stem().string();
            const std::filesystem::path overview =
                std::filesystem::path(stamp).replace_filename(name + ".png");
            const std::vector<Box> boxes = saveTogether(list, drawing, folder + "/" + name + ".png",
                                                        {overview.string(), palette.color("skyBottom", 0)});
            (file.extension() == ".sheet" ? saveFrames : saveRegions)(list, boxes, folder, name);
        } else {
            saveFiles(list, drawing, folder);
        }
        std::ofstream(stamp + ".d") << dependencyRule(stamp, drawing.files());
        std::ofstream{stamp};
    } catch (const Mistake& mistake) {
        fprintf(stderr, "%s\n", mistake.what());
        return 1;
    }
}
