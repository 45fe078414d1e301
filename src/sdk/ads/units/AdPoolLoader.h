#pragma once

#include "engine/base/Handler.h"
#include "engine/base/Ref.h"
#include "engine/base/RefVector.h"

namespace ad {

class AdAdapter;

// Asks the units of one pool for ads, one after another.
class AdPoolLoader : public engine::Ref {
public:
    // Tells whether `AdPreloader` loads the pool: yes, no, or only with `AdSettings::_useSpecialBind`.
    enum Type { Auto = 0, Manual = 1, SpecialBind = 2 };

    using FinishCallback = engine::Handler<void(const engine::RefVector<AdAdapter*>& loaded)>;

    // Begins to ask the units for ads, unless it is already doing so. `price` is the highest price among the
    // loaded ads. `succeeded` runs after each ad that was loaded, `finished` at the end.
    virtual void start(float price, FinishCallback finished, engine::Handler<void()> succeeded) = 0;

    virtual Type getPreloadType() const = 0;
    virtual bool isPreloading() const = 0;
    virtual void reloadModel() = 0;  // call this when a new model of prices was installed
};

}  // namespace ad
