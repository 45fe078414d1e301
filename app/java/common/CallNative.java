package common;

/** What the phone tells the game's SDK. */
public final class CallNative {
    private CallNative() {}

    public static native boolean nativeIsKestroHasDeviceId();
    public static native void nativeKestroRequestInterstitialAdMapCallback(String deviceId);
    public static native void nativeKestroInterstitialAdCallback(String position);
    public static native boolean nativeIsHasKestroInterstitialAd(String position);
    public static native void nativeSendMessage2Cpp(String eventName, String message);
    public static native void nativeRemoteConfigFetchComplete();
    /** Tells which button of a dialog was pressed; buttons count from 0. */
    public static native void nativeDialogCallBack(int buttonIndex);
    public static native void nativeSaveSnapshotResult(boolean succeeded, String text1, long number1,
        boolean flag, byte[] data, String text2, long number2, long number3, long number4);
    public static native void nativeLoadSnapshotResult(
        boolean succeeded, String text1, String text2, String text3, long number1, long number2, byte[] data);
    public static native void nativeGameServiceLoginStatus(boolean succeeded, String message);
}
