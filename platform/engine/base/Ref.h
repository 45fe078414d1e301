#pragma once
// Counted objects: nodes, actions, frames, listeners and many classes of the game.

#include <memory>
#include <new>
#include <utility>

namespace engine {

// A new object has count 1. Whoever keeps one retains it and releases it later; the last release destroys it
// inside the call. An object under destruction ignores both. One that was never autoreleased may also be
// deleted by hand or live in a standard shared pointer.
class Ref {
public:
    Ref() = default;
    Ref(const Ref&) = delete;
    Ref& operator=(const Ref&) = delete;
    virtual ~Ref();

    void retain() {
        if (!dying_) ++count_;
    }
    void release() {
        if (!dying_ && --count_ == 0) destroy();
    }

    // Gives one reference to the release pool, which lets go of it at the end of the frame.
    Ref* autorelease();

    unsigned getReferenceCount() const { return count_; }

protected:
    // For destructors that still call out: whoever retains and releases the object from now on changes
    // nothing, and nobody finds it by a weak pointer.
    void ignoreReferences() {
        dying_ = true;
        life_.reset();
    }

private:
    friend class KeepAlive;
    void destroy();

    template <class T>
    friend class WeakPtr;

    // Ends with the object; null when that is ending.
    std::shared_ptr<const void> getLife() const;

    unsigned count_ = 1;
    bool dying_ = false;
    mutable std::shared_ptr<const void> life_;  // made for the first weak pointer
};

// Allocates, constructs and initialises an object and hands it to the release pool. Null when memory runs out
// or `init` gives false. Every static `create` is this call.
template <class T, class... Arguments>
T* createObject(Arguments&&... arguments) {
    T* object = new (std::nothrow) T();
    if (!object) return nullptr;
    if (!object->init(std::forward<Arguments>(arguments)...)) {
        object->release();
        return nullptr;
    }
    object->autorelease();
    return object;
}

// Holds one reference to an object, or none.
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

    // The old object is released last: its destructor may look at this pointer.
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

// Keeps an object alive while the engine calls into foreign code, without counting as a reference: whoever
// asks for the count sees the true one. When the last reference goes meanwhile, the object is destroyed at
// the end of the call. One that is deleted by hand is let go of, and nothing of it is read afterwards. Lives
// on the stack only.
class KeepAlive {
public:
    explicit KeepAlive(Ref* object = nullptr) : object_(object), outer_(innermost) { innermost = this; }
    KeepAlive(const KeepAlive&) = delete;
    KeepAlive& operator=(const KeepAlive&) = delete;
    ~KeepAlive() {
        innermost = outer_;
        end();
    }

    // Turns to another object for the next call, and ends that call.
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
    bool released_ = false;  // the last reference has gone meanwhile
    KeepAlive* outer_;
};

}  // namespace engine
