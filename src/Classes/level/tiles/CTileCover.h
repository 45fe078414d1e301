#pragma once
// What lies over a tile and takes the hits of cleared lines in its place.

#include "Classes/level/tiles/CVexaTileLv.h"

class CTileCover : public engine::Node {
public:
    CTileCover(CVexaTileLv* tile, int coverType, int hitPoints);

    virtual float getTileScale() { return 0.5f; }
    virtual bool checkDestory() { return false; }
    virtual int getCovertype() const { return _coverType; }
    virtual bool beatWhenErase(int hits) = 0;  // true: the cover is gone
    virtual bool beatWhenNearby(int /*hits*/) { return false; }

    int getHP() const { return _hp; }
    json11::Json serialize() const;

protected:
    CVexaTileLv* _tile;  // the parent
    int _hp;
    int _coverType;
    engine::Node* _coverNode = nullptr;  // its picture
};

// Stays.
class CTileCoverSolid : public CTileCover {
public:
    explicit CTileCoverSolid(CVexaTileLv* tile);
    bool beatWhenErase(int /*hits*/) override { return false; }
};

// A dome of glass that breaks after some hits, which can be a goal. Each hit leaves the thinner kind of it.
class CTileCoverIce : public CTileCover {
public:
    CTileCoverIce(CVexaTileLv* tile, int coverType, int hitPoints);  // of a known kind
    bool beatWhenErase(int hits) override;

private:
    void leaveTile();
};
