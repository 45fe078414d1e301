#pragma once

extern const char* const testFolder;     // where the sources of this test program lie
extern const char* const programFolder;  // where all programs of the build are
