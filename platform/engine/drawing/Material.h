#pragma once

#include <string>

#include "engine/base/RefVector.h"
#include "engine/drawing/Properties.h"
#include "engine/drawing/Technique.h"

namespace engine {

// A material tells how a node is drawn. It is read from a file.
class Material : public RenderState {
public:
    // Reads a material from a file. Returns null when the file is missing, damaged or has no technique.
    static Material* create(const std::string& file) { return createObject<Material>(file); }
    ~Material() override;
    using RenderState::init;  // makes a material without techniques
    bool init(const std::string& file);
    virtual Material* clone() const;

    // Adds a technique. The first one that is added becomes the current one.
    void addTechnique(Technique* technique);
    const RefVector<Technique*>& getTechniques() const { return techniques_; }
    Technique* getTechnique() const { return current_; }
    void setTechnique(const std::string& name);  // chooses the current technique by its name

protected:
    // The `read...` functions read the blocks of a material file. Subclasses whose files have further kinds
    // of blocks use them, too. File names in the blocks are relative to `folder`, which is empty or ends in
    // "/".
    void readMaterial(const Properties& block, const std::string& folder);
    static void readTechnique(Technique* technique, const Properties& block, const std::string& folder);
    static void readPass(Pass* pass, const Properties& block, const std::string& folder);
    static void readShader(Pass* pass, const Properties& block, const std::string& folder);
    static void readSampler(GLProgramState* state, const Properties& block, const std::string& folder);
    static TextureParameters readTextureParameters(const Properties& block);
    static void readRenderState(RenderState* state, const Properties& block);

    // Sets a uniform from its text: 1, 2, 3, 4 or 16 numbers, or the name of a value that the engine
    // provides, such as "modelView".
    static void readUniform(GLProgramState* state, const std::string& name, const std::string& value);

private:
    RefVector<Technique*> techniques_;
    RefPtr<Technique> current_;
};

}  // namespace engine
