/*
 * Runs the check of story scripts on one line at a time and compares its complaint with the
 * expected one. The check is wrapped in a step of its own, because Workshop::build() leaves it
 * out.
 */
#include "content/builder/master/checkStories.h"
#include "tests/content/Workshop.h"

#include <gmock/gmock.h>

TEST(Stories, ALineThatOverflowsOrNamesNoFileIsRefusedWhereItStands)
{
    // An empty complaint means that the line must pass. The first three cases stand on both sides
    // of the limits: 20 letters and three lines are accepted, 40 letters in a line or four lines
    // are not.
    const std::pair<std::string, std::string> CASES[] = {
        { R"(left "aaaaaaaaaaaaaaaaaaaa" "b" "b")", "" },
        { R"(left "aaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaa")", "its balloon holds" },
        { R"(left "a" "a" "b" "b")", "takes 4 lines" },
        { R"(left full_overlay "a")", "no balloon for this line" },
        { "set left nobody", "novel/chara/nobody.png" },
        { "dance", "no action" },
    };
    Workshop workshop;
    // The lines of dialogue use only a and b, the letters this font has. It is built before the
    // check runs.
    workshop.write("fonts.txt", "Scenario size=32 characters=\"ab\"");
    workshop.build();
    const content::Step check{ "stories", [](content::Build& build) { checkStories(build); }, {}, { "master" } };
    for (const auto& [line, complaint] : CASES) {
        workshop.write("master/stories/a.txt", "story 1\n scene\n  " + line);
        const auto run = [&] { workshop.run({ check }); };
        if (complaint.empty())
            EXPECT_NO_THROW(run());
        else
            EXPECT_THAT(run, testing::ThrowsMessage<std::exception>(testing::ContainsRegex("a.txt:3: .*" + complaint)));
    }
}
