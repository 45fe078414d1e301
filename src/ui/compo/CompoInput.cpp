/*
 * Builds text fields that grow and shrink with their text. A function scheduled on the box
 * measures the text every 0.1 s, adjusts the box and then calls onRefresh. It holds its own copy
 * of the DebugInput, so the field's settings and its delegate live as long as the schedule does.
 */
#include "ui/compo/CompoInput.h"

#include <climits>
#include <memory>

#include "engine/drawing/NineSliceSprite.h"
#include "engine/labels/Label.h"
#include "ui/compo/LibEditBoxDelegate.h"
#include "ui/qj/node.h"
#include "ui/qj/sprite.h"

using namespace engine;

namespace {

// What a text field needs to stay as large as its text.
struct DebugInput {
    EditBox* box;
    std::string placeholder;
    int fontSize;
    std::string extra;
    Handler<void(EditBox*)> onRefresh;
    std::shared_ptr<LibEditBoxDelegate> delegate;  // keeps the delegate alive, which the box does not
    int lineWidth;

    void refresh() const;
};

// Measures the text by laying it out in a temporary label. The font is 10 larger than the given
// size, which leaves room around the text: size 20 is measured as 30.
Size sizeOfText(const std::string& text, int fontSize, int lineWidth) {
    Label* const label = Label::createWithSystemFont(text, "", static_cast<float>(fontSize + 10));
    label->setMaxLineWidth(static_cast<float>(lineWidth));
    return label->getContentSize();
}

void DebugInput::refresh() const {
    // An empty field takes the size of its placeholder, so that the placeholder still fits.
    const std::string& text = box->getText().empty() ? placeholder : box->getText();
    const Size size = sizeOfText(text, fontSize, lineWidth);
    // Leaves the box alone while the size is unchanged, since this runs ten times a second.
    if (box->getContentSize() != size) box->setContentSize(size);
    onRefresh(box);
}

}  // namespace

EditBox* CompoInput::addDebugInput(Vec2 percent, Vec2 anchor, const std::string& placeholder,
                                   Handler<void(EditBox*)> onRefresh,
                                   Handler<void(EditBox*, const std::string&)> onText, int fontSize,
                                   const std::string& extra, int lineWidth) {
    EditBox* const box =
        EditBox::create(sizeOfText(placeholder, fontSize, lineWidth),
                        NineSliceSprite::create(getSpriteFrameU("CompoInput::DebugButtonGrey")));
    box->setPlaceHolder(placeholder);
    box->setAnchorPoint(anchor);
    box->setPosition(qj::node::posInNode(getOwner(), percent));
    box->setFontColor(Color4::red);
    box->setFontSize(fontSize);
    box->setPlaceholderFontColor(Color4::black);
    box->setPlaceholderFontSize(fontSize);
    box->setInputMode(0);
    box->setHorizontalAlignment(HorizontalAlignment::Right);

    const auto delegate = std::make_shared<LibEditBoxDelegate>();
    delegate->onTextChanged = std::move(onText);
    // The box gets a plain pointer. After this method returns, the scheduled copy of the input
    // keeps the delegate alive, so that schedule must not be stopped while the box is in use.
    box->setDelegate(delegate.get());
    getOwner()->addChild(box, INT_MAX - 1);

    const DebugInput input{box, placeholder, fontSize, extra, std::move(onRefresh), delegate, lineWidth};
    box->schedule([input](float) { input.refresh(); }, 0.1f, "addDebugInput");
    // The schedule first fires later, so this sets the size at once. It also means that onRefresh
    // runs before the caller has received the box.
    input.refresh();
    return box;
}

SpriteFrame* CompoInput::getSpriteFrameU(const std::string& name) {
    static constexpr Color4 CompoInputGrey{96, 96, 96, 255};
    // Registers the grey picture before the lookup, so callers need no preparation. Four equal
    // colours make it plain.
    cacheImage("CompoInput::DebugButtonGrey",
               {CompoInputGrey, CompoInputGrey, CompoInputGrey, CompoInputGrey});
    return qj::sprite::getSpriteFrameU(name);
}
