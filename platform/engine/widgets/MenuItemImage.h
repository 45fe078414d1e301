#pragma once

#include "engine/base/Handler.h"
#include "engine/scene/Node.h"

namespace engine {

class Sprite;
class SpriteFrame;

// An entry of a menu, with a picture for each state. It is as large as its normal picture, which is also
// shown in states without one of their own.
class MenuItemImage : public Node {
public:
    using Callback = Handler<void(Ref* item)>;

    static MenuItemImage* create() { return createObject<MenuItemImage>(); }
    static MenuItemImage* create(SpriteFrame* normal, SpriteFrame* selected, SpriteFrame* disabled,
                                 Callback callback);
    MenuItemImage();
    ~MenuItemImage() override;
    bool init() override;

    void setNormalSpriteFrame(SpriteFrame* frame);    // if `frame` is null, the old picture stays
    void setSelectedSpriteFrame(SpriteFrame* frame);  // if `frame` is null, the old picture stays
    void setDisabledSpriteFrame(SpriteFrame* frame);  // if `frame` is null, the old picture stays

    void setCallback(Callback callback) { callback_ = std::move(callback); }
    void activate();  // calls the callback if the item is enabled

    virtual void setEnabled(bool enabled);
    bool isEnabled() const { return enabled_; }
    virtual void setSelected(bool selected);
    bool isSelected() const { return selected_; }

private:
    void updatePicture();

    RefPtr<SpriteFrame> normal_, selectedFrame_, disabled_;
    RefPtr<Sprite> picture_;
    Callback callback_;
    bool enabled_ = true;
    bool selected_ = false;
};

}  // namespace engine
