#include "engine/base/Ref.h"

#include <gtest/gtest.h>

#include <functional>

#include "engine/base/RefVector.h"
#include "engine/base/ReleasePool.h"

using namespace engine;

namespace {

struct Watched : Ref {
    bool init(std::function<void()> atEnd) {
        whenDestroyed = std::move(atEnd);
        return whenDestroyed != nullptr;
    }
    ~Watched() override {
        retain();
        release();
        if (whenDestroyed) whenDestroyed();
    }
    std::function<void()> whenDestroyed;
};

}  // namespace

TEST(Ref, ThePoolHoldsWhatWasCreatedUntilItIsDrained) {
    int destroyed = 0;
    auto* object = createObject<Watched>([&] {
        ++destroyed;
        createObject<Watched>([&] { ++destroyed; });
    });
    EXPECT_EQ(object->getReferenceCount(), 1u);
    EXPECT_EQ(createObject<Watched>(nullptr), nullptr);

    ReleasePool::drain();

    EXPECT_EQ(destroyed, 2);
}

TEST(WeakPtr, IsNullAsSoonAsItsObjectBeginsToGo) {
    WeakPtr<Watched> weak;
    EXPECT_EQ(weak.get(), nullptr);
    bool seen = true;
    Watched* object = createObject<Watched>([&] { seen = weak; });
    weak = object;
    EXPECT_EQ(weak.get(), object);

    ReleasePool::drain();

    EXPECT_FALSE(seen);
    EXPECT_EQ(weak.get(), nullptr);
}

TEST(RefVector, DestructorsSeeTheListWithoutTheirObject) {
    RefVector<Watched*> list;
    size_t seen = 99;
    list.pushBack(createObject<Watched>([&] { seen = list.size(); }));
    list = RefVector<Watched*>(list);
    ReleasePool::drain();
    ASSERT_EQ(list[0]->getReferenceCount(), 1u);

    list.clear();

    EXPECT_EQ(seen, 0u);
}
