#pragma once
// Records the way of a finger, and tells when it slipped at the end of a drag.

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "_Lib/Compo.h"
#include "engine/base/Color.h"
#include "engine/base/Geometry.h"
#include "engine/drawing/DrawNode.h"
#include "json11/json11.hpp"

// A screen clears it at every touch, adds the points of the touch, and asks for the judgement at its end.
class CompoDraw : public Compo<CompoDraw> {
public:
    static inline const std::string Name = "CompoDraw_";

    enum class DrawType { Begin, Move, End, Cancel };

    struct DrawInfo {
        engine::Vec2 point;
        engine::ColorF color;
        float deltaPixel = 0;       // way from the point before
        float deltaAccelerate = 0;  // by how much that is more than the way before
        std::map<std::string, json11::Json> userInfo;
        engine::Vec2 curPt, tpos;  // what the board said: place and cell of the dragged shape
        float deltaTpos = -1;      // cells from the point before; -1: not told
        double time = 0;           // the director's, when it was added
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

    // For the newest point. The first point of a way has neither.
    void setEndDrawInfoForVexa(engine::Vec2 curPt, engine::Vec2 tpos);
    void appendUserInfo(const std::string& key, const json11::Json& value);

    // ---- Judging.

    // When the finger flicked away within the last points while the shape still changed cells, calls back
    // with the shape's place before that. A finger that takes longer, or rests before it leaves, means it:
    // the player has seen where the shape will land.
    void judgeMissSlideForVexa(const std::function<void(engine::Vec2 curPt)>& callback) const;

    // The way of so many points after one, over that of as many up to it.
    float getIntensityByIndex(int index, int range) const;

    // From the newest point to the oldest, until the visitor answers false.
    void findFromEndToBegin(
        const std::function<bool(int index, int count, const DrawInfo& info)>& visitor) const;

    float getDeltaPixel() const;  // of the newest point, 0 without one
    const DrawInfo& getDrawInfoByIndex(int index) const { return drawInfos.at(static_cast<size_t>(index)); }
    const DrawInfo& getDrawInfoByEnd() const { return drawInfos.back(); }

    // ---- Drawing, for debugging. Off until it is enabled.
    void setDrawEnable(bool enabled) { drawEnable = enabled; }
    void setDrawZOrder(int z);
    void addRect(const engine::Node* node);
    void addRect(const engine::Rect& rect);
    void addOwnerRect(engine::ColorF color);
    void addTouchListAABB();  // around all points

    bool logEnable = false;

private:
    std::vector<DrawInfo> drawInfos;
    engine::RefPtr<engine::DrawNode> drawNode;  // a child of the owner
    bool drawEnable = false;
};
