#pragma once
// Questions to the app's Java side about the installation's source. Answers come later, as calls from Java.

namespace adsource {

struct AdSourcePlatformUtils {
    static void callFacebookApi();
    static void callGoogleReferrerApi();
    static void requestGoogleReferrerBroadcast();
    static void callFacebookContentProvider();
    static void sendUserRetain();     // tells that the source has changed
    static void requestServerDate();  // the Java side stores the date as "ReturnServerLoginDate2"
};

}  // namespace adsource
