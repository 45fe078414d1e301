#include "engine/services/Folders.h"

#include <pwd.h>
#include <unistd.h>

#include <cstdlib>
#include <filesystem>

namespace engine::folders {
namespace {

std::string settled(const char* variable, const std::filesystem::path& otherwise) {
    const char* chosen = std::getenv(variable);
    std::error_code error;
    std::string path =
        std::filesystem::absolute(chosen && *chosen ? chosen : otherwise, error).lexically_normal();
    if (!path.ends_with('/')) path += '/';
    return path;
}

std::filesystem::path besideProgram() {
    std::error_code error;
    return std::filesystem::read_symlink("/proc/self/exe", error).parent_path() / "assets";
}

std::filesystem::path home() {
    if (const char* const folder = std::getenv("HOME"); folder && *folder) return folder;
    const passwd* const user = getpwuid(getuid());
    return user ? user->pw_dir : "/";
}

}  // namespace

// Returns the folder of resources. The path is never destroyed, because static objects read and write files
// in their destructors.
const std::string& package() {
    static const std::string& path = *new std::string(settled("GAME_ASSETS", besideProgram()));
    return path;
}

const std::string& data() {
    static const std::string& path =
        *new std::string(settled("GAME_DATA", home() / ".local/share/blockgame"));
    return path;
}

const std::string& writable() {
    static const std::string& path = *new std::string(data() + "files/");
    return path;
}

const std::string& stores() {
    static const std::string& path = *new std::string(data() + "store/");
    return path;
}

std::string onDisk(const std::string& fullPath) {
    // The system would take a zero byte for the end of the name.
    if (fullPath.find('\0') != std::string::npos) return {};
    if (fullPath.starts_with('/')) return fullPath;
    return fullPath.starts_with("assets/") ? package() + fullPath.substr(7) : std::string();
}

}  // namespace engine::folders
