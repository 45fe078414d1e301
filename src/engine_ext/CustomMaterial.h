#pragma once

#include <array>
#include <map>
#include <string>
#include <vector>

#include "engine/drawing/SpriteMaterial.h"

template <class Value>
struct UniformParam {
    std::string name;
    Value value;
};
using UniformParamFloat = UniformParam<float>;
using UniformParamVec2 = UniformParam<engine::Vec2>;
using UniformParamVec3 = UniformParam<engine::Vec3>;
using UniformParamVec4 = UniformParam<std::array<float, 4>>;
using UniformParamMat4 = UniformParam<engine::Mat4>;
using UniformParamString = UniformParam<std::string>;
using UniformParamTexture = UniformParam<engine::TextureParameters>;

// A material for sprites, whose values scene files and code may change. Reads the engine's material files,
// with two additions. In a pass, the block "editorUniforms" names the uniforms that getParamsFloat and its
// sisters return; it must stand before the block "uniforms". A sampler with "editorTexture" shows the
// sprite's own picture. Shaders get the picture's place in its texture in "u_texRectOffset" and
// "u_texRectSize", and a time in seconds in "u_time".
class CustomMaterial : public engine::SpriteMaterial {
public:
    // Reads a material file. Returns null when there is no such file. A file that cannot be read gives a
    // material without techniques.
    static CustomMaterial* createWithFilename(const std::string& name);

    // Makes sprites use this class for the material files that they name.
    static void serveSprites();

    bool initWithFile(const std::string& path);

    // Stores the folder of the material file `file`, in which the material's shaders and pictures are. The
    // folder ends with a slash, or is empty.
    void setRelativePath(const std::string& file) { folder_ = file.substr(0, file.find_last_of("/\\") + 1); }
    const std::string& getRelativePath() const { return folder_; }

    // Stores the name by which a sprite has asked for the material.
    void setMaterialPath(const std::string& name) { materialPath_ = name; }
    const std::string& getMaterialPath() const { return materialPath_; }

    // Sets a uniform of the first pass, also one that "editorUniforms" does not name.
    void setParamFloat(const std::string& name, float value) override;
    void setParamsVec2(const std::string& name, engine::Vec2 value);
    void setParamsVec3(const std::string& name, engine::Vec3 value);
    void setParamsVec4(const std::string& name, const std::array<float, 4>& value);
    void setParamsMat4(const std::string& name, const engine::Mat4& value);
    // Sets a uniform to a value that the engine provides. `value` is the name of that value, such as
    // "modelView".
    void setParamsString(const std::string& name, const std::string& value);

    // getParamsFloat and the five functions below it each return the uniforms of one type that the material
    // file names in "editorUniforms". The uniforms are in the order of the block "uniforms".
    const std::vector<UniformParamFloat>& getParamsFloat() const { return floats_; }
    const std::vector<UniformParamVec2>& getParamsVec2() const { return vec2s_; }
    const std::vector<UniformParamVec3>& getParamsVec3() const { return vec3s_; }
    const std::vector<UniformParamVec4>& getParamsVec4() const { return vec4s_; }
    const std::vector<UniformParamMat4>& getParamsMat4() const { return mat4s_; }
    const std::vector<UniformParamString>& getParamsString() const { return strings_; }

    void setParamsTexture(engine::SpriteFrame* frame) override;
    void updateUniformTime(float seconds) override;
    bool useBlendFunc() const override { return useBlend_; }
    engine::BlendFunc getBlendFunc() const override { return blend_; }

private:
    void parseTechnique(const engine::Properties& block);
    void parsePass(engine::Pass& pass, const engine::Properties& block);
    void parseShader(engine::Pass& pass, engine::Properties block);
    void parseSampler(engine::GLProgramState& state, const engine::Properties& block);
    void parseUniforms(engine::GLProgramState& state, const engine::Properties& block);
    void parseRenderState(engine::RenderState& state, const engine::Properties& block);
    void addParam(const std::string& name, const std::string& value);

    // Returns the program state of the first pass, or null when there is none.
    engine::GLProgramState* _getGLProgramState() const;

    template <auto set, class Value>
    void change(std::vector<UniformParam<Value>>& params, const std::string& name, const Value& value);

    std::vector<UniformParamFloat> floats_;
    std::vector<UniformParamVec2> vec2s_;
    std::vector<UniformParamVec3> vec3s_;
    std::vector<UniformParamVec4> vec4s_;
    std::vector<UniformParamMat4> mat4s_;
    std::vector<UniformParamString> strings_;
    std::vector<UniformParamTexture> textures_;  // the samplers that show the sprite's picture

    bool useBlend_ = false;
    engine::BlendFunc blend_ = engine::BlendFunc::premultiplied;
    float time_ = 0;
    std::map<std::string, bool> isListed_;
    std::string folder_, materialPath_;
};
