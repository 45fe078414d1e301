#pragma once
// An interface for objects that want to know when timelines end.

#include <string>

namespace lumora {

class ZUBAnimationManagerDelegate {
public:
    virtual ~ZUBAnimationManagerDelegate() = default;
    virtual void completedAnimationSequenceNamed(const std::string& name, int sequenceId, int tag) = 0;

    // Called just before `completedAnimationSequenceNamed` if a chained timeline follows.
    virtual void completedAnimationAndPlayNextSequenceNamed(const std::string& /*name*/, int /*sequenceId*/,
                                                            int /*tag*/) {}
    virtual void stopAnimationSequenceNamed(const std::string& /*name*/, int /*sequenceId*/, int /*tag*/) {}
};

}  // namespace lumora
