#pragma once
// A ball on a bar that sets a number from 0 to 100.

#include <string>

#include "engine/widgets/Widget.h"

namespace engine {

class NineSliceSprite;
class Sprite;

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

    // Sets the picture of the ball. States without a ball of their own show this one.
    void loadBallNormal(const std::string& path, PictureKind kind);
    void loadBallPressed(const std::string& path, PictureKind kind);
    void loadBallDisabled(const std::string& path, PictureKind kind);

    // Sets the number, clamped to 0 ... 100, without calling the listener.
    void setPercent(int percent);
    int getPercent() const { return percent_; }

    // The listener is called when a touch has changed the number. It may be empty.
    void setEventListener(Listener listener) { listener_ = std::move(listener); }

    // On: the content size is that of the bar's picture. Off: the bar stretches to the content size.
    void ignoreContentAdaptWithSize(bool ignore);

    void setContentSize(Size size) override;

    // Also true for a touch on the ball, which stands over the bar's edge at both ends.
    bool isTouchInside(const Touch* touch) const override;
    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchMoved(Touch* touch, Event* event) override;

protected:
    void updateLook() override;

private:
    void dragTo(const Touch* touch);

    RefPtr<SpriteFrame> ball_, ballPressed_, ballDisabled_;
    RefPtr<NineSliceSprite> barSprite_, progressSprite_;
    RefPtr<Sprite> ballSprite_;
    Listener listener_;
    int percent_ = 0;
    bool ignoreContentAdapt_ = true;
};

}  // namespace engine
