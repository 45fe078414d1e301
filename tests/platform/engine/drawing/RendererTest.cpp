#include "engine/drawing/Renderer.h"

#include <cstring>

#include "engine/drawing/GLContext.h"
#include "engine/drawing/GLProgramCache.h"
#include "engine/drawing/GLProgramState.h"
#include "engine/drawing/Texture.h"
#include "support/Screen.h"

using namespace engine;

namespace {

constexpr Color4 red{255, 0, 0, 255}, green{0, 255, 0, 255}, blue{0, 0, 255, 255};

Quad rectangle(float x, float y, float width, float height, Color4 color) {
    Quad quad;
    quad.topLeft.position = {x, y + height, 0};
    quad.bottomLeft.position = {x, y, 0};
    quad.topRight.position = {x + width, y + height, 0};
    quad.bottomRight.position = {x + width, y, 0};
    for (Vertex* corner : {&quad.topLeft, &quad.bottomLeft, &quad.topRight, &quad.bottomRight})
        corner->color = color;
    return quad;
}

// Submits what a test gives it.
struct Submitter : Node {
    std::function<void(Renderer*)> submit;

    static Submitter* create(std::function<void(Renderer*)> submit) {
        auto* node = createObject<Submitter>();
        node->submit = std::move(submit);
        return node;
    }
    void draw(Renderer* renderer, const Mat4&, uint32_t) override { submit(renderer); }
};

}  // namespace

TEST(Renderer, DrawsByGlobalZThenInOrderOfSubmission) {
    Screen screen;
    Quad quads[] = {rectangle(0, 0, 60, 60, red), rectangle(20, 0, 60, 60, green),
                    rectangle(0, 20, 60, 60, blue)};
    const Quad before = quads[1];
    uint16_t indices[] = {0, 1, 2, 3, 2, 1};
    const float orders[] = {0, 0, -1};
    TrianglesCommand commands[3];
    screen.scene->addChild(Submitter::create([&](Renderer* renderer) {
        for (int i = 0; i < 3; ++i) {
            commands[i].init(orders[i], Texture::getWhite(), nullptr, BlendFunc::premultiplied,
                             {&quads[i].topLeft, indices, 4, 6}, Mat4(), 0);
            renderer->addCommand(&commands[i]);
        }
    }));
    screen.show();

    EXPECT_EQ(screen.at(10, 70), Color3(0, 0, 255));  // the last one lies lowest
    EXPECT_EQ(screen.at(10, 30), Color3::red);
    EXPECT_EQ(screen.at(30, 30), Color3::green);
    EXPECT_EQ(screen.at(100, 100), Color3::black);
    EXPECT_EQ(std::memcmp(&before, &quads[1], sizeof before), 0);
}
