/*
 * Counts down to the timeout of the current duel and pops the scene when it has passed or the
 * player taps. init reads the timeout once, then onEnter and a timer refresh the label. Both ways
 * out share isClosing, so that the scene is popped once.
 */
#include "game/screens/duel/profile/DeathPartyLimitScene.h"

#include "engine/text/Label.h"
#include "game/assets/assetPath.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/duel/widgets/duelParts.h"
#include "game/ui/UIUtil.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Time.h"

namespace korvan {

using namespace engine;

void DeathPartyLimitScene::getRequiredAssets(AssetNames& files)
{
    addAssets(files, Resources::Layout::DeathPartyLimit);
}

bool DeathPartyLimitScene::init(const AssetToken& token)
{
    constexpr int TIME = 2;
    if (!SceneBase::init(token))
        return false;
    const auto duel = UserData::getInstance()->getDeathPartyCurrent();
    // Without a duel the timeout is 0, long past, so the first update closes the scene.
    timeout = duel ? duel->getMatchingTimeout() : 0;
    auto* layout = addScreenLayout(*this, token, Resources::Layout::DeathPartyLimit, 1);
    timeLabel = layout->child<Label>(TIME);
    addListener({ .onBegan = [](const Touch&) { return true; },
        .onEnded =
            [this](const Touch&) {
                if (isClosing)
                    return;
                MenuSound::play(MenuSound::DECIDE01);
                close();
            } });
    schedule("updateTimeLabel", 1, [this] { updateTimeLabel(); });
    return true;
}

void DeathPartyLimitScene::onEnter()
{
    SceneBase::onEnter();
    // Fills the label at once rather than after the first second. In init it would be too early,
    // since popScene could then hit the scene before this one.
    updateTimeLabel();
}

// However the player leaves, the music that the letter has lowered comes back.
void DeathPartyLimitScene::onExit()
{
    restoreMusic();
    SceneBase::onExit();
}

void DeathPartyLimitScene::updateTimeLabel()
{
    const long remaining = timeout - Time::now();
    timeLabel->setString(UIUtil::delimitColonTime(remaining));
    if (remaining < 0 && !isClosing)
        close();
}

void DeathPartyLimitScene::close()
{
    // A second popScene would take away the scene below, so the callers check this flag first.
    isClosing = true;
    Director::getInstance().popScene();
}

}
