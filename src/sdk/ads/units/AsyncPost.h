#pragma once

#include <httplib.h>

#include <functional>
#include <string>

namespace ad {

// Posts `body`, a JSON text, to a server without holding up the caller. The host is written as in `Servers`.
// The callback runs on a worker thread. It gets an empty result if no answer came.
void asyncPost(const std::string& host, const std::string& path, const std::string& body,
               std::function<void(const httplib::Result&)> callback);

}  // namespace ad
