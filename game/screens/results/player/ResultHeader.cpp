/*
 * Keeps the header in step with the result: it starts from the purse and level before the run, and
 * update() adds gains as they are announced. The running sums in shown also let describeOverflow()
 * tell which currency has filled up. showLatestInfo() leaves these sums and shows the player's
 * present data.
 */
#include "game/screens/results/player/ResultHeader.h"

#include "game/base/CurrencyUtil.h"
#include "game/base/StringResource.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/ui/ScreenResolution.h"
#include "game/ui/followUserData.h"
#include "game/userdata/UserData.h"

namespace korvan {

ResultHeader::ResultHeader(const AssetToken& token, const BikeQuest& quest)
    : node(HeaderNode::create(token))
    , before{ quest.getBeforeHc(), quest.getBeforeSc1(), quest.getBeforeSc2() }
    , shown(before)
{
    node->setCurrencyMode(HeaderNode::RESULT);
    node->getInfoStaminaTimeLabel()->setVisible(false);
    node->setBackVisibility(false);
    node->setHomeVisibility(false);
    node->disablePlusButtons();
    node->setPositionX(node->getPositionX() - ScreenResolution::getOffsetXForSuperWideScreen());
    update(quest.getBeforeUserLevel(), quest.getBeforeUserExperience(), quest.getBeforeStamina(), 0, 0, 0);
}

void ResultHeader::getRequiredAssets(AssetNames& files)
{
    HeaderNode::getRequiredAssets(files);
}

// The currencies are gains, not totals: 10 gems before the run and an hc of 5 make 15. A level of
// 0 means that the caller has no level to give, and level, experience and stamina are read from
// the player's data.
void ResultHeader::update(int level, int experience, int stamina, int hc, int sc1, int sc2)
{
    shown = { shown.hc + hc, shown.sc1 + sc1, shown.sc2 + sc2 };
    if (level == 0) {
        const UserData* player = UserData::getInstance();
        level = static_cast<int>(player->getLevel());
        experience = static_cast<int>(player->getExperience());
        stamina = static_cast<int>(player->getStamina());
    }
    // Gems may be spent meanwhile, on a longer friend list.
    followUserData(*node->getInfoHcLabel(), [header = node.get(), level, experience, stamina, purse = shown] {
        const auto held = static_cast<int>(UserData::getInstance()->getHC());
        // With 15 gems counted and 12 still held, 12 is shown.
        header->showInfo(level, experience, stamina, std::min(purse.hc, held), purse.sc1, purse.sc2);
    });
}

void ResultHeader::showLatestInfo()
{
    followUserData(*node->getInfoHcLabel(), [header = node.get()] { header->showLatestInfo(); });
}

std::vector<std::string> ResultHeader::describeOverflow(Limit limit) const
{
    // At exactly the maximum, REACHED counts as full; otherwise it takes more than the maximum.
    const auto isFull = [limit](int held, int most) { return limit == Limit::REACHED ? held >= most : held > most; };
    std::vector<std::string> lines;
    // A currency that the run hasn't changed is not mentioned, even if it was full before.
    if (shown.sc1 != before.sc1 && isFull(shown.sc1, CurrencyUtil::MAX_SC1))
        lines.push_back(tableText("common_shizuku_is_over"));
    if (shown.sc2 != before.sc2 && isFull(shown.sc2, CurrencyUtil::MaxSc2()))
        lines.push_back(tableText("common_chip_is_over"));
    return lines;
}

}
