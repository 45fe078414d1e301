/*
 * Keeps the points of a touch in drawInfos, each with its distance from the point before, and
 * draws or logs them when that is switched on. Points of a drag also store the place and cell of
 * the shape, and judgeMissSlideForVexa later walks back over them to find a sudden jump in speed.
 * Distances per point stand in for speed. A new touch needs clear first, or its first point would
 * be measured from the last point of the old touch.
 */
#include "ui/compo/CompoDraw.h"

#include <algorithm>
#include <cfloat>
#include <climits>
#include <cmath>

#include "engine/scene/Director.h"
#include "engine/services/Log.h"

using namespace engine;

static const std::string drawNodeName = "CompoDraw::_drawNode";

static constexpr ColorF black{0, 0, 0, 1}, grey{0.5f, 0.5f, 0.5f, 1};

// The colour and the log text for each `CompoDraw::DrawType`. Cancelled touches are not logged.
static constexpr struct {
    ColorF color;
    const char* log;
} drawTypes[] = {
    {{0, 1, 0, 1}, "CompoDraw Begin : %f,%f"},
    {{0, 0, 1, 1}, "CompoDraw Move : %f,%f"},
    {{1, 0, 0, 1}, "CompoDraw End : %f,%f"},
    {{1, 1, 0, 1}, nullptr},
};

bool CompoDraw::init(Node* node) {
    Compo::init(node);
    if (!getOwner()) return true;
    drawNode = DrawNode::create(2);
    drawNode->setTag(0);
    // The highest z keeps the drawing above the owner's other children, and the name lets onRemove
    // find the node again.
    node->addChild(drawNode, INT_MAX, drawNodeName);
    return true;
}

void CompoDraw::onRemove() {
    // Gives up the component's own reference; removeChild then takes the node from the owner.
    drawNode.reset();
    getOwner()->removeChild(drawNodeName);
}

// ---- Recording

void CompoDraw::clear() {
    drawNode->clear();
    drawInfos.clear();
}

void CompoDraw::addPoint(Vec2 point, DrawType type) {
    // The value of the enum is the index into drawTypes, so the entries there must keep the order
    // of DrawType.
    const auto& look = drawTypes[static_cast<int>(type)];
    if (logEnable && look.log) log(look.log, point.x, point.y);

    DrawInfo info;
    info.point = point;
    info.color = look.color;
    info.time = Director::getInstance()->getTotalTime();
    if (!drawInfos.empty()) {
        const DrawInfo& previous = drawInfos.back();
        info.deltaPixel = previous.point.distance(point);
        // Positive when the finger speeds up: a step of 10 after a step of 4 gives 6. The first
        // point has a distance of 0, so at the second point this equals the whole distance.
        info.deltaAccelerate = info.deltaPixel - previous.deltaPixel;
        // Counts the new point too. The line to the second point is grey and the line to the third
        // black, so that neighbouring steps can be told apart.
        const bool isOdd = (drawInfos.size() + 1) % 2;
        if (drawEnable) drawNode->drawLine(previous.point, point, isOdd ? black : grey);
        if (logEnable) {
            log("CompoDraw deltaPixel : %f", info.deltaPixel);
            log("CompoDraw deltaAccelerateSign : %f", info.deltaAccelerate);
            log("CompoDraw deltaAccelerateAbs : %f", std::abs(info.deltaAccelerate));
        }
    }
    if (drawEnable) drawNode->drawDot(point, 3, info.color);
    drawInfos.push_back(std::move(info));
}

void CompoDraw::addDragPoint(Vec2 point, Vec2 curPt, Vec2 tpos) {
    const double now = Director::getInstance()->getTotalTime();
    // An equal time marks a point of the present frame, which the new one replaces. The first
    // point of the touch stays even then. The old point must go before the new one is added, so
    // that the distance is measured from the earlier frame: with x at 0, 5 and 9, the last two in
    // one frame, the step becomes 9 and not 4.
    if (drawInfos.size() > 1 && drawInfos.back().time == now) drawInfos.pop_back();
    addMovePoint(point);
    setEndDrawInfoForVexa(curPt, tpos);
}

void CompoDraw::setEndDrawInfoForVexa(Vec2 curPt, Vec2 tpos) {
    if (drawInfos.size() < 2) return;
    DrawInfo& newest = drawInfos.back();
    newest.curPt = curPt;
    newest.tpos = tpos;
    // Measured in cells: going from cell 2,3 to cell 3,3 gives 1, the least that
    // judgeMissSlideForVexa counts as a move.
    newest.deltaTpos = drawInfos[drawInfos.size() - 2].tpos.distance(tpos);
}

void CompoDraw::appendUserInfo(const std::string& key, const json11::Json& value) {
    if (logEnable) {
        if (value.is_number()) log("CompoDraw %s %f", key.c_str(), value.number_value());
        if (value.is_bool()) log("CompoDraw %s %d", key.c_str(), value.bool_value());
        if (value.is_string()) log("CompoDraw %s %s", key.c_str(), value.string_value().c_str());
    }
    // Without points the value is not stored, though it may have been logged. A second value for
    // the same key replaces the first.
    if (!drawInfos.empty()) drawInfos.back().userInfo[key] = value;
}

// ---- Judging whether the finger slipped

void CompoDraw::judgeMissSlideForVexa(const std::function<void(Vec2)>& callback) const {
    constexpr int looked = 7, range = 3;
    constexpr float flick = 10;
    constexpr double longest = 0.08;  // the most seconds from the start of a slip until the finger is lifted
    const double now = Director::getInstance()->getTotalTime();
    // The time of the point after the visited one; at first the present time. The loop runs from the newest
    // point back.
    double next = now;
    bool hasMovedTile = false;
    int flickIndex = -1;
    float maxIntensity = 0;
    findFromEndToBegin([&](int index, int count, const DrawInfo& info) {
        // Looks at the newest 7 points at most, and stops once the point after the visited one is
        // more than 0.08 s old. The newest point is visited however old it is, but nothing follows
        // it, so its intensity is 0 or 1 and it cannot be the start of a slip.
        if (count - index > looked || now - next > longest) return false;
        next = info.time;
        hasMovedTile = hasMovedTile || info.deltaTpos >= 1;
        const float intensity = getIntensityByIndex(index, range);
        // The first three points are left out because they lack a full range of steps before them.
        if (index >= range && intensity > maxIntensity) {
            maxIntensity = intensity;
            if (intensity > flick) flickIndex = index;
        }
        if (logEnable) {
            log("CompoDraw average : %f", intensity);
            log("CompoDraw deltaTpos : %f", info.deltaTpos);
            log("CompoDraw maxIntensity : %f", maxIntensity);
        }
        // The move to another cell and the jump in speed may turn up in either order. The search
        // ends as soon as both are known, so a stronger jump further back is not considered.
        if (!hasMovedTile || flickIndex < 0) return true;
        callback(getDrawInfoByIndex(flickIndex).curPt);
        return false;
    });
}

float CompoDraw::getIntensityByIndex(int index, int range) const {
    const int last = static_cast<int>(drawInfos.size()) - 1;
    // Returns the length of the finger's way from one point to another, rounded down at every step.
    const auto wayBetween = [this](int from, int to) {
        int way = 0;
        // The cut at every step drops small movements: three steps of 0.6 add up to 0.
        for (int i = from + 1; i <= to; ++i) way = static_cast<int>(way + drawInfos[i].deltaPixel);
        return static_cast<float>(way);
    };
    const float before = wayBetween(std::max(index - range, 0), index);
    // Near the newest point fewer than range steps follow, so a short way after the point is
    // compared with a longer one before it.
    const float after = wayBetween(index, std::min(index + range, last));
    // Avoids a division by zero. A finger that stood still and then moved gets the largest value,
    // and one that stood still on both sides gets 1. Otherwise steps of 2, 1 and 1 before and 20,
    // 15 and 13 after give 48 / 4 = 12, which is above the flick limit of 10.
    if (before == 0) return after == 0 ? 1 : FLT_MAX;
    return after / before;
}

void CompoDraw::findFromEndToBegin(const std::function<bool(int, int, const DrawInfo&)>& visitor) const {
    const int count = static_cast<int>(drawInfos.size());
    for (int i = count - 1; i >= 0 && visitor(i, count, drawInfos[i]); --i) {
    }
}

float CompoDraw::getDeltaPixel() const {
    return drawInfos.empty() ? 0 : drawInfos.back().deltaPixel;
}

// ---- Drawing

void CompoDraw::setDrawZOrder(int z) {
    drawNode->setLocalZOrder(z);
}

void CompoDraw::addRect(const Node* node) {
    addRect(node->getBoundingBox());
}

void CompoDraw::addRect(const Rect& rect) {
    if (drawEnable) drawNode->drawRect(rect.origin, {rect.getMaxX(), rect.getMaxY()}, ColorF::red);
}

// Draws the outline, both diagonals and a dot at the origin. The draw node is a child of the
// owner, so the owner's own coordinates apply.
void CompoDraw::addOwnerRect(ColorF color) {
    if (!drawEnable) return;
    const Size size = getOwner()->getContentSize();
    const Vec2 corner(size.width, size.height);
    drawNode->drawRect({}, corner, color);
    drawNode->drawLine({}, corner, color);
    drawNode->drawLine({0, corner.y}, {corner.x, 0}, color);
    drawNode->drawDot({}, 5, color);
}

void CompoDraw::addTouchListAABB() {
    if (drawInfos.empty()) return;
    // Both corners start at the first point; starting at 0,0 would stretch the box to the origin.
    Vec2 low = drawInfos.front().point, high = low;
    for (const DrawInfo& info : drawInfos) {
        low = {std::min(low.x, info.point.x), std::min(low.y, info.point.y)};
        high = {std::max(high.x, info.point.x), std::max(high.y, info.point.y)};
    }
    low = {std::trunc(low.x), std::trunc(low.y)};
    high = {std::trunc(high.x), std::trunc(high.y)};
    addRect(Rect(low, Size(high - low - Vec2(1, 1))));
}
