#pragma once
// Java may call native methods on any thread. The functions here pass these calls on to the main thread.

#include <jni.h>

#include <chrono>
#include <exception>
#include <functional>
#include <future>
#include <memory>
#include <string>
#include <tuple>
#include <type_traits>

#include "engine/scene/Director.h"
#include "engine/services/Log.h"
#include "engine/time/Scheduler.h"
#include "jni/Java.h"

namespace engine {

// Copies an argument out of Java, so that it can be used on another thread.
inline std::string owned(JNIEnv* env, jstring text) {
    return Java::toText(env, text);
}
inline bool owned(JNIEnv*, jboolean value) {
    return value != JNI_FALSE;
}
template <class Plain>
Plain owned(JNIEnv*, Plain value) {
    return value;
}

// Runs `call` and logs its C++ exceptions, which must not reach Java.
template <class Call>
void guarded(Call call) {
    try {
        call();
    } catch (const std::exception& problem) {
        androidLog(LogPriority::Error, "java", "a native failed: %s", problem.what());
    } catch (...) {
        androidLog(LogPriority::Error, "java", "a native failed");
    }
}

// Runs `call` on the main thread, at the start of the scheduler's next pass. Calls run in the order in which
// they were queued.
void queue(std::function<void()> call);

// Runs `call` on the main thread: at once if this is the main thread, otherwise later.
inline void onMainThread(std::function<void()> call) {
    if (Director::getInstance()->isMainThread()) {
        call();
    } else {
        queue(std::move(call));
    }
}

// Copies the arguments out of Java, and returns a function that calls the game's handler `member` with them.
// The returned function looks up the handler only when it runs. It calls a copy of the handler, because a
// handler may replace itself.
template <class Class, class Result, class... Wanted, class... Given>
std::function<Result()> callOf([[maybe_unused]] JNIEnv* env, std::function<Result(Wanted...)> Class::*member,
                               Given... given) {
    return [member, arguments = std::tuple<std::decay_t<Wanted>...>(owned(env, given)...)]() -> Result {
        const auto function = Class::current().*member;
        if (function) return std::apply(function, arguments);
        return Result();
    };
}

template <class Member, class... Given>
void queueCall(JNIEnv* env, Member member, Given... given) {
    guarded([&] { queue(callOf(env, member, given...)); });
}

template <class Member, class... Given>
void mainCall(JNIEnv* env, Member member, Given... given) {
    guarded([&] { onMainThread(callOf(env, member, given...)); });
}

// Calls the game's handler on the main thread and returns its answer. After a second without an answer,
// returns false: the main thread may itself be waiting for this thread. The handler may still run later.
template <class Member, class... Given>
jboolean ask(JNIEnv* env, Member member, Given... given) {
    bool answer = false;
    guarded([&] {
        const auto question = std::make_shared<std::packaged_task<bool()>>(callOf(env, member, given...));
        std::future<bool> reply = question->get_future();
        onMainThread([question] { (*question)(); });
        if (reply.wait_for(std::chrono::seconds(1)) == std::future_status::ready) answer = reply.get();
    });
    return answer;
}

}  // namespace engine
