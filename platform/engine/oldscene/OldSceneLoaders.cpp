/*
 * Makes nodes of the engine's classes for old scene files and applies their properties. Each
 * loader pairs a way to create a node with a table from property names to setters; a name missing
 * from the table goes on to the base loader, and at last to the plain node's table. The first
 * group of loaders serves as bases, while LoaderOf builds the others from a class, a base and a
 * specialised table. createDefault registers one loader for each class name, and the library then
 * serves them by that name. A node should be given its properties by the loader that created it.
 */
#include "engine/oldscene/OldSceneLoaders.h"

#include "engine/drawing/NineSliceSprite.h"
#include "engine/drawing/Sprite.h"
#include "engine/files/FileUtils.h"
#include "engine/labels/Label.h"
#include "engine/oldscene/OldSceneLoaderLibrary.h"
#include "engine/oldscene/OldSceneSetters.h"
#include "engine/scene/ColorLayer.h"
#include "engine/widgets/ControlButton.h"
#include "engine/widgets/Menu.h"

namespace engine {

using LumoraInfo::PropertyType;

// ---- Loaders that others are derived from

Node* OldSceneSpriteLoader::createNode() {
    return Sprite::create();
}

bool OldSceneSpriteLoader::setProperty(Node* node, const std::string& name, PropertyType type,
                                       const OldSceneValue& value) {
    // The table is built at the first call and then shared by all sprite loaders.
    static const OldSceneSetters<Sprite> setters = {
        {"displayFrame",
         [](Sprite& sprite, const OldSceneValue& value) { sprite.setSpriteFrame(value.asSpriteFrame()); }},
        {"flip",
         [](Sprite& sprite, const OldSceneValue& value) {
             // Both directions are set each time, so a false in the file also clears a flip that
             // was set before.
             sprite.setFlippedX(value.asFlip().first);
             sprite.setFlippedY(value.asFlip().second);
         }},
        {"blendFunc",
         [](Sprite& sprite, const OldSceneValue& value) { sprite.setBlendFunc(value.asBlendFunc()); }},
    };
    // A loader derived from this one may create another kind of node. If the node is not a Sprite,
    // the cast gives null and only the plain node's properties are tried.
    auto* const sprite = dynamic_cast<Sprite*>(node);
    return (sprite && setFrom(setters, *sprite, name, value)) ||
           OldSceneLoader::setProperty(node, name, type, value);
}

Node* OldSceneLayerLoader::createNode() {
    return Layer::create();
}

bool OldSceneLayerLoader::setProperty(Node* node, const std::string& name, PropertyType type,
                                      const OldSceneValue& value) {
    // The empty setters make their names count as known, so setProperty returns true for them
    // while the layer stays unchanged.
    static const OldSceneSetters<Layer> setters = {
        {"isTouchEnabled",
         [](Layer& layer, const OldSceneValue& value) { layer.setTouchEnabled(value.asBool()); }},
        {"isAccelerometerEnabled",
         [](Layer& layer, const OldSceneValue& value) { layer.setAccelerometerEnabled(value.asBool()); }},
        {"isMouseEnabled", [](Layer&, const OldSceneValue&) {}},
        {"isKeyboardEnabled", [](Layer&, const OldSceneValue&) {}},
    };
    auto* const layer = dynamic_cast<Layer*>(node);
    // The order matters: the layer's own table is asked first, and the base is called only when
    // the name is not in it. An entry here would therefore hide a base entry of the same name.
    return (layer && setFrom(setters, *layer, name, value)) ||
           OldSceneLoader::setProperty(node, name, type, value);
}

bool OldSceneControlLoader::setProperty(Node* node, const std::string& name, PropertyType type,
                                        const OldSceneValue& value) {
    static const OldSceneSetters<Control> setters = {
        {"enabled", [](Control& control, const OldSceneValue& value) { control.setEnabled(value.asBool()); }},
        {"selected",
         [](Control& control, const OldSceneValue& value) { control.setSelected(value.asBool()); }},
        {"ccControl",
         [](Control& control, const OldSceneValue& value) {
             // The handler is looked up once, because its target, function and event mask belong
             // together and addTarget needs all three.
             const OldSceneValue::ControlHandler handler = value.asControlHandler();
             control.addTarget(handler.target, handler.function, handler.events);
         }},
    };
    auto* const control = dynamic_cast<Control*>(node);
    return (control && setFrom(setters, *control, name, value)) ||
           OldSceneLoader::setProperty(node, name, type, value);
}

// ---- The engine's own classes

namespace {

// Loader for a class T that adds its own table in front of the one of Base. A new class needs a
// specialisation of setters, and one of createNode only if a fresh node needs more than
// T::create().
template <class T, class Base = OldSceneLoader>
class LoaderOf : public Base {
public:
    Node* createNode() override { return T::create(); }
    bool setProperty(Node* node, const std::string& name, PropertyType type,
                     const OldSceneValue& value) override {
        // The cast is not checked, unlike the dynamic_cast in the loaders above, so the node must
        // really be a T, as one from this loader's createNode is.
        return setFrom(setters, static_cast<T&>(*node), name, value) ||
               Base::setProperty(node, name, type, value);
    }

private:
    // This only declares the table. Each T used must define it in a specialisation, or the program
    // does not link.
    static const OldSceneSetters<T> setters;
};

using ColorLayerLoader = LoaderOf<ColorLayer, OldSceneLayerLoader>;
using MenuLoader = LoaderOf<Menu, OldSceneLayerLoader>;
using ButtonLoader = LoaderOf<ControlButton, OldSceneControlLoader>;

// Only the blending is particular to a ColorLayer. Touch settings come from the layer table, and
// size, colour and opacity from the plain node's table.
template <>
const OldSceneSetters<ColorLayer> ColorLayerLoader::setters = {
    {"blendFunc",
     [](ColorLayer& layer, const OldSceneValue& value) { layer.setBlendFunc(value.asBlendFunc()); }},
};

// The empty braces are needed: without an initialiser, a specialisation of a static member is only
// a declaration, and the table would have no definition.
template <>
const OldSceneSetters<Menu> MenuLoader::setters = {};
// Makes a menu without a size. It needs none, because it takes touches wherever its items are.
template <>
Node* MenuLoader::createNode() {
    Menu* const menu = Menu::create();
    // This is only a starting value. A contentSize in the file is still applied afterwards, since
    // neither the menu's table nor the layer's holds that name and the plain node's setter takes
    // it.
    menu->setContentSize({});
    return menu;
}

// Each picture is set on its own, so a file may name just some of them. Other names go straight to
// the plain node's table, because this loader has no base in between.
template <>
const OldSceneSetters<MenuItemImage> LoaderOf<MenuItemImage>::setters = {
    {"normalSpriteFrame",
     [](MenuItemImage& item, const OldSceneValue& value) {
         item.setNormalSpriteFrame(value.asSpriteFrame());
     }},
    {"selectedSpriteFrame",
     [](MenuItemImage& item, const OldSceneValue& value) {
         item.setSelectedSpriteFrame(value.asSpriteFrame());
     }},
    {"disabledSpriteFrame",
     [](MenuItemImage& item, const OldSceneValue& value) {
         item.setDisabledSpriteFrame(value.asSpriteFrame());
     }},
    {"isEnabled", [](MenuItemImage& item, const OldSceneValue& value) { item.setEnabled(value.asBool()); }},
    {"block",
     [](MenuItemImage& item, const OldSceneValue& value) { item.setCallback(value.asMenuItemHandler()); }},
};

// The empty contentSize entry stops the name from reaching the plain node's setter, so the size
// comes from preferedSize alone. Removing it would let contentSize resize the sprite. The empty
// blendFunc entry only makes that name count as known. The spelling of preferedSize is the key
// that is looked up, so it has to stay.
template <>
const OldSceneSetters<NineSliceSprite> LoaderOf<NineSliceSprite>::setters = {
    {"spriteFrame", [](NineSliceSprite& sprite,
                       const OldSceneValue& value) { sprite.setSpriteFrame(value.asSpriteFrame()); }},
    {"preferedSize",
     [](NineSliceSprite& sprite, const OldSceneValue& value) { sprite.setPreferredSize(value.asSize()); }},
    {"contentSize", [](NineSliceSprite&, const OldSceneValue&) {}},
    {"blendFunc", [](NineSliceSprite&, const OldSceneValue&) {}},
    {"insetLeft",
     [](NineSliceSprite& sprite, const OldSceneValue& value) { sprite.setInsetLeft(value.asFloat()); }},
    {"insetTop",
     [](NineSliceSprite& sprite, const OldSceneValue& value) { sprite.setInsetTop(value.asFloat()); }},
    {"insetRight",
     [](NineSliceSprite& sprite, const OldSceneValue& value) { sprite.setInsetRight(value.asFloat()); }},
    {"insetBottom",
     [](NineSliceSprite& sprite, const OldSceneValue& value) { sprite.setInsetBottom(value.asFloat()); }},
};
template <>
Node* LoaderOf<NineSliceSprite>::createNode() {
    NineSliceSprite* const sprite = NineSliceSprite::create();
    // The corner is the default for sprites from this loader. An anchorPoint in the file is
    // applied later through the plain node's table and replaces it.
    sprite->setAnchorPoint({0, 0});
    return sprite;
}

// ---- Labels

float fontSizeOf(const Label& label) {
    // The size is kept in a different place for each kind of font. Reading it by kind lets
    // fontName switch a label to a font file without losing a size that was set earlier.
    return label.getFontKind() == Label::FontKind::File ? label.getFontFileConfig().fontSize
                                                        : label.getSystemFontSize();
}

template <>
const OldSceneSetters<Label> LoaderOf<Label>::setters = {
    {"blendFunc", [](Label& label, const OldSceneValue& value) { label.setBlendFunc(value.asBlendFunc()); }},
    {"string", [](Label& label, const OldSceneValue& value) { label.setLocalizationString(value.asText()); }},
    {"localization",
     [](Label& label, const OldSceneValue& value) {
         // The model is stored even when it is disabled, but only an enabled one replaces the
         // string with its key. The string property sets the same localization string, so
         // whichever of them is applied last wins.
         const LocalizationModel model = value.asLocalization();
         label.setLocalizationModel(model);
         if (model.enabled) label.setLocalizationString(model.key);
     }},
    {"localizationV2",
     [](Label& label, const OldSceneValue& value) {
         // Works like localization, with the key taken from lanKey. If both models are enabled,
         // the one applied later decides the string.
         const LocalizationModelV2 model = value.asLocalizationV2();
         label.setLocalizationModelV2(model);
         if (model.enabled) label.setLocalizationString(model.lanKey);
     }},
    {"horizontalAlignment",
     [](Label& label, const OldSceneValue& value) {
         // The number in the file is used directly as the enum's value, so renumbering
         // HorizontalAlignment would change how existing scenes look.
         label.setHorizontalAlignment(static_cast<HorizontalAlignment>(value.asInt()));
     }},
    {"verticalAlignment",
     [](Label& label, const OldSceneValue& value) {
         // The values of VerticalAlignment are tied to the files in the same way.
         label.setVerticalAlignment(static_cast<VerticalAlignment>(value.asInt()));
     }},
    {"dimensions",
     [](Label& label, const OldSceneValue& value) {
         const Size size = value.asSize();
         label.setDimensions(size.width, size.height);
     }},
    {"enableWrap", [](Label& label, const OldSceneValue& value) { label.enableWrap(value.asBool()); }},
    {"lineSpace", [](Label& label, const OldSceneValue& value) { label.setLineSpacing(value.asFloat()); }},
    {"fntFile", [](Label& label, const OldSceneValue& value) { label.setBitmapFont(value.asText()); }},
    {"fontName",
     [](Label& label, const OldSceneValue& value) {
         // A name that exists as a file is used as a font file; otherwise it is taken as the name
         // of a system font. With a system font of size 24 set first, switching to a file gives
         // the config {name, 24}, so a fontSize that comes before fontName is kept.
         const std::string name = value.asText();
         if (FileUtils::getInstance()->fileExists(name)) {
             label.setFontFileConfig({name, fontSizeOf(label)});
         } else {
             label.setSystemFontName(name);
         }
     }},
    {"fontSize",
     [](Label& label, const OldSceneValue& value) {
         // The size has to go to the kind of font in use. For a font file the config is set again
         // with the same path and the new size, which also covers a fontSize that comes after
         // fontName.
         if (label.getFontKind() == Label::FontKind::File) {
             label.setFontFileConfig({label.getFontFileConfig().fontFilePath, value.asFloat()});
         } else {
             label.setSystemFontSize(value.asFloat());
         }
     }},
};

// ---- Buttons. The number at the end of a property's name tells the state of the button.

template <Control::State state>
void setTitle(ControlButton& button, const OldSceneValue& value) {
    // The state is a template argument, so each state gives a plain function with the signature
    // that the table needs, and one body serves three entries.
    button.setTitleForState(value.asText(), state);
}
template <Control::State state>
void setTitleFont(ControlButton& button, const OldSceneValue& value) {
    button.setTitleFontForState(value.asText(), state);
}
template <Control::State state>
void setTitleSize(ControlButton& button, const OldSceneValue& value) {
    button.setTitleFontSizeForState(value.asFloat(), state);
}
template <Control::State state>
void setTitleColor(ControlButton& button, const OldSceneValue& value) {
    button.setTitleColorForState(value.asColor(), state);
}
template <Control::State state>
void setBackground(ControlButton& button, const OldSceneValue& value) {
    // The picture is looked up from the value and set for this one state; the other states keep
    // theirs.
    button.setBackgroundSpriteFrameForState(value.asSpriteFrame(), state);
}

// The number is part of the key: 1 is Normal, 2 is Highlighted and 3 is Disabled. So
// "titleColor|2" runs setTitleColor<Control::Highlighted>, while "titleColor" without a number is
// not found here and goes on to the control's table and then the plain node's.
template <>
const OldSceneSetters<ControlButton> ButtonLoader::setters = {
    {"title|1", setTitle<Control::Normal>},
    {"title|2", setTitle<Control::Highlighted>},
    {"title|3", setTitle<Control::Disabled>},
    {"titleTTF|1", setTitleFont<Control::Normal>},
    {"titleTTF|2", setTitleFont<Control::Highlighted>},
    {"titleTTF|3", setTitleFont<Control::Disabled>},
    {"titleTTFSize|1", setTitleSize<Control::Normal>},
    {"titleTTFSize|2", setTitleSize<Control::Highlighted>},
    {"titleTTFSize|3", setTitleSize<Control::Disabled>},
    {"titleColor|1", setTitleColor<Control::Normal>},
    {"titleColor|2", setTitleColor<Control::Highlighted>},
    {"titleColor|3", setTitleColor<Control::Disabled>},
    {"backgroundSpriteFrame|1", setBackground<Control::Normal>},
    {"backgroundSpriteFrame|2", setBackground<Control::Highlighted>},
    {"backgroundSpriteFrame|3", setBackground<Control::Disabled>},
    {"zoomOnTouchDown",
     [](ControlButton& button, const OldSceneValue& value) { button.setZoomOnTouchDown(value.asBool()); }},
    {"scaleRatio",
     [](ControlButton& button, const OldSceneValue& value) { button.setScaleRatio(value.asFloat()); }},
    {"preferedSize",
     [](ControlButton& button, const OldSceneValue& value) { button.setPreferredSize(value.asSize()); }},
    {"labelAnchorPoint",
     [](ControlButton& button, const OldSceneValue& value) { button.setLabelAnchorPoint(value.asPoint()); }},
    {"localization",
     [](ControlButton& button, const OldSceneValue& value) {
         // Unlike a label, which is given the key itself, a button is given the finished text. The
         // key goes through the lookup function if one is set, and otherwise serves as the title.
         // Only the Normal state is changed, so this competes with "title|1", and the later of the
         // two wins.
         const LocalizationModel model = value.asLocalization();
         button.setLocalizationModel(model);
         const auto& lookUp = localizationLookups().first;
         if (model.enabled)
             button.setTitleForState(lookUp ? lookUp(model.key, model) : model.key, Control::Normal);
     }},
    {"localizationV2",
     [](ControlButton& button, const OldSceneValue& value) {
         // The second lookup of the pair belongs to this version of the model. With no lookup set,
         // lanKey itself becomes the Normal title.
         const LocalizationModelV2 model = value.asLocalizationV2();
         button.setLocalizationModelV2(model);
         const auto& lookUp = localizationLookups().second;
         if (model.enabled)
             button.setTitleForState(lookUp ? lookUp(model.lanKey, model) : model.lanKey, Control::Normal);
     }},
};

}  // namespace

// The names must match the class names that are asked for in getLoader. Both label classes get the
// same kind of loader, so either accepts fntFile as well as fontName. The library can be extended
// after this call: registerLoader with one of these names puts another loader in its place.
OldSceneLoaderLibrary* OldSceneLoaderLibrary::createDefault() {
    auto* const library = createObject<OldSceneLoaderLibrary>();
    library->registerLoader("CCNode", createObject<OldSceneLoader>());
    library->registerLoader("CCLayer", createObject<OldSceneLayerLoader>());
    library->registerLoader("CCLayerColor", createObject<ColorLayerLoader>());
    library->registerLoader("CCSprite", createObject<OldSceneSpriteLoader>());
    library->registerLoader("CCLabelBMFont", createObject<LoaderOf<Label>>());
    library->registerLoader("CCLabelTTF", createObject<LoaderOf<Label>>());
    library->registerLoader("CCScale9Sprite", createObject<LoaderOf<NineSliceSprite>>());
    library->registerLoader("CCControlButton", createObject<ButtonLoader>());
    library->registerLoader("CCMenu", createObject<MenuLoader>());
    library->registerLoader("CCMenuItemImage", createObject<LoaderOf<MenuItemImage>>());
    library->registerLoader("CCParticleSystemQuad", createObject<OldSceneParticleLoader>());
    return library;
}

}  // namespace engine
