/*
 * Runs KeywordsList against the local server: refresh() fetches a list and waits for it, then
 * isBanned() asks the shared instance.
 */
#include "game/net/KeywordsList.h"
#include "tests/net/Online.h"

using namespace korvan;
using namespace support;

namespace {

class Keywords : public Online {
protected:
    static void refresh()
    {
        KeywordsList::UpdateKeywordsList();
        // On a serial queue the empty job runs after those queued before it, so sync() returns
        // once the request's work there is done.
        engine::serialQueue("Request Queue").sync([] {});
        pump();
    }

    static bool isBanned(const std::string& text) { return KeywordsList::getInstance()->CheckKeyword(text); }
};

}

TEST_F(Keywords, BanAWordAnywhereOrOnlyAsTheWholeTextAndOutlastARestart)
{
    EXPECT_FALSE(isBanned("admin"));
    refresh();
    EXPECT_TRUE(isBanned("old scoundrels"));
    EXPECT_FALSE(isBanned("Scoundrel"));
    EXPECT_TRUE(isBanned("admin"));
    EXPECT_FALSE(isBanned("badminton"));
    // This instance has downloaded nothing itself, so its hit must come from what was stored.
    EXPECT_EQ(KeywordsList().CheckKeyword("admin"), KeywordsList::HIT);
}

TEST_F(Keywords, OnlyANewerListReplacesTheOldAndAnEntryWithoutAWordBansNothing)
{
    refresh();
    for (const auto& fault : { fault::noAnswer(), fault::answer(R"({"last_modified_timestamp": 1700000000})") }) {
        server.script("keyword_list", fault);
        refresh();
        EXPECT_TRUE(isBanned("admin"));
    }
    // The first request has no list to name and sends 0; the last sends the stamp of the list
    // still held.
    EXPECT_EQ(server.arrivals("keyword_list").front().body, R"({"timestamp":0})");
    EXPECT_EQ(server.arrivals("keyword_list").back().body, R"({"timestamp":1700000000})");

    // One second newer is enough to replace the list, and "admin" goes with it.
    server.script("keyword_list", fault::answer(R"({"last_modified_timestamp": 1700000001, "keywords": {"a": {}}})"));
    refresh();
    EXPECT_FALSE(isBanned("admin"));
}
