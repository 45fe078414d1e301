#pragma once
// What the game implements to hear that it is launched, sent to the background, brought back or ended.

#include <functional>
#include <string>

namespace engine {

// The game creates its only Application in the C function `gameEntry`, which the host calls before anything
// else. The constructor registers it for `getInstance`.
class Application {
public:
    static Application* getInstance();

    Application();
    Application(const Application&) = delete;
    Application& operator=(const Application&) = delete;
    virtual ~Application();

    // Called before the window is made.
    virtual void initGLContextAttrs() {}

    // Called once, before the first frame. Returning false ends the program.
    virtual bool applicationDidFinishLaunching() = 0;

    // Called when the game goes to the background. The process may be ended as soon as this returns.
    virtual void applicationDidEnterBackground() = 0;

    // Called when the game comes back, before its next frame.
    virtual void applicationWillEnterForeground() = 0;

    // Called once, after the last frame.
    virtual void applicationWillTerminate() {}

    // These are called by the host. `launch` opens the window, unless there is one; the thread that does so
    // is the main thread from then on. `enterBackground` and `enterForeground` are ignored when they are
    // repeated, and before the launch.
    bool openWindow(const std::string& title);
    bool launch(const std::string& title);
    void enterBackground();
    void enterForeground();
    void terminate();
    bool isInBackground() const { return inBackground_; }

    // Opens a web page, http or https only, by the app's Java side, or by the host when there is no Java.
    // Returns false when it was not opened.
    bool openURL(const std::string& address);

    // Installs the host's function that opens a web page. That function returns whether the page was opened.
    static void setUrlOpener(std::function<bool(const std::string&)> opener);
    static bool openByHost(const std::string& address);

private:
    bool launched_ = false;
    bool inBackground_ = false;
};

}  // namespace engine
