#pragma once
// A vertex and a fragment shader, linked.

#include <cstdint>
#include <map>
#include <string>
#include <unordered_map>

#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"
#include "engine/drawing/ChangeNumber.h"
#include "engine/drawing/GLOwner.h"

namespace engine {

// In front of every shader text stand `u_projection` (the camera's view and projection), `u_modelView`,
// `u_mvp`, their product, and the sampler `u_texture` on unit 0; fragments use medium float precision. Texts
// declare their own attributes and varyings. The stock vertex texts write `v_color` and `v_texCoord`.
class GLProgram : public Ref, private GLOwner {
public:
    // Slots of `a_position`, `a_color`, `a_texCoord` and `a_extra`.
    enum Slot : unsigned { Position, Color, TexCoord, Extra };

    // Null when a text does not compile; the compiler's words are logged.
    static GLProgram* create(const std::string& vertexText, const std::string& fragmentText) {
        return createObject<GLProgram>(vertexText, fragmentText);
    }

    // Definitions are parted by ";", each a name and, after a blank, its value if it has one.
    static GLProgram* createFromFiles(const std::string& vertexFile, const std::string& fragmentFile,
                                      const std::string& definitions = {});
    ~GLProgram() override;

    bool init(const std::string& vertexText, const std::string& fragmentText,
              const std::string& definitions = {});

    // Texel × vertex colour. The first vertex text applies the model-view matrix. The second takes world
    // positions, as the renderer hands them over: sprites use it.
    static const char* const vertexText;
    static const char* const vertexTextNoModelView;
    static const char* const fragmentText;

    // Further names take effect with the next `link`, which also updates the uniforms.
    void bindAttribute(const std::string& name, unsigned slot) { slots_[name] = slot; }
    bool link();
    void updateUniforms();
    uint64_t getLastChange() const { return lastChange_; }  // grows when it is linked again

    void use() const;
    unsigned getHandle() const {
        ensure();
        return handle_;
    }

    int getUniformLocation(const std::string& name) const;  // -1 when absent

    // On the program in use.
    void setUniform(int location, float x) const;
    void setUniform(int location, float x, float y) const;
    void setUniform(int location, float x, float y, float z) const;
    void setUniform(int location, float x, float y, float z, float w) const;
    void setUniform(int location, const Mat4& matrix) const;

    // The built-in uniforms for a model-view matrix and the present camera.
    void setBuiltinUniforms(const Mat4& modelView) const;

    // Enables exactly the slots of a mask, 1 << slot each, and disables the others.
    static void enableAttributes(uint32_t mask);
    uint32_t getAttributeMask() const { return attributes_; }  // those the program reads

private:
    void restore(const GLMaker& make) override;

    std::string vertexText_, fragmentText_;  // with all that stands in front of them
    std::map<std::string, unsigned> slots_ = {
        {"a_position", Position}, {"a_color", Color}, {"a_texCoord", TexCoord}, {"a_extra", Extra}};
    unsigned handle_ = 0;
    uint64_t lastChange_ = 0;
    uint32_t attributes_ = 0;
    int projection_ = -1, modelView_ = -1, modelViewProjection_ = -1;
    mutable std::unordered_map<std::string, int> locations_;
};

}  // namespace engine
