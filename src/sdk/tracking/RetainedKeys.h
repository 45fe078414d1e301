#pragma once
// Where the tracker of returning players keeps its numbers in the Java side's store. "Long" ones have
// accessors of their own there.

struct RetainedKeys {
    static constexpr char lastLoginDay[] = "ReturnLastLoginDay";  // long; the next daily report is about it
    static constexpr char sendDay[] = "ReturnIntervalSendDay2";   // long; last confirmed report
    static constexpr char serverLoginDate[] = "ReturnServerLoginDate2";  // long; the server's first answer
    static constexpr char deviceInfoSent[] = "c01_sdi";                  // int
    static constexpr char deviceIdSent[] = "c0_isgif";                   // int
};
