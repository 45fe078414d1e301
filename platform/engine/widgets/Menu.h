#pragma once

#include "engine/events/Listeners.h"
#include "engine/scene/Layer.h"
#include "engine/widgets/MenuItemImage.h"

namespace engine {

// A layer whose children are entries to tap. It takes only touches on an enabled, visible entry. Its own size
// does not matter.
class Menu : public Layer {
public:
    static Menu* create() { return createObject<Menu>(); }
    bool init() override;

    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchMoved(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;
    void onTouchCancelled(Touch* touch, Event* event) override;
    void onExit() override;

private:
    MenuItemImage* itemAt(const Touch* touch) const;

    RefPtr<MenuItemImage> pressed_;
};

}  // namespace engine
