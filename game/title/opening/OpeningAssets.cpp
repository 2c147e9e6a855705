/*
 * Works out which files the opening and its battle need and fetches them, locking touches while a
 * download runs. prepareBattleAssets sets up the quest, gathers the names and passes them to
 * prepareAssets, which hands over the files at once, asks for storage or waits for a download's
 * answer. The granted token is kept in the manager, since later steps find their pictures and
 * sounds through it. The quest must be set before this begins.
 */
#include "engine/input/Input.h"
#include "game/app/loading/AsyncResourceLoader.h"
#include "game/app/loading/describeStorageShortage.h"
#include "game/assets/AutoAsset.h"
#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/base/callIfSet.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/scene/BikeLoadingScene.h"
#include "game/title/OpeningManager.h"
#include "game/ui/ZOrder.h"
#include "game/ui/dialogs/CommonDialog.h"

namespace korvan {

using namespace engine;

namespace {

void showStorageDialog(int64_t missingBytes, const std::function<void()>& retry)
{
    auto dialog = CommonDialog::createNotice(nullptr, describeStorageShortage(missingBytes), retry);
    dialog->setOkButtonString(tableText("dialog_retry_button"));
    dialog->show(ZOrder::TOP);
}

}

void OpeningManager::prepareAssets(const AssetNames& files, const AssetCallbacks& callbacks, bool keepsTouches)
{
    // A request may be refused from inside the call, and then there is no download to lock the touches for.
    auto hasEnded = std::make_shared<bool>(false);
    // Touches come back before the caller hears the result, on failure too, so whatever the
    // callback opens can be used at once. Switching them on does no harm to a request that never
    // locked them.
    auto onDone = [callbacks, hasEnded](bool succeeded, AssetToken token) {
        *hasEnded = true;
        Input::getInstance().setEnabled(true);
        if (succeeded)
            callIfSet(callbacks.onReady, std::move(token));
        else
            callIfSet(callbacks.onFailure);
    };

    int64_t shortage = 0;
    auto* assets = autoasset::AutoAsset::getInstance();
    const auto priority = autoasset::Dispatcher::PRIORITY_SCREEN;
    // A token means there is nothing to wait for, and onReady is called before this returns.
    // Without one, a shortage above 0 brings up the dialog, whose retry runs the whole request
    // again with its own copies of the names and callbacks, since it outlives this call. Otherwise
    // the answer comes through onDone.
    if (AssetToken token = assets->requestAssets(files, priority, &shortage, callbacks.onProgress, onDone))
        callIfSet(callbacks.onReady, std::move(token));
    else if (shortage > 0)
        showStorageDialog(shortage, [=] { prepareAssets(files, callbacks, keepsTouches); });
    else if (!keepsTouches && !*hasEnded)
        Input::getInstance().setEnabled(false);
}

void OpeningManager::getRequiredAssets(AssetNames& files)
{
    using Animation = Resources::QAV;
    using Particle = Resources::Particle;
    using Background = Resources::Background;
    using Image = Resources::Image;
    using Music = Resources::Music;
    using Sound = Resources::Sound;

    // The battle
    addAssets(files, Animation::GodRay, Animation::DiamondDust01, Animation::DiamondDust02, Animation::Noise,
        Animation::Lost2, Image::BgCrystalBridgeMorningIcePillar1, Music::Stage15, Sound::WorldRewrite,
        Sound::OpeningIcetower);

    // The pictures before and after it
    addAssets(files, Background::OpLirelo1, Background::OpLirelo2, Background::OpLirelo3, Background::CrystalMainVisual,
        Background::CrystalMainVisualZoomin, Image::OpeningTelop1_1, Image::OpeningTelop1_2, Image::OpeningTelop1_3,
        Image::OpeningTelop2_1, Image::OpeningTelop2_2, Image::OpeningTelop2_3, Sound::VoiceLireloOpening01,
        Sound::VoiceLireloOpening02, Sound::VoiceLireloOpening03);

    // The titles that it leads to
    addAssets(files, Animation::TitleScreenBack, Animation::TitleScreenFront, Animation::TitleWaveMid,
        Animation::TitleWaveOver, Animation::TitleWaveUnder, Particle::Glitter, Particle::Piece1, Particle::Piece2,
        Background::Bg0260, Background::WithSecond, Background::Bg0020Sepia, Image::WithSecondShadow,
        Image::OpeningTelop3_1, Image::OpeningTelop3_2, Music::WithFirstTitle, Music::WithSecondTitle);
}

// On the title's road there is no loading scene: the title shows the progress, and the battle follows at once.
void OpeningManager::prepareBattleAssets(Callback onReady, std::function<void(float)> onProgress, Callback onFailure)
{
    auto* state = BikeState::getInstance();
    // A quest that can't be set up fails here, before a single file is asked for.
    if (!state->initializeQuest(quest, false))
        return onFailure();
    state->setIsHostQuest(true);
    quest->preloadStageMasters();

    AssetNames files;
    getRequiredAssets(files);
    AssetNames later;
    files.merge(BikeLoadingScene::getEveryAsset(later));
    // The token is stored first because loadIntoMemory reads it from the member, and the loader is
    // in place before onReady lets the battle go on. `later` is captured by copy, as this function
    // may have returned long before a download ends.
    const auto onGranted = [this, later, onReady](const AssetToken& granted) {
        token = granted;
        asyncResourceLoader = BikeLoadingScene::loadIntoMemory(token, later, {});
        onReady();
    };
    prepareAssets(files, { std::move(onProgress), onGranted, std::move(onFailure) });
}

}
