#include "bake/ZubMixAnimationBakeModel.h"

#include <cmath>

#include "bake/ZubSpineBakeManage.h"

using engine::Vec2;
using engine::Vertex;

bool ZubMixAnimationBakeModel::setMixInfo(int frameIndex, float mixTime,
                                          std::map<int, BKAE_FRAME_PLAY> fromStates,
                                          const std::string& targetName, const std::string& fromName,
                                          const std::string& fileKey, Vec2 offset) {
    auto* const cache = ZubSpineBakeManage::getInstance();
    nextAnimation_ = cache->getAnimateByName(fileKey, targetName);
    const ZubAnimationBakeModel* const from = cache->getAnimateByName(fileKey, fromName);
    if (!nextAnimation_ || !from || static_cast<int>(fromStates.size()) != getSlotCount() ||
        nextAnimation_->getAllgetBoneAttachs() != from->getAllgetBoneAttachs())
        return false;

    currentFrameRate_ = nextAnimation_->getCurrentFrameRate();
    totalBakeFrame_ = static_cast<int>(std::ceil(static_cast<float>(currentFrameRate_) * mixTime));
    if (totalBakeFrame_ < 1) return false;

    mixOffset_ = offset;
    for (const std::string& name : nextAnimation_->getAllgetBoneAttachs())
        bonePoints_[name] = {nextAnimation_->getABakeModePoint(name, 0),
                             from->getABakeModePoint(name, frameIndex - 1)};

    for (const auto& [key, slot] : nextAnimation_->getSlotArr()) {
        const auto state = fromStates.find(key);
        if (state == fromStates.end() || state->second.slotName != slot->getSlotName()) return false;
        BKAE_FRAME_PLAY to;
        slot->initBKAE_FRAME_PLAY(to);
        slot->getTriangles(1, to);
        if (to.vertCount != state->second.vertCount) return false;
        to.verts.resize(static_cast<size_t>(to.vertCount));
        if (slot->getFrameSkip(1)) to.hide();
        // A slot that only one of the two poses shows fades without leaving its place in this pose.
        if (to.isHidden()) {
            to.verts = state->second.verts;
            to.hide();
        } else if (state->second.isHidden()) {
            state->second.verts = to.verts;
            state->second.hide();
        }
        mixSlots_[key] = {
            slot->getTexture(1), slot->getBlendFunc(1), std::move(state->second.verts), to.verts, to.verts,
            to.indices,          to.indexCount};
    }
    leftBottomSubSizePos_ = nextAnimation_->getLeftBottomSubSizePos();
    rightTopSubSizePos_ = nextAnimation_->getRightTopSubSizePos();
    return true;
}

bool ZubMixAnimationBakeModel::animationCanbeMix(const std::string& nameA, const std::string& nameB,
                                                 const std::string& fileKey) {
    auto* const cache = ZubSpineBakeManage::getInstance();
    const ZubAnimationBakeModel* const a = cache->getAnimateByName(fileKey, nameA);
    const ZubAnimationBakeModel* const b = cache->getAnimateByName(fileKey, nameB);
    if (!a || !b || a->getSlotCount() != b->getSlotCount() ||
        a->getAllgetBoneAttachs() != b->getAllgetBoneAttachs())
        return false;
    for (const auto& [key, slot] : b->getSlotArr()) {
        const ZubSlotBakeModel* const other = a->findSlotFromKey(key);
        if (!other || other->getSlotName() != slot->getSlotName()) return false;
    }
    return true;
}

std::vector<int> ZubMixAnimationBakeModel::getMixBakeFrameArrAllKey() const {
    std::vector<int> keys;
    for (const auto& [key, slot] : mixSlots_) keys.push_back(key);
    return keys;
}

engine::Triangles ZubMixAnimationBakeModel::getTriangles(int key, float position) {
    MixSlotMD& slot = mixSlots_.at(key);
    const float share = position / static_cast<float>(totalBakeFrame_);
    const auto mix = [share](uint8_t from, uint8_t to) {
        return static_cast<uint8_t>(static_cast<float>(from) + static_cast<float>(to - from) * share);
    };
    for (size_t i = 0; i < slot.out.size(); ++i) {
        const Vertex &from = slot.from[i], &to = slot.to[i];
        slot.out[i].texCoord = to.texCoord;
        slot.out[i].position = from.position + (to.position - from.position) * share;
        slot.out[i].color = {mix(from.color.r, to.color.r), mix(from.color.g, to.color.g),
                             mix(from.color.b, to.color.b), mix(from.color.a, to.color.a)};
    }
    return {slot.out.data(), slot.indices, static_cast<int>(slot.out.size()), slot.indexCount};
}

Vec2 ZubMixAnimationBakeModel::getABakeModePoint(const std::string& name, int frame) const {
    const auto found = bonePoints_.find(name);
    if (found == bonePoints_.end()) return {};
    const auto& [to, from] = found->second;
    const float share = static_cast<float>(frame) / static_cast<float>(totalBakeFrame_);
    return from + (to - from) * share + mixOffset_ * (1 - share);
}
