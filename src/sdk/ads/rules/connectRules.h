#pragma once

namespace ad {

// Has ads ask the rules. Before they start.
void connectRules();

}  // namespace ad
