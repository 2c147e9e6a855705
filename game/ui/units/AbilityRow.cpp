/*
 * Fills the holders of a page with an icon and level digits for up to eight abilities of a unit,
 * and explains the one that is touched. build() comes first, since it keeps the page, tags, token
 * and unit that the other steps read. A touch goes from select() through findAt() to explain(),
 * which makes the info node at its first use and refills it later.
 */
#include "game/ui/units/AbilityRow.h"

#include "game/master/owned/Unit2.h"
#include "game/platform/sound/MenuSound.h"
#include "game/ui/units/AbilityIconNode.h"
#include "game/ui/units/AbilityInfoNode.h"
#include "game/ui/units/AbilityLevelNumSetNode.h"
#include "game/userdata/UserData.h"

namespace korvan {

using namespace engine;

namespace {
constexpr int INFO_Z = 1000;
}

void AbilityRow::getRequiredAssets(AssetNames& files)
{
    AbilityIconNode::getRequiredAssets(files);
    AbilityInfoNode::getRequiredAssets(files);
    AbilityLevelNumSetNode::getRequiredAssets(files);
}

void AbilityRow::getRequiredContentAssets(AssetNames& files, const std::shared_ptr<Unit2>& unit)
{
    const auto master = UnitMaster::get(unit->getUnitMasterId());
    // Without a master there is no ability list to go through, so no file is added.
    if (!master)
        return;
    for (const auto& ability : master->getAbilityMasterList()) {
        AbilityIconNode::getRequiredContentAssets(files, ability);
        AbilityInfoNode::getRequiredContentAssets(files, ability, AbilityLevelNumSetNode::getLevelOf(*unit, *ability));
    }
}

void AbilityRow::build(LayoutLoaderNode& layout, const Tags& holders, const AssetToken& granted,
    const std::shared_ptr<Unit2>& shown, bool isOther)
{
    page = &layout;
    tags = holders;
    token = granted;
    unit = shown;
    isOthersUnit = isOther;

    const auto abilities = UnitMaster::get(unit->getUnitMasterId())->getAbilityMasterList();
    // The tags have eight places. Of ten abilities the first eight are shown; with three, the loop
    // ends at three and the other holders get nothing.
    for (int index = 0; index < std::min<int>(MOST_SHOWN, std::ssize(abilities)); ++index) {
        const auto icon = AbilityIconNode::create(token);
        const auto digits = AbilityLevelNumSetNode::create(token, unit, abilities[index]);
        page->child(tags.icons[index])->addChild(icon);
        page->child(tags.levels[index])->addChild(digits);
        icon->setInfo(abilities[index], digits->getLevel());
        // Position in this list equals position in the tags, which findAt() relies on when it
        // pairs an icon with its holder.
        icons.push_back(icon);
    }
}

int AbilityRow::findAt(Point location) const
{
    for (int index = 0; index < std::ssize(icons); ++index) {
        if (page->child(tags.icons[index])->getWorldBoundingBox().contains(location))
            return index;
    }
    return NONE;
}

bool AbilityRow::select(Point location)
{
    const int index = findAt(location);
    // The ability explained already counts as a miss, so it neither sounds nor refills the info
    // again.
    if (index == NONE || index == selected)
        return false;
    selected = index;
    MenuSound::play(MenuSound::DECIDE01);
    explain(*icons[index]);
    return true;
}

void AbilityRow::explain(const AbilityIconNode& icon)
{
    if (!info) {
        Node* holder = page->child(tags.info);
        holder->setPosition({});
        holder->setLocalZOrder(INFO_Z);
        info = holder->add(AbilityInfoNode::create(token, UserData::getInstance()->getUnitCounts(), isOthersUnit));
    }
    info->show(icon.getAbilityMaster(), icon.getLevel(), unit->getSkillLevel());
}

void AbilityRow::hideInfo()
{
    // Forgetting the selection lets the same ability be chosen again. The info node is only
    // hidden, and explain() uses it again.
    selected = NONE;
    if (info)
        info->setVisible(false);
}

}
