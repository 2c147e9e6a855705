/*
 * Shows one artifact's details as a screen of its own, with a header for going back and a page for
 * the content. show prepares the files, creates the scene and gives it a callback that pops it.
 * The header's button, the page and the Android back key all end in close, which runs that
 * callback at most once.
 */
#include "game/screens/units/ArtifactStatusScene.h"

#include "game/app/openScreen.h"
#include "game/base/callIfSet.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/units/artifacts/ArtifactStatusFullScreenScene.h"
#include "game/screens/units/artifacts/ArtifactStatusLayer.h"
#include "game/ui/units/detailFrame.h"
#include "game/userdata/units/Artifact.h"

namespace korvan {

using namespace engine;

void ArtifactStatusScene::show(
    const Shown& artifact, bool withFavoriteButtons, Callback onFavoriteChanged, Transition transition)
{
    // The arguments are captured as copies, so the function doesn't depend on the references that
    // show was given.
    openScreen(filesOf<ArtifactStatusScene>(artifact), [=](const AssetToken& token) {
        auto scene = create(token, artifact, withFavoriteButtons);
        scene->setCallback([] { Director::getInstance().popScene(); });
        scene->setFavoriteCallback(onFavoriteChanged);
        Director::getInstance().pushScene(scene, transition);
    });
}

void ArtifactStatusScene::getRequiredAssets(AssetNames& files)
{
    ArtifactStatusFullScreenScene::getRequiredAssets(files);
    ArtifactStatusLayer::getRequiredAssets(files);
}

void ArtifactStatusScene::getRequiredContentAssets(AssetNames& files, const Shown& artifact)
{
    ArtifactStatusLayer::getRequiredContentAssets(files, artifact);
}

Ref<ArtifactStatusScene> ArtifactStatusScene::create(
    const AssetToken& token, const Shown& artifact, bool withFavoriteButtons)
{
    return engine::create<ArtifactStatusScene>(token, artifact, withFavoriteButtons);
}

Ref<ArtifactStatusScene> ArtifactStatusScene::create(
    const AssetToken& token, const std::shared_ptr<ArtifactMaster>& master)
{
    // With only a master at hand, an artifact is made from its id so that the same page can show
    // it.
    return create(token, Artifact::create(master->getId()));
}

bool ArtifactStatusScene::init(const AssetToken& token, const Shown& artifact, bool withFavoriteButtons)
{
    if (!SceneBase::init(token))
        return false;

    header = detailFrame::addTo(*this, token);
    header->setOnBackButtonClicked([this] { return close(); });

    page = add(ArtifactStatusLayer::create(token, artifact, withFavoriteButtons), detailFrame::PAGE_Z);
    page->onClosed = [this] {
        // The sound is tied to the callback, so a page that has nothing to close stays silent.
        if (closeCallback)
            MenuSound::play(MenuSound::CANCEL);
        close();
    };
    page->onFavoriteChanged = [this] { callIfSet(favoriteCallback); };
    return true;
}

void ArtifactStatusScene::setBackButtonVisible(bool visible)
{
    // The three go together: while the button is hidden, the page's full screen and the Android
    // key are off as well.
    header->setVisible(visible);
    page->setFullScreenEnabled(visible);
    setAndroidBackKeyEnabled(visible);
}

// A dialog over the page gets the key first.
void ArtifactStatusScene::onAndroidBackKeyPressed()
{
    if (isShowingDialog())
        return SceneBase::onAndroidBackKeyPressed();
    if (isBackKeyAllowed())
        close();
}

bool ArtifactStatusScene::close()
{
    if (!closeCallback)
        return false;
    // The callback is emptied before it runs. A second press during the closing then finds none
    // and returns false instead of popping another scene.
    std::exchange(closeCallback, nullptr)();
    return true;
}

}
