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
    // Makes an edit box. Its backgrounds are stretched to the size of the box; each may be null.
    static EditBox* create(Size size, NineSliceSprite* normal, NineSliceSprite* pressed = nullptr,
                           NineSliceSprite* disabled = nullptr) {
        return createObject<EditBox>(size, normal, pressed, disabled);
    }
    EditBox();
    ~EditBox() override;
    using Widget::init;
    bool init(Size size, NineSliceSprite* normal, NineSliceSprite* pressed, NineSliceSprite* disabled);

    // Sets who is told of edits. The box does not own its delegate, and forgets it in `cleanup`.
    void setDelegate(EditBoxDelegate* delegate) { delegate_ = delegate; }
    EditBoxDelegate* getDelegate() const { return delegate_; }

    // Changes the text without telling the delegate. During an edit the caret stays where it is, or moves to
    // the end of a shorter text.
    void setText(const std::string& text);
    const std::string& getText() const { return text_; }
    void setPlaceHolder(const std::string& text);
    const std::string& getPlaceHolder() const { return placeHolder_; }

    void setFontName(const std::string& name);
    const std::string& getFontName() const { return fontName_; }
    void setFontSize(int size);
    int getFontSize() const { return fontSize_; }
    void setFontColor(Color4 color);
    Color4 getFontColor() const { return fontColor_; }
    void setPlaceholderFontName(const std::string& name);
    const std::string& getPlaceholderFontName() const { return placeholderFontName_; }
    void setPlaceholderFontSize(int size);
    int getPlaceholderFontSize() const { return placeholderFontSize_; }
    void setPlaceholderFontColor(Color4 color);
    Color4 getPlaceholderFontColor() const { return placeholderFontColor_; }

    void setInputMode(int mode) { inputMode_ = mode; }  // has no effect: any text can be typed
    int getInputMode() const { return inputMode_; }
    void setInputFlag(int flag);  // 0: a password, shown as asterisks; other flags: plain text
    int getInputFlag() const { return inputFlag_; }
    // Players can type only until the text has this many characters; 0 means no limit. `setText` is not
    // limited.
    void setMaxLength(int characters) { maxLength_ = characters; }
    int getMaxLength() const { return maxLength_; }
    void setHorizontalAlignment(HorizontalAlignment alignment);
    HorizontalAlignment getHorizontalAlignment() const { return alignment_; }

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
    // Makes the text field and gives the box this size. Does nothing when the box has a text field already.
    void createTextField(Size size);
    // Starts editing when a touch ends on the box. The function can be set as the box's touch listener.
    void touchDownAction(Ref* sender, TouchPhase phase);

    // Sets the background, which is stretched over the whole box behind the text. Null removes it.
    void setBackgroundSprite(NineSliceSprite* sprite);
    NineSliceSprite* getBackgroundSprite() const { return background_; }

    void updateLook() override;

private:
    void replaceBackground(RefPtr<NineSliceSprite>& slot, NineSliceSprite* sprite);
    void endEditing(EditBoxDelegate::EndAction action);
    void typed(const std::u32string& text, size_t caret);
    void moveCaretTo(Vec2 point);
    void updateTextField();
    bool placeLabel(Label* label);
    Vec2 placeOfCaret(const Label* label) const;

    EditBoxDelegate* delegate_ = nullptr;
    RefPtr<NineSliceSprite> background_, backgroundPressed_, backgroundDisabled_;

    // The text field, which holds the labels and the caret. It clips text that is larger than the box.
    RefPtr<ClippingNode> field_;
    RefPtr<ColorLayer> fieldArea_, caretLine_;
    RefPtr<Label> textLabel_, placeholderLabel_;

    std::string text_, placeHolder_;
    std::string fontName_, placeholderFontName_;
    int fontSize_ = 24, placeholderFontSize_ = 24;
    Color4 fontColor_ = Color4::white, placeholderFontColor_ = Color4::grey;
    int inputMode_ = 0;
    int inputFlag_ = -1;
    int maxLength_ = 0;
    HorizontalAlignment alignment_ = HorizontalAlignment::Left;

    bool editing_ = false;
    size_t caret_ = 0;                    // the number of characters before the caret
    RefPtr<TouchListener> tapElsewhere_;  // ends the edit at a tap outside the box; null without an edit
};

}  // namespace engine
