#include "sdk/core/Servers.h"

Servers& Servers::inUse() {
    static auto& only = *new Servers;
    return only;
}
