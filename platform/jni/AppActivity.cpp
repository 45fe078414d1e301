// The activity's notices, which become custom events with a JSON value.

#include "engine/events/EventDispatcher.h"
#include "jni/NativeCall.h"
#include "json11/json11.hpp"

namespace engine {

extern "C" JNIEXPORT void JNICALL Java_game_blocks_AppActivity_CPPNotiFun(JNIEnv* env, jclass,
                                                                          jstring eventName,
                                                                          jstring jsonText) {
    guarded([&] {
        onMainThread([name = Java::toText(env, eventName), text = Java::toText(env, jsonText)] {
            androidLog(LogPriority::Debug, "CPPNotiFun", "%s", name.c_str());
            std::string error;
            json11::Json value = json11::Json::parse(text, error);
            Director::getInstance()->getEventDispatcher()->dispatchCustomEvent(name, &value);
        });
    });
}

}  // namespace engine
