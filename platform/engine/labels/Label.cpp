#include "engine/labels/Label.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/base/EngineConfig.h"
#include "engine/drawing/Renderer.h"
#include "engine/labels/FontAtlasCache.h"
#include "engine/labels/Utf8.h"
#include "engine/scene/Director.h"
#include "engine/scene/GLView.h"

namespace engine {

namespace {

// Returns the nearest point on a whole pixel of the window. Glyphs are sharp there if the label is not
// scaled.
Vec2 onPixel(Vec2 point) {
    const GLView* view = Director::getInstance()->getView();
    // Centred text often lies half way between two pixels. Adding 0.51 instead of 0.5 always rounds such a
    // place up, despite rounding errors.
    const auto nearest = [](float place, float pixels) {
        return std::floor(place * pixels + 0.51f) / pixels;
    };
    return {nearest(point.x, view ? view->getScaleX() : 1), nearest(point.y, view ? view->getScaleY() : 1)};
}

// Moves a transform to the nearest whole pixel of the window, where text is sharp. A transform that turns or
// scales stays as it is. Call this only for text that does not move, because moving text would jerk.
Mat4 restOnPixel(Mat4 transform) {
    const auto& m = transform.m;
    if (m[0] != 1 || m[5] != 1 || m[1] != 0 || m[4] != 0) return transform;
    const Vec2 place = onPixel({m[12], m[13]});
    transform.m[12] = place.x;
    transform.m[13] = place.y;
    return transform;
}

}  // namespace

Label* Label::createWithSystemFont(const std::string& text, const std::string& fontName, float size) {
    Label* label = create();
    if (!label) return nullptr;
    label->systemFontName_ = fontName;
    label->setSystemFontSize(size);
    label->setString(text);
    return label;
}

Label* Label::createWithBitmapFont(const std::string& text, const std::string& file) {
    Label* label = create();
    if (!label) return nullptr;
    label->setBitmapFont(file);
    label->setString(text);
    return label;
}

Label::Label() = default;
Label::~Label() = default;

bool Label::init() {
    setAnchorPoint({0.5f, 0.5f});
    return true;
}

void Label::setString(const std::string& text) {
    if (text == text_) {
        // Setting the same text again restores the size of the text. Some callers enlarge the label after
        // each `setString`, and without this it would grow each time.
        if (getContentSize() != textSize_) setContentSize(textSize_);
        return;
    }
    text_ = text;
    updateLayout();
}

// ---- Fonts

void Label::setSystemFontName(const std::string& name) {
    systemFontName_ = name;
    fontKind_ = FontKind::System;
    updateFont();
}

void Label::setSystemFontSize(float size) {
    systemFontSize_ = size;
    fontKind_ = FontKind::System;
    updateFont();
}

void Label::setFontFileConfig(const FontFileConfig& config) {
    fileConfig_ = config;
    fontKind_ = FontKind::File;
    updateFont();
}

void Label::setBitmapFont(const std::string& file, Vec2 imageOffset, float size) {
    bitmapFile_ = file;
    bitmapOffset_ = imageOffset;
    bitmapSize_ = size;
    fontKind_ = FontKind::Bitmap;
    updateFont();
}

void Label::updateFont() {
    batches_.clear();  // the batches hold textures of the old font
    float size = 0;
    switch (fontKind_) {
        case FontKind::System:
            size = systemFontSize_;
            atlas_ = FontAtlasCache::getText(systemFontName_, size, true);
            break;
        case FontKind::File:
            size = fileConfig_.fontSize;
            atlas_ = FontAtlasCache::getText(fileConfig_.fontFilePath, size, false);
            break;
        case FontKind::Bitmap:
            atlas_ = FontAtlasCache::getBitmap(bitmapFile_, bitmapOffset_);
            size = bitmapSize_;
            if (!(size > 0) && atlas_) {
                const float factor = Director::getInstance()->getContentScaleFactor();
                size = atlas_->getSize() / (EngineConfig::isIgnoreScaleFactor4Label() ? 1 : factor);
            }
            break;
    }
    scale_ = atlas_ ? size / atlas_->getSize() : 1;
    updateLayout();
}

// ---- Layout

void Label::setDimensions(float width, float height) {
    dimensions_ = Size(width, height);
    updateLayout();
}

void Label::setMaxLineWidth(float width) {
    maxLineWidth_ = width;
    updateLayout();
}

void Label::setAlignment(HorizontalAlignment horizontal, VerticalAlignment vertical) {
    horizontal_ = horizontal;
    vertical_ = vertical;
    batchesDirty_ = true;
}

void Label::setHorizontalAlignment(HorizontalAlignment alignment) {
    setAlignment(alignment, vertical_);
}

void Label::setVerticalAlignment(VerticalAlignment alignment) {
    setAlignment(horizontal_, alignment);
}

void Label::enableWrap(bool wrap) {
    wrap_ = wrap;
    updateLayout();
}

void Label::setLineSpacing(float spacing) {
    lineSpacing_ = spacing;
    updateLayout();
}

void Label::setContentSize(Size size) {
    Node::setContentSize(size);
    batchesDirty_ = true;
}

void Label::updateLayout() {
    // A new label has no font yet. The font is loaded once there is a text to show.
    if (!atlas_ && fontKind_ == FontKind::System && !text_.empty()) {
        atlas_ = FontAtlasCache::getText(systemFontName_, systemFontSize_, true);
        if (atlas_) scale_ = systemFontSize_ / atlas_->getSize();
    }
    lines_.clear();
    textSize_ = {};
    if (atlas_ && !text_.empty()) {
        const float limit = !wrap_ ? 0 : dimensions_.width > 0 ? dimensions_.width : maxLineWidth_;
        lines_ = breakLines(decodeUtf8(text_), *atlas_, limit / scale_);
        for (const TextLine& line : lines_) textSize_.width = std::max(textSize_.width, line.width * scale_);
        const auto count = static_cast<float>(lines_.size());
        textSize_.height = count * getLineHeight() + (count - 1) * lineSpacing_;
    }
    if (atlas_ || fontKind_ == FontKind::System) {
        if (dimensions_.width > 0) textSize_.width = dimensions_.width;
        if (dimensions_.height > 0) textSize_.height = dimensions_.height;
    }
    setContentSize(textSize_);
}

float Label::getLineHeight() const {
    return atlas_ ? atlas_->getLineHeight() * scale_ : 0;
}

// Returns where a line of text begins: its left end, at the height of the baseline.
Vec2 Label::lineStart(size_t index) const {
    const Size box = getContentSize();
    const auto count = static_cast<float>(lines_.size());
    const float textHeight = count * getLineHeight() + (count - 1) * lineSpacing_;
    const float share = static_cast<float>(horizontal_) / 2;     // share of the free width left of the line
    const float shareAbove = static_cast<float>(vertical_) / 2;  // share of the free height above the text
    const float x = (box.width - lines_[index].width * scale_) * share;
    const float top = box.height - (box.height - textHeight) * shareAbove;
    const float y =
        top - static_cast<float>(index) * (getLineHeight() + lineSpacing_) - atlas_->getAscent() * scale_;
    return {x, y};
}

Vec2 Label::getPlaceOf(size_t character) const {
    if (lines_.empty()) return {getContentSize().width * static_cast<float>(horizontal_) / 2, 0};
    size_t index = lines_.size() - 1;
    while (index > 0 && lines_[index].begin > character) --index;
    const TextLine& line = lines_[index];
    const std::u32string_view before(line.text.data(), std::min(character - line.begin, line.text.size()));
    return lineStart(index) + Vec2(measureText(*atlas_, before), atlas_->getAscent()) * scale_ -
           Vec2(0, getLineHeight());
}

// ---- Look

void Label::setTextColor(Color4 color) {
    textColor_ = color;
    updateColor();
}

void Label::setLocalizationString(const std::string& text) {
    const LocalizationLookups& lookups = localizationLookups();
    if (localizationV2_.enabled && lookups.second) {
        const std::string found = lookups.second(text, localizationV2_);
        if (!found.empty() && found != text) return setString(found);
    }
    setString(lookups.first ? lookups.first(text, localization_) : text);
}

// Returns the colour for the vertices. It is premultiplied, as the pictures of the glyphs are.
Color4 Label::vertexColor() const {
    const Color3 node = getDisplayedColor();
    const int alpha = textColor_.a * getDisplayedOpacity() / 255;
    const auto part = [alpha](int text, int node) {
        return static_cast<uint8_t>(text * node / 255 * alpha / 255);
    };
    return {part(textColor_.r, node.r), part(textColor_.g, node.g), part(textColor_.b, node.b),
            static_cast<uint8_t>(alpha)};
}

void Label::updateColor() {
    const Color4 color = vertexColor();
    for (Batch& batch : batches_) {
        for (Vertex& vertex : batch.vertices) vertex.color = color;
    }
}

void Label::buildBatches() {
    batchesDirty_ = false;
    batches_.clear();
    for (size_t i = 0; i < lines_.size(); ++i) {
        const std::u32string& text = lines_[i].text;
        Vec2 pen = lineStart(i);
        for (size_t c = 0; c < text.size(); ++c) {
            if (c > 0) pen.x += atlas_->getKerning(text[c - 1], text[c]) * scale_;
            const Glyph& glyph = atlas_->getGlyph(text[c]);
            if (glyph.texture) addGlyph(glyph, pen);
            pen.x += glyph.advance * scale_;
        }
    }
    updateColor();
}

void Label::addGlyph(const Glyph& glyph, Vec2 pen) {
    const auto isOpen = [&](const Batch& batch) {
        return batch.texture == glyph.texture && batch.vertices.size() < 4 * maxQuadsInCommand;
    };
    auto batch = std::find_if(batches_.begin(), batches_.end(), isOpen);
    if (batch == batches_.end()) {
        batches_.emplace_back().texture = glyph.texture;
        batch = batches_.end() - 1;
    }

    const Vec2 low = onPixel(pen) + glyph.place.origin * scale_;
    const Vec2 high = low + Vec2(glyph.place.size.width, glyph.place.size.height) * scale_;
    const Vec2 texel(1.f / static_cast<float>(glyph.texture->getPixelsWide()),
                     1.f / static_cast<float>(glyph.texture->getPixelsHigh()));
    const Vec2 first = glyph.region.origin * texel;
    const Vec2 last = Vec2(glyph.region.getMaxX(), glyph.region.getMaxY()) * texel;
    const auto index = static_cast<uint16_t>(batch->vertices.size());
    const auto addVertex = [&](float x, float y, float u, float v) {
        Vertex& vertex = batch->vertices.emplace_back();
        vertex.position = Vec3(x, y, 0);
        vertex.texCoord = Vec2(u, v);
    };
    addVertex(low.x, high.y, first.x, first.y);
    addVertex(low.x, low.y, first.x, last.y);
    addVertex(high.x, high.y, last.x, first.y);
    addVertex(high.x, low.y, last.x, last.y);
    for (const int corner : {0, 1, 2, 3, 2, 1})
        batch->indices.push_back(static_cast<uint16_t>(index + corner));
}

void Label::draw(Renderer* renderer, const Mat4& transform, uint32_t flags) {
    const int edition = FontAtlasCache::followWindow();
    if (std::exchange(edition_, edition) != edition || batchesDirty_) buildBatches();
    const bool rests = !(flags & flagTransformChanged) && !renderer->isInPass();
    const Mat4 place = rests ? restOnPixel(transform) : transform;

    // The vertex colours are premultiplied, so a source factor of GL_SRC_ALPHA is replaced by 1, which gives
    // the same picture.
    const BlendFunc blend{blend_.src == BlendFunc::straight.src ? 1 : blend_.src, blend_.dst};
    for (Batch& batch : batches_) {
        const Triangles triangles{batch.vertices.data(), batch.indices.data(),
                                  static_cast<int>(batch.vertices.size()),
                                  static_cast<int>(batch.indices.size())};
        batch.command.init(getGlobalZOrder(), batch.texture, getProgramState(), blend, triangles, place,
                           flags);
        renderer->addCommand(&batch.command);
    }
}

}  // namespace engine
