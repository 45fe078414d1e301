#include "engine/files/RemovableFolder.h"

#include <algorithm>
#include <vector>

namespace engine {

std::string removableFolder(const std::string& path) {
    if (!path.starts_with('/') || path.find('\0') != std::string::npos) return {};
    std::vector<std::string> parts;
    for (size_t start = 1; start <= path.size();) {
        const size_t end = std::min(path.find('/', start), path.size());
        const std::string part = path.substr(start, end - start);
        // A path with ".." is refused: behind a link, ".." leads to another folder than the text says.
        if (part == "..") return {};
        if (!part.empty() && part != ".") parts.push_back(part);
        start = end + 1;
    }
    if (parts.size() < 2) return {};
    std::string plain;
    for (const std::string& part : parts) plain += '/' + part;
    return plain;
}

}  // namespace engine
