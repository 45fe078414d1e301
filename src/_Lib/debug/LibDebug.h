#pragma once

#include <functional>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "_Lib/debug/DebugWidgets.h"
#include "engine/base/Ref.h"

namespace engine {
class Label;
class Layer;
class Scene;
}  // namespace engine

// The developers' overlay: a switch that shows the screens' debug buttons, and a log over the game. It is off
// until the launch switches it on, which happens only in builds for developers. While it is off, it keeps no
// log, and `clearAppData` does nothing. Use the object `_LibDebug`.
class LibDebug : public engine::Ref, public DebugWidgets {
public:
    using Function = std::function<void()>;
    using Nodes = std::vector<engine::Node*>;

    // ---- Questions about the build. If the answer is true, `function` is called, too.

    static bool isDebug(const Function& function = nullptr);
    static bool isRelease(const Function& function = nullptr);
    static bool isAndroid(const Function& function = nullptr);
    static bool isMac(const Function& /*function*/ = nullptr) { return false; }
    static bool isIOS(const Function& /*function*/ = nullptr) { return false; }
    bool isEnable(const Function& function = nullptr) const;

    void setEnable(bool enable);  // true switches the overlay on for good; false does nothing

    // ---- Nodes for developers.

    // Shows nodes only while the main switch is on and the global switch is off. If the overlay is off,
    // removes the nodes from their parents.
    void addDebugNodes(const Nodes& nodes);
    // Shows nodes only while both the main switch and the global switch are on. If the overlay is off,
    // removes the nodes from their parents.
    void addGlobalDebugNodes(const Nodes& nodes);

    // Lets the finger drag a node. The node's position is stored under `name`, and the next call with this
    // name moves the node there. `callback` is called whenever the finger moves the node.
    void dragMove(engine::Node* node, const std::string& name, const Function& callback = nullptr);
    void setCursorEnable(bool enable);  // true shows the finger's position from now on; false does nothing

    // ---- The log. While the overlay's main switch is on, new lines are shown in a layer over the scene.

    bool visualLog(const std::string& text);
    bool visualLog(const std::string& platform, const std::string& event,
                   const std::map<std::string, std::string>& parameters);
    bool visualLog(const std::string& platform, const std::string& event, const std::string& parameters);
    void setLogVisible(bool visible);
    void skipScene();  // keeps the log from opening its layer over the present scene
    void skipScene(const std::vector<engine::Scene*>& scenes);
    static engine::Layer* textLayer(const std::string& text, float fontSize);
    static void textLayer(engine::Node* parent, const std::string& text, float fontSize);

    // The kinds of reports about the log. FullLog lists all entries. RepeatCounts tells how often each line
    // occurs. PatternCounts does the same, but lines that differ only in numbers count as equal.
    enum ReportType : int { FullLog, RepeatCounts, PatternCounts };
    std::string getLogReport(int type) const;

    // From now on writes the log and its reports into this folder, in files with the next free number. Does
    // nothing if the folder does not exist.
    void setLogPath(const std::string& folder);
    void saveLogToLocal() const;
    void reportLogToLocal() const;

    static inline std::vector<std::string> AllLog;  // the entries of the log, oldest first
    static inline std::string LogFilePath;
    static inline int LogFileID = 0;
    static constexpr const char* LogFileFormat = "VisualLog%d.txt";
    static constexpr const char* ReportFileFormat = "VisualLog%dReport.txt";
    static constexpr const char* ReportFileFormat2 = "VisualLog%dReport2.txt";

    // Returns whether the player takes part in the tracking statistics: 1 yes, 0 no, -1 not decided yet.
    // While the answer is 0, every line of the log says so. The launch sets this function.
    static inline std::function<int()> getStatisticsState = [] { return -1; };

    // ---- Functions that log lists: of the textures in memory, and of file names.

    void visualLogMemory();
    void logFilesInBigFile(const std::string& unused);
    void logFilesInAndroidWrite(const std::string& folder);  // logs the file names in a folder of the package
    // Logs the file names in a folder below the writable path.
    void logFilesInAppleWrite(const std::string& folder);
    static std::string getLastCompo(const std::string& path);

    void clearAppData(const std::vector<std::string>& unused);  // removes all that the game has stored

    // ---- Tools of the developers' desktop. A phone does not have them, so these functions do nothing.

    std::vector<std::string> getListInFinder() const { return {}; }
    void focusFileInFinder(const std::string& /*path*/) const {}
    void popMessageBox(bool /*show*/, const std::string& /*text*/, bool /*flag*/) const {}

    static void ReadMe();  // an example of how to add debug nodes

    void update(float seconds);  // Keeps the overlay up to date. Called in every frame.

private:
    void init();
    void addNodes(const Nodes& nodes, const std::function<bool()>& isShown);
    void clickMainSwitch(engine::Control::EventType event);
    void clickGlobalSwitch(engine::Control::EventType event);
    bool isLocalShown() const { return shown_ && !global_; }
    void titleSwitches();
    void openLog(engine::Scene* scene);
    void logNames(const std::set<std::string>& names);

    bool enabled_ = false;
    bool shown_ = false;   // whether the main switch is on
    bool global_ = false;  // whether the global switch is on
    bool logAllowed_ = true;
    std::vector<std::string> pending_;  // entries of the log that the next layer will show

    // ---- Nodes that are never released.

    engine::ControlButton* mainSwitch_ = nullptr;
    engine::ControlButton* globalSwitch_ = nullptr;
    engine::Label* cursor_ = nullptr;
};

extern LibDebug _LibDebug;
