/*
 * Keeps listeners in tables by kind, by listener and by node, and calls them in a sorted order.
 * Each dispatch takes its own sorted list of turns from `turnsOf` and asks `hears` again before
 * each call, so handlers may add and remove listeners meanwhile. A touch that begins is offered to
 * the touch listeners, and those that claim it are noted in its `Finger`. Later phases go only to
 * these claims, until the touch ends or is cancelled. All tables share the same `Entry` objects,
 * whose `removed` flag also reaches dispatches that are already under way.
 */
#include "engine/events/EventDispatcher.h"

#include <algorithm>
#include <unordered_map>
#include <vector>

#include "engine/scene/Director.h"
#include "engine/scene/DrawPlace.h"
#include "engine/scene/Scene.h"
#include "engine/services/Log.h"

namespace engine {
namespace {

// Shared by the tables, the turns of a running dispatch and the claims, so the listener stays
// retained until the last of them lets go.
struct Entry {
    RefPtr<EventListener> listener;
    Node* node = nullptr;  // the node that the listener belongs to; null for one with a fixed priority
    int priority = 0;
    uint64_t serial = 0;
    bool removed = false;
};
using EntryPtr = std::shared_ptr<Entry>;
using Entries = std::vector<EntryPtr>;  // listeners in the order in which they were added

// A listener with its place in the order of calls.
struct Turn {
    EntryPtr entry;
    DrawPlace place;

    // The place is worked out once, so nodes that move during a dispatch do not change its order.
    explicit Turn(EntryPtr e) : entry(std::move(e)) {
        if (entry->node) place = DrawPlace(entry->node);
    }
    // Returns -1 for fixed priorities below 0, 0 for listeners of nodes, and 1 for fixed priorities from 0
    // up.
    int band() const { return entry->node ? 0 : entry->priority < 0 ? -1 : 1; }

    // Fixed priorities -1, 0 and 1 and a node's listener are called in the order -1, node, 0, 1.
    // Listeners of nodes all have priority 0, so their places decide, the one in front first. The
    // serial settles ties by the order of adding.
    bool operator<(const Turn& other) const {
        if (band() != other.band()) return band() < other.band();
        if (entry->priority != other.entry->priority) return entry->priority < other.entry->priority;
        if (place != other.place) return other.place.isBehind(place);
        return entry->serial < other.entry->serial;
    }
};

// Returns whether a listener may be called now. A listener that belongs to a node is called only while the
// node runs, is not paused and is part of the running scene.
bool hears(const Entry& entry) {
    if (entry.removed) return false;
    if (!entry.node) return true;
    if (!entry.node->isRunning() || entry.node->isPaused()) return false;
    const Node* root = entry.node;
    while (root->getParent()) root = root->getParent();
    // A node that runs in a tree other than that of the running scene is turned down here. Without
    // a running scene no listener of a node hears anything.
    return root == Director::getInstance()->getRunningScene();
}

// Listeners that cannot hear at this moment get no turn, even if a handler resumes their node
// during the same dispatch.
std::vector<Turn> turnsOf(const Entries& entries) {
    std::vector<Turn> turns;
    turns.reserve(entries.size());
    for (const EntryPtr& entry : entries) {
        if (hears(*entry)) turns.emplace_back(entry);
    }
    std::sort(turns.begin(), turns.end());
    return turns;
}

// Held by shared pointers, so that `dropTouchesOf` also reaches the copied list that a move is
// working through.
struct Claim {
    EntryPtr entry;
    bool dropped = false;
};

// A touch that has begun and not yet ended, with its claims in the order in which the listeners
// were called.
struct Finger {
    RefPtr<Touch> touch;
    std::vector<std::shared_ptr<Claim>> claims;
};

}  // namespace

struct EventDispatcher::Data {
    Entries touchListeners;
    Entries keyListeners;
    std::unordered_map<std::string, Entries> customListeners;
    std::unordered_map<const EventListener*, EntryPtr> byListener;
    std::unordered_map<const Node*, std::vector<EventListener*>> byNode;
    uint64_t lastSerial = 0;
    std::vector<Finger> fingers;

    // For a custom listener this creates the list of its event if there is none yet. `remove`
    // therefore erases a list that has become empty. Whatever is neither a custom nor a touch
    // listener counts as a key listener.
    Entries& entriesFor(const EventListener* listener) {
        if (const auto* custom = dynamic_cast<const CustomListener*>(listener)) {
            return customListeners[custom->getEventName()];
        }
        return dynamic_cast<const TouchListener*>(listener) ? touchListeners : keyListeners;
    }
    void add(EventListener* listener, Node* node, int priority);
    void remove(const EventListener* listener);

    auto findFinger(const Touch* touch) {
        return std::find_if(fingers.begin(), fingers.end(),
                            [touch](const Finger& finger) { return finger.touch == touch; });
    }
    void beginTouch(Touch* touch);
    void goOnWithTouch(Touch* touch, TouchPhase phase);
};

EventDispatcher::EventDispatcher() : data_(std::make_unique<Data>()) {}
// Defined here because `unique_ptr` needs the complete `Data` to destroy it.
EventDispatcher::~EventDispatcher() = default;

// ---- Adding and removing listeners

void EventDispatcher::addListener(EventListener* listener, Node* node) {
    if (!listener || !node) {
        log("A listener without a node, or a node without a listener, is not added");
        return;
    }
    data_->add(listener, node, 0);
}

void EventDispatcher::addListener(EventListener* listener, int priority) {
    if (!listener) {
        log("No listener is given to be added");
        return;
    }
    data_->add(listener, nullptr, priority);
}

CustomListener* EventDispatcher::addCustomListener(const std::string& name,
                                                   CustomListener::Callback callback) {
    CustomListener* listener = CustomListener::create(name, std::move(callback));
    // Priority 1 puts the listener after those of nodes and after fixed priorities up to 0.
    if (listener) addListener(listener, 1);
    return listener;
}

void EventDispatcher::Data::add(EventListener* listener, Node* node, int priority) {
    // A second entry for the same listener would replace the first in `byListener`, and `remove`
    // could then no longer find the first.
    if (byListener.count(listener)) {
        log("A listener that was added already is not added again");
        return;
    }
    const EntryPtr entry = std::make_shared<Entry>(Entry{listener, node, priority, ++lastSerial});
    byListener[listener] = entry;
    if (node) byNode[node].push_back(listener);
    entriesFor(listener).push_back(entry);
}

void EventDispatcher::removeListener(EventListener* listener) {
    data_->remove(listener);
}

void EventDispatcher::Data::remove(const EventListener* listener) {
    // The pointer is only compared until it is found, so one to a destroyed listener does no harm
    // here.
    const auto found = byListener.find(listener);
    if (found == byListener.end()) return;
    const EntryPtr entry = found->second;  // keeps the listener alive until all tables are up to date
    // Turns and claims that still hold this entry are skipped from now on, because `hears` checks
    // the flag.
    entry->removed = true;
    byListener.erase(found);

    Entries& entries = entriesFor(listener);
    std::erase(entries, entry);
    if (const auto* custom = dynamic_cast<const CustomListener*>(listener); custom && entries.empty()) {
        customListeners.erase(custom->getEventName());
    }
    // Listeners with a fixed priority have a null node, which is never a key in `byNode`.
    if (const auto owner = byNode.find(entry->node); owner != byNode.end()) {
        std::erase(owner->second, listener);
        if (owner->second.empty()) byNode.erase(owner);
    }
}

void EventDispatcher::removeCustomListeners(const std::string& name) {
    const auto found = data_->customListeners.find(name);
    if (found == data_->customListeners.end()) return;
    // A copy is needed, since `remove` shortens the list and erases it from the map with its last
    // listener.
    const Entries entries = found->second;
    for (const EntryPtr& entry : entries) data_->remove(entry->listener);
}

void EventDispatcher::removeListenersOf(const Node* node) {
    const auto found = data_->byNode.find(node);
    if (found == data_->byNode.end()) return;
    // Copied for the same reason: `remove` changes this list and finally erases it.
    const std::vector<EventListener*> listeners = found->second;
    for (const EventListener* listener : listeners) data_->remove(listener);
}

// ---- Keys and custom events

// Calls the listeners in order, until one stops the event. Listeners that are added meanwhile are not called.
template <class Listener, class Call>
static void deliver(const Entries& entries, const Event& event, Call call) {
    // The turns are complete before the first call, so `entries` may change or even be erased from
    // its map while handlers run.
    for (const Turn& turn : turnsOf(entries)) {
        // An earlier handler may have removed this listener or paused its node.
        if (!hears(*turn.entry)) continue;
        const KeepAlive node(turn.entry->node);
        call(static_cast<Listener&>(*turn.entry->listener));
        if (event.isStopped()) return;
    }
}

void EventDispatcher::dispatchCustomEvent(const std::string& name, void* data) {
    const auto found = data_->customListeners.find(name);
    if (found == data_->customListeners.end()) return;
    CustomEvent event(name, data);
    deliver<CustomListener>(found->second, event, [&](CustomListener& listener) { listener.call(&event); });
}

void EventDispatcher::dispatchKey(KeyCode code, bool pressed) {
    Event event;
    deliver<KeyboardListener>(data_->keyListeners, event, [&](KeyboardListener& listener) {
        (pressed ? listener.onKeyPressed : listener.onKeyReleased)(code, &event);
    });
}

// ---- Touches

void EventDispatcher::dispatchTouch(Touch* touch, TouchPhase phase) {
    // Erasing the finger gives up its reference to the touch, while handlers still need the touch.
    const RefPtr<Touch> kept(touch);
    if (phase == TouchPhase::Began) {
        data_->beginTouch(touch);
    } else {
        data_->goOnWithTouch(touch, phase);
    }
}

void EventDispatcher::Data::beginTouch(Touch* touch) {
    if (Scene* scene = Director::getInstance()->getRunningScene()) scene->sortTree();
    // Entered before any listener is asked, so that `cancelTouches` can find the touch from within
    // a handler.
    fingers.push_back({touch, {}});

    Event event;
    std::vector<Turn> turns = turnsOf(touchListeners);
    uint64_t known = lastSerial;
    for (size_t i = 0; i < turns.size(); ++i) {
        // The entry is copied because inserting into `turns` below may move its elements. The loop
        // counts with an index for the same reason.
        const EntryPtr entry = turns[i].entry;
        if (!hears(*entry)) continue;
        const KeepAlive node(entry->node);
        auto& listener = static_cast<TouchListener&>(*entry->listener);
        const bool claimed = listener.onTouchBegan(touch, &event);

        // Looked up anew after each call, since a handler may begin or end other touches and so
        // change `fingers`.
        const auto finger = findFinger(touch);
        if (finger == fingers.end()) return;  // the touch was cancelled during the call
        // A listener that was removed or whose node was paused during its own call gets no claim,
        // even if it returned true.
        if (claimed && hears(*entry)) finger->claims.push_back(std::make_shared<Claim>(Claim{entry}));
        if ((claimed && listener.isSwallowTouches()) || event.isStopped()) return;

        // Listeners that were added during the call get the touch, too, if they come later in the order of
        // calls.
        for (const EntryPtr& added : touchListeners) {
            // If `known` is 7 and the call added listeners 8 and 9, only these two are looked at.
            if (added->serial <= known || !hears(*added)) continue;
            const Turn turn(added);
            // Compares listeners, not entries: one that was removed and added again has a new
            // entry but must not be asked twice.
            const bool asked = std::any_of(turns.begin(), turns.end(), [&](const Turn& other) {
                return other.entry->listener == added->listener;
            });
            // While priority 5 has its turn, a new listener with priority 3 is too late and one
            // with 7 is inserted. The search starts behind the present turn, so the rest stays
            // sorted.
            if (!asked && turns[i] < turn) {
                turns.insert(std::upper_bound(turns.begin() + i + 1, turns.end(), turn), turn);
            }
        }
        known = lastSerial;
    }
}

void EventDispatcher::Data::goOnWithTouch(Touch* touch, TouchPhase phase) {
    const auto finger = findFinger(touch);
    if (finger == fingers.end()) return;
    // A copy, because handlers may change `fingers` and with it the original list.
    const auto claims = finger->claims;
    // A finished touch is forgotten before its handlers run, so a `cancelTouches` from one of them
    // does not cancel it again.
    if (phase != TouchPhase::Moved) fingers.erase(finger);

    Event event;
    for (const auto& claim : claims) {
        const EntryPtr entry = claim->entry;
        if (claim->dropped || !hears(*entry)) continue;
        const KeepAlive node(entry->node);
        auto& listener = static_cast<TouchListener&>(*entry->listener);
        const auto& handler = phase == TouchPhase::Moved   ? listener.onTouchMoved
                              : phase == TouchPhase::Ended ? listener.onTouchEnded
                                                           : listener.onTouchCancelled;
        handler(touch, &event);
        // Stopping the event keeps this phase from the remaining claims. After a move they still
        // get the next phase, but after an end or a cancellation nothing more follows.
        if (event.isStopped()) return;
    }
}

void EventDispatcher::cancelTouches() {
    // Each round erases the front finger before its handlers run, so the loop moves on. Touches
    // that begin in a handler are cancelled, too.
    while (!data_->fingers.empty()) {
        const RefPtr<Touch> touch = data_->fingers.front().touch;
        data_->goOnWithTouch(touch, TouchPhase::Cancelled);
    }
}

void EventDispatcher::dropTouchesOf(const Node* node) {
    for (const Finger& finger : data_->fingers) {
        for (const auto& claim : finger.claims) {
            // The claim is marked and not erased, so a loop over the claims is not disturbed. The
            // mark is never taken back: a resumed node does not regain the touch. Claims of other
            // listeners go on.
            if (claim->entry->node == node) claim->dropped = true;
        }
    }
}

}  // namespace engine
