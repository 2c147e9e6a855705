/*
 * Turns a chosen quest into a request to the server, and the server's answer into the record of a
 * run. `of` and `ofHidden` look the quest up; `buildRequest` notes the player's state, makes the
 * session id and packs the parameters; `accept`, `acceptShared` and `train` end in `record`, which
 * joins the answer to what was noted. So the note has to be taken before the answer changes the
 * player's data, and the same object has to live from the request to the answer. The raid readers
 * are static and touch none of this state.
 */
#include "game/battle/rules/QuestStart.h"

#include "game/battle/room/raid/RaidDebuff.h"
#include "game/battle/rules/decks/DeckInfoUtil.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/master/campaigns/QuestCampaign.h"
#include "game/master/enemies/EnemyGroupMaster.h"
#include "game/master/owned/Unit2.h"
#include "game/master/raids/RaidCampaignMaster.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/net/GameServerRequest.h"
#include "game/net/telemetry/battle/BikeLoggerManager.h"
#include "game/platform/notifications/LocalNotificationUtil.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/decks/DeckBox.h"
#include "game/userdata/friends/rentalSlots.h"
#include "game/userdata/quests/QuestSupporter.h"
#include "game/userdata/settings/UserSettings.h"

#include <algorithm>

namespace korvan {

namespace {

// Takes a pointer to anything with `getID`. Null gives an empty id, so an absent place, supporter
// or enemy needs no check by the caller.
std::string idOf(const auto& master)
{
    return master ? master->getID() : "";
}

// The prefix must bring its own underscore: "supporter_leader_unit_" gives
// "supporter_leader_unit_id", "supporter_leader_unit_master_id" and "supporter_leader_unit_level".
// A null unit still sends all three, as "", "" and 0.
void addUnit(GameServerRequest& request, const std::string& prefix, const std::shared_ptr<Unit2>& unit)
{
    request.addParam(prefix + "id", idOf(unit));
    request.addParam(prefix + "master_id", unit ? unit->getUnitMasterId() : "");
    request.addParam(prefix + "level", unit ? unit->getLevel() : 0);
}

void addSupporter(GameServerRequest& request, const QuestSupporter& supporter)
{
    request.addParam("supporter_is_friend", supporter.isFriend());
    request.addParam("supporter_is_favorite", supporter.isFavorite());
    request.addParam("supporter_is_strong", supporter.isStrongSupporter());
    request.addParam("supporter_level", supporter.getLevel());
    request.addParam("supporter_rental_unit_target", rentalWordOf(supporter.getCurrentRentalUnitType()));
    addUnit(request, "supporter_leader_unit_", supporter.getLeaderUnit());
    addUnit(request, "supporter_rental_unit_", supporter.getCurrentRentalUnit());
}

void addRaid(GameServerRequest& request, const RaidChoice& raid)
{
    request.addParam("raid_id", raid.id);
    request.addParam("rescue_target", raid.rescueTarget);
    if (raid.isRetry)
        request.addParam("is_raid_retry", true);
    if (!raid.campaignId.empty())
        request.addParam("raid_campaign_master_id", raid.campaignId);
}

std::vector<std::string> findCampaignIds(const std::string& sectionId)
{
    std::vector<std::string> ids;
    std::ranges::transform(QuestCampaign::getValidCampaigns(sectionId), std::back_inserter(ids), &QuestCampaign::getID);
    return ids;
}

// Needs a finished record to write into, so `accept` calls it after `record`. The boost is looked
// up now, not when the quest was chosen.
void enterRaid(BikeQuest& record, const RaidChoice& raid)
{
    record.setRaidAttributeList(raid.attributes);
    if (const auto boost = RaidCampaignMaster::getValidBoostTimeCampaign()) {
        record.setIsRaidBoostTime(true);
        record.setRaidBoostStageFeverMasterId(boost->getBoostStageFeverMasterId());
    }
    // The ride is paid for; the mark goes when the battle really begins.
    UserSettings::setIsFailedRaidQuestStart(record.getRaidId());
}

}

std::shared_ptr<QuestStart> QuestStart::of(const std::string& questId)
{
    auto start = std::make_shared<QuestStart>();
    start->quest = QuestMaster::get(questId);
    if (!start->quest)
        return nullptr;

    // Must come before the cost, because campaigns are looked up by the section found here. A
    // quest without a place asks with an empty section id.
    start->findPlace();
    start->deckId = UserData::getInstance()->getCurrentDeckId();
    start->stamina = QuestCampaign::calcStamina(idOf(start->section), start->quest->getFbsQuest().stamina());
    return start;
}

// Leaves scenario, chapter and section null and the stamina at 0; `hiddenPlace` alone tells the
// later steps that this is such a quest.
std::shared_ptr<QuestStart> QuestStart::ofHidden(const std::string& questId, HiddenPlace place)
{
    auto start = std::make_shared<QuestStart>();
    start->quest = QuestMaster::get(questId);
    start->hiddenPlace = std::move(place);
    return start->quest ? start : nullptr;
}

void QuestStart::findPlace()
{
    for (const auto& eachScenario : ScenarioMaster::getAll()) {
        if (eachScenario->isQuestMemory())
            continue;
        for (const auto& eachChapter : eachScenario->getChapters()) {
            for (const auto& eachSection : eachChapter->getSections()) {
                if (std::ranges::count(eachSection->getQuests(), quest->getID(), &QuestMaster::getID) == 0)
                    continue;
                // The three are set together from one match, so they belong to each other; the
                // return leaves all three loops at the first match.
                std::tie(scenario, chapter, section) = std::tie(eachScenario, eachChapter, eachSection);
                return;
            }
        }
    }
}

// A quest without a book entry counts as not played. Calling this again after the answer would
// overwrite both values with the changed ones, and `record` would pass those on.
void QuestStart::notePlayer()
{
    const auto book = QuestBook::get(quest->getID());
    beforeSc2 = static_cast<int>(UserData::getInstance()->getSC2());
    beforeStatus = book ? book->getStatus() : QuestBook::STATUS_NOT_PLAYED;
}

// The session id isn't sent: it comes with the end.
std::shared_ptr<GameServerRequest> QuestStart::buildHiddenRequest() const
{
    auto request = std::make_shared<GameServerRequest>("quest/start");
    request->addParam("scenario_id", hiddenPlace->scenarioId);
    request->addParam("chapter_id", hiddenPlace->chapterId);
    request->addParam("section_id", hiddenPlace->sectionId);
    request->addParam("quest_id", quest->getID());
    request->addParam("supporter_id", "");
    request->addParam("deck_id", "deck1");
    request->addParam("stamina", 0);
    request->addParam("campaign_ids", std::vector<std::string>());
    return request;
}

std::shared_ptr<GameServerRequest> QuestStart::buildRequest()
{
    notePlayer();
    // Joined without separators: player "u7", time 500 and quest "10101" give "u750010101". It is
    // kept in the object because `record` puts the same id into the run.
    qsid = UserData::getInstance()->getID() + std::to_string(Time::now()) + quest->getID();
    if (hiddenPlace)
        return buildHiddenRequest();

    auto request = std::make_shared<GameServerRequest>("quest/start");
    request->addParam("scenario_id", idOf(scenario));
    request->addParam("chapter_id", idOf(chapter));
    request->addParam("section_id", idOf(section));
    request->addParam("quest_id", quest->getID());
    request->addParam("supporter_id", idOf(supporter));
    // With a fixed party the player's deck doesn't count: its id goes out empty, and
    // `is_fixed_party` is added below.
    request->addParam("deck_id", quest->hasFixedParty() ? "" : deckId);
    request->addParam("stamina", stamina);
    request->addParam("qsid", qsid);
    request->addParam("campaign_ids", findCampaignIds(idOf(section)));
    request->addParam("deck_status_info", describeDeck());
    if (supporter)
        addSupporter(*request, *supporter);
    if (duelOpponentId) {
        request->addParam("is_death_party", true);
        request->addParam("matching_user_id", *duelOpponentId);
    }
    if (difficulty >= 1)
        request->addParam("difficulty", difficulty);
    if (quest->hasFixedParty())
        request->addParam("is_fixed_party", true);
    if (raid)
        addRaid(*request, *raid);

    // Logged last, when the parameters are complete. A hidden quest has returned above and isn't
    // logged here.
    BikeLoggerManager::getInstance()->pushBikeLogData(
        BikeLogTag::REQUEST_QUEST_START, json::dump(request->getParams()));
    return request;
}

JsonPtr QuestStart::describeDeck() const
{
    const auto box = DeckBox::get();
    const Deck deck = DeckInfoUtil::getDeckForQuest(*quest, box ? box->getDeckById(deckId) : Deck());
    const JsonPtr units = json::array();
    for (const auto& member : DeckInfoUtil::getBikeUnits(&deck, quest, supporter)) {
        const Unit2& unit = *member->getUnit();
        json::append(units,
            json::object({ { "hp", unit.getMaxHp() }, { "attack", unit.getAttack() }, { "heal", unit.getHeal() } }));
    }
    return json::object({
        { "total_hp_by_leader_skill", DeckInfoUtil::getTotalMaxHpByLeaderSkill(deck, scenario, quest, supporter) },
        { "total_heal_by_leader_skill", DeckInfoUtil::getTotalHealByLeaderSkill(deck, scenario, quest, supporter) },
        { "units", units },
    });
}

// True only for the last quest of the chapter's last section: with sections A and B, and quests 1
// and 2 in B, just for quest 2. The empty checks must stay before `back()`, which is undefined on
// an empty list. A hidden quest has no chapter, so it is never the last.
bool QuestStart::isLastOfChapter() const
{
    const bool isDuel = scenario && scenario->getID() == ScenarioMaster::DEATH_PARTY_SCENARIO_ID; // practice, too
    return !isDuel && chapter && section && !chapter->getSections().empty() && !section->getQuests().empty()
        && chapter->getSections().back()->getID() == section->getID()
        && section->getQuests().back()->getID() == quest->getID();
}

std::shared_ptr<BikeQuest> QuestStart::accept(const JsonPtr& answer) const
{
    // The supporter is used up because the server has agreed, even if the record below turns out
    // null.
    if (supporter)
        supporter->setUsed();
    LocalNotificationUtil::getInstance()->updateStaminaNotification();

    auto accepted = record(answer);
    if (accepted && raid)
        enterRaid(*accepted, *raid);
    return accepted;
}

std::shared_ptr<BikeQuest> QuestStart::acceptShared(const JsonPtr& answer, std::string sessionId)
{
    // Both have to be set before `record`, which copies them into the run. The room's session id
    // replaces any that `buildRequest` has made.
    isShared = true;
    qsid = std::move(sessionId);
    return record(answer);
}

// Makes up an answer in the server's form, so that practice goes through the same `record` as a
// real run. Each battle gets one entry, in order; one whose group isn't found gets an empty enemy
// id.
std::shared_ptr<BikeQuest> QuestStart::train()
{
    notePlayer();
    const JsonPtr enemies = json::array();
    for (const auto& battle : quest->getFbsQuest().quest_battles()) {
        const auto group = getNamed<EnemyGroupMaster>(battle.enemy_group_master_id());
        json::append(enemies, json::object({ { "enemy_master_id", idOf(group ? group->getRandomEnemy() : nullptr) } }));
    }
    return record(json::object({ { "enemy_list", enemies }, { "clear_hc", 0 }, { "clear_kioku", 0 } }));
}

std::shared_ptr<BikeQuest> QuestStart::record(const JsonPtr& answer) const
{
    // A hidden quest has no `scenario`, so its master is fetched by the id in `hiddenPlace`.
    // Designated initializers must follow the order in which `Setup` declares its members, so a
    // new one has to go in at its place.
    BikeQuest::Setup setup = {
        .questMaster = QuestMaster::get(quest->getID()),
        .rankingMaster = section ? section->getRanking() : nullptr,
        .scenarioMaster = hiddenPlace ? ScenarioMaster::get(hiddenPlace->scenarioId) : scenario,
        .difficulty = difficulty,
        .isMultiplay = isShared,
        .supporter = supporter,
        .isLastOfChapter = isLastOfChapter(),
        .scenarioId = idOf(scenario),
        .chapterId = idOf(chapter),
        .sectionId = idOf(section),
        .beforeSc2 = beforeSc2,
        .qsid = qsid,
        .raidEnemyMaster = raid ? raid->enemy : nullptr,
        .beforeQuestBookStatus = beforeStatus,
        .token = token,
    };
    return BikeQuest::create(std::move(setup), answer.get());
}

RoomPropertyEnemyData QuestStart::readRaidEnemy(const JsonPtr& answer)
{
    const JsonFields raid = JsonFields(answer).object("raid");
    RoomPropertyEnemyData boss{ .hp = raid.integer("enemy_hp") };
    for (const JsonFields& listed : raid.objects("enemy_debuff_list")) {
        const RaidDebuff debuff{ listed.text("skill_component_id"), listed.integer("skill_level"),
            listed.integer("start_time") };
        // A debuff that yields no buff is dropped, and the rest keep their order.
        if (auto buff = debuff.createBuff())
            boss.debuffs.push_back(std::move(buff));
    }
    // The type inside the entry is the key, not the JSON member's name; a type that comes twice
    // keeps the later count.
    for (const auto& [key, hits] : raid.members("enemy_debuff_hit_count_list")) {
        const auto type = static_cast<SkillComponentType>(hits.integer("debuff_skill_component_type"));
        boss.debuffHitCounts[type] = { type, hits.integer("debuff_hit_count") };
    }
    return boss;
}

RoomPropertyPlayerData QuestStart::readRaidScores(const JsonPtr& answer)
{
    RoomPropertyPlayerData scores;
    // Keyed by the user id, so a second entry for the same user replaces the first.
    for (const JsonFields& entry : JsonFields(answer).objects("raid.raid_score_list"))
        scores[entry.text("user_id")] = { entry.text("user_id"), entry.text("user_name"), entry.integer("score") };
    return scores;
}

}
