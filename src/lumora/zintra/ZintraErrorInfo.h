#pragma once
// What went wrong in a step of a visual-logic tree. The step notes it and the tree goes on.

#include <string>

struct ZintraErrorInfo {
    enum Source : int { None = 0, Tree = 1, Manager = 2 };  // who found it

    int errorType = None;
    std::string errorDes;
    bool isUsual = false;  // trees ask for what may not be there, and go on with nothing: no line in the log
};
