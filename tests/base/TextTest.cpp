/*
 * Pins how texts are looked up, filled in and formatted, and how numbers, money and widths are
 * written. The StringResource tests share one instance for the whole process, so a table stays
 * loaded until the next one replaces it. The first of them expects that instance to be still empty
 * and has to run before any other loads a table.
 */
#include "game/base/CurrencyUtil.h"
#include "game/base/NumberUtil.h"
#include "game/base/StringResource.h"
#include "game/base/StringUtil.h"
#include "game/base/leadingNumber.h"
#include "game/base/translated.h"

#include <gtest/gtest.h>
#include <jansson.h>

#include <climits>
#include <list>

using namespace korvan;

namespace {

// The reference is given up right after init, so the resource can't rely on the caller to keep the
// tree. A text that doesn't parse arrives as null, which unloads the table.
void loadTable(const char* text)
{
    json_t* json = json_loads(text, 0, nullptr);
    StringResource::getInstance()->init(json);
    json_decref(json);
}

}

TEST(StringResource, EachTableReplacesTheLastAsAWhole)
{
    auto* texts = StringResource::getInstance();
    EXPECT_FALSE(texts->isInitialized());
    EXPECT_EQ(texts->get("old"), "");

    loadTable(R"({"old": {"text": "Old"}})");
    // An entry counts only as an object whose "text" is a string, so "number" and "bare" read as
    // missing. "New" is a text, not a key.
    loadTable(R"({"new": {"text": "New"}, "number": {"text": 5}, "bare": "Bare"})");
    EXPECT_TRUE(texts->isInitialized());
    EXPECT_EQ(texts->get("new"), "New");
    for (const char* key : { "old", "number", "bare", "New", "" })
        EXPECT_EQ(texts->get(key), "") << key;

    texts->init(nullptr);
    EXPECT_FALSE(texts->isInitialized());
}

TEST(StringResource, AnOlderMessageStandsInForOneThatTheTableLacks)
{
    loadTable(R"({"api_unscheduled_error": {"text": "Closed"}})");
    EXPECT_EQ(tableText("quest_start_without_enemy"), "Closed");
    loadTable(R"({"api_unscheduled_error": {"text": "Closed"}, "quest_start_without_enemy": {"text": "Nobody"}})");
    EXPECT_EQ(tableText("quest_start_without_enemy"), "Nobody");
}

TEST(StringResource, ATextWhoseFieldsDoNotFitIsShownRaw)
{
    // With two values only {0} and {1} exist, an open brace can't be parsed, and :d doesn't suit a
    // text. Each of these shows the raw text instead of throwing. "braces" needs no value and is
    // formatted even without one.
    loadTable(R"({"good": {"text": "{1} of {0}"}, "third": {"text": "{2}"}, "open": {"text": "{0"},
                  "type": {"text": "{1:d}"}, "braces": {"text": "{{^_^}}"}})");
    EXPECT_EQ(tableText("good", 5, "two"), "two of 5");
    EXPECT_EQ(tableText("third", 5, "two"), "{2}");
    EXPECT_EQ(tableText("open", 5, "two"), "{0");
    EXPECT_EQ(tableText("type", 5, "two"), "{1:d}");
    EXPECT_EQ(tableText("good"), "{1} of {0}");
    EXPECT_EQ(tableText("braces"), "{^_^}");
}

TEST(StringResource, CountsOneInTheSingular)
{
    // The field picks its first word when the value reads as exactly one, be it a number or a
    // text: "1" gives gem, but "1,001", 0 and 0.25 give the plural. A number beyond the values
    // leaves the text raw.
    loadTable(R"({"price": {"text": "{1} {1|gem|gems} for {0} {0|draw|draws}"}, "lost": {"text": "{2|ring|rings}"}})");
    EXPECT_EQ(tableText("price", 1, "1"), "1 gem for 1 draw");
    EXPECT_EQ(tableText("price", 11, "1,001"), "1,001 gems for 11 draws");
    EXPECT_EQ(tableText("price", 0, 0.25), "0.25 gems for 0 draws");
    EXPECT_EQ(tableText("lost", 1, 1), "{2|ring|rings}");
}

TEST(StringResource, GroupsTheDigitsWhereTheTextSaysSo)
{
    // Only :L groups digits, and only those of a number; a text goes in as it is, even an empty
    // one.
    loadTable(R"({"gain": {"text": "{0:L} {0|Drop|Drops}, no. {0}"}})");
    EXPECT_EQ(tableText("gain", 1'001'500), "1,001,500 Drops, no. 1001500");
    EXPECT_EQ(tableText("gain", 1), "1 Drop, no. 1");
    EXPECT_EQ(tableText("gain", "2,000"), "2,000 Drops, no. 2,000");
    EXPECT_EQ(tableText("gain", ""), " Drops, no. ");
}

TEST(StringResource, TranslatesWhatTheCodeBringsAlong)
{
    // The text in the code is itself the key, and is filled in and shown when the table has no
    // such entry.
    EXPECT_EQ(translated("{}小时前", 5), "5小时前");
    loadTable(R"({"{}小时前": {"text": "{} h ago"}, "当前没有好友": {"text": "Nobody"}})");
    EXPECT_EQ(translated("{}小时前", 5), "5 h ago");
    // The entry is found by the first line alone, and its text replaces both lines.
    EXPECT_EQ(translated("当前没有好友\n再来"), "Nobody");
    EXPECT_EQ(translated("最大"), "最大");
}

TEST(LeadingNumber, NeverFails)
{
    // Reads an optional sign and the digits after leading spaces, and stops at the first other
    // character. Without digits the result is 0; beyond the type's range it is the nearest limit,
    // so 3000000000 is cut for int but not for long.
    const struct {
        const char* text;
        int number;
        long wide;
    } cases[] = {
        { "12", 12, 12 },
        { " -012 units", -12, -12 },
        { "+7,5", 7, 7 },
        { "", 0, 0 },
        { "unit 5", 0, 0 },
        { "3000000000", INT_MAX, 3'000'000'000 },
        { "-99999999999999999999", INT_MIN, LONG_MIN },
    };
    for (const auto& [text, number, wide] : cases) {
        EXPECT_EQ(leadingNumber(text), number) << text;
        EXPECT_EQ(leadingNumber<long>(text), wide) << text;
    }
}

TEST(NumberUtil, GroupsDigitsButNotTheSign)
{
    // -100 has three digits and must not become "-,100". LLONG_MIN has no positive counterpart in
    // its type.
    const std::pair<long long, const char*> cases[] = {
        { 0, "0" },
        { 999, "999" },
        { 1000, "1,000" },
        { -100, "-100" },
        { -1234567, "-1,234,567" },
        { LLONG_MIN, "-9,223,372,036,854,775,808" },
    };
    for (const auto& [number, text] : cases)
        EXPECT_EQ(NumberUtil::getNumberStringWithCommas(number), text);
}

TEST(NumberUtil, WritesRealsWithSixDigits)
{
    EXPECT_EQ(NumberUtil::to_string(0.5f), "0.5");
    EXPECT_EQ(NumberUtil::to_string(100.f), "100");
    EXPECT_EQ(NumberUtil::to_string(12345678.f), "1.23457e+07");
}

TEST(NumberUtil, TimeAgoChangesUnitAtTheBorders)
{
    // Each unit is rounded down, so 3599 seconds are 59 minutes. 86313600 is exactly 999 days, and
    // one second more is already past the limit.
    const std::pair<long long, const char*> cases[] = {
        { -5, "0秒前" },
        { 59, "59秒前" },
        { 60, "1分钟前" },
        { 3599, "59分钟前" },
        { 3600, "1小时前" },
        { 86399, "23小时前" },
        { 86400, "1日前" },
        { 86313600, "999日前" },
        { 86313601, "超过999日" },
    };
    for (const auto& [seconds, text] : cases)
        EXPECT_EQ(NumberUtil::getTimeAgoString(seconds), text);
}

TEST(CurrencyUtil, CapsOnlyAboveTheLimit)
{
    const struct {
        std::string (*format)(long, bool*);
        long limit;
        const char* shown;
    } cases[] = {
        { CurrencyUtil::getFormatedHc, 99999, "99,999" },
        { CurrencyUtil::getFormatedSc1, 99999999, "99,999,999" },
        { CurrencyUtil::getFormatedSc2, 10000, "10,000" },
        { CurrencyUtil::getFormatedKey, 999, "999" },
    };
    for (const auto& [format, limit, shown] : cases) {
        // The flag has to be written both ways: the text is the same at the limit and above it,
        // and the second call must clear what the first one set.
        bool isCapped = false;
        EXPECT_EQ(format(limit + 1, &isCapped), shown);
        EXPECT_TRUE(isCapped);
        EXPECT_EQ(format(limit, &isCapped), shown);
        EXPECT_FALSE(isCapped);
    }
}

TEST(CurrencyUtil, ABalanceThatNobodyKnowsYetIsNone)
{
    EXPECT_EQ(CurrencyUtil::getFormatedHcBalance(-1), "0");
    EXPECT_EQ(CurrencyUtil::getFormatedHcBalance(1200), "1,200");
}

TEST(StringUtil, EmptyPiecesSurviveSplittingAndJoining)
{
    using Pieces = std::vector<std::string>;
    EXPECT_EQ(StringUtil::split("", ','), Pieces{ "" });
    // n separators always give n + 1 pieces, here three and four. A longer separator counts only
    // as a whole, and an empty one doesn't split at all.
    EXPECT_EQ(StringUtil::split("a,,b,", ','), (Pieces{ "a", "", "b", "" }));
    EXPECT_EQ(StringUtil::split("a::b:c", "::"), (Pieces{ "a", "b:c" }));
    EXPECT_EQ(StringUtil::split("ab", ""), Pieces{ "ab" });
    EXPECT_EQ(StringUtil::join(std::list<std::string>{ "", "a", "" }, ", "), ", a, ");
    EXPECT_EQ(StringUtil::join(Pieces{}, ","), "");
}

TEST(StringUtil, MeasuresInHalfWidthCells)
{
    // Neither bytes nor characters are counted: the two kana take six bytes and four cells, the
    // accented letter two bytes and one cell.
    const std::pair<const char*, int> cases[] = { { "abc", 3 }, { "かな", 4 }, { "é", 1 }, { "😀", 0 } };
    for (const auto& [text, width] : cases)
        EXPECT_EQ(StringUtil::countWidth(text), width) << text;
}
