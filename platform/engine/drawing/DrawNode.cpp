#include "engine/drawing/DrawNode.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <numeric>

#include "engine/drawing/Renderer.h"
#include "engine/drawing/Texture.h"

namespace engine {

namespace {

// The most vertices that one command can draw. 16-bit indices reach no more, and triangles need a multiple of
// 3.
constexpr int verticesInCommand = 65535;

uint16_t* countingIndices() {
    static std::vector<uint16_t> indices = [] {
        std::vector<uint16_t> numbers(verticesInCommand);
        std::iota(numbers.begin(), numbers.end(), uint16_t(0));
        return numbers;
    }();
    return indices.data();
}

Color4 toBytes(ColorF color) {
    const auto byte = [](float part) {
        return static_cast<uint8_t>(std::lround(std::clamp(part, 0.0f, 1.0f) * 255));
    };
    return {byte(color.r), byte(color.g), byte(color.b), byte(color.a)};
}

// Returns the direction as a vector of the length 1, or (0, 0) when both points are equal.
Vec2 direction(Vec2 from, Vec2 to) {
    const Vec2 way = to - from;
    const float length = way.length();
    return length > 0 ? way * (1 / length) : Vec2();
}

Vec2 leftOf(Vec2 direction) {
    return {-direction.y, direction.x};
}

// Returns how many straight pieces make up a half circle. Up to a radius of 800 points, no piece is more than
// a quarter of a point away from the true curve.
int arcSteps(float radius) {
    const float step = std::acos(1 - std::min(1.0f, 0.25f / std::max(radius, 0.25f)));
    return std::clamp(static_cast<int>(std::ceil(std::numbers::pi_v<float> / (2 * step))), 4, 64);
}

// Adds the points of a half circle, counter-clockwise, both ends included. `start` is its first point,
// relative to the centre.
void addHalfCircle(std::vector<Vec2>& points, Vec2 center, Vec2 start, int steps) {
    for (int i = 0; i <= steps; ++i) {
        const float turn = std::numbers::pi_v<float> * static_cast<float>(i) / static_cast<float>(steps);
        points.push_back((center + start).rotated(center, turn));
    }
}

}  // namespace

bool DrawNode::init(float lineWidth) {
    lineWidth_ = lineWidth;
    return true;
}

// ---- Shapes

void DrawNode::drawLine(Vec2 from, Vec2 to, ColorF color) {
    const Vec2 side = leftOf(direction(from, to)) * (lineWidth_ / 2);
    drawSolidPolygon({from + side, from - side, to - side, to + side}, color);
}

void DrawNode::drawRect(Vec2 corner, Vec2 opposite, ColorF color) {
    drawOutline({corner, {opposite.x, corner.y}, opposite, {corner.x, opposite.y}}, color);
}

void DrawNode::drawOutline(const std::vector<Vec2>& points, ColorF color) {
    addBorder(points, lineWidth_, toBytes(color));
}

void DrawNode::drawSegment(Vec2 from, Vec2 to, float radius, ColorF color) {
    const Vec2 way = direction(from, to);
    const Vec2 side = leftOf(way == Vec2() ? Vec2(1, 0) : way) * radius;
    std::vector<Vec2> points;
    addHalfCircle(points, from, side, arcSteps(radius));
    addHalfCircle(points, to, -side, arcSteps(radius));
    drawSolidPolygon(points, color);
}

void DrawNode::drawDot(Vec2 center, float radius, ColorF color) {
    drawSegment(center, center, radius, color);
}

void DrawNode::drawSolidRect(Vec2 corner, Vec2 opposite, ColorF color) {
    drawSolidPolygon({corner, {opposite.x, corner.y}, opposite, {corner.x, opposite.y}}, color);
}

void DrawNode::drawTriangle(Vec2 a, Vec2 b, Vec2 c, ColorF color) {
    addTriangle(a, b, c, toBytes(color));
}

void DrawNode::drawSolidPolygon(const std::vector<Vec2>& points, ColorF color) {
    for (size_t i = 2; i < points.size(); ++i)
        addTriangle(points[0], points[i - 1], points[i], toBytes(color));
}

void DrawNode::drawPolygon(const std::vector<Vec2>& points, ColorF fill, float borderWidth, ColorF border) {
    drawSolidPolygon(points, fill);
    if (borderWidth > 0) addBorder(points, borderWidth, toBytes(border));
}

void DrawNode::clear() {
    vertices_.clear();
    colors_.clear();
}

// ---- Triangles

void DrawNode::addTriangle(Vec2 a, Vec2 b, Vec2 c, Color4 color) {
    for (const Vec2 point : {a, b, c}) {
        Vertex& vertex = vertices_.emplace_back();
        vertex.position = {point.x, point.y, 0};
        vertex.texCoord = {0.5f, 0.5f};
    }
    colors_.push_back(color);
    colorDirty_ = true;
}

// Adds a closed line along the points. Neighbouring edges meet on the line that halves the angle between
// them, so that nothing is painted twice. At a sharp corner this would make a long tip, which is cut off.
void DrawNode::addBorder(const std::vector<Vec2>& points, float width, Color4 color) {
    std::vector<Vec2> corners;
    for (const Vec2 point : points) {
        if (corners.empty() || !(point == corners.back())) corners.push_back(point);
    }
    while (corners.size() > 1 && corners.front() == corners.back()) corners.pop_back();
    const size_t count = corners.size();
    if (count < 2) return;

    constexpr float longest = 4;
    const float half = width / 2;
    std::vector<Vec2> ways;  // the direction of the edge that begins at each corner

    // How far the border of each edge is slanted at its start, in points: the left side begins this far past
    // the corner, the right side this far before the corner.
    std::vector<float> slants;
    for (size_t i = 0; i < count; ++i) ways.push_back(direction(corners[i], corners[(i + 1) % count]));
    for (size_t i = 0; i < count; ++i) {
        const Vec2 in = ways[(i + count - 1) % count], out = ways[i];
        const float turn = leftOf(in).dot(out) / std::max(1 + in.dot(out), 1e-6f);
        slants.push_back(std::clamp(turn, -longest, longest) * half);
        if (std::abs(turn) <= longest) continue;
        const float outer = turn > 0 ? -half : half;
        const float tip = std::abs(slants[i]);
        addTriangle(corners[i], corners[i] + leftOf(in) * outer + in * tip,
                    corners[i] + leftOf(out) * outer - out * tip, color);
    }
    for (size_t i = 0; i < count; ++i) {
        const size_t next = (i + 1) % count;
        const Vec2 begin = leftOf(ways[i]) * half + ways[i] * slants[i];
        const Vec2 end = leftOf(ways[i]) * half - ways[i] * slants[next];
        const Vec2 a = corners[i] + begin, b = corners[i] - begin;
        const Vec2 c = corners[next] - end, d = corners[next] + end;
        addTriangle(a, b, c, color);
        addTriangle(a, c, d, color);
    }
}

// ---- Drawing

void DrawNode::tint() {
    colorDirty_ = false;
    const Color3 own = getDisplayedColor();
    const int opacity = getDisplayedOpacity();
    for (size_t i = 0; i < vertices_.size(); ++i) {
        const Color4 color = colors_[i / 3];
        vertices_[i].color = {
            static_cast<uint8_t>(color.r * own.r / 255), static_cast<uint8_t>(color.g * own.g / 255),
            static_cast<uint8_t>(color.b * own.b / 255), static_cast<uint8_t>(color.a * opacity / 255)};
    }
}

void DrawNode::draw(Renderer* renderer, const Mat4& transform, uint32_t flags) {
    if (vertices_.empty()) return;
    if (colorDirty_) tint();
    const int total = static_cast<int>(vertices_.size());
    commands_.resize(static_cast<size_t>((total + verticesInCommand - 1) / verticesInCommand));
    Vertex* next = vertices_.data();
    for (TrianglesCommand& command : commands_) {
        const int left = total - static_cast<int>(next - vertices_.data());
        const int count = std::min(left, verticesInCommand);
        command.init(getGlobalZOrder(), Texture::getWhite(), getProgramState(), blend_,
                     {next, countingIndices(), count, count}, transform, flags);
        renderer->addCommand(&command);
        next += count;
    }
}

}  // namespace engine
