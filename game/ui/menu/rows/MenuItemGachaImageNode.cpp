/*
 * Fills a picture row from a gacha: init loads the layout, then show puts in picture, texts and
 * new mark. The time left comes from the welcome period or from the schedules, and either way goes
 * through showTimeLeft, so it can be asked for again.
 */
#include "game/ui/menu/rows/MenuItemGachaImageNode.h"

#include "game/master/gacha/GachaUtil.h"
#include "game/userdata/settings/UserSettings.h"

#include <algorithm>

namespace korvan {

namespace {
enum Tag { DEFAULT_NAME = 7, MASK = 30 };
constexpr auto LAYOUT = Resources::Layout::ListRightMenuImageLottery;
constexpr auto DEFAULT_IMAGE = Resources::Image::SectionDefaultGacha;
}

void MenuItemGachaImageNode::getRequiredAssets(AssetNames& files)
{
    MenuItemImageNode::getRequiredAssets(files);
    files.insert({ Resources::getPath(LAYOUT), Resources::getPath(DEFAULT_IMAGE) });
}

bool MenuItemGachaImageNode::init(const AssetToken& grant)
{
    MenuItemImageNode::init(grant);
    loadPictureFrame(LAYOUT, { .mask = MASK, .defaultString = DEFAULT_NAME });
    return true;
}

void MenuItemGachaImageNode::show(const std::shared_ptr<Gacha2>& gacha)
{
    setSubject(gacha->getID());
    if (std::string description = gacha->getHomeDescription(); !description.empty())
        setCampaignMessage(description);
    replaceImage(gacha->getSectionImagePath(), gacha->getName());
    setGachaLimitString(gacha);
    // loadFrame hid the mark, so a gacha whose id is among the read ones needs no call.
    if (std::ranges::count(UserSettings::getReadGachaIds(), gacha->getID()) == 0)
        getNewSprite()->setVisible(true);
}

void MenuItemGachaImageNode::setGachaLimitString(const std::shared_ptr<Gacha2>& gacha)
{
    using enum Gacha2::LimitType;
    if (!gacha->getShowTime())
        return;
    // The function holds a shared pointer of its own, so the gacha lives as long as the row can
    // ask for its time.
    if (auto limit = gacha->getLimitType(); limit == WELCOME_PERIOD || limit == WELCOME_PERIOD_AND_COUNT)
        showTimeLeft([gacha] { return GachaUtil::getWelcomeGachaTimeLimitStringForMenuList(gacha->getRow()); });
    else
        setScheduleString(gacha->getScheduleIds());
}

std::string MenuItemGachaImageNode::getDefaultImagePath() const
{
    return Resources::getPath(DEFAULT_IMAGE);
}

}
