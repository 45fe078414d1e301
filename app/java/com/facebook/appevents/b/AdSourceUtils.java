package com.facebook.appevents.b;

import phone.Phone;

/**
 * Finds out where this installation came from. The game calls the ordinary methods, and their answers come
 * through the native ones.
 */
public final class AdSourceUtils {
    private AdSourceUtils() {}

    public static void callFacebookApi_vanth() {
        Phone.answerLater(
            "AdSourceUtils.callFacebookApi_vanth", "null", 0.5, AdSourceUtils::receiveFacebookApi);
    }
    public static void callGoogleReferrerApi() {
        Phone.answerLater("AdSourceUtils.callGoogleReferrerApi", "utm_source=google-play&utm_medium=organic",
            0.5, AdSourceUtils::receiveGoogleReferrerApi);
    }
    public static void requestGoogleReferrerBroadcast() {
        Phone.answerLater("AdSourceUtils.requestGoogleReferrerBroadcast", Phone.SILENT, 0.5,
            AdSourceUtils::receiveGoogleReferrerBroadcast);
    }
    public static void callFacebookContentProvider() {
        String found = Phone.answer("AdSourceUtils.callFacebookContentProvider", Phone.SILENT);
        if (found.equals(Phone.SILENT)) return;
        int comma = found.indexOf(',');
        String campaignId = found.substring(0, comma);
        Phone.after(0.5, () -> receiveFacebookContentProvider(campaignId, found.substring(comma + 1)));
    }
    public static void sendUserRetain() {
        Phone.answerLater("AdSourceUtils.sendUserRetain", "log", 1.0, AdSourceUtils::nativeSendLog);
    }
    /** Stores the server's date as Unix seconds, where the game reads it. */
    public static void requestServerDate() {
        String now = Long.toString(System.currentTimeMillis() / 1000);
        String date = Phone.answer("AdSourceUtils.requestServerDate", now);
        if (date.equals(Phone.SILENT)) return;
        Phone.store().set("ReturnServerLoginDate2", Integer.parseInt(date));
        Phone.after(0.5, AdSourceUtils::nativeSendLog);
    }

    public static native void receiveGoogleReferrerApi(String referrer);
    public static native void receiveGoogleReferrerBroadcast(String referrer);
    public static native void receiveFacebookApi(String answer);
    public static native void receiveFacebookContentProvider(String campaignId, String subChannelFrom);
    public static native void receiveAdjustAdSource(
        String channel, String subChannelFrom, String subChannelCreative, double price);
    public static native void nativeCallS2S();
    public static native void nativeSendLog();
}
