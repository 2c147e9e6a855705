/*
 * Lays out one entry of the rival list, or its empty form when there is no rival. init chooses
 * between the two and keeps the layout, in which setReverseChance later shows or hides its mark,
 * so init has to come first.
 */
#include "game/screens/duel/opponents/DeathPartyTargetInfoNode.h"

#include "engine/graphics/nodes/Sprite.h"
#include "game/assets/AssetFileUtils.h"
#include "game/assets/assetPath.h"
#include "game/screens/duel/widgets/DeathPartyMedalNode.h"
#include "game/screens/duel/widgets/duelParts.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/widgets/shownName.h"
#include "game/userdata/duels/DeathPartyMatchingTarget.h"

namespace korvan {

using namespace engine;

namespace {

enum Tag { REVERSE_CHANCE = 1, STREAK = 2, NOBODY = 3, MEDALS = 5, NUMBER = 6, NAME = 10 };

constexpr Resources::Image NUMBERS[] = { Resources::Image::DeathPartyTargetNumber1,
    Resources::Image::DeathPartyTargetNumber2, Resources::Image::DeathPartyTargetNumber3 };
constexpr float STREAK_SCALE = 0.75f;

}

void DeathPartyTargetInfoNode::getRequiredAssets(AssetNames& files)
{
    DeathPartyMedalNode::getRequiredAssets(files);
    addAssets(files, Resources::Layout::DeathPartyTargetInfo);
    for (const auto number : NUMBERS)
        addAssets(files, number);
}

bool DeathPartyTargetInfoNode::init(
    const AssetToken& token, const std::string& duelId, int number, const Target& target)
{
    layout = addLayout(*this, token, Resources::Layout::DeathPartyTargetInfo);
    layout->child(NOBODY)->setVisible(!target);
    // The mark stays hidden in both forms until setReverseChance asks for it.
    layout->hideChildren({ REVERSE_CHANCE });
    if (!target) {
        layout->hideChildren({ NAME, STREAK });
        return true;
    }

    // number counts from 1 and has to lie between 1 and 3: 2 takes NUMBERS[1]. An entry without a
    // rival has returned before this, so its number doesn't matter.
    const auto picture = AssetFileUtils::getSprite(token, Resources::getPath(NUMBERS[number - 1]));
    // Moved by half its size, a sprite anchored at its middle has its lower left corner at the
    // origin of the node.
    picture->setPosition(picture->getContentSize().center());
    layout->child(NUMBER)->addChild(picture);
    layout->write(NAME, shownName(target->getName()));
    layout->write(STREAK, std::to_string(target->getContinuousWinCounr()) + "W");
    layout->child(STREAK)->setScale(STREAK_SCALE);
    // A streak of 3 reads 3W; one of 0 is written but hidden.
    layout->child(STREAK)->setVisible(target->getContinuousWinCounr() >= 1);
    layout->child(MEDALS)->addChild(DeathPartyMedalNode::create(
        token, findDuelGrade(duelId, target->getGrade()), { target->getSilverMedal(), target->getGoldMedal() }));
    return true;
}

void DeathPartyTargetInfoNode::setReverseChance(bool isShown)
{
    Node* mark = layout->child(REVERSE_CHANCE);
    mark->setVisible(isShown);
    if (isShown)
        blinkReverseChance(*mark);
}

}
