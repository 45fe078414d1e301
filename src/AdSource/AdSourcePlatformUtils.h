#pragma once
// Questions to the app's Java side about the installation's source. Answers come later, as calls of natives.

namespace adsource {

struct AdSourcePlatformUtils {
    static void callFacebookApi();
    static void callGoogleReferrerApi();
    static void requestGoogleReferrerBroadcast();
    static void callFacebookContentProvider();
    static void sendUserRetain();     // the source has changed
    static void requestServerDate();  // kept where the tracker of returning players keeps it
};

}  // namespace adsource
