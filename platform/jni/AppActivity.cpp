#include <string>

#include "engine/events/EventDispatcher.h"
#include "jni/NativeCall.h"
#include "json11/json11.hpp"
#include "json11/parseOrNull.h"

// Takes a message from the app's activity: dispatches the custom event `eventName`. The event's data is a
// `json11::Json`, read from `jsonText`. If that text is damaged, the event's data is JSON's null. Must be
// called on the main thread.
static void executeCppNotiFun(const std::string& eventName, const std::string& jsonText) {
    json11::Json value = json11::parseOrNull(jsonText);
    engine::Director::getInstance()->getEventDispatcher()->dispatchCustomEvent(eventName, &value);
}

namespace engine {

extern "C" JNIEXPORT void JNICALL Java_game_blocks_AppActivity_CPPNotiFun(JNIEnv* env, jclass,
                                                                          jstring eventName,
                                                                          jstring jsonText) {
    guarded([&] {
        onMainThread([name = Java::toText(env, eventName), text = Java::toText(env, jsonText)] {
            androidLog(LogPriority::Debug, "CPPNotiFun", "%s", name.c_str());
            executeCppNotiFun(name, text);
        });
    });
}

}  // namespace engine
