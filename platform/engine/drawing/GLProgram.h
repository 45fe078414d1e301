#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <unordered_map>

#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"
#include "engine/drawing/ChangeNumber.h"
#include "engine/drawing/GLOwner.h"

namespace engine {

// A vertex and a fragment shader, linked together. Both texts can use these uniforms without declaring them:
// the matrices `u_projection` (the camera's view and projection), `u_modelView` and `u_mvp` (the product of
// both), and the sampler `u_texture` on texture unit 0. The texts declare their own attributes and varyings;
// the built-in vertex shaders write `v_color` and `v_texCoord`. Fragment shaders have medium float precision.
class GLProgram : public Ref, private GLOwner {
public:
    // The attribute slots of `a_position`, `a_color`, `a_texCoord` and `a_extra`.
    enum Slot : unsigned { Position, Color, TexCoord, Extra };

    // Compiles both shaders and links them. If that fails, logs the reason and returns null.
    static GLProgram* create(const std::string& vertexText, const std::string& fragmentText) {
        return createObject<GLProgram>(vertexText, fragmentText);
    }

    // Makes a program from two shader files. If that fails, logs the reason and returns null. `definitions`
    // lists macros that are defined in both shaders, separated by ";". The value of a macro follows its name
    // after a blank: "LIGHT;COLORS 3".
    static GLProgram* createFromFiles(const std::string& vertexFile, const std::string& fragmentFile,
                                      const std::string& definitions = {});
    ~GLProgram() override;

    bool init(const std::string& vertexText, const std::string& fragmentText,
              const std::string& definitions = {});

    // The texts of the built-in shaders, which draw texel × vertex colour. `vertexText` applies the
    // model-view matrix. `vertexTextNoModelView` is for sprites, whose vertices the renderer has already
    // moved to their places in the world.
    static const char* const vertexText;
    static const char* const vertexTextNoModelView;
    static const char* const fragmentText;

    // `bindAttribute` sets the slot of an attribute, which takes effect when `link` is called next. `link`
    // also calls `updateUniforms`.
    void bindAttribute(const std::string& name, unsigned slot) { slots_[name] = slot; }
    bool link();
    void updateUniforms();
    uint64_t getLastChange() const { return lastChange_; }  // grows each time the program is linked

    void use() const;
    unsigned getHandle() const {
        ensure();
        return handle_;
    }

    int getUniformLocation(const std::string& name) const;  // returns -1 when the program has no such uniform

    // Each `setUniform` sets a uniform of the program in use, so `use` must be called first. It is meant for
    // the functions of custom commands. For nodes, set the value in their GLProgramState: the renderer does
    // not notice a `setUniform`, and leaves out frames in which nothing else has changed.
    void setUniform(int location, float x) const;
    void setUniform(int location, float x, float y) const;
    void setUniform(int location, float x, float y, float z) const;
    void setUniform(int location, float x, float y, float z, float w) const;
    void setUniform(int location, const Mat4& matrix) const;

    // Sets `u_projection`, `u_modelView` and `u_mvp` for this model-view matrix and the present camera.
    void setBuiltinUniforms(const Mat4& modelView) const;

    // Enables the attribute slots whose bits (1 << slot) are in the mask, and disables all others.
    static void enableAttributes(uint32_t mask);

    // Returns a mask with the bit (1 << slot) of each attribute that the program uses.
    uint32_t getAttributeMask() const { return attributes_; }

private:
    void restore(const GLMaker& make) override;

    std::string vertexText_, fragmentText_;  // both shader texts, with the built-in declarations in front
    std::map<std::string, unsigned> slots_ = {
        {"a_position", Position}, {"a_color", Color}, {"a_texCoord", TexCoord}, {"a_extra", Extra}};
    unsigned handle_ = 0;
    uint64_t lastChange_ = 0;
    uint32_t attributes_ = 0;
    int projection_ = -1, modelView_ = -1, modelViewProjection_ = -1;
    mutable std::unordered_map<std::string, int> locations_;
};

}  // namespace engine
