#pragma once
// A sprite drawn by the triangles of a file.

#include "engine/drawing/Sprite.h"

class TiledPolygonSprite : public engine::Sprite {
public:
    static TiledPolygonSprite* create() { return engine::createObject<TiledPolygonSprite>(); }

    void setPbvertsFile(const std::string& path) { trianglesFile_ = path; }
    const std::string& getPbvertsFile() const { return trianglesFile_; }

private:
    std::string trianglesFile_;
};
