/*
 * Tells what a run earned and changed. The gains are summed over the enemies or taken from the
 * player's level, the first clear rewards come from the announced data, and drops, scores, ranks
 * and unlocks are read from endResponse. For training, the two setters build an endResponse with
 * the same keys, so the getters need no case of their own. The getters keep no results, so each
 * call reads the present state again.
 */
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/master/bikes/BikeSkinMaster.h"
#include "game/master/events/rankings/RankingMaster.h"
#include "game/master/events/rankings/RankingRewardRow.h"
#include "game/master/owned/MaterialUnit.h"
#include "game/master/owned/Unit2.h"
#include "game/master/player/UserInfoLevelMaster.h"
#include "game/master/story/ChapterMaster.h"
#include "game/master/units/ArtifactMaster.h"
#include "game/userdata/events/RankingDetail.h"

#include <algorithm>

namespace korvan {

namespace {

using Units = std::vector<std::shared_ptr<Unit2>>;

// Sums one int getter over the enemies. The sum is kept in 64 bits and clamped at the end, so two
// enemies with 2,000,000,000 each give 2,147,483,647. No enemies give 0.
int sumOver(const BikeQuest::List<BikeEnemy>& enemies, int (BikeEnemy::*yield)() const)
{
    int64_t sum = 0;
    for (const auto& enemy : enemies)
        sum += (*enemy.*yield)();
    return static_cast<int>(std::clamp<int64_t>(sum, INT_MIN, INT_MAX));
}

// The experience it takes to get from level 1 to this level. Level 4 adds the rows of levels 1, 2
// and 3, and level 1 adds nothing. A missing row ends the sum there.
int64_t experienceBelow(long level)
{
    int64_t total = 0;
    for (int passed = 1; passed < level; ++passed) {
        const auto row = UserData::getInstance()->getUserInfoLevelMasterAt(passed);
        if (!row)
            break;
        total += row->getNextExperience();
    }
    return total;
}

// Gives one slot for each entry, units first and then materials. A material is looked up by its
// master id among the player's stacks. If there is no such stack its slot is null, so callers have
// to check the pointers.
Units findUnits(const JsonFields& answer, const char* unitsKey, const char* materialsKey = nullptr)
{
    Units units;
    for (const JsonFields& unit : answer.objects(unitsKey))
        units.push_back(Unit2::get(unit.text("id")));
    for (const JsonFields& material : materialsKey ? answer.objects(materialsKey) : std::vector<JsonFields>()) {
        const auto stack = UserData::getInstance()->getMaterialUnitById(material.text("unit_master_id"));
        units.push_back(stack ? stack->getUnit() : nullptr);
    }
    return units;
}

bool holdsQuest(const SectionMaster& section, const QuestBook& book)
{
    return std::ranges::count(section.getQuestMasterIds(), book.getQuestMasterId()) > 0;
}

// The nesting matches the path that getOldHighscore reads, which ends in data.score.
JsonPtr scoreEntry(int64_t score)
{
    return json::object({ { "data", json::object({ { "score", score } }) } });
}

// One entry is enough, but it has to meet both conditions itself when the own box is asked for
// too. Without entries the result is false.
bool hasSpace(const JsonPtr& answer, bool needsOwnToo)
{
    return std::ranges::any_of(JsonFields(answer).objects("friend_box_space"), [=](const JsonFields& space) {
        return space.flag("data.has_space_in_supporters_friend_box")
            && (!needsOwnToo || space.flag("data.has_space_in_own_friend_box"));
    });
}

}

void BikeQuest::setQuestEndTrainingResponse()
{
    // A new object drops whatever answer was there before. The empty arrays stand under the keys
    // that the getters for drops, missions and special rewards look up.
    endResponse = json::object();
    for (const char* key :
        { "drop_unit_list", "drop_material_list", "mission_unit_list", "special_reward", "special_material_reward" })
        json::set(endResponse, key, json::array());
}

void BikeQuest::setQuestEndTrainingResponseFromScore(int64_t score)
{
    const JsonPtr scores = json::object({ { "new_score", scoreEntry(score) } });
    // Without a ranking there is no old score at all. With one, a player who has no detail in it
    // yet starts from 0.
    if (setup.rankingMaster) {
        const auto own = RankingDetail::get(setup.rankingMaster->getId(), UserData::getInstance()->getID());
        json::set(scores, "old_score", scoreEntry(own ? own->getScore() : 0));
    }
    // This replaces endResponse, so it has to run before the ranking is added, or the scores would
    // be lost.
    setQuestEndTrainingResponse();
    json::set(endResponse, "ranking", json::object({ { "self", scores } }));
}

int BikeQuest::getTotalGainedSc1() const
{
    return sumOver(enemies, &BikeEnemy::getSc1);
}

int BikeQuest::getTotalGainedUserExperience() const
{
    return sumOver(enemies, &BikeEnemy::getUserExperience);
}

int BikeQuest::getTotalGainedUnitExperience() const
{
    return sumOver(enemies, &BikeEnemy::getUnitExperience);
}

int BikeQuest::getGainedExp() const
{
    // Both moments are turned into experience since level 1 and then subtracted, so level ups in
    // between are covered. If levels 1 and 2 need 100 and 200, going from level 2 with 50 to level
    // 3 with 10 gives 310 - 150 = 160.
    const UserData* player = UserData::getInstance();
    return static_cast<int>(experienceBelow(player->getLevel()) + player->getExperience()
        - experienceBelow(before.level) - before.experience);
}

int64_t BikeQuest::getFirstClearHc() const
{
    // Jansson gives 0 for a null pointer or a value that is not an integer, so nothing announced
    // reads as 0.
    return json_integer_value(announced.clearHc.get());
}

std::shared_ptr<UnitMaster> BikeQuest::getFirstClearUnit() const
{
    return getNamed<UnitMaster>(JsonFields(announced.clearUnit).text("unit_master_id"));
}

std::shared_ptr<ArtifactMaster> BikeQuest::getFirstClearArtifact() const
{
    return getNamed<ArtifactMaster>(JsonFields(announced.clearArtifact).text("artifact_master_id"));
}

std::shared_ptr<GachaTicketMaster> BikeQuest::getFirstClearGachaTicket() const
{
    return getNamed<GachaTicketMaster>(JsonFields(announced.clearGachaTicket).text("gacha_ticket_master_id"));
}

int BikeQuest::getFirstClearGachaTicketCount() const
{
    return JsonFields(announced.clearGachaTicket).integer("count");
}

int64_t BikeQuest::getFirstClearKioku() const
{
    return json_integer_value(announced.clearKioku.get());
}

BikeQuest::List<BikeSkinMaster> BikeQuest::getFirstClearBikeSkinList() const
{
    std::vector<std::string> ids;
    for (json_t* id : json::items(announced.clearBikeSkinList))
        ids.emplace_back(json::text(id));
    return getExisting<BikeSkinMaster>(ids);
}

Units BikeQuest::getDropUnits() const
{
    return findUnits(JsonFields(endResponse), "drop_unit_list", "drop_material_list");
}

Units BikeQuest::getMissionUnits() const
{
    return findUnits(JsonFields(endResponse), "mission_unit_list");
}

Units BikeQuest::getSpecialRewardUnits() const
{
    return findUnits(JsonFields(endResponse), "special_reward", "special_material_reward");
}

bool BikeQuest::isFirstGained(const std::shared_ptr<Unit2>& unit) const
{
    if (!unit || unit->getID().empty())
        return false;

    // Units are compared by their own id and materials by their master id, the same keys that
    // findUnits uses to look them up. The first match decides, and a unit in neither list is not a
    // first gain.
    const JsonFields answer(endResponse);
    for (const JsonFields& drop : answer.objects("drop_unit_list"))
        if (drop.text("id") == unit->getID())
            return drop.flag("first_gained");
    for (const JsonFields& drop : answer.objects("drop_material_list"))
        if (drop.text("unit_master_id") == unit->getUnitMasterId())
            return drop.flag("first_gained");
    return false;
}

JsonPtr BikeQuest::getQuestRewardJson() const
{
    // json_object_get only lends its reference, so the array is shared before it is handed out. A
    // missing key or another type gives null.
    json_t* rewards = json_object_get(endResponse.get(), "quest_reward");
    return json_is_array(rewards) ? json::share(rewards) : nullptr;
}

bool BikeQuest::getRankingResultAvailable() const
{
    // Either score is enough, so a first result without an old score still counts.
    const JsonFields answer(endResponse);
    return json_is_object(answer.value("ranking.self.old_score"))
        || json_is_object(answer.value("ranking.self.new_score"));
}

int64_t BikeQuest::getOldHighscore() const
{
    return readScore(JsonFields(endResponse).value("ranking.self.old_score.data.score"));
}

BikeQuest::List<RankingRewardRow> BikeQuest::getRankingRewards() const
{
    auto rewards = getExisting<RankingRewardRow>(JsonFields(endResponse).texts("get_score_reward_ids"));
    // Lowest border first. The sort is stable, so rewards with the same border keep the order they
    // came in.
    std::ranges::stable_sort(rewards, {}, [](const auto& reward) { return reward->getRow().border(); });
    return rewards;
}

bool BikeQuest::getRankChange(int& oldRank, int& newRank, int& ownRank, int& otherRank, std::string& otherName,
    std::string& otherLeaderUnitMasterId, int64_t& otherScore) const
{
    // Without another player's score the function returns here and leaves the output arguments
    // untouched.
    const JsonFields scores = JsonFields(endResponse).object("ranking.self");
    if (!json_is_object(scores.value("other_score")))
        return false;

    oldRank = scores.integer("old_score.data.rank");
    // The own rank is the new rank, so both outputs get the same number.
    ownRank = newRank = scores.integer("new_score.data.rank");
    otherRank = scores.integer("other_score.data.rank");
    otherName = scores.text("other_score.data.name");
    otherLeaderUnitMasterId = scores.text("other_score.data.leader_unit_master_id");
    otherScore = readScore(scores.value("other_score.data.score"));
    return true;
}

std::shared_ptr<QuestBook> BikeQuest::getNewUnlockedQuestBook() const
{
    // The first book that has not been played yet is returned, so the order of the entries
    // matters. Rows that are not objects are passed over.
    for (const JsonFields& entry : JsonFields(endResponse).objects("quest_book")) {
        json_t* row = entry.value("data");
        if (auto book = QuestBook::create(row);
            json_is_object(row) && book->getStatus() == QuestBook::STATUS_NOT_PLAYED)
            return book;
    }
    return nullptr;
}

bool BikeQuest::isNewChapterUnlocked() const
{
    const auto book = getNewUnlockedQuestBook();
    const auto chapter = ChapterMaster::get(setup.chapterId);
    // The chapter is new if no section of the run's own chapter holds the quest of the new book.
    // Without a new book or a known chapter the answer is false.
    return book && chapter && std::ranges::none_of(chapter->getSections(), [&](const auto& section) {
        return holdsQuest(*section, *book);
    });
}

bool BikeQuest::isNewSectionUnlocked() const
{
    const auto book = getNewUnlockedQuestBook();
    const auto section = SectionMaster::get(setup.sectionId);
    // Only the run's own section is searched. A quest in another section of the same chapter is
    // therefore new here, but not for isNewChapterUnlocked.
    return book && !section->getID().empty() && !holdsQuest(*section, *book);
}

bool BikeQuest::hasFriendBoxSpace() const
{
    return hasSpace(endResponse, true);
}

bool BikeQuest::hasSupportersFriendBoxSpace() const
{
    return hasSpace(endResponse, false);
}

}
