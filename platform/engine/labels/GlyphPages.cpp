#include "engine/labels/GlyphPages.h"

#include <algorithm>

namespace engine {

namespace {

constexpr int pageWidth = 1024, pageHeight = 512;
constexpr int gap = 1;  // empty pixels between pictures, so that linear filtering does not mix them

// A texture that is filled with pictures row by row. Each row is as high as its highest picture.
struct Page {
    RefPtr<Texture> texture;
    int x = gap, y = gap, rowHeight = 0;

    bool place(int width, int height) {
        if (x + width + gap > pageWidth) {
            x = gap;
            y += rowHeight + gap;
            rowHeight = 0;
        }
        return texture && x + width + gap <= pageWidth && y + height + gap <= pageHeight;
    }
};

}  // namespace

GlyphPages::Place GlyphPages::add(int width, int height, const std::vector<uint8_t>& pixels) {
    static auto* page = new Page;  // never destroyed, because there is no GL context when the program ends
    if (width + 2 * gap > pageWidth || height + 2 * gap > pageHeight) return {};
    if (!page->place(width, height)) {
        *page = Page{Texture::create(pageWidth, pageHeight, nullptr, true)};
        if (!page->texture) return {};
    }
    const Place result{page->texture, page->x, page->y};
    page->texture->update(page->x, page->y, width, height, pixels.data());
    page->x += width + gap;
    page->rowHeight = std::max(page->rowHeight, height);
    return result;
}

}  // namespace engine
