package com.facebook.appevents.a;

/** What the ad networks report to the game. Prices are for 1000 shows. */
public final class AdJniHelper {
    private AdJniHelper() {}

    public static native void nativeOnAdStartLoading(String adId);
    public static native void nativeOnAdLoaded(String adId);
    public static native void nativeOnAdLoadError(String adId, boolean flag, String message);
    public static native void nativeOnChangeLoadedState2Failed(String adId);
    /** The network goes on loading by itself: "loaded" or "error" is still to come. */
    public static native void onSdkAdContinue(String adId);
    public static native void nativeOnAdShow(String adId);
    public static native void nativeOnAdmobPaidEvent(String adId, float price);
    public static native void nativeOnAdClicked(String adId);
    /**
     * Comes last for each show of a full-screen ad. When the ad could not be shown, no other report comes.
     */
    public static native void nativeOnAdClosed(String adId);
    public static native void nativeOnVideoAdRewardGot(String adId);
    public static native void nativeCallbackOnPriceReady(String adId, float price);
    public static native void nativeCallbackOnPriceError(String adId, String message);
    public static native void nativeCallbackOnGotEncryptCPM(String adId, String slot);
    /**
     * A full-screen ad is about to cover the game. The ad must wait for one more frame, in which the game
     * hears of it.
     */
    public static native void nativeOnPauseGameByAd();
    public static native void nativeOnGotQueryInfo(String adId, String token);
    public static native void nativeOnGotQueryInfoFailed(String adId);
    public static native void nativeUpdateGDPRConsent();
}
