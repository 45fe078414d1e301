#pragma once
// The one door to the app's Java side: calls static methods of its classes.

#include <jni.h>

#include <optional>
#include <string>
#include <type_traits>
#include <vector>

#include "jni/JavaCall.h"

namespace engine {

// Any thread may call at any time, also while the process ends. Without a Java VM every call gives nothing.
class Java {
public:
    // First set before the application object is made, and again when Java loads the game's library or the
    // host tells its activity. A null VM means that there is no Java; who says so also tells why.
    static void setVm(JavaVM* vm, jobject activity);
    static JavaVM* vm();
    static jobject activity();

    // Calls a static method, as in `call<int32_t>("common/platform", "getIntForKey", key, 5)`, and gives what
    // it returns; nothing when it is missing or throws, of which the log tells. `call<void>` gives true.
    //
    // The method's descriptor follows from the C++ types, so they must be exact: bool, int32_t, int64_t,
    // float, double, any text, std::vector<std::string>, std::vector<uint8_t>; as a result also
    // std::vector<int32_t>.
    template <class Result, class... Arguments>
    static auto call(const char* className, const char* method, const Arguments&... arguments)
        -> std::optional<std::conditional_t<std::is_void_v<Result>, bool, Result>> {
        static constexpr auto descriptor = javaDescriptor<Result, Arguments...>();
        JavaCall call(className, method, descriptor.data());
        const jvalue values[] = {call.argument(arguments)..., jvalue{}};
        return call.run<Result>(values);
    }

    // Can this method be called? Says nothing in the log.
    static bool has(const char* className, const char* method, const char* descriptor);

    // An owned copy; empty for null.
    static std::string toText(JNIEnv* env, jstring text);

    // An owned copy of a byte[]; empty for null. What is no byte[] is not readable.
    static std::vector<uint8_t> toBytes(JNIEnv* env, jobject bytes, bool& readable);

private:
    friend class JavaCall;
    static void reportNoVm();
};

}  // namespace engine
