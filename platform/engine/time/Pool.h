#pragma once

#include <cstddef>
#include <memory>
#include <new>
#include <vector>

namespace engine {

// Holds the memory of many objects of one type. Those made one after the other mostly lie side by side. All
// objects must be destroyed before the pool.
template <class T>
class Pool {
public:
    T* make() {
        if (!free_) addBlock();
        Cell* cell = free_;
        free_ = cell->next;
        return new (cell->memory) T;
    }
    void destroy(T* object) {
        object->~T();
        Cell* cell = new (object) Cell;
        cell->next = free_;
        free_ = cell;
    }

private:
    union Cell {
        Cell* next;
        alignas(T) std::byte memory[sizeof(T)];
    };

    void addBlock() {
        constexpr size_t cells = 64;
        blocks_.push_back(std::make_unique<Cell[]>(cells));
        for (size_t i = cells; i-- > 0;) {
            Cell& cell = blocks_.back()[i];
            cell.next = free_;
            free_ = &cell;
        }
    }

    std::vector<std::unique_ptr<Cell[]>> blocks_;
    Cell* free_ = nullptr;
};

}  // namespace engine
