#pragma once

namespace behaviac {

// Lists the properties and methods that visual-logic trees can use.
class zintraBtLoader {
public:
    // Passes createMeta, registerMeta and unRegisterMeta to the loader. To be called once, before the first
    // tree runs.
    static void addMetaToZubLader();

    static void createMeta();
    static void registerMeta();
    static void unRegisterMeta();
};

}  // namespace behaviac
