#pragma once

#include <array>
#include <functional>
#include <utility>
#include <vector>

#include "Classes/map/MapTypes.h"
#include "engine/base/Color.h"
#include "engine/drawing/DrawNode.h"

// A cell that `searchSameValuePos` has found.
struct SameValueHit {
    float x = 0;
    float y = 0;
    // Tells from which cell the search reached this cell: 1 means the first cell of the result, 2 the second,
    // and so on. 0 for the cell where the search began.
    int order = 0;
};

// A tile map: holds a number for each cell, and converts between cells, directions and pixels. Call
// `setUpWithUserMap` first. Functions for directions and pixels also take cells outside the map. Functions
// that read, write or search values do not: test the cell with `beValidLoc` first. For the main thread only.
class CMapAssisant {
public:
    CMapAssisant();
    virtual ~CMapAssisant();
    CMapAssisant(const CMapAssisant&) = delete;
    CMapAssisant& operator=(const CMapAssisant&) = delete;

    // Sets up the map with empty cells. What it held before is lost.
    void setUpWithUserMap(const MapCfgKernal& config);

    // ---- Values of cells.

    bool beValidLoc(engine::Vec2 cell) const;
    int tileGidAt(engine::Vec2 cell) const;
    void setTileGidAt(engine::Vec2 cell, int value);
    // Returns the value of the neighbour in this direction.
    int tileGidAtDir(engine::Vec2 cell, eDir dir) const;
    const std::vector<std::vector<int>>& getGidLayer() const { return gidLayer; }  // all values, row by row
    // Sets the value of the cells that paths may cross. `setUpWithUserMap` sets it to 1.
    void setPassTid(int value);
    bool canPassAt(engine::Vec2 cell) const;

    // ---- Cells and pixels.

    // Returns the top left corner of the box around the cell, in pixels.
    engine::Vec2 positionAt(engine::Vec2 cell) const;
    engine::Vec2 positionAtAnchor(engine::Vec2 cell, eTileAnchor anchor) const;
    engine::Vec2 tposAt(engine::Vec2 point) const;
    static int indexFromLoc(engine::Vec2 cell, int columns);

    // ---- Directions. Functions that are given a direction take eDirUp to eDirDownRight.

    engine::Vec2 tposAtTpos(engine::Vec2 cell, eDir dir) const;

    // Returns the direction from a cell to its neighbour, or eDirNone or UNKNOWN_DIR if the cells are no
    // neighbours.
    eDir dirBetweenTpos(engine::Vec2 from, engine::Vec2 to) const;
    // Returns the direction from one point in pixels to another; note that `to` comes first.
    eDir dirBetweenPos(engine::Vec2 to, engine::Vec2 from) const;
    // Returns the direction of a vector, whose angle must be -360 or more.
    eDir dirFromVector(const CVector& vector) const;
    engine::Vec2 distanceByDir(eDir dir) const;  // pixels from a cell to its neighbour in this direction
    // Returns the direction of the neighbour that is `distance` pixels away, or eDirNone when no neighbour is
    // there. Pixels are first rounded down to whole steps from cell to cell. On maps of squares, longer ways
    // count as one step, and a positive y means down, although distanceByDir returns a negative y for down.
    // On hexagons, (0, 0) gives a direction, too.
    eDir dirFromDistance(engine::Vec2 distance) const;
    std::vector<eDir> getMapDirArr() const;
    std::vector<engine::Vec2> getAroundTposesOffsetArr(engine::Vec2 cell, bool all) const;

    // One side of a cell's outline, from corner to corner.
    using Segment = std::array<engine::Vec2, 2>;
    // Returns the directions in which cells of this map have neighbours, and the sides of the cell's outline,
    // in pixels. If both lists have the same length, side i faces direction i. For diamonds the list of sides
    // is empty.
    std::pair<std::vector<eDir>, std::vector<Segment>> getValidDirsAndBoard(engine::Vec2 cell) const;

    // ---- Functions that visit the cells one by one. They stop when the visitor returns true.

    // A function that `travelAtDir` calls for each cell. `line` is the number of the cell's line, from 0.
    // Returns true to end the visits.
    using LineVisitor = std::function<bool(engine::Vec2 cell, int line)>;
    // Visits the cells line by line. Each line begins at the edge of the map that `dir` points to and leads
    // to the opposite edge: with eDirLeft the lines are the rows, each from left to right. `reverse` begins
    // with the last line, `zigzag` turns every second line round, `startIndex` leaves out the first lines,
    // and `firstOnly` visits only the first cell of each line.
    void travelAtDir(eDir dir, const LineVisitor& visitor, bool reverse = false, bool zigzag = false,
                     int startIndex = 0, bool firstOnly = false) const;
    void travelRandom(const std::function<bool(engine::Vec2 cell)>& visitor) const;

    // ---- Searches for cells and paths.

    // Finds cells with the same value that lie next to each other on one line. Returns each such series of at
    // least `minimum` cells. Cells in `excluded` and cells with one of the `breakValues` end a series. A cell
    // with one of the `wildValues` fits into any series.
    std::vector<std::vector<engine::Vec2>> sameValueOnOneLine(int minimum,
                                                              const std::vector<int>& breakValues,
                                                              bool diagonals,
                                                              const std::vector<engine::Vec2>& excluded,
                                                              const std::vector<int>& wildValues) const;

    // Tells whether a cell's value matches the value of the cell where the search began.
    using ValueMatch = std::function<bool(int startValue, int value)>;
    // Returns the group of connected cells that match the value of `start`, nearest first, beginning with
    // `start`. Cells in `excluded` are left out. `shuffle` puts neighbours in a random order.
    std::vector<SameValueHit> searchSameValuePos(engine::Vec2 start,
                                                 const std::vector<engine::Vec2>& excluded,
                                                 const ValueMatch& matches, bool shuffle) const;

    // Returns a shortest path over cells that may be crossed. The path begins with the cell after `from`. It
    // is empty when no path leads to `to`.
    std::vector<engine::Vec2> getPathToTpos(engine::Vec2 from, engine::Vec2 to) const;

    // ---- For debugging.

    void addDebugLayersTo(engine::Node* parent);
    void dumplayerInfo() const;  // writes all values to the log, in developers' builds only

    // ---- Getters and setters of single fields. The setters change nothing else: for another geometry, set
    // up the map again.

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

    // ---- Tables with one entry for each eDir or eTileAnchor.

    using Offsets = std::array<engine::Vec2, 8>;
    static constexpr Offsets dirDeltaArr = {
        {{0, -1}, {1, 0}, {0, 1}, {-1, 0}, {-1, -1}, {1, -1}, {-1, 1}, {1, 1}}};
    static constexpr std::array<engine::Vec2, 4> dirDeltaArrHalf = {{{0, -1}, {1, 0}, {0, 1}, {-1, 0}}};
    // For each eTileAnchor, the way to it from the top left of the cell's box, in half tiles; y points up.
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
    TravelDirMap travelDirMap;  // for each direction, the cells at the map's edges on that side
    engine::RefPtr<engine::DrawNode> debugLayer;
};

// Returns the direction of an angle on a map of squares: one of all eight, or without `eight` one of eDirUp,
// eDirRight, eDirDown and eDirLeft. The angle must be -360 or more.
eDir dirFromVector(const CVector& vector, bool eight);
