// How an animation is recorded frame by frame from a skeleton that plays it.
#include <algorithm>

#include "bake/ZubAnimationBakeModel.h"
#include "bake/ZubSpineBakeManage.h"
#include "skeleton/SkeletonNode.h"

using engine::Vec2;

// The index is read before the pointer is moved. If the index is taken, try_emplace leaves the
// stored slot as it is, and the new one is deleted when this function returns.
ZubSlotBakeModel* ZubAnimationBakeModel::addSlotByName(std::unique_ptr<ZubSlotBakeModel> slot) {
    const int key = slot->getSlotIndex();
    return slotArr_.try_emplace(key, std::move(slot)).first->second.get();
}

// The count goes up first, so the first frame has number 1. Orders and events recorded afterwards
// are stored under this number.
void ZubAnimationBakeModel::drawOneFrame() {
    ++totalBakeFrame_;
    for (const auto& [key, slot] : slotArr_) slot->startBakeOneFrame();
}

void ZubAnimationBakeModel::updateDrawOrder(const std::vector<skeleton::DrawnSlot>& slots) {
    std::vector<int> order;
    for (const skeleton::DrawnSlot& slot : slots) order.push_back(slot.index);
    // Both lists receive their first entries together, so back() is valid once there is an order.
    if (!drawOrderArr_.empty() &&
        drawOrderArr_[static_cast<size_t>(drawOrderArrIndex_.back().orderIndex)] == order)
        return;
    const auto known = std::find(drawOrderArr_.begin(), drawOrderArr_.end(), order);
    // For a new order, the search ends at the end of the list, and the distance is the index that
    // push_back is about to fill. It must be computed before push_back, which may invalidate the
    // iterator. The orders A, B, A give the indices 0, 1, 0.
    drawOrderArrIndex_.push_back({totalBakeFrame_, static_cast<int>(known - drawOrderArr_.begin())});
    if (known == drawOrderArr_.end()) drawOrderArr_.push_back(std::move(order));
}

void ZubAnimationBakeModel::addEventData(const std::string& name) {
    const auto present = std::find_if(eventArr_.begin(), eventArr_.end(), [this](const EventMD& event) {
        return event.frame == totalBakeFrame_;
    });
    // Events of the same frame share one entry, because the timers are keyed by frame.
    if (present == eventArr_.end()) {
        eventArr_.push_back({totalBakeFrame_, {name}});
    } else {
        present->eventName.push_back(name);
    }
}

void ZubAnimationBakeModel::addboneAttachNames(const std::string& name) {
    allboneAttachNames_.push_back(name);
    boneAttachs_.try_emplace(name);
}

void ZubAnimationBakeModel::bakeAModePoint(const std::string& name, Vec2 point) {
    // With a beginning at (10, 5), the point (12, 9) is stored as (2, 4). A point without a
    // recorded beginning is measured from (0, 0).
    boneAttachs_[name].push_back(point - modePointBegins_[name]);
}

void ZubAnimationBakeModel::setBakeFinish(float lastDrawOverTime) {
    bakeFinish_ = true;
    lastDrawOverTime_ = lastDrawOverTime;
    for (const auto& [key, slot] : slotArr_) slot->finishBake();
    std::erase_if(slotArr_, [](const auto& entry) { return !entry.second->slotShoudBeDrawSlot(); });
    // Must follow the removal of the slots, since it drops the keys that are no longer found. Two
    // orders may become equal here, but both stay, so the indices in drawOrderArrIndex_ remain
    // valid.
    for (std::vector<int>& order : drawOrderArr_)
        std::erase_if(order, [this](int key) { return !findSlotFromKey(key); });

    // The edges start at 0 unless they were set before, which keeps the origin inside. Slots
    // between 20 and 80 give a left edge of 0, not 20.
    for (const auto& [key, slot] : slotArr_) {
        maxXPos_ = std::max(maxXPos_, slot->getMaxXPos());
        maxYPos_ = std::max(maxYPos_, slot->getMaxYPos());
        minXPos_ = std::min(minXPos_, slot->getMinXPos());
        minYPos_ = std::min(minYPos_, slot->getMinYPos());
    }
    leftBottom_ = rightTopSubSizePos_ = Vec2(static_cast<float>(minXPos_), static_cast<float>(minYPos_));
    rightTopPos_ = leftBottomSubSizePos_ = Vec2(static_cast<float>(maxXPos_), static_cast<float>(maxYPos_));

    auto* const cache = ZubSpineBakeManage::getInstance();
    if (!cache->getAnimateByName(fileName_, aimationName_))
        cache->setCurrentAnimationBakeModel(aimationName_, this);
}
