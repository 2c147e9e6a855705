/*
 * Reads the sample master data for the home screen, the player, bonuses, campaigns, gacha and
 * shops through the getters of its row classes, and states what those getters have to return. Most
 * tests hand each<> one lambda per table, and the lambda sorts its results by macro: ALWAYS for
 * what a row must have, SOMETIMES for what a row may lack, FILES for paths. Pointers, strings,
 * numbers, containers and booleans go through the same macros. The tests share the Walk fixture
 * but pass no results to one another. The sign-in calendar differs in shape: it reads raw JSON and
 * builds its reward objects itself.
 */
#include "game/master/bonuses/DailySignBonusMaster.h"
#include "game/master/bonuses/LoginBonusCampaign2Master.h"
#include "game/master/bonuses/LoginBonusCycle2Master.h"
#include "game/master/bonuses/LoginBonusReward2Master.h"
#include "game/master/campaigns/CollaborationMaster.h"
#include "game/master/campaigns/CollaborationTargetSchemeMaster.h"
#include "game/master/campaigns/InviteCampaignMaster.h"
#include "game/master/campaigns/QuestCampaign.h"
#include "game/master/campaigns/ScenarioCampaignMaster.h"
#include "game/master/campaigns/SerialCampaignConditionMaster.h"
#include "game/master/campaigns/SerialCampaignMaster.h"
#include "game/master/campaigns/SideQuestBannerMaster.h"
#include "game/master/campaigns/SideQuestBannerMessageMaster.h"
#include "game/master/campaigns/SpecialRewardUnitMaster.h"
#include "game/master/campaigns/WalkthroughInformationMaster.h"
#include "game/master/gacha/Gacha2.h"
#include "game/master/gacha/GachaRateTableRow.h"
#include "game/master/gacha/GachaTicketMaster.h"
#include "game/master/gacha/ScratchInformationMaster.h"
#include "game/master/gacha/ScratchItemMaster.h"
#include "game/master/gacha/ScratchMaster.h"
#include "game/master/home/HomeBannerMaster.h"
#include "game/master/home/HomeCampaignMessageMaster.h"
#include "game/master/home/HomeCampaignNovelMaster.h"
#include "game/master/home/MailSenderMaster.h"
#include "game/master/home/OtherMenuMaster.h"
#include "game/master/home/XPromoMaster.h"
#include "game/master/orders/CommonRewardMaster.h"
#include "game/master/orders/HomeOrderGroupMaster.h"
#include "game/master/orders/HomeOrderMaster.h"
#include "game/master/player/StaminaRecoveryMaster.h"
#include "game/master/player/UserInfoMaster.h"
#include "game/master/shops/HomeSaleIconMaster.h"
#include "game/master/shops/MonthlyTicketMaster.h"
#include "game/master/shops/ProductMaster.h"
#include "game/master/shops/PurchaseConfirmDetailMaster.h"
#include "game/master/shops/PurchaseConfirmMaster.h"
#include "game/master/shops/SaleIconMaster.h"
#include "game/master/shops/rings/RingShopItemMaster.h"
#include "game/master/shops/rings/RingShopMaster.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/master/tutorial/TutorialContentMaster.h"
#include "game/master/tutorial/TutorialEventMaster.h"
#include "game/master/tutorial/TutorialSequenceMaster.h"
#include "game/userdata/clock/Schedule.h"
#include "tests/master/sample/Walk.h"

namespace {

using namespace korvan;

TEST_F(Walk, TheHome)
{
    each<HomeBannerMaster>([&](auto& row) {
        SOMETIMES(row.getLink());
        FILES(row.getImagePath());
    });
    // Comparing with UNKNOWN hands ALWAYS a plain boolean, so the check doesn't depend on which
    // number the enum gives to UNKNOWN.
    each<HomeCampaignMessageMaster>([&](auto& row) {
        ALWAYS(row.getType() != HomeCampaignMessageMaster::Type::UNKNOWN);
        SOMETIMES(row.getMessage(), row.shouldShowByGacha());
    });
    each<HomeCampaignNovelMaster>([&](auto& row) { ALWAYS(row.getNovelId()); });
    each<MailSenderMaster>([&](auto& row) { ALWAYS(row.getName()); });
    each<XPromoMaster>([&](auto& row) { ALWAYS(row.getTitle(), row.getUrl()); });
    // The walk goes one level down. Children of a child are counted but not visited themselves.
    each<OtherMenuMaster>([&](auto& row) {
        ALWAYS(row.getChildren(), row.isVisible());
        // An entry needs something to lead to: children of its own, or else a scheme or a web URL.
        // Adding the two lengths makes either one enough: an empty scheme and a URL of 20
        // characters give 20, while two empty strings give 0.
        for (const auto& entry : row.getChildren())
            ALWAYS(entry->getName(),
                entry->hasChildren() ? entry->getChildren().size()
                                     : entry->getScheme().size() + entry->getWebUrl().size());
    });
    each<HomeOrderGroupMaster>([&](auto& row) {
        ALWAYS(row.getTitle(), row.getHomeOrderMasterIds(), row.getCategory() != HomeOrderGroupCategory::UNKNOWN);
    });
    each<HomeOrderMaster>(
        [&](auto& row) { ALWAYS(row.getTitle(), row.getCommonRewardMasterId(), row.getClearCount()); });
    each<CommonRewardMaster>(
        [&](auto& row) { SOMETIMES(row.getHc(), row.getCommonRewardUnits(), row.getCommonRewardGachaTickets()); });
}

TEST_F(Walk, ThePlayerAndTheTutorial)
{
    // Looks at both ends of the level range. The second lookup is dereferenced, so a row has to
    // exist for the very level that getMaxLevel reports.
    each<UserInfoMaster>(
        [&](auto& row) { ALWAYS(row.getByLevel(1), row.getByLevel(row.getMaxLevel())->getMaxStamina()); });
    each<StaminaRecoveryMaster>([&](auto& row) { ALWAYS(row.getRecoveryTime()); });
    // The first entry has to exist before its content ID can be read, so a sequence without
    // contents never reaches getContentID.
    each<TutorialSequenceMaster>([&](auto& row) { ALWAYS(row.getContents().at(0)->getContentID()); });
    each<TutorialContentMaster>([&](auto& row) {
        ALWAYS(row.getType() != TutorialType::NONE);
        SOMETIMES(row.isBikeType(), row.getStagePartsIds());
    });
    each<TutorialEventMaster>(
        [&](auto& row) { ALWAYS(row.getTrigger() != TutorialEventMaster::UNKNOWN, row.getMessage()); });
}

TEST_F(Walk, Bonuses)
{
    each<LoginBonusCampaign2Master>([&](auto& row) { ALWAYS(row.getText(), row.getRewardList(1, 3)); });
    // Day counts are asked for from 1, not from 0, so a cycle has to have a reward on its first
    // day.
    each<LoginBonusCycle2Master>([&](auto& row) { ALWAYS(row.getRewardByDayCount(1)); });
    each<LoginBonusReward2Master>([&](auto& row) {
        ALWAYS(row.getText(), row.getLabel());
        FILES(row.getImagePath());
    });
}

TEST_F(Walk, TheSignInCalendar)
{
    // A single source row holds many rewards, so the loop works on the raw rows instead of going
    // through each<>, and builds one DailySignBonusMaster per reward.
    for (const auto& source : findMasterRows(MasterTypes::TYPE_DAILY_SIGN_BONUS)) {
        const JsonFields month(source);
        // Adds the row's id to the message of any failure below, which would otherwise not tell
        // which row the reward came from.
        SCOPED_TRACE(month.text("id"));
        // Rewards come in two shapes, a JSON list and a JSON object keyed by day. Both are
        // gathered into one vector so that the same checks cover them: 2 entries in the list and
        // 30 in the object make 32 rewards. The day key is dropped, because the checks need only
        // the entry.
        std::vector<JsonFields> entries = month.objects("month_bonus_list");
        for (const auto& [day, entry] : month.members("bonus_list"))
            entries.push_back(entry);
        for (const JsonFields& entry : entries) {
            // The last three arguments are the same for all rewards, so nothing checked below may
            // depend on the day or on the state of the player.
            const DailySignBonusMaster reward(entry.getSource().get(), false, 0, 0);
            ALWAYS(reward.getcount(), reward.getdisplayName(), reward.getdetail(), reward.geticonPath());
            FILES(reward.geticonPath());
        }
    }
}

TEST_F(Walk, Campaigns)
{
    each<QuestCampaign>([&](auto& row) { ALWAYS(row.getDescription()); });
    // Takes the campaign's own first scenario and asks for the campaigns enabled for it, which
    // ties the two tables together: the ID must be there, and the lookup by scenario must come
    // back with something.
    each<ScenarioCampaignMaster>([&](auto& row) {
        ALWAYS(row.getDescription(), row.getEnableCampaigns(ScenarioMaster::get(row.getScenarioIds().at(0))));
    });
    each<CollaborationMaster>([&](auto& row) {
        ALWAYS(row.getName());
        SOMETIMES(row.getSchedules());
    });
    each<CollaborationTargetSchemeMaster>([&](auto& row) { ALWAYS(row.getName()); });
    each<InviteCampaignMaster>(
        [&](auto& row) { ALWAYS(row.getName(), row.getInviteMessage(), row.getMaxNumberOfInvitation()); });
    // Conditions and the collaboration target are optional for a serial campaign, while its title
    // and type are not.
    each<SerialCampaignMaster>([&](auto& row) {
        ALWAYS(row.getTitle(), row.getType());
        SOMETIMES(row.getConditionMasters(), row.getCollaborationTargetSchemaMaster());
    });
    each<SerialCampaignConditionMaster>([&](auto& row) { ALWAYS(row.getType(), row.getValue()); });
    each<SideQuestBannerMaster>([&](auto& row) { FILES(row.getImagePath()); });
    each<SideQuestBannerMessageMaster>([&](auto& row) { ALWAYS(row.getMessage()); });
    each<SpecialRewardUnitMaster>([&](auto& row) { ALWAYS(row.getUnitMaster(), row.getAvailableDropRate()); });
    each<WalkthroughInformationMaster>([&](auto& row) { ALWAYS(row.getLink(), row.getQuestIdList()); });
}

TEST_F(Walk, GachaAndShops)
{
    // The rate table is read from the raw row, and each line is turned into a GachaRateTableRow
    // before its rate is asked for. This covers the conversion as well as the data, since a line
    // that converts badly has no rate to show.
    each<Gacha2>([&](auto& row) {
        ALWAYS(row.getName());
        FILES(row.getSectionImagePath());
        for (const auto line : row.getRow().rate_table())
            ALWAYS(GachaRateTableRow::create(line.raw())->getRate());
    });
    each<GachaTicketMaster>([&](auto& row) {
        ALWAYS(row.getName());
        FILES(row.getImagePath(), row.getSmallImagePath());
    });
    each<ScratchMaster>([&](auto& row) {
        ALWAYS(row.getIndexCount(), row.getScratchInformationMasterId());
        FILES(row.getTitleImagePath());
    });
    each<ScratchInformationMaster>([&](auto& row) { ALWAYS(row.getMessage()); });
    // Everything here is under SOMETIMES because no single field is required of a scratch item:
    // one without a unit ID or without a ticket ID is still accepted.
    each<ScratchItemMaster>([&](auto& row) {
        SOMETIMES(row.getType(), row.getItemCount(), row.getUnitMasterId(), row.getGachaTicketMasterId());
    });
    each<ProductMaster>([&](auto& row) {
        ALWAYS(row.getOs());
        SOMETIMES(row.getAmenityLabel());
    });
    each<MonthlyTicketMaster>([&](auto& row) { ALWAYS(row.getAmenityLabel(), row.getDetailPath()); });
    each<SaleIconMaster>([&](auto& row) {
        ALWAYS(row.getProductIds());
        FILES(row.getImagePath());
    });
    each<HomeSaleIconMaster>([&](auto& row) { SOMETIMES(row.getScheduleIds()); });
    // Passes the row's own product ID back in, so the lookup has to find a confirmation for the
    // product that the row itself names.
    each<PurchaseConfirmMaster>([&](auto& row) { ALWAYS(row.getPurchaseConfirm(row.getProductId())); });
    each<PurchaseConfirmDetailMaster>([&](auto& row) { ALWAYS(row.getTitle(), row.getDescription()); });
    each<RingShopMaster>([&](auto& row) {
        ALWAYS(row.getRingShopItemIds());
        SOMETIMES(row.meetQuestCondition(), row.getOpenRingShop());
    });
    // These are all yes-or-no answers, and no is a valid one for a given item, so none of them can
    // go under ALWAYS.
    each<RingShopItemMaster>([&](auto& row) {
        SOMETIMES(row.isVisible(), row.isBuyable(), row.containsUnit(), row.hasPurchaseCountLimit());
    });
}

}
