/*
 * Gives widgets their touch reports and their grey look. A touch is accepted only in
 * `onTouchBegan`; the later callbacks do not ask again whether the widget is enabled, so an
 * accepted press still gets its end reported if the widget is disabled meanwhile. The setters for
 * enabled and bright store their flag first and then call `updateLook`, where a subclass can
 * redraw its pictures from the new state.
 */
#include "engine/widgets/Widget.h"

#include "engine/drawing/GLProgramCache.h"
#include "engine/drawing/GLProgramState.h"
#include "engine/drawing/SpriteFrame.h"
#include "engine/drawing/SpriteFrameCache.h"
#include "engine/drawing/TextureCache.h"
#include "engine/widgets/TouchArea.h"

namespace engine {

namespace {

// The weights add up to 1, so white stays white, while pure red becomes a grey of 0.299. Alpha is
// kept.
constexpr const char* greyFragmentText = R"(
varying vec4 v_color;
varying vec2 v_texCoord;
void main() {
    vec4 color = v_color * texture2D(u_texture, v_texCoord);
    gl_FragColor = vec4(vec3(dot(color.rgb, vec3(0.299, 0.587, 0.114))), color.a);
}
)";

GLProgramState* greyState() {
    constexpr const char* key = "ShaderPositionTextureGrey";
    GLProgramCache* cache = GLProgramCache::getInstance();
    // Builds the program on first use. If that fails, nothing is stored, and the next call tries
    // again.
    if (!cache->find(key)) {
        GLProgram* program = GLProgram::create(GLProgram::vertexTextNoModelView, greyFragmentText);
        if (program) cache->add(program, key);
    }
    return GLProgramState::getShared(cache->find(key));
}

}  // namespace

bool Widget::init() {
    setAnchorPoint({0.5f, 0.5f});
    setCascadeColorEnabled(true);
    setCascadeOpacityEnabled(true);
    listenToTouches(this);
    return true;
}

void Widget::setEnabled(bool enabled) {
    enabled_ = enabled;
    updateLook();
}

void Widget::setBright(bool bright) {
    bright_ = bright;
    updateLook();
}

void Widget::applyBright(Node* picture) const {
    if (picture) picture->setProgramState(bright_ ? nullptr : greyState());
}

SpriteFrame* Widget::loadPicture(const std::string& path, PictureKind kind) {
    if (path.empty()) return nullptr;
    if (kind == PictureKind::SpriteFrame) return SpriteFrameCache::getInstance()->findOrLoad(path);
    return SpriteFrame::create(TextureCache::getInstance()->load(path));
}

void Widget::setTouchEnabled(bool enabled) {
    touchEnabled_ = enabled;
}

bool Widget::isTouchInside(const Touch* touch) const {
    return isTouchOn(this, touch);
}

bool Widget::takesTouches() const {
    return enabled_ && touchEnabled_ && isShown(this);
}

bool Widget::onTouchBegan(Touch* touch, Event* /*event*/) {
    if (!takesTouches() || !isTouchInside(touch)) return false;
    tell(TouchPhase::Began);
    return true;
}

void Widget::onTouchMoved(Touch* /*touch*/, Event* /*event*/) {
    tell(TouchPhase::Moved);
}

// A widget hidden during the press counts as not touched, so lifting the finger on its place
// reports `Cancelled`.
void Widget::onTouchEnded(Touch* touch, Event* /*event*/) {
    tell(isTouchInside(touch) ? TouchPhase::Ended : TouchPhase::Cancelled);
}

void Widget::onTouchCancelled(Touch* /*touch*/, Event* /*event*/) {
    tell(TouchPhase::Cancelled);
}

}  // namespace engine
