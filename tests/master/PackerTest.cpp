/*
 * Feeds small JSON tables to the builder's master table checks and compares the text of the
 * SourceError they throw. Most cases go through complaintAbout, which surrounds the tried table
 * with a fixed set of helper rows, packs it if it is a packed table and runs a chain of checks in
 * which the first to throw decides the answer. Checks that need other surroundings, such as
 * gachas, stages, raids and portraits, get tests with a folder of their own. The last tests parse
 * or pack rows and read them back, to show what "like", id patterns and key lists turn into.
 */
#include "content/builder/master/JsonKeys.h"
#include "content/builder/master/References.h"
#include "content/builder/master/TablePacker.h"
#include "content/builder/master/checkEvents.h"
#include "content/builder/master/checkGachas.h"
#include "content/builder/master/checkGates.h"
#include "content/builder/master/checkLessons.h"
#include "content/builder/master/checkMultiSkills.h"
#include "content/builder/master/checkNeeds.h"
#include "content/builder/master/checkNotices.h"
#include "content/builder/master/checkOffers.h"
#include "content/builder/master/checkPercentages.h"
#include "content/builder/master/checkPortraits.h"
#include "content/builder/master/checkQuests.h"
#include "content/builder/master/checkSignIn.h"
#include "content/builder/master/checkStages.h"
#include "content/builder/master/checkUnitLevels.h"
#include "content/builder/master/checkWords.h"
#include "desktop/Folders.h"
#include "game/master/MasterData.h"
#include "game/master/schema/novels_generated.h"
#include "tests/support/Masters.h"
#include "tests/support/TempFolder.h"

#include <fmt/format.h>

namespace {

using namespace content;
using testing::HasSubstr;

// What the builder says of one source file, with these rows and the file "ui/there.png" to refer to.
std::string complaintAbout(const std::string& type, std::string_view text)
try {
    // Static, so the schema folder is taken in on the first call and the many cases below share
    // one packer.
    static const TablePacker packer(desktop::projectFolder() / "game/master/schema");
    // A new folder for each call keeps the rows of one case from being seen by the next. The
    // helper rows below must pass all the checks by themselves, or the cases that expect "" would
    // fail.
    support::TempFolder folder;
    // The tried race table also has a row "1". Its complaint names tried/race.json, so files of
    // one name in different folders make up one table, and given/ is read before tried/.
    folder.write("given/race.json", R"([{ "id": "1" }])");
    // The enemy "away" exists, so references to it hold, but neither enemy group below has it.
    folder.write("given/enemy.json", R"([{ "id": "1" }, { "id": "away" }])");
    folder.write("given/stage.json", R"([{ "id": "1" }])");
    // Group "none" does name an enemy, but with the value 0, which has to count as having no
    // enemies.
    folder.write("given/enemy_group.json",
        R"([{ "id": "one", "enemy_map": { "1": 1 } }, { "id": "none", "enemy_map": { "1": 0 } }])");
    // Level 2 strengthens just "away". A quest that fights group "one" meets enemy "1" alone, so
    // that level changes nothing for it and is refused there.
    folder.write("given/quest_difficulty.json",
        R"([{ "id": "idle", "difficulty": { "1": {}, "2": { "enemies": { "away": {} } } } }])");
    // The phases of a battle count down to 1: "second", "last" gives 2, 1 and is accepted as an
    // order, while "third", "last" gives 3, 1 and is refused for the gap.
    folder.write("given/enemy_hp_phase.json",
        R"([{ "id": "last", "phase_num": 1 }, { "id": "second", "phase_num": 2 }, { "id": "third", "phase_num": 3 }])");
    // Harmless until a quest names it: the complaint about its missing page comes up in the case
    // whose quest has this deck rule, though it points at this file.
    folder.write("given/deck_rule.json", R"([{ "id": "blank", "deck_rule_type": "3" }])");
    // The period is as long as the interval, so the schedule would never pause. It is refused
    // where a home_sale_icon uses it, not here.
    folder.write("given/schedule.json", R"([{ "id": "endless", "open_at": 1, "interval": 4, "period": 4 }])");
    // Serves both the supporter whose level is beyond 50 and the lesson that enhances a unit.
    folder.write("given/unit.json", R"([{ "id": "short", "max_level": 50 }])");
    // "shared" takes its type and effect_type from "own" and adds is_multi_skill, so that flag is
    // the one difference between the two components.
    folder.write("given/skill_component.json", R"([{ "id": "own", "type": "nothing", "effect_type": "unit_only" },
        { "id": "shared", "like": "own", "is_multi_skill": true }])");
    // A chain of three steps, "own" to "shared" to "last", of which the middle one alone has the
    // component with is_multi_skill. Each row stands on its own line, so a complaint about "own"
    // must name skill.json:3.
    folder.write("given/skill.json", R"([{ "id": "last", "skill_component_master_id_list": ["own"] },
        { "id": "shared", "skill_component_master_id_list": ["shared"], "next_skill_master_id": "last" },
        { "id": "own", "skill_component_master_id_list": ["own"], "next_skill_master_id": "shared" }])");
    // Passes as long as no tutorial_sequence has it among its contents.
    folder.write("given/tutorial_content.json", R"([{ "id": "friends", "type": "friend" }])");
    // Kept in a folder apart from given/, since a type that is also among the helper rows would
    // otherwise overwrite them.
    folder.write("tried/" + type + ".json", text);

    const MasterSources sources = MasterSources::read(folder.path());
    // A type without a packed table gives null here and skips the packer, so its fields are judged
    // by the key rules and the checks below. The helper tables aren't packed at all.
    if (auto* table = korvan::findPackedTable(type))
        packer.pack(*table, sources.getTable(type));
    // The rules are the project's own files, not copies for the test, so an edit to keys.txt,
    // references.txt or needs.txt can change the complaints expected below.
    const auto rules = desktop::projectFolder() / "content/master";
    // Kept in a variable because checkNeeds at the end asks the same keys again.
    const JsonKeys keys(readLines(rules / "keys.txt"));
    keys.check(sources);
    // Stands in for the files that the sources would make: "ui/there.png" is found, and a name
    // such as "ui/gone.png" is not.
    const auto hasFile = [](const std::string& name) { return name == "ui/there.png"; };
    References(readLines(rules / "references.txt")).check(sources, hasFile);
    // The order counts from here on. A check that throws ends the chain, so a row that breaks two
    // rules is reported for the earlier one, and a new case has to satisfy the checks that run
    // before the one it is meant for.
    checkNotices(sources, hasFile);
    checkQuests(sources);
    checkSignIn(sources);
    checkOffers(sources);
    checkLessons(sources);
    checkMultiSkills(sources);
    checkUnitLevels(sources);
    checkPercentages(sources);
    checkWords(sources);
    // Needs the keys and the packer besides the rows, because a need may speak of a field of
    // either kind of table, and a misspelt field has to be refused too.
    checkNeeds(sources, readLines(rules / "needs.txt"), keys, packer);
    return "";
} catch (const SourceError& error) {
    // SourceError alone becomes an answer. Another exception leaves the function and fails the
    // test instead of being compared as a complaint.
    return error.what();
}

TEST(MasterPacker, NamesTheFileAndLineOfWhatItRefuses)
{
    // A complaint is a part of the whole message, so "banner.json:2:" is enough for
    // home_banner.json. The shorter the text, the less it proves: a case should hold enough words
    // to tell its check from the others.
    const struct {
        const char* type;
        const char* text;
        const char* complaint;
    } cases[] = {
        { "unit", "[{\"id\": \"1\"},\n{\"id\": \"2\",\n\"cost\": }]", "unit.json:3: " },
        { "unit", "[{\"id\": \"1\"}\n{\"id\": \"2\"}]", "unit.json:2: a \",\" or \"]\" is missing" },
        { "unit", "{}", "unit.json:1: a table is a list" },
        { "unit", "[\n{\"id\": 1}]", "unit.json:2: a row needs an \"id\"" },
        { "unit", "[{\"id\": \"1\"},\n{\"id\": \"1\"}]", "unit.json:2: the id \"1\" is taken" },
        { "race", "[{\"id\": \"1\"}]", "tried/race.json:1: the id \"1\" is taken" },
        { "unit", R"([{"id": "1", "like": "2"}, {"id": "2"}])", "the id of an earlier row" },
        { "unti", "[]", "unti.json:1: there is no master table" },
        { "unit", "[{\"id\": \"1\",\n\n\"prise\": 3}]", "unit.json:3: a Unit has no field \"prise\"" },
        { "unit", "[{\"id\": \"1\",\n\"cost\": \"3\"}]", "unit.json:2: \"cost\" takes whole" },
        { "unit", R"([{"id": "1", "cost": 3000000000}])", "\"cost\" takes whole 32-bit" },
        { "unit", R"([{"id": "1", "element": "Mud"}])", "\"element\" takes one of Fire, Water" },
        { "unit", R"([{"id": "1", "sub_elements": 1}])", "\"sub_elements\" takes a list" },
        { "quest", "[{\"id\": \"1\", \"quest_battles\": [\n{\"is_boss\": 1}]}]",
            "quest.json:2: \"is_boss\" takes true" },
        { "quest_novel", R"([{"id": "1", "battle_values": [{}]}])", "needs its \"battle_number\"" },
        { "unit", "[{\"id\": \"1\",\n\"race_master_id\": \"2\"}]", "unit.json:2: \"race_master_id\" names \"2\"" },
        { "quest", R"([{"id": "1", "quest_battles": [{"stage_master_id": "4"}]}])", "which stage doesn't have" },
        { "enemy_group", R"([{"id": "1", "enemy_map": {"1": 5, "7": 5}}])", "\"enemy_map\" names \"7\"" },
        { "unit_profile", R"([{"id": "9"}])", "\"id\" names \"9\", which unit" },
        { "quest_difficulty", R"([{"id": "1", "difficulty": {"1": {"enemies": {"7": {}}}}}])", "\"7\", which enemy" },
        { "quest_difficulty",
            R"([{"id": "1", "difficulty": {"1": {"enemies": {"1": {"enhance_enemy_master_id": "4"}}}}}])",
            "which enhance_enemy" },
        { "unit_novel_resolve_release_condition", R"([{"id": "1", "quest_master_id_map": [{"key": "5"}]}])",
            "\"5\", which quest" },
        { "tips", "[{\"id\": \"1\",\n\"image_path\": \"ui/gone.png\"}]", "tips.json:2: \"image_path\" names" },
        { "raid_idea_master", R"([{"id": "1", "help_html_path": "web/gone.html"}])", "no source makes that file" },
        { "home_banner", "[{\"id\": \"1\",\n\"news_id\": \"7\"}]", "banner.json:2: its notice has no page" },
        { "quest", "[{\"id\": \"1\",\n\"stage_type\": 93}]", "quest.json:2: there is no stage 93" },
        { "quest", R"([{"id": "1", "stage_type": 92}])", "general_background_type with a stage_step" },
        { "quest", R"([{"id": "1", "quest_battles": [{"enemy_group_master_id": "one"}]}])",
            "needs quest_battles, the first with a stage_master_id" },
        { "quest", R"([{"id": "1", "quest_battles": [{"stage_master_id": "1", "enemy_group_master_id": "none"}]}])",
            "needs an enemy_group_master_id with enemies" },
        { "quest",
            "[{\"id\": \"1\", \"quest_battles\": [{\"stage_master_id\": \"1\","
            "\"enemy_group_master_id\": \"one\"}],\n\"quest_difficulty_master_id\": \"idle\"}]",
            "quest.json:2: level 2 of its difficulty strengthens none of its enemies" },
        { "quest",
            R"([{"id": "1", "quest_battles": [{"stage_master_id": "1", "enemy_group_master_id": "one",
                "enemy_hp_phase_ids": ["third", "last"]}]}])",
            "quest.json:2: the phases of a battle are numbered" },
        { "quest",
            R"([{"id": "1", "quest_battles": [
                {"stage_master_id": "1", "enemy_group_master_id": "one", "enemy_hp_phase_ids": ["second", "last"]},
                {"enemy_group_master_id": "one", "enemy_hp_phase_ids": ["last"]}]}])",
            "quest.json:2: only one battle of a quest can have phases" },
        { "quest",
            R"([{"id": "1", "deck_rule_master_id": "blank",
                "quest_battles": [{"stage_master_id": "1", "enemy_group_master_id": "one"}]}])",
            "deck_rule.json:1: its \"?\" needs the page" },
        { "home_sale_icon", "[{\"id\": \"1\",\n\"schedule_ids\": [\"endless\"]}]", "icon.json:2: the period" },
        { "tutorial_sequence", "[{\"id\": \"1\", \"contents\": [\n{\"content_id\": \"friends\"}]}]",
            "sequence.json:2: the lesson about friends never ends" },
        { "strong_supporter", "[{\"id\": \"1\",\n\"leader_unit\": {\"unit_master_id\": \"short\", \"level\": 60}}]",
            "supporter.json:2: the unit \"short\" ends at level 50" },
        { "skill_condition", "[{\"id\": \"1\", \"value_type\": \"rate\",\n\"value\": 0.5}]",
            "condition.json:2: \"value\" takes 1 for one percent" },
        { "optical_camouflage", R"([{"id": "1", "avoidance_rate": 30}])", "takes 100 for one percent" },
        { "quest_difficulty_chain_bonus", R"([{"id": "3"}])", "\"id\" names \"3\", which quest" },
        { "enemy_skill", R"([{"id": "1", "type": "mode_change_stay", "sub_value_string_list": ["2"]}])",
            "no enemy \"2\" to turn into" },
        { "section", "[{\"id\": \"1\",\n\"nmae\": \"A\"}]", "section.json:2: keys.txt doesn't know \"section.nmae\"" },
        { "skill_power_growth", "[{\"id\": \"1\", \"level_table\": {\"1\": {\n\"value\": 2}}}]",
            "growth.json:2: \"skill_power_growth.level_table.*.value\" takes a number with a point" },
        { "trap", R"([{"id": "1", "fire_alt_rate": 3.0}])", "takes a whole number" },
        { "chapter", R"([{"id": "1", "section_list": "101"}])", "takes a list" },
        { "chapter", R"([{"id": "1", "section_list": [101]}])", "section_list[]\" takes a text" },
        { "simple_gacha", "[{\"id\": \"1\",\n\"spend_unit\": \"gems\"}]",
            "gacha.json:2: \"spend_unit\" takes no \"gems\", but one of these: sc2, hc, ticket, ring" },
        { "home_order", R"([{"id": "1", "conditions": ["visit", "visits"]}])", "takes no \"visits\"" },
        { "login_bonus_reward2", R"([{"id": "1", "reward": {"amount": 5}}])", "\"reward.type\" needs one of" },
        { "login_bonus_reward2",
            "[{\"id\": \"1\", \"reward\": {\"type\": \"hc\"}},\n{\"id\": \"2\", \"like\": \"1\", \"reward\": {}}]",
            "reward2.json:2: \"reward.type\" needs one of" },
        { "daily_sign_bonus",
            "[{\"id\": \"203001\", \"bonus_list\": {\"1\": {\"type\": 3}, \n\"2\": {\"number\": 5}}}]",
            "bonus.json:2: a reward needs a \"type\"" },
        { "leader_skill_component", "[{\"id\": \"1\", \"type\": \"regen\",\n\"target_element_list\": [\"Fire\"]}]",
            "component.json:2: \"target_element_list\" takes no \"Fire\", but one of these: fire, water" },
        { "deck_rule", "[{\"id\": \"1\", \"deck_rule_type\": \"11\",\n\"deck_rule_string_values\": [\"Fire\"]}]",
            "rule.json:2: \"deck_rule_string_values\" takes no \"Fire\"" },
        { "quest_mission",
            R"([{"id": "1", "mission_type": "limit_teamelement", "mission_value_extra": ["water", "Fire"]}])",
            "\"mission_value_extra\" takes no \"Fire\"" },
        { "skill_component", "[{\"id\": \"1\", \"type\": \"heal_fix\",\n\"effect_type\": \"attack\"}]",
            "component.json:2: \"effect_type\" takes no \"attack\", but one of these: unit_only" },
        { "skill_component",
            "[{\"id\": \"1\", \"type\": \"attack_fix\", \"effect_type\": \"attack\"},\n"
            "{\"id\": \"2\", \"like\": \"1\", \"type\": \"heal_fix\"}]",
            "component.json:2: \"effect_type\" takes no \"attack\"" },
        { "skill", "[{\"id\": \"1\",\n\"type\": \"generate_af\", \"effect_type\": \"none\"}]",
            "skill.json:2: \"type\" takes no \"generate_af\"" },
        { "skill", R"([{"id": "1", "type": "heal_fix"}])", "\"effect_type\" needs one of these: leader_only, none" },
        { "skill_component", R"([{"id": "1", "type": "nothing", "effect_type": "none_effect"}])",
            "no \"none_effect\"" },
        { "skill_component", "[{\"id\": \"1\", \"effect_type\": \"unit_only\",\n\"type\": \"sphere_change\"}]",
            "component.json:2: it needs \"target_element_list\", or the skill does nothing" },
        { "leader_skill_component", R"([{"id": "1", "type": "change_bgm", "sub_value_string_list": []}])",
            "it needs \"sub_value_string_list\"" },
        { "raid_enemy_master", "[{\"id\": \"1\", \"appear_time_limit\": 9,\n\"battle_time_limit\": 0}]",
            "enemy_master.json:2: it needs \"battle_time_limit>0\", or each ride" },
        { "tutorial_content", "[{\"id\": \"1\",\n\"type\": \"enhance\", \"enhance_base_unit_master_id\": \"short\"}]",
            "content.json:2: it needs \"enhance_material_unit_master_ids\", or the lesson never ends" },
        { "music_option", R"([{"id": "1", "is_unchangeable": true}])", "it needs \"force_priority>0\"" },
        { "unit", R"([{"id": "1", "multi_skill_master_id": "own"}])",
            "skill.json:3: the other riders of a room don't hear of this skill" },
        { "death_party_campaign", R"([{"id": "1"}])", "it needs \"stamina_weight\"" },
        { "tips",
            "[{\"id\": \"1\", \"image_path\": \"ui/gone.png\"},\n{\"id\": \"2\", \"image_path\": \"ui/lost.png\"}]",
            "no source makes that file\n" }, // and the next one
        { "quest", "[{\"id\": \"1\", \"stage_type\": 93},\n{\"id\": \"2\", \"stage_type\": 94}]",
            "quest.json:1: there is no stage 93\n" },
    };
    for (const auto& tried : cases)
        EXPECT_THAT(complaintAbout(tried.type, tried.text), HasSubstr(tried.complaint)) << tried.text;
    // An empty id refers to nothing and passes, while "race_master_id": "2" is refused above
    // because a value that isn't empty must name a row.
    EXPECT_EQ(complaintAbout("unit", R"([{"id": "1", "race_master_id": "1", "skill_master_id": ""}])"), "");
    // The same skill is refused above as a multi_skill_master_id. As a plain skill_master_id its
    // missing is_multi_skill doesn't matter.
    EXPECT_EQ(complaintAbout("unit", R"([{"id": "1", "skill_master_id": "own"}])"), "")
        << "the others of a room never hear of it";
    // "shared" leads on to "last", whose component isn't a multi skill. The final step is excused
    // from the rule, whereas "own" breaks it because two more steps follow.
    EXPECT_EQ(complaintAbout("unit", R"([{"id": "1", "multi_skill_master_id": "shared"}])"), "")
        << "they miss nothing after the last step";
    // The smallest quest that passes: one battle with a known stage and a group that has an enemy.
    // The refused quests above leave out or spoil one of these parts, or add something that
    // doesn't fit.
    EXPECT_EQ(complaintAbout("quest",
                  R"([{"id": "1", "quest_battles": [{"stage_master_id": "1", "enemy_group_master_id": "one"}]}])"),
        "");
    EXPECT_EQ(complaintAbout("enemy_skill", R"([{"id": "1", "type": "shield", "effect_type": "enemy_skill"}])"), "")
        << "it ends an earlier shield";
    // Row 1 has no effect_type at all, which the heal_fix case above isn't allowed. Rows 2 and 3
    // give theirs, one of them for a type that joins two effects.
    EXPECT_EQ(complaintAbout("skill", R"([{"id": "1", "type": "attack_normal"},
                  {"id": "2", "type": "attack_fix", "effect_type": "bullet_and_target_critical"},
                  {"id": "3", "type": "attack_fix_and_buff_attack", "effect_type": "attack"}])"),
        "")
        << "a single effect is a plain attack if it doesn't say otherwise";
    // The type "nothing" goes with "unit_only" but not with "none_effect", which is refused above.
    EXPECT_EQ(complaintAbout("skill_component", R"([{"id": "1", "type": "nothing", "effect_type": "unit_only"}])"), "")
        << "it is a show";
    // Zero is a value like another. The need asks that the field is there, and the row without
    // stamina_weight is the one refused above.
    EXPECT_EQ(complaintAbout("death_party_campaign", R"([{"id": "1", "stamina_weight": 0}])"), "") << "a free duel";
    EXPECT_EQ(complaintAbout("mail_sender", R"([{"id": "1", "image_path": "ui/there.png"}])"), "");
    // Level 60 is beyond the 50 of "short" and is refused above. The rank of 1 is the one thing
    // added here, and it is enough to allow it.
    EXPECT_EQ(complaintAbout("strong_supporter", R"([{"id": "1", "leader_unit": { "unit_master_id": "short",
                  "level": 60, "limit_break_rank": 1}}])"),
        "")
        << "limit breaks add levels";
}

// "" for rows that pass.
void expectOfGachas(const support::TempFolder& folder, const std::string& complaint)
{
    // The folder is read inside the call, so a SourceError from reading counts as a complaint too.
    // ThrowsMessage needs something it can call, which is why this is a function and not a result.
    const auto check = [&] { checkGachas(MasterSources::read(folder.path())); };
    if (complaint.empty())
        EXPECT_NO_THROW(check());
    else
        EXPECT_THAT(check, testing::ThrowsMessage<SourceError>(HasSubstr(complaint)));
}

// The page promises 66.7% for group 1 and 33% for group 2. Lots 1, 1 and 1 give 2/3 and 1/3, which
// fit once rounded as they are shown. With three lots in group 1 it is 3/4, or 75%, and is
// refused. Rates 3, 1 and 2 give 4/6, the right sum, but the lots within a group must have equal
// chances. Rates 200, 99 and 1 fit both groups, 200/300 and 99/300, and leave a lot in a group
// that isn't published.
TEST(MasterPacker, ComparesTheRatesThatAPoolShowsWithThoseOfItsDraws)
{
    // Each lot is its group and its rate.
    const struct {
        std::vector<std::pair<const char*, int>> lots;
        const char* complaint;
    } cases[] = {
        { { { "1", 1 }, { "1", 1 }, { "2", 1 } }, "" },
        { { { "1", 1 }, { "1", 1 }, { "1", 1 }, { "2", 1 } }, "group.json:2: \"Common\" shows 66.7%, but" },
        { { { "1", 3 }, { "1", 1 }, { "2", 2 } }, "item.json:2: the lots of a group" },
        { { { "1", 200 }, { "2", 99 }, { "3", 1 } }, "item.json:3: its pool publishes no group \"3\"" },
        { {}, "there is nothing to draw" },
    };
    for (const auto& [lots, complaint] : cases) {
        std::string rows;
        // The length of the text so far serves as the id. It starts at 0 and grows with every row,
        // so no two lots share one. The line break between rows puts lot n on line n, which the
        // expected "item.json:2" and "item.json:3" rely on.
        for (const auto& [group, rate] : lots)
            rows += fmt::format(R"({}{{"id": "{}", "gacha_content_id": "1", "group_id": "{}", "rate": {}}})",
                rows.empty() ? "" : ",\n", rows.size(), group, rate);
        support::TempFolder folder;
        folder.write("gacha_item.json", "[" + rows + "]");
        // The groups stand on the second line of this text, which is why the complaint about
        // "Common" names group.json:2.
        folder.write("gacha2_rate_group.json", R"([{"id": "1", "rate_groups": [
            {"group_id": "1", "name": "Common", "rate": "66.7%"}, {"group_id": "2", "name": "Rare", "rate": "33%"}]}])");
        expectOfGachas(folder, complaint);
    }
}

// Pool 1 belongs to "common", pool 2 to "rare", and "both" draws from the two of them.
TEST(MasterPacker, RefusesAGachaThatItsPageCantShow)
{
    // In the first case the multiple draw from "both" covers pools 1 and 2, so the single draw
    // from pool 2 adds nothing new. In the second the multiple draw covers pool 1 alone and the
    // single one brings in pool 2. In the third "both" sits behind a single draw, which isn't
    // enough to get pool 2 shown. The last one has a colour by name where the others have a "#"
    // and digits.
    const struct {
        const char* fields;
        const char* complaint;
    } cases[] = {
        { R"("font_color": "#ffffff", "gacha_details": [{ "ui_type": "multiple", "type": "combination", "id": "both" },
            { "ui_type": "single", "type": "simple", "id": "rare" }])",
            "" },
        { R"("font_color": "#ffffff", "gacha_details": [{ "ui_type": "single", "type": "simple", "id": "rare" },
            { "ui_type": "multiple", "type": "simple", "id": "common" }])",
            "gacha2.json:1: \"\" also draws from pool 2, whose rates the page doesn't show" },
        { R"("font_color": "#ffffff", "gacha_details": [{ "ui_type": "single", "type": "combination", "id": "both" }])",
            "gacha2.json:1: \"\" also draws from pool 2" },
        { R"("font_color": "white")", "gacha2.json:1: its prices need a \"font_color\"" },
    };
    for (const auto& [fields, complaint] : cases) {
        support::TempFolder folder;
        folder.write(
            "simple_gacha.json", R"([{ "id": "common", "gacha_id": "1" }, { "id": "rare", "gacha_id": "2" }])");
        folder.write(
            "combination_gacha.json", R"([{ "id": "both", "bags": [{ "gacha_id": "1" }, { "gacha_id": "2" }] }])");
        // Doubled braces come out as single ones, and the fields of the case go in at the
        // remaining pair. Percentages are switched on for all the cases, since the rates on the
        // page are what is being compared.
        folder.write(
            "gacha2.json", fmt::format(R"([{{ "id": "1", "provision_percentage_enabled": true, {} }}])", fields));
        expectOfGachas(folder, complaint);
    }
}

TEST(MasterPacker, RefusesWhatNobodyGetsTo)
{
    support::TempFolder folder;
    folder.write("raid_event_master.json", R"([{ "id": "1" }])");
    folder.write("section.json", R"([{ "id": "1", "quest_list": ["7"] }])");
    // Section "1" lists quest "7" but not "8". The line break gives them different lines, so the
    // test can demand a complaint about one and none about the other.
    folder.write("quest.json", "[{ \"id\": \"7\" },\n{ \"id\": \"8\" }]");
    // A single error has to hold the complaints about both tables, so the check may not stop after
    // the raid event.
    EXPECT_THAT([&] { checkGates(MasterSources::read(folder.path())); },
        testing::ThrowsMessage<SourceError>(AllOf(HasSubstr("event_master.json:1: nobody gets to the raids"),
            HasSubstr("quest.json:2: nobody gets to this quest"), Not(HasSubstr("quest.json:1")))));
}

TEST(MasterPacker, RefusesARoadThatEndsAndAFeverThatNeverComes)
{
    const std::string group = R"({"stage_parts_master_ids": ["1"]})";
    // The index 0 in each pair of braces repeats the one argument five times.
    const std::string five = fmt::format("{0}, {0}, {0}, {0}, {0}", group);
    support::TempFolder folder;
    // "good" has 5 + 5 = 10 groups. "gap" also has ten, 5 + 1 + 4, but the sixth is empty, so the
    // road stops after five full groups, at a chain of 50. The right number of groups is therefore
    // not enough by itself.
    folder.write("stage.json",
        fmt::format(R"([{{"id": "good", "groups": [{0}, {0}]}},
            {{"id": "gap", "groups": [{0}, {{}}, {1}, {1}, {1}, {1}]}}])",
            five, group));
    // Five groups where ten are wanted. They are all filled, so the number is what the complaint
    // must be about.
    folder.write("stage_fever.json", fmt::format(R"([{{"id": "1", "groups": [{}]}}])", five));
    EXPECT_THAT([&] { checkStages(MasterSources::read(folder.path())); },
        testing::ThrowsMessage<SourceError>(AllOf(HasSubstr("stage.json:2: the road ends at a chain of 50"),
            HasSubstr("fever.json:1: \"groups\" takes 10"), Not(HasSubstr("stage.json:1")))));
}

// Two ways lead to the quests: the raid enemy names "for several" directly, and the duel names
// section "1", whose list holds the other three.
TEST(MasterPacker, RefusesRaidsAndDuelsThatComeToNothing)
{
    support::TempFolder folder;
    folder.write("raid_enemy_master.json", R"([{ "id": "1", "quest_id": "for several" }])");
    // One quest per line, as the complaints are told apart by line. "for several" has no
    // difficulty with a score and still passes, because no duel leads to it. "limited" differs
    // from "scored" in its limit alone.
    folder.write("quest.json", R"([{ "id": "for several", "play_type": "multi" },
        { "id": "alone", "quest_difficulty_master_id": "unscored" },
        { "id": "scored", "quest_difficulty_master_id": "scored" },
        { "id": "limited", "quest_difficulty_master_id": "scored", "quest_limit_master_id": "1" }])");
    // Level 1 of "unscored" is there but has no score_master_id, so the duel's quest fails for the
    // missing score and not for a missing level.
    folder.write("quest_difficulty.json", R"([{ "id": "unscored", "difficulty": { "1": {} } },
        { "id": "scored", "difficulty": { "1": { "score_master_id": "1" } } }])");
    folder.write("section.json", R"([{ "id": "1", "quest_list": ["alone", "scored", "limited"] }])");
    folder.write("death_party.json", R"([{ "id": "1", "sections": ["1"] }])");
    EXPECT_THAT([&] { checkEvents(MasterSources::read(folder.path())); },
        testing::ThrowsMessage<SourceError>(AllOf(Not(HasSubstr("quest.json:1")),
            HasSubstr("quest.json:2: a duel's quest needs"), Not(HasSubstr("quest.json:3")),
            HasSubstr("quest.json:4: a raid's quest, and a duel's, can't have a limit"))));
}

TEST(MasterPacker, RefusesEachNeedThatWouldAskNothing)
{
    // The end of the sentence "a line is a master table", whose beginning is added below together
    // with the line number.
    constexpr char BADLY_WRITTEN[] = "line is a master table";
    // The first four can't be read as a need: no reason, a reason without quotes, a second field
    // without "=" and a value, and a table that doesn't exist. The last two are well formed but
    // test a misspelt field, which no row would ever have, so the need would silently never apply.
    const struct {
        const char* need;
        const char* complaint;
    } cases[] = {
        { "music_option force_priority", BADLY_WRITTEN },
        { "music_option force_priority nothing plays", BADLY_WRITTEN },
        { "music_option force_priority is_unchangeable \"nothing plays\"", BADLY_WRITTEN },
        { "musik_option force_priority \"nothing plays\"", BADLY_WRITTEN },
        { "music_option force_priority>0 is_unchangable=true \"nothing plays\"",
            "music_option has no \"is_unchangable\"" },
        { "simple_gacha gacha_id spend_unt=ticket \"nobody can pay it\"", "simple_gacha has no \"spend_unt\"" },
    };
    std::string needs;
    std::vector<testing::Matcher<std::string>> complaints;
    for (const auto& each : cases) {
        needs += fmt::format("{}\n", each.need);
        // The size before the push is the number of earlier needs, so adding 1 gives the line of
        // this one, counted from 1.
        complaints.push_back(HasSubstr(fmt::format("needs.txt:{}: a {}", complaints.size() + 1, each.complaint)));
    }
    const TablePacker packer(desktop::projectFolder() / "game/master/schema");
    // These keys know simple_gacha alone, so the fields of music_option have to be looked up
    // through the packer. The two misspelt fields thus try both sources.
    const JsonKeys keys(parseLines("simple_gacha gacha_id spend_unit", "keys.txt"));
    // There are no rows at all, so the lines must be refused for what they say, whether or not a
    // row would match. AllOfArray demands all six complaints in one message.
    EXPECT_THAT([&] { checkNeeds({}, parseLines(needs, "needs.txt"), keys, packer); },
        testing::ThrowsMessage<SourceError>(testing::AllOfArray(complaints)));
}

TEST(MasterPacker, RefusesAnIdOfWhichNobodyHasSaidTheTable)
{
    support::TempFolder folder;
    folder.write("xpromo.json", R"([{ "id": "1", "schedule_id": "1" }])");
    // With no rules given, the "schedule_id" must be refused rather than passed over, or a new
    // kind of reference could point nowhere without notice. The row names no file, so there is no
    // hasFile to ask.
    EXPECT_THAT([&] { References({}).check(MasterSources::read(folder.path()), nullptr); },
        testing::ThrowsMessage<SourceError>(HasSubstr("doesn't say of which table")));
}

TEST(MasterPacker, RefusesAUnitWithoutItsPictures)
{
    support::TempFolder folder;
    folder.write("unit.json", "[{ \"id\": \"7\" },\n{ \"id\": \"8\" }]");
    // Every picture exists but one of unit "8", whose id is padded to four digits in the name: 8
    // becomes 0008. One missing picture has to be enough for a refusal.
    const auto hasFile = [](const std::string& name) { return name != "unit/image/big/big0008.png"; };
    EXPECT_THAT([&] { checkPortraits(MasterSources::read(folder.path()), hasFile); },
        testing::ThrowsMessage<SourceError>(HasSubstr("unit.json:2: no source makes its picture")));
}

TEST(MasterPacker, FillsARowInFromTheOneItIsLike)
{
    const SourceTable table =
        parseSourceTable(R"([{"id": "1", "a": 1, "b": 2}, {"id": "2", "like": "1", "b": 3}])", "");
    // The row's own fields come first and win, so b stays 3. What it lacks is added after them,
    // here a, and "like" itself doesn't remain in the result.
    EXPECT_EQ(korvan::json::dump(table.at("2").value), R"({"id":"2","b":3,"a":1})");
}

TEST(MasterPacker, WritesOutAFamilyOfRows)
{
    // Each pair of braces is a range, and all combinations are made: 2 times 12 gives 24 rows. The
    // leading zero of 01 is kept, so 2031 and 09 make "203109".
    const SourceTable table = parseSourceTable(R"([{"id": "{2030..2031}{01..12}", "a": 1}])", "");
    EXPECT_EQ(table.size(), 24u);
    EXPECT_EQ(korvan::json::dump(table.at("203109").value), R"({"id":"203109","a":1})");
}

TEST(MasterPacker, SortsNestedListsThatAreSearchedByKey)
{
    // The battle numbers are given as 10, 0, 2 on purpose. LookupByKey is a binary search and
    // would miss rows if the packer left them in this order.
    support::Masters::put("quest_novel", R"([{ "id": "1", "battle_values": [
        { "battle_number": 10, "after_battle_novel_id": "last" }, { "battle_number": 0 }, { "battle_number": 2 }] }])");

    auto* battles = korvan::MasterData::getInstance()->getQuestNovel("1")->battle_values();
    // ASSERT, because the next line reads through the pointer, which is null for a key that isn't
    // found.
    ASSERT_TRUE(battles->LookupByKey(10));
    EXPECT_EQ(battles->LookupByKey(10)->after_battle_novel_id()->str(), "last");
    EXPECT_TRUE(battles->LookupByKey(0));
    EXPECT_FALSE(battles->LookupByKey(1));
}

}
