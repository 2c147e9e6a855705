/*
 * Feeds road pieces with one fault each to checkRoad and looks for a telling part of the error
 * message.
 */
#include "content/builder/master/checkRoad.h"

#include <gmock/gmock.h>

TEST(RoadCheck, RefusesAPieceThatCannotBeRidden)
{
    // The fields are pasted into a table of one piece; an empty result means that it was accepted.
    const auto faultOf = [](const std::string& fields) -> std::string {
        try {
            content::checkRoad(content::parseSourceTable(R"([{"id": "a", )" + fields + "}]", "parts.json"));
        } catch (const std::exception& error) {
            return error.what();
        }
        return "";
    };
    const std::string zone = R"("safety_zones": [{"column": 3, "width": 2}])";
    // The zone alone passes, so a fault found below comes from the fields added to it.
    EXPECT_EQ(faultOf(zone), "");

    // The zone covers columns 3 and 4. Solid ground ends at column 3, and a "pulsar_off" step
    // counts as a hole, hence the complaint about column 4. The row and the slots lie one beyond
    // their limits.
    const std::pair<std::string, const char*> faults[] = {
        { R"("parts_length": 13)", "without a safety zone" },
        { zone + R"(, "steps": [{"width": 4}, {"column": 4, "width": 9, "type": "pulsar_off"}])", "hole, in column 4" },
        { zone + R"(, "steps": [{"column": 1, "width": 12}])", "in column 0" },
        { zone + R"(, "steps": [{"level": 3, "width": 13}])", "level" },
        { zone + R"(, "sphere_groups": [{"positions": [{"column": 9}, {"column": 8}]}])", "left to right" },
        { zone + R"(, "sphere_groups": [{"positions": [{"column": 9, "row": 12}]}])", "a row from 0 to 11" },
        { zone + R"(, "traps": [{"slot": 10}])", "a slot from 0 to 9" },
        { zone + R"(, "treasure_box_items": [{"slot": 20}])", "a slot from 0 to 19" },
    };
    for (const auto& [fields, fault] : faults)
        EXPECT_THAT(faultOf(fields), testing::HasSubstr(fault));
}
