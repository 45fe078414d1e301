/*
 * Makes an empty node for each request, and ends a run as soon as it has begun, drawing nothing.
 */
#include "Classes/level/flow/block3dEffect.h"

using engine::Node;

Node* block3dEffect::onCreateOne() {
    return Node::create();
}

void block3dEffect::onRun(const std::shared_ptr<block3dEffectRunParams>& params) {
    params->onBegin();
    params->onEnd();
}

engine::RefPtr<Node> block3dEffect::allocOneCoinFromPool() {
    return onCreateOne();
}

void block3dEffect::collectOneCoinToPool(Node*) {}
