/*
 * Draws a node into an off-screen picture, shows it in a sprite through a blurring shader, and at
 * the end draws that sprite into a second picture, so that the shader is no longer needed. `blur`
 * takes the first picture itself. It then finishes a short blur on the spot, or hands a `Run` to
 * the sprite's scheduler, whose last step does the finishing. The shader's state is shared, so
 * `showBlurred` has to set its values ahead of each `finish`.
 */
#include "_Lib/pictures/NodeBlur.h"

#include "engine/drawing/GLProgramCache.h"
#include "engine/drawing/RenderTexture.h"
#include "engine/drawing/Renderer.h"
#include "engine/scene/Director.h"

using namespace engine;

namespace {

constexpr float stepSeconds = 0.016666668f;

// The shader that blurs. Each pixel becomes the mean of a square around it, in which pixels count less
// towards the edges.
const char* const blurText = R"(
varying lowp vec4 v_color;
varying BEST_PRECISION vec2 v_texCoord;
uniform vec2 resolution;
uniform float blurRadius;
uniform float sampleNum;

vec4 blurred(BEST_PRECISION vec2 place) {
    if (blurRadius <= 0.0 || sampleNum <= 1.0) return texture2D(u_texture, place);
    vec4 sum = vec4(0.0);
    float weights = 0.0;
    float distance = blurRadius / sampleNum;
    for (float x = -blurRadius; x < blurRadius; x += distance) {
        for (float y = -blurRadius; y < blurRadius; y += distance) {
            float weight = (blurRadius - abs(x)) * (blurRadius - abs(y));
            sum += texture2D(u_texture, place + vec2(x, y) / resolution) * weight;
            weights += weight;
        }
    }
    return sum / weights;
}

void main() {
    gl_FragColor = blurred(v_texCoord) * v_color;
}
)";

// What a blur takes pictures of: `node`, without the nodes in `hidden`.
struct Subject {
    RefPtr<Node> node;
    RefVector<Node*> hidden;

    // Takes a picture of the node at `percentage` of its size, and lets the sprite show it at full size.
    void capture(float percentage, Sprite* sprite) const;
};

// A blur that goes on for several steps.
struct Run {
    Subject subject;
    bool captureOnce;
    NodeBlur::Course<float> radius;
    NodeBlur::Course<int> samples, percentage;
    // At least 1, since `blur` makes a run just for times longer than one step; `valueOf` divides
    // by it.
    int steps;
    int taken = 0;

    // Returns the present value of `course`. At the last step, this is exactly `course.end`.
    float valueOf(auto course) const {
        // From 10 to 20 in 5 steps, step 2 gives 10 + 10 * 2 / 5 = 14.
        const auto way = static_cast<float>(course.end - course.start);
        return static_cast<float>(course.start) + way * static_cast<float>(taken) / static_cast<float>(steps);
    }
    void step(Sprite* sprite);
};

// Scales the node down for the picture and the sprite up by the inverse: at 50 percent, a node of
// 200 x 100 gives a picture of 100 x 50, shown at scale 2. `percentage` must not be 0, because the
// sprite's scale divides by it.
void Subject::capture(float percentage, Sprite* sprite) const {
    // Multiplied as a double, so that 50 percent is exactly 0.5.
    const auto scale = static_cast<float>(percentage * 0.01);
    RefVector<Node*> shown;
    const auto hide = [&](Node* other) {
        // Nodes that were invisible before stay out of `shown`, or the last loop would make them
        // visible.
        if (!other->isVisible()) return;
        other->setVisible(false);
        shown.pushBack(other);
    };
    for (Node* other : hidden) hide(other);
    // The sprite may be a child of the node, and would then appear in its own picture.
    hide(sprite);

    const Vec2 position = node->getPosition(), ownScale(node->getScaleX(), node->getScaleY());
    node->setScale(scale);
    // The transform already contains the new scale, so it tells where in the parent the node's
    // lower left corner now lies. Moving back by that much puts the corner at the origin, where
    // the picture starts.
    node->setPosition(position - node->getNodeToParentTransform().transformPoint(Vec2()));
    NodeBlur::takePicture(node, node->getContentSize() * scale, PixelFormat::RGBA8888, sprite);
    sprite->setScale(1 / scale);
    node->setScale(ownScale.x, ownScale.y);
    node->setPosition(position);
    for (Node* other : shown) other->setVisible(true);
}

// Cuts both values to whole numbers, so a radius of 2.7 blurs like 2.
void showBlurred(Sprite* sprite, float radius, float samples) {
    const Size pixels = sprite->getTexture()->getContentSize();
    sprite->setProgramState(
        NodeBlur::createBlurProgramState(pixels, static_cast<int>(radius), static_cast<int>(samples)));
}

// Replaces the sprite's picture by a blurred one, so that drawing the sprite need not blur any more.
void finish(Sprite* sprite, float factor) {
    const Size size = sprite->getContentSize() * factor;
    sprite->setPosition(size.width / 2, size.height / 2);
    NodeBlur::takePicture(sprite, size, PixelFormat::RGBA8888, sprite);
    sprite->setScale(1);
    // The new picture is already blurred; with the shader left on, it would be blurred again when
    // drawn.
    NodeBlur::resetProgrameState(sprite);
}

void Run::step(Sprite* sprite) {
    ++taken;
    if (!captureOnce) subject.capture(valueOf(percentage), sprite);
    showBlurred(sprite, valueOf(radius), valueOf(samples));
    if (taken < steps) return;
    const Vec2 place = sprite->getPosition();  // kept, because `finish` moves the sprite
    finish(sprite, 100 / valueOf(percentage));
    sprite->setPosition(place);
}

}  // namespace

Sprite* NodeBlur::blur(Node* node, Course<float> radius, Course<int> samples, Course<int> percentage,
                       float seconds, bool captureOnce, const RefVector<Node*>& hidden) {
    Sprite* sprite = Sprite::create();
    const Subject subject{node, hidden};
    subject.capture(static_cast<float>(percentage.start), sprite);
    if (seconds <= stepSeconds) {
        showBlurred(sprite, radius.end, static_cast<float>(samples.end));
        finish(sprite, 100 / static_cast<float>(percentage.end));
        return sprite;
    }

    showBlurred(sprite, radius.start, static_cast<float>(samples.start));
    const int steps = static_cast<int>(seconds / stepSeconds);
    Run run{subject, captureOnce, radius, samples, percentage, steps};
    // The function owns the run and its count of steps. `steps - 1` is the number of repeats after
    // the first call, so the last call is the one in which `Run::step` finishes.
    sprite->schedule([run = std::move(run), sprite](float) mutable { run.step(sprite); }, stepSeconds,
                     static_cast<unsigned>(steps - 1), stepSeconds, "__Blur__");
    return sprite;
}

Sprite* NodeBlur::blurSimple(Node* node, float radius, float samples, float percentage,
                             const RefVector<Node*>& hidden) {
    const int sampleCount = static_cast<int>(samples), percent = static_cast<int>(percentage);
    return blur(node, {radius, radius}, {sampleCount, sampleCount}, {percent, percent}, 0, true, hidden);
}

void NodeBlur::takePicture(Node* node, Size size, PixelFormat format, Sprite* sprite) {
    const Director* director = Director::getInstance();
    auto* target = RenderTexture::create(static_cast<int>(size.width), static_cast<int>(size.height), format);
    target->begin({}, 0, 0);
    node->visit(director->getRenderer(), director->getMatrix(), Node::flagTransformChanged);
    target->end();
    // Comes after the drawing, because `finish` passes the same sprite as `node`, which must still
    // show its old picture while it is drawn.
    sprite->init(target->getSprite()->getTexture());
    sprite->setFlippedY(true);
}

GLProgramState* NodeBlur::createBlurProgramState(Size pixels, int radius, int samples) {
    // Made at the first call. The `retain` keeps the object alive for the static pointer, which
    // does not count as an owner by itself.
    static GLProgramState* const state = [] {
        GLProgram* program = GLProgram::create(GLProgram::vertexTextNoModelView, blurText);
        GLProgramCache::getInstance()->add(program, "__LibPoly_Blur__");
        GLProgramState* made = GLProgramState::create(program);
        made->retain();
        return made;
    }();
    state->setUniformVec2("resolution", {pixels.width, pixels.height});
    state->setUniformFloat("blurRadius", static_cast<float>(radius));
    // The shader goes from -radius up to radius in steps of radius / samples: radius 4 with 2
    // samples reads 4 places along each axis, 16 for a pixel. The cost grows with the square of
    // the samples.
    state->setUniformFloat("sampleNum", static_cast<float>(samples));
    return state;
}

void NodeBlur::resetProgrameState(Node* node) {
    if (auto* sprite = dynamic_cast<Sprite*>(node)) sprite->resetProgramState();
}

void NodeBlur::centerNode(Node* node, bool middleAnchor, bool ignoreAnchor) {
    if (middleAnchor) node->setAnchorPoint({0.5f, 0.5f});
    node->setIgnoreAnchorPointForPosition(ignoreAnchor);
    // The node must already have a parent.
    const Size size = node->getParent()->getContentSize();
    node->setPosition(size.width / 2, size.height / 2);
}
