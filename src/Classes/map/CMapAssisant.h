#pragma once
// A tile map: one number for each cell, and all geometry between cells and pixels.

#include <array>
#include <functional>
#include <utility>
#include <vector>

#include "Classes/map/MapTypes.h"
#include "engine/base/Color.h"
#include "engine/drawing/DrawNode.h"

// A cell that a flood has reached.
struct SameValueHit {
    float x = 0;
    float y = 0;
    int order = 0;  // how many cells the flood had looked around when it found this one
};

// Usable after its first set-up. Only beValidLoc, tposAt and the walks know of cells outside the map: callers
// test a cell before they read or write it. For the main thread.
class CMapAssisant {
public:
    CMapAssisant();
    virtual ~CMapAssisant();
    CMapAssisant(const CMapAssisant&) = delete;
    CMapAssisant& operator=(const CMapAssisant&) = delete;

    // Starts over with empty cells, whatever the map held before.
    void setUpWithUserMap(const MapCfgKernal& config);

    // ---- Values of cells.
    bool beValidLoc(engine::Vec2 cell) const;
    int tileGidAt(engine::Vec2 cell) const;
    void setTileGidAt(engine::Vec2 cell, int value);
    int tileGidAtDir(engine::Vec2 cell, eDir dir) const;                           // of the neighbour
    const std::vector<std::vector<int>>& getGidLayer() const { return gidLayer; }  // row by row
    void setPassTid(int value);  // the only value that paths may cross; 1 after a set-up
    bool canPassAt(engine::Vec2 cell) const;

    // ---- Cells and pixels.
    engine::Vec2 positionAt(engine::Vec2 cell) const;  // the top left of the box around the cell
    engine::Vec2 positionAtAnchor(engine::Vec2 cell, eTileAnchor anchor) const;
    engine::Vec2 tposAt(engine::Vec2 point) const;
    static int indexFromLoc(engine::Vec2 cell, int columns);

    // ---- Directions. Those that read one take eDirUp to eDirDownRight.
    engine::Vec2 tposAtTpos(engine::Vec2 cell, eDir dir) const;

    // eDirNone or UNKNOWN_DIR when the cells are no neighbours.
    eDir dirBetweenTpos(engine::Vec2 from, engine::Vec2 to) const;
    eDir dirBetweenPos(engine::Vec2 to, engine::Vec2 from) const;  // of pixels; mind the order
    eDir dirFromVector(const CVector& vector) const;               // angles from 0 on
    engine::Vec2 distanceByDir(eDir dir) const;                    // pixels to the neighbour
    eDir dirFromDistance(engine::Vec2 distance) const;             // eDirNone when there is none
    std::vector<eDir> getMapDirArr() const;
    std::vector<engine::Vec2> getAroundTposesOffsetArr(engine::Vec2 cell, bool all) const;

    // The map's directions and the outline of the cell; where there are as many of both, side i faces
    // direction i.
    using Segment = std::array<engine::Vec2, 2>;
    std::pair<std::vector<eDir>, std::vector<Segment>> getValidDirsAndBoard(engine::Vec2 cell) const;

    // ---- Walks. A visitor that answers true ends the walk.
    // Goes through the map line by line, from the edge that faces `dir` to the opposite one. eDirLeft is the
    // order of reading. `zigzag` turns every other line around; `firstOnly` stays on the edge.
    using LineVisitor = std::function<bool(engine::Vec2 cell, int line)>;
    void travelAtDir(eDir dir, const LineVisitor& visitor, bool reverse = false, bool zigzag = false,
                     int startIndex = 0, bool firstOnly = false) const;
    void travelRandom(const std::function<bool(engine::Vec2 cell)>& visitor) const;

    // ---- Searches.
    // Runs of at least `minimum` equal cells on one line. Excluded cells and break values end a run, wild
    // values belong to any.
    std::vector<std::vector<engine::Vec2>> sameValueOnOneLine(int minimum,
                                                              const std::vector<int>& breakValues,
                                                              bool diagonals,
                                                              const std::vector<engine::Vec2>& excluded,
                                                              const std::vector<int>& wildValues) const;

    // The connected cells around the start that match its value, nearest first.
    using ValueMatch = std::function<bool(int startValue, int value)>;
    std::vector<SameValueHit> searchSameValuePos(engine::Vec2 start,
                                                 const std::vector<engine::Vec2>& excluded,
                                                 const ValueMatch& matches, bool shuffle) const;

    // A shortest path over passable cells, without `from`. Empty when there is none.
    std::vector<engine::Vec2> getPathToTpos(engine::Vec2 from, engine::Vec2 to) const;

    // ---- For debugging.
    void addDebugLayersTo(engine::Node* parent);
    void dumplayerInfo() const;  // into the log of developers' builds

    // ---- Plain access. Nothing is computed anew: a changed geometry needs another set-up.
    using TravelDirMap = std::array<std::vector<engine::Vec2>, 8>;
    virtual engine::Size getMapSz() const { return mapSz; }
    virtual void setMapSz(engine::Size size) { mapSz = size; }
    virtual engine::Size getTileSz() const { return tileSz; }
    virtual void setTileSz(engine::Size size) { tileSz = size; }
    virtual int getMapOrientation() const { return mapOrientation; }
    virtual void setMapOrientation(int orientation) { mapOrientation = orientation; }
    virtual engine::Vec2 getMapOffset() const { return mapOffset; }
    virtual void setMapOffset(engine::Vec2 offset) { mapOffset = offset; }
    virtual engine::Size getContainerSz() const { return containerSz; }
    virtual void setContainerSz(engine::Size size) { containerSz = size; }
    virtual int getDefValue() const { return defValue; }
    virtual void setDefValue(int value) { defValue = value; }
    virtual int getMapWidthPx() const { return mapWidthPx; }
    virtual void setMapWidthPx(int width) { mapWidthPx = width; }
    virtual int getMapHeightPx() const { return mapHeightPx; }
    virtual void setMapHeightPx(int height) { mapHeightPx = height; }
    virtual const TravelDirMap& getTravelDirMap() const { return travelDirMap; }
    virtual void setTravelDirMap(const TravelDirMap& starts) { travelDirMap = starts; }
    virtual engine::DrawNode* getDebugLayer() const { return debugLayer; }
    virtual void setDebugLayer(engine::DrawNode* layer) { debugLayer = layer; }

    // ---- Tables by direction or anchor.
    using Offsets = std::array<engine::Vec2, 8>;
    static constexpr Offsets dirDeltaArr = {
        {{0, -1}, {1, 0}, {0, 1}, {-1, 0}, {-1, -1}, {1, -1}, {-1, 1}, {1, 1}}};
    static constexpr std::array<engine::Vec2, 4> dirDeltaArrHalf = {{{0, -1}, {1, 0}, {0, 1}, {-1, 0}}};
    // Half tiles from the top left, upwards.
    static constexpr std::array<engine::Vec2, 9> anchorDeltaArr = {
        {{0, 0}, {2, 0}, {1, 0}, {0, -2}, {2, -2}, {1, -2}, {0, -1}, {2, -1}, {1, -1}}};

    static constexpr engine::ColorF debugLayerColor{1, 0, 0, 1};
    static constexpr int debugLWidth = 2;

private:
    void _initMap();
    void _buildTravelInfo();
    void _drawDebugLayer();

    engine::Size mapSz, tileSz;
    int mapOrientation = eMapOrth;
    engine::Vec2 mapOffset;
    bool eightDir = false;
    engine::Size containerSz;
    engine::Vec2 containerOffset;
    int defValue = 0;
    std::vector<std::vector<int>> gidLayer;
    std::vector<int> passValues;
    int mapCols = 0, mapRows = 0, tileW = 0, tileH = 0;
    int mapWidthPx = 0, mapHeightPx = 0;
    TravelDirMap travelDirMap;  // for each direction the cells on the edges that face it
    engine::RefPtr<engine::DrawNode> debugLayer;
};

// The direction of an angle on squares: one of eight, or of the first four.
eDir dirFromVector(const CVector& vector, bool eight);
