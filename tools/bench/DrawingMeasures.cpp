// Measures the renderer: the time that sprites take, compared with the same quads written into one buffer by
// hand, and the draw calls for a scene whose pictures are all on one sheet.

#include <GLES2/gl2.h>

#include <cmath>
#include <ctime>
#include <vector>

#include "Bench.h"
#include "engine/drawing/GLProgramCache.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/Sprite.h"
#include "engine/scene/Director.h"
#include "engine/scene/GLView.h"
#include "engine/scene/Scene.h"

using namespace engine;

namespace {

constexpr int sprites = 2000, rounds = 60;
constexpr float side = 24, sheetSide = 256;

// Returns one texture of a single colour, made at the first call and then shared by both ways of
// drawing. Making it needs OpenGL, so newScene sets the view before it asks for the sheet.
Texture* sheet() {
    static const RefPtr<Texture> texture = [] {
        const std::vector<uint32_t> pixels(static_cast<size_t>(sheetSide * sheetSide), 0xFF30A0F0);
        return Texture::create(int(sheetSide), int(sheetSide), pixels.data(), true);
    }();
    return texture;
}

// Depends on nothing but its arguments, so sprites and hand-written quads get the same places. The
// centres stay within 30 to 510 across and 40 to 920 up; sprite 0 in round 0 has angle 0 and lies
// at (510, 480).
Vec2 placeOf(int sprite, int round) {
    const float angle = static_cast<float>(sprite) * 0.37f + static_cast<float>(round) * 0.05f;
    return {270 + 240 * std::cos(angle), 480 + 440 * std::sin(angle * 1.3f)};
}

// Picks one of 10 by 10 squares, which take up 240 of the sheet's 256 units each way. Sprite 123
// gets column 3 and row 2, so its square starts at (72, 48); after 100 sprites the squares repeat.
Rect pictureOf(int sprite) {
    return {static_cast<float>(sprite % 10) * side, static_cast<float>(sprite / 10 % 10) * side, side, side};
}

// Returns the processor time of all threads, because the software driver draws on several threads.
double processorMilliseconds() {
    timespec time;
    clock_gettime(CLOCK_PROCESS_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}

// Returns the milliseconds that a frame takes in the fastest of several runs, the one that other programs
// have disturbed least.
template <class Frame>
double costOf(Frame frame) {
    double least = 1e9;
    for (int run = 0; run < 5; ++run) {
        const double start = processorMilliseconds();
        for (int round = 0; round < rounds; ++round) frame(round);
        // Waits until OpenGL has carried out all commands of the run; otherwise part of their cost
        // would fall into the next run or into none.
        glFinish();
        least = std::min(least, (processorMilliseconds() - start) / rounds);
    }
    return least;
}

// Shows a new scene with this many sprites and runs one frame of it. That frame lies outside the
// time that costOf takes, and it is the one whose draw calls countDrawCalls reads.
Scene* newScene(int count) {
    Director* const director = Director::getInstance();
    if (!director->getView()) director->setView(GLView::create("bench"));
    Scene* scene = Scene::create();
    for (int i = 0; i < count; ++i) {
        auto* sprite = Sprite::create(SpriteFrame::create(sheet(), pictureOf(i)));
        sprite->setPosition(placeOf(i, 0));
        scene->addChild(sprite);
    }
    director->replaceScene(scene);
    director->runFrame(0);
    return scene;
}

// The order and sizes of the fields must match the offsets 0, 8 and 16 that drawByHand gives to
// OpenGL.
struct HandVertex {
    float x, y, u, v;
    uint32_t color;
};

// Writes all quads of a frame into one buffer and draws them.
void drawByHand(std::vector<HandVertex>& vertices, int round) {
    // Keeps the memory of the frame before, so that only the first frame has to let the vector
    // grow.
    vertices.clear();
    for (int i = 0; i < sprites; ++i) {
        const Vec2 place = placeOf(i, round);
        const Rect picture = pictureOf(i);
        const float left = place.x - side / 2, bottom = place.y - side / 2;
        const float u0 = picture.getMinX() / sheetSide, u1 = picture.getMaxX() / sheetSide;
        const float v0 = picture.getMinY() / sheetSide, v1 = picture.getMaxY() / sheetSide;
        // The top corners take v0, the smaller v, because y grows upwards on the screen while v
        // grows downwards on the sheet.
        const HandVertex topLeft{left, bottom + side, u0, v0, ~0u}, bottomLeft{left, bottom, u0, v1, ~0u};
        const HandVertex topRight{left + side, bottom + side, u1, v0, ~0u},
            bottomRight{left + side, bottom, u1, v1, ~0u};
        // Two triangles that share the diagonal from the top right to the bottom left. There is no
        // index buffer, so these two corners are written twice.
        vertices.insert(vertices.end(), {topLeft, bottomLeft, topRight, bottomRight, topRight, bottomLeft});
    }
    static const unsigned buffer = [] {
        unsigned name;
        glGenBuffers(1, &name);
        return name;
    }();
    const GLProgram* program =
        GLProgramCache::getInstance()->find(GLProgramCache::positionTextureColorNoModelView);
    program->use();
    // The vertices already hold final positions, so the identity matrix will do.
    program->setBuiltinUniforms(Mat4());
    GLProgram::enableAttributes(0b111);
    glBindBuffer(GL_ARRAY_BUFFER, buffer);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(vertices.size() * sizeof(HandVertex)),
                 vertices.data(), GL_STREAM_DRAW);
    // While a buffer is bound, OpenGL reads the pointer argument as an offset in bytes into that
    // buffer.
    const auto at = [](size_t offset) { return reinterpret_cast<const void*>(offset); };
    glVertexAttribPointer(GLProgram::Position, 2, GL_FLOAT, GL_FALSE, sizeof(HandVertex), at(0));
    glVertexAttribPointer(GLProgram::TexCoord, 2, GL_FLOAT, GL_FALSE, sizeof(HandVertex), at(8));
    glVertexAttribPointer(GLProgram::Color, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(HandVertex), at(16));
    glBindTexture(GL_TEXTURE_2D, sheet()->getName());
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glDrawArrays(GL_TRIANGLES, 0, static_cast<GLsizei>(vertices.size()));
    // With the buffer still bound, later code that passes pointers to its own memory would have
    // them read as offsets.
    glBindBuffer(GL_ARRAY_BUFFER, 0);
}

// Divides the cost of a sprite frame by that of the same quads drawn by hand: 3 ms against 2 ms
// gives 1.5, which is just the limit.
Measured measureMovingSprites() {
    Director* const director = Director::getInstance();
    Scene* scene = newScene(sprites);
    const double asSprites = costOf([&](int round) {
        int i = 0;
        // Moving each sprite in each round makes the sprites pay for changed positions, as
        // drawByHand does by computing its vertices anew.
        for (Node* sprite : scene->getChildren()) sprite->setPosition(placeOf(i++, round));
        director->runFrame(0);
    });

    newScene(0);
    std::vector<HandVertex> vertices;
    const double byHand = costOf([&](int round) {
        // This loop does not run the director's frame, so it clears the screen and swaps the
        // buffers itself.
        glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
        drawByHand(vertices, round);
        director->getView()->swapBuffers();
    });
    char remark[80];
    std::snprintf(remark, sizeof remark, "%.2f ms a frame, by hand %.2f ms", asSprites, byHand);
    return {.value = asSprites / byHand, .unit = "x", .limit = 1.5, .remark = remark};
}

// All 500 sprites use the same texture and can be drawn together; a draw call for each would far
// exceed the limit.
Measured countDrawCalls() {
    newScene(500);
    return {.value = double(Director::getInstance()->getRenderer()->getDrawCalls()), .unit = "", .limit = 3};
}

void measureDrawing(Bench& bench) {
    bench.measure("drawing.sprites", measureMovingSprites);
    bench.measure("drawing.calls", countDrawCalls);
}

const Family family(measureDrawing);

}  // namespace
