/*
 * Fills one row of the battle list. What stays the same for a battle is written once by show, and
 * what depends on the clock is refreshed by updateTickTack, which show calls and init schedules.
 * Two times are at work: the state is judged by the moment the list was made, the countdown by the
 * present. A battle that runs out while the row is visible therefore keeps its state, but is no
 * longer treated as running.
 */
#include "game/screens/raid/battles/RaidBattleListContentNode.h"

#include "engine/text/Label.h"
#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/base/leadingNumber.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/master/enemies/EnemyGroupMaster.h"
#include "game/master/enemies/EnemyHpPhaseMaster.h"
#include "game/master/enemies/EnemyMaster.h"
#include "game/master/quests/QuestMaster.h"
#include "game/master/raids/RaidCampaignMaster.h"
#include "game/master/raids/bosses/RaidEnemyMaster.h"
#include "game/master/units/UnitMaster.h"
#include "game/screens/raid/shared/secondsUntil.h"
#include "game/ui/framedPictures.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/widgets/ProgressBarNode.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/raids/RaidRescue.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;

namespace {

enum Tag {
    FACE = 7,
    NAME = 8,
    DIFFICULTY = 10,
    BATTLE_TIME = 14,
    PRICE = 18,
    HP = 23,
    MEMBERS = 27,
    HOST = 30,
    OWN_MARK,
    FRIEND_MARK,
    RIDES = 36,
    REWARD_TIME = 39,
};
// Indexed by State, so the order must follow RUNNING, TIME_OVER, DEFEATED. NOTHING is -1 and must
// never be used as an index here.
constexpr int STATE_PLATES[] = { 4, 5, 6 };
constexpr std::initializer_list<int> CAMPAIGN_MARKS = { 1, 3 };
constexpr std::initializer_list<int> TIMER_GROUP = { 13, BATTLE_TIME, 16, PRICE };
constexpr std::initializer_list<int> REWARD_GROUP = { 12, REWARD_TIME };
constexpr float HINT_SCALE = 11.f / 19;

}

void RaidBattleListContentNode::getRequiredAssets(AssetNames& files)
{
    addAssets(files, Resources::Layout::RaidBattleListInfo, Resources::Font::UIStroke);
}

void RaidBattleListContentNode::getRequiredContentAssets(AssetNames& files, const RaidDataObject& shown)
{
    // A battle whose boss isn't in the tables simply adds no picture.
    if (const auto boss = shown.getRaidEnemyMaster())
        files.insert(boss->getFaceImagePath());
}

bool RaidBattleListContentNode::init(const AssetToken& granted, long time)
{
    token = granted;
    listTime = time;
    layout = addLayout(*this, token, Resources::Layout::RaidBattleListInfo);

    hint = add(Label::createWithBitmapFont(
        tableText("raid_battle_list_long_tap"), assetPath(token, Resources::Font::UIStroke)));
    hint->setScale(HINT_SCALE);
    hint->setAnchorPoint({ 0.5f, 0.5f });
    hint->setPosition(getContentSize().center());
    scheduleEveryFrame("time", [this](float) {
        if (std::exchange(shownAt, Time::now()) != shownAt)
            updateTickTack();
    });
    return true;
}

void RaidBattleListContentNode::show(const std::shared_ptr<RaidDataObject>& shown)
{
    battle = shown;
    // Whether it is a rescue is told by the record's type alone. This is set before the early
    // return, so a hint row doesn't keep the answer of an earlier battle.
    isRescue = std::dynamic_pointer_cast<RaidRescue::Rescue>(battle) != nullptr;
    layout->setVisible(!battle->getIsDescription());
    hint->setVisible(battle->getIsDescription());
    if (battle->getIsDescription())
        return;
    showHost();
    const auto boss = battle->getRaidEnemyMaster();
    // Without a boss these parts are hidden, since nothing below would overwrite what an earlier
    // battle has left in them.
    layout->setChildrenVisible({ FACE, NAME, DIFFICULTY, HP, MEMBERS, RIDES }, boss != nullptr);
    if (boss)
        showBoss(*boss);
    updateTickTack();
}

RaidBattleListContentNode::State RaidBattleListContentNode::getBattleState() const
{
    if (!battle)
        return NOTHING;
    // Hit points come first: a boss that fell counts as defeated even when the time has also run
    // out. The limit itself still belongs to the battle: for a list made at 1000, an end at 1000
    // is RUNNING and one at 999 is TIME_OVER.
    if (battle->getHp() < 1)
        return DEFEATED;
    return leadingNumber<long>(battle->getBattleExpiredAt()) < listTime ? TIME_OVER : RUNNING;
}

void RaidBattleListContentNode::showHost()
{
    layout->write(HOST, battle->getHostUserName());
    layout->child(OWN_MARK)->setVisible(battle->getHostUserId() == UserData::getInstance()->getID());
    layout->child(FRIEND_MARK)->setVisible(battle->getIsFriend());
}

void RaidBattleListContentNode::showBoss(const RaidEnemyMaster& boss)
{
    const auto unit = UnitMaster::get(boss.getUnitMasterId());
    const int limit = boss.getBattleCountLimit();
    centerPictureIn(layout->child(FACE), token, boss.getFaceImagePath());
    showHp(boss);

    const std::pair<int, std::string> TEXTS[] = {
        { NAME, unit ? unit->getName() : boss.getEnemyName() },
        { DIFFICULTY, tableText("raid_event_modal_difficulty", boss.getDifficulty()) },
        { MEMBERS, tableText("common_number4", battle->getJoinedMembersCount(), boss.getBattleMemberLimit()) },
        { RIDES,
            limit < 1 ? tableText("common_number3", battle->getResumeCount())
                      : tableText("common_number4", battle->getResumeCount(), limit) },
    };
    for (const auto& [tag, text] : TEXTS)
        layout->write(tag, text);
}

// A boss that lives has at least a sliver left.
void RaidBattleListContentNode::showHp(const RaidEnemyMaster& boss)
{
    const float full = getRaidEnemyMaxHp(boss);
    const auto hp = static_cast<float>(std::max(battle->getHp(), 0));
    layout->child(HP)->setVisible(full > 0);
    // The bar runs from 0 to 100. With 50 of 100000 points left the share would be 0.05, which is
    // raised to 1; with 0 left it stays 0. A total of 0 or -1 hides the bar above and never gets
    // to this division.
    if (full > 0)
        layout->child<ProgressBarNode>(HP)->setValue(hp < 1 ? 0 : std::max(100 * hp / full, 1.f));
}

float RaidBattleListContentNode::getRaidEnemyMaxHp(const RaidEnemyMaster& boss)
{
    const auto quest = QuestMaster::get(boss.getQuestId());
    if (!quest)
        return -1;
    const auto rounds = quest->getFbsQuest().quest_battles();
    // With phases, the total is the sum over the phases of all rounds, each of which has an enemy
    // of its own. An unknown phase or enemy adds nothing: 3000, 5000 and an unknown one make 8000.
    if (quest->haveEnemyHpPhase(0)) {
        float ofPhases = 0;
        for (const auto round : rounds) {
            for (const std::string& id : std::vector<std::string>(round.enemy_hp_phase_ids())) {
                const auto phase = EnemyHpPhaseMaster::get(id);
                const auto enemy = phase ? BikeEnemy::createFromEnemyMasterId(phase->getEnemyId()) : nullptr;
                ofPhases += enemy ? static_cast<float>(enemy->getMaxHp()) : 0;
            }
        }
        return ofPhases;
    }
    // Without phases, only the first enemy of the first round that has any is counted; rounds with
    // an unknown or empty group are passed over.
    for (const auto round : rounds) {
        const auto group = getNamed<EnemyGroupMaster>(round.enemy_group_master_id());
        const auto enemies = group ? group->getEnemies() : std::vector<std::shared_ptr<EnemyMaster>>();
        if (!enemies.empty())
            return static_cast<float>(enemies.front()->getMaxHp());
    }
    return -1;
}

void RaidBattleListContentNode::updateTickTack()
{
    if (!battle || battle->getIsDescription())
        return;
    const State state = getBattleState();
    const long left = secondsUntil(battle->getBattleExpiredAt());
    const std::string timeToCollect = Time::getLimitTime(leadingNumber<long>(battle->getRewardExpiredAt()));
    // Collecting needs a battle that is over and a time limit that still yields a text; an empty
    // text means that there is nothing left to show.
    const bool canCollect = state != RUNNING && !timeToCollect.empty();
    // The state alone could be out of date, so the present time must agree as well.
    const bool isRunning = state == RUNNING && left >= 0;

    layout->setChildrenVisible(TIMER_GROUP, state == RUNNING);
    layout->setChildrenVisible(REWARD_GROUP, canCollect);
    // At most one plate is visible. A rescue has none, and neither has a battle that can be
    // neither fought nor collected from.
    for (int plate = RUNNING; plate <= DEFEATED; ++plate)
        layout->child(STATE_PLATES[plate])->setVisible(!isRescue && plate == state && (isRunning || canCollect));
    // Once the time is up, the countdown stands at zero and doesn't turn negative.
    layout->write(BATTLE_TIME, Time::getLimitTimeAt(std::max(left, 0L)));
    layout->write(REWARD_TIME, timeToCollect);

    const std::string raid = battle->getRaidEventMasterId();
    layout->setChildrenVisible(
        CAMPAIGN_MARKS, isRunning && RaidCampaignMaster::getEnableCampaign(raid, RaidCampaignMaster::COST));
    const auto boss = battle->getRaidEnemyMaster();
    // A missing boss counts as free, which also keeps the price below from reading its cost
    // through a null pointer. The price is worked out anew at each refresh, so it follows a
    // campaign that starts or ends meanwhile.
    const bool isFree = !boss || UserSettings::getIsFailedRaidQuestStart(battle->getRaidId());
    layout->write(PRICE, std::to_string(isFree ? 0 : RaidCampaignMaster::getPrice(raid, boss->getRaidRescueCost())));
}

}
