/*
 * Turns the optional result of Java::call into plain values, with one function for each
 * combination of result and argument types. Functions with a result replace a missing one by a
 * fixed fallback, and the void functions drop the outcome, so their callers cannot learn that a
 * call failed.
 */
#include "sdk/bridge/CP.h"

#include "jni/Java.h"

using engine::Java;

namespace CP {

std::string strArgVoid(const char* className, const char* method) {
    return Java::call<std::string>(className, method).value_or("");
}

std::string strArgStr(const char* className, const char* method, const std::string& text) {
    return Java::call<std::string>(className, method, text).value_or("");
}

bool boolArgStr(const char* className, const char* method, const std::string& text) {
    return Java::call<bool>(className, method, text).value_or(false);
}

// Because -1 is also a possible answer from Java, use Java::call directly where failure must be
// told apart.
int intArgVoid(const char* className, const char* method) {
    return Java::call<int32_t>(className, method).value_or(-1);
}

void voidArgVoid(const char* className, const char* method) {
    Java::call<void>(className, method);
}

void voidArgInt(const char* className, const char* method, int number) {
    Java::call<void>(className, method, number);
}

void voidArgStr(const char* className, const char* method, const std::string& text) {
    Java::call<void>(className, method, text);
}

void voidArgStrInt(const char* className, const char* method, const std::string& text, int number) {
    Java::call<void>(className, method, text, number);
}

void voidArgStrStr(const char* className, const char* method, const std::string& first,
                   const std::string& second) {
    Java::call<void>(className, method, first, second);
}

// The number is passed last, after both texts. Callers with another order, such as createSaveMp4,
// rearrange their arguments first.
void voidArgStrStrInt(const char* className, const char* method, const std::string& first,
                      const std::string& second, int number) {
    Java::call<void>(className, method, first, second, number);
}

void voidArgStrStrStr(const char* className, const char* method, const std::string& first,
                      const std::string& second, const std::string& third) {
    Java::call<void>(className, method, first, second, third);
}

}  // namespace CP
