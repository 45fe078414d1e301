#pragma once

#include <string>

#include "engine/base/Color.h"
#include "engine/labels/Label.h"
#include "engine/widgets/TextInput.h"
#include "engine/widgets/Widget.h"

namespace engine {

class ClippingNode;
class ColorLayer;
class EditBox;
class NineSliceSprite;

class EditBoxDelegate {
public:
    // How an edit ended: by the return key, or by anything else.
    enum class EndAction { Other = 0, Return = 1 };

    virtual ~EditBoxDelegate() = default;
    virtual void editBoxBegan(EditBox* /*box*/) {}
    virtual void editBoxEnded(EditBox* /*box*/) {}
    virtual void editBoxTextChanged(EditBox* /*box*/, const std::string& /*text*/) {}
    virtual void editBoxReturn(EditBox* /*box*/) {}
    virtual void editBoxEndedWithAction(EditBox* /*box*/, EndAction /*action*/) {}
};

// A field for typed text. A tap starts editing; the return key, a tap elsewhere or leaving the scene ends it.
class EditBox : public Widget, public TextInputReceiver {
public:
    // Makes an edit box. `background` is stretched over the whole box behind the text; it may be null.
    static EditBox* create(Size size, NineSliceSprite* background) {
        return createObject<EditBox>(size, background);
    }
    EditBox();
    ~EditBox() override;
    using Widget::init;
    bool init(Size size, NineSliceSprite* background);

    // Sets who is told of edits. The box does not own its delegate, and forgets it in `cleanup`.
    void setDelegate(EditBoxDelegate* delegate) { delegate_ = delegate; }
    EditBoxDelegate* getDelegate() const { return delegate_; }

    // Changes the text without telling the delegate. During an edit the caret stays before the characters
    // that follow it, so a delegate can correct what is typed. If the new text does not end with them, the
    // caret stays where it is, or moves to the end of a shorter text.
    void setText(const std::string& text);
    const std::string& getText() const { return text_; }
    void setPlaceHolder(const std::string& text);

    void setFontName(const std::string& name);
    void setFontSize(int size);
    int getFontSize() const { return fontSize_; }
    void setFontColor(Color4 color);
    void setPlaceholderFontSize(int size);
    void setPlaceholderFontColor(Color4 color);

    void setInputMode(int /*mode*/) {}  // has no effect: any text can be typed
    void setInputFlag(int flag);        // 0: a password, shown as asterisks; other flags: plain text
    // Players can type only until the text has this many characters; 0 means no limit. `setText` is not
    // limited.
    void setMaxLength(int characters) { maxLength_ = characters; }
    void setHorizontalAlignment(HorizontalAlignment alignment);

    // ---- Typing.

    void openKeyboard();
    void closeKeyboard() override;
    bool isEditing() const { return editing_; }
    void insertText(const std::string& text) override;  // inserts the text at the caret
    void pressKey(EditKey key) override;

    void setContentSize(Size size) override;
    void onTouchEnded(Touch* touch, Event* event) override;
    void onExit() override;
    void cleanup() override;

protected:
    NineSliceSprite* getBackgroundSprite() const { return background_; }

    void updateLook() override;

private:
    void createTextField();
    void endEditing(EditBoxDelegate::EndAction action);
    void typed(const std::u32string& text, size_t caret);
    void moveCaretTo(Vec2 point);
    void updateTextField();
    bool placeLabel(Label* label);
    Vec2 placeOfCaret(const Label* label) const;

    EditBoxDelegate* delegate_ = nullptr;
    RefPtr<NineSliceSprite> background_;

    // The text field, which holds the labels and the caret. It clips text that is larger than the box.
    RefPtr<ClippingNode> field_;
    RefPtr<ColorLayer> fieldArea_, caretLine_;
    RefPtr<Label> textLabel_, placeholderLabel_;

    std::string text_, placeHolder_;
    std::string fontName_;
    int fontSize_ = 24, placeholderFontSize_ = 24;
    Color4 fontColor_ = Color4::white, placeholderFontColor_ = Color4::grey;
    int inputFlag_ = -1;
    int maxLength_ = 0;
    HorizontalAlignment alignment_ = HorizontalAlignment::Left;

    bool editing_ = false;
    size_t caret_ = 0;                    // the number of characters before the caret
    RefPtr<TouchListener> tapElsewhere_;  // ends the edit at a tap outside the box; null without an edit
};

}  // namespace engine
