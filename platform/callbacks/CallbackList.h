#pragma once
// Functions that are called in the order in which they were appended.

#include <functional>
#include <memory>
#include <mutex>
#include <vector>

template <class Signature>
class CallbackList;

// Safe from any thread. No lock is held while a function runs, so it may append further ones and call the
// list again; a newcomer is first called by the next call.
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

    // Every function gets a copy of the arguments of its own.
    void operator()(Arguments... arguments) const {
        const auto functions = current();  // appending replaces the list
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
