package game.blocks;

import phone.Phone;

/**
 * The app's activity: a store in which two texts together name a value, and the app's notices to the game.
 */
public final class AppActivity {
    private AppActivity() {}

    public static boolean beOfferWallPlayer() { return Phone.answer("AppActivity.beOfferWallPlayer", false); }
    public static int getABTestManual() { return Phone.answer("AppActivity.getABTestManual", -1); }
    public static void putIntForKey(String first, String second, int value) {
        Phone.note("AppActivity.putIntForKey", first, second, value);
        Phone.store().set(first + "/" + second, value);
    }
    public static void putStringForKey(String first, String second, String value) {
        Phone.note("AppActivity.putStringForKey", first, second, value);
        Phone.store().set(first + "/" + second, value);
    }
    public static int getIntForKey(String first, String second) {
        return Phone.answer(
            "AppActivity.getIntForKey", Phone.store().getInt(first + "/" + second, -1), first, second);
    }
    public static String getStringForKey(String first, String second) {
        return Phone.answer(
            "AppActivity.getStringForKey", Phone.store().getText(first + "/" + second), first, second);
    }

    public static native void CPPNotiFun(String eventName, String jsonText);
}
