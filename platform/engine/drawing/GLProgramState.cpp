/*
 * Holds the uniform values that go with a GL program and sends them to GL. Values set by name are
 * kept in a list; `apply` makes the program current, sends the camera and model-view matrices,
 * then the list, and then binds the textures. Change numbers link the parts: they tell callers
 * whether the state may look different, and tell the state that its program was linked again.
 */
#include "engine/drawing/GLProgramState.h"

#include <algorithm>

#include "engine/base/RefMap.h"
#include "engine/drawing/GLContext.h"
#include "engine/drawing/GLProgramCache.h"
#include "engine/drawing/Renderer.h"
#include "engine/scene/Director.h"

namespace engine {

// Callers with the same program get the same object, so a value set on it affects all of them;
// `clone` gives a separate one.
GLProgramState* GLProgramState::getShared(GLProgram* program) {
    static auto* const states = new RefMap<GLProgram*, GLProgramState*>;
    if (!program) return nullptr;
    if (!states->at(program)) states->insert(program, create(program));
    return states->at(program);
}

GLProgramState* GLProgramState::getStock() {
    static GLProgramState* stock = nullptr;
    if (!stock) {
        stock =
            getShared(GLProgramCache::getInstance()->find(GLProgramCache::positionTextureColorNoModelView));
    }
    return stock;
}

bool GLProgramState::init(GLProgram* program) {
    program_ = program;
    return program;
}

GLProgramState* GLProgramState::clone() const {
    GLProgramState* copy = create(program_);
    copy->uniforms_ = uniforms_;
    return copy;
}

void GLProgramState::set(const std::string& name, Content content) {
    const auto found = std::find_if(uniforms_.begin(), uniforms_.end(),
                                    [&](const Uniform& uniform) { return uniform.name == name; });
    if (found == uniforms_.end()) {
        // The location is -1 if the program has no such uniform. The entry is kept, since a later
        // link may bring the uniform, and is skipped while applying.
        uniforms_.push_back({name, program_->getUniformLocation(name), std::move(content)});
    } else if (found->content != content) {
        found->content = std::move(content);
    } else {
        // Setting an equal value again does not count as a change.
        return;
    }
    lastChange_ = nextChangeNumber();
}

// Any other word leaves the uniform as it is.
void GLProgramState::bindUniform(const std::string& name, const std::string& value) {
    if (value == "projection") set(name, Builtin::Projection);
    if (value == "modelView") set(name, Builtin::ModelView);
    if (value == "modelViewProjection") set(name, Builtin::ModelViewProjection);
    if (value == "frameDelta") set(name, Builtin::FrameDelta);
}

uint64_t GLProgramState::getLastChange() const {
    uint64_t last = std::max(lastChange_, program_->getLastChange());
    for (const Uniform& uniform : uniforms_) {
        const auto* texture = std::get_if<RefPtr<Texture>>(&uniform.content);
        if (texture && *texture) last = std::max(last, (*texture)->getLastChange());
        const auto* builtin = std::get_if<Builtin>(&uniform.content);
        // The frame time can differ in each frame, so such a state reports a new change on every
        // call. Leaving out `max` relies on change numbers that only grow.
        if (builtin && *builtin == Builtin::FrameDelta) last = nextChangeNumber();
    }
    return last;
}

void GLProgramState::apply(const Mat4& modelView) {
    // Must come first: the calls below set uniforms of the program in use.
    program_->use();
    program_->setBuiltinUniforms(modelView);
    // Runs after the built-in matrices, so a value set under a name such as `u_mvp` replaces the
    // built-in one.
    applyUniforms(modelView);
    applyTextures();
    GLProgram::enableAttributes(program_->getAttributeMask());
}

void GLProgramState::applyUniforms(const Mat4& modelView) {
    findLocations();
    for (const Uniform& uniform : uniforms_) {
        // Textures pass through `applyValue` without effect; `applyTextures` handles them.
        if (uniform.location >= 0) applyValue(uniform, modelView);
    }
}

// Looks up the locations of the uniforms again if the program has been linked since the last time, because
// linking may change them.
void GLProgramState::findLocations() {
    if (knownProgram_ == program_->getLastChange()) return;
    knownProgram_ = program_->getLastChange();
    for (Uniform& uniform : uniforms_) uniform.location = program_->getUniformLocation(uniform.name);
}

void GLProgramState::applyValue(const Uniform& uniform, const Mat4& modelView) const {
    const int place = uniform.location;
    if (const float* value = std::get_if<float>(&uniform.content)) program_->setUniform(place, *value);
    if (const Vec2* value = std::get_if<Vec2>(&uniform.content))
        program_->setUniform(place, value->x, value->y);
    if (const Vec3* value = std::get_if<Vec3>(&uniform.content))
        program_->setUniform(place, value->x, value->y, value->z);
    if (const auto* value = std::get_if<std::array<float, 4>>(&uniform.content))
        program_->setUniform(place, (*value)[0], (*value)[1], (*value)[2], (*value)[3]);
    if (const Mat4* value = std::get_if<Mat4>(&uniform.content)) program_->setUniform(place, *value);

    const Builtin* builtin = std::get_if<Builtin>(&uniform.content);
    if (!builtin) return;
    const Mat4& camera = Director::getInstance()->getRenderer()->getViewProjection();
    switch (*builtin) {
        case Builtin::Projection:
            return program_->setUniform(place, camera);
        case Builtin::ModelView:
            return program_->setUniform(place, modelView);
        case Builtin::ModelViewProjection:
            return program_->setUniform(place, camera * modelView);
        case Builtin::FrameDelta:
            return program_->setUniform(place, Director::getInstance()->getDeltaTime());
    }
}

void GLProgramState::applyTextures() {
    findLocations();
    int unit = 0;
    for (const Uniform& uniform : uniforms_) {
        const auto* texture = std::get_if<RefPtr<Texture>>(&uniform.content);
        if (!texture || uniform.location < 0) continue;
        const unsigned name = *texture ? (*texture)->getName() : 0;
        // The number grows before it is used, so two textures get units 1 and 2, and unit 0 stays
        // free for `u_texture`. Skipped uniforms take no unit.
        glActiveTexture(GL_TEXTURE0 + static_cast<unsigned>(++unit));
        glBindTexture(GL_TEXTURE_2D, name);
        glUniform1i(uniform.location, unit);
    }
    // Code that binds a texture without choosing a unit would otherwise replace the last texture
    // bound here.
    glActiveTexture(GL_TEXTURE0);
}

}  // namespace engine
