/*
 * Loads animation timelines and looks up the movies, labels and events that the game relies on.
 * The first test walks the list that the static Rows objects of the other files fill at program
 * start; the other two take their files from the skill and enemy skill masters. All of them end in
 * expectNames, which splits a string of names at white space and lets has() judge each one.
 */
#include "tests/battle/hud/AnimationContract.h"

#include "engine/timeline/TimelineCache.h"
#include "game/assets/assetPath.h"
#include "game/master/enemies/EnemySkillMaster.h"
#include "game/master/skills/SkillMaster.h"
#include "tests/support/Screen.h"

#include <sstream>

using namespace korvan;
using engine::QAV::Mark;
using engine::QAV::Part;
using engine::QAV::Timeline;

namespace {

// Peels the name layer by layer through recursion: a leading `-` first, then one `#` at a time,
// then the split into movie and mark. So `-end` becomes "not `!end`".
bool has(const Timeline& timeline, const std::string& name)
{
    if (name.starts_with('-'))
        return !has(timeline, "!" + name.substr(1));
    // The copy gets each digit in place of this one `#`, and the call takes care of a second one.
    // `num_#` passes only if num_0 to num_9 are all there.
    if (const size_t digit = name.find('#'); digit != name.npos) {
        return std::ranges::all_of(std::string("0123456789"),
            [&](char each) { return has(timeline, std::string(name).replace(digit, 1, 1, each)); });
    }

    // `scene:exit` splits at 5 into `scene` and `exit`. `!end` splits at 0, which leaves the movie
    // empty so that any part will do. A plain `enemy` has no split, and the whole name is the
    // movie.
    const size_t split = name.find_first_of(":!");
    const std::string movie = name.substr(0, split);
    const auto isAskedFor = [&](const Mark& mark) {
        return mark.kind == (name[split] == ':' ? Mark::Kind::Label : Mark::Kind::Event)
            && mark.name == name.substr(split + 1);
    };
    return std::ranges::any_of(timeline.parts, [&](const Part& part) {
        // The mark must sit in the very part that has the movie's name. The check for npos comes
        // first because isAskedFor reads name[split].
        return (movie.empty() || part.name == movie)
            && (split == name.npos || std::ranges::any_of(part.marks, isAskedFor));
    });
}

void expectNames(const support::Screen& screen, const std::string& file, const std::string& names)
{
    const auto timeline = engine::QAV::TimelineCache::getInstance().load(assetPath(screen.token(), file));
    // Leaves only this function, so the caller still goes on to its next file.
    ASSERT_TRUE(timeline) << file;
    std::istringstream words(names);
    for (std::string name; words >> name;)
        EXPECT_TRUE(has(*timeline, name)) << file << ": " << name;
}

}

TEST(AnimationContract, EveryNameThatTheCodeAsksForIsInItsFile)
{
    support::Screen screen;
    // A loop over no rows would pass without having checked a thing.
    ASSERT_FALSE(contract::Rows::all().empty());
    for (const contract::Row& row : contract::Rows::all()) {
        for (const contract::File& file : row.files)
            expectNames(screen, file.path, row.names);
    }
}

TEST(AnimationContract, TheSkillsEffectsEndAndTheirBulletsDoNot)
{
    support::Screen screen;
    for (const auto& skill : SkillMaster::getAll()) {
        for (const auto& component : skill->getSkillComponentMasterList()) {
            const SkillEffectType effect = component->getEffectType();
            if (effect != SkillEffectType::ATTACK && effect != SkillEffectType::ATTACK_SEQUENTIAL
                && effect != SkillEffectType::UNIT_ONLY && effect != SkillEffectType::SWAP_LEADER_ONLY
                && effect != SkillEffectType::OVERLAY)
                continue;

            // Only the subject's list has to hold something. Empty target and bullet lists pass,
            // as their loops then have nothing to check.
            EXPECT_FALSE(component->getQavSubjectPathList().empty())
                << "component " << component->getID() << " shows nothing";
            for (const auto* files : { &component->getQavSubjectPathList(), &component->getQavTargetPathList() }) {
                for (const std::string& file : *files)
                    expectNames(screen, file, "!end");
            }
            for (const std::string& file : component->getQavBulletPathList())
                expectNames(screen, file, "-end");
        }
    }
}

TEST(AnimationContract, TheEnemysSkillsHaveWhatTheirRenderersWaitFor)
{
    using enum SkillEffectType;
    struct Needs {
        std::vector<SkillEffectType> effects;
        std::string subject, bullet, target; // "" for a list that isn't played
        bool mayLackSubject = false;
    };
    // An effect type that stands in none of these rows isn't checked at all.
    const Needs NEEDS[] = {
        { { BULLET_AND_TARGET, BULLET_AND_TARGET_CRITICAL, CHARGE_AND_BULLET_AND_TARGET }, "!end", "-end", "!end",
            true }, // a far enemy only throws
        { { ENEMY_SKILL, ENEMY_SKILL_OVERLAY, ENEMY_SKILL_ON_UNIT }, "!end", "", "!end" },
        { { FIELD }, "", "!end", "scene:exit scene!end" },
        { { STAGE_INSERTION }, "!end", "", "" },
        { { JUMP_ATTACK, CHARGE_AND_JUMP_ATTACK }, "", "effect:fire effect:fire2 !enemyAttackHit !end", "" },
        { { JUMP_STAGE }, "", "effect:fire effect:sideView !ruin !end", "" },
    };

    support::Screen screen;
    // An empty list fails if names are asked of it, unless it may be lacking. Files in a list that
    // asks for no names are still loaded, so they must exist.
    const auto expectList = [&](const std::vector<std::string>& files, const std::string& names, bool mayLack = false) {
        EXPECT_TRUE(names.empty() || mayLack || !files.empty());
        for (const std::string& file : files)
            expectNames(screen, file, names);
    };
    for (const auto& skill : EnemySkillMaster::getAll()) {
        SCOPED_TRACE("enemy skill " + skill->getId());
        for (const Needs& needs : NEEDS) {
            if (std::ranges::count(needs.effects, skill->getEffectType()) == 0)
                continue;
            expectList(skill->getQavSubjectPathList(), needs.subject, needs.mayLackSubject);
            expectList(skill->getQavBulletPathList(), needs.bullet);
            expectList(skill->getQavTargetPathList(), needs.target);
        }
    }
}
