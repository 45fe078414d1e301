#pragma once
// A program with values for its uniforms: what a node is drawn with.

#include <array>
#include <string>
#include <variant>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"
#include "engine/drawing/ChangeNumber.h"
#include "engine/drawing/GLProgram.h"
#include "engine/drawing/Texture.h"

namespace engine {

// Values are read when a command is drawn: of several settings in one frame the last one counts for all.
// Names that the program lacks are ignored.
class GLProgramState : public Ref {
public:
    // For an owner of its own; null for a null program.
    static GLProgramState* create(GLProgram* program) { return createObject<GLProgramState>(program); }

    // The one that all users of a program share.
    static GLProgramState* getShared(GLProgram* program);

    // The shared state of the program that sprites use; null without a GL context.
    static GLProgramState* getStock();

    bool init(GLProgram* program);

    // The same program and values, for another owner.
    GLProgramState* clone() const;

    GLProgram* getProgram() const { return program_; }

    void setUniformFloat(const std::string& name, float value) { set(name, value); }
    void setUniformVec2(const std::string& name, Vec2 value) { set(name, value); }
    void setUniformVec3(const std::string& name, Vec3 value) { set(name, value); }
    void setUniformVec4(const std::string& name, const std::array<float, 4>& value) { set(name, value); }
    void setUniformMat4(const std::string& name, const Mat4& value) { set(name, value); }
    void setUniformTexture(const std::string& name, Texture* texture) {  // retained
        set(name, RefPtr<Texture>(texture));
    }

    // The engine keeps this uniform at one of its own values: "projection", "modelView",
    // "modelViewProjection" or "frameDelta". Other values are ignored.
    void bindUniform(const std::string& name, const std::string& value);

    // Grows whenever the program, a value or a texture changes; with "frameDelta", at each call.
    uint64_t getLastChange() const;

    // Makes program, uniforms, textures (on units 1 and up) and attributes current.
    void apply(const Mat4& modelView);

    // Parts of the above, for a program in use.
    void applyUniforms(const Mat4& modelView = Mat4());
    void applyTextures();

private:
    enum class Builtin { Projection, ModelView, ModelViewProjection, FrameDelta };
    using Content = std::variant<float, Vec2, Vec3, std::array<float, 4>, Mat4, RefPtr<Texture>, Builtin>;
    struct Uniform {
        std::string name;
        int location;
        Content content;
    };

    void set(const std::string& name, Content content);
    void findLocations();
    void applyValue(const Uniform& uniform, const Mat4& modelView) const;

    RefPtr<GLProgram> program_;
    uint64_t knownProgram_ = 0;  // its last change when the locations were found
    std::vector<Uniform> uniforms_;
    uint64_t lastChange_ = nextChangeNumber();
};

}  // namespace engine
