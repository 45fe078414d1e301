/*
 * Runs a local HTTP server in a thread of its own and points the app's hot update settings at it,
 * so that tests can follow whole runs of the update controller. A test first fills in patches and
 * files, then `next` opens the gate, the waiting question gets its answer, and the controller's
 * summary comes back through a locked queue. The answer and the status are read under the gate, so
 * what is set before `open` settles what the first question gets.
 */
#pragma once

#include <gtest/gtest.h>
#include <httplib.h>

#include <deque>
#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

#include "engine/files/Codecs.h"
#include "json11/json11.hpp"
#include "platform/engine/net/Frames.h"
#include "sdk/hot_update/HotUpdateController.h"

#include "platform/engine/files/TestPackage.h"

// A server with patches and settings for the hot update.
class UpdateServer {
public:
    using Files = std::map<std::string, std::string>;  // contents by path, as in "/a/b.json"

    // The app is told to ask this server. Questions wait until `open`.
    UpdateServer() {
        // Held by the constructing thread, so `open` has to run on that same thread: a std::mutex
        // may be unlocked only by its owner.
        gate.lock();
        server.Post("/hot-update/(.*)", [this](const httplib::Request& request, httplib::Response& response) {
            // After the opening this still keeps questions apart when httplib handles several at
            // once.
            const std::lock_guard opened(gate);
            requests.push_back(request.path + " " + request.body);
            response.status = status;
            response.set_content(answer, "application/json");
        });
        server.Get("/files/(.*)", [this](const httplib::Request& request, httplib::Response& response) {
            // An unknown name gives empty content instead of a 404, and adds an entry for it.
            const std::string& content = files[request.matches[1]];
            ranges.push_back(request.get_header_value("Range"));
            // A download that resumes at byte 1000 of a 1000-byte file has nothing left to get,
            // hence 416; at byte 400 the whole content is handed over and httplib cuts out the
            // range.
            const size_t start = request.ranges.empty() ? 0 : static_cast<size_t>(request.ranges[0].first);
            if (start > 0 && start >= content.size()) response.status = 416;
            response.set_content(response.status == 416 ? "nothing more" : content, "image/png");
        });
        // Bound before listening, so that the port is known for app.txt and for the URLs of
        // uploads.
        port = server.bind_to_any_port("127.0.0.1");
        thread = std::thread([this] { server.listen_after_bind(); });
        while (!server.is_running()) std::this_thread::yield();  // else it could not be stopped
        writePackageFile("app.txt", "version = 3\n[hot_update]\nhost = " + host() + "/\n");
    }
    ~UpdateServer() {
        // A question still held at the gate would keep the server from ending, and the join would
        // hang.
        open();
        server.stop();
        thread.join();
    }
    UpdateServer(const UpdateServer&) = delete;

    std::string host() const { return "http://127.0.0.1:" + std::to_string(port); }
    void open() {
        // Both `next` and the destructor come here, and a second unlock would be undefined.
        if (isOpen) return;
        isOpen = true;
        gate.unlock();
    }

    // A file to download, with its right digest.
    json11::Json::object upload(const std::string& name, const std::string& content) {
        files[name] = content;
        return {{"file_id", name}, {"md5", engine::md5Hex(content)}, {"url", host() + "/files/" + name}};
    }

    json11::Json::object patch(const std::string& name, int version, const Files& added,
                               const std::vector<std::string>& removed = {}) {
        json11::Json::array adds, downloads, deletes;
        for (const auto& [path, content] : added) {
            // The first two files of version 3 of "a" become "a3_0" and "a3_1", in the order of
            // their paths. The same id ties the entry in "add" to its download.
            const std::string id = name + std::to_string(version) + "_" + std::to_string(adds.size());
            adds.push_back(json11::Json::object{{"file_assetId", id}, {"config_path", path}});
            downloads.push_back(upload(id, content));
        }
        for (const std::string& path : removed)
            deletes.push_back(json11::Json::object{{"config_path", path}});
        return {{"patch_name", name},
                {"to_version", version},
                {"add", adds},
                {"delete", deletes},
                {"file_download_list", downloads}};
    }

    void answerPatches(const json11::Json::array& patches) {
        answer = json11::Json(json11::Json::object{{"patch", patches}}).dump();
    }

    std::string answer = "{}";
    int status = 200;
    Files files;
    // Questions are kept as path, space, body. Each request for a file adds one range, empty if it
    // had no Range header.
    std::vector<std::string> requests, ranges;

private:
    httplib::Server server;
    std::mutex gate;
    bool isOpen = false;
    int port = 0;
    std::thread thread;
};

// Tells of the runs of the controller, from its start on.
class Runs {
public:
    explicit Runs(UpdateServer& server) : server(server) {
        // Copies the shared pointer and not `this`, since the observer stays with the controller
        // after this object is gone.
        controller.endObservers.append([ends = ends](const QXHotUpdate::DownloadSummary& summary) {
            const std::lock_guard guard(ends->lock);
            ends->summaries.push_back(summary);
        });
    }

    // Opens the server and waits for the first run that has not been told of yet, and for what it leaves to
    // the main thread.
    QXHotUpdate::DownloadSummary next() {
        server.open();
        QXHotUpdate::DownloadSummary summary;
        const bool hasEnded = runFramesUntil([&] {
            const std::lock_guard guard(ends->lock);
            if (ends->summaries.empty()) return false;
            summary = ends->summaries.front();
            ends->summaries.pop_front();
            return true;
        });
        // On a timeout the test is marked as failed but goes on with a default summary.
        EXPECT_TRUE(hasEnded);
        engine::Director::getInstance()->getScheduler()->update(0);
        return summary;
    }

    QXHotUpdate::HotUpdateController& controller = *QXHotUpdate::HotUpdateController::getInstance();

private:
    struct Ends {
        std::mutex lock;
        std::deque<QXHotUpdate::DownloadSummary> summaries;
    };
    UpdateServer& server;
    const std::shared_ptr<Ends> ends = std::make_shared<Ends>();  // a last run may outlive this
};
