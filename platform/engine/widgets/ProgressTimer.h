#pragma once
// Uncovers a part of a sprite, as a bar or around the clock.

#include <cstdint>
#include <vector>

#include "engine/drawing/TrianglesCommand.h"
#include "engine/drawing/Vertex.h"
#include "engine/scene/Node.h"

namespace engine {

class Sprite;
class SpriteFrame;

// The sprite lives on in the timer after it has left its own parent; it may be empty or missing. Nothing is
// drawn before the first change of the percentage.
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
    void setPercentage(float percentage);  // clamped to 0 ... 100
    float getPercentage() const { return percentage_; }

    // A bar: which part of the picture shows first, and the share of each axis that the percentage changes.
    // Radial: the point around which the picture is uncovered, clockwise from the top.
    void setMidpoint(Vec2 midpoint);
    void setBarChangeRate(Vec2 rate);
    Vec2 getBarChangeRate() const { return barChangeRate_; }

    // The sprite's.
    virtual void setSpriteFrame(SpriteFrame* frame);

    // After the sprite's picture has changed: the stock program state and, once something is drawn, new
    // vertices.
    void resetBySpriteFrame();

    void setCascadeOpacityEnabled(bool cascade) override;
    void updateDisplayedOpacity(uint8_t parentShown) override;
    void draw(Renderer* renderer, const Mat4& transform, uint32_t flags) override;

protected:
    void updateColor() override;

private:
    void updateVertices();
    void addBar();
    void addClock();
    void addPolygon(std::vector<Vec2> corners);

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
