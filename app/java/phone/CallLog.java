package phone;

import java.util.ArrayDeque;
import java.util.HexFormat;

/**
 * The calls that the game made, oldest first. As text, calls are separated by U+001E, and the name and the
 * arguments of each call by U+001F. A list of texts counts as one argument for each text, and bytes are
 * written as hex digits.
 */
final class CallLog {
    private static final int MOST_CALLS = 10_000;
    /**
     * The most characters that the log holds; older calls are dropped. Some arguments are whole documents.
     */
    private static final int MOST_CHARACTERS = 4_000_000;

    private final ArrayDeque<String> calls = new ArrayDeque<>();
    private int characters;

    void add(String method, Object[] arguments) {
        StringBuilder call = new StringBuilder(method);
        for (Object argument : arguments) {
            if (argument instanceof String[] texts) {
                for (String text : texts) call.append('\u001f').append(text);
            } else if (argument instanceof byte[] bytes) {
                call.append('\u001f').append(HexFormat.of().formatHex(bytes));
            } else {
                call.append('\u001f').append(argument);
            }
        }
        calls.add(call.toString());
        characters += call.length();
        while (calls.size() > MOST_CALLS || characters > MOST_CHARACTERS) {
            characters -= calls.remove().length();
        }
    }

    /** Returns the calls and forgets them. */
    String take() {
        String text = String.join("\u001e", calls);
        calls.clear();
        characters = 0;
        return text;
    }
}
