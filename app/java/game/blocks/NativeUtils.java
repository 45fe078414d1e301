package game.blocks;

import java.util.UUID;
import phone.Phone;

/** What the game's screens ask of the app: names, rating, sharing, mail, captured pictures. */
public final class NativeUtils {
    private NativeUtils() {}

    public static String getAppName() { return Phone.answer("NativeUtils.getAppName", "Blocks"); }
    public static String getCurVersion() { return Phone.answer("NativeUtils.getCurVersion", "1.2.9"); }
    public static String getPackNameStr() {
        return Phone.answer("NativeUtils.getPackNameStr", "game.blocks");
    }
    public static String getInstallationUUID() {
        String id = Phone.store().once("phone.installationId", () -> UUID.randomUUID().toString());
        return Phone.answer("NativeUtils.getInstallationUUID", id);
    }
    public static void showHighScore(int score, String leaderboard) {
        Phone.note("NativeUtils.showHighScore", score, leaderboard);
        Phone.openRecords(score, leaderboard);
    }
    public static void ShowShare(String text) {
        Phone.note("NativeUtils.ShowShare", text);
        Phone.openPage("phone.share", text);
    }
    public static void sendMail(String address, String subject, String body) {
        Phone.note("NativeUtils.sendMail", address, subject, body);
        Phone.openPage("phone.mail", address + "\n\n" + subject + "\n\n" + body);
    }
    public static void goRating() {
        Phone.note("NativeUtils.goRating");
        Phone.openPage("phone.store", "phone.rate");
    }
    public static void showEvaluateDialogForDefault() {
        Phone.note("NativeUtils.showEvaluateDialogForDefault");
    }
    public static String getUmAppKey() { return Phone.answer("NativeUtils.getUmAppKey", ""); }
    public static void goMoreApp(String text) { Phone.note("NativeUtils.goMoreApp", text); }
    public static String getDeviceInfo() { return Phone.answer("NativeUtils.getDeviceInfo", ""); }
    public static boolean isAppInstalled(String packageName) {
        return Phone.answer("NativeUtils.isAppInstalled", false, packageName);
    }
    public static void goToAppStore(String text) { Phone.note("NativeUtils.goToAppStore", text); }
    public static String GetUMConfig(String key) { return Phone.answer("NativeUtils.GetUMConfig", "", key); }
    public static String getCrashKey() { return Phone.answer("NativeUtils.getCrashKey", ""); }
    public static String getSdkChannel() { return Phone.answer("NativeUtils.getSdkChannel", ""); }
    public static void sendGpCustomEvent(String name, int value) {
        Phone.note("NativeUtils.sendGpCustomEvent", name, value);
    }
    public static void setScreenKeepOn() { Phone.note("NativeUtils.setScreenKeepOn"); }
    public static void createSaveImg(String first, String second) {
        Phone.note("NativeUtils.createSaveImg", first, second);
    }
    public static void createShareImg(String first, String second) {
        Phone.note("NativeUtils.createShareImg", first, second);
    }
    /** Takes the two texts in the opposite order to createSaveImg. */
    public static void createSaveMp4(String second, String first, int number) {
        Phone.note("NativeUtils.createSaveMp4", second, first, number);
    }
    /** Takes the two texts in the opposite order to createShareImg. */
    public static void createShareMp4(String second, String first, int number) {
        Phone.note("NativeUtils.createShareMp4", second, first, number);
    }
    public static int getDeviceMemory() { return Phone.answer("NativeUtils.getDeviceMemory", 4096); }
    public static String getPrefXmlSizeInfo() { return Phone.answer("NativeUtils.getPrefXmlSizeInfo", ""); }
}
