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
 * The phone that the app's Java classes run on. Each of their methods reports its name and arguments here and
 * returns the answer that it gets. The game's own side starts the phone and moves its clock; tests set
 * answers, read the calls and send what a phone would send. A method is named by its simple class name, a dot
 * and its own name.
 */
public final class Phone {
    /** When this is set as the answer of a method that answers later, the answer never comes. */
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
    /** What another app shows in place of the game; empty when there is none. */
    private static volatile String page = "";

    static { System.loadLibrary("game"); }

    private Phone() {}

    // ---- Functions for the game and the tests.

    /**
     * Starts the phone anew. The store is kept in the folder, or only in memory when its name is empty.
     * `display` tells whether there is a player, whose browser can be opened.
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
     * Sets the answer of a method: for all its calls, or with `Class.method(argument)` for those with this
     * first argument. If the method cannot return this text, its next call throws.
     */
    public static synchronized void set(String method, String answer) { answers.put(method, answer); }

    /** Returns all calls since this function was last called, in the form that CallLog describes. */
    public static synchronized String calls() { return calls.take(); }

    /** Moves the clock on and runs the answers that are due, on the calling thread. */
    public static void tick(double seconds) { later.tick(seconds); }

    /**
     * Calls a native method as the phone would and returns its result. It runs on the calling thread, or with
     * `fromJavaThread` on a new one. Arguments are separated by U+001F, one NUL character stands for null,
     * and bytes are hex digits.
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

    /** Returns the title and the text of the ad or page that covers the game; empty when nothing does. */
    public static String screen() { return page.isEmpty() ? ads.screen() : page; }

    /** Closes the ad or page that covers the game, as the player would. */
    public static void close() {
        if (page.isEmpty()) {
            ads.close();
        } else {
            page = "";
        }
    }

    // ---- Functions for the app's classes.

    /** Remembers a call of a method that returns nothing. */
    public static synchronized void note(String method, Object... arguments) {
        calls.add(method, arguments);
        String answer = answerTo(method, arguments);
        if (answer != null) throw new IllegalArgumentException(method + " cannot return " + answer);
    }

    /** Remembers a call and returns its answer: the usual one, unless another was set. */
    @SuppressWarnings("unchecked")
    public static synchronized<T> T answer(String method, T usual, Object... arguments) {
        calls.add(method, arguments);
        String answer = answerTo(method, arguments);
        return answer == null ? usual : (T) read(answer, usual.getClass());
    }

    /** Remembers a call and answers it some seconds later, with the usual text unless another was set. */
    public static void answerLater(String method, String usual, double seconds, Consumer<String> reply) {
        String text = answer(method, usual);
        if (!text.equals(SILENT)) after(seconds, () -> reply.accept(text));
    }

    /** Remembers a call and answers it some seconds later, or never when SILENT was set as its answer. */
    public static void answerLater(String method, String usual, double seconds, Runnable reply) {
        if (oneOf(answer(method, usual), usual, SILENT).equals(usual)) after(seconds, reply);
    }

    /** Runs an answer after so many seconds of the phone's clock. */
    public static void after(double seconds, Runnable reply) { later.in(seconds, "", reply); }

    /** Returns the text when it is one of the known ones, else throws. */
    static String oneOf(String text, String... known) {
        for (String word : known) {
            if (text.equals(word)) return text;
        }
        throw new IllegalArgumentException(text + " is none of " + String.join(", ", known));
    }

    public static Store store() { return store; }

    public static AdNetwork ads() { return ads; }

    /** Returns when the phone was first started with this store, in Unix seconds. */
    public static double installTime() {
        return Double.parseDouble(
            store.once("phone.installTime", () -> Long.toString(System.currentTimeMillis() / 1000)));
    }

    /**
     * Prints a dialog. The answer that is set for it is the number of the button that gets pressed; without
     * one the dialog stays open.
     */
    public static void showDialog(String title, String message, String[] buttons) {
        String pressed = answer("platform.showDialog", "open", title, message, buttons);
        print(title + ": " + message + " [" + String.join("] [", buttons) + "]");
        if (pressed.equals("open") || pressed.equals(SILENT)) return;
        int button = Integer.parseInt(pressed);
        after(0.1, () -> CallNative.nativeDialogCallBack(button));
    }

    /**
     * Covers the game with a page of another app, which shows only a title and a text. Both may also be keys
     * of texts.
     */
    public static void openPage(String title, String text) { page = title + "\n\n" + text; }

    /** Adds a score to a table and covers the game with the best scores of the table. */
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

    /**
     * Opens a web address in the player's browser, with the help of the program that plays the phone. False
     * when that fails or there is no player.
     */
    public static boolean openAddress(String address) { return player && openByHost(address); }
    private static native boolean openByHost(String address);

    /** Prints a line on standard error, in UTF-8 whatever the locale. */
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
