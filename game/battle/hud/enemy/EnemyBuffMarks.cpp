/*
 * Keeps up to two plates on an enemy's picture, one for each row of KINDS, and writes on each the
 * sum of the matching buffs. update does the work in every frame: it makes a plate when its buff
 * first appears, fades it in when the buff is new or flagged as applied, and stacks the visible
 * ones. Plates are kept when a buff ends and used again when it returns. After the picture is
 * replaced, moveTo hangs them on the new one, and forget drops them.
 */
#include "game/battle/hud/enemy/EnemyBuffMarks.h"

#include "engine/actions/Actions.h"
#include "engine/graphics/nodes/Sprite.h"
#include "engine/text/Label.h"
#include "game/assets/AssetFileUtils.h"
#include "game/assets/BikeAssetFeature.h"
#include "game/assets/assetPath.h"
#include "game/base/saturatingInt.h"
#include "game/battle/rules/buffs/BikeBuff.h"
#include "game/battle/rules/enemy/BikeEnemy.h"

namespace korvan {

using namespace engine;

namespace {

constexpr float SIDE_RATIO = 0.388f; // of the picture's width, from its middle
constexpr float ABOVE_THE_MIDDLE = 90;
constexpr float MARK_SPACING = 100; // a second mark stands below the first
constexpr float FADE_SECONDS = 0.8f;

// What sets one mark apart from another, so that update can treat them alike. The two member
// pointers read and clear the enemy's flag that asks for the text to be written and faded in
// again.
struct Kind {
    EnemySkillType type;
    BikeAssetFeature::Feature feature;
    Resources::Image plate;
    const char* sign;
    bool (BikeEnemy::*isApplied)() const;
    void (BikeEnemy::*setApplied)(bool);
    float (*getAmount)(const BikeBuff& buff);
};

// update pairs row and mark by index, so this table needs at least as many rows as the marks array
// has places. The order is also the order from top to bottom.
constexpr Kind KINDS[] = {
    { EnemySkillType::DEF_PLUS, BikeAssetFeature::ENEMY_DEF_PLUS, Resources::Image::QuestTypographyEnhanceDefense, "+",
        &BikeEnemy::getApplyDefPlus, &BikeEnemy::setApplyDefPlus,
        [](const BikeBuff& buff) { return buff.getDefPlusValue(); } },
    { EnemySkillType::SHIELD, BikeAssetFeature::ENEMY_SHIELD, Resources::Image::QuestTypographyEnhanceShield, "",
        &BikeEnemy::getApplyShield, &BikeEnemy::setApplyShield,
        [](const BikeBuff& buff) -> float { return buff.getShieldValue(); } },
};

// Buffs of one type add up: defence amounts of 100 and 50 read "+150", while a shield has no sign.
// The sum stays a float until the end and is then limited to what an int can hold.
std::string describe(const Kind& kind, const BikeEnemy& enemy)
{
    float total = 0;
    for (const auto& buff : enemy.getBuffs()) {
        if (buff->getEnemySkillType() == kind.type)
            total += kind.getAmount(*buff);
    }
    return kind.sign + std::to_string(saturatingInt(total));
}

void attach(const Ref<Node>& plate, Node& picture, bool isMirrored)
{
    // On a picture 500 wide the plate stands at 56, or at 444 if mirrored. The height is not set
    // here but by the next update.
    plate->setPositionX(picture.getContentSize().width * (0.5f + (isMirrored ? SIDE_RATIO : -SIDE_RATIO)));
    plate->setScaleX(isMirrored ? -1 : 1);
    picture.addChild(plate);
}

}

void EnemyBuffMarks::getRequiredContentAssets(AssetNames& files, const BikeAssetFeature& features)
{
    for (const Kind& kind : KINDS) {
        if (features.getFeatureAvailable(kind.feature))
            addAssets(files, kind.plate, Resources::Font::NumDefence, Resources::Font::NumDefense02);
    }
}

void EnemyBuffMarks::update(float seconds, BikeEnemy& enemy, Node& picture, bool isMirrored)
{
    float height = picture.getContentSize().height / 2 + ABOVE_THE_MIDDLE;
    for (size_t index = 0; index < marks.size(); ++index) {
        const Kind& kind = KINDS[index];
        Mark& mark = marks[index];
        const bool hasBuff = enemy.haveBuff(kind.type);
        mark.fade.step(seconds);

        if (hasBuff && !mark.plate) {
            mark = createMark(kind.plate);
            attach(mark.plate, picture, isMirrored);
        }
        // A plate that is still hidden belongs to a buff that has just come, so it is written even
        // without the flag. The test reads the visibility left by the previous frame, and so must
        // come before setVisible below.
        if (hasBuff && ((enemy.*kind.isApplied)() || !mark.plate->isVisible())) {
            mark.amount->setString(describe(kind, enemy));
            // The fade starts from nothing, also when a plate already in view gets a new amount.
            mark.plate->setOpacity(0);
            mark.fade.start(mark.plate, actions::fadeIn(FADE_SECONDS));
        }
        (enemy.*kind.setApplied)(false);
        if (mark.plate)
            mark.plate->setVisible(hasBuff);
        // Only a mark in use takes up a place. With a picture 400 high the first stands at 290 and
        // the second at 190; a shield alone gets 290.
        if (hasBuff)
            mark.plate->setPositionY(std::exchange(height, height - MARK_SPACING));
    }
}

EnemyBuffMarks::Mark EnemyBuffMarks::createMark(Resources::Image plate) const
{
    const auto amount = Label::create();
    amount->setBitmapFont(assetPath(token, Resources::Font::NumDefense02));
    Mark mark{ AssetFileUtils::getSprite(token, Resources::getPath(plate)), amount };
    amount->setPosition(mark.plate->getContentSize().center());
    mark.plate->addChild(amount);
    // Without this the fade would act on the plate and leave its number at full strength.
    mark.plate->setCascadeOpacityEnabled(true);
    // update takes a hidden plate for a new one, and this is what makes it write the first amount.
    mark.plate->setVisible(false);
    return mark;
}

void EnemyBuffMarks::moveTo(Node& picture, bool isMirrored)
{
    for (const Mark& mark : marks) {
        if (mark.plate)
            attach(mark.plate, picture, isMirrored);
    }
}

void EnemyBuffMarks::setMirrored(bool isMirrored)
{
    for (const Mark& mark : marks) {
        if (mark.plate)
            mark.plate->setScaleX(isMirrored ? -1 : 1);
    }
}

}
