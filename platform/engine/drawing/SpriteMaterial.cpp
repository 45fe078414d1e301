/*
 * Hands each load to one loader shared by the whole program, which is created empty on first use,
 * replaced by `setLoader` and never destroyed.
 */
#include "engine/drawing/SpriteMaterial.h"

#include <utility>

namespace engine {

namespace {

SpriteMaterial::Loader& installedLoader() {
    static auto* const loader = new SpriteMaterial::Loader;
    return *loader;
}

}  // namespace

void SpriteMaterial::setLoader(Loader loader) {
    installedLoader() = std::move(loader);
}

SpriteMaterial* SpriteMaterial::load(const std::string& name) {
    return installedLoader() ? installedLoader()(name) : nullptr;
}

}  // namespace engine
