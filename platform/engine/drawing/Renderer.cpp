/*
 * Collects commands from nodes and draws them, either into the window or into a texture. Commands
 * go into the innermost open group of the current target, which is the innermost pass or else the
 * window. For a window frame, `endFrame` sorts them into a draw list and draws it only if it
 * differs from the picture shown last. A pass has its own queue and camera and is drawn as soon as
 * it ends. Both ways share `draw` and its counters.
 */
#include "engine/drawing/Renderer.h"

#include <algorithm>
#include <cassert>
#include <deque>
#include <filesystem>

#include "engine/drawing/Camera.h"
#include "engine/drawing/CommandSorter.h"
#include "engine/drawing/GLContext.h"
#include "engine/drawing/GLOwner.h"
#include "engine/drawing/GLProgramState.h"
#include "engine/drawing/Image.h"
#include "engine/drawing/StencilStateManager.h"
#include "engine/drawing/Texture.h"
#include "engine/events/EventDispatcher.h"
#include "engine/files/FileUtils.h"
#include "engine/scene/Director.h"
#include "engine/scene/GLView.h"
#include "engine/time/Scheduler.h"

namespace engine {

namespace {

using Queue = std::vector<RenderCommand*>;

// What is to be drawn into the window, or into a texture during a pass.
struct Target {
    Queue queue;
    std::vector<Queue*> open{&queue};  // new commands go into the last of these queues

    unsigned frameBuffer = 0;
    Size size;
    Camera camera{Size()};
    ColorF color;
    float depth = 1;
    int stencil = 0;

    Target() = default;
    // `open` points to the target's own `queue`, so a copy would put its commands into the queue
    // of the original.
    Target(const Target&) = delete;
};

// Remembers the GL settings that a pass changes. The destructor restores them.
struct TargetState {
    int frameBuffer = 0;
    int viewport[4] = {};
    bool scissor = false;
    StencilStateManager::State stencil = StencilStateManager::getState();

    TargetState() {
        glGetIntegerv(GL_FRAMEBUFFER_BINDING, &frameBuffer);
        glGetIntegerv(GL_VIEWPORT, viewport);
        scissor = glIsEnabled(GL_SCISSOR_TEST);
    }
    ~TargetState() {
        glBindFramebuffer(GL_FRAMEBUFFER, static_cast<unsigned>(frameBuffer));
        glViewport(viewport[0], viewport[1], viewport[2], viewport[3]);
        if (scissor) glEnable(GL_SCISSOR_TEST);
        StencilStateManager::setState(stencil);
    }
};

// All that decides how a window frame looks. The viewport and the camera are compared too, because
// the same commands look different after a change of either.
struct Picture {
    DrawList list;
    Rect pixels;
    Mat4 camera;

    bool looksLike(const Picture& drawn) const {
        return pixels == drawn.pixels && camera == drawn.camera && list.looksLike(drawn.list);
    }
};

struct Capture {
    std::string file;
    std::function<void(bool, const std::string&)> done;
};

void bindTarget(unsigned frameBuffer, const Rect& pixels) {
    glBindFramebuffer(GL_FRAMEBUFFER, frameBuffer);
    glViewport(static_cast<int>(pixels.origin.x), static_cast<int>(pixels.origin.y),
               static_cast<int>(pixels.size.width), static_cast<int>(pixels.size.height));
    // The scissor test must be off before clearing, because glClear is limited by it as well.
    glDisable(GL_SCISSOR_TEST);
    StencilStateManager::setState({});
}

Rect windowPixels() {
    const GLView* view = Director::getInstance()->getView();
    return view ? view->getFrame() : Rect();
}

// Sets GL up in the way that drawing relies on. Triangles are drawn whether their corners run clockwise or
// not, because negative scales mirror them.
void setOwnState() {
    glDisable(GL_CULL_FACE);
    glDisable(GL_DEPTH_TEST);
    glDepthMask(GL_TRUE);
    glEnable(GL_BLEND);
    glActiveTexture(GL_TEXTURE0);
}

}  // namespace

struct Renderer::Data {
    Target window;
    // A deque adds and removes targets at its end without moving the others. This keeps their
    // `open` pointers valid, and a target cannot be copied anyway.
    std::deque<Target> passes;  // the passes that have begun but not ended, the innermost last
    bool inFrame = false;       // true between `beginFrame` and `endFrame`, and during `render`
    int drawCalls = 0, vertices = 0;
    std::vector<Capture> captures;
    Picture next, shown;
    bool isShown = false;

    Target& target() { return passes.empty() ? window : passes.back(); }
};

Renderer::Renderer() : data_(std::make_unique<Data>()) {}

Renderer::~Renderer() = default;

// ---- Frames and passes

void Renderer::beginFrame() {
    data_->inFrame = true;
    // Passes drawn before `endFrame` count towards the same frame.
    data_->drawCalls = data_->vertices = 0;
}

// Returns whether the window was drawn anew. If a frame equals the one before and no capture
// waits, nothing is drawn and the result is false.
bool Renderer::endFrame() {
    Picture& next = data_->next;
    next.pixels = windowPixels();
    next.camera = getViewProjection();
    takeWindowQueue(next.list);
    // A waiting capture forces drawing, because it reads its pixels from the frame buffer.
    const bool isNew = !data_->isShown || !data_->captures.empty() || !next.looksLike(data_->shown);
    if (isNew) {
        if (GLContext::exists()) {
            bindTarget(0, next.pixels);
            clear({0, 0, 0, 1});
            draw(next.list);
        }
        takeCaptures();
        // `next` now holds the old picture, whose list is emptied and filled again in the next
        // frame.
        std::swap(next, data_->shown);
        data_->isShown = true;
    }
    data_->inFrame = false;
    return isNew;
}

void Renderer::forgetPicture() {
    data_->isShown = false;
}

void Renderer::recreate() {
    assert(!data_->inFrame && !isInPass());
    // The GL objects come first, so that listeners to the event already find them restored.
    GLOwner::restoreAll();
    forgetPicture();
    Director::getInstance()->getEventDispatcher()->dispatchCustomEvent("event_renderer_recreated");
}

bool Renderer::hasPicture() const {
    return data_->isShown;
}

// Draws the waiting window commands at once, over what is there: nothing is cleared or compared. A
// call during a frame, a pass or another `render` does nothing.
void Renderer::render() {
    if (data_->inFrame || isInPass()) return;
    data_->inFrame = true;
    DrawList list;
    takeWindowQueue(list);
    if (GLContext::exists()) {
        bindTarget(0, windowPixels());
        draw(list);
    }
    // The window no longer matches `shown`, so the next frame must be drawn even if its commands
    // are the same.
    forgetPicture();
    data_->inFrame = false;
}

void Renderer::takeWindowQueue(DrawList& list) {
    list.cut({});
    if (GLContext::exists()) CommandSorter(list).add(data_->window.queue);
    // The queue is emptied even without GL, because it holds plain pointers to commands that may
    // not outlive the frame. Groups left open are closed by keeping only the first entry.
    data_->window.queue.clear();
    data_->window.open.resize(1);
}

// Only notes the settings; GL is not touched until `endPass`. A pass inside another one is
// therefore drawn first, and the outer one can show its texture.
void Renderer::beginPass(unsigned frameBuffer, Size size, ColorF color, float depth, int stencil) {
    Target& pass = data_->passes.emplace_back();
    pass.frameBuffer = frameBuffer;
    pass.size = size;
    pass.camera = Camera(size);
    pass.color = color;
    pass.depth = depth;
    pass.stencil = stencil;
}

void Renderer::endPass() {
    if (!isInPass()) return;
    if (GLContext::exists()) {
        Target& pass = data_->passes.back();
        DrawList list;
        CommandSorter(list).add(pass.queue);
        // Must be made before `bindTarget` changes the settings. Its destructor restores them at
        // the end of this block, so an outer target can go on drawing.
        const TargetState before;
        bindTarget(pass.frameBuffer, {{}, pass.size});
        clear(pass.color, pass.depth, pass.stencil);
        draw(list);
    }
    data_->passes.pop_back();
}

bool Renderer::isInPass() const {
    return !data_->passes.empty();
}

const Mat4& Renderer::getViewProjection() const {
    const Camera& camera = isInPass() ? data_->passes.back().camera : *Camera::getDefaultCamera();
    return camera.getViewProjection();
}

// The area counts as hidden only when all four corners lie beyond the same edge. With an `edge` of
// 1, corners at x = 1.2 and 1.5 give `right` = 4 and the result false; corners at -2 and 2 give 2
// on each side, so the area is visible.
bool Renderer::isVisible(Size size, const Mat4& transform) const {
    if (isInPass()) return true;
    const Mat4 toScreen = getViewProjection() * transform;
    int left = 0, right = 0, below = 0, above = 0;
    for (const Vec2 corner :
         {Vec2(), Vec2(size.width, 0), Vec2(0, size.height), Vec2(size.width, size.height)}) {
        const Vec2 place = toScreen.transformPoint(corner);
        // This is the fourth coordinate, w. Comparing with -w and w saves dividing by it.
        const float edge = toScreen.m[3] * corner.x + toScreen.m[7] * corner.y + toScreen.m[15];
        left += place.x < -edge;
        right += place.x > edge;
        below += place.y < -edge;
        above += place.y > edge;
    }
    return left < 4 && right < 4 && below < 4 && above < 4;
}

void Renderer::clear(ColorF color, float depth, int stencil) {
    // The write masks also limit glClear, so they are opened first.
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
    glDepthMask(GL_TRUE);
    glStencilMask(0xFF);
    glClearColor(color.r, color.g, color.b, color.a);
    glClearDepthf(depth);
    glClearStencil(stencil);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
    // Sets the remembered stencil state anew, because glStencilMask above went past the manager.
    StencilStateManager::setState(StencilStateManager::getState());
}

// ---- Commands

void Renderer::addCommand(RenderCommand* command) {
    data_->target().open.back()->push_back(command);
}

// Does not queue the group itself. Its command must be added before this call if it belongs to the
// surrounding queue; afterwards it would land in its own.
void Renderer::pushGroup(GroupCommand* group) {
    data_->target().open.push_back(&group->queue);
}

void Renderer::popGroup() {
    auto& open = data_->target().open;
    // The first entry, the target's own queue, stays, so that `addCommand` always finds a place.
    if (open.size() > 1) open.pop_back();
}

void Renderer::draw(const DrawList& list) {
    setOwnState();
    const DrawList::Counts counts = list.draw([](const CustomCommand& command) {
        // The vertex array is released first, because the index buffer binding is part of it:
        // unbinding the buffer earlier would take it away from that array.
        GLContext::bindVertexArray(0);
        glBindBuffer(GL_ARRAY_BUFFER, 0);
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, 0);
        glActiveTexture(GL_TEXTURE0);
        command.function();
        // The function may have changed GL settings that the following commands rely on.
        setOwnState();
    });
    addDrawCalls(counts.drawCalls);
    addVertices(counts.vertices);
}

// Hands a blend function to GL. For the alpha channel, GL_SRC_ALPHA is replaced by GL_ONE. Otherwise a half
// transparent layer would make an opaque picture below it partly transparent.
void Renderer::applyBlendFunc(BlendFunc blend) {
    // Example: alpha 0.5 over an opaque picture gives 0.5 * 1 + 1 * 0.5 = 1. With GL_SRC_ALPHA it
    // would be 0.5 * 0.5 + 0.5 = 0.75.
    glBlendFuncSeparate(blend.src, blend.dst, blend.src == GL_SRC_ALPHA ? GL_ONE : blend.src, blend.dst);
}

// ---- Captures and statistics

void Renderer::capture(const std::string& file, std::function<void(bool, const std::string&)> done) {
    // Only notes the wish; the picture is taken at the next `endFrame`.
    data_->captures.push_back({file, std::move(done)});
}

void Renderer::takeCaptures() {
    if (data_->captures.empty()) return;
    const Rect place = windowPixels();
    const int width = static_cast<int>(place.size.width), height = static_cast<int>(place.size.height);
    // Rows of four bytes per pixel fit GL's default alignment of 4, so there is no padding between
    // them.
    const size_t row = static_cast<size_t>(width) * 4;
    std::vector<uint8_t> pixels(row * static_cast<size_t>(height));
    if (GLContext::exists())
        glReadPixels(static_cast<int>(place.origin.x), static_cast<int>(place.origin.y), width, height,
                     GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());

    // The window ignores alpha, so alpha becomes 255 here. GL's first row is the bottom one, so the order of
    // the rows is reversed.
    std::vector<uint8_t> upright;
    upright.reserve(pixels.size());
    for (size_t y = static_cast<size_t>(height); y-- > 0;)
        upright.insert(upright.end(), pixels.begin() + static_cast<std::ptrdiff_t>(y * row),
                       pixels.begin() + static_cast<std::ptrdiff_t>((y + 1) * row));
    for (size_t i = 3; i < upright.size(); i += 4) upright[i] = 255;
    Image image;
    const bool taken = image.init(width, height, upright.data(), false);

    // The list is emptied by the exchange, so each capture is served once.
    for (Capture& capture : std::exchange(data_->captures, {})) {
        const bool isFull = std::filesystem::path(capture.file).is_absolute();
        const std::string path =
            isFull ? capture.file : FileUtils::getInstance()->writablePath() + capture.file;
        // When no picture could be made, nothing is saved, but `done` still learns of the failure.
        const bool saved = taken && image.save(path);
        if (!capture.done) continue;
        Director::getInstance()->getScheduler()->runOnMainThread(
            [done = std::move(capture.done), saved, path] { done(saved, path); });
    }
}

void Renderer::addDrawCalls(int count) {
    data_->drawCalls += count;
}

void Renderer::addVertices(int count) {
    data_->vertices += count;
}

int Renderer::getDrawCalls() const {
    return data_->drawCalls;
}

int Renderer::getVertices() const {
    return data_->vertices;
}

double Renderer::getPaintedArea() const {
    // Refers to the picture last drawn by `endFrame`, not to commands still waiting.
    return data_->shown.list.getArea(Director::getInstance()->getWindowSize());
}

}  // namespace engine
