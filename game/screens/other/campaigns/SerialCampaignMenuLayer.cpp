/*
 * Lists the open, visible campaigns and opens the dialog that suits the type of the one tapped.
 * The list is a snapshot taken in onEnter, and the item indexes of the base menu point straight
 * into it, so it must not change while its items show.
 */
#include "game/screens/other/campaigns/SerialCampaignMenuLayer.h"

#include "game/base/sortedByNumber.h"
#include "game/base/translated.h"
#include "game/master/campaigns/SerialCampaignMaster.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/other/campaigns/OtherCampaignDialog.h"
#include "game/screens/other/campaigns/OtherCampaignPayingOutDialog.h"
#include "game/screens/other/campaigns/findOpen.h"

namespace korvan {

namespace {

constexpr auto TITLE = Resources::Image::ListHeaderBtfOthers;
constexpr char SUB_TITLE[] = "礼包";

template <class Dialog>
void show(const AssetToken& token, const SerialCampaignMenuLayer::Campaign& campaign)
{
    const auto dialog = Dialog::create(token);
    // The campaign goes in before show, because the paying-out dialog needs its id for the request
    // that show sends.
    dialog->setCampaign(campaign);
    dialog->show();
}

}

void SerialCampaignMenuLayer::getRequiredAssets(AssetNames& files)
{
    AbsMenuLayer::getRequiredAssets(files);
    OtherCampaignDialog::getRequiredAssets(files);
    OtherCampaignPayingOutDialog::getRequiredAssets(files);
    files.insert(Resources::getPath(TITLE));
}

std::vector<SerialCampaignMenuLayer::Campaign> SerialCampaignMenuLayer::findCampaigns()
{
    auto found = findOpen<SerialCampaignMaster>();
    std::erase_if(found, [](const Campaign& campaign) { return !campaign->getIsVisible(); });
    // Descending by id, so 12 comes before 9 and 9 before 7.
    return sortedByNumber(std::move(found), &SerialCampaignMaster::getID, std::greater());
}

bool SerialCampaignMenuLayer::init(const AssetToken& assets)
{
    if (!AbsMenuLayer::init(assets))
        return false;
    setTitleImage(TITLE);
    setSubTitleVisible(true);
    setSubTitle(translated(SUB_TITLE));
    return true;
}

void SerialCampaignMenuLayer::onEnter()
{
    // Filled before the base class enters, so that a count or title it asks for comes from the new
    // list.
    campaigns = findCampaigns();
    AbsMenuLayer::onEnter();
}

void SerialCampaignMenuLayer::updateSimpleItemNode(int index, MenuItemSimpleNode* item)
{
    item->setMessage(campaigns[index]->getTitle());
}

void SerialCampaignMenuLayer::onSelectedSimpleItem(int index, MenuItemSimpleNode*)
{
    MenuSound::play(MenuSound::DECIDE01);
    const Campaign& campaign = campaigns[index];
    // Any type but TYPE_INPUT gets the dialog that hands out a code.
    if (campaign->getType() == SerialCampaignMaster::TYPE_INPUT)
        korvan::show<OtherCampaignDialog>(token, campaign);
    else
        korvan::show<OtherCampaignPayingOutDialog>(token, campaign);
}

}
