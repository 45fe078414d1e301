#pragma once

#include "engine/base/RefVector.h"
#include "engine/drawing/Pass.h"

namespace engine {

// A list of passes. Nodes are drawn with only one of them: particles with the first pass of the current
// technique, sprites with the last pass of their material that has a program.
class Technique : public RenderState {
public:
    static Technique* create() { return createObject<Technique>(); }
    ~Technique() override;
    Technique* clone() const;

    void addPass(Pass* pass);
    const RefVector<Pass*>& getPasses() const { return passes_; }

private:
    friend class Material;

    RefVector<Pass*> passes_;
};

}  // namespace engine
