/*
 * Decides which unit stands on the home, draws it through a mask over a background for its
 * element, and answers taps with speech or a change of form. The saved settings and the deck are
 * the source of truth: choose() reads them, changeForm() writes them, and updateUnitImage() draws
 * whatever choose() then gives. The asset methods go by the same choice, so the files have to be
 * there before drawing. The member unit remembers what was drawn last, for the tap handlers and
 * for renew().
 */
#include "game/screens/home/hub/board/HomeUnitImage.h"

#include "engine/graphics/nodes/ClippingNode.h"
#include "game/assets/AssetFileUtils.h"
#include "game/base/Random.h"
#include "game/base/Resources.h"
#include "game/master/owned/Unit2.h"
#include "game/master/profiles/ProfileVoiceMaster.h"
#include "game/master/profiles/UnitProfileMaster.h"
#include "game/master/units/UnitTransformationMaster.h"
#include "game/platform/sound/BgmEngine.h"
#include "game/platform/sound/MenuSound.h"
#include "game/platform/sound/SoundCore.h"
#include "game/platform/sound/voices/ProfileVoiceEngine.h"
#include "game/screens/units/HomeUnitTopScene.h"
#include "game/ui/DoubleTapCover.h"
#include "game/ui/widgets/Button.h"
#include "game/userdata/UserData.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace homeTags;
using Image = Resources::Image;

namespace {

// In the order of the elements.
constexpr Image ELEMENT_BACKGROUNDS[] = { Image::TamashiiBgFire, Image::TamashiiBgWater, Image::TamashiiBgForest,
    Image::TamashiiBgLight, Image::TamashiiBgDark };

constexpr float MASK_THRESHOLD = 0.5f;
// The music drops to a fifth of its volume within 0.1 s when a line starts, and takes 0.5 s to
// return after the last one.
constexpr float MUSIC_UNDER_VOICE = 0.2f;
constexpr float DUCK_SECONDS = 0.1f;
constexpr float RETURN_SECONDS = 0.5f;

std::string getElementBackground(const UnitMaster& unit)
{
    // An element outside the table, even a negative one that the cast turns into a huge number,
    // gives an empty path instead of a read past the array.
    const auto element = static_cast<size_t>(unit.getElement());
    return element < std::size(ELEMENT_BACKGROUNDS) ? Resources::getPath(ELEMENT_BACKGROUNDS[element]) : "";
}

std::shared_ptr<UnitMaster> findUnit(const std::string& id)
{
    return id.empty() ? nullptr : UnitMaster::get(id);
}

std::shared_ptr<UnitMaster> findChosen()
{
    return findUnit(UserSettings::getHomeImageUnitMasterId());
}

std::shared_ptr<UnitMaster> findLeader()
{
    const UserData* player = UserData::getInstance();
    // The leader is the first id in the current deck. front() needs that list to have an entry,
    // while an id without a unit is handled by the null check.
    const auto leader = player->getUnitByIdOrNull(player->getUnitIdsInCurrentDeck().front());
    return leader ? leader->getUnitMaster() : nullptr;
}

// These two give "" for a unit without such a form.
std::string getFormAfter(const UnitMaster& unit)
{
    auto transformation = UnitTransformationMaster::get(unit.getID());
    return transformation ? transformation->getAfterTransformationUnitMasterId() : "";
}

// Several units may share a form, so the one that has changed into it comes first.
std::string getFormBefore(const UnitMaster& unit)
{
    // A chosen unit is replaced in the settings when it changes, so its former id is kept there
    // separately; a leader stays in the deck and is its own former form. If A and B both turn into
    // C and the player changed B, this gives B, where the search below could give A.
    const auto changed = findChosen() ? findUnit(UserSettings::getHomeImageUnitBeforeTransformation()) : findLeader();
    if (changed && getFormAfter(*changed) == unit.getID())
        return changed->getID();
    auto transformation = UnitTransformationMaster::searchForAfterUnit(unit.getID());
    return transformation ? transformation->getBeforeUnitTransformationMasterId() : "";
}

// A line may outlast the home, so this knows nothing of it.
void bringMusicBackAfterLastLine()
{
    SoundCore* sounds = SoundCore::getInstance();
    // While another line is still sounding, the music stays low and the callback stays set, so
    // that the end of that line can bring the music back.
    if (!sounds->isEmpty(SoundCore::PROFILE_VOICE))
        return;
    BgmEngine::getInstance()->changeVolume(1, RETURN_SECONDS);
    sounds->setRemoveCompletionCallback(SoundCore::PROFILE_VOICE, nullptr);
}

}

HomeUnitImage::HomeUnitImage(const Board& board)
    : board(board)
    , token(board.token)
    , sprite(board.find<engine::Sprite>(UNIT_IMAGE))
{
    board.find<Button>(UNIT_TOUCH_AREA)->enableCustomTouchInside(true);
    // The area only catches taps and is not meant to be seen.
    board.find(UNIT_TOUCH_AREA)->setOpacity(0);
    board.onTap(UNIT_TOUCH_AREA, [this] { speak(); });
    board.onTap(FAVORITE, [] {
        MenuSound::play(MenuSound::DECIDE01);
        HomeUnitTopScene::open();
    });
    // The handler reads unit at the time of the tap. It may dereference it because
    // updateUnitImage() shows the two form buttons only when there is a unit.
    board.onTap(TRANSFORM, [this] { changeForm(getFormAfter(*unit), true); });
    board.onTap(TRANSFORM_BACK, [this] { changeForm(getFormBefore(*unit), false); });

    clipToMask();
    updateUnitImage();
}

std::shared_ptr<UnitMaster> HomeUnitImage::choose()
{
    if (auto chosen = findChosen())
        return chosen;

    std::shared_ptr<UnitMaster> master = findLeader();
    const std::string form = UserSettings::getHomeImageTransformationUnitMasterId();
    if (!master || form.empty())
        return master;
    // The saved form counts only while it belongs to the present leader. If A was shown as B and
    // the deck is now led by D, B no longer matches and the setting is cleared below, so a mere
    // call of choose() can write to the settings.
    if (form == getFormAfter(*master))
        return findUnit(form);

    UserSettings::clearHomeImageTransformationUnitId();
    return master;
}

void HomeUnitImage::getRequiredAssets(AssetNames& files)
{
    for (Image background : ELEMENT_BACKGROUNDS)
        files.insert(Resources::getPath(background));
}

void HomeUnitImage::getRequiredContentAssets(AssetNames& files)
{
    auto shown = choose();
    if (!shown)
        return;
    // Both neighbouring forms are fetched along with the unit shown, because changeForm() redraws
    // at once and requests no files of its own.
    for (auto& form : { shown, findUnit(getFormAfter(*shown)), findUnit(getFormBefore(*shown)) }) {
        if (!form)
            continue;
        files.insert({ form->getImagePath() });
        if (auto voices = UnitProfileMaster::getVoicesOf(form->getID()))
            ProfileVoiceEngine::getRequiredContentAssetsAtHome(files, voices);
    }
}

void HomeUnitImage::renew()
{
    const auto chosen = choose();
    // Nothing is fetched if the same unit is still due. If there is no unit at all, the old
    // picture is left standing.
    if (!chosen || (unit && unit->getID() == chosen->getID()))
        return;
    AssetNames files;
    getRequiredContentAssets(files);
    // The new token has to be stored before the redraw, since the picture and the voice of the new
    // unit are loaded with it. The callback captures this, hence the wrapping in whileAlive().
    AssetFileUtils::prepareAssets(files, board.whileAlive([this](const AssetToken& granted) {
        token = granted;
        updateUnitImage();
    }));
}

void HomeUnitImage::clipToMask()
{
    // The reference keeps the mask alive between its removal from the parent and its handover to
    // the clipping node.
    engine::Ref<engine::Node> mask = board.find(UNIT_MASK);
    mask->removeFromParent();
    auto clip = engine::ClippingNode::create(mask);
    clip->setAlphaThreshold(MASK_THRESHOLD);
    // The clip takes over the z-order of the sprite, so the picture keeps its depth among the
    // board's nodes.
    board.root->addChild(clip, sprite->getLocalZOrder());
    clip->addChild(sprite);
}

void HomeUnitImage::updateUnitImage()
{
    unit = choose();
    auto* background = board.find<engine::Sprite>(UNIT_ELEMENT);
    // The unit's picture is loaded with its own token, which renew() may replace. The backgrounds
    // are requested by getRequiredAssets() and go with the board's token.
    sprite->setVisible(unit && showPicture(sprite, token, unit->getImagePath()));
    background->setVisible(unit && showPicture(background, board.token, getElementBackground(*unit)));

    const bool canTransform = unit && !getFormAfter(*unit).empty();
    board.show({ TRANSFORM }, canTransform);
    // The way forward takes precedence: a unit that has both a later and an earlier form shows
    // only the first button, so the two never overlap.
    board.show({ TRANSFORM_BACK }, unit && !canTransform && !getFormBefore(*unit).empty());
}

void HomeUnitImage::changeForm(const std::string& unitMasterId, bool isTransformed)
{
    MenuSound::play(MenuSound::DECIDE01);
    // A chosen unit has its id overwritten, and on the way forward its old id is saved first for
    // getFormBefore(). For a leader only the form is stored and the deck is untouched: if A turns
    // into B, B is saved, and going back clears it, so choose() falls back to A.
    if (findChosen()) {
        if (isTransformed)
            UserSettings::setHomeImageUnitBeforeTransformation(unit->getID());
        UserSettings::setHomeImageUnitMasterId(unitMasterId);
    } else if (isTransformed)
        UserSettings::setHomeImageTransformUnitMasterId(unitMasterId);
    else
        UserSettings::clearHomeImageTransformationUnitId();
    updateUnitImage();
    DoubleTapCover::lay(*board.root); // both buttons lie in one place
}

void HomeUnitImage::speak() const
{
    auto voices = unit ? UnitProfileMaster::getVoicesOf(unit->getID()) : nullptr;
    if (!voices)
        return;
    std::vector<std::string> lines = voices->getCommentVoices();
    std::ranges::copy(voices->getPassionVoices(), std::back_inserter(lines));
    if (lines.empty())
        return;

    // With three lines the bounds are 0 and 2. The check for an empty list above keeps the upper
    // bound from becoming -1.
    const int chosen = Random::getInstance()->getRandomInt(0, static_cast<int>(lines.size()) - 1);
    ProfileVoiceEngine::getInstance()->say(token, lines[chosen]);
    // If no voice is sounding after say(), the music must not be lowered, because no line would
    // end and bring it back.
    if (SoundCore::getInstance()->isEmpty(SoundCore::PROFILE_VOICE))
        return;
    SoundCore::getInstance()->setRemoveCompletionCallback(SoundCore::PROFILE_VOICE, bringMusicBackAfterLastLine);
    BgmEngine::getInstance()->changeVolume(MUSIC_UNDER_VOICE, DUCK_SECONDS);
}

}
