#pragma once
// What fetches ads before they are shown. `Classes_Ad` makes both kinds; `AdServices` names them.

#include "engine/base/Handler.h"
#include "engine/base/Ref.h"
#include "engine/base/RefVector.h"

namespace ad {

class AdAdapter;

// Asks the units of one pool for ads, one after another.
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

// Has all pools and bidders of one show type load, and then its auction decide.
class AdLoader : public engine::Ref {
public:
    virtual void firstPreloadAllPool() = 0;  // soon
    virtual void preloadAllAd() = 0;
    virtual void sendBeforeLevelEndAdRequest() = 0;
    virtual void sendOnPauseEvent() = 0;
};

}  // namespace ad
