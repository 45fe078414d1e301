#pragma once

#include <functional>
#include <string>

namespace engine {

// The base class of the game's application, which is told when the game is launched, sent to the background,
// brought back or ended. The game creates the only object of its derived class in the C function `gameEntry`,
// which the host calls before anything else. `getInstance` returns that object.
class Application {
public:
    static Application* getInstance();

    Application();
    Application(const Application&) = delete;
    Application& operator=(const Application&) = delete;
    virtual ~Application();

    // Called before the window is made. The game may set the attributes of the GL context here.
    virtual void initGLContextAttrs() {}

    // Called once, before the first frame. Returning false ends the program.
    virtual bool applicationDidFinishLaunching() = 0;

    // Called when the game goes to the background. The process may be ended as soon as this returns.
    virtual void applicationDidEnterBackground() = 0;

    // Called when the game comes back, before its next frame.
    virtual void applicationWillEnterForeground() = 0;

    // Called once, after the last frame.
    virtual void applicationWillTerminate() {}

    // For the host: opens the window. The thread that does this becomes the main thread.
    bool openWindow(const std::string& title);

    // For the host: starts the game, and opens the window first unless it is open already.
    bool launch(const std::string& title);

    // For the host: sends the game to the background. Does nothing before the launch or in the background.
    void enterBackground();

    // For the host: brings the game back. Does nothing unless the game is in the background.
    void enterForeground();

    // For the host: tells the game that it ends, and stores the player's data.
    void terminate();

    bool isInBackground() const { return inBackground_; }

    // Opens a web page, whose address must begin with "http://" or "https://". The app's Java side opens the
    // page, or the host when there is no Java. Returns false when the page was not opened.
    bool openURL(const std::string& address);

    // Installs the host's function that opens a web page. That function returns whether the page was opened.
    static void setUrlOpener(std::function<bool(const std::string&)> opener);
    static bool openByHost(const std::string& address);

private:
    bool launched_ = false;
    bool inBackground_ = false;
};

}  // namespace engine
