#pragma once

#include <string>

#include "engine/base/RefMap.h"
#include "engine/drawing/GLProgram.h"

namespace engine {

// Keeps GL programs by key. Programs from the same files with the same definitions are shared.
class GLProgramCache {
public:
    static GLProgramCache* getInstance();

    // Keys of the built-in programs. Sprites use `positionTextureColorNoModelView`.
    static constexpr const char* positionTextureColor = "ShaderPositionTextureColor";
    static constexpr const char* positionTextureColorNoModelView = "ShaderPositionTextureColor_noMVP";

    GLProgram* find(const std::string& key);
    // Stores a program under a key. An earlier one with this key is replaced.
    void add(GLProgram* program, const std::string& key);

    // Returns the program of these shader files, which is made on the first call. Returns null when the
    // program cannot be made.
    GLProgram* load(const std::string& vertexFile, const std::string& fragmentFile,
                    const std::string& definitions = {});

private:
    GLProgramCache() = default;

    RefMap<std::string, GLProgram*> programs_;
};

}  // namespace engine
