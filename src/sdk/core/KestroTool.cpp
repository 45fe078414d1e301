#include "sdk/core/KestroTool.h"

#include <algorithm>
#include <cstdlib>
#include <ctime>
#include <filesystem>
#include <numeric>

#include "_Lib/DayNumbers.h"
#include "engine/base/Random.h"
#include "engine/events/EventDispatcher.h"
#include "engine/events/Listeners.h"
#include "engine/files/Codecs.h"
#include "engine/files/FileUtils.h"
#include "engine/scene/Application.h"
#include "engine/scene/Director.h"
#include "engine/scene/Node.h"
#include "engine/services/Device.h"
#include "sdk/bridge/QXASSERT.h"
#include "sdk/core/Parts.h"
#include "sdk/core/Servers.h"
#include "sdk/core/TextCodecs.h"
#include "sdk/core/Unpack.h"

using engine::FileUtils;
using engine::Random;

namespace {

constexpr char wrongRange[] = "----------ERROR:随机值范围不对";
constexpr int minutesADay = 1440;

int drawFrom(const std::set<int>& values) {
    return *std::next(values.begin(), Random::integer(0, static_cast<int>(values.size()) - 1));
}

// In the first run of the app, each call gets a new value from `draw` and stores it. Later runs return the
// stored value, or 0 if there is none.
template <class Draw>
int valueOfFirstRun(const std::string& key, Draw draw) {
    if (!kept().isFirstLaunchGame()) return platform().getIntForKey(key, 0);
    const int value = draw();
    platform().setIntForKey(key, value);
    return value;
}

}  // namespace

KestroTool* KestroTool::getInstance() {
    static auto* const only = new KestroTool;
    return only;
}

KestroTool::KestroTool() : generator(std::random_device()()) {
    std::srand(Random::engine()());  // the game gets some random numbers from `std::rand`
}

std::string KestroTool::getCurrentLanguageCode() const {
    return engine::Device::languageCode();
}

int KestroTool::randomInt(int min, int max) {
    QXASSERT(min <= max, wrongRange);
    return Random::integer(min, max);
}

int KestroTool::randomIntEx(int min, int max) {
    QXASSERT(min <= max, wrongRange);
    const int64_t count = int64_t{max} - min + 1;
    return count > 0 ? static_cast<int>(min + static_cast<int64_t>(generator()) % count) : min;
}

std::vector<int> KestroTool::randomIntVector(int min, int max, int count) {
    QXASSERT(min <= max && count <= max - min + 1, wrongRange);
    std::vector<int> numbers(static_cast<size_t>(std::max(0, max - min + 1)));
    std::iota(numbers.begin(), numbers.end(), min);
    std::shuffle(numbers.begin(), numbers.end(), Random::engine());
    numbers.resize(static_cast<size_t>(std::max(0, count)));
    return numbers;
}

float KestroTool::randomFloat(float min, float max) {
    return Random::real(min, max);
}

std::string KestroTool::randomString(int length) {
    constexpr char characters[] = "abcdefghijklmnopqrstuvwxyz0123456789";
    std::string text;
    for (int i = 0; i < length; ++i) text += characters[generator() % 36];
    return text;
}

int KestroTool::getABTestRandomValue(const std::string& key, const std::set<int>& values) {
    if (values.empty()) return 0;
    QXASSERT(!values.contains(0), "集合中不可以包含0!");
    const int stored = store().getInt(key);
    if (values.contains(stored)) return stored;
    const int value = drawFrom(values);
    store().setInt(key, value);
    store().flush();
    return value;
}

int KestroTool::getABTestRandomInt(const std::string& key, int start, int end) {
    QXASSERT(start <= end && (start > 0 || end < 0), "集合中不可以包含0且start必须小于等于end");
    const int stored = platform().getIntForKey(key, 0);
    if (start <= stored && stored <= end) return stored;
    const int value = randomInt(start, end);
    platform().setIntForKey(key, value);
    return value;
}

int KestroTool::getABTestForFirstLaunchRandom(const std::string& key, int min, int max) {
    return valueOfFirstRun(key, [&] { return randomInt(min, max); });
}

int KestroTool::getABTestForFirstLaunchRandom(const std::string& key, const std::set<int>& values) {
    if (values.empty()) return 0;
    return valueOfFirstRun(key, [&] { return drawFrom(values); });
}

int KestroTool::getABCTestForFirstLaunchRandom(const std::string& key, std::span<const int> values) {
    if (values.empty()) return 0;
    return valueOfFirstRun(key, [&] { return values[randomInt(0, static_cast<int>(values.size()) - 1)]; });
}

bool KestroTool::isPath(const std::string& text) const {
    return text.find_first_of("/\\") != text.npos;
}

std::string KestroTool::getFileNameForPath(const std::string& path) const {
    return path.substr(path.find_last_of("/\\") + 1);
}

std::string KestroTool::getFileNameNoSuffix(const std::string& name) const {
    return name.substr(0, name.rfind('.'));
}

std::string KestroTool::getSuffix(const std::string& name) const {
    return name.substr(name.rfind('.') + 1);
}

std::vector<std::string> KestroTool::getFilePathVector(const std::string& folder) const {
    std::error_code problem;
    std::filesystem::directory_iterator entries(folder, problem);
    if (problem) {
        std::fprintf(stderr, "cannot open %s", folder.c_str());
        return {};
    }
    std::vector<std::string> names;
    for (const auto& entry : entries) {
        if (entry.is_regular_file(problem)) names.push_back(entry.path().filename());
    }
    return names;
}

bool KestroTool::unCompress(const std::string& path, const std::string& password) const {
    FileUtils* const files = FileUtils::getInstance();
    const std::string archivePath = files->fullPath(path);
    return unpackAll(archivePath, password) && files->removeFile(archivePath);
}

bool KestroTool::loadZIP(const std::string& path, const std::string& name,
                         const std::string& password) const {
    FileUtils* const files = FileUtils::getInstance();
    if (!files->fileExists(path)) {
        const engine::Data archive = files->readBytes(name);
        if (archive.isNull() || !files->writeBytes(archive, path)) return false;
    }
    return unCompress(path, password);
}

bool KestroTool::loadZIP(const std::string& name, const std::string& password) const {
    return loadZIP(FileUtils::getInstance()->writablePath() + name, name, password);
}

void KestroTool::swallowTouches(engine::Node* node) const {
    auto* const listener = engine::TouchListener::create();
    listener->setSwallowTouches(true);
    listener->onTouchBegan = [](engine::Touch*, engine::Event*) { return true; };
    engine::Director::getInstance()->getEventDispatcher()->addListener(listener, node);
}

void KestroTool::smartScaleHeightNoContentSize(engine::Node* node) const {
    constexpr float designHeight = 1136;
    const float ratio = engine::Director::getInstance()->getWindowSize().height / designHeight;
    if (ratio < 1) node->setScale(node->getScale() - (1 - ratio));
}

void KestroTool::openKestroCpiUrl() const {
    engine::Application::getInstance()->openURL(Servers::current().companyPage);
}

int KestroTool::getClientTimestamp() const {
    return getCurTimeSec();
}

int KestroTool::getCurTimeSec() const {
    return static_cast<int>(KestroTime::getClientTimestamp());
}

int KestroTool::getIntervalSecForFirstLaunch() const {
    return getCurTimeSec() - kept().getFirstLaunchSec();
}

int KestroTool::getIntervalMinForFirstLaunch() const {
    return getCurTimeSec() / 60 - kept().getFirstLaunchMin();
}

int KestroTool::getIntervalDayForFirstLaunch() const {
    return getIntervalMinForFirstLaunch() / minutesADay + 1;
}

int KestroTool::getIntervalDayForFirstLaunchUTC() const {
    return getIntervalDayForFirstLaunchUTC(getCurTimeSec());
}

int KestroTool::getIntervalDayForFirstLaunchUTC(int64_t time) const {
    return static_cast<int>(time / secondsADay - kept().getFirstLaunchSec() / secondsADay);
}

int KestroTool::getIntervalDayForInstall() const {
    const int64_t installed = kept().getFirstInstallTime();
    return static_cast<int>(getCurTimeSec() / secondsADay - installed / secondsADay);
}

void KestroTool::resetStartTime(const std::string& name) {
    startTimes[name] = 0;
}

void KestroTool::setStartTime(const std::string& name, int secondsAgo) {
    startTimes[name] = getCurTimeSec() - secondsAgo;
}

int KestroTool::getIntervalTimeForStart(const std::string& name) {
    const int start = startTimes[name];
    return start == 0 ? 0 : std::max(0, getCurTimeSec() - start);
}

void KestroTool::setStartTimeMsec(const std::string& name) {
    startTimes[name] = static_cast<int>(std::clock() / 1000);
}

int KestroTool::getIntervalTimeMsecForStart(const std::string& name) {
    const int start = startTimes[name];
    return start == 0 ? 0 : static_cast<int>(std::clock() / 1000) - start;
}

std::string KestroTool::getMD5(const std::string& text) const {
    return text.empty() ? "" : engine::md5Hex(text);
}

bool KestroTool::isMemorySafe() const {
    const int megabytes = platform().getAvailableMemory();
    return megabytes < 1 || megabytes > 300;
}

KestroTimeInfo KestroTool::getTimeInfo() const {
    return KestroTime::getInstance()->getTimeInfo();
}

int64_t KestroTool::getCalibrateTimestamp() const {
    return getTimeInfo().timestamp;
}

std::string KestroTool::compress(const std::string& text) const {
    return urlSafeBase64(zlibText(text));
}

std::string KestroTool::decompress(const std::string& text) const {
    return unpackText(text);
}

std::string KestroTool::encrypt(const std::string& text) {
    return scramble(text, [this] { return randomString(1)[0]; });
}

std::string KestroTool::decrypt(const std::string& text) const {
    return unscramble(text);
}
