/*
 * Starts the game service on a folder with a single data file and checks that a mistake in it
 * stops the start with a message that leads to the place.
 */
#include "server/game/GameService.h"
#include "tests/support/TempFolder.h"

#include <gmock/gmock.h>

TEST(Data, AMistakeInItIsNamedAtTheStart)
{
    const struct {
        const char* file;
        const char* text;
        const char* complaint;
    } cases[] = {
        { "riders.json", "[\n{\"id\": \"1\"}\n{\"id\": \"2\"}]", "riders.json:3: a \",\" or \"]\" is missing" },
        { "players/new/start.json", "{\n\"goods\": {\"hc\": 5,}}", "players/new/start.json:2: " },
        { "players/new/start.json", R"({"like": "old"})", "data/players has no old, whom new starts like" },
        { "players/new/start.json", R"({"like": "new"})", "players/new is \"like\" itself" },
        { "tables/gem_shop.json", "{\"1\": {}", "tables/gem_shop.json:1: " },
        { "answers/time.json", "time", "answers/time.json:1: " },
        { "players/new/start.json", "\xEF\xBB\xBF{}", "" },
        { "players/new/start.json~", "an editor's", "" },
    };
    for (const auto& [file, text, complaint] : cases) {
        // A new folder for every case, so that no mistake is left over for the next one.
        support::TempFolder folder;
        folder.write(std::string("data/") + file, text);
        const auto start = [&] { server::GameService({}, folder.path("data"), "", ""); };
        if (*complaint)
            EXPECT_THAT(start, testing::ThrowsMessage<std::runtime_error>(testing::HasSubstr(complaint))) << file;
        else
            EXPECT_NO_THROW(start()) << file;
    }
}
