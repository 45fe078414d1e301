/*
 * Works out which picture each particle shows. Update turns a particle's age into a place on the
 * tile sheet, while RefreshFrames fills the caller's list with named sprite frames when the mode
 * is 1. Update divides by tilesY, so CheckConsistency has to bring the settings into range first.
 */
#include "kparticle/modules/UVModule.h"

#include <algorithm>
#include <cmath>

#include "engine/drawing/SpriteFrame.h"
#include "engine/drawing/SpriteFrameCache.h"
#include "kparticle/Rand.h"

namespace KQV {

void UVModule::Update(const ParticleSystemParticles& particles, float* sheetIndices, size_t first,
                      size_t end) {
    if (animationType != 0 && animationType != 1) return;
    // Stores which picture a particle shows, as a number from 0 for the first to just under 1 for the last.
    // The value 1 would later mean a picture after the last one.
    const auto store = [&](size_t i, float place) {
        sheetIndices[i] = std::max(0.f, std::min(0.99999994f, place));
    };
    const float rows = static_cast<float>(tilesY);
    for (size_t i = first; i < end; i++) {
        // The same seed gives the same number in every update, so a particle keeps its course
        // between two curves. The row below uses another offset, which keeps the two choices
        // apart.
        const float random = Rand(particles.randomSeed[i] + 0x13740583).GetFloat();
        const float way = cycles * Evaluate(frameOverTime, particles.NormalizedAge(i), random);
        // Keeps the part within the current cycle: 3 cycles at a curve value of 0.5 give 1.5, so
        // the place is 0.5.
        const float place = way - std::floor(way);
        if (animationType == 0) {
            store(i, place);
            continue;
        }
        const float row = randomRow ? std::floor(Rand(particles.randomSeed[i] + 0xAF502044).GetFloat() * rows)
                                    : static_cast<float>(rowIndex);
        // Squeezes the place into one row: row 2 of 4 with place 0.5 gives 0.5 + 0.125 = 0.625.
        store(i, row / rows + place / rows);
    }
}

void UVModule::RefreshFrames(std::vector<KQV_PARTICLEQUAD_VERTEX_INFO>& frames) {
    // An early return leaves framesDirty set, so a later call tries again once the settings allow
    // it.
    if (mode != 1 || !framesDirty || frameNamePrefix.empty()) return;
    if (frameStartIndex < 0 || frameStartIndex >= frameEndIndex) return;
    frames.clear();
    const auto* cache = engine::SpriteFrameCache::getInstance();
    // The number of frames is limited, because a damaged file might ask for far too many.
    const int last = std::min(frameEndIndex - frameStartIndex, 10000);
    // The end index is included: start 1 and end 4 give last = 3 and the numbers 1 to 4.
    for (int i = 0; i <= last; i++) {
        const std::string name = frameNamePrefix + std::to_string(frameStartIndex + i) + ".png";
        const engine::SpriteFrame* frame = cache->find(name);
        // A missing frame takes no slot, so the frames after it move up in the list.
        if (!frame) continue;
        frames.push_back(KQV_PARTICLEQUAD_VERTEX_INFO::Create(frame->getTexture(), frame->getRect(),
                                                              frame->isRotated(), frame->getOffset(),
                                                              frame->getOriginalSize()));
    }
    framesDirty = false;
}

void UVModule::GetNumTiles(int& x, int& y) const {
    x = tilesX;
    y = tilesY;
}

void UVModule::CheckConsistency() {
    mode = mode > 0;
    animationType = animationType > 0;
    tilesX = std::max(tilesX, 1);
    tilesY = std::max(tilesY, 1);
    // Needs tilesY to be at least 1 already, because std::clamp requires an upper bound that is
    // not below the lower one.
    rowIndex = std::clamp(rowIndex, 0, tilesY - 1);
    cycles = std::max(std::trunc(cycles), 1.f);
    frameOverTime.ClampScalar(0, 1);
}

}  // namespace KQV
