package phone;

import com.facebook.appevents.a.AdJniHelper;
import com.facebook.appevents.b.AdSourceUtils;
import common.CallNative;
import engine.Support;
import game.blocks.AppActivity;
import java.io.FileDescriptor;
import java.io.FileOutputStream;
import java.io.PrintStream;
import java.lang.reflect.Method;
import java.lang.reflect.Modifier;
import java.nio.charset.StandardCharsets;
import java.util.Comparator;
import java.util.HashMap;
import java.util.HexFormat;
import java.util.Map;
import java.util.TreeSet;
import java.util.concurrent.FutureTask;
import java.util.function.Consumer;

/**
 * The phone that the app's Java classes run on. Each of their methods tells its name and arguments here and
 * returns what it is given. The game's own side starts it and moves its clock; tests set answers, read the
 * calls and send what a phone would send. A method is named by its simple class name, a dot and its own name.
 */
public final class Phone {
    /** The outcome with which an answer that is due later never comes. */
    public static final String SILENT = "silent";

    private static final int MOST_RECORDS = 10;

    private static final Map<String, String> answers = new HashMap<>();
    private static final CallLog calls = new CallLog();
    private static final PrintStream err =
        new PrintStream(new FileOutputStream(FileDescriptor.err), true, StandardCharsets.UTF_8);

    private static volatile Store store = Store.open("");
    private static volatile Later later = new Later();
    private static volatile AdNetwork ads = new AdNetwork(later);
    private static volatile boolean player;
    /** What another app shows in place of the game, or an empty text. */
    private static volatile String page = "";

    static { System.loadLibrary("game"); }

    private Phone() {}

    // What the game's side and the tests call.

    /**
     * Begins anew. An empty folder keeps the store in memory; `display` tells whether a player sits there.
     */
    public static synchronized void start(String folder, boolean display) {
        answers.clear();
        calls.take();
        later = new Later();
        ads = new AdNetwork(later);
        player = display;
        page = "";
        store.close();
        store = Store.open(folder);
        installTime();
    }

    /**
     * Fixes the answer of a method, or of its calls with one first argument: `Class.method(argument)`. A text
     * that the method cannot return makes it throw.
     */
    public static synchronized void set(String method, String answer) { answers.put(method, answer); }

    /** All calls since the last time, see CallLog. */
    public static synchronized String calls() { return calls.take(); }

    /** Moves the clock on and runs the answers that are due, on this thread. */
    public static void tick(double seconds) { later.tick(seconds); }

    /**
     * Calls a native as the phone would, from this thread or from a new one that is waited for. Arguments are
     * separated by U+001F, one NUL character stands for null, bytes are hex digits.
     */
    public static String send(String method, String arguments, boolean fromJavaThread) throws Exception {
        FutureTask<String> call = new FutureTask<>(() -> callNative(method, arguments.split("\u001f", -1)));
        if (fromJavaThread) {
            new Thread(call).start();
        } else {
            call.run();
        }
        return call.get();
    }

    /** What covers the game, an ad or a page: a title and a text. Else an empty text. */
    public static String screen() { return page.isEmpty() ? ads.screen() : page; }

    /** The player closes that. */
    public static void close() {
        if (page.isEmpty()) {
            ads.close();
        } else {
            page = "";
        }
    }

    // What the app's classes call.

    /** Remembers a call. */
    public static synchronized void note(String method, Object... arguments) {
        calls.add(method, arguments);
        String answer = answerTo(method, arguments);
        if (answer != null) throw new IllegalArgumentException(method + " cannot return " + answer);
    }

    /** Remembers a call and gives its answer: the usual one unless another is set. */
    @SuppressWarnings("unchecked")
    public static synchronized<T> T answer(String method, T usual, Object... arguments) {
        calls.add(method, arguments);
        String answer = answerTo(method, arguments);
        return answer == null ? usual : (T) read(answer, usual.getClass());
    }

    /** A call that is answered later, with the text that is set for it. */
    public static void answerLater(String method, String usual, double seconds, Consumer<String> reply) {
        String text = answer(method, usual);
        if (!text.equals(SILENT)) after(seconds, () -> reply.accept(text));
    }

    /** A call that is answered later in one way only, or never. */
    public static void answerLater(String method, String usual, double seconds, Runnable reply) {
        if (oneOf(answer(method, usual), usual, SILENT).equals(usual)) after(seconds, reply);
    }

    /** Runs an answer when the clock has moved on by so much. */
    public static void after(double seconds, Runnable reply) { later.in(seconds, "", reply); }

    /** Gives the text back when it is one of those that a method knows. */
    static String oneOf(String text, String... known) {
        for (String word : known) {
            if (text.equals(word)) return text;
        }
        throw new IllegalArgumentException(text + " is none of " + String.join(", ", known));
    }

    public static Store store() { return store; }

    public static AdNetwork ads() { return ads; }

    /** Unix seconds of the first start with this store. */
    public static double installTime() {
        return Double.parseDouble(
            store.once("phone.installTime", () -> Long.toString(System.currentTimeMillis() / 1000)));
    }

    /** Shows a dialog as text; the set answer is the number of the button that gets pressed. */
    public static void showDialog(String title, String message, String[] buttons) {
        String pressed = answer("platform.showDialog", "open", title, message, buttons);
        print(title + ": " + message + " [" + String.join("] [", buttons) + "]");
        if (pressed.equals("open") || pressed.equals(SILENT)) return;
        int button = Integer.parseInt(pressed);
        after(0.1, () -> CallNative.nativeDialogCallBack(button));
    }

    /** Covers the game with a page of another app: a title and a text stand in for it, or their keys. */
    public static void openPage(String title, String text) { page = title + "\n\n" + text; }

    /** Covers the game with the best scores that a table was ever told. */
    public static void openRecords(int score, String table) {
        String key = "phone.records/" + table;
        TreeSet<Integer> scores = new TreeSet<>(Comparator.reverseOrder());
        scores.add(score);
        for (String kept : store.getText(key).split(",")) {
            if (!kept.isEmpty()) scores.add(Integer.valueOf(kept));
        }
        String[] best = scores.stream().limit(MOST_RECORDS).map(String::valueOf).toArray(String[] ::new);
        store.set(key, String.join(",", best));
        for (int i = 0; i < best.length; ++i) best[i] = (i + 1) + ".  " + best[i];
        openPage("phone.records", String.join("\n", best));
    }

    /** Opens a web address in the player's browser: the program that plays the phone does it. */
    public static boolean openAddress(String address) { return player && openByHost(address); }
    private static native boolean openByHost(String address);

    /** One line on standard error, in UTF-8 whatever the locale. */
    static void print(String line) { err.print(line + '\n'); }

    private static String answerTo(String method, Object[] arguments) {
        if (answers.isEmpty()) return null;
        String answer = arguments.length == 0 ? null : answers.get(method + "(" + arguments[0] + ")");
        return answer != null ? answer : answers.get(method);
    }

    private static Object read(String text, Class<?> type) {
        if (type == Integer.class || type == int.class) return Integer.valueOf(text);
        if (type == Long.class || type == long.class) return Long.valueOf(text);
        if (type == Float.class || type == float.class) return Float.valueOf(text);
        if (type == Double.class || type == double.class) return Double.valueOf(text);
        if (type == Boolean.class || type == boolean.class)
            return oneOf(text, "true", "false").equals("true");
        if (type == byte[].class) return HexFormat.of().parseHex(text);
        return text;
    }

    private static String callNative(String name, String[] texts) throws Exception {
        int dot = name.indexOf('.');
        for (Class<?> type : new Class<?>[] {CallNative.class, AdJniHelper.class, AdSourceUtils.class,
                 AppActivity.class, Support.class}) {
            if (!type.getSimpleName().equals(name.substring(0, dot))) continue;
            for (Method method : type.getDeclaredMethods()) {
                if (!Modifier.isNative(method.getModifiers())) continue;
                if (!method.getName().equals(name.substring(dot + 1))) continue;
                Class<?>[] types = method.getParameterTypes();
                Object[] arguments = new Object[types.length];
                for (int i = 0; i < types.length; ++i) {
                    arguments[i] = texts[i].equals("\0") ? null : read(texts[i], types[i]);
                }
                Object result = method.invoke(null, arguments);
                return result == null ? "" : result.toString();
            }
        }
        throw new NoSuchMethodException(name);
    }
}
