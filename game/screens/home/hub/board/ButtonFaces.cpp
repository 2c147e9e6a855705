/*
 * Sets up the big buttons from the FACES table and keeps track of the one being held. The
 * constructor reads from UserData what is unlocked and applies it once; later unlocks don't change
 * the faces of an existing object. After that, each button asks filterHighlight() through its
 * highlightFilter, and `held` decides which one may light up and rise.
 */
#include "game/screens/home/hub/board/ButtonFaces.h"

#include "game/base/Resources.h"
#include "game/ui/widgets/Button.h"
#include "game/userdata/UserData.h"

namespace korvan {

using namespace homeTags;
using Image = Resources::Image;

namespace {

constexpr int LOCKED_OPACITY = 192;
constexpr int LOCKED_SHOP_OPACITY = 64;
// Added to the local z-order while held, so a node at 5 goes to 105 and back to 5.
constexpr int HELD_LEVELS = 100;

constexpr std::pair<int, Image> NEW_MARKS[] = {
    { STORY_NEW, Image::HomeNew2 },
    { SPECIAL_NEW, Image::HomeNew2 },
    { INVASION_NEW, Image::HomeNew2 },
    { RAID_NEW, Image::HomeNew2 },
    { GACHA_NEW, Image::HomeNewSmall },
};

}

// One row for each button. The rows are static, so filters and `held` can keep pointers to them.
struct ButtonFaces::Face {
    int button;
    bool (UserData::*isUnlocked)() const = nullptr; // null: always open, and without the next two
    int openArt = 0;
    int lockedArt = 0;
    std::vector<int> risesWith = {}; // empty for the menu buttons, which overlap nothing
};

const ButtonFaces::Face ButtonFaces::FACES[] = {
    { .button = STORY, .risesWith = { STORY_DECORATION, STORY_CAPTION, STORY_NEW } },
    { SPECIAL, &UserData::isSupporterAndSpecialQuestUnlocked, SPECIAL_OPEN, SPECIAL_LOCKED,
        { SPECIAL_OPEN, SPECIAL_LOCKED, SPECIAL_DECORATION, DUEL_DECORATION, SPECIAL_NEW, SPECIAL_CAMPAIGN,
            DUEL_HOLDER } },
    { INVASION, &UserData::isInvasionQuestUnlocked, INVASION_OPEN, INVASION_LOCKED,
        { INVASION_OPEN, INVASION_LOCKED, INVASION_DECORATION, INVASION_NEW } },
    { MULTI, &UserData::isMultiPlayFeatureUnlocked, MULTI_OPEN, MULTI_LOCKED,
        { MULTI_OPEN, MULTI_LOCKED, MULTI_DECORATION } },
    { RAID, &UserData::isRaidQuestUnlocked, RAID_OPEN, RAID_LOCKED,
        { RAID_OPEN, RAID_LOCKED, RAID_DECORATION, RAID_NEW, RAID_BADGE, RAID_BOOST, RAID_BOOST_LABEL } },
    { GACHA, &UserData::isGachaUnlocked, GACHA_OPEN, GACHA_LOCKED },
    { UNIT_LABO },
};

ButtonFaces::ButtonFaces(const Board& board)
    : board(board)
{
    for (const Face& face : FACES)
        setUp(face);

    // CampaignArt shows SPECIAL_NEW and GACHA_NEW by visibility alone, so their pictures have to
    // be set here.
    for (auto [tag, image] : NEW_MARKS) {
        showPicture(board.find<engine::Sprite>(tag), board.token, Resources::getPath(image));
        board.show({ tag }, false);
    }

    // The shop has no row in FACES. When locked it is disabled as well as dimmed, whereas setUp()
    // only dims a button and swaps its art.
    if (!UserData::getInstance()->isShopUnlocked()) {
        board.find<Button>(SHOP)->setEnabled(false);
        board.find(SHOP)->setOpacity(LOCKED_SHOP_OPACITY);
    }
}

void ButtonFaces::setUp(const Face& face)
{
    Button* button = board.find<Button>(face.button);
    button->enableCustomTouchInside(!face.risesWith.empty());
    // The button may outlive the layer, and this object with it, so the layer is checked before
    // `this` is used. Without it the answer is false.
    button->highlightFilter = [this, &face, layer = weak(board.layer)](
                                  Button*, bool wanted) { return layer.lock() && filterHighlight(face, wanted); };
    if (!face.isUnlocked)
        return;

    const bool isOpen = (UserData::getInstance()->*face.isUnlocked)();
    button->setOpacity(isOpen ? 255 : LOCKED_OPACITY);
    board.show({ face.openArt }, isOpen);
    board.show({ face.lockedArt }, !isOpen);
}

// The first button to ask becomes `held`; another gets false until that one lets go. Repeated
// calls with the same wish change nothing, so each raise is matched by one lowering and the
// z-orders don't drift. Buttons that don't rise take the hold too.
bool ButtonFaces::filterHighlight(const Face& face, bool wantsHighlight)
{
    if (wantsHighlight && !held) {
        held = &face;
        raise(face, HELD_LEVELS);
    } else if (!wantsHighlight && held == &face) {
        held = nullptr;
        raise(face, -HELD_LEVELS);
    }
    return held == &face;
}

void ButtonFaces::raise(const Face& face, int levels) const
{
    if (face.risesWith.empty())
        return;
    // The button and its companions move by the same amount, which keeps their order among
    // themselves.
    auto move = [&](int tag) { board.find(tag)->setLocalZOrder(board.find(tag)->getLocalZOrder() + levels); };
    move(face.button);
    std::ranges::for_each(face.risesWith, move);
}

}
