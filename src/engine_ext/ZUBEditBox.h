#pragma once

#include <memory>

#include "engine/widgets/EditBox.h"

class ZUBEditBoxDelegate : public engine::EditBoxDelegate {
public:
    using Event = engine::Handler<void(engine::Ref* box)>;

    void setTextChangeEvent(Event event) { textChanged_ = std::move(event); }
    void setReturnEvent(Event event) { returned_ = std::move(event); }

    void editBoxTextChanged(engine::EditBox* box, const std::string& /*text*/) override { textChanged_(box); }
    void editBoxReturn(engine::EditBox* box) override { returned_(box); }

private:
    Event textChanged_, returned_;
};

// The edit box of scene files. Its background and its callbacks can be set after it was made.
class ZUBEditBox : public engine::EditBox {
public:
    static ZUBEditBox* create() { return engine::createObject<ZUBEditBox>(); }
    bool init() override;  // makes a box of 100 × 30 points with an empty background
    bool initWithSizeAndBackgroundSprite(engine::Size size, const std::string& path, PictureKind kind);

    // Sets the background picture; an empty path removes it. If the picture is missing, TextureCache may
    // supply another one.
    void loadBackgroundTexture(const std::string& path, PictureKind kind);

    // Sets how many points at the left edge of the background picture are not stretched. setInsetTop,
    // setInsetRight and setInsetBottom do the same for the other edges.
    void setInsetLeft(float points);
    void setInsetTop(float points);
    void setInsetRight(float points);
    void setInsetBottom(float points);
    float getInsetLeft() const;
    float getInsetTop() const;
    float getInsetRight() const;
    float getInsetBottom() const;

    // Returns the delegate that the box makes for itself at the first call. Returns null when the box was
    // given another delegate.
    ZUBEditBoxDelegate* getEvents();

private:
    std::unique_ptr<ZUBEditBoxDelegate> events_;
};
