/*
 * Shows an ability's icon and, from level 1 on, a turning light behind it. The assets come in two
 * parts: the light is the same for all abilities, while the icon depends on the one given. Both
 * have to be loaded with the token before setInfo fetches the sprites.
 */
#include "game/ui/units/AbilityIconNode.h"

#include "game/assets/AssetFileUtils.h"
#include "game/assets/assetPath.h"
#include "game/master/abilities/AbilityMaster.h"
#include "game/ui/units/takingTurns.h"

namespace korvan {

using namespace engine;

namespace {
constexpr Color DORMANT{ 128, 128, 128 };
}

void AbilityIconNode::getRequiredAssets(AssetNames& files)
{
    addAssets(files, Resources::Image::AbilityIconEffect);
}

void AbilityIconNode::getRequiredContentAssets(AssetNames& files, const std::shared_ptr<AbilityMaster>& ability)
{
    files.insert(ability->getIconPath());
}

AbilityIconNode::AbilityIconNode(AssetToken token)
    : token(std::move(token))
{
    setCascadeOpacityEnabled(true);
}

void AbilityIconNode::setInfo(const std::shared_ptr<AbilityMaster>& ability, int newLevel)
{
    abilityMaster = ability;
    level = newLevel;
    iconSprite = AssetFileUtils::getSprite(token, ability->getIconPath());
    iconSprite->setPosition(getParent()->getContentSize().center());
    // The light goes in before the icon, and so is drawn behind it. It also copies the icon's
    // position, which must be set by now.
    if (level > 0)
        addLight();
    else
        iconSprite->setColor(DORMANT);
    addChild(iconSprite);
}

void AbilityIconNode::addLight()
{
    const auto light = AssetFileUtils::getSprite(token, Resources::getPath(Resources::Image::AbilityIconEffect));
    light->setPosition(iconSprite->getPosition());
    runBonusTurn(*light);
    addChild(light);
}

}
