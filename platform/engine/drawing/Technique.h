#pragma once
// Passes that are drawn in order.

#include "engine/base/RefVector.h"
#include "engine/drawing/Pass.h"

namespace engine {

class Material;

class Technique : public RenderState {
public:
    static Technique* create() { return createObject<Technique>(); }
    ~Technique() override;
    bool init() { return true; }

    void addPass(Pass* pass);
    const RefVector<Pass*>& getPasses() const { return passes_; }
    size_t getPassCount() const { return passes_.size(); }
    Pass* getPass(size_t index) const { return index < passes_.size() ? passes_[index] : nullptr; }

private:
    friend class Material;

    RefVector<Pass*> passes_;
};

}  // namespace engine
