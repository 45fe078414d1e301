/*
 * Passes each request to one Java class by way of `engine::Java`, without arguments or a result.
 * The functions differ only in the method name they hand to `call`, and this text must match the
 * name on the Java side.
 */
#include "AdSource/AdSourcePlatformUtils.h"

#include "jni/Java.h"

namespace adsource {

namespace {

void call(const char* method) {
    engine::Java::call<void>("com/facebook/appevents/b/AdSourceUtils", method);
}

}  // namespace

void AdSourcePlatformUtils::callFacebookApi() {
    call("callFacebookApi_vanth");
}

void AdSourcePlatformUtils::callGoogleReferrerApi() {
    call("callGoogleReferrerApi");
}

void AdSourcePlatformUtils::requestGoogleReferrerBroadcast() {
    call("requestGoogleReferrerBroadcast");
}

void AdSourcePlatformUtils::callFacebookContentProvider() {
    call("callFacebookContentProvider");
}

void AdSourcePlatformUtils::sendUserRetain() {
    call("sendUserRetain");
}

void AdSourcePlatformUtils::requestServerDate() {
    call("requestServerDate");
}

}  // namespace adsource
