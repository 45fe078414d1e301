package phone;

import java.util.Comparator;
import java.util.TreeSet;

/** Answers that wait for their time, on a clock that only `tick` moves. */
final class Later {
    /** Ticks of a tenth add up to a little less than a whole. */
    private static final double TOLERANCE = 1e-6;

    private record Answer(double due, long order, String topic, Runnable action) {}

    private final TreeSet<Answer> waiting =
        new TreeSet<>(Comparator.comparingDouble(Answer::due).thenComparingLong(Answer::order));
    private double now;
    private long asked;

    synchronized double now() { return now; }

    /** Answers are dropped by their topic. */
    synchronized void at(double time, String topic, Runnable action) {
        waiting.add(new Answer(time, asked++, topic, action));
    }

    synchronized void in(double seconds, String topic, Runnable action) { at(now + seconds, topic, action); }

    synchronized void drop(String topic) { waiting.removeIf(answer -> answer.topic.equals(topic)); }

    /**
     * Runs what is due, by time, then by order of asking. What is asked for meanwhile waits for the next
     * tick. An answer that fails costs a line and stops no other.
     */
    void tick(double seconds) {
        long end = pass(seconds);
        for (Answer answer = takeDue(end); answer != null; answer = takeDue(end)) {
            try {
                answer.action.run();
            } catch (Throwable problem) {
                Phone.print("An answer of the phone failed: " + problem);
            }
        }
    }

    private synchronized long pass(double seconds) {
        now += seconds;
        return asked;
    }

    private synchronized Answer takeDue(long end) {
        for (Answer answer : waiting) {
            if (answer.due > now + TOLERANCE) return null;
            if (answer.order >= end) continue;
            waiting.remove(answer);
            return answer;
        }
        return null;
    }
}
