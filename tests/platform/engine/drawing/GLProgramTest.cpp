/*
 * Checks how shader programs are made, shared and fed with values. GLProgram compiles texts,
 * GLProgramCache returns the same program for the same files and definitions, and GLProgramState
 * holds the uniforms a sprite is drawn with. The drawing tests give sprites a state through
 * addSprite(), show a frame and work out the expected colour from the uniforms.
 */
#include "engine/drawing/GLProgram.h"

#include "Pictures.h"
#include "engine/drawing/GLProgramCache.h"
#include "engine/drawing/GLProgramState.h"
#include "engine/drawing/Sprite.h"
#include "engine/services/Log.h"
#include "support/Screen.h"

using namespace engine;

namespace {

const char* const shadeText = "uniform float shade; void main() { gl_FragColor = vec4(vec3(shade), 1.0); }";

// The texture is red, so a grey pixel can only come from the state's own program.
Sprite* addSprite(const Screen& screen, float x, GLProgramState* state) {
    auto* sprite = Sprite::create(paintTexture(20, 20, [](int, int) { return Color4::red; }));
    sprite->setPosition(x, 50);
    sprite->setProgramState(state);
    screen.scene->addChild(sprite);
    return sprite;
}

}  // namespace

TEST(GLProgram, RefusesTextsThatDoNotCompile) {
    const Screen screen;
    std::vector<std::string> lines;
    setLogSink([&lines](int, const std::string&, const std::string& text) { lines.push_back(text); });
    EXPECT_FALSE(GLProgram::create(GLProgram::vertexText, "void main() { gl_FragColor = nonsense; }"));
    EXPECT_FALSE(GLProgram::create("", GLProgram::fragmentText));
    EXPECT_FALSE(GLProgram::create(GLProgram::vertexText, ""));
    // The sink refers to the local list, so it is taken back before the ASSERT below can leave the
    // test.
    setLogSink({});
    // One line of log for each refused program, and the first must name the word that did not
    // compile.
    ASSERT_EQ(lines.size(), 3u);
    EXPECT_NE(lines[0].find("nonsense"), std::string::npos);
    EXPECT_FALSE(GLProgramState::create(nullptr));
}

TEST(GLProgram, SharesProgramsOfTheSameFilesAndDefinitions) {
    const Screen screen;
    writePackageFile("plain.vert", GLProgram::vertexTextNoModelView);
    writePackageFile("plain.frag", "void main() { gl_FragColor = vec4(LEVEL, 0.0, BLUE, 1.0); }");
    GLProgramCache* cache = GLProgramCache::getInstance();
    // Each part between semicolons defines a name and its text. Here the fragment shader's colour
    // becomes vec4(1.0, 0.0, 0.0, 1.0).
    GLProgram* program = cache->load("plain.vert", "plain.frag", "LEVEL 1.0;BLUE 0.0");
    ASSERT_TRUE(program);
    EXPECT_EQ(cache->load("plain.vert", "plain.frag", "LEVEL 1.0;BLUE 0.0"), program);
    EXPECT_NE(cache->load("plain.vert", "plain.frag", "LEVEL 1.0;BLUE 1.0"), program);
    // A file that cannot be found gives no program.
    EXPECT_FALSE(cache->load("plain.vert", "missing.frag"));
    EXPECT_EQ(GLProgramState::getShared(program), GLProgramState::getShared(program));
}

TEST(GLProgramState, DrawsAllOfItsUsersWithTheLastValue) {
    Screen screen;
    GLProgramState* state =
        GLProgramState::create(GLProgram::create(GLProgram::vertexTextNoModelView, shadeText));
    addSprite(screen, 50, state);
    state->setUniformFloat("shade", 1);
    addSprite(screen, 100, state);
    // Both sprites share the state, and what counts is its value when the frame is drawn. The 1
    // set earlier is lost even for the first sprite: 0.4 * 255 = 102.
    state->setUniformFloat("shade", 0.4f);
    // A name that the program does not have is ignored.
    state->setUniformFloat("no such name", 1);
    screen.show();
    EXPECT_EQ(screen.at(50, 50), (Color3{102, 102, 102}));
    EXPECT_EQ(screen.at(100, 50), (Color3{102, 102, 102}));
}

TEST(GLProgramState, BringsTexturesAndValuesOfTheEngine) {
    Screen screen;
    GLProgramState* state = GLProgramState::create(GLProgram::create(
        GLProgram::vertexTextNoModelView,
        "uniform sampler2D second; uniform float passed; uniform vec4 tint; varying vec2 v_texCoord;"
        "void main() { gl_FragColor = texture2D(u_texture, v_texCoord) + texture2D(second, v_texCoord)"
        " * passed * tint; }"));
    state->setUniformTexture("second", paintTexture(2, 2, [](int, int) { return Color4::white; }));
    state->setUniformVec4("tint", {0, 1, 0, 0});
    state->bindUniform("passed", "frameDelta");
    // GL takes up an attribute's place only on linking, and linking resets the uniforms to zero.
    // The expected colour therefore needs the state to set its values again.
    state->getProgram()->bindAttribute("a_further", 5);
    EXPECT_TRUE(state->getProgram()->link());
    addSprite(screen, 50, state);
    // The 0.6 arrives in the shader as frameDelta. Red from the sprite's texture plus white * 0.6
    // * green tint gives 0.6 * 255 = 153 in green.
    screen.show(0.6f);
    EXPECT_EQ(screen.at(50, 50), (Color3{255, 153, 0}));
}
