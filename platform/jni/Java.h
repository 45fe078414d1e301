#pragma once

#include <jni.h>

#include <optional>
#include <string>
#include <type_traits>
#include <vector>

#include "jni/JavaCall.h"

namespace engine {

// Calls static methods of the app's Java classes. Any thread may call at any time, also while the process
// ends. Without a Java VM every call returns nothing.
class Java {
public:
    // Sets the Java VM, and the app's activity if it is known already. May be called again when the activity
    // is known. A null VM means that the game runs without Java.
    static void setVm(JavaVM* vm, jobject activity);
    static JavaVM* vm();
    static jobject activity();

    // Calls a static method, as in `call<int32_t>("common/platform", "getIntForKey", key, 5)`, and returns
    // its result; `call<void>` returns true. If the method is missing or throws, returns nothing and logs
    // why.
    //
    // The C++ types decide which Java method is meant, so they must be exact. Arguments: bool, int32_t,
    // int64_t, float, double, any text, std::vector<std::string>, std::vector<uint8_t>. Results: void, bool,
    // the same numbers, std::string, std::vector<uint8_t>, std::vector<int32_t>.
    template <class Result, class... Arguments>
    static auto call(const char* className, const char* method, const Arguments&... arguments)
        -> std::optional<std::conditional_t<std::is_void_v<Result>, bool, Result>> {
        static constexpr auto descriptor = javaDescriptor<Result, Arguments...>();
        JavaCall call(className, method, descriptor.data());
        const jvalue values[] = {call.argument(arguments)..., jvalue{}};
        return call.run<Result>(values);
    }

    // Copies a Java text to UTF-8. Null becomes the empty text.
    static std::string toText(JNIEnv* env, jstring text);

    // Copies a byte[] of Java; null becomes an empty list. Sets `readable` to false if the object is of
    // another type, otherwise to true.
    static std::vector<uint8_t> toBytes(JNIEnv* env, jobject bytes, bool& readable);

private:
    friend class JavaCall;
    static void reportNoVm();
};

}  // namespace engine
