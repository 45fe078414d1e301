// How the themes move, sound and read their levels.

#include "Classes/level/skins/BlockBaseAni_Gem.h"
#include "Classes/level/skins/BlockBaseAni_Tec.h"
#include "platform/engine/files/PackageFiles.h"
#include "support/Screen.h"

using engine::Node;
using engine::Vec2;
