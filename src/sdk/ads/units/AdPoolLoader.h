#pragma once
// Asks the units of one pool for ads, one after another.

#include "engine/base/Handler.h"
#include "engine/base/Ref.h"
#include "engine/base/RefVector.h"

namespace ad {

class AdAdapter;

class AdPoolLoader : public engine::Ref {
public:
    // Tells when `AdPreloader` starts to load the pool: always, never, or only with
    // `AdSettings::_useSpecialBind`.
    enum Type { Auto = 0, Manual = 1, SpecialBind = 2 };

    using FinishCallback = engine::Handler<void(const engine::RefVector<AdAdapter*>& loaded)>;

    // Begins a pass, unless one is under way. `price` is the highest price among the loaded ads. `succeeded`
    // runs after each ad that was loaded, `finished` at the end of the pass.
    virtual void start(float price, FinishCallback finished, engine::Handler<void()> succeeded) = 0;

    virtual Type getPreloadType() const = 0;
    virtual bool isPreloading() const = 0;
    virtual void reloadModel() = 0;  // call this when a new model of prices was installed
};

}  // namespace ad
