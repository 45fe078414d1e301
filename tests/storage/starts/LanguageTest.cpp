/*
 * Sets the locale to German in a child process, then expects "de" from both localization managers.
 */
#include <cstdlib>

#include "storage/LocalizationMgr.h"
#include "storage/LocalizationMgrV2.h"
#include "storage/starts/Starts.h"

TEST_F(Starts, TextsAreInThePhonesLanguage) {
    start([] {
        setenv("LC_ALL", "de", 1);
        EXPECT_EQ(LocalizationMgr::getInstance()->getCurrentLanguageCode(), "de");
        EXPECT_EQ(LocalizationMgrV2::getInstance()->getCurrentLanguageCode(), "de");
    });
}
