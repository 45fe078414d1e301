// Makes a resource pack in the folder TO from the files in the folder FROM: makepack KEY FROM TO. The pack
// has enciphered files under names that tell nothing, and a description by which the game finds them. KEY is
// the name of the app's package. FROM must not have sound banks or baked animations, because the game reads
// them without its file layer.

#include <cstdio>
#include <filesystem>

#include "engine/files/Codecs.h"
#include "engine/services/WholeFile.h"
#include "json11/json11.hpp"
#include "storage/PackCipher.h"

namespace fs = std::filesystem;
using json11::Json;

namespace {

bool writeEnciphered(const std::string& key, const fs::path& path, std::string content) {
    applyPackCipher(key, reinterpret_cast<uint8_t*>(content.data()), content.size());
    fs::create_directories(path.parent_path());
    return engine::replaceWholeFile(path, content);
}

bool makePack(const std::string& key, const fs::path& from, const fs::path& to) {
    Json::object names, enciphered;
    for (const fs::directory_entry& entry : fs::recursive_directory_iterator(from)) {
        if (!entry.is_regular_file()) continue;
        const std::string name = entry.path().lexically_relative(from);
        const std::string stored = "bin/Data/" + engine::md5Hex(name);
        const auto content = engine::readWholeFile(entry.path());
        if (!content || !writeEnciphered(key, to / stored, *content)) return false;
        names[name] = Json::object{{"fileName", stored}};
        enciphered[stored] = true;
    }
    const Json description = Json::object{{"path", names}, {"decode", enciphered}};
    return writeEnciphered(key, to / "bin/Data/mainData", description.dump());
}

}  // namespace

int main(int count, char** arguments) {
    if (count != 4 || !*arguments[1]) {
        std::fprintf(stderr, "usage: makepack KEY FROM TO\n");
        return 2;
    }
    try {
        if (makePack(arguments[1], arguments[2], arguments[3])) return 0;
        std::fprintf(stderr, "makepack: a file could not be read or written\n");
    } catch (const fs::filesystem_error& error) {
        std::fprintf(stderr, "makepack: %s\n", error.what());
    }
    return 1;
}
