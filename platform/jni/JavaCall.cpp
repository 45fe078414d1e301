#include "jni/JavaCall.h"

#include <pthread.h>

#include <mutex>
#include <set>

#include "engine/services/Log.h"
#include "jni/ClassLoader.h"
#include "jni/Java.h"
#include "jni/JavaText.h"

namespace engine {
namespace {

constexpr char tag[] = "java";

// Returns the key under which each attached thread stores the Java VM. When such a thread ends, the system
// detaches it from Java, but only after destroying the thread-local objects: their destructors can still call
// Java.
pthread_key_t attachedThreads() {
    static const pthread_key_t key = [] {
        pthread_key_t made;
        pthread_key_create(&made, [](void* vm) { static_cast<JavaVM*>(vm)->DetachCurrentThread(); });
        return made;
    }();
    return key;
}

// Attaches this thread to the Java VM. `attachThread` takes a JNIEnv** on a phone and a void** elsewhere.
template <class Env>
JNIEnv* attach(JavaVM* vm, jint (JavaVM::*attachThread)(Env**, void*)) {
    Env* env = nullptr;
    if ((vm->*attachThread)(&env, nullptr) != JNI_OK) return nullptr;
    pthread_setspecific(attachedThreads(), vm);
    return static_cast<JNIEnv*>(env);
}

JNIEnv* environment() {
    JavaVM* vm = Java::vm();
    if (!vm) return nullptr;
    void* env = nullptr;
    if (vm->GetEnv(&env, JNI_VERSION_1_6) == JNI_OK) return static_cast<JNIEnv*>(env);
    return attach(vm, &JavaVM::AttachCurrentThreadAsDaemon);
}

// Clears the pending Java exception and returns its text. While an exception is pending, most JNI calls on
// this thread are not allowed.
std::string takeException(JNIEnv* env) {
    const jthrowable thrown = env->ExceptionOccurred();
    if (!thrown) return "no exception";
    env->ExceptionClear();
    const jmethodID toString =
        env->GetMethodID(env->GetObjectClass(thrown), "toString", "()Ljava/lang/String;");
    const auto text = static_cast<jstring>(env->CallObjectMethod(thrown, toString));
    if (!env->ExceptionCheck()) return Java::toText(env, text);
    env->ExceptionClear();
    return "an exception without a text";
}

bool isFirstReport(const std::string& method) {
    static auto& lock = *new std::mutex;
    static auto& reported = *new std::set<std::string>;
    std::lock_guard guard(lock);
    return reported.insert(method).second;
}

}  // namespace

JavaCall::JavaCall(const char* className, const char* method, const char* descriptor)
    : className_(className), method_(method), descriptor_(descriptor), env_(environment()) {
    if (env_ && env_->PushLocalFrame(16) != JNI_OK) {
        env_->ExceptionClear();
        env_ = nullptr;
    }
    if (!env_) return;
    class_ = findClass(env_, className);
    if (class_) methodId_ = env_->GetStaticMethodID(class_, method, descriptor);
    if (!methodId_) problem_ = takeException(env_);
}

JavaCall::~JavaCall() {
    if (env_) env_->PopLocalFrame(nullptr);
}

jvalue JavaCall::argument(std::string_view text) {
    return {.l = makeString(text)};
}

jvalue JavaCall::argument(const std::vector<std::string>& texts) {
    if (!canMakeObjects()) return {};
    const auto length = static_cast<jsize>(texts.size());
    const jobjectArray array = env_->NewObjectArray(length, env_->FindClass("java/lang/String"), nullptr);
    for (jsize i = 0; i < length && canMakeObjects(); ++i) {
        const jstring text = makeString(texts[i]);
        if (text) env_->SetObjectArrayElement(array, i, text);
        env_->DeleteLocalRef(text);
    }
    return {.l = array};
}

jvalue JavaCall::argument(const std::vector<uint8_t>& bytes) {
    if (!canMakeObjects()) return {};
    const auto length = static_cast<jsize>(bytes.size());
    const jbyteArray array = env_->NewByteArray(length);
    if (array) env_->SetByteArrayRegion(array, 0, length, reinterpret_cast<const jbyte*>(bytes.data()));
    return {.l = array};
}

jstring JavaCall::makeString(std::string_view text) {
    if (!canMakeObjects()) return nullptr;
    const std::u16string units = utf16FromUtf8(text);
    return env_->NewString(reinterpret_cast<const jchar*>(units.data()), static_cast<jsize>(units.size()));
}

// Returns whether Java objects may be made for the call. They may not if the method is missing or a Java
// exception is pending.
bool JavaCall::canMakeObjects() const {
    return methodId_ && !env_->ExceptionCheck();
}

bool JavaCall::isReady() {
    if (methodId_) return !hasFailed();
    if (!Java::vm()) {
        Java::reportNoVm();
    } else if (const std::string name = std::string(className_) + '.' + method_ + descriptor_;
               isFirstReport(name)) {
        androidLog(LogPriority::Error, tag, "%s cannot be called: %s", name.c_str(), problem_.c_str());
    }
    return false;
}

bool JavaCall::hasFailed() {
    if (!env_->ExceptionCheck()) return false;
    const std::string thrown = takeException(env_);
    androidLog(LogPriority::Error, tag, "%s.%s%s threw %s", className_, method_, descriptor_, thrown.c_str());
    return true;
}

void JavaCall::read(jobject object, std::string& text) {
    text = Java::toText(env_, static_cast<jstring>(object));
}

void JavaCall::read(jobject object, std::vector<uint8_t>& bytes) {
    bool readable;
    bytes = Java::toBytes(env_, object, readable);
}

void JavaCall::read(jobject object, std::vector<int32_t>& numbers) {
    if (!object) return;
    const auto array = static_cast<jintArray>(object);
    numbers.resize(env_->GetArrayLength(array));
    env_->GetIntArrayRegion(array, 0, static_cast<jsize>(numbers.size()), numbers.data());
}

}  // namespace engine
