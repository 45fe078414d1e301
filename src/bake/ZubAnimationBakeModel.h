#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "bake/ZubSlotBakeModel.h"
#include "engine/base/Handler.h"

namespace engine {
class Node;
}
namespace skeleton {
struct DrawnSlot;
}

// A change of the order in which slots are drawn. It takes effect as soon as the animation has reached
// `frame`.
struct DrawOrderMD {
    int frame = 0;
    int orderIndex = 0;

    bool operator==(const DrawOrderMD&) const = default;
};

struct EventMD {
    int frame = 0;
    std::vector<std::string> eventName;

    bool operator==(const EventMD&) const = default;
};

// A skeletal animation as meshes, baked frame by frame. All nodes that play it share one model. The key of a
// slot is its index in the skeleton. Frames count from 1, except in getABakeModePoint, where they count from
// 0.
class ZubAnimationBakeModel : public engine::Ref {
public:
    using SlotMap = std::map<int, std::unique_ptr<ZubSlotBakeModel>>;
    using PointMap = std::map<std::string, std::vector<engine::Vec2>>;

    static ZubAnimationBakeModel* create(const std::string& fileName = "",
                                         const std::string& animationName = "") {
        return engine::createObject<ZubAnimationBakeModel>(fileName, animationName);
    }
    explicit ZubAnimationBakeModel(const std::string& fileName = "", const std::string& animationName = "")
        : fileName_(fileName), aimationName_(animationName) {}

    // ---- Playing.

    virtual bool isMixAnimation() const { return false; }
    virtual int getSlotCount() const { return static_cast<int>(slotArr_.size()); }

    // Returns the indices of all slots in the order in which the first frame draws them, from back to front.
    const std::vector<int>& getAllSlotKey() const;
    ZubSlotBakeModel* findSlotFromKey(int key) const;  // returns the slot with this index, or null
    ZubSlotBakeModel* getSlotFromKey(int key) const { return findSlotFromKey(key); }

    // Returns the slot that is drawn at this position, from 0 at the back, while the animation moves towards
    // `frame`. If the order changes at `frame` itself, the slot is still that of the old order.
    ZubSlotBakeModel* getSlotByDrawOrder(int position, int frame) const;

    // Returns the index of an attach point in the alphabetical list of all attach points, or -1 when it is
    // missing. Attach points are places on the skeleton that other nodes follow.
    int getBoneAttachsSearchIndex(const std::string& name) const;
    std::vector<std::string> getAllgetBoneAttachs() const;
    // Returns where the attach point is at a frame, counted from 0, or (0, 0) when there is no such point or
    // frame.
    virtual engine::Vec2 getABakeModePoint(const std::string& name, int frame) const;
    engine::Vec2 getABakeModePoint(int index, int frame) const;

    // Calls the callback with the name of each event when its frame is due, for one round of the animation
    // that begins now. The node's timers do this.
    void handleEventByFrame(engine::Node* node,
                            const engine::Handler<void(const std::string&)>& callback) const;
    // Cancels the node's timers for events that are still to come.
    void dropEvents(engine::Node* node) const;

    // ---- Recording. drawOneFrame begins a frame, and the other functions record what it shows.

    // Adds a slot unless there is one with the same index. Returns the slot that now has this index.
    ZubSlotBakeModel* addSlotByName(std::unique_ptr<ZubSlotBakeModel> slot);
    void drawOneFrame();
    void updateDrawOrder(const std::vector<skeleton::DrawnSlot>& slots);
    void addEventData(const std::string& name);

    // Adds an attach point. Its positions are stored relative to the position that bakeAModePointBeginPos has
    // set for this point.
    void addboneAttachNames(const std::string& name);
    void bakeAModePointBeginPos(const std::string& name, engine::Vec2 point) {
        modePointBegins_[name] = point;
    }
    void bakeAModePoint(const std::string& name, engine::Vec2 point);

    void setBeginLastDraw() { beginLastDraw_ = true; }
    bool isBeginLastDraw() const { return beginLastDraw_; }

    // Ends the recording: removes the slots that were never drawn and adds the animation to
    // ZubSpineBakeManage, unless one of this name is there already. `lastDrawOverTime` says when the
    // animation ends: 1 means at its last frame, 2 one frame later.
    void setBakeFinish(float lastDrawOverTime);
    bool isBakeFinish() const { return bakeFinish_; }

    // ---- Values.

    const std::string& getFileName() const { return fileName_; }
    void setFileName(const std::string& name) { fileName_ = name; }
    const std::string& getAimationName() const { return aimationName_; }
    void setAimationName(const std::string& name) { aimationName_ = name; }
    int getTotalBakeFrame() const { return totalBakeFrame_; }
    void setTotalBakeFrame(int count) { totalBakeFrame_ = count; }
    int getCurrentFrameRate() const { return currentFrameRate_; }
    void setCurrentFrameRate(int framesPerSecond) { currentFrameRate_ = framesPerSecond; }
    float getLastDrawOverTime() const { return lastDrawOverTime_; }
    void setLastDrawOverTime(float frames) { lastDrawOverTime_ = frames; }

    const SlotMap& getSlotArr() const { return slotArr_; }
    void setSlotArr(SlotMap slots) { slotArr_ = std::move(slots); }
    const std::vector<std::vector<int>>& getDrawOrderArr() const { return drawOrderArr_; }
    void setDrawOrderArr(std::vector<std::vector<int>> orders) { drawOrderArr_ = std::move(orders); }
    const std::vector<DrawOrderMD>& getDrawOrderArrIndex() const { return drawOrderArrIndex_; }
    void setDrawOrderArrIndex(std::vector<DrawOrderMD> changes) { drawOrderArrIndex_ = std::move(changes); }
    const std::vector<EventMD>& getEventArr() const { return eventArr_; }
    void setEventArr(std::vector<EventMD> events) { eventArr_ = std::move(events); }
    const PointMap& getBoneAttachs() const { return boneAttachs_; }
    void setBoneAttachs(PointMap points) { boneAttachs_ = std::move(points); }
    const std::vector<std::string>& getAllboneAttachNames() const { return allboneAttachNames_; }

    // getMaxXPos, getMaxYPos, getMinXPos and getMinYPos return the edges of the rectangle around all slots
    // and the origin, in points. They are known only after a recording, not read from files.
    int getMaxXPos() const { return maxXPos_; }
    void setMaxXPos(int x) { maxXPos_ = x; }
    int getMaxYPos() const { return maxYPos_; }
    void setMaxYPos(int y) { maxYPos_ = y; }
    int getMinXPos() const { return minXPos_; }
    void setMinXPos(int x) { minXPos_ = x; }
    int getMinYPos() const { return minYPos_; }
    void setMinYPos(int y) { minYPos_ = y; }
    engine::Vec2 getLeftBottom() const { return leftBottom_; }
    void setLeftBottom(engine::Vec2 corner) { leftBottom_ = corner; }
    engine::Vec2 getRightTopPos() const { return rightTopPos_; }
    void setRightTopPos(engine::Vec2 corner) { rightTopPos_ = corner; }
    engine::Vec2 getLeftBottomSubSizePos() const { return leftBottomSubSizePos_; }
    void setLeftBottomSubSizePos(engine::Vec2 corner) { leftBottomSubSizePos_ = corner; }
    engine::Vec2 getRightTopSubSizePos() const { return rightTopSubSizePos_; }
    void setRightTopSubSizePos(engine::Vec2 corner) { rightTopSubSizePos_ = corner; }

protected:
    int totalBakeFrame_ = 0;
    int currentFrameRate_ = 30;
    engine::Vec2 leftBottomSubSizePos_, rightTopSubSizePos_;

private:
    std::string fileName_, aimationName_;  // the key of the bake file, and the animation's name
    float lastDrawOverTime_ = 0;
    SlotMap slotArr_;
    std::vector<std::vector<int>> drawOrderArr_;  // every drawing order that occurs, each once
    std::vector<DrawOrderMD> drawOrderArrIndex_;  // changes of the drawing order, sorted by frame
    std::vector<EventMD> eventArr_;
    PointMap boneAttachs_;  // positions of each attach point, one for each frame

    bool bakeFinish_ = false;
    bool beginLastDraw_ = false;
    std::vector<std::string> allboneAttachNames_;  // attach points, in the order in which they were added
    std::map<std::string, engine::Vec2> modePointBegins_;
    int maxXPos_ = 0, maxYPos_ = 0, minXPos_ = 0, minYPos_ = 0;
    engine::Vec2 leftBottom_, rightTopPos_;
};
