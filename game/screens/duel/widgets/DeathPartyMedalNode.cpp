/*
 * Fills a row of places with medal pictures, silver before gold, according to what a grade asks
 * for and what is held. One table holds the layout and pictures for both sizes, and a single loop
 * serves them alike.
 */
#include "game/screens/duel/widgets/DeathPartyMedalNode.h"

#include "engine/graphics/nodes/Sprite.h"
#include "game/assets/AssetFileUtils.h"
#include "game/assets/assetPath.h"
#include "game/ui/layout/LayoutLoader.h"

#include <algorithm>

namespace korvan {

using enum Resources::Image;

namespace {

// The places are tagged from 1 on.
enum Tag { HIGHEST_GRADE = 11, HIGHEST_GRADE_TEXT = 13, HIGHEST_GRADE_FRAME = 15 };

struct Look {
    Resources::Layout layout;
    // One more than the pieces of a medal, because an empty one has a picture too.
    Resources::Image silver[DuelMedals::PIECES + 1]; // by pieces
    Resources::Image gold[2]; // missing, and held
};

// Indexed by Size, so the order must be that of the enum.
constexpr Look LOOKS[] = {
    { Resources::Layout::MedalSmall,
        { MedalSilver150_38, MedalSilver151_38, MedalSilver152_38, MedalSilver153_38, MedalSilver154_38 },
        { MedalGold160_38, MedalGold161_38 } },
    { Resources::Layout::MedalLarge,
        { MedalSilver150_112, MedalSilver151_112, MedalSilver152_112, MedalSilver153_112, MedalSilver154_112 },
        { MedalGold160_112, MedalGold161_112 } },
};

}

void DeathPartyMedalNode::getRequiredAssets(AssetNames& files)
{
    for (const Look& look : LOOKS) {
        addAssets(files, look.layout);
        for (const auto image : look.silver)
            addAssets(files, image);
        for (const auto image : look.gold)
            addAssets(files, image);
    }
}

bool DeathPartyMedalNode::init(const AssetToken& token, const DuelGrade& grade, const DuelMedals& held, Size size)
{
    const Look& look = LOOKS[static_cast<int>(size)];
    auto* layout = addLayout(*this, token, look.layout);
    setCascadeOpacityEnabled(true);
    if (!grade.isHighest)
        layout->hideChildren({ HIGHEST_GRADE, HIGHEST_GRADE_TEXT });
    // The large layout keeps its frame at every grade.
    if (!grade.isHighest && size == Size::SMALL)
        layout->hideChildren({ HIGHEST_GRADE_FRAME });

    // Rounds up, so a medal asked for in part still gets a place: with 4 pieces to a medal, 6
    // pieces need (6 + 3) / 4 = 2 places.
    const int silverPlaces = (grade.full.silver + DuelMedals::PIECES - 1) / DuelMedals::PIECES;
    for (int index = 0; index < silverPlaces + grade.full.gold; ++index) {
        // Of 6 held pieces the first place takes 4 and the second 2; any further one gets 0. Gold
        // places do not use this number.
        const int pieces = std::clamp(held.silver - index * DuelMedals::PIECES, 0, DuelMedals::PIECES);
        // With 2 silver places and 1 gold medal held, index 2 shows it as held and index 3 as
        // missing.
        const auto image =
            index < silverPlaces ? look.silver[pieces] : look.gold[index - silverPlaces < held.gold ? 1 : 0];
        engine::Node* place = layout->child(index + 1);
        const auto medal = AssetFileUtils::getSprite(token, Resources::getPath(image));
        medal->setPosition({ place->getContentSize().width / 2, place->getContentSize().height / 2 });
        place->addChild(medal);
    }
    return true;
}

}
