/*
 * Builds an enemy from its master row, answers for its stats and looks, and saves and restores
 * what a battle changes. Stats come from the first source present: the ranking row, then the
 * enhance row, then the enemy's own. The current HP is stored apart from the maximum, which is
 * looked up on each call, so putting in a row has to settle the HP as well.
 */
#include "game/battle/rules/enemy/BikeEnemy.h"

#include "game/assets/BikeAssetFeature.h"
#include "game/base/CubicSprine.h"
#include "game/base/saturatingInt.h"
#include "game/battle/rules/buffs/BikeBuff.h"
#include "game/battle/rules/run/savedFields.h"
#include "game/master/enemies/EnemyMaster.h"
#include "game/master/enemies/EnhanceEnemyMaster.h"
#include "game/master/enemies/OpticalCamouflageMaster.h"
#include "game/master/enemies/flow/EnemySkillFlow.h"
#include "game/master/events/rankings/RankingEnemyMaster.h"
#include "game/userdata/UserData.h"

namespace korvan {

namespace {

// How large an enemy is drawn on its way from the farthest distance, 0, to the nearest, 1.
constexpr float WAY[] = { 0, 0.4f, 0.6f, 0.8f, 0.9f, 1 };
// Read by index along with WAY, so both must stay equally long: at 0.4 of the way the scale is
// 0.3.
constexpr float SCALES[] = { 0.15f, 0.3f, 0.45f, 0.68f, 0.85f, 1 };

std::string idOf(const SharedEnemySkill& skill)
{
    return skill ? skill->getId() : "";
}

}

// The master must not be null, as the initializers already read from it; `create` sees to that.
BikeEnemy::BikeEnemy(std::shared_ptr<EnemyMaster> master, bool isMultiplay)
    : srcEnemy(std::move(master))
    , unitMaster(srcEnemy->getUnitMaster())
    , opticalCamouflageMaster(OpticalCamouflageMaster::get(srcEnemy->getID()))
    , isMultiplay(isMultiplay)
{
    // An empty master stands in, so that the getters for name, element and images can go without a
    // null check.
    if (!unitMaster)
        unitMaster = std::make_shared<UnitMaster>(nullptr);
    raceIds = { unitMaster->getRaceMasterId() };
    // No ranking or enhance row is set yet, so this is the enemy's own maximum for its mode of
    // play.
    hp = getMaxHp();
    initializeDistance();
    initializeEnemySkillFlow();
}

std::shared_ptr<BikeEnemy> BikeEnemy::create(const std::string& id, bool isMultiplay)
{
    auto master = EnemyMaster::get(id);
    return master ? std::make_shared<BikeEnemy>(std::move(master), isMultiplay) : nullptr;
}

std::shared_ptr<BikeEnemy> BikeEnemy::createFromEnemyMasterId(const std::string& id)
{
    return create(id, false);
}

std::shared_ptr<BikeEnemy> BikeEnemy::createFromResponseJson(json_t* listed, bool isMultiplay)
{
    auto enemy = create(JsonFields(listed).text("enemy_master_id"), isMultiplay);
    if (enemy)
        enemy->yield = readYield(listed);
    return enemy;
}

// Only the mode of play and the yield carry over, so the new enemy gives what the replaced one
// would have given. HP, buffs and skill flow start afresh. `replaced` must not be null.
std::shared_ptr<BikeEnemy> BikeEnemy::createModeChangeEnemy(
    const std::string& id, const std::shared_ptr<BikeEnemy>& replaced)
{
    auto enemy = create(id, replaced->isMultiplay);
    if (enemy)
        enemy->yield = replaced->yield;
    return enemy;
}

BikeEnemy::Yield BikeEnemy::readYield(json_t* listed)
{
    const JsonFields fields(listed);
    const JsonFields drop = fields.object("drop_unit");
    const std::string dropId = drop.text(UserData::KEY_UNITBOX_UNIT_MASTER_ID);
    const auto dropMaster = getNamed<UnitMaster>(dropId);
    return {
        .sc1 = fields.integer("sc1"),
        .userExperience = fields.integer("user_experience"),
        .unitExperience = fields.integer("unit_experience"),
        .dropUnitMasterId = dropId,
        .dropUnitRarity = dropMaster ? dropMaster->getRarity() : 0,
        .dropUnitLevel = drop.integer(UserData::KEY_UNITBOX_LEVEL),
        .dropUnitSkillLevel = drop.integer(UserData::KEY_UNITBOX_SKILL_LEVEL),
    };
}

void BikeEnemy::overwriteParamsByRankingEnemyMaster(std::shared_ptr<RankingEnemyMaster> row)
{
    if (!row)
        return;

    // This has to run before the row is stored, because getMaxHp would then answer with the new
    // maximum. With a row of 5000, an enemy at 1000 of 1000 goes to 5000, and one at 800 stays at
    // 800.
    if (hp == getMaxHp())
        hp = row->getMaxHp();
    rankingEnemyMaster = std::move(row);
    // The move has emptied `row`, so the flow is read through the member.
    replaceSkillFlow(rankingEnemyMaster->getEnemySkillFlowMaster());
}

void BikeEnemy::overwriteParamsByEnhanceEnemyMaster(std::shared_ptr<EnhanceEnemyMaster> row, bool forMultiplay)
{
    if (!row)
        return;

    // The argument picks the HP here, while getMaxHp goes by the enemy's own isMultiplay; the
    // caller has to pass the same value if the two are to match.
    if (hp == getMaxHp())
        hp = forMultiplay ? row->getMultiMaxHp() : row->getMaxHp();
    enhanceEnemyMaster = std::move(row);
    replaceSkillFlow(enhanceEnemyMaster->getEnemySkillFlowMaster());
}

void BikeEnemy::overwriteParamsByMultiplay()
{
    // Unlike the two methods above, this sets the HP whether or not the enemy is hurt, and leaves
    // the skill flow alone.
    hp = srcEnemy->getMultiMaxHp();
}

// The reference points into a row the enemy holds, so it shouldn't be kept beyond a change of
// rows.
const EnemyStats& BikeEnemy::getUnrankedStats() const
{
    if (enhanceEnemyMaster)
        return *enhanceEnemyMaster;
    return *srcEnemy;
}

int BikeEnemy::getMaxHp() const
{
    // The ranking row is asked before the mode of play, as its stats serve solo and multiplay
    // alike. Attack and defense follow the same order.
    if (rankingEnemyMaster)
        return rankingEnemyMaster->getMaxHp();
    return isMultiplay ? getUnrankedStats().getMultiMaxHp() : getUnrankedStats().getMaxHp();
}

int BikeEnemy::getAttack() const
{
    if (rankingEnemyMaster)
        return rankingEnemyMaster->getAttack();
    return isMultiplay ? getUnrankedStats().getMultiAttack() : getUnrankedStats().getAttack();
}

int BikeEnemy::getDefense() const
{
    if (rankingEnemyMaster)
        return rankingEnemyMaster->getDefense();
    return isMultiplay ? getUnrankedStats().getMultiDefense() : getUnrankedStats().getDefense();
}

void BikeEnemy::setHp(int value)
{
    // The value is stored as given, without limits at 0 or the maximum. It must be stored before
    // the check, which is handed no HP of its own.
    hp = value;
    checkAndUpdateHpThresholdForInterrupt();
}

std::string BikeEnemy::getEnemyMasterId() const
{
    return srcEnemy->getID();
}

std::string BikeEnemy::getName() const
{
    return unitMaster->getName();
}

Element BikeEnemy::getElement() const
{
    return unitMaster->getElement();
}

std::string BikeEnemy::getImagePath() const
{
    return unitMaster->getImagePath();
}

std::string BikeEnemy::getFrameImagePath() const
{
    return unitMaster->getFrameImagePath();
}

std::string BikeEnemy::getFlyingImagePath() const
{
    return unitMaster->getFlyingImagePath();
}

bool BikeEnemy::isInvisibleByOpticalCamouflage() const
{
    return opticalCamouflageMaster && opticalCamouflageMaster->isInvisible();
}

int BikeEnemy::getAvoidanceRateByOpticalCamouflage() const
{
    return opticalCamouflageMaster ? opticalCamouflageMaster->getAvoidanceRate() : 0;
}

void BikeEnemy::getRequiredAssets(std::set<std::string>& assets) const
{
    srcEnemy->getRequiredAssets(assets);
}

void BikeEnemy::updateAssetFeature(const std::shared_ptr<BikeAssetFeature>& features) const
{
    srcEnemy->updateAssetFeature(features);
    if (getAvoidanceRateByOpticalCamouflage() > 0)
        features->enableFeature(BikeAssetFeature::DODGE);
    // Any camouflage row needs this, even one whose avoidance rate is 0 and which therefore asks
    // for no dodge.
    if (opticalCamouflageMaster)
        features->enableFeature(BikeAssetFeature::OPTICAL_CAMOUFLAGE);
}

void BikeEnemy::initializeDistance()
{
    distance = srcEnemy->getIsLongDistance() ? srcEnemy->getFbsEnemyMaster().initial_distance() : 0;
}

float BikeEnemy::getScaleFromDistance(float at) const
{
    static const CubicSprine<float, std::size(WAY)> CURVE(WAY, SCALES);

    const float nearest = srcEnemy->getFbsEnemyMaster().min_distance();
    const float farthest = srcEnemy->getFbsEnemyMaster().max_distance();
    // Equal distances would make the division below one by zero.
    if (!srcEnemy->getIsLongDistance() || at <= 0 || nearest == farthest)
        return 1;
    // With 10 as nearest and 60 as farthest, a distance of 40 gives 20 / 50 = 0.4 of the way.
    // Distances outside the range are drawn like its ends.
    return CURVE.calculate(std::clamp((farthest - at) / (farthest - nearest), 0.f, 1.f));
}

int BikeEnemy::getDebuffHitCount(SkillComponentType type) const
{
    // A lookup with [] would add an entry, which a const method can't do.
    const auto found = debuffHitCountMap.find(type);
    return found == debuffHitCountMap.end() ? 0 : found->second;
}

// Saving and restoring share this one list, so the keys can't drift apart. `enemy` is const when
// saving and mutable when restoring.
void BikeEnemy::visitSavedFields(auto& enemy, auto visit)
{
    visit("hp", enemy.hp);
    visit("distance", enemy.distance);
    visit("isExecutingSkill", enemy.isExecutingSkill);
    visit("isCurrentSkillImmediate", enemy.isCurrentSkillImmediate);
    visit("isCurrentSkillInterrupt", enemy.isCurrentSkillInterrupt);
}

JsonPtr BikeEnemy::saveStateToJson() const
{
    const JsonPtr savedBuffs = json::array();
    for (const auto& buff : buffs)
        json::append(savedBuffs, buff->toJson());

    JsonPtr saved = json::object({
        { "wait", saturatingInt(wait) },
        { "changedWait", saturatingInt(changedWait) },
        { "skillFlow", enemySkillFlow->toJson() },
        { "buffs", savedBuffs },
        { "actedAtLeastOnce", actedAtLeastOnce },
        { "currentSkillMasterId", idOf(currentSkill) },
        { "interrupttedSkillMasterId", idOf(interrupttedSkill) },
    });
    visitSavedFields(*this, FieldWriter{ saved });
    // The close mode flow is optional, and its key is left out when there is none.
    if (enemySkillFlowCloseMode)
        json::set(saved, "skillFlowClose", enemySkillFlowCloseMode->toJson());
    return saved;
}

void BikeEnemy::restoreSavedState(json_t* saved)
{
    const JsonFields fields(saved);
    // This writes the HP directly instead of through setHp, so restoring doesn't set off an
    // interrupt.
    visitSavedFields(*this, FieldReader{ fields });
    wait = static_cast<float>(fields.integer("wait"));
    changedWait = static_cast<float>(fields.integer("changedWait"));
    // A save without this key counts as true, the value the member starts with.
    actedAtLeastOnce = !fields.has("actedAtLeastOnce") || fields.flag("actedAtLeastOnce");

    // Clearing first keeps a second restore from doubling the buffs. They go in directly, past the
    // dropping and replacing that addBuff does.
    buffs.clear();
    for (json_t* buff : json::items(fields.value("buffs")))
        buffs.push_back(BikeBuff::createFromJson(buff));
    // The flows and the skill ids haven't been read so far, so the whole save is passed on.
    restoreSkills(saved);
}

}
