#pragma once

extern const char* const testFolder;  // where the sources of this test program lie
