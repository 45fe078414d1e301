#pragma once
// Programs by key. Those from files are shared under their file names and definitions.

#include <string>

#include "engine/base/RefMap.h"
#include "engine/drawing/GLProgram.h"

namespace engine {

class GLProgramCache {
public:
    static GLProgramCache* getInstance();

    // Keys of the stock programs. Sprites use the second.
    static constexpr const char* positionTextureColor = "ShaderPositionTextureColor";
    static constexpr const char* positionTextureColorNoModelView = "ShaderPositionTextureColor_noMVP";

    GLProgram* find(const std::string& key);
    void add(GLProgram* program, const std::string& key);  // replaces

    // Built on first use; null when that fails.
    GLProgram* load(const std::string& vertexFile, const std::string& fragmentFile,
                    const std::string& definitions = {});

private:
    GLProgramCache() = default;

    RefMap<std::string, GLProgram*> programs_;
};

}  // namespace engine
