#pragma once

#include <functional>
#include <map>
#include <string>

// Shows texts in the log of the debug overlay, if `setEnable` has switched this on.
class QjLog {
public:
    using Fields = std::map<std::string, std::string>;

    void setEnable(bool enabled) { forwardingOn = enabled; }

    void visualLog(const std::string& text) const {
        if (forwardingOn && textSink) textSink(text);
    }
    void visualLog(const std::string& channel, const std::string& name, const std::string& text) const {
        if (forwardingOn && triSink) triSink(channel, name, text);
    }
    void visualLog(const std::string& channel, const std::string& name, const Fields& fields) const {
        if (forwardingOn && fieldsSink) fieldsSink(channel, name, fields);
    }

    // Shows a text on the overlay. Start-up sets this function.
    std::function<void(std::string text)> textSink;
    std::function<void(std::string channel, std::string name, std::string text)> triSink;
    std::function<void(std::string channel, std::string name, Fields fields)> fieldsSink;

private:
    bool forwardingOn = false;
};

// The namespace keeps this object apart from a function `g_log` in GLib, which some desktops load into the
// game. Without the namespace, GLib would call this object in place of its function.
inline namespace globals {
inline QjLog g_log;
}
