/*
 * Hands out the one ZubAudio, made on first use and never deleted.
 */
#include "engine_ext/ZubAudio.h"

namespace zubprotocol {

ZubAudio* ZubAudio::getInstance() {
    static ZubAudio* const instance = new ZubAudio;
    return instance;
}

}  // namespace zubprotocol
