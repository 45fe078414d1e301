#pragma once

#include <functional>
#include <string>

// The version of the player's data, and the steps that bring older data to the present version.
class LibVersion {
public:
    static int getVersion();  // returns the version of the player's data; 0 before the first `upgrade`

    // Calls `step` if the player's data is older than `version`. Does not change the data's version;
    // `upgrade` does.
    static void isLessThan(int version, const std::function<void()>& step);
    static void upgrade(int version);

    // Returns the key under which the `UserStore` keeps the version.
    static std::string _key() { return "2024_1_27_LibVersion_version"; }
};
