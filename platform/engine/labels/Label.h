#pragma once

#include <cstdint>
#include <deque>
#include <string>
#include <vector>

#include "engine/base/Color.h"
#include "engine/drawing/TextureProtocol.h"
#include "engine/drawing/TrianglesCommand.h"
#include "engine/labels/FontAtlas.h"
#include "engine/labels/Localization.h"
#include "engine/labels/TextLines.h"
#include "engine/scene/Node.h"

namespace engine {

struct FontFileConfig {
    std::string fontFilePath;
    float fontSize = 24;
};

enum class HorizontalAlignment { Left, Center, Right };
enum class VerticalAlignment { Top, Center, Bottom };

// Shows a text in a system font, a font file or a bitmap font. The label gets the content size that the text
// needs whenever the text, its font or its layout is set. A content size that is set by hand lasts only until
// then.
class Label : public Node, public BlendProtocol {
public:
    static Label* create() { return createObject<Label>(); }
    static Label* createWithSystemFont(const std::string& text, const std::string& fontName, float size);
    static Label* createWithBitmapFont(const std::string& text, const std::string& file);
    Label();
    ~Label() override;
    bool init() override;

    virtual void setString(const std::string& text);
    const std::string& getString() const { return text_; }  // the text exactly as it was set

    // ---- Fonts.

    enum class FontKind { System, File, Bitmap };
    FontKind getFontKind() const { return fontKind_; }  // the kind of the font that was set last

    void setSystemFontName(const std::string& name);
    const std::string& getSystemFontName() const { return systemFontName_; }
    void setSystemFontSize(float size);
    float getSystemFontSize() const { return systemFontSize_; }

    void setFontFileConfig(const FontFileConfig& config);
    const FontFileConfig& getFontFileConfig() const { return fileConfig_; }

    // Shows the text in a bitmap font. A size of 0 means the size that the font was made for.
    void setBitmapFont(const std::string& file, Vec2 imageOffset = {}, float size = 0);

    // ---- Layout.

    // Sets width and height of the box that holds the text. A side of 0 becomes as long as the text needs.
    void setDimensions(float width, float height);

    // Sets the width at which lines are broken; 0 means no limit. A width that `setDimensions` has set is
    // used instead. The label itself is only as wide as its text.
    void setMaxLineWidth(float width);

    void setAlignment(HorizontalAlignment horizontal, VerticalAlignment vertical);
    void setHorizontalAlignment(HorizontalAlignment alignment);
    void setVerticalAlignment(VerticalAlignment alignment);
    HorizontalAlignment getHorizontalAlignment() const { return horizontal_; }
    void enableWrap(bool wrap);
    bool isWrapEnabled() const { return wrap_; }
    void setLineSpacing(float spacing);

    // ---- Look.

    // Sets the colour of the text. It is multiplied by the node's own colour.
    void setTextColor(Color4 color);

    void setBlendFunc(BlendFunc blend) override { blend_ = blend; }
    BlendFunc getBlendFunc() const override { return blend_; }

    // ---- Localised texts.

    // Shows the localised version of a text. The localisation models of the label tell where to find it.
    void setLocalizationString(const std::string& text);

    void setLocalizationModel(const LocalizationModel& model) { localization_ = model; }
    void setLocalizationModelV2(const LocalizationModelV2& model) { localizationV2_ = model; }

    // Returns the left edge of a character and the bottom of its line. For the index after the last
    // character, returns where the next character would stand.
    Vec2 getPlaceOf(size_t character) const;
    float getLineHeight() const;

    void setContentSize(Size size) override;
    void draw(Renderer* renderer, const Mat4& transform, uint32_t flags) override;

protected:
    void updateColor() override;

private:
    // Glyphs from the same texture, which are drawn by one command.
    struct Batch {
        RefPtr<Texture> texture;
        std::vector<Vertex> vertices;
        std::vector<uint16_t> indices;
        TrianglesCommand command;
    };

    void updateFont();
    void updateLayout();
    Vec2 lineStart(size_t index) const;
    void buildBatches();
    void addGlyph(const Glyph& glyph, Vec2 pen);
    Color4 vertexColor() const;

    std::string text_;
    FontKind fontKind_ = FontKind::System;
    std::string systemFontName_;
    float systemFontSize_ = 24;
    FontFileConfig fileConfig_;
    std::string bitmapFile_;
    Vec2 bitmapOffset_;
    float bitmapSize_ = 0;

    Size dimensions_;
    float maxLineWidth_ = 0;
    HorizontalAlignment horizontal_ = HorizontalAlignment::Left;
    VerticalAlignment vertical_ = VerticalAlignment::Top;
    bool wrap_ = true;
    float lineSpacing_ = 0;

    Color4 textColor_ = Color4::white;
    BlendFunc blend_ = BlendFunc::premultiplied;
    LocalizationModel localization_;
    LocalizationModelV2 localizationV2_;

    RefPtr<FontAtlas> atlas_;  // the glyphs of the font; null when the font is missing or not loaded yet
    float scale_ = 1;          // the label's font size divided by that of the atlas
    std::vector<TextLine> lines_;
    Size textSize_;  // the content size that the last layout gave the label
    std::deque<Batch> batches_;
    bool batchesDirty_ = true;
    int edition_ = 0;  // what `FontAtlasCache::followWindow` returned when `batches_` was built
};

}  // namespace engine
