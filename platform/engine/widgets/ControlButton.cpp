#include "engine/widgets/ControlButton.h"

#include <algorithm>

#include "engine/drawing/NineSliceSprite.h"
#include "engine/labels/Label.h"

namespace engine {

namespace {

// Returns the value for this state. If there is none, returns the value for the normal state, or null.
template <class Value>
const Value* valueFor(const std::map<Control::State, Value>& values, Control::State state) {
    auto found = values.find(state);
    if (found == values.end()) found = values.find(Control::Normal);
    return found == values.end() ? nullptr : &found->second;
}

}  // namespace

ControlButton::ControlButton() = default;
ControlButton::~ControlButton() = default;

bool ControlButton::init() {
    if (!Control::init()) return false;
    setAnchorPoint({0.5f, 0.5f});
    setCascadeColorEnabled(true);
    setCascadeOpacityEnabled(true);
    background_ = NineSliceSprite::create();
    title_ = Label::create();
    if (!background_ || !title_) return false;
    addProtectedChild(background_);
    addProtectedChild(title_);
    return true;
}

// Sets the title of a state. The normal state needs a title to return to: if it has none, it gets the text
// that the label shows now. Fonts and sizes work in the same way. A missing normal colour becomes white.
void ControlButton::setTitleForState(const std::string& title, State state) {
    titles_.try_emplace(Normal, title_->getString());
    titles_[state] = title;
    needsLayout();
}

std::string ControlButton::getTitleForState(State state) const {
    const std::string* title = valueFor(titles_, state);
    return title ? *title : std::string();
}

const std::string& ControlButton::getCurrentTitle() const {
    return title_->getString();
}

void ControlButton::setTitleFontForState(const std::string& file, State state) {
    fonts_.try_emplace(Normal, title_->getSystemFontName());
    fonts_[state] = file;
    needsLayout();
}

void ControlButton::setTitleFontSizeForState(float size, State state) {
    fontSizes_.try_emplace(Normal, title_->getSystemFontSize());
    fontSizes_[state] = size;
    needsLayout();
}

void ControlButton::setTitleColorForState(Color3 color, State state) {
    colors_.try_emplace(Normal, getTitleColorForState(Normal));
    colors_[state] = color;
    needsLayout();
}

Color3 ControlButton::getTitleColorForState(State state) const {
    const Color3* color = valueFor(colors_, state);
    return color ? *color : Color3::white;
}

void ControlButton::setBackgroundSpriteFrameForState(SpriteFrame* frame, State state) {
    if (!frame) return;
    frames_[state] = frame;
    needsLayout();
}

SpriteFrame* ControlButton::getBackgroundSpriteFrameForState(State state) const {
    const RefPtr<SpriteFrame>* frame = valueFor(frames_, state);
    return frame ? frame->get() : nullptr;
}

void ControlButton::setLabelAnchorPoint(Vec2 anchor) {
    title_->setAnchorPoint(anchor);
}

void ControlButton::setPreferredSize(Size size) {
    preferredSize_ = size;
    needsLayout();
}

void ControlButton::setContentSize(Size size) {
    Control::setContentSize(size);
    if (!title_) return;
    background_->setContentSize(size);
    background_->setPosition(size.width / 2, size.height / 2);
    title_->setPosition(size.width / 2, size.height / 2);
}

// Shows the title, font, size, colour and background of the present state. Where neither this state nor the
// normal one has a value, the title label keeps what was set on the label itself.
void ControlButton::needsLayout() {
    const State state = getState();
    if (const std::string* font = valueFor(fonts_, state); font && *font != title_->getSystemFontName()) {
        title_->setSystemFontName(*font);
    }
    if (const float* size = valueFor(fontSizes_, state); size && *size != title_->getSystemFontSize()) {
        title_->setSystemFontSize(*size);
    }
    if (const Color3* color = valueFor(colors_, state)) title_->setTextColor(Color4(*color));
    if (const std::string* title = valueFor(titles_, state)) title_->setString(*title);
    SpriteFrame* frame = getBackgroundSpriteFrameForState(state);
    frame ? background_->setSpriteFrame(frame) : background_->reset();

    Size size = preferredSize_;
    if (size == Size()) {
        const Size picture = frame ? frame->getOriginalSize() : Size();
        size.width = std::max(title_->getContentSize().width, picture.width);
        size.height = std::max(title_->getContentSize().height, picture.height);
    }
    setContentSize(size);
}

}  // namespace engine
