#pragma once

#include <algorithm>
#include <cstddef>
#include <cstdint>
#include <vector>

#include "engine/time/Pool.h"

namespace engine {

struct PassEntry {
    bool paused = false;
    bool fresh = true;  // true until the first call after the entry was made or resumed
    bool removed = false;
    uint32_t slot = 0;

    void pause(bool pause) {
        if (paused && !pause) fresh = true;
        paused = pause;
    }

    // Returns how many seconds this pass brings the entry: `passTime`, or 0 in the first pass after the entry
    // was made or resumed.
    float timeOf(float passTime) {
        if (!fresh) return passTime;
        fresh = false;
        return 0;
    }
};

// A list of entries that are called one after the other in each pass, such as once a frame. These calls may
// add, pause and remove entries. Entries do not move in memory. An entry that is removed in its own call
// lives until that call has returned. An entry that is added during a pass is called from the next pass on.
template <class Entry>
class PassList {
public:
    PassList() = default;
    PassList(const PassList&) = delete;
    PassList& operator=(const PassList&) = delete;
    ~PassList() {
        for (Entry* entry : slots_) {
            if (entry) pool_.destroy(entry);
        }
    }

    // Adds an empty entry at the end of the list and returns it, so that the caller can fill it in.
    Entry* add() {
        Entry* entry = pool_.make();
        entry->slot = static_cast<uint32_t>(slots_.size());
        slots_.push_back(entry);
        return entry;
    }

    void remove(Entry* entry) {
        entry->removed = true;
        if (isCalled(entry)) return;
        slots_[entry->slot] = nullptr;
        ++holes_;
        if (holes_ > slots_.size() / 2) closeHoles();
        pool_.destroy(entry);  // comes last, since the entry's destructor may run code that uses the list
    }

    // Sorts the entries. Later passes call them in the new order. Must not be called during a pass.
    template <class Less>
    void stableSort(Less less) {
        closeHoles();
        std::stable_sort(slots_.begin(), slots_.end(),
                         [&](const Entry* a, const Entry* b) { return less(*a, *b); });
        numberSlots();
    }

    bool isWalked() const { return walks_ > 0; }

    // One pass over the list. `each` calls the function with every entry that was on the list when the Walk
    // was made. An entry that is paused or removed when its turn comes is left out.
    class Walk {
    public:
        explicit Walk(PassList& list) : list_(list) {
            list_.closeHoles();
            ++list_.walks_;
            count_ = list_.slots_.size();
        }
        Walk(const Walk&) = delete;
        Walk& operator=(const Walk&) = delete;
        ~Walk() { --list_.walks_; }

        template <class Function>
        void each(Function function) {
            Call present{nullptr, list_.calls_};
            list_.calls_ = &present;
            for (size_t i = 0; i < count_; ++i) {
                Entry* entry = list_.slots_[i];
                if (!entry || entry->paused || entry->removed) continue;
                present.entry = entry;
                function(*entry);
                if (!entry->removed) continue;
                present.entry = nullptr;
                list_.remove(entry);
            }
            list_.calls_ = present.outer;
        }

    private:
        PassList& list_;
        size_t count_;
    };

private:
    // A call of an entry that has not returned yet. `outer` is the call from within which this call was made,
    // or null.
    struct Call {
        const Entry* entry;
        Call* outer;
    };
    bool isCalled(const Entry* entry) const {
        const Call* call = calls_;
        while (call && call->entry != entry) call = call->outer;
        return call;
    }

    void closeHoles() {
        if (walks_ > 0 || holes_ == 0) return;
        holes_ = 0;
        std::erase(slots_, nullptr);
        numberSlots();
    }
    void numberSlots() {
        for (uint32_t i = 0; i < slots_.size(); ++i) slots_[i]->slot = i;
    }

    Pool<Entry> pool_;
    std::vector<Entry*> slots_;
    size_t holes_ = 0;
    int walks_ = 0;
    Call* calls_ = nullptr;
};

}  // namespace engine
