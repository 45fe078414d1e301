#pragma once

#include <array>
#include <string>

#include "engine/drawing/GLProgramState.h"
#include "engine/drawing/SpriteFrame.h"
#include "engine/drawing/SpriteMaterial.h"
#include "engine/drawing/TextureProtocol.h"
#include "engine/drawing/TrianglesCommand.h"
#include "engine/scene/Node.h"

namespace engine {

// Shows a picture. The content size is that of the untrimmed picture. Setting a null picture changes nothing,
// and neither does a missing picture for which TextureCache has no substitute.
class Sprite : public Node, public TextureProtocol {
public:
    static Sprite* create() { return createObject<Sprite>(); }  // makes a sprite without a picture
    static Sprite* create(const std::string& file) { return createObject<Sprite>(file); }
    static Sprite* create(Texture* texture) { return createObject<Sprite>(texture); }
    static Sprite* create(SpriteFrame* frame) { return createObject<Sprite>(frame); }
    static Sprite* createWithFrameName(const std::string& name);

    Sprite();

    // The `init` functions may be called again at any time; position, parent and z-order stay. Those that
    // take a picture return false when it is missing and TextureCache has no substitute.
    bool init() override;
    bool init(const std::string& file);
    bool init(Texture* texture);
    bool init(SpriteFrame* frame);

    virtual void setSpriteFrame(SpriteFrame* frame);
    virtual void setSpriteFrame(const std::string& name);  // shows the frame or picture file of this name
    SpriteFrame* getSpriteFrame() const { return frame_; }
    void setTexture(Texture* texture) override;
    void setTexture(const std::string& file);
    Texture* getTexture() const override { return frame_ ? frame_->getTexture() : nullptr; }

    // Mirrors the picture, but not the node and its children.
    void setFlippedX(bool flipped);
    void setFlippedY(bool flipped);
    bool isFlippedX() const { return flippedX_; }
    bool isFlippedY() const { return flippedY_; }

    void setBlendFunc(BlendFunc blend) override { blend_ = blend; }
    BlendFunc getBlendFunc() const override { return blend_; }
    void setOpacityModifyRGB(bool modify) override;
    bool isOpacityModifyRGB() const override { return opacityModifiesColor_; }

    // Returns the program state that was set, or `GLProgramState::getStock()` when there is none.
    GLProgramState* getProgramState() const override;
    void resetProgramState() { setProgramState(nullptr); }

    void setCustomMaterial(SpriteMaterial* material);
    // Reads the sprite's material from a file. When the file is missing, the sprite loses its material. When
    // the file holds no material, nothing changes.
    void setCustomMaterial(const std::string& name);
    SpriteMaterial* getCustomMaterial() const { return material_; }
    void setMaterialEnable(bool enabled) { materialEnabled_ = enabled; }
    bool getMaterialEnable() const { return materialEnabled_; }

    // Sets the shader attribute `a_extra` of each corner to (u, v, shade, 0). u and v go from `low` at the
    // top left corner to `high` at the bottom right one. `flipX` and `flipY` reverse the direction of u and
    // v.
    void updateExpandVecWithRect(Vec2 low, Vec2 high, bool flipX, bool flipY, float shade);

    // Returns whether the parent is a SpriteBatchNode.
    bool isDrawnInBatch() const;

    void draw(Renderer* renderer, const Mat4& transform, uint32_t flags) override;

protected:
    void updateColor() override;

    // Stores the frame and hands it to the material.
    void holdFrame(SpriteFrame* frame);

    // Gives the sprite the program state of its material, or its own state when the material is missing or
    // disabled. Also moves the material's time on. With `takeBlendFunc` the sprite takes the material's blend
    // function, too, if the material wants that.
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
    RefPtr<GLProgramState> ownProgramState_;  // its own state; kept while it uses that of the material

    Quad quad_;
    TrianglesCommand command_;
};

}  // namespace engine
