#pragma once
// The way from the pose that a node shows to the first frame of another animation of the same file.

#include <map>
#include <string>
#include <vector>

#include "bake/ZubAnimationBakeModel.h"

// Belongs to one node, and ends when the frames of the fade are over.
class ZubMixAnimationBakeModel : public ZubAnimationBakeModel {
public:
    static ZubMixAnimationBakeModel* create() {
        return engine::createObject<ZubMixAnimationBakeModel>("", "");
    }

    // `fromStates` hold the vertices shown by now, by slot. False when the two animations do not fit: other
    // slots, other meshes or other attach points. Then the model is of no use.
    bool setMixInfo(int frameIndex, float mixTime, std::map<int, BKAE_FRAME_PLAY> fromStates,
                    const std::string& targetName, const std::string& fromName, const std::string& fileKey,
                    engine::Vec2 offset);

    // Whether their slots and attach points fit.
    static bool animationCanbeMix(const std::string& nameA, const std::string& nameB,
                                  const std::string& fileKey);

    bool isMixAnimation() const override { return true; }
    int getSlotCount() const override { return nextAnimation_->getSlotCount(); }
    ZubAnimationBakeModel* getNextAnimation() const { return nextAnimation_; }

    std::vector<int> getMixBakeFrameArrAllKey() const;
    engine::Texture* getTexture(int key) const { return mixSlots_.at(key).texture; }
    engine::BlendFunc getBlendFunc(int key) const { return mixSlots_.at(key).blendFunc; }

    // The position counts in frames from 0. Valid until the next call for the slot.
    engine::Triangles getTriangles(int key, float position);
    engine::Vec2 getABakeModePoint(const std::string& name, int frame) const override;

private:
    struct MixSlotMD {
        engine::Texture* texture;
        engine::BlendFunc blendFunc;
        std::vector<engine::Vertex> from, to, out;
        uint16_t* indices;
        int indexCount;
    };
    struct link_Bone_Point {
        engine::Vec2 toPoint, fromPoint;
    };

    engine::RefPtr<ZubAnimationBakeModel> nextAnimation_;
    std::map<int, MixSlotMD> mixSlots_;
    std::map<std::string, link_Bone_Point> bonePoints_;
    engine::Vec2 mixOffset_;  // of attach points at the start
};
