#pragma once
// The nodes that show skeletons: one class for each version of skeleton files.

#include "skeleton/SkeletonNode.h"

namespace spine {

class SkeletonAnimation : public skeleton::SkeletonNode {
public:
    static constexpr const char* runtimeVersion = "3";

    // Makes a node. Takes the parameters of any `init` function of SkeletonNode.
    template <class... Source>
    static SkeletonAnimation* create(Source&&... source) {
        return engine::createObject<SkeletonAnimation>(std::forward<Source>(source)...);
    }

protected:
    const char* getRuntimeVersion() const override { return runtimeVersion; }
};

}  // namespace spine

namespace spine4 {

class SkeletonAnimation : public skeleton::SkeletonNode {
public:
    static constexpr const char* runtimeVersion = "4.2";

    template <class... Source>
    static SkeletonAnimation* create(Source&&... source) {
        return engine::createObject<SkeletonAnimation>(std::forward<Source>(source)...);
    }

protected:
    const char* getRuntimeVersion() const override { return runtimeVersion; }
};

}  // namespace spine4
