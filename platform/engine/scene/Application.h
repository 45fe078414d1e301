#pragma once
// What the game implements to be launched, sent to the background and brought back.

#include <functional>
#include <string>

namespace engine {

// The game makes its object in the C function `gameEntry`, called before anything else; the constructor
// registers it.
class Application {
public:
    static Application* getInstance();

    Application();
    Application(const Application&) = delete;
    Application& operator=(const Application&) = delete;
    virtual ~Application();

    virtual void initGLContextAttrs() {}               // before the window is made
    virtual bool applicationDidFinishLaunching() = 0;  // once, before the first frame; false ends the program
    virtual void applicationDidEnterBackground() = 0;  // the process may die as soon as it returns
    virtual void applicationWillEnterForeground() = 0;  // before the first frame of the new spell
    virtual void applicationWillTerminate() {}          // once, after the last frame

    // What the host calls. Launching makes the window, unless there is one; the thread that makes it is the
    // main thread from then on. Background and foreground come in pairs, never before launching has finished;
    // a repeated report is ignored.
    bool openWindow(const std::string& title);
    bool launch(const std::string& title);
    void enterBackground();
    void enterForeground();
    void terminate();
    bool isInBackground() const { return inBackground_; }

    // Shows a web page, by the app's Java side where there is one, else by the host. False when nobody did,
    // and for addresses that are neither http nor https.
    bool openURL(const std::string& address);
    static void setUrlOpener(std::function<bool(const std::string&)> opener);  // the host's
    static bool openByHost(const std::string& address);

private:
    bool launched_ = false;
    bool inBackground_ = false;
};

}  // namespace engine
