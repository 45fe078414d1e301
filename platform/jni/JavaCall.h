#pragma once

#include <jni.h>

#include <array>
#include <concepts>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

namespace engine {

template <class T>
constexpr std::string_view javaType() {
    if constexpr (std::same_as<T, void>) {
        return "V";
    } else if constexpr (std::same_as<T, bool>) {
        return "Z";
    } else if constexpr (std::same_as<T, int32_t>) {
        return "I";
    } else if constexpr (std::same_as<T, int64_t>) {
        return "J";
    } else if constexpr (std::same_as<T, float>) {
        return "F";
    } else if constexpr (std::same_as<T, double>) {
        return "D";
    } else if constexpr (std::convertible_to<const T&, std::string_view>) {
        return "Ljava/lang/String;";
    } else if constexpr (std::same_as<T, std::vector<std::string>>) {
        return "[Ljava/lang/String;";
    } else if constexpr (std::same_as<T, std::vector<uint8_t>>) {
        return "[B";
    } else if constexpr (std::same_as<T, std::vector<int32_t>>) {
        return "[I";
    } else {
        static_assert(sizeof(T) == 0, "no Java type has exactly this width and meaning");
    }
}

// Returns the JNI descriptor of a method, such as "(Ljava/lang/String;I)V", with a zero at its end.
template <class Result, class... Arguments>
constexpr auto javaDescriptor() {
    constexpr size_t length = (javaType<Result>().size() + ... + javaType<Arguments>().size());
    std::array<char, length + 3> text{};
    size_t end = 0;
    const auto add = [&](std::string_view part) {
        for (char letter : part) text[end++] = letter;
    };
    add("(");
    (add(javaType<Arguments>()), ...);
    add(")");
    add(javaType<Result>());
    return text;
}

// Makes one call of a static Java method, on the thread that makes this object: finds the method, converts
// arguments and result, and logs errors. The game uses it through engine::Java. The destructor frees the
// references to Java objects: the main thread never returns to Java, so nothing else would free them.
class JavaCall {
public:
    JavaCall(const char* className, const char* method, const char* descriptor);
    JavaCall(const JavaCall&) = delete;
    JavaCall& operator=(const JavaCall&) = delete;
    ~JavaCall();

    // Turns a value into an argument for JNI. This version takes only real bools, because a pointer would
    // otherwise become a bool.
    jvalue argument(std::same_as<bool> auto value) const { return {.z = value}; }
    jvalue argument(int32_t value) const { return {.i = value}; }
    jvalue argument(int64_t value) const { return {.j = value}; }
    jvalue argument(float value) const { return {.f = value}; }
    jvalue argument(double value) const { return {.d = value}; }
    jvalue argument(std::string_view text);
    jvalue argument(const std::vector<std::string>& texts);
    jvalue argument(const std::vector<uint8_t>& bytes);

    // Calls the method and returns its result. A void method gives true. If the method is missing or throws,
    // returns nothing and logs why.
    template <class Result>
    auto run(const jvalue* arguments)
        -> std::optional<std::conditional_t<std::is_void_v<Result>, bool, Result>> {
        if (!isReady()) return {};
        std::conditional_t<std::is_void_v<Result>, bool, Result> result{};
        jobject object = nullptr;
        if constexpr (std::same_as<Result, void>) {
            env_->CallStaticVoidMethodA(class_, methodId_, arguments);
            result = true;
        } else if constexpr (std::same_as<Result, bool>) {
            result = env_->CallStaticBooleanMethodA(class_, methodId_, arguments);
        } else if constexpr (std::same_as<Result, int32_t>) {
            result = env_->CallStaticIntMethodA(class_, methodId_, arguments);
        } else if constexpr (std::same_as<Result, int64_t>) {
            result = env_->CallStaticLongMethodA(class_, methodId_, arguments);
        } else if constexpr (std::same_as<Result, float>) {
            result = env_->CallStaticFloatMethodA(class_, methodId_, arguments);
        } else if constexpr (std::same_as<Result, double>) {
            result = env_->CallStaticDoubleMethodA(class_, methodId_, arguments);
        } else {
            object = env_->CallStaticObjectMethodA(class_, methodId_, arguments);
        }
        if (hasFailed()) return {};
        if constexpr (std::is_class_v<Result>) read(object, result);
        return result;
    }

private:
    jstring makeString(std::string_view text);
    bool canMakeObjects() const;
    bool isReady();
    bool hasFailed();
    void read(jobject object, std::string& text);
    void read(jobject object, std::vector<uint8_t>& bytes);
    void read(jobject object, std::vector<int32_t>& numbers);

    const char* className_;
    const char* method_;
    const char* descriptor_;
    JNIEnv* env_;
    jclass class_ = nullptr;
    jmethodID methodId_ = nullptr;
    std::string problem_;  // why the method was not found
};

}  // namespace engine
