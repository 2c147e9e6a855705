/*
 * Checks which servers an HTTPS request accepts, against a real local server. SetUp has openssl
 * write a key and a certificate into a temporary package folder and starts the server with them. A
 * test then installs settings with the digest of a bundle and asks through reaches whether a
 * request succeeds.
 */
#include "engine/files/Files.h"
#include "game/base/Deployment.h"
#include "game/net/Digest.h"
#include "game/net/SimpleHttpRequest.h"
#include "tests/support/Device.h"
#include "tests/support/LocalServer.h"

#include <fmt/format.h>
#include <gtest/gtest.h>
#include <httplib.h>

using namespace korvan;

namespace {

// An HTTPS server whose self-made certificate is also the package's CA bundle.
class Certificate : public testing::Test {
protected:
    void SetUp() override
    {
        // The certificate names localhost alone, which is why the same server isn't accepted as
        // 127.0.0.1.
        std::string command = fmt::format("openssl req -x509 -newkey ec -pkeyopt ec_paramgen_curve:P-256 -nodes "
                                          "-subj /CN=localhost -keyout '{0}/key.pem' -out '{0}/cacert.pem' 2>/dev/null",
            package.path());
        ASSERT_EQ(std::system(command.c_str()), 0);
        engine::files::setPackageFolder(package.path());

        startServer();
    }

    void TearDown() override { server->stop(); }

    // Also serves to restart: port is 0 only the first time, and later the old port is bound
    // again. The thread of an earlier server must have ended before, because emplace destroys that
    // server.
    void startServer()
    {
        server.emplace(package.path("cacert.pem").c_str(), package.path("key.pem").c_str());
        server->Get("/", [](auto&, auto&) {});
        // Reads newAddress at each request, so a test can change it while the server runs.
        server->Get("/moved", [this](auto&, auto& response) { response.set_redirect(newAddress); });
        server->set_keep_alive_timeout(1); // at its end it waits for idle connections
        server->set_post_routing_handler([](auto&, auto& response) { response.headers.erase("Keep-Alive"); });
        if (port == 0)
            port = server->bind_to_any_port("127.0.0.1");
        else
            ASSERT_TRUE(server->bind_to_port("127.0.0.1", port));
        thread = std::jthread([this] { server->listen_after_bind(); });
        while (!server->is_running()) // or it would ignore a stop
            std::this_thread::yield();
    }

    // Takes the text and not the file, so that a test can install a digest which doesn't match the
    // bundle.
    void deployWithDigestOf(const std::string& bundle)
    {
        Deployment settings = Deployment::current();
        settings.scheme = "https";
        settings.caBundleSha512 = sha512Hex(bundle);
        Deployment::install(settings);
    }

    bool reaches(std::string_view host, std::string_view path = "")
    {
        SimpleHttpRequest request(fmt::format("https://{}:{}/{}", host, port, path));
        request.send();
        return request.isSuccess();
    }

    support::Device device;
    support::TempFolder package;
    std::optional<httplib::SSLServer> server;
    int port = 0;
    std::string newAddress;
    // Declared last and so destroyed first: it joins while the server it runs still exists.
    std::jthread thread;
};

}

TEST_F(Certificate, ThePeerMustBeVouchedForByTheBundleUnderItsOwnName)
{
    EXPECT_FALSE(reaches("localhost"));
    deployWithDigestOf(engine::files::read("cacert.pem").value());
    EXPECT_TRUE(reaches("localhost"));
    EXPECT_FALSE(reaches("127.0.0.1"));
}

TEST_F(Certificate, AnAlteredBundleVouchesForNobody)
{
    EXPECT_FALSE(reaches("localhost"));
    deployWithDigestOf("the bundle that was shipped");
    EXPECT_FALSE(reaches("localhost"));
}

TEST_F(Certificate, ARedirectDoesNotLeadOutOfTheEncryption)
{
    support::LocalServer plain;
    newAddress = plain.contentUrl();
    deployWithDigestOf(engine::files::read("cacert.pem").value());
    EXPECT_FALSE(reaches("localhost", "moved"));
    // A failed request alone wouldn't show that nothing was sent unencrypted.
    EXPECT_TRUE(plain.arrivals().empty());

    newAddress = "/";
    EXPECT_TRUE(reaches("localhost", "moved"));
}

TEST_F(Certificate, AServerThatHasEndedAKeptConnectionInGoodOrderIsReachedByANewOne)
{
    deployWithDigestOf(engine::files::read("cacert.pem").value());
    EXPECT_TRUE(reaches("localhost"));
    server->stop();
    thread.join();
    // On the same port, so that a connection kept from the first request would lead to the ended
    // server.
    startServer();
    EXPECT_TRUE(reaches("localhost"));
}
