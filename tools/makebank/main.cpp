// Makes a sound bank, `<bank>.bnk`, and the list of its names, `<bank>.txt`, from a folder that holds the
// sounds and a "bank.json". Sounds may also lie in a folder that several banks share.

#include <cstdio>

#include "soundengine/Bank.h"

int main(int count, char** arguments) {
    if (count != 3 && count != 4) {
        fputs("usage: makebank <folder> <bank> [<shared sounds>]\n", stderr);
        return 2;
    }
    const std::string mistake =
        soundengine::makeBank(arguments[1], arguments[2], count == 4 ? arguments[3] : "");
    if (!mistake.empty()) fprintf(stderr, "makebank: %s\n", mistake.c_str());
    return mistake.empty() ? 0 : 1;
}
