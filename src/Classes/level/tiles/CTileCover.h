#pragma once

#include "Classes/level/tiles/CVexaTileLv.h"

// A cover lies over a tile and takes the hits of cleared lines instead of the tile.
class CTileCover : public engine::Node {
public:
    CTileCover(CVexaTileLv* tile, int coverType, int hitPoints);

    virtual float getTileScale() { return 0.5f; }
    virtual bool checkDestory() { return false; }
    virtual int getCovertype() const { return _coverType; }
    virtual bool beatWhenErase(int hits) = 0;  // takes the hits of cleared lines; true: the cover is gone
    virtual bool beatWhenNearby(int /*hits*/) { return false; }

    int getHP() const { return _hp; }
    json11::Json serialize() const;

protected:
    CVexaTileLv* _tile;  // the covered tile, which is the parent node
    int _hp;
    int _coverType;
    engine::Node* _coverNode = nullptr;  // the cover's picture
};

// A lid that no hit removes.
class CTileCoverSolid : public CTileCover {
public:
    explicit CTileCoverSolid(CVexaTileLv* tile);
    bool beatWhenErase(int /*hits*/) override { return false; }
};

// A dome of glass. Each hit makes it thinner, and the last one breaks it. Broken domes can be a goal.
class CTileCoverIce : public CTileCover {
public:
    // Makes a dome that breaks after `hitPoints` hits. `coverType` must be in the table of tile kinds.
    CTileCoverIce(CVexaTileLv* tile, int coverType, int hitPoints);
    bool beatWhenErase(int hits) override;

private:
    void leaveTile();
};
