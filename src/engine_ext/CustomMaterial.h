#pragma once
// A material for sprites whose values scene files and code may change.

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

// Besides what the engine's material files have, a pass may hold "editorUniforms", which names those of the
// "uniforms" after it that are listed here, and samplers may show the picture of the sprite
// ("editorTexture"). Shaders find the picture's part of its texture in "u_texRectOffset" and "u_texRectSize",
// and the seconds since the start in "u_time".
class CustomMaterial : public engine::SpriteMaterial {
public:
    // Null when there is no such file. One that cannot be read gives a material without techniques.
    static CustomMaterial* createWithFilename(const std::string& name);

    // Lets sprites take materials of this kind from their files.
    static void serveSprites();

    bool initWithFile(const std::string& path);

    // The folder of the material file, which shaders and pictures lie in; empty or with a slash at its end.
    void setRelativePath(const std::string& file) { folder_ = file.substr(0, file.find_last_of("/\\") + 1); }
    const std::string& getRelativePath() const { return folder_; }

    // The name that a sprite asked for.
    void setMaterialPath(const std::string& name) { materialPath_ = name; }
    const std::string& getMaterialPath() const { return materialPath_; }

    // The first pass takes the value, whether the name is listed or not.
    void setParamFloat(const std::string& name, float value) override;
    void setParamsVec2(const std::string& name, engine::Vec2 value);
    void setParamsVec3(const std::string& name, engine::Vec3 value);
    void setParamsVec4(const std::string& name, const std::array<float, 4>& value);
    void setParamsMat4(const std::string& name, const engine::Mat4& value);
    void setParamsString(const std::string& name, const std::string& value);  // a value that the engine keeps

    // What the file lists, in its order.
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

    // Of the first pass; null when there is none.
    engine::GLProgramState* _getGLProgramState() const;

    template <auto set, class Value>
    void change(std::vector<UniformParam<Value>>& params, const std::string& name, const Value& value);

    std::vector<UniformParamFloat> floats_;
    std::vector<UniformParamVec2> vec2s_;
    std::vector<UniformParamVec3> vec3s_;
    std::vector<UniformParamVec4> vec4s_;
    std::vector<UniformParamMat4> mat4s_;
    std::vector<UniformParamString> strings_;
    std::vector<UniformParamTexture> textures_;  // those that show the sprite's picture

    bool useBlend_ = false;
    engine::BlendFunc blend_ = engine::BlendFunc::premultiplied;
    float time_ = 0;
    std::map<std::string, bool> isListed_;
    std::string folder_, materialPath_;
};
