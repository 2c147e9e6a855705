/*
 * Sends real HTTP requests to a server on this machine and checks what the client makes of good,
 * bad, late and broken answers. The fixture writes one page, serves its folder and offers a
 * blocking fetch, so a test scripts the server first, then fetches, then reads the finished
 * request. The server's record of arrivals shows which connection a request came by. The last test
 * goes through the asynchronous client instead and has to pump the engine until the callbacks have
 * run.
 */
#include "game/net/HttpClient.h"
#include "game/net/SimpleHttpRequest.h"
#include "tests/support/LocalServer.h"
#include "tests/support/Pump.h"
#include "tests/support/TempFolder.h"

#include <curl/curl.h>
#include <gmock/gmock.h>
#include <httplib.h>

using namespace korvan;
using namespace support;
using namespace std::chrono_literals;

namespace {

class Transfer : public testing::Test {
protected:
    Transfer()
    {
        // The served folder is a subfolder, so tests can write files beside it that the server
        // must not hand out.
        folder.write("host/page.html", PAGE);
        server.serveFolder(folder.path("host"));
    }

    // Returns when the request is over, whatever came of it, so callers read status and body at
    // once without pumping.
    std::shared_ptr<SimpleHttpRequest> fetch(const std::string& path)
    {
        auto request = std::make_shared<SimpleHttpRequest>(server.contentUrl(path));
        request->setStallSeconds(1);
        request->send();
        return request;
    }

    // The client's end of the connection by which the last request came.
    std::string getLastCaller() const
    {
        // There must have been a request before, as back() of an empty list is undefined. A new
        // connection normally gets another local port, so an equal address and port mean that the
        // connection was used again.
        const auto last = server.arrivals().back();
        return last.header("REMOTE_ADDR") + ":" + last.header("REMOTE_PORT");
    }

    static server::Fault redirect(const std::string& address)
    {
        // The address is captured by value because the fault runs later, when the argument may be
        // gone.
        return [address](
                   auto&, auto&) { return server::Response{ .status = 302, .headers = { { "Location", address } } }; };
    }

    static constexpr char PAGE[] = "<p>The road is open.</p>";

    // Declared before the server, so the folder is destroyed after it and the files last as long
    // as they are served.
    TempFolder folder;
    LocalServer server;
};

}

TEST_F(Transfer, SortsEveryAnswerIntoItsClass)
{
    struct Case {
        const char* what;
        server::Fault fault;
        int status;
    };
    // The numbers are the edges of the classes: 399 is still a success, 400 and 499 enclose the
    // client errors, and from 500 upwards, even at 600, the server is to blame. An answer that
    // starts with 200 but never completes counts as no response, and so does a redirect to a local
    // file.
    const Case cases[] = {
        { "399", fault::status(399), HttpRequest::STATUS_SUCCESS },
        { "400", fault::status(400), HttpRequest::STATUS_CLIENT_ERROR },
        { "499", fault::status(499), HttpRequest::STATUS_CLIENT_ERROR },
        { "500", fault::status(500), HttpRequest::STATUS_SERVER_ERROR },
        { "600", fault::status(600), HttpRequest::STATUS_SERVER_ERROR },
        { "no answer", fault::noAnswer(), HttpRequest::STATUS_NO_RESPONSE },
        { "cut after a 200", fault::cut(), HttpRequest::STATUS_NO_RESPONSE },
        { "silence", fault::silence(), HttpRequest::STATUS_NO_RESPONSE },
        { "no end", fault::neverEnding(), HttpRequest::STATUS_NO_RESPONSE },
        { "a way into the device", redirect("file:///etc/hostname"), HttpRequest::STATUS_NO_RESPONSE },
    };
    for (const auto& [what, fault, status] : cases) {
        server.script("page.html", fault, 1);
        auto request = fetch("page.html");
        EXPECT_EQ(request->getStatus(), status) << what;
        // Matters for the answer without an end: the client has to stop collecting at its limit.
        EXPECT_LE(request->getResponseData().size(), HttpRequest::MOST_ANSWER_BYTES) << what;
    }
}

TEST_F(Transfer, FollowsARedirectAndUnpacksTheBody)
{
    server.script("moved", redirect(server.contentUrl("page.html")));
    auto request = fetch("moved");
    EXPECT_TRUE(request->isSuccess());
    EXPECT_EQ(request->getResponseData(), PAGE);
    // The headers of both answers are kept in order, the redirect's before the page's. The gzip
    // header shows that the body came packed, though the comparison above finds it plain.
    EXPECT_THAT(request->getResponseHeaders(), testing::ContainsRegex("302.*200.*Content-Encoding: gzip"));
    EXPECT_GT(request->getDownloadNow(), 0);
}

TEST_F(Transfer, FailsWhileTheServerIsAwayAndWorksWhenItIsBack)
{
    server.goAway();
    EXPECT_EQ(fetch("page.html")->getStatus(), HttpRequest::STATUS_NO_RESPONSE);
    server.comeBack();
    // The same path works again, so a failure leaves nothing behind that spoils the next request.
    EXPECT_TRUE(fetch("page.html")->isSuccess());
}

TEST_F(Transfer, KeepsTheConnectionForTheNextUnlessThatWouldFindItDead)
{
    // From another of this machine's addresses, as before a phone has changed its network.
    struct FormerNetwork : SimpleHttpRequest {
        using SimpleHttpRequest::SimpleHttpRequest;
        void send() override
        {
            // Must be set before the base class sends, since the option decides from which address
            // the connection is opened.
            curl_easy_setopt(curl, CURLOPT_INTERFACE, "127.0.0.2");
            SimpleHttpRequest::send();
        }
    };
    struct Case {
        const char* what;
        std::function<void()> happens;
        bool isKept;
    };
    const Case cases[] = {
        { "nothing", [] {}, true },
        { "a refusal", [this] { fetch("missing"); }, true },
        { "a restart", [this] { server.goAway(), server.comeBack(); }, false },
        { "an answer after which the server won't wait long",
            [this] {
                // The server announces that it will close an idle connection after two seconds, so
                // the client must open a new one rather than risk a dead one.
                server.script("page.html", fault::header("Keep-Alive", "timeout=2"), 1);
                fetch("page.html");
            },
            false },
        { "a change of network", [this] { FormerNetwork(server.contentUrl("page.html")).send(); }, false },
    };
    for (const auto& [what, happens, isKept] : cases) {
        fetch("page.html");
        happens();
        // Taken after the event, because the event may send requests itself. After "a refusal"
        // this is the caller that asked for the missing page, and the next fetch must come from
        // the same port.
        const std::string caller = getLastCaller();
        EXPECT_TRUE(fetch("page.html")->isSuccess()) << what;
        EXPECT_EQ(getLastCaller() == caller, isKept) << what;
    }
}

TEST_F(Transfer, TheServerAnswersHoweverManyKeepTheirConnections)
{
    // The clients live until the test ends, so fifty kept connections are still held when the last
    // request asks for its turn.
    std::list<httplib::Client> players;
    for (int count = 0; count < 50; ++count) {
        players.emplace_back(server.contentUrl().substr(0, server.contentUrl().find("/6.0")));
        players.back().set_keep_alive(true);
        ASSERT_TRUE(players.back().Get("/page.html"));
    }
    EXPECT_TRUE(fetch("page.html")->isSuccess());
}

TEST_F(Transfer, TheContentHostKeepsToItsFolder)
{
    std::string secret = folder.write("secret.txt", "not for clients");
    // Tries an encoded step upwards, the absolute path of an existing file, a missing file and no
    // file name. The first two would succeed if the server left its folder.
    for (const std::string& path : { std::string("%2e%2e/secret.txt"), secret, std::string("missing"), std::string() })
        EXPECT_EQ(fetch(path)->getStatus(), HttpRequest::STATUS_CLIENT_ERROR) << path;
}

TEST_F(Transfer, EachNoticeHasAPageOfItsOwn)
{
    // Each page holds its own name, so the body tells which file was served.
    for (const char* page :
        { "host/web/information/1", "host/web/information/2", "host/web/information/gone", "secret" })
        folder.write(page + std::string(".html"), page);
    // An unknown id gets the "gone" page with a client error. The id "../../../secret" would climb
    // from host/web/information to the secret.html written above, so that page must not appear.
    const struct {
        const char* query;
        const char* page;
        int status;
    } cases[] = {
        { "?information_id=1", "host/web/information/1", HttpRequest::STATUS_SUCCESS },
        { "?information_id=2&os=android", "host/web/information/2", HttpRequest::STATUS_SUCCESS },
        { "?information_id=3", "host/web/information/gone", HttpRequest::STATUS_CLIENT_ERROR },
        { "?information_id=../../../secret", "host/web/information/gone", HttpRequest::STATUS_CLIENT_ERROR },
        { "", "host/web/information/gone", HttpRequest::STATUS_CLIENT_ERROR },
    };
    for (const auto& [query, page, status] : cases) {
        const auto request = fetch(std::string("web/information/detail") + query);
        EXPECT_EQ(request->getResponseData(), page) << query;
        EXPECT_EQ(request->getStatus(), status) << query;
    }
}

TEST_F(Transfer, ReportsInOrderOnTheEngineThreadAndLetsGoOfBothCallbacksThere)
{
    // The first answer is delayed, so the second request would overtake it if the order were not
    // kept.
    server.script("page.html", fault::slow(50ms), 1);
    std::string events;
    auto note = [&events](char event) { events += engine::isEngineThread() ? event : '!'; };
    for (const char* path : { "page.html", "missing" }) {
        // A shared_ptr made with a deleter runs it even for a null pointer. The dot is therefore
        // noted when the failure callback that owns it is destroyed.
        std::shared_ptr<void> screen(nullptr, [note](void*) { note('.'); });
        HttpClient::Callback onFailure = [note, screen = std::move(screen)](auto) { note('F'); };
        HttpClient::getInstance()->sendRequestAsync(
            std::make_shared<SimpleHttpRequest>(server.contentUrl(path)), [note](auto) { note('S'); },
            std::move(onFailure));
        // A null request must call neither callback, or a question mark would appear among the
        // events.
        HttpClient::getInstance()->sendRequestAsync(nullptr, [note](auto) { note('?'); }, [note](auto) { note('?'); });
    }
    ASSERT_TRUE(pumpUntil([&] { return events.size() >= 4; }));
    // Success and release for the page, then failure and release for the missing one. The failure
    // callback is let go even when it was not needed, and an exclamation mark would mean another
    // thread.
    EXPECT_EQ(events, "S.F.");
}
