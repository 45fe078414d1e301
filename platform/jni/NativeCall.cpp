#include "jni/NativeCall.h"

#include <algorithm>
#include <utility>

#include "engine/base/Clock.h"
#include "jni/Natives.h"

namespace engine {

static int callAge = 0;  // how many seconds the running call from Java has waited; for the main thread only

int getCallAge() {
    return callAge;
}

static int now() {
    return static_cast<int>(Clock::seconds());
}

void queue(std::function<void()> call) {
    Director::getInstance()->getScheduler()->runOnMainThread([call = std::move(call), start = now()] {
        callAge = std::max(0, now() - start);
        call();
        callAge = 0;
    });
}

}  // namespace engine
