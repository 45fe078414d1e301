#include "engine/services/Device.h"

#include <cstdlib>

#include "platform/jni/JavaTest.h"

using engine::Device;
using engine::Java;

class DeviceTest : public JavaTest {};

TEST_F(DeviceTest, SpeaksThePhonesLanguage) {
    // Both codes for Indonesian give 22, and an unlisted language such as sw falls back to 0, like
    // English, though its code is still returned.
    const std::pair<const char*, int> cases[] = {{"en", 0},  {"zh", 1},  {"ru", 7},   {"hu", 10}, {"pl", 14},
                                                 {"in", 22}, {"id", 22}, {"fil", 24}, {"sw", 0}};
    for (const auto& [code, number] : cases) {
        answer("Support.getCurrentLanguage", code);
        EXPECT_EQ(Device::languageCode(), code);
        EXPECT_EQ(Device::language(), number) << code;
    }
}

TEST_F(DeviceTest, SpeaksTheProcesssLanguageWithoutAPhone) {
    JavaVM* const vm = Java::vm();
    // Without a VM the code comes from LC_ALL, cut before the underscore; C and POSIX count as
    // English. The VM is put back afterwards for later tests.
    Java::setVm(nullptr, Java::activity());
    const std::pair<const char*, const char*> cases[] = {
        {"pt_BR.UTF-8", "pt"}, {"de", "de"}, {"C.UTF-8", "en"}, {"POSIX", "en"}};
    for (const auto& [locale, code] : cases) {
        setenv("LC_ALL", locale, 1);
        EXPECT_EQ(Device::languageCode(), code);
    }
    setenv("LC_ALL", "C.UTF-8", 1);
    Java::setVm(vm, Java::activity());
}

TEST_F(DeviceTest, VibratesOnlyOnceSwitchedOn) {
    // Empties the record, so that only this test's calls are compared.
    calls();
    Device::vibrate(1, 2);
    Device::setVibrationEnabled(true);
    Device::vibrate(-3, 400);
    Device::setVibrationEnabled(false);
    EXPECT_EQ(calls(), std::vector<std::string>{"Support.vibrate,-3,400"});
}
