/*
 * Checks that init() chooses the static privacy texts by the device's language, and that they are
 * English before it.
 */
#include "sdk/core/KestroLanguage.h"

#include "platform/jni/JavaTest.h"

class KestroLanguageTest : public JavaTest {};

TEST_F(KestroLanguageTest, AsksInTheLanguageOfTheDevice) {
    EXPECT_EQ(KestroLanguage::_privacyButton, "Accept");
    answer("Support.getCurrentLanguage", "de");
    KestroLanguage::getInstance()->init();
    EXPECT_EQ(KestroLanguage::_privacyButton, "Akzeptieren");
    EXPECT_EQ(KestroLanguage::_privacyLink, "Datenschutz-Bestimmungen");
    // The language is asked for only in init(): getInstance() alone leaves the German text.
    answer("Support.getCurrentLanguage", "fr");
    KestroLanguage::getInstance();
    EXPECT_EQ(KestroLanguage::_privacyButton, "Akzeptieren");
    // Static texts outlive the test, so it ends in English again.
    answer("Support.getCurrentLanguage", "en");
    KestroLanguage::getInstance()->init();
    EXPECT_EQ(KestroLanguage::_privacyButton, "Accept");
}
