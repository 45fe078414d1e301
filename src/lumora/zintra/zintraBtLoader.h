#pragma once
// What visual-logic trees can name: the properties and methods of their agent.

namespace behaviac {

class zintraBtLoader {
public:
    // Hands the three below to the loader. Called once, before the first tree runs.
    static void addMetaToZubLader();

    static void createMeta();
    static void registerMeta();
    static void unRegisterMeta();
};

}  // namespace behaviac
