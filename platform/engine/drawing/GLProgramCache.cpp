/*
 * Makes GL programs on demand and hands out the stored one for a key. Built-in programs and
 * programs from files share one store. A program that could not be made is not stored, so the next
 * request tries again.
 */
#include "engine/drawing/GLProgramCache.h"

namespace engine {

GLProgramCache* GLProgramCache::getInstance() {
    static GLProgramCache* const only = new GLProgramCache;
    return only;
}

GLProgram* GLProgramCache::find(const std::string& key) {
    if (GLProgram* program = programs_.at(key)) return program;
    const char* vertexText = key == positionTextureColorNoModelView ? GLProgram::vertexTextNoModelView
                             : key == positionTextureColor          ? GLProgram::vertexText
                                                                    : nullptr;
    if (vertexText) add(GLProgram::create(vertexText, GLProgram::fragmentText), key);
    return programs_.at(key);
}

void GLProgramCache::add(GLProgram* program, const std::string& key) {
    if (program) programs_.insert(key, program);
}

GLProgram* GLProgramCache::load(const std::string& vertexFile, const std::string& fragmentFile,
                                const std::string& definitions) {
    // The line breaks keep the parts apart: without them, "a" with "bc" and "ab" with "c" would
    // give the same key.
    const std::string key = vertexFile + "\n" + fragmentFile + "\n" + definitions;
    if (!programs_.at(key)) add(GLProgram::createFromFiles(vertexFile, fragmentFile, definitions), key);
    return programs_.at(key);
}

}  // namespace engine
