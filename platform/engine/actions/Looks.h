/*
 * Changes how a node looks, or takes it out of the scene tree. The fading and tinting classes
 * supply a target value and static `read` and `write` functions for their property, and leave the
 * course over time to `PropertyTo`. The others are instant: they act in `update`, on the first
 * step and not when the action is started. They do not override `reverse`, so it returns null for
 * them; a `Show` does not turn into a `Hide`.
 */
#pragma once
// Actions that change the opacity, colour or visibility of a node, or remove it.

#include "engine/actions/PropertyAction.h"

namespace engine {

class FadeTo : public PropertyTo<FadeTo, uint8_t> {
public:
    static FadeTo* create(float seconds, uint8_t opacity) { return createObject<FadeTo>(seconds, opacity); }
    static uint8_t read(const Node* node) { return node->getOpacity(); }
    static void write(Node* node, uint8_t opacity) { node->setOpacity(opacity); }
};

class FadeOut : public FadeTo {
public:
    static FadeOut* create(float seconds) { return createObject<FadeOut>(seconds); }
    // Fading out is a fade to opacity 0.
    bool init(float seconds) { return FadeTo::init(seconds, 0); }
};

class TintTo : public PropertyTo<TintTo, Color3> {
public:
    static TintTo* create(float seconds, uint8_t r, uint8_t g, uint8_t b) {
        // The three channels travel as one value, because `PropertyTo` takes a single type for the
        // property.
        return createObject<TintTo>(seconds, Color3{r, g, b});
    }
    static Color3 read(const Node* node) { return node->getColor(); }
    static void write(Node* node, Color3 color) { node->setColor(color); }
};

class Show : public InstantAction {
public:
    static Show* create() { return createObject<Show>(); }
    Show* clone() const override { return create(); }
    void update(float /*t*/) override { getTarget()->setVisible(true); }
};

class Hide : public InstantAction {
public:
    static Hide* create() { return createObject<Hide>(); }
    Hide* clone() const override { return create(); }
    void update(float /*t*/) override { getTarget()->setVisible(false); }
};

class ToggleVisibility : public InstantAction {
public:
    static ToggleVisibility* create() { return createObject<ToggleVisibility>(); }
    ToggleVisibility* clone() const override { return create(); }
    // Reads the visibility when it runs, not when it is created, so a second run undoes the first
    // if nothing else changes the node meanwhile.
    void update(float /*t*/) override { getTarget()->setVisible(!getTarget()->isVisible()); }
};

// Removes the node from its parent.
class RemoveSelf : public InstantAction {
public:
    static RemoveSelf* create(bool cleanup = true) { return createObject<RemoveSelf>(cleanup); }
    bool init(bool cleanup) {
        cleanup_ = cleanup;
        return true;
    }
    RemoveSelf* clone() const override { return create(cleanup_); }
    // `advanceTo` sets `done_` before it calls this and touches nothing afterwards, so the removal
    // may abandon this very action.
    void update(float /*t*/) override { getTarget()->removeFromParent(cleanup_); }

private:
    bool cleanup_ = true;
};

}  // namespace engine
