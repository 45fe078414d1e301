import java.io.IOException;
import java.io.RandomAccessFile;
import java.nio.ByteBuffer;
import java.nio.ByteOrder;

/** Reads parts of large files. The result is null when a part is not completely there. */
public final class BinaryFileUtils {
    private BinaryFileUtils() {}

    /** Returns the last two 32-bit little-endian integers of a file, in the file's order. */
    public static int[] getLastTwoIntegers(String path) {
        byte[] end = read(path, -8, 8);
        if (end == null) return null;
        ByteBuffer numbers = ByteBuffer.wrap(end).order(ByteOrder.LITTLE_ENDIAN);
        return new int[] {numbers.getInt(), numbers.getInt()};
    }

    public static byte[] loadData(String path, int offset, int length) {
        return offset < 0 ? null : read(path, offset, length);
    }

    /** Reads a part of a file. An offset below 0 counts from the end of the file. */
    private static byte[] read(String path, long offset, int length) {
        try (RandomAccessFile file = new RandomAccessFile(path, "r")) {
            long begin = offset < 0 ? file.length() + offset : offset;
            if (begin < 0 || length < 0 || begin + length > file.length()) return null;
            byte[] bytes = new byte[length];
            file.seek(begin);
            file.readFully(bytes);
            return bytes;
        } catch (IOException missing) {
            return null;
        }
    }
}
