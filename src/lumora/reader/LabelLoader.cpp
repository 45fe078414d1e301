/*
 * Maps the label properties of scene files to setters of Label, for labels with a bitmap font and
 * for labels with a font file or a system font. Each loader has its own rows for the font and
 * chains them to one shared table of label rows, which in turn is chained to the table of
 * NodeLoader. The tables are static and hold no data of a label, so the setters get the label as
 * an argument. Rows that touch the same part of a label depend on the order in which the file
 * lists the properties.
 */
#include "lumora/reader/LabelLoader.h"

#include "engine/files/FileUtils.h"

using namespace engine;

namespace lumora {

namespace {

// Sets an alignment from 0 to 2. Other numbers change nothing.
template <class Alignment, void (Label::*setAlignment)(Alignment)>
void align(Label& label, int alignment) {
    if (alignment >= 0 && alignment <= 2) (label.*setAlignment)(static_cast<Alignment>(alignment));
}

// The properties that all labels have.
const PropertyTable& labelProperties(const PropertyTable& base) {
    using namespace kinds;
    // Built at the first call only, so the `base` of later calls has no effect. This works because
    // both callers pass the table of NodeLoader; a caller with another base would still get this
    // one.
    static const PropertyTable table(
        {
            {blendFunc, "blendFunc", &Label::setBlendFunc},
            {text, "string", &Label::setLocalizationString},
            {localization, "localization",
             [](Label& label, const LocalizationModel& model) {
                 label.setLocalizationModel(model);
                 // Calls the same setter as the row "string", so the order in the file decides
                 // which of the two texts is set last. With the model disabled, the text stays as
                 // it is.
                 if (model.enabled) label.setLocalizationString(model.key);
             }},
            {localizationV2, "localizationV2",
             [](Label& label, const LocalizationModelV2& model) {
                 label.setLocalizationModelV2(model);
                 if (model.enabled) label.setLocalizationString(model.lanKey);
             }},
            {integerLabeled, "horizontalAlignment",
             [](Label& label, int value) {
                 align<HorizontalAlignment, &Label::setHorizontalAlignment>(label, value);
             }},
            {integerLabeled, "verticalAlignment",
             [](Label& label, int value) {
                 align<VerticalAlignment, &Label::setVerticalAlignment>(label, value);
             }},
            {size, "dimensions",
             [](Label& label, engine::Size size) { label.setDimensions(size.width, size.height); }},
            {check, "enableWrap", &Label::enableWrap},
        },
        &base);
    return table;
}

}  // namespace

const PropertyTable& LabelBMFontLoader::getProperties() const {
    using namespace kinds;
    static const PropertyTable table(
        {
            {fntFile, "fntFile", [](Label& label, const std::string& file) { label.setBitmapFont(file); }},
            {number, "lineSpace", &Label::setLineSpacing},
        },
        &labelProperties(NodeLoader::getProperties()));
    return table;
}

const PropertyTable& LabelTTFLoader::getProperties() const {
    using namespace kinds;
    static const PropertyTable table(
        {
            {fontTTF, "fontName",
             [](Label& label, const std::string& name) {
                 // A name that is not an existing file is taken as the name of a system font.
                 if (!FileUtils::getInstance()->fileExists(name)) return label.setSystemFontName(name);
                 // Changes one field of the label's present configuration and writes it back, so
                 // that the other fields, such as the size, are kept.
                 FontFileConfig config = label.getFontFileConfig();
                 config.fontFilePath = name;
                 label.setFontFileConfig(config);
             }},
            // Sets the size of the label's font. The font itself comes from the property "fontName", which is
            // set earlier.
            {floatScale, "fontSize",
             [](Label& label, float size) {
                 // The row "fontName" decides which branch runs. If the size came first, a label
                 // that is yet to get its font file would receive it as a system font size, and
                 // the file's configuration would not contain it.
                 if (label.getFontKind() != Label::FontKind::File) return label.setSystemFontSize(size);
                 FontFileConfig config = label.getFontFileConfig();
                 config.fontSize = size;
                 label.setFontFileConfig(config);
             }},
        },
        &labelProperties(NodeLoader::getProperties()));
    return table;
}

}  // namespace lumora
