/*
 * Holds the Java VM and the activity in atomics for all threads, and copies Java texts and byte
 * arrays into C++ values that outlive their JNI references.
 */
#include "jni/Java.h"

#include <atomic>

#include "engine/services/Log.h"
#include "jni/JavaText.h"

namespace engine {
namespace {

std::atomic<JavaVM*> theVm;
std::atomic<jobject> theActivity;
std::atomic<bool> isAbsenceKnown;

}  // namespace

void Java::setVm(JavaVM* vm, jobject activity) {
    // Stored before the VM, so a thread that sees the VM for the first time also sees the activity
    // given with it.
    theActivity = activity;
    theVm = vm;
    isAbsenceKnown = true;
}

JavaVM* Java::vm() {
    return theVm;
}

jobject Java::activity() {
    return theActivity;
}

void Java::reportNoVm() {
    // The exchange lets a single thread log the warning. After `setVm`, even with a null VM,
    // nothing is logged.
    if (isAbsenceKnown.exchange(true)) return;
    androidLog(LogPriority::Warning, "java", "no Java VM: every call gives its default");
}

std::string Java::toText(JNIEnv* env, jstring text) {
    if (!text) return {};
    std::u16string units(env->GetStringLength(text), u'\0');
    env->GetStringRegion(text, 0, static_cast<jsize>(units.size()), reinterpret_cast<jchar*>(units.data()));
    return utf8FromUtf16(units);
}

std::vector<uint8_t> Java::toBytes(JNIEnv* env, jobject bytes, bool& readable) {
    readable = true;
    if (!bytes) return {};
    const jclass type = env->FindClass("[B");
    // The cast below is unchecked, so the type must be tested first.
    readable = env->IsInstanceOf(bytes, type);
    env->DeleteLocalRef(type);
    if (!readable) return {};
    const auto array = static_cast<jbyteArray>(bytes);
    std::vector<uint8_t> copy(env->GetArrayLength(array));
    env->GetByteArrayRegion(array, 0, static_cast<jsize>(copy.size()), reinterpret_cast<jbyte*>(copy.data()));
    return copy;
}

}  // namespace engine
