/*
 * Compares the package name in an ad configuration with the app's own and, if they differ, raises
 * a `Stop` assertion that names the file and both packages.
 */
#include "sdk/core/AdSettings.h"

#include "sdk/bridge/QXASSERT.h"
#include "sdk/core/Parts.h"

namespace ad {

void AdSettings::checkAdConfigPackageName(const std::string& packageInFile, const std::string& fileName) {
    const std::string packageName = platform().getPackageName();
    if (packageInFile == packageName) return;
    QXASSERT(false, "包名不匹配(" + fileName + ") 期待：" + packageName + " 得到：" + packageInFile,
             AssertLevel::Stop);
}

}  // namespace ad
