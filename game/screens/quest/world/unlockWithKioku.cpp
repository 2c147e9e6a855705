/*
 * Opens a section for memories: unlockWithKioku compares the balance with the price, ask sends the
 * request, and the answer leads to burstLock, to onEnded(false) or to offerRetry, which can lead
 * back to ask. The KiokuUnlock is copied into the closures on this way, so the caller's struct
 * needn't outlive the call. The server's answer alone doesn't count as success; the player's data
 * must show the section as open.
 */
#include "game/screens/quest/world/unlockWithKioku.h"

#include "engine/timeline/QAVNode.h"
#include "game/assets/assetPath.h"
#include "game/master/story/SectionMaster.h"
#include "game/net/GameServerRequest.h"
#include "game/platform/sound/MenuSound.h"
#include "game/platform/sound/SoundCore.h"
#include "game/screens/quest/world/KiokuSectionDialog.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/dialogs/offerRetry.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/userdata/UserData.h"
#include "game/userdata/quests/UnlockSection.h"

namespace korvan {

using namespace engine;

namespace {

constexpr int EFFECT_Z = 2147483646;

// Declared ahead because offerRetry and ask call each other.
void ask(const KiokuUnlock& unlock);

// False as well when the player has no record of opened sections at all.
bool isUnlocked(const std::string& sectionId)
{
    const auto opened = UserData::getInstance()->getUnlockSection();
    return opened && opened->isUnlockSection(sectionId);
}

// Until it has played, no touch gets through.
void burstLock(const KiokuUnlock& unlock)
{
    const auto shield = ModalLayer::create();
    shield->setOpacity(0);
    shield->setAndroidBackButtonEnabled(false);
    shield->show();
    const auto finish = [unlock, shield = shield.get()] {
        shield->dismiss();
        unlock.onEnded(true);
    };

    SoundCore::getInstance()->playEffect(assetPath(unlock.token, Resources::Sound::UnlockSection));
    const auto burst = QAVNode::create(assetPath(unlock.token, Resources::QAV::AnotherWorldQuestUnlock));
    // Without the animation no event would ever come to lift the shield, so both steps are taken
    // here at once: first the lock goes, then the shield.
    if (!burst) {
        unlock.onUnlocked();
        return finish();
    }
    burst->setPosition(unlock.place);
    burst->getAnimation().AddEventHandler("unlock", unlock.onUnlocked);
    burst->getAnimation().AddEventHandler("end", [finish, burst = burst.get()] {
        burst->removeFromParent();
        finish();
    });
    unlock.host->addChild(burst, EFFECT_Z);
}

// A call that got no answer may only be tried again; a refusal may also be left at that.
void offerRetry(const KiokuUnlock& unlock, const std::vector<GameServerError>& errors)
{
    auto dialog = CommonDialog::create(unlock.token, getRetryText(errors));
    dialog->setCancelable(!errors.empty());
    dialog->setDismissedCallback([unlock] { unlock.onEnded(false); });
    // The callback is swapped before the dialog is dismissed. Otherwise the dismissal would run
    // the old one and report the end, although another try is about to start.
    dialog->setOkCallback([unlock, dialog = dialog.get()] {
        dialog->setDismissedCallback([unlock] { ask(unlock); });
        dialog->dismiss();
    });
    dialog->show();
}

void ask(const KiokuUnlock& unlock)
{
    MenuSound::play(MenuSound::DECIDE02);
    auto request = std::make_shared<GameServerRequest>("kioku/unlock_section");
    request->addParam("section_master_id", unlock.sectionId);

    // Both handlers are tied to the host, which the burst is added to; an answer that comes after
    // it has gone is dropped.
    const auto onAnswer = whileAlive(unlock.host, [unlock](GameServerRequest&) {
        if (isUnlocked(unlock.sectionId))
            burstLock(unlock);
        else
            unlock.onEnded(false);
    });
    const auto onFailure = whileAlive(unlock.host, [unlock](GameServerRequest& failed) {
        // The errors are copied out now, since the dialog may be wanted only after this handler
        // has returned and the request is known here just by reference.
        const auto retry = [unlock, errors = failed.getErrors()] { offerRetry(unlock, errors); };
        failed.handleErrors(whileAlive(unlock.host,
                                [=](bool isHandled) {
                                    if (isHandled)
                                        unlock.onEnded(false);
                                    else
                                        retry();
                                }),
            unlock.returnsHome, false, true);
    });
    LoadingLayer::send(request, onAnswer, onFailure);
}

}

void getUnlockAssets(AssetNames& files)
{
    addAssets(files, Resources::QAV::AnotherWorldQuestUnlock, Resources::Sound::UnlockSection);
    KiokuSectionDialog::getRequiredAssets(files);
}

void unlockWithKioku(const KiokuUnlock& unlock)
{
    const auto section = SectionMaster::get(unlock.sectionId);
    // A price below 1 counts as 1: at a price of 0, a player with no memories gets the dialog, and
    // one with a single memory gets the request.
    if (UserData::getInstance()->getKioku() >= std::max(section->getRequiredKioku(), 1))
        return ask(unlock);
    KiokuSectionDialog::create(unlock.token, unlock.sectionId)->show();
    // Reported while the dialog is still showing; the caller doesn't wait for it to be closed.
    unlock.onEnded(false);
}

}
