#pragma once
// What asks the units of one pool for ads, one after another.

#include "engine/base/Handler.h"
#include "engine/base/Ref.h"
#include "engine/base/RefVector.h"

namespace ad {

class AdAdapter;

class AdPoolLoader : public engine::Ref {
public:
    enum Type { Auto = 0, Manual = 1, SpecialBind = 2 };  // who starts it

    using FinishCallback = engine::Handler<void(const engine::RefVector<AdAdapter*>& loaded)>;

    // Does nothing during a pass. `price` is the highest of the ads that are loaded.
    virtual void start(float price, FinishCallback finished, engine::Handler<void()> succeeded) = 0;

    virtual Type getPreloadType() const = 0;
    virtual bool isPreloading() const = 0;
    virtual void reloadModel() = 0;  // there is a new model of prices
};

}  // namespace ad
