/*
 * Links each pass to its technique: `addPass` sets the back pointer, and the destructor clears it
 * because a pass may outlive its technique.
 */
#include "engine/drawing/Technique.h"

namespace engine {

Technique::~Technique() {
    for (Pass* pass : passes_) pass->around_ = nullptr;
}

Technique* Technique::clone() const {
    Technique* copy = create();
    copy->copyStates(*this);
    for (const Pass* pass : passes_) copy->addPass(pass->clone());
    return copy;
}

void Technique::addPass(Pass* pass) {
    pass->around_ = this;
    passes_.pushBack(pass);
}

}  // namespace engine
