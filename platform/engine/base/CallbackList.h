#pragma once

#include <functional>
#include <memory>
#include <mutex>
#include <vector>

namespace engine {

template <class Signature>
class CallbackList;

// A list of functions. Calling the list calls all its functions, in the order in which they were appended.
// Any thread may call the list or append to it, and so may the functions themselves. A function that is
// appended during a call is called from the next call on.
template <class... Arguments>
class CallbackList<void(Arguments...)> {
public:
    using Function = std::function<void(Arguments...)>;

    void append(Function function) {
        std::lock_guard guard(lock_);
        auto longer = std::make_shared<Functions>(*functions_);
        longer->push_back(std::move(function));
        functions_ = std::move(longer);
    }

    // Calls all functions in order, each with its own copy of the arguments.
    void operator()(Arguments... arguments) const {
        // This call uses the present list, even if `append` replaces it meanwhile.
        const auto functions = current();
        for (const Function& function : *functions) {
            if (function) function(arguments...);
        }
    }

private:
    using Functions = std::vector<Function>;

    std::shared_ptr<const Functions> current() const {
        std::lock_guard guard(lock_);
        return functions_;
    }

    mutable std::mutex lock_;
    std::shared_ptr<const Functions> functions_ = std::make_shared<Functions>();
};

}  // namespace engine
