/*
 * Draws textures in one tone: the shader weighs red, green and blue by `ColorScale` and writes the
 * sum to all three channels, leaving alpha as it is. The program is shared through the cache,
 * while each object has its own `scale`. `state` hands both to sprites, and `use` sets them for
 * direct drawing.
 */
#include "ui/compo/CompoBasicColorScale.h"

#include "engine/drawing/GLProgramCache.h"
#include "engine/drawing/Renderer.h"
#include "engine/scene/Director.h"

using namespace engine;

static const char* const fragmentText = R"(
varying lowp vec4 v_color;
varying BEST_PRECISION vec2 v_texCoord;
uniform vec3 ColorScale;
void main() {
    vec4 color = texture2D(u_texture, v_texCoord) * v_color;
    gl_FragColor = vec4(vec3(dot(color.rgb, ColorScale)), color.a);
}
)";

CompoBasicColorScale::CompoBasicColorScale() {
    static const std::string name = "CompoBasicColorScale";
    GLProgramCache* const cache = GLProgramCache::getInstance();
    if (!cache->find(name)) {
        GLProgram* const built = GLProgram::create(GLProgram::vertexTextNoModelView, fragmentText);
        // Nothing is cached after a failure, so the next object tries again.
        if (!built) return;
        cache->add(built, name);
    }
    program = cache->find(name);
    ensure();
}

void CompoBasicColorScale::restore(const GLMaker& /*make*/) {
    if (!program) return;
    // Handle and location belong to one linked program, so they must be read anew after a rebuild.
    programHandle = program->getHandle();
    scaleLocation = program->getUniformLocation("ColorScale");
}

GLProgramState* CompoBasicColorScale::state() const {
    GLProgramState* const state = GLProgramState::create(program);
    // `scale` must be set before this call.
    if (state) state->setUniformVec3("ColorScale", scale);
    return state;
}

void CompoBasicColorScale::use() const {
    if (!program) return;
    Director* const director = Director::getInstance();
    director->getRenderer()->applyBlendFunc(BlendFunc::premultiplied);
    // The program must be current before its uniforms are set.
    program->use();
    program->setBuiltinUniforms(director->getMatrix());
    program->setUniform(scaleLocation, scale.x, scale.y, scale.z);
}
