#pragma once

#include <string>

namespace lumora {

// An interface for objects that want to know when timelines end.
class ZUBAnimationManagerDelegate {
public:
    virtual ~ZUBAnimationManagerDelegate() = default;
    virtual void completedAnimationSequenceNamed(const std::string& name, int sequenceId, int tag) = 0;

    // Called when a timeline has ended and another one follows it, just before
    // `completedAnimationSequenceNamed`.
    virtual void completedAnimationAndPlayNextSequenceNamed(const std::string& /*name*/, int /*sequenceId*/,
                                                            int /*tag*/) {}
    virtual void stopAnimationSequenceNamed(const std::string& /*name*/, int /*sequenceId*/, int /*tag*/) {}
};

}  // namespace lumora
