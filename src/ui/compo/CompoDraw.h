#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "_Lib/Compo.h"
#include "engine/base/Color.h"
#include "engine/base/Geometry.h"
#include "engine/drawing/DrawNode.h"
#include "json11/json11.hpp"

// Records the way of a finger, and tells when it slipped at the end of a drag. A screen calls `clear` when a
// touch begins, adds the touch's points, and lets `judgeMissSlideForVexa` judge them at the end.
class CompoDraw : public Compo<CompoDraw> {
public:
    static inline const std::string Name = "CompoDraw_";

    enum class DrawType { Begin, Move, End, Cancel };

    struct DrawInfo {
        engine::Vec2 point;
        engine::ColorF color;
        float deltaPixel = 0;       // distance from the previous point
        float deltaAccelerate = 0;  // change of deltaPixel since the previous point
        std::map<std::string, json11::Json> userInfo;
        engine::Vec2 curPt, tpos;  // place of the dragged shape, and its cell on the board
        float deltaTpos = -1;      // cells that the shape has moved since the previous point; -1: unknown
        double time = 0;           // when the point was added, as the director's total time in seconds
    };

    bool init(engine::Node* node) override;
    void onRemove() override;

    // ---- Recording.

    void clear();
    void addBeginPoint(engine::Vec2 point) { addPoint(point, DrawType::Begin); }
    void addMovePoint(engine::Vec2 point) { addPoint(point, DrawType::Move); }
    void addEndPoint(engine::Vec2 point) { addPoint(point, DrawType::End); }
    void addCancelPoint(engine::Vec2 point) { addPoint(point, DrawType::Cancel); }
    void addPoint(engine::Vec2 point, DrawType type);
    // Adds a point of a finger that drags a shape, with the place and the cell of the shape. Of the points
    // within one frame only the last one stays. Otherwise it would depend on how often the screen reports
    // touches whether `judgeMissSlideForVexa`, which counts points, finds a slip.
    void addDragPoint(engine::Vec2 point, engine::Vec2 curPt, engine::Vec2 tpos);

    // Adds the place and the cell of the dragged shape to the newest point of the touch. Does nothing while
    // the touch has only one point.
    void setEndDrawInfoForVexa(engine::Vec2 curPt, engine::Vec2 tpos);
    // Stores a value with the newest point.
    void appendUserInfo(const std::string& key, const json11::Json& value);

    // ---- Judging.

    // Calls `callback` if the finger slipped: if it suddenly became much faster just before it was lifted,
    // and the shape still moved to another cell. `curPt` is the place of the shape before the slip. If the
    // finger rested before it was lifted, it did not slip: the player has seen where the shape will land.
    void judgeMissSlideForVexa(const std::function<void(engine::Vec2 curPt)>& callback) const;

    // Returns how much faster the finger was after a point than before it: the length of its way over the
    // next `range` points, divided by the length of its way over the previous `range` points.
    float getIntensityByIndex(int index, int range) const;

    // Visits the points from the newest to the oldest, until the visitor returns false.
    void findFromEndToBegin(
        const std::function<bool(int index, int count, const DrawInfo& info)>& visitor) const;

    float getDeltaPixel() const;  // distance between the newest point and the one before; 0 without points
    const DrawInfo& getDrawInfoByIndex(int index) const { return drawInfos.at(static_cast<size_t>(index)); }
    const DrawInfo& getDrawInfoByEnd() const { return drawInfos.back(); }

    // ---- Drawing, for debugging. It is off until `setDrawEnable` switches it on.

    void setDrawEnable(bool enabled) { drawEnable = enabled; }
    void setDrawZOrder(int z);
    void addRect(const engine::Node* node);
    void addRect(const engine::Rect& rect);
    void addOwnerRect(engine::ColorF color);
    void addTouchListAABB();  // draws a box around all points

    bool logEnable = false;

private:
    std::vector<DrawInfo> drawInfos;
    engine::RefPtr<engine::DrawNode> drawNode;  // a child of the owner
    bool drawEnable = false;
};
