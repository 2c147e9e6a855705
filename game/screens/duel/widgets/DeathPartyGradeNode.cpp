/*
 * Picks the picture for the band that a grade falls in, centres it in the layout's place and
 * writes the number over the layout. All pictures are asked for beforehand, because the grade is
 * known only at creation.
 */
#include "game/screens/duel/widgets/DeathPartyGradeNode.h"

#include "engine/graphics/nodes/Sprite.h"
#include "game/assets/AssetFileUtils.h"
#include "game/assets/assetPath.h"
#include "game/ui/layout/LayoutLoader.h"

#include <algorithm>

namespace korvan {

using enum Resources::Image;

namespace {

enum Tag { NUMBER = 1, BADGE = 3 };

constexpr int GRADES_A_BADGE = 5;
constexpr Resources::Image BADGES[] = { DeathGrade01_1_5, DeathGrade01_6_10, DeathGrade01_11_15, DeathGrade01_16_20 };

}

void DeathPartyGradeNode::getRequiredAssets(AssetNames& files)
{
    addAssets(files, Resources::Layout::DeathGrade);
    for (const auto badge : BADGES)
        addAssets(files, badge);
}

bool DeathPartyGradeNode::init(const AssetToken& token, int grade)
{
    auto* layout = addLayout(*this, token, Resources::Layout::DeathGrade);
    // Lets a fade of this node reach the badge and the number inside it.
    setCascadeOpacityEnabled(true);

    // Grades 1 to 5 give 0, 6 gives 1 and 20 gives 3. From 21 on the clamp keeps the last picture,
    // and grade 0 gets the first, since -1 / 5 is 0.
    const int look = std::clamp((grade - 1) / GRADES_A_BADGE, 0, static_cast<int>(std::size(BADGES)) - 1);
    engine::Node* place = layout->child(BADGE);
    const auto badge = AssetFileUtils::getSprite(token, Resources::getPath(BADGES[look]));
    badge->setPosition({ place->getContentSize().width / 2, place->getContentSize().height / 2 });
    place->addChild(badge);
    layout->write(NUMBER, grade == 0 ? "b" : std::to_string(grade));
    return true;
}

}
