// What developers find on the game page.

#include "Classes/level/flow/lvblockController2.h"

void lvblockController2::addDebugButtons(engine::Node* /*node*/) {}
