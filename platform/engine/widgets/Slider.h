#pragma once

#include <string>

#include "engine/widgets/Widget.h"

namespace engine {

class NineSliceSprite;
class Sprite;

// A slider: the player drags a ball along a bar to set a number from 0 to 100.
class Slider : public Widget {
public:
    enum class EventType { PercentChanged = 0 };
    using Listener = Handler<void(Ref* sender, EventType event)>;

    static Slider* create() { return createObject<Slider>(); }
    Slider();
    ~Slider() override;
    bool init() override;

    void loadBar(const std::string& path, PictureKind kind);
    void loadProgressBar(const std::string& path, PictureKind kind);
    void loadBall(const std::string& path, PictureKind kind);

    // Sets the number, clamped to 0 ... 100, without calling the listener.
    void setPercent(int percent);
    int getPercent() const { return percent_; }

    // Sets the function that is called when a touch has changed the number. It may be empty.
    void setEventListener(Listener listener) { listener_ = std::move(listener); }

    // If `ignore` is true, the slider is as large as the bar's picture. If false, the bar stretches to the
    // content size.
    void ignoreContentAdaptWithSize(bool ignore);

    void setContentSize(Size size) override;

    // Returns whether the touch is on the bar or on the ball. At the ends of the bar, the ball reaches beyond
    // it.
    bool isTouchInside(const Touch* touch) const override;
    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchMoved(Touch* touch, Event* event) override;

protected:
    void updateLook() override;

private:
    void dragTo(const Touch* touch);

    RefPtr<NineSliceSprite> barSprite_, progressSprite_;
    RefPtr<Sprite> ballSprite_;
    Listener listener_;
    int percent_ = 0;
    bool ignoreContentAdapt_ = true;
};

}  // namespace engine
