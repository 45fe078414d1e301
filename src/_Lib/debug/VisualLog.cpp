// The overlay's log: its lines, the layer that shows them, and the files and reports made of them.

#include <algorithm>
#include <climits>
#include <regex>
#include <set>

#include "_Lib/TextCuts.h"
#include "_Lib/debug/LibDebug.h"
#include "_Lib/debug/LibKey.h"
#include "engine/drawing/TextureCache.h"
#include "engine/files/FileUtils.h"
#include "engine/labels/Label.h"
#include "engine/scene/ColorLayer.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/services/Log.h"
#include "engine/widgets/ScrollView.h"
#include "storage/BigFile.h"

// The log reads the resource pack through an object of its own, so that it does not disturb the object that
// the game uses.
namespace libdebug {
using LibBigFile = BigFile;
}

using namespace engine;
using libdebug::LibKey;

namespace {

// Names an empty child node that marks a scene. `openLog` returns early for a marked scene without
// clearing the pending entries, so a later scene without the mark can still show them.
const std::string skipMarker = "2022_03_09_15_50_LibDebug_SkipSceneNodeName";

// Breaks lines after every 50th character. The result always ends with a line break.
std::string breakLines(const std::string& text) {
    // Counts characters, not bytes, so that a character of several bytes stays whole. A text of
    // 120 characters without breaks gives lines of 50, 50 and 20. A text of exactly 50 gets two
    // breaks at its end, because the return statement looks at `text` and not at `lines`.
    constexpr int longest = 50;
    std::string lines;
    int count = 0;
    for (size_t i = 0; i < text.size();) {
        const size_t size = TextCuts::getCharacterSize(text[i]);
        lines.append(text, i, size);
        count = text[i] == '\n' ? 0 : count + 1;
        if (count == longest) {
            lines += '\n';
            count = 0;
        }
        i += size;
    }
    return text.ends_with('\n') ? lines : lines + "\n";
}

// Puts `%d` in place of each run of digits, so that texts that differ only in their numbers become
// equal: "Level 12: 3.5" gives "Level %d: %d.%d".
std::string withoutNumbers(const std::string& text) {
    std::string pattern;
    for (size_t i = 0; i < text.size(); ++i) {
        const auto isDigit = [&](size_t at) {
            return at < text.size() && text[at] >= '0' && text[at] <= '9';
        };
        if (!isDigit(i)) {
            pattern += text[i];
        } else if (!isDigit(i + 1)) {
            // Reached only at the last digit of a run; the digits before it add nothing. `isDigit`
            // checks the range, so a run may also end the text.
            pattern += "%d";
        }
    }
    return pattern;
}

// Works on its own copy, because it turns line breaks into tabs to keep each entry on one line of
// the report. The map sorts the lines by text, not by count. Two entries "a" and one entry "b"
// give a line with 2 and "a", then a line with 1 and "b".
std::string countLines(std::vector<std::string> entries) {
    std::map<std::string, int> counts;
    for (std::string& entry : entries) {
        std::replace(entry.begin(), entry.end(), '\n', '\t');
        ++counts[entry];
    }
    std::string report;
    for (const auto& [entry, count] : counts) report += std::to_string(count) + "\t" + entry + "\n";
    return report;
}

// Needs a folder in `LogFilePath`: with an empty one the path would start at the root. Both
// callers check this first.
void write(const std::string& name, const std::string& text) {
    FileUtils::getInstance()->writeText(text, LibDebug::LogFilePath + "/" + name);
}

}  // namespace

// ---- Lines of the log

bool LibDebug::visualLog(const std::string& text) {
    if (!enabled_) return false;
    // The suffix is added before the lines are broken, so it counts towards their length. The
    // entry must be in `AllLog` before the two calls below, which rebuild their files from the
    // whole list.
    AllLog.push_back(breakLines(text + (getStatisticsState() == 0 ? "\t(不传GT)" : "")));
    saveLogToLocal();
    reportLogToLocal();
    // Entries that arrive while the log is not allowed or not shown are left out of the queue.
    // They still appear in reports, but `openLog` will not show them later.
    if (logAllowed_ && shown_) pending_.push_back(AllLog.back());
    return true;
}

// Joins the parameters in the order of their keys: a=1 and b=2 become "a:1,b:2,", with a comma at
// the end.
bool LibDebug::visualLog(const std::string& platform, const std::string& event,
                         const std::map<std::string, std::string>& parameters) {
    std::string list;
    for (const auto& [key, value] : parameters) list += key + ":" + value + ",";
    return visualLog(platform, event, list);
}

bool LibDebug::visualLog(const std::string& platform, const std::string& event,
                         const std::string& parameters) {
    return visualLog("平台:" + platform + "\n事件:" + event + "\n参数:" + parameters);
}

// ---- The layer that shows the log

void LibDebug::setLogVisible(bool visible) {
    if (enabled_) logAllowed_ = visible;
}

void LibDebug::skipScene() {
    if (Scene* scene = LibKey::getVisualScene()) skipScene({scene});
}

void LibDebug::skipScene(const std::vector<Scene*>& scenes) {
    if (!enabled_) return;
    for (Scene* scene : scenes) {
        // Looks for the marker first, so a scene that is passed repeatedly still gets only one.
        // The pointers must not be null.
        if (!scene->getChildByName(skipMarker)) scene->addChild(Node::create(), 0, skipMarker);
    }
}

void LibDebug::openLog(Scene* scene) {
    if (!logAllowed_ || !shown_ || pending_.empty() || scene->getChildByName(skipMarker)) return;
    std::string text;
    // An entry already ends with a line break, so this second one leaves an empty line between
    // entries.
    for (const std::string& entry : pending_) text += entry + "\n";
    pending_.clear();
    scene->addChild(textLayer(text, 20), INT_MAX - 1);
}

Layer* LibDebug::textLayer(const std::string& text, float fontSize) {
    const Size window = Director::getInstance()->getWindowSize();
    Label* content = Label::createWithSystemFont(text, "", fontSize);
    content->setTextColor(Color4::red);
    const Size size = content->getContentSize();
    // Fits the text to the window's width: a label 500 wide in a window 1000 wide gets a scale of
    // 2. An empty label may have no width, and the 1 then avoids a division by zero.
    const float scale = size.width > 0 ? window.width / size.width : 1;
    content->setScale(scale);

    // The label's size does not include its scale, hence the multiplication. In a window 1000
    // high, the view is at most 800 high and starts at 200, which leaves the lowest 200 for the
    // button.
    ScrollView* view =
        ScrollView::create({window.width, std::min(window.height * 0.8f, size.height * scale)}, content);
    view->setDirection(ScrollView::Vertical);
    view->setPosition(0, window.height * 0.2f);
    view->setContentOffset(view->minContainerOffset());  // scrolls to the first line

    auto* layer = ColorLayer::create({0, 0, 0, 200}, window.width, window.height);
    ControlButton* close = createDebugButton("点击关闭", 30);
    close->setPosition(window.width / 2, window.height * 0.1f);
    close->setPreferredSize({window.width, window.height * 0.2f});
    close->addTarget(
        nullptr, [layer](Ref*, Control::EventType) { layer->removeFromParent(); }, Control::TouchUpInside);
    layer->addChild(view);
    layer->addChild(close);
    addShield(layer, Bottom);
    return layer;
}

void LibDebug::textLayer(Node* parent, const std::string& text, float fontSize) {
    parent->addChild(textLayer(text, fontSize), INT_MAX);
}

// ---- Reports and files

std::string LibDebug::getLogReport(int type) const {
    if (!enabled_) return {};
    std::vector<std::string> entries = AllLog;
    std::string text;
    switch (type) {
        // Lists the newest entry first. With three entries, [1] is the third and [3] is the first.
        case FullLog:
            for (size_t i = 1; i <= entries.size(); ++i) {
                text += "[" + std::to_string(i) + "]\n" + entries[entries.size() - i] + "\n";
            }
            return text;
        case PatternCounts:
            // Once the numbers are replaced, the counting below treats "Level 3" and "Level 4" as
            // two copies of "Level %d".
            std::transform(entries.begin(), entries.end(), entries.begin(), withoutNumbers);
            [[fallthrough]];
        case RepeatCounts:
            return countLines(std::move(entries));
        default:
            return {};
    }
}

void LibDebug::setLogPath(const std::string& folder) {
    const FileUtils* files = FileUtils::getInstance();
    if (!enabled_ || !files->folderExists(folder)) return;
    LogFilePath = folder;
    // Searches for the first unused number, so that existing logs are kept: if the files 1 and 2
    // exist, this log becomes 3. The two report files use the same number.
    LogFileID = 1;
    while (files->fileExists(folder + "/" + format(LogFileFormat, LogFileID))) ++LogFileID;
}

void LibDebug::saveLogToLocal() const {
    if (enabled_ && !LogFilePath.empty()) write(format(LogFileFormat, LogFileID), getLogReport(FullLog));
}

void LibDebug::reportLogToLocal() const {
    if (!enabled_ || LogFilePath.empty()) return;
    write(format(ReportFileFormat, LogFileID), getLogReport(RepeatCounts));
    write(format(ReportFileFormat2, LogFileID), getLogReport(PatternCounts));
}

// ---- Lists of textures and files

// Logs the list of textures, but leaves out their folders and reference counts.
void LibDebug::visualLogMemory() {
    // `folder` matches up to the last slash inside the quotes, so "ui/menu/a.png" becomes "a.png".
    // The `?` in `count` stops the match at the first arrow; otherwise it would run on to the last
    // arrow in the line.
    static const std::regex folder("[^\"]+/"), count("rc=.*?=>");
    const std::string list = TextureCache::getInstance()->describe();
    visualLog(std::regex_replace(std::regex_replace(list, folder, ""), count, ""));
}

void LibDebug::logNames(const std::set<std::string>& names) {
    std::string text;
    // The set has already sorted the names and dropped duplicates.
    for (const std::string& name : names) {
        if (!name.empty()) text += "\n" + name;
    }
    visualLog(text + "\n");
}

void LibDebug::logFilesInBigFile(const std::string& /*unused*/) {
    const libdebug::LibBigFile pack(true);
    std::set<std::string> names;
    for (const auto& [name, file] : pack.getPathCfgRoot().object_items()) names.insert(name);
    logNames(names);
}

void LibDebug::logFilesInAndroidWrite(const std::string& folder) {
    // If there is no list, logs an empty one instead of failing.
    const auto names = FileUtils::getInstance()->packageFiles(folder).value_or(std::vector<std::string>());
    logNames({names.begin(), names.end()});
}

void LibDebug::logFilesInAppleWrite(const std::string& folder) {
    FileUtils* files = FileUtils::getInstance();
    std::set<std::string> names;
    for (const std::string& path : files->listFiles(files->writablePath() + folder)) {
        names.insert(getLastCompo(path));
    }
    logNames(names);
}

std::string LibDebug::getLastCompo(const std::string& path) {
    // Takes off one slash at the end first, so that a folder such as "ui/menu/" is handled as
    // "ui/menu" and still has a last part.
    return TextCuts::removePathFast(path.ends_with('/') ? path.substr(0, path.size() - 1) : path);
}
