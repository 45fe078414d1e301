#pragma once
// The skeleton nodes of both generations. Each reads files of its own version only.

#include "skeleton/SkeletonNode.h"

namespace spine {

class SkeletonAnimation : public skeleton::SkeletonNode {
public:
    static constexpr const char* runtimeVersion = "3";

    // With nothing, with a skeleton file, an atlas or its file and a scale, or with data.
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
