#pragma once
// Takes the Java side away while it lives.

#include "jni/Java.h"

class WithoutJava {
public:
    WithoutJava() { engine::Java::setVm(nullptr, nullptr); }
    ~WithoutJava() { engine::Java::setVm(vm, nullptr); }
    WithoutJava(const WithoutJava&) = delete;

private:
    JavaVM* const vm = engine::Java::vm();
};
