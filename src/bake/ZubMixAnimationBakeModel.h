#pragma once

#include <map>
#include <string>
#include <vector>

#include "bake/ZubAnimationBakeModel.h"

// The fade from the pose that a node shows to the first frame of another animation of the same file. The node
// plays it like an animation. It belongs to this node and is over when all its frames have been shown.
class ZubMixAnimationBakeModel : public ZubAnimationBakeModel {
public:
    static ZubMixAnimationBakeModel* create() { return engine::createObject<ZubMixAnimationBakeModel>(); }

    // Prepares the fade. `fromStates` has the vertices that are shown now; its keys are slot indices. Returns
    // false when an animation is missing, when the two animations do not fit together, or when `mixTime` is
    // 0. The model must then not be used.
    bool setMixInfo(int frameIndex, float mixTime, std::map<int, BKAE_FRAME_PLAY> fromStates,
                    const std::string& targetName, const std::string& fromName, const std::string& fileKey,
                    engine::Vec2 offset);

    // Returns whether the two animations have the same slots and attach points.
    static bool animationCanbeMix(const std::string& nameA, const std::string& nameB,
                                  const std::string& fileKey);

    bool isMixAnimation() const override { return true; }
    int getSlotCount() const override { return nextAnimation_->getSlotCount(); }
    ZubAnimationBakeModel* getNextAnimation() const { return nextAnimation_; }

    std::vector<int> getMixBakeFrameArrAllKey() const;
    engine::Texture* getTexture(int key) const { return mixSlots_.at(key).texture; }
    engine::BlendFunc getBlendFunc(int key) const { return mixSlots_.at(key).blendFunc; }

    // Returns the slot's triangles at a moment of the fade. `position` is the number of frames since the fade
    // began. The triangles are valid until the next call for the same slot.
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
    // An offset for the attach points. It is added in full when the fade begins, and shrinks to 0 by the end
    // of the fade.
    engine::Vec2 mixOffset_;
};
