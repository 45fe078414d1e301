#pragma once
// A text in a system font, a font file or a bitmap font.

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

// The content size follows text, font and limits inside their setters. Set by hand, it holds until the next
// change of text or font.
class Label : public Node, public BlendProtocol {
public:
    static Label* create() { return createObject<Label>(); }
    static Label* createWithSystemFont(const std::string& text, const std::string& fontName, float size);
    static Label* createWithBitmapFont(const std::string& text, const std::string& file);
    Label();
    ~Label() override;
    bool init() override;

    virtual void setString(const std::string& text);
    const std::string& getString() const { return text_; }  // exactly what was set

    // ---- Fonts. Setting one switches to its kind.
    enum class FontKind { System, File, Bitmap };
    FontKind getFontKind() const { return fontKind_; }

    void setSystemFontName(const std::string& name);
    const std::string& getSystemFontName() const { return systemFontName_; }
    void setSystemFontSize(float size);
    float getSystemFontSize() const { return systemFontSize_; }

    void setFontFileConfig(const FontFileConfig& config);
    const FontFileConfig& getFontFileConfig() const { return fileConfig_; }

    // Size 0 takes the size that the font was made for.
    void setBitmapFont(const std::string& file, Vec2 imageOffset = {}, float size = 0);

    // ---- Layout. A side of 0 is free.
    void setDimensions(float width, float height);
    void setMaxLineWidth(float width);  // wraps, but the content size stays that of the text
    void setAlignment(HorizontalAlignment horizontal, VerticalAlignment vertical);
    void setHorizontalAlignment(HorizontalAlignment alignment);
    void setVerticalAlignment(VerticalAlignment alignment);
    HorizontalAlignment getHorizontalAlignment() const { return horizontal_; }
    VerticalAlignment getVerticalAlignment() const { return vertical_; }
    void enableWrap(bool wrap);
    bool isWrapEnabled() const { return wrap_; }
    void setLineSpacing(float spacing);

    // ---- Look. The text colour is multiplied with the node's colour.
    void setTextColor(Color4 color);
    void setBlendFunc(BlendFunc blend) override { blend_ = blend; }
    BlendFunc getBlendFunc() const override { return blend_; }

    // ---- Localised texts.
    void setLocalizationString(const std::string& text);
    void setLocalizationModel(const LocalizationModel& model) { localization_ = model; }
    const LocalizationModel& getLocalizationModel() const { return localization_; }
    void setLocalizationModelV2(const LocalizationModelV2& model) { localizationV2_ = model; }
    const LocalizationModelV2& getLocalizationModelV2() const { return localizationV2_; }

    // The lower left corner of the room that a character has on its line; of the next one behind the last.
    Vec2 getPlaceOf(size_t character) const;
    float getLineHeight() const;

    void setContentSize(Size size) override;
    void draw(Renderer* renderer, const Mat4& transform, uint32_t flags) override;

protected:
    void updateColor() override;

private:
    // Glyphs of one texture, drawn by one command.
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

    RefPtr<FontAtlas> atlas_;  // null when the font is missing
    float scale_ = 1;          // points a unit of the atlas's size
    std::vector<TextLine> lines_;
    Size textSize_;  // the content size that text, font and limits ask for
    std::deque<Batch> batches_;
    bool batchesDirty_ = true;
    int edition_ = 0;  // of the glyphs in the batches
};

}  // namespace engine
