#pragma once

#include "jni/Java.h"

// Takes the Java side away while it lives.
class WithoutJava {
public:
    WithoutJava() { engine::Java::setVm(nullptr, nullptr); }
    ~WithoutJava() { engine::Java::setVm(vm, nullptr); }
    WithoutJava(const WithoutJava&) = delete;

private:
    JavaVM* const vm = engine::Java::vm();
};
