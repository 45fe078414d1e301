#pragma once
// The developers' overlay: a switch that shows the screens' debug buttons, and a log over the game.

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

// Off until start-up switches it on, in builds for developers. What changes the game or keeps a log does
// nothing before. Use the one object below.
class LibDebug : public engine::Ref, public DebugWidgets {
public:
    using Function = std::function<void()>;
    using Nodes = std::vector<engine::Node*>;

    // ---- The build. The function runs when the answer is true.
    static bool isDebug(const Function& function = nullptr);
    static bool isRelease(const Function& function = nullptr);
    static bool isAndroid(const Function& function = nullptr);
    static bool isMac(const Function& /*function*/ = nullptr) { return false; }
    static bool isIOS(const Function& /*function*/ = nullptr) { return false; }
    bool isEnable(const Function& function = nullptr) const;

    void setEnable(bool enable);  // for good

    // ---- Debug nodes, seen while the switch is on. Without the overlay they leave their parents at once.
    void addDebugNodes(const Nodes& nodes);
    void addGlobalDebugNodes(const Nodes& nodes);

    // Follows the finger, and stands where it was left at the next start.
    void dragMove(engine::Node* node, const std::string& name, const Function& callback = nullptr);
    void setCursorEnable(bool enable);  // shows where the finger is

    // ---- The log. New lines open a layer over the scene while the switch is on.
    bool visualLog(const std::string& text);
    bool visualLog(const std::string& platform, const std::string& event,
                   const std::map<std::string, std::string>& parameters);
    bool visualLog(const std::string& platform, const std::string& event, const std::string& parameters);
    void setLogVisible(bool visible);
    void skipScene();  // no layer over the present scene
    void skipScene(const std::vector<engine::Scene*>& scenes);
    static engine::Layer* textLayer(const std::string& text, float fontSize);
    static void textLayer(engine::Node* parent, const std::string& text, float fontSize);

    enum ReportType : int { FullLog, RepeatCounts, PatternCounts };  // the last takes all numbers for equal
    std::string getLogReport(int type) const;

    // Log and reports are written here from now on, in files with the next free number.
    void setLogPath(const std::string& folder);
    void saveLogToLocal() const;
    void reportLogToLocal() const;

    static inline std::vector<std::string> AllLog;  // the oldest first
    static inline std::string LogFilePath;
    static inline int LogFileID = 0;
    static constexpr const char* LogFileFormat = "VisualLog%d.txt";
    static constexpr const char* ReportFileFormat = "VisualLog%dReport.txt";
    static constexpr const char* ReportFileFormat2 = "VisualLog%dReport2.txt";

    // What the tracking statistics hold this player for; 0 marks all lines. Start-up connects it.
    static inline std::function<int()> getStatisticsState = [] { return -1; };

    // ---- What lies where, as log lines.
    void visualLogMemory();
    void logFilesInBigFile(const std::string& unused);
    void logFilesInAndroidWrite(const std::string& folder);  // of the package
    void logFilesInAppleWrite(const std::string& folder);    // below the writable one
    static std::string getLastCompo(const std::string& path);

    void clearAppData(const std::vector<std::string>& unused);  // and all settings

    // ---- The developers' desktop, which the phone has not.
    std::vector<std::string> getListInFinder() const { return {}; }
    void focusFileInFinder(const std::string& /*path*/) const {}
    void popMessageBox(bool /*show*/, const std::string& /*text*/, bool /*flag*/) const {}

    static void ReadMe();  // an example

    void update(float seconds);  // every frame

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
    bool shown_ = false;   // the main switch is on
    bool global_ = false;  // the other one is: global nodes are seen in place of the others
    bool logAllowed_ = true;
    std::vector<std::string> pending_;  // lines for the next layer

    // Retained for good.
    engine::ControlButton* mainSwitch_ = nullptr;
    engine::ControlButton* globalSwitch_ = nullptr;
    engine::Label* cursor_ = nullptr;
};

extern LibDebug _LibDebug;
