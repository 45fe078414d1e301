#include "sdk/ads/units/AsyncPost.h"

#include <gtest/gtest.h>
#include <openssl/pem.h>
#include <openssl/x509v3.h>

#include <cstdlib>

#include "engine/files/FileUtils.h"
#include "platform/engine/net/TestServer.h"
#include "sdk/ads/units/ThreadPool.h"
#include "sdk/core/TextCodecs.h"

using KestroSDK::ThreadPool;

namespace {

// The status and the text, or "nothing".
std::string post(const std::string& host) {
    std::promise<std::string> reply;
    ad::asyncPost(host, "/path", "{}", [&reply](const httplib::Result& result) {
        reply.set_value(result ? std::to_string(result->status) + " " + result->body : "nothing");
    });
    return reply.get_future().get();
}

// For this device, and for an hour.
void writeCertificate(const std::string& certificateFile, const std::string& keyFile) {
    EVP_PKEY* const key = EVP_RSA_gen(2048);
    X509* const certificate = X509_new();
    X509_set_version(certificate, X509_VERSION_3);
    X509_gmtime_adj(X509_getm_notBefore(certificate), 0);
    X509_gmtime_adj(X509_getm_notAfter(certificate), 3600);
    X509_set_pubkey(certificate, key);
    X509_EXTENSION* const host = X509V3_EXT_conf_nid(nullptr, nullptr, NID_subject_alt_name, "IP:127.0.0.1");
    X509_add_ext(certificate, host, -1);
    X509_sign(certificate, key, EVP_sha256());

    FILE* stream = std::fopen(certificateFile.c_str(), "w");
    PEM_write_X509(stream, certificate);
    std::fclose(stream);
    stream = std::fopen(keyFile.c_str(), "w");
    PEM_write_PrivateKey(stream, key, nullptr, nullptr, 0, nullptr, nullptr);
    std::fclose(stream);
    X509_EXTENSION_free(host);
    X509_free(certificate);
    EVP_PKEY_free(key);
}

}  // namespace

TEST(AsyncPost, GivesEveryAnswerAsItIs) {
    TestServer server([](const std::string&) { return answerOf("no", "500 Broken"); });
    const std::string address = server.address("");
    EXPECT_EQ(post(address), "500 no");
    const std::string request = server.requests().front();
    EXPECT_TRUE(request.starts_with("POST /path HTTP/1.1\r\n"));
    EXPECT_NE(request.find("Accept-Encoding: deflate, gzip\r\n"), request.npos);
    EXPECT_NE(request.find("Content-Type: application/json\r\n"), request.npos);

    server.answerWith([](const std::string&) {
        const std::string packed = gzipText("a long text");
        return "HTTP/1.1 200 OK\r\nContent-Encoding: gzip\r\nContent-Length: " +
               std::to_string(packed.size()) + "\r\n\r\n" + packed;
    });
    EXPECT_EQ(post(address), "200 a long text");
    for (const char* const host : {"", "ftp://127.0.0.1", "http://127.0.0.1:99999999999"}) {
        EXPECT_EQ(post(host), "nothing") << host;
    }
}

TEST(AsyncPost, TrustsServersWithACertificateOnly) {
    const std::string folder = engine::FileUtils::getInstance()->baseWritablePath();
    const std::string certificate = folder + "certificate.pem", key = folder + "key.pem";
    writeCertificate(certificate, key);
    httplib::SSLServer server(certificate.c_str(), key.c_str());
    server.Post("/path", [](const httplib::Request&, httplib::Response& response) {
        response.set_content("safe", "text/plain");
    });
    const std::string address = "127.0.0.1:" + std::to_string(server.bind_to_any_port("127.0.0.1"));
    std::thread listener([&server] { server.listen_after_bind(); });
    EXPECT_EQ(post(address), "nothing");

    setenv("SSL_CERT_FILE", certificate.c_str(), 1);
    EXPECT_EQ(post(address), "200 safe");
    EXPECT_EQ(post("https://" + address), "200 safe");
    unsetenv("SSL_CERT_FILE");

    server.stop();
    listener.join();
}

TEST(ThreadPool, RunsTheMostUrgentTaskFirst) {
    std::string order;
    std::promise<void> start;
    {
        ThreadPool pool(1);
        pool.submit(9, [waiting = start.get_future().share()] { waiting.wait(); });
        for (const int priority : {1, 3, 2}) {
            pool.submit(priority, [&order, priority] { order += std::to_string(priority); });
        }
        std::future<int> failed = pool.submit(0, []() -> int { throw std::runtime_error("no"); });
        start.set_value();
        EXPECT_THROW(failed.get(), std::runtime_error);
        pool.submit(0, [&order] { order += " last"; });
    }
    EXPECT_EQ(order, "321 last");
}
