#pragma once
// A list that is walked once a pass, while the calls made from it add, pause and remove entries.

#include <algorithm>
#include <cstddef>
#include <memory>
#include <utility>
#include <vector>

namespace engine {

struct PassEntry {
    bool paused = false;
    bool fresh = true;  // has not been called since it was made or resumed: its next pass counts 0 s
    bool removed = false;
    int calls = 0;  // under way
    size_t slot = 0;

    void pause(bool pause) {
        if (paused && !pause) fresh = true;
        paused = pause;
    }
};

// Entries stay where they are in memory. One that is removed in its own call lives until that call has
// returned; one that is added during a walk takes part in the next.
template <class Entry>
class PassList {
public:
    Entry* add(std::unique_ptr<Entry> entry) {
        entry->slot = slots_.size();
        slots_.push_back(std::move(entry));
        return slots_.back().get();
    }

    void remove(Entry* entry) {
        entry->removed = true;
        if (entry->calls > 0) return;
        const std::unique_ptr<Entry> gone = std::move(slots_[entry->slot]);
        ++holes_;
        if (holes_ > slots_.size() / 2) closeHoles();
    }

    // Changes the order of later walks; not to be called during one.
    template <class Less>
    void stableSort(Less less) {
        closeHoles();
        std::stable_sort(slots_.begin(), slots_.end(),
                         [&](const auto& a, const auto& b) { return less(*a, *b); });
        for (size_t i = 0; i < slots_.size(); ++i) slots_[i]->slot = i;
    }

    bool isWalked() const { return walks_ > 0; }

    // Takes part in a pass: who is on the list when the walk is made is called by `each`.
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

        template <class Call>
        void each(Call call) {
            for (size_t i = 0; i < count_; ++i) {
                Entry* entry = list_.slots_[i].get();
                if (!entry || entry->paused || entry->removed) continue;
                ++entry->calls;
                call(*entry);
                if (--entry->calls == 0 && entry->removed) list_.remove(entry);
            }
        }

    private:
        PassList& list_;
        size_t count_;
    };

private:
    void closeHoles() {
        if (walks_ > 0 || holes_ == 0) return;
        holes_ = 0;
        std::erase(slots_, nullptr);
        for (size_t i = 0; i < slots_.size(); ++i) slots_[i]->slot = i;
    }

    std::vector<std::unique_ptr<Entry>> slots_;
    size_t holes_ = 0;
    int walks_ = 0;
};

}  // namespace engine
