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
    using Listener = std::function<void(Ref* sender, EventType event)>;

    static Slider* create() { return createObject<Slider>(); }
    Slider();
    ~Slider() override;

    void loadBar(const std::string& path, PictureKind kind);
    void loadProgressBar(const std::string& path, PictureKind kind);
    void loadBallNormal(const std::string& path, PictureKind kind);
    void loadBallPressed(const std::string& path, PictureKind kind);
    void loadBallDisabled(const std::string& path, PictureKind kind);

    // Clamped. Calls no listener.
    void setPercent(int percent);
    int getPercent() const { return percent_; }

    // Hears every change made by dragging; may be empty.
    void setEventListener(Listener listener) { listener_ = std::move(listener); }

    // On: the content size is that of the bar's picture. Off: the bar stretches to the content size.
    void ignoreContentAdaptWithSize(bool ignore);
    bool isIgnoreContentAdaptWithSize() const { return ignoreContentAdapt_; }

    void setContentSize(Size size) override;
    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchMoved(Touch* touch, Event* event) override;

protected:
    void updateLook() override;

private:
    void dragTo(const Touch* touch);

    RefPtr<NineSliceSprite> bar_, progressBar_;
    RefPtr<Sprite> ball_, ballPressed_, ballDisabled_;
    Listener listener_;
    int percent_ = 0;
    bool ignoreContentAdapt_ = true;
};

}  // namespace engine
