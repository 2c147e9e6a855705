/*
 * Shows the field effect in force as an icon, with a factor if it is bound to an element. show()
 * reduces the field to a look, compares that with the last one and touches the layout only on a
 * change. A field without an icon counts as no field at all, so it too makes the former icon
 * vanish.
 */
#include "game/battle/hud/buffs/BikeFieldBuffNode.h"

#include "game/base/saturatingInt.h"
#include "game/battle/hud/effects/showImage.h"
#include "game/battle/hud/effects/vanish.h"
#include "game/battle/rules/buffs/BikeFieldBuff.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;

namespace {

using Icon = Resources::Image;

enum Tag { ICON = 1, VALUE = 2 };

// Indexed with the element's value, so the order must match that enum.
constexpr Icon ELEMENT_ICONS[] = { Icon::FieldFire, Icon::FieldWater, Icon::FieldForest, Icon::FieldLight,
    Icon::FieldDark };
constexpr std::pair<FieldBuffType, Icon> OTHER_ICONS[] = {
    { FieldBuffType::SLOW, Icon::FieldSlow },
    { FieldBuffType::SPHERE_DAMAGE, Icon::FieldSphereDamage },
    { FieldBuffType::TRAP_DAMAGE, Icon::FieldTrapDamage },
    { FieldBuffType::BLIND, Icon::FieldBlind },
};

std::string getValueLabelString(float factor)
{
    // Decides between one and two decimals: 1.25 gives 125, whose last digit is 5, hence "*1.25";
    // 1.5 gives 150, hence "*1.5", and 2 becomes "*2.0".
    const bool hasHundredths = saturatingInt<int64_t>(factor * 100) % 10 != 0;
    return fmt::format("*{:.{}f}", factor, hasHundredths ? 2 : 1);
}

}

void BikeFieldBuffNode::getRequiredAssets(AssetNames& names)
{
    addAssets(names, Resources::Layout::QuestBattleFieldIcon, Resources::QAV::Vanish);
    for (Icon icon : ELEMENT_ICONS)
        addAssets(names, icon);
    for (const auto& [type, icon] : OTHER_ICONS)
        addAssets(names, icon);
}

bool BikeFieldBuffNode::init(const AssetToken& assetToken)
{
    token = assetToken;
    content = addLayout(*this, token, Resources::Layout::QuestBattleFieldIcon);
    content->setVisible(false);
    setCascadeOpacityEnabled(true);
    return true;
}

std::optional<BikeFieldBuffNode::Look> BikeFieldBuffNode::getLook(const BikeFieldBuff& field)
{
    const auto element = static_cast<size_t>(field.getTargetElement());
    // An element outside the table falls through to the search below, which has no entry for
    // ELEMENT, and so ends without a look.
    if (field.getFieldType() == FieldBuffType::ELEMENT && element < std::size(ELEMENT_ICONS))
        return Look{ ELEMENT_ICONS[element], field.getValue() };
    for (const auto& [type, icon] : OTHER_ICONS) {
        // These looks carry no factor, so show() leaves their label empty.
        if (type == field.getFieldType())
            return Look{ icon };
    }
    return std::nullopt;
}

void BikeFieldBuffNode::show(const BikeFieldBuff* field)
{
    const std::optional<Look> look = field ? getLook(*field) : std::nullopt;
    // Stores the new look and compares it with the old in one step. Repeated calls without a field
    // stop here, so the puff plays once, and not at all if nothing was shown before.
    if (std::exchange(shown, look) == look)
        return;

    content->setVisible(look.has_value());
    if (look) {
        showImage(*content->child<Sprite>(ICON), token, look->icon);
        // The text is written even when empty, to wipe the number of an earlier field.
        content->write(VALUE, look->factor ? getValueLabelString(*look->factor) : "");
    } else if (!UserSettings::isBattleLightweightMode() && !vanishEffect.isPlaying()) {
        // Reached only when an icon has just gone; a puff that still plays isn't started over.
        playVanish(vanishEffect, token, *this, getContentSize().center());
    }
}

}
