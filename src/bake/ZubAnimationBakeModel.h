#pragma once
// A skeletal animation as meshes, baked frame by frame. All nodes that play it share one model.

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

// From the frame after the given one on, slots are drawn in another order.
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

// Slots go by their index in the skeleton. Frames count from 1, points of attach points from 0.
class ZubAnimationBakeModel : public engine::Ref {
public:
    using SlotMap = std::map<int, std::unique_ptr<ZubSlotBakeModel>>;
    using PointMap = std::map<std::string, std::vector<engine::Vec2>>;

    static ZubAnimationBakeModel* create(const std::string& fileName = "",
                                         const std::string& animationName = "") {
        return engine::createObject<ZubAnimationBakeModel>(fileName, animationName);
    }
    bool init(const std::string& fileName, const std::string& animationName) {
        fileName_ = fileName;
        aimationName_ = animationName;
        return true;
    }

    // ---- Playing.
    virtual bool isMixAnimation() const { return false; }
    virtual int getSlotCount() const { return static_cast<int>(slotArr_.size()); }

    // Every slot once, the hindmost first, as at the first frame.
    const std::vector<int>& getAllSlotKey() const;
    ZubSlotBakeModel* findSlotFromKey(int key) const;  // null for a missing one
    ZubSlotBakeModel* getSlotFromKey(int key) const { return findSlotFromKey(key); }
    ZubSlotBakeModel* getSlotByDrawOrder(int position, int frame) const;

    // Attach points are places that other nodes follow; they go by name or by their number in order of names.
    int getBoneAttachsSearchIndex(const std::string& name) const;  // -1 for a missing one
    std::vector<std::string> getAllgetBoneAttachs() const;
    virtual engine::Vec2 getABakeModePoint(const std::string& name,
                                           int frame) const;  // the origin if missing
    engine::Vec2 getABakeModePoint(int index, int frame) const;

    // The events of one round, as timers of the node.
    void handleEventByFrame(engine::Node* node,
                            const engine::Handler<void(const std::string&)>& callback) const;

    // ---- Recording: a frame is begun by drawOneFrame; all the rest is about that frame.

    // Gives the slot that stands under this index now: one that was there before stays.
    ZubSlotBakeModel* addSlotByName(std::unique_ptr<ZubSlotBakeModel> slot);
    void drawOneFrame();
    void updateDrawOrder(const std::vector<skeleton::DrawnSlot>& slots);
    void addEventData(const std::string& name);

    // Points are kept relative to where the attach point began.
    void addboneAttachNames(const std::string& name);
    void bakeAModePointBeginPos(const std::string& name, engine::Vec2 point) {
        modePointBegins_[name] = point;
    }
    void bakeAModePoint(const std::string& name, engine::Vec2 point);

    void setBeginLastDraw() { beginLastDraw_ = true; }
    bool isBeginLastDraw() const { return beginLastDraw_; }

    // Drops the slots that never showed anything and hands the animation to the cache. The last frame stays
    // for `lastDrawOverTime` frames.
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

    // Around all slots and the origin. Known after a recording; not read from files.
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
    std::string fileName_, aimationName_;  // the file by its key
    float lastDrawOverTime_ = 0;
    SlotMap slotArr_;
    std::vector<std::vector<int>> drawOrderArr_;  // no two alike
    std::vector<DrawOrderMD> drawOrderArrIndex_;  // in order of frames
    std::vector<EventMD> eventArr_;
    PointMap boneAttachs_;  // one point a frame

    bool bakeFinish_ = false;
    bool beginLastDraw_ = false;
    std::vector<std::string> allboneAttachNames_;  // in order of adding
    std::map<std::string, engine::Vec2> modePointBegins_;
    int maxXPos_ = 0, maxYPos_ = 0, minXPos_ = 0, minYPos_ = 0;
    engine::Vec2 leftBottom_, rightTopPos_;
};
