package engine;

import java.util.Locale;
import phone.Phone;

/** What the game's engine itself needs of the phone. */
public final class Support {
    private Support() {}

    public static void vibrate(int first, int second) { Phone.note("Support.vibrate", first, second); }
    public static String getPackageName() { return Phone.answer("Support.getPackageName", "game.blocks"); }
    /** Returns two letters, such as "en". */
    public static String getCurrentLanguage() {
        String language = Locale.getDefault().getLanguage();
        return Phone.answer("Support.getCurrentLanguage", language.isEmpty() ? "en" : language);
    }
    public static boolean openURL(String address) {
        return Phone.answer("Support.openURL", Phone.openAddress(address), address);
    }

    /** Writes a text into the game's own store. The game looks there for the advertising id. */
    public static native void nativeSetUserText(String key, String value);
}
