#pragma once
// A box that a tap ticks and clears.

#include <string>

#include "engine/widgets/Widget.h"

namespace engine {

class Sprite;

// The box is as large as its background picture until `setContentSize` makes it larger or smaller; the
// pictures keep their size.
class CheckBox : public Widget {
public:
    enum class EventType { Selected = 0, Unselected = 1 };
    using Listener = Handler<void(Ref* sender, EventType event)>;

    static CheckBox* create() { return createObject<CheckBox>(); }
    CheckBox();
    ~CheckBox() override;
    bool init() override;

    // Sets the background. States without a background of their own show this one.
    void loadBackground(const std::string& path, PictureKind kind);
    void loadBackgroundSelected(const std::string& path, PictureKind kind);
    void loadBackgroundDisabled(const std::string& path, PictureKind kind);
    void loadFrontCross(const std::string& path, PictureKind kind);
    void loadFrontCrossDisabled(const std::string& path, PictureKind kind);

    // Changes the state without calling the listener.
    void setSelected(bool selected);
    bool isSelected() const { return selected_; }

    // The listener is called when a tap has changed the state. It may be empty.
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
