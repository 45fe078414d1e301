#pragma once

namespace adsource {

// Asks the app's Java side where the installation came from. The answers come later, as calls from Java.
struct AdSourcePlatformUtils {
    static void callFacebookApi();
    static void callGoogleReferrerApi();
    static void requestGoogleReferrerBroadcast();
    static void callFacebookContentProvider();
    static void sendUserRetain();  // tells the Java side that the installation's source has changed
    // Asks for the server's date, which the Java side then stores as "ReturnServerLoginDate2".
    static void requestServerDate();
};

}  // namespace adsource
