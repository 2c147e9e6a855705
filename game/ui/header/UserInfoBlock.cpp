/*
 * Writes values into the user-info layout and skips those already shown. Most updates swap the new
 * value into an optional and compare it with the old one; an empty optional equals no value, so
 * the first call writes. updateStaminaLabel keeps no such memory and writes on each call. Call
 * updateLevel before updateExp, which looks up its maximum by the remembered level.
 */
#include "game/ui/header/UserInfoBlock.h"

#include "game/base/CurrencyUtil.h"
#include "game/base/NumberUtil.h"
#include "game/base/StringResource.h"
#include "game/master/player/UserInfoLevelMaster.h"
#include "game/ui/widgets/ProgressBarNode.h"
#include "game/userdata/UserData.h"

#include <fmt/format.h>

namespace korvan {

using namespace engine;

bool UserInfoBlock::isIn(Tag area, Point location) const
{
    // A bounding box is given in the parent's coordinates, so the location is first brought into
    // the root's space.
    return root->child(area)->getBoundingBox().contains(root->convertToNodeSpace(location));
}

void UserInfoBlock::updateUserName(const std::string& name)
{
    if (std::exchange(lastUserName, name) != name)
        root->write(NAME, name);
}

void UserInfoBlock::updateLevel(long level)
{
    if (std::exchange(lastLevel, level) == level)
        return;
    root->write(LEVEL, tableText("common_Header_Parts_Menu.5-2", level));
    // The same experience fills a different share at another level. Without the reset, updateExp
    // would take an unchanged number for one already shown and leave the old bar.
    lastExp.reset();
}

void UserInfoBlock::updateExp(long experience)
{
    if (std::exchange(lastExp, experience) == experience)
        return;
    if (auto level = UserData::getInstance()->getUserInfoLevelMasterAt(static_cast<int>(lastLevel.value_or(0))))
        updateBar(EXP_BAR, experience, level->getNextExperience());
}

void UserInfoBlock::updateHc(long amount)
{
    if (std::exchange(lastHc, amount) != amount)
        root->write(HC, tableText("common_number", CurrencyUtil::getFormatedHcBalance(amount)));
}

void UserInfoBlock::updateSc1(long amount)
{
    if (std::exchange(lastSc1, amount) != amount)
        root->write(SC1, tableText("common_number", CurrencyUtil::getFormatedSc1(amount)));
}

void UserInfoBlock::updateSc2(long amount)
{
    if (std::exchange(lastSc2, amount) != amount)
        root->write(SC2, tableText("common_number", CurrencyUtil::getFormatedSc2(amount)));
}

void UserInfoBlock::updateStaminaLabel(long stamina, long maximum)
{
    // Stamina may exceed the maximum: 120 of 100 uses the overflow text, while the bar stops at
    // full. A negative value is written as 0.
    root->write(STAMINA,
        tableText(stamina > maximum ? "common_stamina_overflow" : "common_number2", std::max(stamina, 0L), maximum));
    updateBar(STAMINA_BAR, stamina, maximum);
}

void UserInfoBlock::updateStaminaTimeLabel(long secondsToNextPoint)
{
    // Raised to 0 before the comparison, so an overdue countdown is written once and not at every
    // call. 125 seconds become 02 and 05.
    long seconds = std::max(secondsToNextPoint, 0L);
    if (std::exchange(lastSeconds, seconds) != seconds)
        root->write(STAMINA_TIME,
            tableText("common_Header_Parts_Menu.10", NumberUtil::twoDigits(seconds / 60),
                NumberUtil::twoDigits(seconds % 60)));
}

// The top level has no next one, and shows a full bar.
void UserInfoBlock::updateBar(Tag bar, long value, long maximum)
{
    // The casts keep the fraction that whole-number division would lose: 30 of 120 is 0.25, so the
    // bar gets 25.
    float share = maximum > 0 ? static_cast<float>(value) / static_cast<float>(maximum) : 1;
    root->child<ProgressBarNode>(bar)->setValue(std::clamp(share, 0.f, 1.f) * 100);
}

}
