#pragma once

#include <string>

#include "engine/widgets/Widget.h"

namespace engine {

class Sprite;

// A check box: each tap sets or removes the cross. The box is as large as its background picture, until
// `setContentSize` gives it another size. The pictures keep their own size.
class CheckBox : public Widget {
public:
    enum class EventType { Selected = 0, Unselected = 1 };
    using Listener = Handler<void(Ref* sender, EventType event)>;

    static CheckBox* create() { return createObject<CheckBox>(); }
    CheckBox();
    ~CheckBox() override;
    bool init() override;

    // Sets the background picture. It is also shown in states that have no background of their own.
    void loadBackground(const std::string& path, PictureKind kind);
    void loadBackgroundSelected(const std::string& path, PictureKind kind);
    void loadBackgroundDisabled(const std::string& path, PictureKind kind);
    void loadFrontCross(const std::string& path, PictureKind kind);
    void loadFrontCrossDisabled(const std::string& path, PictureKind kind);

    // Sets or removes the cross without calling the listener.
    void setSelected(bool selected);
    bool isSelected() const { return selected_; }

    // Sets the function that is called when a tap has changed the state. It may be empty.
    void setEventListener(Listener listener) { listener_ = std::move(listener); }

    void setContentSize(Size size) override;
    void onTouchEnded(Touch* touch, Event* event) override;

protected:
    void updateLook() override;

private:
    RefPtr<SpriteFrame> background_, backgroundSelected_, backgroundDisabled_, cross_, crossDisabled_;
    RefPtr<Sprite> backgroundSprite_, crossSprite_;
    Listener listener_;
    bool selected_ = false;
};

}  // namespace engine
