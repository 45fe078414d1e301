#pragma once
// Reference-counted objects: nodes, actions, frames, listeners and many classes of the game.

#include <memory>
#include <new>
#include <type_traits>
#include <utility>

namespace engine {

// A reference-counted object. Its count starts at 1. Whoever keeps the object calls `retain`, and later
// `release`. The last `release` destroys the object at once, unless a KeepAlive protects it. During the
// destruction `retain` and `release` do nothing. An object that was never autoreleased may also be deleted by
// hand or held by a standard shared pointer.
class Ref {
public:
    Ref() = default;
    Ref(const Ref&) = delete;
    Ref& operator=(const Ref&) = delete;
    virtual ~Ref();

    // Called by `createObject`, right after the constructor. Subclasses that may fail, or have something to
    // set up, have an `init` of their own, which may take arguments.
    bool init() { return true; }

    void retain() {
        if (!dying_) ++count_;
    }
    void release() {
        if (!dying_ && --count_ == 0) destroy();
    }

    // Hands one reference over to the release pool, which releases it at the end of the frame.
    Ref* autorelease();

    unsigned getReferenceCount() const { return count_; }

protected:
    // After this call `retain` and `release` do nothing, and weak pointers to the object are null.
    // Destructors call this before they call other code.
    void ignoreReferences() {
        dying_ = true;
        life_.reset();
    }

private:
    friend class KeepAlive;
    void destroy();

    template <class T>
    friend class WeakPtr;

    // Returns a token that expires when the object is destroyed, so that weak pointers notice it. Returns
    // null while the object is being destroyed.
    std::shared_ptr<const void> getLife() const;

    unsigned count_ = 1;
    bool dying_ = false;
    mutable std::shared_ptr<const void> life_;  // the token that `getLife` returns; made when first asked for
};

// Makes an object, calls its `init` and hands it to the release pool. The arguments go to the constructor if
// it takes them, and otherwise to `init`. Returns null when memory runs out or `init` returns false. Nearly
// all static `create` functions use this.
template <class T, class... Arguments>
T* createObject(Arguments&&... arguments) {
    T* object;
    bool isReady;
    if constexpr (std::is_constructible_v<T, Arguments...>) {
        static_assert(
            sizeof...(Arguments) == 0 || !requires { object->init(std::forward<Arguments>(arguments)...); },
            "either the constructor or `init` takes the arguments");
        object = new (std::nothrow) T(std::forward<Arguments>(arguments)...);
        isReady = object && object->init();
    } else {
        object = new (std::nothrow) T();
        isReady = object && object->init(std::forward<Arguments>(arguments)...);
    }
    if (isReady) {
        object->autorelease();
        return object;
    }
    if (object) object->release();
    return nullptr;
}

// A smart pointer that retains its object. It may be null.
template <class T>
class RefPtr {
public:
    RefPtr() = default;
    RefPtr(T* object) : object_(object) {
        if (object_) object_->retain();
    }
    RefPtr(const RefPtr& other) : RefPtr(other.object_) {}
    RefPtr(RefPtr&& other) noexcept : object_(std::exchange(other.object_, nullptr)) {}
    ~RefPtr() { reset(); }

    // Releases the old object last, because its destructor may look at this pointer.
    RefPtr& operator=(RefPtr other) noexcept {
        std::swap(object_, other.object_);
        return *this;
    }

    void reset() {
        if (T* old = std::exchange(object_, nullptr)) old->release();
    }

    T* get() const { return object_; }
    T* operator->() const { return object_; }
    T& operator*() const { return *object_; }
    operator T*() const { return object_; }

private:
    T* object_ = nullptr;
};

// Keeps an object alive while the engine calls other code that may release the object. The reference count
// does not change. If the last reference is released during the call, the object is destroyed after the call.
// If the object is deleted by hand during the call, the KeepAlive forgets it. For local variables only.
class KeepAlive {
public:
    explicit KeepAlive(Ref* object = nullptr) : object_(object), outer_(innermost) { innermost = this; }
    KeepAlive(const KeepAlive&) = delete;
    KeepAlive& operator=(const KeepAlive&) = delete;
    ~KeepAlive() {
        innermost = outer_;
        end();
    }

    // `begin` starts to protect an object. `end` stops protecting it, and destroys it if its last reference
    // was released meanwhile.
    void begin(Ref* object) { object_ = object; }
    void end() {
        if (released_) destroy();
        object_ = nullptr;
    }

private:
    friend class Ref;
    static constinit thread_local KeepAlive* innermost;
    void destroy();

    Ref* object_ = nullptr;
    bool released_ = false;  // whether the object's last reference was released while it was protected
    KeepAlive* outer_;
};

}  // namespace engine
