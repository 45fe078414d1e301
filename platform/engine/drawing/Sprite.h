#pragma once
// A node that shows a picture.

#include <array>
#include <string>

#include "engine/drawing/GLProgramState.h"
#include "engine/drawing/SpriteFrame.h"
#include "engine/drawing/SpriteMaterial.h"
#include "engine/drawing/TextureProtocol.h"
#include "engine/drawing/TrianglesCommand.h"
#include "engine/scene/Node.h"

namespace engine {

// The content size is that of the untrimmed picture. Null or missing pictures leave a sprite as it is.
class Sprite : public Node, public TextureProtocol {
public:
    static Sprite* create() { return createObject<Sprite>(); }  // draws nothing yet
    static Sprite* create(const std::string& file) { return createObject<Sprite>(file); }
    static Sprite* create(Texture* texture) { return createObject<Sprite>(texture); }
    static Sprite* create(SpriteFrame* frame) { return createObject<Sprite>(frame); }
    static Sprite* createWithFrameName(const std::string& name);

    Sprite();

    // Again at any time: place, parent and z-order stay. False when the picture cannot be had.
    bool init() override;
    bool init(const std::string& file);
    bool init(Texture* texture);
    bool init(SpriteFrame* frame);

    virtual void setSpriteFrame(SpriteFrame* frame);
    virtual void setSpriteFrame(const std::string& name);  // a frame's, else an image file's
    SpriteFrame* getSpriteFrame() const { return frame_; }
    void setTexture(Texture* texture) override;
    void setTexture(const std::string& file);
    Texture* getTexture() const override { return frame_ ? frame_->getTexture() : nullptr; }

    // The picture is mirrored, the node is not.
    void setFlippedX(bool flipped);
    void setFlippedY(bool flipped);
    bool isFlippedX() const { return flippedX_; }
    bool isFlippedY() const { return flippedY_; }

    void setBlendFunc(BlendFunc blend) override { blend_ = blend; }
    BlendFunc getBlendFunc() const override { return blend_; }
    void setOpacityModifyRGB(bool modify) override;
    bool isOpacityModifyRGB() const override { return opacityModifiesColor_; }

    // The stock state while none is set.
    GLProgramState* getProgramState() const override;
    void resetProgramState() { setProgramState(nullptr); }

    void setCustomMaterial(SpriteMaterial* material);
    void setCustomMaterial(const std::string& name);  // no such file: none; no material in it: unchanged
    SpriteMaterial* getCustomMaterial() const { return material_; }
    void setMaterialEnable(bool enabled) { materialEnabled_ = enabled; }
    bool getMaterialEnable() const { return materialEnabled_; }

    // Gives every corner (u, v, shade, 0) for the shader's extra attribute; `low` belongs to the top left
    // one.
    void updateExpandVecWithRect(Vec2 low, Vec2 high, bool flipX, bool flipY, float shade);

    // Whether the parent is a batch node.
    bool isDrawnInBatch() const;

    void markForRedraw() { quadDirty_ = true; }

    void draw(Renderer* renderer, const Mat4& transform, uint32_t flags) override;

protected:
    void updateColor() override;

    // Holds the frame and shows it to the material.
    void holdFrame(SpriteFrame* frame);

    // Switches to the program states of the material's passes, or back, and lets the material's time go on.
    void stepMaterial(bool takeBlendFunc = true);

private:
    void takeDefaultBlendFunc();
    void updateQuad();

    RefPtr<SpriteFrame> frame_;
    bool flippedX_ = false, flippedY_ = false;
    bool opacityModifiesColor_ = true;
    bool quadDirty_ = true;
    BlendFunc blend_ = BlendFunc::premultiplied;

    RefPtr<SpriteMaterial> material_;
    bool materialEnabled_ = false;
    RefPtr<GLProgramState> ownProgramState_;  // remembered while a material's is in its place

    Quad quad_;
    TrianglesCommand command_;
};

}  // namespace engine
