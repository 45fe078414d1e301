#pragma once

#include <string>

// An error in a step of a visual-logic tree. The step reports it and the tree goes on.
struct ZintraErrorInfo {
    // The class that found the error. `None` means that there is no error.
    enum Source : int { None = 0, Tree = 1, Manager = 2 };

    int errorType = None;
    std::string errorDes;
    // True for errors that are common, such as reading a variable that was never set. Such errors are not
    // logged.
    bool isUsual = false;
};
