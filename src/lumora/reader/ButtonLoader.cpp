/*
 * Describes how properties from scene files reach menu items and buttons. Each loader builds one
 * static table on its first call, in which a row joins a kind and a name to a setter, and hands
 * over its base loader's table as the base. Both button loaders thus build on the rows of
 * ControlLoader, which in turn builds on those of NodeLoader. The setters run only when a row is
 * applied to a node, not while the table is built.
 */
#include "lumora/reader/ButtonLoader.h"

#include "engine/labels/Localization.h"

using namespace engine;

namespace lumora {

const PropertyTable& MenuItemImageLoader::getProperties() const {
    using namespace kinds;
    static const PropertyTable table(
        {
            {block, "block",
             [](MenuItemImage& item, BlockData handler) {
                 // Without a selector there is nothing to call, so the item's callback is left as
                 // it is.
                 if (handler.selector) item.setCallback(bindWeakly(handler.target, handler.selector));
             }},
            {check, "isEnabled", &MenuItemImage::setEnabled},
            {spriteFrame, "normalSpriteFrame", &MenuItemImage::setNormalSpriteFrame},
            {spriteFrame, "selectedSpriteFrame", &MenuItemImage::setSelectedSpriteFrame},
            {spriteFrame, "disabledSpriteFrame", &MenuItemImage::setDisabledSpriteFrame},
        },
        &NodeLoader::getProperties());
    // Callers get a reference to the static table, so it stays valid after the loader itself is
    // gone.
    return table;
}

const PropertyTable& ControlLoader::getProperties() const {
    using namespace kinds;
    static const PropertyTable table(
        {
            {check, "enabled", &Control::setEnabled},
            {check, "selected", &Control::setSelected},
            {blockControl, "ccControl",
             [](Control& control, BlockControlData handler) {
                 control.addTarget(handler.target, handler.selector, handler.controlEvents);
             }},
        },
        &NodeLoader::getProperties());
    // The base above is named with its class on purpose: a plain getProperties() call would be
    // virtual and could enter this method again while its table is still being built.
    return table;
}

namespace {

// Makes a row for a property that a button has for each of its states. In the file its name ends with "|1"
// for normal, "|2" for highlighted and "|3" for disabled.
template <class Value, class Argument>
PropertyRow stateRow(PropertyKind<Value> kind, const std::string& name, int number,
                     void (ControlButton::*set)(Argument, Control::State)) {
    // Each state is one bit: the numbers 1, 2 and 3 become 1, 2 and 4. A number below 1 would make
    // the shift invalid.
    const auto state = static_cast<Control::State>(1 << (number - 1));
    // The lambda copies the setter and the state, because the row outlives this call.
    return {kind, name + "|" + std::to_string(number),
            [=](ControlButton& button, const Value& value) { (button.*set)(value, state); }};
}

// Collects the single rows first and then adds those that exist once for each state. Both
// localization rows and "title|1" write the normal title, so the one applied last decides what it
// shows.
std::vector<PropertyRow> buttonRows() {
    using namespace kinds;
    std::vector<PropertyRow> rows{
        {check, "zoomOnTouchDown", &ControlButton::setZoomOnTouchDown},
        {point, "labelAnchorPoint", &ControlButton::setLabelAnchorPoint},
        {size, "preferedSize", &ControlButton::setPreferredSize},
        {number, "scaleRatio", &ControlButton::setScaleRatio},
        {localization, "localization",
         [](ControlButton& button, const LocalizationModel& model) {
             // The model is stored even when it is disabled; only the title stays untouched then.
             button.setLocalizationModel(model);
             if (!model.enabled) return;
             // The lookup is fetched when the property is applied, not when the table is built, so
             // a function installed in between is still used. Without one, the key itself becomes
             // the title.
             const auto& lookup = localizationLookups().first;
             button.setTitleForState(lookup ? lookup(model.key, model) : model.key, Control::Normal);
         }},
        {localizationV2, "localizationV2",
         [](ControlButton& button, const LocalizationModelV2& model) {
             button.setLocalizationModelV2(model);
             if (!model.enabled) return;
             // The second lookup of the pair belongs to the V2 model, whose key is lanKey.
             const auto& lookup = localizationLookups().second;
             button.setTitleForState(lookup ? lookup(model.lanKey, model) : model.lanKey, Control::Normal);
         }},
    };
    // Adds five rows for each state, 15 in all, for example "title|2" for the highlighted title.
    for (const int state : {1, 2, 3}) {
        rows.push_back(stateRow(string, "title", state, &ControlButton::setTitleForState));
        rows.push_back(stateRow(fontTTF, "titleTTF", state, &ControlButton::setTitleFontForState));
        rows.push_back(stateRow(floatScale, "titleTTFSize", state, &ControlButton::setTitleFontSizeForState));
        rows.push_back(stateRow(color3, "titleColor", state, &ControlButton::setTitleColorForState));
        rows.push_back(stateRow(spriteFrame, "backgroundSpriteFrame", state,
                                &ControlButton::setBackgroundSpriteFrameForState));
    }
    return rows;
}

}  // namespace

const PropertyTable& ControlButtonLoader::getProperties() const {
    // buttonRows runs only for the first call, as the table is static.
    static const PropertyTable table(buttonRows(), &ControlLoader::getProperties());
    return table;
}

const PropertyTable& ZUBNodeButtonLoader::getProperties() const {
    using namespace kinds;
    static const PropertyTable table(
        {
            {check, "zoomOnTouchDown", &ZUBNodeButton::setZoomOnTouchDown},
            {size, "preferedSize", &ZUBNodeButton::setPreferredSize},
            {number, "scaleRatio", &ZUBNodeButton::setScaleRatio},
            {wise, "wiseOnTouchDown",
             [](ZUBNodeButton& button, const WiseEventData& sound) {
                 button.setTouchDownAudioData(sound.eventName, sound.bnkFile, sound.params, sound.flag);
             }},
            {wise, "wiseOnTouchUpInside",
             [](ZUBNodeButton& button, const WiseEventData& sound) {
                 button.setTouchUpInsideAudioData(sound.eventName, sound.bnkFile, sound.params, sound.flag);
             }},
        },
        &ControlLoader::getProperties());
    // The base is the table of ControlLoader, not of ControlButtonLoader, so this button has no
    // rows for each state and no title properties from there.
    return table;
}

}  // namespace lumora
