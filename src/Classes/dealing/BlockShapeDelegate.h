#pragma once

#include <memory>
#include <string>

// What a game screen tells the dealing layer about the player.
class BlockShapeDelegate {
public:
    BlockShapeDelegate() = default;
    BlockShapeDelegate(const BlockShapeDelegate&) = delete;
    BlockShapeDelegate& operator=(const BlockShapeDelegate&) = delete;
    virtual ~BlockShapeDelegate() = default;

    virtual void on10ScoreAverage(int /*average*/) {}
    virtual void onZintraLog(const std::string& /*line*/) {}
    virtual int getFirstLaunchSec() = 0;  // when the player first started the app, in seconds since 1970
    // Returns whether the player has got past this level. The screen decides what counts as a level.
    virtual bool maxLevelGreaterThan(int level) = 0;
    virtual int getLucky() { return -1; }

private:
    friend class BlockShapeDelegatePtr;
    std::shared_ptr<const void> life_ = std::make_shared<char>();
};

// A pointer to a game screen that does not keep the screen alive. It is null once the screen is gone.
class BlockShapeDelegatePtr {
public:
    BlockShapeDelegatePtr(BlockShapeDelegate* screen = nullptr) : screen_(screen) {
        if (screen) life_ = screen->life_;
    }

    BlockShapeDelegate* get() const { return isGone() ? nullptr : screen_; }
    BlockShapeDelegate* operator->() const { return get(); }
    operator BlockShapeDelegate*() const { return get(); }

    // Returns whether the pointer was set to a screen that no longer exists.
    bool isGone() const { return screen_ && life_.expired(); }

private:
    BlockShapeDelegate* screen_;
    std::weak_ptr<const void> life_;
};
