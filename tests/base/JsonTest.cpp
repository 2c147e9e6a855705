/*
 * Pins what the JSON helpers do with values that don't fit: builders write null, walkers yield
 * nothing, and path lookups return null or a fallback. The lookups borrow from a tree that the
 * test keeps alive.
 */
#include "game/base/Json.h"
#include "game/base/LazyJSON.h"

#include <gmock/gmock.h>

#include <cmath>

using namespace korvan;
using testing::ElementsAre;

TEST(Json, BuildsEveryKindOfValueAndNullForWhatJsonCannotHold)
{
    // An empty pointer, a byte that isn't UTF-8 and NAN each become null in their place, so the
    // array keeps its three elements.
    JsonPtr built = json::object({
        { "numbers", json::array({ 0, 5000000000, 1.5f, true }) },
        { "texts", std::vector<std::string>{ "a/é", "" } },
        { "unfit", json::array({ JsonPtr(), "\xff", NAN }) },
    });
    EXPECT_EQ(json::dump(built), R"({"numbers":[0,5000000000,1.5,true],"texts":["a/é",""],"unfit":[null,null,null]})");
}

TEST(Json, WalksATemporaryAndNothingOfTheWrongKind)
{
    std::string seen;
    // The parsed tree has no other owner, so the walk itself must keep it alive through the loop.
    // The number and the object under "a" and "c" have no items and add just their keys.
    for (auto [key, value] : json::members(json::parse(R"({"b": ["x", "y"], "a": 1, "c": {"z": "z"}})"))) {
        seen += key;
        for (json_t* element : json::items(value))
            seen += json::text(element);
    }
    for (auto member : json::members(json::parse("no JSON")))
        seen += member.first;
    EXPECT_EQ(seen, "bxyac");
}

TEST(LazyJSON, FindsOnlyWhatHasThePathAndTheType)
{
    JsonPtr tree = json::parse(R"({"a": {"b": 7}, "real": 2.5, "text": "5", "none": null, "list": [1], "no": false})");
    struct Case {
        std::string_view path;
        std::string_view type;
        bool isFound;
    };
    // Empty pieces of a path are skipped, but a path of nothing else finds nothing. A stored null
    // counts as absent, a stored false as found, and array elements can't be reached by number.
    const Case cases[] = {
        { "a.b", LazyJSON::TYPE_INTEGER, true },
        { ".a..b.", LazyJSON::TYPE_NUMBER, true },
        { "a.b", LazyJSON::TYPE_FLOAT, false },
        { "a.b.c", LazyJSON::TYPE_ANY, false },
        { "a.c", LazyJSON::TYPE_ANY, false },
        { "a", LazyJSON::TYPE_OBJECT, true },
        { "a", "unknown type", false },
        { "real", LazyJSON::TYPE_INTEGER, false },
        { "real", LazyJSON::TYPE_FLOAT, true },
        { "text", LazyJSON::TYPE_NUMBER, false },
        { "none", LazyJSON::TYPE_ANY, false },
        { "list.0", LazyJSON::TYPE_ANY, false },
        { "no", LazyJSON::TYPE_BOOL, true },
        { "", LazyJSON::TYPE_ANY, false },
    };
    for (const auto& [path, type, isFound] : cases) {
        EXPECT_EQ(LazyJSON::getJsonByPath(tree.get(), path, type) != nullptr, isFound) << path << " as " << type;
        EXPECT_EQ(LazyJSON::getJsonByPath(nullptr, path, type), nullptr);
    }
}

TEST(LazyJSON, TellsAStoredDefaultFromAFallback)
{
    // 4294967298 is 2^32 + 2, of which an int keeps the 2. In the vector, the 1 turns into an
    // empty text instead of moving "c" forward.
    JsonPtr tree = json::parse(R"({"no": false, "zero": 0, "wide": 4294967298, "texts": ["a", 1, "c"]})");
    bool fellBack = true;
    EXPECT_FALSE(LazyJSON::getBoolByPath(tree.get(), "no", &fellBack));
    EXPECT_FALSE(fellBack);
    EXPECT_FALSE(LazyJSON::getBoolByPath(tree.get(), "zero", &fellBack));
    EXPECT_TRUE(fellBack);
    EXPECT_EQ(LazyJSON::getIntegerByPath(tree.get(), "wide"), 2);
    EXPECT_THAT(LazyJSON::getStringVectorByPath(tree.get(), "texts"), ElementsAre("a", "", "c"));
}
