/*
 * Shows a line or block of text, or a placeholder, and lets the user edit it at a caret. Typed
 * text comes in through `insertText` and keys through `pressKey`; changes of the text from either
 * pass through `typed`, which tells the delegate, while `setText` does not. `updateTextField` then
 * lays out labels, clipping and caret anew from the fields. `text_` is UTF-8, but `caret_` counts
 * decoded characters and must not exceed their number, or `substr` and `insert` throw.
 */
#include "engine/widgets/EditBox.h"

#include <algorithm>
#include <climits>
#include <cmath>
#include <utility>

#include "engine/drawing/ClippingNode.h"
#include "engine/drawing/NineSliceSprite.h"
#include "engine/labels/Utf8.h"
#include "engine/scene/ColorLayer.h"
#include "engine/widgets/TouchArea.h"

namespace engine {

namespace {

// With this value in `inputFlag_` the label shows asterisks, while `text_` keeps the real text.
constexpr int passwordFlag = 0;
constexpr float caretWidth = 2;

}  // namespace

EditBox::EditBox() = default;

EditBox::~EditBox() {
    // Does not go through `closeKeyboard`, because `endEditing` takes a RefPtr to the box, which
    // is already being destroyed here. The listener must go too, as its function holds a plain
    // `this`.
    TextInput::stop(this);
    if (tapElsewhere_) Director::getInstance()->getEventDispatcher()->removeListener(tapElsewhere_);
}

bool EditBox::init(Size size, NineSliceSprite* background) {
    if (!Widget::init()) return false;
    if (background_) removeProtectedChild(background_);
    background_ = background;
    if (background) addProtectedChild(background, -1);
    // A second `init` swaps the background but keeps the text field. The field must exist before
    // `setContentSize`, which lays it out.
    if (!field_) createTextField();
    setContentSize(size);
    return true;
}

void EditBox::updateLook() {
    applyBright(background_);
}

void EditBox::setContentSize(Size size) {
    Widget::setContentSize(size);
    if (background_) {
        background_->setAnchorPoint({0.5f, 0.5f});
        background_->setPosition(size.width / 2, size.height / 2);
        background_->setContentSize(size);
    }
    updateLook();
    updateTextField();
}

// ---- Text field

void EditBox::createTextField() {
    field_ = ClippingNode::create();
    // Not a child of the field: it serves only as the stencil, with the size of the box.
    fieldArea_ = ColorLayer::create(Color4::white, 0, 0);
    caretLine_ = ColorLayer::create(Color4::white, caretWidth, 0);
    textLabel_ = Label::create();
    placeholderLabel_ = Label::create();
    field_->setCascadeOpacityEnabled(true);
    field_->setCascadeColorEnabled(true);
    for (Label* label : {textLabel_.get(), placeholderLabel_.get()}) {
        label->setAnchorPoint({0, 0});
        field_->addChild(label);
    }
    field_->addChild(caretLine_);
    addProtectedChild(field_);
}

void EditBox::updateTextField() {
    if (!field_) return;
    const bool isPassword = inputFlag_ == passwordFlag;
    textLabel_->setSystemFontName(fontName_);
    textLabel_->setSystemFontSize(static_cast<float>(fontSize_));
    textLabel_->setTextColor(fontColor_);
    // One asterisk for each character, not each byte, so that `caret_` means the same place in the
    // label as in the text.
    textLabel_->setString(isPassword ? std::string(decodeUtf8(text_).size(), '*') : text_);
    placeholderLabel_->setSystemFontSize(static_cast<float>(placeholderFontSize_));
    placeholderLabel_->setTextColor(placeholderFontColor_);
    placeholderLabel_->setString(placeHolder_);
    placeholderLabel_->setVisible(text_.empty());

    const bool overflows = placeLabel(textLabel_);
    const bool placeholderOverflows = placeLabel(placeholderLabel_);
    fieldArea_->setContentSize(getContentSize());
    // Clips only if the label that is visible now is too large; a null stencil takes the clipping
    // away.
    field_->setStencil((text_.empty() ? placeholderOverflows : overflows) ? fieldArea_.get() : nullptr);

    caretLine_->setVisible(editing_);
    caretLine_->setColor({fontColor_.r, fontColor_.g, fontColor_.b});
    caretLine_->setContentSize({caretWidth, textLabel_->getLineHeight()});
    // Needs the labels placed first. The sum works because the label's anchor is its lower left
    // corner.
    caretLine_->setPosition(textLabel_->getPosition() + placeOfCaret(textLabel_));
}

// Puts a label in the middle of the box, in one line if there is no room for two. Returns whether the text is
// too large. Of such a text the beginning is shown or, during an edit, the part with the caret.
bool EditBox::placeLabel(Label* label) {
    const Size box = getContentSize();
    const float lineHeight = label->getLineHeight();
    label->setHorizontalAlignment(alignment_);
    label->enableWrap(box.height >= 2 * lineHeight);
    // Lets the label take its natural width, which is measured next. A wrapped label counts as 0
    // wide and so gets the width of the box.
    label->setDimensions(0, 0);
    const float width = label->isWrapEnabled() ? 0 : label->getContentSize().width;
    label->setDimensions(std::max(box.width, width), 0);

    const float free = box.height - std::max(label->getContentSize().height, lineHeight);
    // A box 50 high with 20 of text leaves 30 free and puts the label at 15. With 90 of text,
    // `free` is -40, and at -40 the label's top meets the top of the box.
    Vec2 place(0, free >= 0 ? free / 2 : free);
    if (editing_) {
        const Vec2 caret = placeOfCaret(label);
        // Shifts the label left just far enough: in a box 100 wide, a caret at 150 gives -52, so
        // the caret fills 98 to 100. A caret that already fits gives 0.
        place.x = std::min(0.f, box.width - caretWidth - caret.x);
        if (free < 0) place.y = std::clamp(-caret.y, free, 0.f);
    }
    label->setPosition(place);
    return free < 0 || width > box.width;
}

Vec2 EditBox::placeOfCaret(const Label* label) const {
    const Vec2 place = label->getPlaceOf(caret_);
    // Keeps the whole width of the caret inside the label. The inner `max` keeps the upper bound
    // from falling below 0, which `clamp` does not allow.
    return {std::clamp(place.x, 0.f, std::max(0.f, label->getContentSize().width - caretWidth)), place.y};
}

void EditBox::setText(const std::string& text) {
    const std::u32string whole = decodeUtf8(text);
    const std::u32string following = editing_ ? decodeUtf8(text_).substr(caret_) : U"";
    // During an edit, the caret stays before the same following characters: with "abcd" and the
    // caret at 2, the new text "abXcd" still ends with "cd", so the caret goes to 3. If the end
    // differs, the caret keeps its number, cut to the new length. Outside an edit `following` is
    // empty, which puts the caret at the end.
    caret_ = whole.ends_with(following) ? whole.size() - following.size() : std::min(caret_, whole.size());
    text_ = text;
    updateTextField();
}

void EditBox::setPlaceHolder(const std::string& text) {
    placeHolder_ = text;
    updateTextField();
}

void EditBox::setFontName(const std::string& name) {
    fontName_ = name;
    updateTextField();
}

void EditBox::setFontSize(int size) {
    fontSize_ = size;
    updateTextField();
}

void EditBox::setFontColor(Color4 color) {
    fontColor_ = color;
    updateTextField();
}

void EditBox::setPlaceholderFontSize(int size) {
    placeholderFontSize_ = size;
    updateTextField();
}

void EditBox::setPlaceholderFontColor(Color4 color) {
    placeholderFontColor_ = color;
    updateTextField();
}

void EditBox::setInputFlag(int flag) {
    inputFlag_ = flag;
    updateTextField();
}

void EditBox::setHorizontalAlignment(HorizontalAlignment alignment) {
    alignment_ = alignment;
    updateTextField();
}

// ---- Editing

void EditBox::openKeyboard() {
    if (editing_ || !isRunning()) return;
    TextInput::start(this);
    editing_ = true;
    tapElsewhere_ = TouchListener::create();
    tapElsewhere_->onTouchBegan = [this](Touch* touch, Event* /*event*/) {
        if (!isTouchInside(touch)) closeKeyboard();
        // Only watches for taps elsewhere and does not claim the touch.
        return false;
    };
    Director::getInstance()->getEventDispatcher()->addListener(tapElsewhere_, INT_MIN);
    updateTextField();
    if (delegate_) delegate_->editBoxBegan(this);
}

void EditBox::closeKeyboard() {
    endEditing(EditBoxDelegate::EndAction::Other);
}

// Ends the edit and tells the delegate. Any function of the delegate may clean up the box, which then forgets
// its delegate. So the delegate is checked before every call.
void EditBox::endEditing(EditBoxDelegate::EndAction action) {
    if (!editing_) return;
    const RefPtr<EditBox> self(this);
    // Cleared before any call to the outside, so that a nested `closeKeyboard` returns at once.
    editing_ = false;
    TextInput::stop(this);
    Director::getInstance()->getEventDispatcher()->removeListener(tapElsewhere_);
    tapElsewhere_.reset();
    updateTextField();
    if (action == EditBoxDelegate::EndAction::Return && delegate_) delegate_->editBoxReturn(this);
    if (delegate_) delegate_->editBoxEnded(this);
    if (delegate_) delegate_->editBoxEndedWithAction(this, action);
}

void EditBox::insertText(const std::string& text) {
    const RefPtr<EditBox> self(this);
    // Text after the first line break is dropped, and the break itself ends the edit.
    const size_t lineEnd = text.find('\n');
    std::u32string added = decodeUtf8(text.substr(0, lineEnd));
    std::u32string whole = decodeUtf8(text_);
    if (maxLength_ > 0) {
        const auto limit = static_cast<size_t>(maxLength_);
        // With a limit of 10 and 8 characters present, 5 new ones are cut to 2. The inner `min`
        // keeps the unsigned difference from wrapping if `setText` has put in more than the limit.
        added.resize(std::min(added.size(), limit - std::min(limit, whole.size())));
    }
    if (!added.empty()) typed(whole.insert(caret_, added), caret_ + added.size());
    if (lineEnd != text.npos) endEditing(EditBoxDelegate::EndAction::Return);
}

void EditBox::pressKey(EditKey key) {
    std::u32string text = decodeUtf8(text_);
    const bool atStart = caret_ == 0, atEnd = caret_ == text.size();
    switch (key) {
        case EditKey::Backspace:
            // Returns without the update below, since `typed` does it. At the start of the text
            // nothing changes and the delegate is not called.
            if (!atStart) typed(text.erase(caret_ - 1, 1), caret_ - 1);
            return;
        case EditKey::Delete:
            if (!atEnd) typed(text.erase(caret_, 1), caret_);
            return;
        case EditKey::Left:
            caret_ -= !atStart;
            break;
        case EditKey::Right:
            caret_ += !atEnd;
            break;
        case EditKey::Home:
            caret_ = 0;
            break;
        case EditKey::End:
            caret_ = text.size();
            break;
    }
    updateTextField();
}

void EditBox::typed(const std::u32string& text, size_t caret) {
    const std::string shown = encodeUtf8(text);
    text_ = shown;
    caret_ = caret;
    updateTextField();
    // Passes `shown` and not `text_`, which the delegate may replace by calling `setText`.
    if (delegate_) delegate_->editBoxTextChanged(this, shown);
}

void EditBox::onTouchEnded(Touch* touch, Event* event) {
    const bool tapped = takesTouches() && isTouchInside(touch);
    const Vec2 place = textLabel_->convertTouchToNodeSpace(touch);  // a long text moves when the edit begins
    if (tapped) openKeyboard();
    // `openKeyboard` may have refused, or the delegate may have ended the edit at once.
    if (tapped && editing_) moveCaretTo(place);
    Widget::onTouchEnded(touch, event);
}

// Moves the caret to the place between two characters that is nearest to the tap, on the tapped line.
void EditBox::moveCaretTo(Vec2 point) {
    const float lineHeight = textLabel_->getLineHeight();
    const auto distance = [&](size_t character) {
        const Vec2 place = textLabel_->getPlaceOf(character);
        const float lines = std::abs(std::floor((point.y - place.y) / std::max(lineHeight, 1.0f)));
        return std::pair(lines, std::abs(point.x - place.x));
    };
    caret_ = 0;
    const size_t end = decodeUtf8(text_).size();
    // Includes `end`, the place after the last character.
    for (size_t i = 1; i <= end; ++i) {
        if (distance(i) < distance(caret_)) caret_ = i;
    }
    updateTextField();
}

void EditBox::onExit() {
    closeKeyboard();
    Widget::onExit();
}

void EditBox::cleanup() {
    // Comes before the delegate is dropped, so that it still hears of the end of the edit.
    closeKeyboard();
    delegate_ = nullptr;
    Widget::cleanup();
}

}  // namespace engine
