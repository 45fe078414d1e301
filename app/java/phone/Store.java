package phone;

import java.io.IOException;
import java.io.RandomAccessFile;
import java.nio.charset.StandardCharsets;
import java.nio.file.Files;
import java.nio.file.Path;
import java.nio.file.StandardCopyOption;
import java.util.HashMap;
import java.util.Map;
import java.util.function.Supplier;

/**
 * Texts by key that outlive a killed process. Each write adds a line to the file before it returns, and the
 * last line of a key counts. When the store is opened, the file is written anew with one line for each key.
 * Numbers are kept as text.
 */
public final class Store {
    private final Map<String, String> values = new HashMap<>();
    private RandomAccessFile lock;
    // The file that holds the values; null: new values are kept in memory only.
    private RandomAccessFile file;
    private String unwritten = ""; // lines that could not be written; the next write tries again

    private Store() {}

    /**
     * Opens the store in a folder. New values are lost with the process if the folder's name is empty, if the
     * folder cannot be used, or if another process uses it.
     */
    static Store open(String folder) {
        Store store = new Store();
        if (folder.isEmpty()) return store;
        try {
            Path place = Files.createDirectories(Path.of(folder));
            store.lock = new RandomAccessFile(place.resolve("store.lock").toFile(), "rw");
            boolean ours = store.lock.getChannel().tryLock() != null;
            store.read(place.resolve("store.txt"));
            if (ours) {
                store.rewrite(place);
            } else {
                Phone.print("The phone's store is in use by another process: nothing new is kept");
            }
        } catch (IOException | RuntimeException problem) {
            Phone.print("The phone's store is kept in memory only: " + problem);
        }
        return store;
    }

    synchronized void close() {
        try {
            if (file != null) file.close();
            if (lock != null) lock.close();
        } catch (IOException problem) {
            Phone.print("The phone's store was not closed: " + problem);
        }
        file = null;
        lock = null;
    }

    public synchronized void set(String key, Object value) {
        String text = value.toString();
        if (!text.equals(values.put(key, text)) && file != null) append(line(key, text));
    }

    public synchronized String getText(String key) { return values.getOrDefault(key, ""); }

    public boolean getBool(String key) { return getText(key).equals("true"); }

    /** Returns a stored number. A missing text, or one that is no 32-bit number, gives `absent`. */
    public int getInt(String key, int absent) {
        try {
            return Integer.parseInt(getText(key));
        } catch (NumberFormatException none) {
            return absent;
        }
    }

    public long getLong(String key, long absent) {
        try {
            return Long.parseLong(getText(key));
        } catch (NumberFormatException none) {
            return absent;
        }
    }

    /** Returns the value of a key. If there is none, `maker` makes it, and the store keeps it. */
    public synchronized String once(String key, Supplier<String> maker) {
        if (!values.containsKey(key)) set(key, maker.get());
        return values.get(key);
    }

    private void read(Path path) throws IOException {
        if (!Files.exists(path)) return;
        String text = new String(Files.readAllBytes(path), StandardCharsets.UTF_8);
        int begin = 0, damaged = 0;
        // Leaves out a last line without a line break: the process was killed while it wrote this line.
        for (int end; (end = text.indexOf('\n', begin)) >= 0; begin = end + 1) {
            String[] parts = text.substring(begin, end).split("\t", -1);
            if (parts.length == 2) {
                values.put(unescape(parts[0]), unescape(parts[1]));
            } else {
                ++damaged;
            }
        }
        if (damaged == 0) return;
        Path copy = path.resolveSibling("store.txt.damaged");
        Files.copy(path, copy, StandardCopyOption.REPLACE_EXISTING);
        Phone.print("The phone's store has damaged lines: " + damaged + "; kept as " + copy);
    }

    private void rewrite(Path folder) throws IOException {
        StringBuilder text = new StringBuilder();
        values.forEach((key, value) -> text.append(line(key, value)));
        Path path = folder.resolve("store.new");
        Files.deleteIfExists(path);
        RandomAccessFile fresh = new RandomAccessFile(path.toFile(), "rw");
        try {
            fresh.write(text.toString().getBytes(StandardCharsets.UTF_8));
            fresh.getFD().sync();
            Files.move(path, folder.resolve("store.txt"), StandardCopyOption.ATOMIC_MOVE);
        } catch (IOException problem) {
            fresh.close();
            throw problem;
        }
        file = fresh;
    }

    /**
     * Adds a line to the file. A write that fails is undone, or else the next line would be joined to its
     * rest.
     */
    private void append(String line) {
        boolean known = !unwritten.isEmpty();
        unwritten += line;
        try {
            long length = file.length();
            try {
                file.write(unwritten.getBytes(StandardCharsets.UTF_8));
                unwritten = "";
            } catch (IOException problem) {
                file.setLength(length);
                file.seek(length);
                throw problem;
            }
        } catch (IOException problem) {
            if (!known) Phone.print("The phone's store cannot be written: " + problem);
        }
    }

    private static String line(String key, String value) { return escape(key) + '\t' + escape(value) + '\n'; }

    private static String escape(String text) {
        return text.replace("\\", "\\\\").replace("\t", "\\t").replace("\n", "\\n");
    }

    private static String unescape(String text) {
        if (text.indexOf('\\') < 0) return text;
        StringBuilder plain = new StringBuilder();
        for (int i = 0; i < text.length(); ++i) {
            char letter = text.charAt(i);
            if (letter == '\\' && i + 1 < text.length()) {
                letter = text.charAt(++i);
                letter = letter == 't' ? '\t' : letter == 'n' ? '\n' : letter;
            }
            plain.append(letter);
        }
        return plain.toString();
    }
}
