#pragma once

#include <openssl/evp.h>
#include <openssl/pem.h>
#include <openssl/rsa.h>

#include "engine/files/Codecs.h"
#include "engine/files/FileUtils.h"
#include "engine/net/HttpClient.h"
#include "json11/parseOrNull.h"
#include "platform/engine/net/Frames.h"
#include "platform/engine/net/TestServer.h"
#include "platform/jni/JavaTest.h"
#include "sdk/analytics/ZubGoogleAnalytics.h"
#include "sdk/analytics/log/LogSettings.h"
#include "sdk/analytics/log/ZubEventLogger.h"
#include "sdk/analytics/log/ZubEventStorage.h"
#include "sdk/analytics/log/ZubLogTokenHandle.h"
#include "sdk/analytics/log/zublog.h"
#include "sdk/core/SetClock.h"

using json11::Json;
using Names = std::vector<std::string>;

// An RSA key, written as the app gets it, and what the token server does with it.
class TokenKey {
public:
    explicit TokenKey(unsigned bits) : key(EVP_RSA_gen(bits)) {}
    ~TokenKey() { EVP_PKEY_free(key); }
    TokenKey(const TokenKey&) = delete;

    std::string pem() const {
        BIO* const file = BIO_new(BIO_s_mem());
        PEM_write_bio_PrivateKey_traditional(file, key, nullptr, nullptr, 0, nullptr, nullptr);
        char* bytes = nullptr;
        const long size = BIO_get_mem_data(file, &bytes);
        const std::string text(bytes, static_cast<size_t>(size));
        BIO_free(file);
        return text;
    }

    std::string encrypt(const std::string& text, size_t pieceSize) const {
        EVP_PKEY_CTX* const context = EVP_PKEY_CTX_new(key, nullptr);
        EVP_PKEY_encrypt_init(context);
        std::string all;
        for (size_t at = 0; at < text.size(); at += pieceSize) {
            const std::string piece = text.substr(at, pieceSize);
            uint8_t bytes[512];
            size_t size = sizeof bytes;
            EVP_PKEY_encrypt(context, bytes, &size, reinterpret_cast<const uint8_t*>(piece.data()),
                             piece.size());
            all.append(bytes, bytes + size);
        }
        EVP_PKEY_CTX_free(context);
        return all;
    }

private:
    EVP_PKEY* const key;
};

// Base of tests of the remote event log. One local server plays the token server and the logging service.
class LogTest : public JavaTest {
protected:
    LogTest() {
        // Later than any earlier test, so that no token of these is left.
        static double start = 1700000000;
        clock.now = start += 1000000;
        files.writablePath();  // the first call adds search paths
        files.setSearchPaths({files.baseWritablePath()});
        files.writeText(key().pem(), files.baseWritablePath() + "key.pem");
        files.writeText(R"({"activated": {"ZGL_SendToServer_Start": true, "ZGL_SendToServer_Succeed": true,
                            "ZGL_SendToServer_Failed": true}})",
                        files.baseWritablePath() + "sdk_event.json");
        answerWith(answerOf("", "500 Oh"), answerOf("{}"));
        startLog("logging_all");
        zubAnalytics::ZubGoogleAnalytics::getInstance();
        reset();
        calls();
    }
    ~LogTest() override { reset(); }

    // Plays a start with these settings.
    void startLog(const std::string& type, const std::string& isOpen = "", const std::string& filter = "") {
        const std::string host = server.address("");
        files.writeText(
            "version = 3\n[ZubGoolgLog]\nproject_id = p\ntoken_key_file = key.pem\n"
            "token_marks = [-]\nhost = " +
                host + "/\ntoken_url = " + host + "/token\ntype = " + type + "\nisOpen = " + isOpen +
                "\nFilterOrNot = " + filter,
            files.baseWritablePath() + "app.txt");
        // Settings are read once in a run, so a new object takes the place of the old one.
        KestroAppConfig* const config = KestroAppConfig::getInstance();
        std::destroy_at(config);
        std::construct_at(config)->init();
        zublog::isInitCompleted = false;
        zublog::confirmLoggingState();
    }

    // What is under way would be answered in the next test.
    void reset() {
        runFramesUntil([] { return !zublog::ZubEventLogger::isFlushing; });
        engine::HttpClient::getInstance()->finish(std::chrono::minutes(1));
        zublog::ZubEventLogger::DestoryInstance();
        stored();
    }

    // To requests for a token, and to uploads.
    void answerWith(const std::string& toToken, const std::string& toUpload) {
        server.answerWith([toToken, toUpload](const std::string& request) {
            return request.starts_with("POST /token ") ? toToken : toUpload;
        });
    }

    // Valid for an hour; the next one is asked for after half of it. The server's clock may be ahead.
    std::string tokenReply(const std::string& text, int ahead = 0) const {
        const Json reply = Json::object{{"access_token", text},
                                        {"timestamp_get", clock.now + ahead},
                                        {"expires_in", 3600},
                                        {"timestamp_expire", clock.now + ahead + 1800}};
        return answerOf(engine::base64Encode(key().encrypt(reply.dump(), 100)));
    }

    void getToken(int ahead = 0) {
        answerWith(tokenReply("T", ahead), answerOf("{}"));
        zublog::onResume();
        ASSERT_TRUE(runFramesUntil([] { return !zublog::ZubLogTokenHandle::getToken().empty(); }));
        ASSERT_TRUE(runFramesUntil([] { return !zublog::ZubEventLogger::isFlushing; }));
    }

    Names requestsTo(const std::string& path) {
        Names all = server.requests();
        std::erase_if(all, [&](const std::string& text) { return !text.starts_with("POST " + path + " "); });
        return all;
    }
    Names uploads() { return requestsTo("/v2/entries:write"); }

    // Without those about uploads.
    static Names namesIn(const std::string& upload) {
        const Json body = json11::parseOrNull(upload.substr(upload.find("\r\n\r\n") + 4));
        Names names;
        for (const Json& entry : body["entries"].array_items()) {
            const std::string& name = entry["jsonPayload"]["event_name"].string_value();
            if (!name.starts_with("ZGL_")) names.push_back(name);
        }
        return names;
    }

    // Takes what is stored.
    static Names stored() {
        Names names;
        std::set<uint32_t> ids;
        bool isRead = false;
        zublog::ZubEventStorage::readFromFile([&](const zublog::Events& events) {
            for (const auto& event : events) {
                const std::string name = event->payload()["event_name"].GetString();
                if (!name.starts_with("ZGL_")) names.push_back(name);
                ids.insert(event->id());
            }
            isRead = true;
        });
        runFramesUntil([&] { return isRead; });
        zublog::ZubEventStorage::remove(ids);
        return names;
    }

    static const TokenKey& key() {
        static const auto& only = *new TokenKey(1024);
        return only;
    }

    engine::FileUtils& files = *engine::FileUtils::getInstance();
    SetClock clock{0};
    TestServer server;
};
