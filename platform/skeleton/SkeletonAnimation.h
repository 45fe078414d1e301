#pragma once
// The skeleton nodes of both generations. Each reads files of its own version only.

#include "skeleton/SkeletonNode.h"

namespace spine {

class SkeletonAnimation : public skeleton::SkeletonNode {
public:
    // With nothing, with a skeleton file, an atlas or its file and a scale, or with data.
    template <class... Source>
    static SkeletonAnimation* create(Source&&... source) {
        return engine::createObject<SkeletonAnimation>(std::forward<Source>(source)...);
    }

protected:
    const char* getRuntimeVersion() const override { return "3"; }
};

}  // namespace spine

namespace spine4 {

class SkeletonAnimation : public skeleton::SkeletonNode {
public:
    template <class... Source>
    static SkeletonAnimation* create(Source&&... source) {
        return engine::createObject<SkeletonAnimation>(std::forward<Source>(source)...);
    }

protected:
    const char* getRuntimeVersion() const override { return "4.2"; }
};

}  // namespace spine4
