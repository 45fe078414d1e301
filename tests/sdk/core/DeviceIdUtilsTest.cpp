/*
 * Checks which id wins when the delivered and the shared one differ, and that the device's own is
 * kept.
 */
#include "sdk/core/DeviceIdUtils.h"

#include "engine/files/UserStore.h"
#include "platform/jni/JavaTest.h"
#include "sdk/core/KestroFile.h"

class DeviceIdUtilsTest : public JavaTest {
protected:
    ~DeviceIdUtilsTest() override {
        // The kept id would otherwise answer in the next test.
        engine::UserStore::getInstance()->remove("diu_did_21038");
        KestroFile::getInstance()->setDeviceId("");
    }
};

TEST_F(DeviceIdUtilsTest, SettlesOnTheFirstIdOfTheDevicesOwn) {
    answer("platform.getLocalSharedDeviceId", "shared");
    KestroFile& delivered = *KestroFile::getInstance();
    EXPECT_EQ(DeviceIdUtils::getDeviceId(), "");
    delivered.setDeviceId(std::string(50, 'r'));  // a random one
    // The shared id only stands in and is not kept, so "own" can still replace it.
    EXPECT_EQ(DeviceIdUtils::getDeviceId(), "shared");
    delivered.setDeviceId("own");
    EXPECT_EQ(DeviceIdUtils::getDeviceId(), "own");
    delivered.setDeviceId("later");
    EXPECT_EQ(DeviceIdUtils::getDeviceId(), "own");
}
