#pragma once
// An error in a step of a visual-logic tree. The step reports it and the tree goes on.

#include <string>

struct ZintraErrorInfo {
    enum Source : int { None = 0, Tree = 1, Manager = 2 };  // the class that found the error

    int errorType = None;
    std::string errorDes;
    // True for errors that are common, such as reading a variable that was never set. Such errors are not
    // logged.
    bool isUsual = false;
};
