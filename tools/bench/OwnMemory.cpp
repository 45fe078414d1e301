#include "OwnMemory.h"

#include <malloc.h>

#include <atomic>
#include <cstdlib>
#include <new>

static std::atomic<size_t> allocated;

size_t ownMemory() {
    return allocated;
}

// These functions count the memory that is allocated and freed. The forms of `new` and `delete` for arrays
// call them, too. The address sanitiser brings its own functions instead.
#ifndef __SANITIZE_ADDRESS__
void* operator new(size_t size) {
    void* const memory = std::malloc(size > 0 ? size : 1);
    if (!memory) throw std::bad_alloc();
    allocated += malloc_usable_size(memory);
    return memory;
}

void operator delete(void* memory) noexcept {
    allocated -= malloc_usable_size(memory);
    std::free(memory);
}

void operator delete(void* memory, size_t /*size*/) noexcept {
    operator delete(memory);
}
#endif
