package phone;

import java.util.Comparator;
import java.util.TreeSet;

/** Keeps answers until their time has come, and then runs them. Only `tick` moves the clock. */
final class Later {
    /** Seconds by which an answer may come early: ten ticks of 0.1 add up to a little less than 1. */
    private static final double TOLERANCE = 1e-6;

    private record Answer(double due, long order, String topic, Runnable action) {}

    private final TreeSet<Answer> waiting =
        new TreeSet<>(Comparator.comparingDouble(Answer::due).thenComparingLong(Answer::order));
    private double now;
    private long asked;

    synchronized double now() { return now; }

    /** Runs the action when the clock reaches this time, unless `drop` is called with its topic before. */
    synchronized void at(double time, String topic, Runnable action) {
        waiting.add(new Answer(time, asked++, topic, action));
    }

    synchronized void in(double seconds, String topic, Runnable action) { at(now + seconds, topic, action); }

    synchronized void drop(String topic) { waiting.removeIf(answer -> answer.topic.equals(topic)); }

    /**
     * Moves the clock on and runs all answers that are due, earlier ones first. Answers that are added
     * meanwhile wait for the next tick. An answer that fails is logged, and the others still run.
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
