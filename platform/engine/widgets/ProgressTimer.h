#pragma once

#include <cstdint>
#include <vector>

#include "engine/drawing/TrianglesCommand.h"
#include "engine/drawing/Vertex.h"
#include "engine/scene/Node.h"

namespace engine {

class Sprite;
class SpriteFrame;

// Shows a part of a sprite, as a bar or like the face of a clock. The timer keeps the sprite alive. The
// sprite may be null or without a picture. Nothing is drawn before the first change of the percentage.
class ProgressTimer : public Node {
public:
    enum class Type { Radial = 0, Bar = 1 };

    static ProgressTimer* create(Sprite* sprite) { return createObject<ProgressTimer>(sprite); }
    ProgressTimer();
    ~ProgressTimer() override;
    using Node::init;
    bool init(Sprite* sprite);

    void setSprite(Sprite* sprite);
    Sprite* getSprite() const { return sprite_; }

    void setType(Type type);
    Type getType() const { return type_; }
    void setPercentage(float percentage);  // sets how much of the picture is shown, clamped to 0 ... 100
    float getPercentage() const { return percentage_; }

    // Sets the point from which a bar grows, or around which the hand of a clock turns, clockwise from the
    // top. (0, 0) is the bottom left of the picture, (1, 1) its top right.
    void setMidpoint(Vec2 midpoint);
    // Sets how much the percentage changes a bar's width and height. With (1, 0) the bar always has its full
    // height and grows only in width.
    void setBarChangeRate(Vec2 rate);
    Vec2 getBarChangeRate() const { return barChangeRate_; }

    // Changes the picture of the sprite that the timer shows.
    virtual void setSpriteFrame(SpriteFrame* frame);

    // Call this when the sprite's picture has changed. The timer then shows the new picture, takes over its
    // size and uses the standard shader again.
    void resetBySpriteFrame();

    void setCascadeOpacityEnabled(bool cascade) override;
    void updateDisplayedOpacity(uint8_t parentShown) override;
    void draw(Renderer* renderer, const Mat4& transform, uint32_t flags) override;

private:
    void updateVertices();
    void addBar();
    void addClock();
    void addPolygon(std::vector<Vec2> corners);
    void colorVertices();

    RefPtr<Sprite> sprite_;
    Type type_ = Type::Radial;
    float percentage_ = 0;
    Vec2 midpoint_{0.5f, 0.5f};
    Vec2 barChangeRate_{1, 1};

    bool hasVertices_ = false;
    std::vector<Vertex> vertices_;
    std::vector<uint16_t> indices_;
    TrianglesCommand command_;
};

}  // namespace engine
