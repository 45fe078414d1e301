/*
 * Feeds draw commands to the Renderer and checks their order, their pixels, the state of GL around
 * them and the frames that can be skipped. Most tests put a Submitter in the scene: its draw()
 * runs a function that fills commands and adds them, and show() then makes the renderer sort and
 * draw them. Commands, vertices and indices belong to the test and are declared outside that
 * function, because the renderer gets only pointers and uses them after draw() has returned. The
 * last tests use the renderer's counters and a painted window to tell what was left out.
 */
#include "engine/drawing/Renderer.h"

#include <SDL.h>

#include <cstring>
#include <tuple>

#include "engine/drawing/Camera.h"
#include "engine/drawing/ClippingNode.h"
#include "engine/drawing/DrawNode.h"
#include "engine/drawing/GLContext.h"
#include "engine/drawing/GLProgramState.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/Texture.h"
#include "engine/scene/ColorLayer.h"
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

// Writes the scale straight into the diagonal of a matrix that has no rotation. scale.z is not
// used.
Mat4 moved(Vec3 scale, Vec3 place) {
    Mat4 matrix;
    matrix.SetTR(place, {});
    matrix.m[0] = scale.x;
    matrix.m[5] = scale.y;
    return matrix;
}

}  // namespace

TEST(Renderer, DrawsByGlobalZThenInOrderOfSubmission) {
    Screen screen;
    Quad quads[] = {rectangle(0, 0, 60, 60, red), rectangle(20, 0, 60, 60, green),
                    rectangle(0, 20, 60, 60, blue)};
    // A copy to compare with at the end: the renderer must not alter the caller's vertices, for
    // example by moving them in place.
    const Quad before = quads[1];
    // Two triangles that share the edge between corners 1 and 2, counted from topLeft.
    uint16_t indices[] = {0, 1, 2, 3, 2, 1};
    TrianglesCommand commands[2];
    QuadCommand lowest;
    screen.scene->addChild(Submitter::create([&](Renderer* renderer) {
        for (int i = 0; i < 2; ++i) {
            commands[i].init(0, Texture::getWhite(), nullptr, BlendFunc::premultiplied,
                             {&quads[i].topLeft, indices, 4, 6}, Mat4(), 0);
            renderer->addCommand(&commands[i]);
        }
        // Submitted last, but its global Z of -1 puts it below the other two. Those have equal Z
        // and keep the order in which they were added, so green covers red where they overlap.
        lowest.init(-1, Texture::getWhite(), nullptr, BlendFunc::premultiplied, &quads[2], 1, Mat4(), 0);
        renderer->addCommand(&lowest);
    }));
    screen.show();

    EXPECT_EQ(screen.at(10, 70), (Color3{0, 0, 255}));  // the last one lies lowest
    EXPECT_EQ(screen.at(10, 30), Color3::red);
    EXPECT_EQ(screen.at(30, 30), Color3::green);
    EXPECT_EQ(screen.at(100, 100), Color3::black);
    EXPECT_EQ(std::memcmp(&before, &quads[1], sizeof before), 0);
}

TEST(Renderer, ChildrenCoverTheirParentUnlessTheirZIsBelowZero) {
    Screen screen;
    // All three layers start at x 0 and are 20, 40 and 60 wide, so each keeps a strip of its own:
    // the child up to 20, the parent up to 40, and the child with Z -1 up to 60.
    Node* const button = ColorLayer::create(red, 40, 40);
    button->addChild(ColorLayer::create(green, 20, 40));     // its label
    button->addChild(ColorLayer::create(blue, 60, 40), -1);  // its shadow
    screen.scene->addChild(button);
    screen.show();
    EXPECT_EQ(screen.at(10, 20), Color3::green);
    EXPECT_EQ(screen.at(30, 20), Color3::red);
    EXPECT_EQ(screen.at(50, 20), (Color3{0, 0, 255}));
}

TEST(Renderer, DrawsLargeAndMirroredQuadCommands) {
    Screen screen;
    // The quads lie left of x 0 and come into view only through the mirroring, which turns -10..0
    // into 0..10 and the last one's -60..-50 into 50..60. That the red one shows means a full
    // command is drawn to its end. Mirroring also reverses the winding of the corners, so culling
    // of back faces would make them vanish.
    std::vector<Quad> quads(maxQuadsInCommand, rectangle(-10, 0, 10, 10, green));
    quads.back() = rectangle(-60, 0, 10, 10, red);
    QuadCommand commands[3];
    screen.scene->addChild(Submitter::create([&](Renderer* renderer) {
        for (int i = 0; i < 3; ++i) {
            commands[i].init(0, Texture::getWhite(), nullptr, BlendFunc::premultiplied, quads.data(),
                             i < 2 ? maxQuadsInCommand : 0, moved({-1, 1, 1}, {0, float(i) * 20, 0}), 0);
            renderer->addCommand(&commands[i]);
        }
    }));
    screen.show();
    for (const int y : {5, 25}) {
        EXPECT_EQ(screen.at(5, y), Color3::green);
        EXPECT_EQ(screen.at(55, y), Color3::red);
    }
    // The third command has no quads; it must be accepted and draw nothing.
    EXPECT_EQ(screen.at(5, 45), Color3::black);
}

TEST(Renderer, TellsWhatIsPaintedWithinTheWindow) {
    Screen screen;
    Quad half = rectangle(-10, 10, 20, 30, red);
    QuadCommand command;
    screen.scene->addChild(Submitter::create([&](Renderer* renderer) {
        command.init(0, Texture::getWhite(), nullptr, BlendFunc::premultiplied, &half, 1, Mat4(), 0);
        renderer->addCommand(&command);
    }));
    screen.show();
    // The quad reaches from x -10 to 10, and only the right half of its width lies in the window:
    // 10 * 30 of its 20 * 30 points count.
    EXPECT_FLOAT_EQ(Director::getInstance()->getRenderer()->getPaintedArea(), 10 * 30);
}

TEST(Renderer, RunsCustomCommandsInPlaceWithNothingBound) {
    Screen screen;
    Quad quads[] = {rectangle(0, 0, 50, 50, red), rectangle(25, 0, 50, 50, green)};
    QuadCommand before, after;
    CustomCommand custom[2];
    int bound = 0;
    Color4 seen;
    const auto look = [&] {
        for (const GLenum binding :
             {GL_VERTEX_ARRAY_BINDING_OES, GL_ARRAY_BUFFER_BINDING, GL_ELEMENT_ARRAY_BUFFER_BINDING}) {
            int name = 0;
            glGetIntegerv(binding, &name);
            // Names are never negative, so the sum stays 0 only if nothing was bound at any of the
            // queries, in both commands.
            bound += name;
        }
        // Reads the point where the two quads overlap. Red means that the quad before has already
        // been drawn and the one after has not.
        glReadPixels(30, 10, 1, 1, GL_RGBA, GL_UNSIGNED_BYTE, &seen);

        // What one leaves behind disturbs neither the next nor the renderer.
        unsigned vertexArray = 0;
        // The function belongs to an extension of OpenGL ES, so its address is looked up at run
        // time.
        const auto makeName = SDL_GL_GetProcAddress("glGenVertexArraysOES");
        reinterpret_cast<void (*)(int, unsigned*)>(makeName)(1, &vertexArray);
        GLContext::bindVertexArray(vertexArray);
        constexpr unsigned newBuffer = 1000;
        // In OpenGL ES 2, binding a name that is not in use yet creates the buffer, so no
        // glGenBuffers call is needed.
        glBindBuffer(GL_ARRAY_BUFFER, newBuffer);
        glEnable(GL_CULL_FACE);
        // Culling front and back drops every triangle. If the renderer did not set its own state
        // again, the green quad after the custom commands would not appear.
        glCullFace(GL_FRONT_AND_BACK);
        glActiveTexture(GL_TEXTURE3);
    };
    screen.scene->addChild(Submitter::create([&](Renderer* renderer) {
        before.init(0, Texture::getWhite(), nullptr, BlendFunc::premultiplied, &quads[0], 1, Mat4(), 0);
        after.init(0, Texture::getWhite(), nullptr, BlendFunc::premultiplied, &quads[1], 1, Mat4(), 0);
        renderer->addCommand(&before);
        // Two in a row, so that the second one meets what the first left behind.
        for (CustomCommand& command : custom) {
            command.init(0);
            command.function = look;
            renderer->addCommand(&command);
        }
        renderer->addCommand(&after);
    }));
    screen.show();
    EXPECT_EQ(bound, 0);
    EXPECT_EQ(seen, red);
    EXPECT_EQ(screen.at(30, 10), Color3::green);
}

TEST(Renderer, ShowsNearerThingsLarger) {
    Screen screen;
    Quad quad = rectangle(-10, -10, 20, 20, green);
    QuadCommand command;
    float z = 0;
    screen.scene->addChild(Submitter::create([&](Renderer* renderer) {
        command.init(0, Texture::getWhite(), nullptr, BlendFunc::premultiplied, &quad, 1,
                     moved({1, 1, 1}, {Screen::width / 2, Screen::height / 2, z}), 0);
        renderer->addCommand(&command);
    }));
    screen.show();
    // At z 0 one unit is one pixel: the quad reaches 10 to the right of the centre, so 9 is inside
    // and 10 outside.
    EXPECT_EQ(screen.at(Screen::width / 2 + 9, 120), Color3::green);
    EXPECT_EQ(screen.at(Screen::width / 2 + 10, 120), Color3::black);

    // Halfway to the camera things look twice as large, so the edge moves from 10 to 20. The
    // function in the scene reads z by reference and takes the new value in the next frame.
    z = Camera::getDefaultCamera()->getPosition3D().z / 2;
    screen.show();
    EXPECT_EQ(screen.at(Screen::width / 2 + 19, 120), Color3::green);
    EXPECT_EQ(screen.at(Screen::width / 2 + 21, 120), Color3::black);
}

TEST(Renderer, SavesTheScreenAfterTheNextFrame) {
    Screen screen;
    screen.scene->addChild(ColorLayer::create(green, Screen::width, 10));
    std::vector<std::pair<bool, std::string>> answers;
    const auto note = [&answers](bool saved, const std::string& path) { answers.emplace_back(saved, path); };
    Director::getInstance()->getRenderer()->capture("screen.png", note);
    // The folder does not exist and saving does not create it, so the answer must be false. Both
    // requests are made before a frame is drawn, and the answers are expected in the order of the
    // requests.
    Director::getInstance()->getRenderer()->capture("no folder/screen.png", note);
    screen.show();
    screen.show();
    ASSERT_EQ(answers.size(), 2u);
    EXPECT_TRUE(answers[0].first);
    EXPECT_FALSE(answers[1].first);
    Image image;
    ASSERT_TRUE(image.init(answers[0].second));
    EXPECT_EQ(image.getWidth(), Screen::width);
    const auto* const pixels = reinterpret_cast<const Color4*>(image.getPixels());
    // The rows of the image start at the top while the layer lies at the bottom. The first pixel
    // is therefore black, and the first one of the last row, at width * (height - 1), is green.
    EXPECT_EQ(pixels[0], Color4::black);
    EXPECT_EQ(pixels[Screen::width * (Screen::height - 1)], green);
}

namespace {

// A frame that was drawn covers what is painted on the window here.
bool isDrawn(Screen& screen) {
    constexpr Color3 paint{255, 0, 255};
    glClearColor(1, 0, 1, 1);
    glClear(GL_COLOR_BUFFER_BIT);
    screen.show();
    return screen.at(1, 1) != paint;
}

}  // namespace

TEST(Renderer, DrawsAFrameOnlyWhenItLooksDifferent) {
    Screen screen;
    const std::string shaded =
        "varying lowp vec4 v_color; varying BEST_PRECISION vec2 v_texCoord;"
        "uniform float shade;"
        "void main() { gl_FragColor = texture2D(u_texture, v_texCoord) * shade; }";
    const RefPtr<GLProgramState> state =
        GLProgramState::create(GLProgram::create(GLProgram::vertexTextNoModelView, shaded));
    const Color4 pixels[] = {red, red, red, red};
    Sprite* const sprite = Sprite::create(Texture::create(2, 2, pixels, true));
    sprite->setProgramState(state);
    sprite->setPosition({100, 100});
    // Inverted, the empty stencil hides nothing. Once the inversion is taken away it hides the
    // whole sprite.
    auto* const clip = ClippingNode::create(DrawNode::create());
    clip->setInverted(true);
    clip->addChild(sprite);
    screen.scene->addChild(clip);
    Director* const director = Director::getInstance();

    // The third value tells whether a frame must be drawn. The steps build on one another, so
    // their order matters: setting x to 101 counts the first time and changes nothing the second.
    // Moving the sprite to 102 needs no frame, because by then the clip hides it. A capture needs
    // one even though the scene is unchanged.
    const std::tuple<const char*, std::function<void()>, bool> changes[] = {
        {"a first picture", [] {}, true},
        {"nothing", [] {}, false},
        {"a place", [&] { sprite->setPositionX(101); }, true},
        {"the same place", [&] { sprite->setPositionX(101); }, false},
        {"a texture's content", [&] { sprite->getTexture()->update(0, 0, 1, 1, &green); }, true},
        {"a uniform", [&] { state->setUniformFloat("shade", 0.5f); }, true},
        {"the same uniform", [&] { state->setUniformFloat("shade", 0.5f); }, false},
        {"what is clipped", [&] { clip->setInverted(false); }, true},
        {"a place behind an empty stencil", [&] { sprite->setPositionX(102); }, false},
        {"a lost window", [&] { director->getRenderer()->forgetPicture(); }, true},
        {"a pause", [&] { director->stopAnimation(), director->startAnimation(); }, true},
        {"a capture", [&] { director->getRenderer()->capture("screen.png", nullptr); }, true},
        {"nothing more", [] {}, false},
    };
    for (const auto& [name, change, drawn] : changes) {
        change();
        EXPECT_EQ(isDrawn(screen), drawn) << name;
    }

    // Nobody knows what a function of a node's own draws.
    CustomCommand custom;
    screen.scene->addChild(Submitter::create([&custom](Renderer* renderer) {
        custom.init(0);
        custom.function = [] {};
        renderer->addCommand(&custom);
    }));
    // Asked twice because nothing changes in between: with a custom command in the scene, the
    // second frame must be drawn as well.
    EXPECT_TRUE(isDrawn(screen));
    EXPECT_TRUE(isDrawn(screen));
}

TEST(Renderer, LeavesOutWhatNobodyWouldSee) {
    Screen screen;
    constexpr BlendFunc lights{1, 1}, multiplies{GL_DST_COLOR, GL_ZERO};
    // Expected are the vertices drawn, 4 for the quad or 0 if it is left out. Whether it can be
    // seen depends on the blending. With straight alpha, alpha 0 hides any colour; premultiplied,
    // red with alpha 0 still adds light. Black adds nothing where colours are summed, but
    // multiplied it turns what lies beneath black, so it has to be drawn.
    const std::tuple<Color4, BlendFunc, int> cases[] = {
        {{255, 0, 0, 0}, BlendFunc::straight, 0},
        {{255, 0, 0, 1}, BlendFunc::straight, 4},
        {{0, 0, 0, 0}, BlendFunc::premultiplied, 0},
        {{255, 0, 0, 0}, BlendFunc::premultiplied, 4},
        {{0, 0, 0, 0}, lights, 0},
        {{0, 0, 0, 0}, multiplies, 4},
    };
    Quad quad;
    QuadCommand command;
    BlendFunc blend;
    // The quad and the blend function are read by reference, so each case below takes effect in
    // the next frame without a new node.
    screen.scene->addChild(Submitter::create([&](Renderer* renderer) {
        command.init(0, Texture::getWhite(), nullptr, blend, &quad, 1, Mat4(), 0);
        renderer->addCommand(&command);
    }));
    for (const auto& [color, pair, vertices] : cases) {
        quad = rectangle(0, 0, 50, 50, color);
        blend = pair;
        // Makes the renderer draw even if the picture would look the same, so that the count
        // belongs to this case and not to an earlier frame.
        Director::getInstance()->getRenderer()->forgetPicture();
        screen.show();
        EXPECT_EQ(Director::getInstance()->getRenderer()->getVertices(), vertices)
            << int(color.r) << " " << int(color.a) << " " << pair.src << " " << pair.dst;
    }
}
