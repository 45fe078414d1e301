#pragma once

#include <cstddef>
#include <functional>
#include <memory>
#include <type_traits>
#include <utility>

namespace engine {

template <class Signature>
class Handler;

// Holds a function, or none. A function that is replaced or cleared during its own call lives on, with all
// that it captured, until the call has returned. Calling an empty handler does nothing and returns
// `Result()`.
template <class Result, class... Arguments>
class Handler<Result(Arguments...)> {
public:
    using Function = std::function<Result(Arguments...)>;

    Handler() = default;
    Handler(std::nullptr_t) {}
    template <class F>
    requires(!std::is_same_v<std::remove_cvref_t<F>, Handler> && std::is_constructible_v<Function, F>)
        Handler(F&& function) {
        Function stored(std::forward<F>(function));
        if (stored) function_ = std::make_shared<const Function>(std::move(stored));
    }

    explicit operator bool() const { return function_ != nullptr; }

    Result operator()(Arguments... arguments) const {
        const std::shared_ptr<const Function> kept = function_;
        if (!kept) return Result();
        return (*kept)(std::forward<Arguments>(arguments)...);
    }

private:
    std::shared_ptr<const Function> function_;
};

}  // namespace engine
