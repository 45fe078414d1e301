#include "sdk/core/Servers.h"

Servers& Servers::current() {
    static auto& only = *new Servers;
    return only;
}

std::string addressOn(std::string host, const std::string& path) {
    if (host.empty()) return "";
    // If the path begins with "/" or with a port, as in ":8080/page", the host must not end in "/".
    const bool isComplete = path.empty() || path[0] == '/' || path[0] == ':';
    while (isComplete && host.ends_with('/')) host.pop_back();
    return withProtocol(host) + path;
}

std::string withProtocol(const std::string& address) {
    return (address.find("://") == address.npos ? "https://" : "") + address;
}
