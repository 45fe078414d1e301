#include "sdk/core/Servers.h"

Servers& Servers::current() {
    static auto& only = *new Servers;
    return only;
}

std::string addressOn(const std::string& host, const std::string& path) {
    if (host.empty()) return "";
    return (host.find("://") == host.npos ? "https://" : "") + host + path;
}
