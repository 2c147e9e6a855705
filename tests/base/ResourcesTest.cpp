/*
 * Checks the tables that lead from resource numbers to paths. Images and layouts are compared line
 * by line with their .def files; for the other kinds a few fixed numbers stand as samples.
 */
#include "game/base/Resources.h"

#include <gtest/gtest.h>

using korvan::Resources;

namespace {

template <class Kind>
std::string pathOf(int number)
{
    return Resources::getPath(static_cast<Kind>(number));
}

}

// A line added in the middle of a list, or a wrong number, would shift paths against names.
TEST(Resources, EveryNameLeadsToThePathOnItsLine)
{
// Drops the written number and pairs the name with the path beside it, so getPath is asked by the
// name's real value.
#define ASSET(number, name, path) { Kind::name, path },
    const auto check = []<class Kind>(std::initializer_list<std::pair<Kind, const char*>> lines) {
        for (const auto& [value, path] : lines)
            EXPECT_EQ(Resources::getPath(value), path);
        // With numbers that run from 0 without a gap, the count of lines is the first number past
        // the end.
        EXPECT_EQ(pathOf<Kind>(static_cast<int>(lines.size())), "");
        EXPECT_EQ(pathOf<Kind>(-1), "");
    };
    {
        using Kind = Resources::Image;
        check.operator()<Kind>({
#include "game/base/resources/Image.def"
        });
    }
    {
        using Kind = Resources::Layout;
        check.operator()<Kind>({
#include "game/base/resources/Layout.def"
        });
    }
#undef ASSET
}

TEST(Resources, NumbersKeepTheirPaths)
{
    // 48 is the last sound, as 49 has no path. Two numbers may share a path, as 38 and 5 do.
    EXPECT_EQ(pathOf<Resources::Sound>(48), "sound/se/korvan_se_currency_pay.ogg");
    EXPECT_EQ(pathOf<Resources::Sound>(49), "");
    EXPECT_EQ(pathOf<Resources::Sound>(38), pathOf<Resources::Sound>(5));
    EXPECT_EQ(pathOf<Resources::Image>(779), "story_select/label_select.textures/label_select_4.closed.png");
    EXPECT_EQ(pathOf<Resources::Layout>(238), "bike/unit_ranking.texture/unit_ranking.json.txt");
    EXPECT_EQ(pathOf<Resources::QAV>(246), "unit/qav/SkillAttack/SkillAttackShootDark.qav");
    EXPECT_EQ(pathOf<Resources::Music>(16), "");
    EXPECT_EQ(pathOf<Resources::Shader>(2), "");
}

TEST(Resources, StartUpPreparesEveryFontButTheMapFontAndTheDouble)
{
    std::vector<int> numbers;
    for (const auto font : Resources::getFontTypeAll())
        numbers.push_back(static_cast<int>(font));
    // 3 and 9 are the ones left out; the order counts too.
    EXPECT_EQ(numbers, (std::vector{ 0, 1, 2, 4, 5, 6, 7, 8, 10, 11, 12, 13, 14, 15, 16, 17, 18 }));
}
