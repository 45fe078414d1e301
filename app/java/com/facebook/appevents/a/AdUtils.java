package com.facebook.appevents.a;

import phone.Phone;

/** The ad networks as the game drives them. Their answers come through AdJniHelper, with the same ad id. */
public final class AdUtils {
    private AdUtils() {}

    public static void initPlatformAdapters(int network, String appId) {
        Phone.note("AdUtils.initPlatformAdapters", network, appId);
    }
    public static void initPlatformAdapters(int network, String appId, String extra) {
        Phone.note("AdUtils.initPlatformAdapters", network, appId, extra);
    }
    public static void init(String adKey, String adId, int adType) {
        Phone.note("AdUtils.init", adKey, adId, adType);
        Phone.ads().register(adId, adType);
    }
    public static void preload(String adId) {
        Phone.ads().preload(adId, Phone.answer("AdUtils.preload", "loaded", adId));
    }
    /** Loads an ad for a request identifier, or from the markup of a bid that was won. */
    public static void preload(String adId, String request) {
        Phone.ads().preload(adId, Phone.answer("AdUtils.preload", "loaded", adId, request));
    }
    public static void bidQueryPrice(String adId) {
        Phone.ads().queryPrice(adId, Phone.answer("AdUtils.bidQueryPrice", "1.0", adId));
    }
    public static void bidNotifyWin(String adId, float price) {
        Phone.note("AdUtils.bidNotifyWin", adId, price);
    }
    public static void bidNotifyLoss(String adId, float price) {
        Phone.note("AdUtils.bidNotifyLoss", adId, price);
    }
    public static void destructCallback(String adId) {
        Phone.note("AdUtils.destructCallback", adId);
        Phone.ads().forget(adId);
    }
    /** Fetches a bid token. */
    public static void notifyAddRequestTiming(String adId, int showType) {
        Phone.ads().fetchToken(
            adId, Phone.answer("AdUtils.notifyAddRequestTiming", "failed", adId, showType));
    }
    public static void show(String adId) {
        Phone.ads().show(adId, Phone.answer("AdUtils.show", "closed", adId));
    }
    /** Makes a banner visible again that was shown before. */
    public static void showBanner(String adId) { Phone.note("AdUtils.showBanner", adId); }
    public static void hideBanner(String adId) { Phone.note("AdUtils.hideBanner", adId); }
    public static void nativeInitGDPRCMP(String ruleset) { Phone.note("AdUtils.nativeInitGDPRCMP", ruleset); }
    public static void nativeAutoShowGDPR() {
        Phone.answerLater(
            "AdUtils.nativeAutoShowGDPR", "accepted", 1.0, AdJniHelper::nativeUpdateGDPRConsent);
    }
    public static void nativeManualShowGDPR() {
        Phone.answerLater(
            "AdUtils.nativeManualShowGDPR", "accepted", 1.0, AdJniHelper::nativeUpdateGDPRConsent);
    }
    public static void setMuteAd(boolean mute) { Phone.note("AdUtils.setMuteAd", mute); }
    public static void setDebugMode(boolean on) { Phone.note("AdUtils.setDebugMode", on); }
    public static void nativeAdShow(String adId) { Phone.note("AdUtils.nativeAdShow", adId); }
    public static void nativeAdClicked(String adId) { Phone.note("AdUtils.nativeAdClicked", adId); }
    public static void nativeAdClosed(String adId) { Phone.note("AdUtils.nativeAdClosed", adId); }
    public static void nativeAdChoiceClicked(String adId) {
        Phone.note("AdUtils.nativeAdChoiceClicked", adId);
    }
    public static void showWithAlpha(String adId, float alpha) {
        Phone.note("AdUtils.showWithAlpha", adId, alpha);
    }
    public static boolean release(String adId) { return Phone.answer("AdUtils.release", false, adId); }
    public static String getNativeAdContent(String adId) {
        return Phone.answer("AdUtils.getNativeAdContent", "", adId);
    }
    public static String getFacebookAdCacheDir() { return Phone.answer("AdUtils.getFacebookAdCacheDir", ""); }
}
