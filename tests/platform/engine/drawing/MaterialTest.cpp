/*
 * Reads material texts and checks both the parsed tree and the GL state that results from it.
 * Properties turns text into nested blocks with a keyword, an id and ordered values, and tells the
 * kind of a value by its form. Material builds techniques, passes and program states from such
 * blocks. The largest test writes a material with its shaders and picture, applies its first pass
 * and asks GL what was set.
 */
#include "engine/drawing/Material.h"

#include "Pictures.h"
#include "engine/drawing/GLContext.h"
#include "engine/drawing/GLProgramCache.h"
#include "support/Screen.h"

using namespace engine;

TEST(Properties, ReadsBlocksAndValuesInOrder) {
    const auto blocks = Properties::parse(R"(
        material glow // the first block
        {
            b = 2   // spaces around values do not count
            a = some text, with a comma
            technique
            {
                pass one { c = true }
                pass two { }
            }
        }
        other { })");
    ASSERT_EQ(blocks.size(), 2u);
    const Properties& material = blocks[0];
    EXPECT_EQ(material.keyword, "material");
    EXPECT_EQ(material.id, "glow");
    ASSERT_EQ(material.values.size(), 2u);
    // Values keep the order of the text: b comes before a.
    EXPECT_EQ(material.values[0].first, "b");
    EXPECT_EQ(material.getText("a"), "some text, with a comma");
    EXPECT_EQ(material.getText("d", "fallback"), "fallback");
    ASSERT_EQ(material.blocks.size(), 1u);
    ASSERT_EQ(material.blocks[0].blocks.size(), 2u);
    // The path leads through the technique to its first pass. The closing brace on the same line
    // ends the value, so it reads as true.
    EXPECT_TRUE(material.blocks[0].blocks[0].getBool("c"));
    EXPECT_EQ(material.blocks[0].blocks[1].id, "two");

    // Broken text gives an empty list, not the blocks read up to the error.
    for (const char* broken : {"", "a", "a {", "a { b", "a { b = 1", "a } ", "{ } }", "a { = 1 }"})
        EXPECT_TRUE(Properties::parse(broken).empty()) << broken;
}

TEST(Properties, TellsTheKindOfAValueByItsForm) {
    using Kind = Properties::Kind;
    // What decides is the count of numbers between commas: 1 to 4 or 16. Five numbers, a comma at
    // the end or a space as separator make it text.
    const std::pair<const char*, Kind> cases[] = {
        {"1", Kind::Float},
        {"-0.5", Kind::Float},
        {"1, 2", Kind::Vec2},
        {"1,2,3", Kind::Vec3},
        {"1,2,3,4", Kind::Vec4},
        {"", Kind::Text},
        {"1,2,", Kind::Text},
        {"1 2", Kind::Text},
        {"frameDelta", Kind::Text},
        {"1,2,3,4,5", Kind::Text},
        {"1,0,0,0,0,1,0,0,0,0,1,0,0,0,0,1", Kind::Mat4},
    };
    for (const auto& [value, kind] : cases) EXPECT_EQ(Properties::kindOf(value), kind) << value;
}

TEST(Material, IsReadWithItsPassesAndShaders) {
    const Screen screen;
    writePackageFile("fx/plain.vert", GLProgram::vertexTextNoModelView);
    writePackageFile("fx/plain.frag",
                     "uniform sampler2D noise; uniform vec2 speed; void main() { gl_FragColor ="
                     " texture2D(noise, speed); }");
    writePicture("fx/noise.png", Color4::red, 8, 8);
    // The shaders and the picture are named without "fx/", so such paths are looked up next to the
    // material's own file. The value of speed stands twice, in the pass and in its shader block,
    // to see which one wins.
    writePackageFile("fx/glow.material", R"(
        material glow
        {
            renderState { blendSrc = SRC_ALPHA }
            technique first
            {
                pass
                {
                    uniforms { speed = 3, 4 }
                    shader
                    {
                        vertexShader = plain.vert
                        fragmentShader = plain.frag
                        speed = 1, 2
                        sampler noise { path = noise.png
                                        mipmap = true
                                        wrapS = REPEAT }
                    }
                    renderState { blendDst = ONE
                                  depthTest = true }
                }
                pass { }
            }
            technique second { }
        })");
    Material* material = Material::create("fx/glow.material");
    ASSERT_TRUE(material);
    EXPECT_EQ(material->getName(), "glow");
    EXPECT_EQ(material->getTechnique()->getName(), "first");
    ASSERT_EQ(material->getTechnique()->getPasses().size(), 2u);
    const Pass* pass = material->getTechnique()->getPasses()[0];
    ASSERT_TRUE(pass->getProgramState());
    // A pass without a shader block has no program state, so callers must expect null.
    EXPECT_FALSE(material->getTechnique()->getPasses()[1]->getProgramState());

    // After these two calls GL itself is asked, which checks what was really set and not what the
    // objects remember.
    pass->getProgramState()->apply(Mat4());
    pass->bind();
    int source = 0, destination = 0, texture = 0;
    glGetIntegerv(GL_BLEND_SRC_RGB, &source);
    glGetIntegerv(GL_BLEND_DST_RGB, &destination);
    // A texture binding is reported for the active unit only. The sampler's texture is expected on
    // unit 1, so that unit must be selected before asking.
    glActiveTexture(GL_TEXTURE1);
    glGetIntegerv(GL_TEXTURE_BINDING_2D, &texture);
    // The source factor stands in the material's renderState, the destination factor in the pass's
    // own: a pass adds to what it inherits and does not replace it.
    EXPECT_EQ(source, GL_SRC_ALPHA);
    EXPECT_EQ(destination, GL_ONE);
    EXPECT_TRUE(glIsEnabled(GL_DEPTH_TEST));
    EXPECT_NE(texture, 0);
    const GLProgram* program = pass->getProgramState()->getProgram();
    float speed[2] = {};
    // The shader block says 1, 2 and comes later in the text, yet the uniforms of the pass win
    // with 3, 4.
    glGetUniformfv(program->getHandle(), program->getUniformLocation("speed"), speed);
    EXPECT_EQ(Vec2(speed[0], speed[1]), Vec2(3, 4)) << "a pass has the last word";

    material->setTechnique("second");
    const Material* copy = material->clone();
    // A copy keeps the chosen technique but has program states of its own, so a uniform set on one
    // material does not change the other.
    EXPECT_EQ(copy->getTechnique()->getName(), "second");
    EXPECT_NE(copy->getTechniques()[0]->getPasses()[0]->getProgramState(), pass->getProgramState());
}

TEST(Material, IsNoneForAFileWithoutTechnique) {
    const Screen screen;
    writePackageFile("bare.material", "material bare { }");
    writePackageFile("broken.material", "material bare { technique {");
    // One has no technique, one never closes its braces and one does not exist; all end in null
    // instead of a half-built material.
    for (const char* name : {"bare.material", "broken.material", "missing.material"})
        EXPECT_FALSE(Material::create(name)) << name;
}
