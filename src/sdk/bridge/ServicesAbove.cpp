/*
 * Creates the shared object on first use and never deletes it.
 */
#include "sdk/bridge/ServicesAbove.h"

ServicesAbove& ServicesAbove::connected() {
    static auto& only = *new ServicesAbove;
    return only;
}
