/*
 * Checks how counted objects live and die: creation that may be refused, the pool's first
 * reference, and what lists and weak pointers show during destruction. Watched reports its end
 * through a callback, which lets a test look around at that moment.
 */
#include "engine/base/Ref.h"

#include <gtest/gtest.h>

#include <functional>

#include "engine/base/RefVector.h"
#include "engine/base/ReleasePool.h"
#include "engine/base/WeakPtr.h"

using namespace engine;

namespace {

struct Watched : Ref {
    bool init(std::function<void()> atEnd) {
        whenDestroyed = std::move(atEnd);
        return whenDestroyed != nullptr;
    }
    ~Watched() override {
        // Taking and dropping a reference while dying must not destroy the object a second time.
        retain();
        release();
        // An object refused by init has no callback but is destroyed as well.
        if (whenDestroyed) whenDestroyed();
    }
    std::function<void()> whenDestroyed;
};

struct Share : Ref {
    explicit Share(int percent) : percent(percent) {}
    bool init() { return percent <= 100; }
    int percent;
};

}  // namespace

TEST(Ref, MayRefuseWhatItsConstructorWasGiven) {
    EXPECT_EQ(createObject<Share>(70)->percent, 70);
    EXPECT_EQ(createObject<Share>(170), nullptr);
}

TEST(Ref, ThePoolHoldsWhatWasCreatedUntilItIsDrained) {
    int destroyed = 0;
    auto* object = createObject<Watched>([&] {
        ++destroyed;
        // Created while the pool is being drained, this object must go in the same drain, which
        // makes two.
        createObject<Watched>([&] { ++destroyed; });
    });
    EXPECT_EQ(object->getReferenceCount(), 1u);
    EXPECT_EQ(createObject<Watched>(nullptr), nullptr);

    ReleasePool::drain();

    EXPECT_EQ(destroyed, 2);
}

TEST(RefVector, DestructorsSeeTheListWithoutTheirObject) {
    RefVector<Watched*> list;
    size_t seen = 99;
    list.pushBack(createObject<Watched>([&] { seen = list.size(); }));
    // Assigns a copy of the list to itself; the count of 1 below shows that no reference is lost
    // or left over.
    list = RefVector<Watched*>(list);
    ReleasePool::drain();
    ASSERT_EQ(list[0]->getReferenceCount(), 1u);

    list.clear();

    EXPECT_EQ(seen, 0u);
}

TEST(WeakPtr, IsNullOnceTheObjectBeginsToGo) {
    WeakPtr<Watched> weak;
    EXPECT_FALSE(weak);
    bool foundWhileDying = true;
    // Runs in the destructor of the derived class, before that of Ref, so weak pointers have to be
    // emptied before destruction starts.
    weak = createObject<Watched>([&] { foundWhileDying = weak; });
    const WeakPtr<Watched> copy = weak;
    EXPECT_EQ(weak->getReferenceCount(), 1u);

    ReleasePool::drain();

    EXPECT_FALSE(foundWhileDying);
    EXPECT_FALSE(copy);
}
