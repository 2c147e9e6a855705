/*
 * Fills an artifact page with its values, skill, picture and footer, adds a favourite heart on
 * request, and decides what a touch does. A touch on the picture opens the full screen as soon as
 * the finger comes down, while one elsewhere is only noted and closes the page on release. The
 * page, the artifact and the token belong to the base class, whose init therefore runs first.
 */
#include "game/screens/units/artifacts/ArtifactStatusLayer.h"

#include "game/base/StringResource.h"
#include "game/base/callIfSet.h"
#include "game/master/skills/SkillMaster.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/units/artifacts/ArtifactStatusFullScreenScene.h"
#include "game/screens/units/artifacts/artifactTags.h"
#include "game/ui/UIUtil.h"
#include "game/ui/units/FavoriteHeart.h"
#include "game/ui/units/skillTexts.h"
#include "game/userdata/units/Artifact.h"

namespace korvan {

using namespace engine;
using namespace artifactTags;

namespace {
constexpr float CROSS_FADE_SECONDS = 0.2f;
}

void ArtifactStatusLayer::getRequiredAssets(AssetNames& files)
{
    ArtifactPageLayer::getRequiredAssets(files);
    FavoriteHeart::getRequiredAssets(files);
}

bool ArtifactStatusLayer::init(const AssetToken& assets, const Shown& shown, bool withFavoriteButtons)
{
    if (!ArtifactPageLayer::init(assets, shown))
        return false;
    showStatus();
    showSkill();
    showPicture(PICTURE);
    showFooter();
    // Without the buttons `heart` stays null, which beginTouch has to allow for.
    if (withFavoriteButtons)
        addFavoriteHeart();

    addListener({
        .swallows = true,
        .onBegan = [this](const Touch& touch) { return beginTouch(touch.location); },
        .onEnded =
            [this](const Touch&) {
                // Both flags are reset before the callback runs, since onClosed may take this
                // layer away.
                isTouching = false;
                if (std::exchange(closesOnRelease, false))
                    callIfSet(onClosed);
            },
        .onCancelled = [this](const Touch&) { isTouching = closesOnRelease = false; },
    });
    return true;
}

void ArtifactStatusLayer::showStatus()
{
    show(STATUS_FRAME);
    // Each pair joins a text node with its value, and all three go through the same number format.
    for (auto [tag, value] :
        { std::pair{ HP, artifact->getMaxHp() }, { ATTACK, artifact->getAttack() }, { HEAL, artifact->getHeal() } })
        write(tag, tableText("unit_artifact_status_num", value));
}

void ArtifactStatusLayer::showSkill()
{
    show(SKILL_FRAME);
    show(DESCRIPTION_FRAME);
    const auto& master = artifact->getArtifactMaster();
    // Without a master there is no skill either. The name is written in both cases, but the
    // skill's description only where there is a skill.
    const auto skill = master ? master->getSkillMaster() : nullptr;
    write(SKILL_NAME, nameOrNone(skill));
    if (skill)
        write(SKILL_DESCRIPTION, skill->getDescription());
    write(DESCRIPTION, master ? master->getDescription() : "");
}

void ArtifactStatusLayer::showFooter()
{
    show(FOOTER_FRAME);
    show({ DETAILS.number, DETAILS.races });
    detailPage::showNumber(*page, DETAILS, artifact->getArtifactMasterId());
    detailPage::showRaces(*page, DETAILS, artifact->getRaceMasterIds(), "・");
}

void ArtifactStatusLayer::addFavoriteHeart()
{
    // The ID is copied into the lambda, so a wish can be made without reaching back to the layer.
    // Marking an artifact with the ID "12" gives { "12": true } under target_artifacts.
    auto makeWish = [id = artifact->getID()](bool isFavorite) -> FavoriteHeart::Wish {
        return { "target_artifacts", json::object({ { id, isFavorite } }) };
    };
    heart = FavoriteHeart::addTo(*page, { MARK_FAVORITE, UNMARK_FAVORITE }, token, artifact->getFavorite(), makeWish);
    // Looks up onFavoriteChanged at the moment of the change, so the owner may set it after
    // creating the layer.
    heart->onChanged = [this] { callIfSet(onFavoriteChanged); };
}

bool ArtifactStatusLayer::beginTouch(Point location)
{
    // Refuses a second finger, any touch while the heart is sending, and touches on the heart
    // itself, which must not close the page.
    if (isTouching || (heart && (heart->isSending() || heart->containLocation(location))))
        return false;
    isTouching = true;
    // With the full screen disabled, a tap on the picture closes the page like any other.
    if (fullScreenEnabled && UIUtil::containLocation(page->child(PICTURE_AREA), location))
        openFullScreen();
    else
        closesOnRelease = true;
    return true;
}

void ArtifactStatusLayer::openFullScreen()
{
    MenuSound::play(MenuSound::DECIDE01);
    Director::getInstance().pushScene(
        ArtifactStatusFullScreenScene::create(token, artifact), Transition::crossFade(CROSS_FADE_SECONDS));
}

}
