/*
 * Sends tables through the wire encoding and back, and feeds the decoder packets that it must
 * refuse. Values have to keep their types and limits on the way, unusable ones read as nothing,
 * and a bad packet yields an empty result instead of a message.
 */
#include "engine/relay/wire/Message.h"

#include <climits>

namespace {

using namespace relay;
using namespace relay::wire;
using namespace std::string_literals;

// Calling value() on a refused packet throws, so a table that cannot make the journey fails the
// test at once.
Hashtable travel(const Hashtable& table)
{
    return decode(encode({ Kind::EVENT, table }), REQUEST_LIMITS).value().fields;
}

// Builds tables inside tables: nest(2) is {0: {0: {}}}, with an empty table at the bottom.
Hashtable nest(size_t depth)
{
    return depth == 0 ? Hashtable() : Hashtable{ { 0, nest(depth - 1) } };
}

}

TEST(RelayMessage, KeepsEveryKindOfValueAndKeyApart)
{
    const Hashtable table{ { 0, "int key" }, { "0", "text key" }, { "least", INT_MIN }, { "most", INT_MAX },
        { "whole", 2.f }, { "part", -0.42f }, { "flag", true }, { "text", "が{0}" },
        { "list", Hashtable{ { 1, 1 } } } };
    const Hashtable arrived = travel(table);
    EXPECT_EQ(arrived, table);
    EXPECT_EQ(arrived.getText(0), "int key");
    EXPECT_EQ(arrived.getFloat("whole"), 2.f);
    // The integer key is printed before the text key, although it was given second.
    EXPECT_EQ(Hashtable({ { "a", 1 }, { 2, Hashtable{ { "b", "c" } } } }).toString(), R"({2: {"b": "c"}, "a": 1})");
}

TEST(RelayMessage, ReadsWhatIsMissingMistypedOrNoNumberAsNothing)
{
    const Hashtable arrived = travel({ { "text", "7" }, { "int", 1 }, { "nan", NAN }, { "infinite", INFINITY },
        { "broken", "a\xff\xe3\x81" }, { "\xff", 1 } });
    // Nothing is converted: the text "7" is no integer and the integer 1 is no flag.
    EXPECT_EQ(arrived.getInt("text"), 0);
    EXPECT_FALSE(arrived.getBool("int"));
    EXPECT_EQ(arrived.getTable("absent").getSize(), 0);
    EXPECT_EQ(arrived.getFloat("nan"), 0);
    EXPECT_EQ(arrived.getFloat("infinite"), 0);
    // The three bytes that form no valid text become one question mark apiece.
    EXPECT_EQ(arrived.getText("broken"), "a???");
    // Six entries were sent; the one whose key is broken text is dropped, while a broken value
    // stays under its key.
    EXPECT_EQ(arrived.getSize(), 5);
}

TEST(RelayMessage, RefusesWhatIsCutTooLargeTooDeepOrNoMessage)
{
    const std::string whole = encode({ Kind::EVENT, { { "text", "some words" } } });
    // The long text fills the byte limit by itself, so the packet around it goes over.
    const std::string packets[] = {
        "", whole.substr(0, whole.size() - 1),
        encode({ Kind::EVENT, { { 0, std::string(REQUEST_LIMITS.bytes, 'x') } } }),
        encode({ Kind::EVENT, nest(REQUEST_LIMITS.depth + 1) }), encode({ Kind::LINE_ENDED }),
        std::string(100'000, '\x91'), // arrays in arrays
        "\x92\x01\xdf\xff\xff\xff\xff"s, // a table that claims four billion entries
        "\x92\x01\x07"s, // a number in the place of the table
    };
    // The loop takes references, because the index in the failure message is the distance of the
    // packet's address from the array's start.
    for (const std::string& packet : packets)
        EXPECT_FALSE(decode(packet, REQUEST_LIMITS)) << &packet - packets;
}
