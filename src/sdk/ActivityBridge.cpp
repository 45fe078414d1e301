/*
 * Hands each call to one Java class, finding it and its methods by name, so the texts must match
 * the Java side.
 */
#include "sdk/ActivityBridge.h"

#include "jni/Java.h"

using engine::Java;

namespace {
constexpr char nativeUtils[] = "game/blocks/NativeUtils";
}

void goRating() {
    Java::call<void>(nativeUtils, "goRating");
}

void sendMail(const std::string& address, const std::string& subject, const std::string& body) {
    Java::call<void>(nativeUtils, "sendMail", address, subject, body);
}

std::string getAppName() {
    // A call that gives no value becomes an empty text.
    return Java::call<std::string>(nativeUtils, "getAppName").value_or("");
}
