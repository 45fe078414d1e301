#pragma once
// How something is drawn, read from a material file.

#include "engine/base/RefVector.h"
#include "engine/drawing/Properties.h"
#include "engine/drawing/Technique.h"

namespace engine {

class Material : public RenderState {
public:
    // Null when the file is missing, unreadable or has no technique.
    static Material* create(const std::string& file) { return createObject<Material>(file); }
    Material() = default;
    ~Material() override;
    bool init(const std::string& file);

    void addTechnique(Technique* technique);  // the first one becomes the current one
    const RefVector<Technique*>& getTechniques() const { return techniques_; }
    Technique* getTechnique() const { return current_; }
    Technique* getTechnique(const std::string& name) const;
    void setTechnique(const std::string& name);  // unknown: unchanged

    // Passes of the copy have program states, and so uniform values, of their own.
    virtual Material* clone() const;

protected:
    // The steps of reading, for materials with additions of their own. File names in blocks count from
    // `folder`, which is empty or ends in "/".
    void readMaterial(const Properties& block, const std::string& folder);
    void readTechnique(const Properties& block, const std::string& folder);
    static void readPass(Pass* pass, const Properties& block, const std::string& folder);
    static void readShader(Pass* pass, const Properties& block, const std::string& folder);
    static void readSampler(GLProgramState* state, const Properties& block, const std::string& folder);
    static void readUniforms(GLProgramState* state, const Properties& block);
    static void readUniform(GLProgramState* state, const std::string& name, const std::string& value);
    static void readRenderState(RenderState* state, const Properties& block);

    // Filters and wraps that a sampler block names.
    static TextureParameters samplerParameters(const Properties& block);

private:
    RefVector<Technique*> techniques_;
    RefPtr<Technique> current_;
};

}  // namespace engine
