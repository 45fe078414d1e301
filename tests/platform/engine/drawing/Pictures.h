/*
 * Paints pixels by asking a function for the colour of each point, and makes a texture or a
 * picture file from them. Both ways go through paint(); readFile() returns a file's raw bytes, for
 * tests that damage or rename them.
 */
#pragma once
// Small picture files in the test program's package, and textures made in place.

#include <functional>
#include <string>
#include <vector>

#include "engine/base/Color.h"
#include "engine/drawing/Image.h"
#include "engine/drawing/Texture.h"
#include "platform/engine/files/TestPackage.h"

using Painter = std::function<engine::Color4(int x, int y)>;  // y from the top

// Rows follow one another from the top, so point (x, y) is at index y * width + x.
inline std::vector<engine::Color4> paint(int width, int height, const Painter& painter) {
    std::vector<engine::Color4> pixels;
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) pixels.push_back(painter(x, y));
    }
    return pixels;
}

inline engine::Texture* paintTexture(int width, int height, const Painter& painter) {
    auto* texture = engine::Texture::create(width, height, paint(width, height, painter).data(), true);
    // Without smoothing between neighbours, a pixel check next to a colour border finds one of the
    // painted colours and no blend.
    texture->setNearest();
    return texture;
}

// Full path of the new file.
inline std::string writePicture(const std::string& name, int width, int height, const Painter& painter) {
    writePackageFile(name, "");
    engine::Image image;
    // The false marks the colours as not yet multiplied by alpha.
    image.init(width, height, paint(width, height, painter).data(), false);
    const std::string path = engine::folders::package() + name;
    image.save(path);
    return path;
}

inline std::string writePicture(const std::string& name, engine::Color4 color, int width = 4,
                                int height = 4) {
    return writePicture(name, width, height, [color](int, int) { return color; });
}

inline std::string readFile(const std::string& path) {
    // Binary mode keeps line endings as they are. A file that cannot be opened gives an empty
    // string.
    std::ifstream stream(path, std::ios::binary);
    return {std::istreambuf_iterator<char>(stream), {}};
}
