#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Ref.h"
#include "engine/drawing/Texture.h"
#include "engine/drawing/Vertex.h"

// A corner of a mesh, in whole points.
struct BAKE_POS_INT {
    int16_t x = 0, y = 0;

    bool operator==(const BAKE_POS_INT&) const = default;
};

// What changes at a frame, as bits of one byte, which bake files store. The first value of each kind holds
// from frame 1 on and needs no bit.
enum BakeChange : uint8_t {
    BAKE_CHANGE_SKIP = 0x01,  // the slot is not drawn at this frame
    BAKE_CHANGE_TEXTURE = 0x02,
    BAKE_CHANGE_BLEND = 0x04,
    BAKE_CHANGE_COLOR = 0x08,
    BAKE_CHANGE_ALPHA = 0x10,
    BAKE_CHANGE_UV = 0x20,
    BAKE_CHANGE_INDICES = 0x40,
    BAKE_CHANGE_POS = 0x80,
};

// Which value of each kind a frame shows, as indices into the lists of ZubSlotBakeModel.
struct BakeFrameInfo {
    int textureIndex = 0;
    int blendFuncIndex = 0;
    int colorIndex = 0;
    int alphaIndex = 0;
    int uvIndex = 0;
    int indicesIndex = 0;
    int posIndex = 0;
    int skipCount = 0;  // number of frames, up to and including this one, that do not draw the slot
};

// A picture that a slot shows instead of its own.
struct ZubSkinInfo {
    engine::Vec2 uvStart{1, 1}, uvEnd;
    engine::Vec2 uvSize{1, 1}, uvSourceSize{1, 1};  // mesh coordinates are scaled by uvSize / uvSourceSize
    std::string frameName;  // the picture's sprite frame; empty: the slot keeps its own picture
    std::string extraName;
};

// Returns the texture coordinates of a slot on the picture of the skin. A slot with four coordinates is
// treated as a plain rectangle, any other slot as a mesh.
std::vector<engine::Vec2> calUV(const std::vector<engine::Vec2>& coordinates, const ZubSkinInfo& skin);

// What a node remembers of a slot from frame to frame while it plays an animation.
struct BKAE_FRAME_PLAY {
    int skipCount = 0;
    int vertBufferIndex = -1;
    bool hasAttachNode = false;  // whether another node is drawn just before the slot
    // True once texture coordinates, indices and colours are written. Must be set to false when the slot gets
    // a new skin.
    bool vertsReady = false;
    std::string slotName;
    engine::Color4 color = engine::Color4::white;

    std::vector<engine::Vertex> verts;  // vertices for callers without a buffer of their own
    uint16_t* indices = nullptr;        // owned by the model
    int vertCount = 0;
    int indexCount = 0;

    // Makes all vertices transparent and black, so that they are invisible with any blending.
    void hide() {
        for (engine::Vertex& vertex : verts) vertex.color = {};
    }
    bool isHidden() const { return !verts.empty() && verts.front().color == engine::Color4(); }
};

// The baked frames of one slot of a skeletal animation. Frames count from 1. A number below 1 means the first
// frame, a number after the last frame means the last.
class ZubSlotBakeModel {
public:
    ZubSlotBakeModel(const std::string& name, int index) : slotName_(name), slotIndex_(index) {}

    // ---- Playing.

    // Works out which values each frame shows. To be called once all values have been added.
    void initBakeFrameInfos();

    bool slotShoudBeDrawSlot() const { return drawSlot_; }
    int getFrameCount() const { return static_cast<int>(frameChangeArr_.size()); }
    int getVertCount() const;         // number of corners in the first frame that is drawn
    int getLargestVertCount() const;  // number of corners in the frame that has the most

    void initBKAE_FRAME_PLAY(BKAE_FRAME_PLAY& play) const;
    bool getFrameSkip(int frame) const;
    void setFrameSkip(int frame, BKAE_FRAME_PLAY& play) const;
    bool isUVChange(int frame) const;
    // Returns the texture that the slot shows at this frame. Returns null if the slot has no textures, as
    // after it was read from a file.
    engine::Texture* getTexture(int frame) const;
    engine::BlendFunc getBlendFunc(int frame) const;

    // Writes the vertices of the frame into `play.verts`. `play.indices` then tells which triangles they
    // form.
    void getTriangles(int frame, BKAE_FRAME_PLAY& play);

    // Writes the vertices of the frame into `vertices`, which needs room for getLargestVertCount(). With
    // `interpolate`, `mix` says how far the corners have moved from the frame before to this one: 0.5 is half
    // way. Both 0 and 1 mean this frame itself.
    void getTriangles(int frame, BKAE_FRAME_PLAY& play, engine::Vec2 offset, float mix,
                      engine::Vertex* vertices, bool interpolate, const ZubSkinInfo& skin);

    // ---- Recording. startBakeOneFrame begins a frame, then bakeFrameInfo or bakeFrameSkip records it.

    void startBakeOneFrame() { frameChangeArr_.push_back(0); }
    void bakeFrameSkip() { note(BAKE_CHANGE_SKIP); }

    // Records what the slot shows at this frame. `frameKey` names the picture and the mesh. While the key and
    // the number of corners stay the same, the texture, its coordinates and the triangles are not stored
    // again.
    void bakeFrameInfo(const std::string& frameKey, const std::string& textureName, engine::Texture* texture,
                       engine::BlendFunc blend, const engine::Triangles& triangles);

    void finishBake();  // Ends the recording. A slot that never showed anything will not be drawn.
    bool isBakeFinish() const { return bakeFinish_; }

    // ---- Values. Lists are in the order in which frames show their values.

    const std::string& getSlotName() const { return slotName_; }
    void setSlotName(const std::string& name) { slotName_ = name; }
    const std::string& getSlotTexName() const { return slotTexName_; }
    void setSlotTexName(const std::string& name) { slotTexName_ = name; }
    int getSlotIndex() const { return slotIndex_; }
    void setSlotIndex(int index) { slotIndex_ = index; }

    // getMaxXPos, getMaxYPos, getMinXPos and getMinYPos return the edges of the rectangle around all corners
    // and the origin, in points.
    int getMaxXPos() const { return maxXPos_; }
    int getMaxYPos() const { return maxYPos_; }
    int getMinXPos() const { return minXPos_; }
    int getMinYPos() const { return minYPos_; }
    void setMaxXPos(int value) { maxXPos_ = value; }
    void setMaxYPos(int value) { maxYPos_ = value; }
    void setMinXPos(int value) { minXPos_ = value; }
    void setMinYPos(int value) { minYPos_ = value; }

    using Places = std::vector<BAKE_POS_INT>;
    using Coordinates = std::vector<engine::Vec2>;
    using Indices = std::vector<uint16_t>;  // three indices for each triangle

    const std::vector<Places>& getPosArray() const { return posArray_; }
    const std::vector<engine::BlendFunc>& getBlendFuncArray() const { return blendFuncArray_; }
    const std::vector<engine::Color3>& getColorArray() const { return colorArray_; }
    const std::vector<uint8_t>& getAlphaArray() const { return alphaArray_; }
    const std::vector<Coordinates>& getUvArray() const { return uvArray_; }
    const std::vector<Indices>& getIndicesArray() const { return indicesArray_; }
    const std::vector<uint8_t>& getFrameChangeArr() const { return frameChangeArr_; }
    const std::vector<engine::RefPtr<engine::Texture>>& getTextureArray() const { return textureArray_; }
    const std::vector<BakeFrameInfo>& getFrameInfos() const { return frameInfos_; }

    void addPosArray(Places places) { posArray_.push_back(std::move(places)); }
    void addBlendFuncToArray(engine::BlendFunc blend) { blendFuncArray_.push_back(blend); }
    void addColorToArray(engine::Color3 color) { colorArray_.push_back(color); }
    void addAlphaToArray(uint8_t alpha) { alphaArray_.push_back(alpha); }
    void addUvArray(Coordinates coordinates) { uvArray_.push_back(std::move(coordinates)); }
    void addIndicesArray(Indices indices) { indicesArray_.push_back(std::move(indices)); }
    void addFrameChangeToArr(uint8_t changes) { frameChangeArr_.push_back(changes); }
    void addTextureToArray(engine::Texture* texture) { textureArray_.emplace_back(texture); }

private:
    const BakeFrameInfo& getInfo(int frame) const;

    void note(BakeChange change);
    template <class Value, class Equal>
    void record(std::vector<Value>& values, Value value, BakeChange change, Equal equal);
    void recordPlaces(const engine::Triangles& triangles);
    void recordMesh(const engine::Triangles& triangles);

    bool drawSlot_ = true;
    bool bakeFinish_ = false;
    std::string slotName_, slotTexName_;
    int slotIndex_;
    int maxXPos_ = 0, maxYPos_ = 0, minXPos_ = 0, minYPos_ = 0;

    std::vector<Places> posArray_;
    std::vector<engine::BlendFunc> blendFuncArray_;
    std::vector<engine::Color3> colorArray_;
    std::vector<uint8_t> alphaArray_;
    std::vector<Coordinates> uvArray_;
    std::vector<Indices> indicesArray_;
    std::vector<engine::RefPtr<engine::Texture>> textureArray_;
    std::vector<uint8_t> frameChangeArr_;  // what changes at each frame, as bits of BakeChange

    std::vector<BakeFrameInfo> frameInfos_;  // one entry for each frame
    std::string frameKey_;                   // the key of the frame that was recorded last
};
