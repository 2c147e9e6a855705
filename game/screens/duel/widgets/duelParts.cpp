/*
 * Small helpers that build a deck's leader, place the partner app's mark, foresee an exchange of
 * silver, fade the music and open the rules. They keep no state of their own. The volume changes
 * act on the shared BgmEngine, so the music stays quiet after lowerMusic until restoreMusic is
 * called.
 */
#include "game/screens/duel/widgets/duelParts.h"

#include "engine/actions/Actions.h"
#include "engine/graphics/nodes/Sprite.h"
#include "game/app/web/WebViewLayer.h"
#include "game/assets/AssetFileUtils.h"
#include "game/master/duels/DeathPartyMaster.h"
#include "game/master/owned/Unit2.h"
#include "game/platform/sound/BgmEngine.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/units/showRecordedParty.h"
#include "game/userdata/duels/duelMedals.h"

namespace korvan {

namespace {

constexpr float QUIET = 0.3f;
constexpr float FADE_SECONDS = 2;

}

std::shared_ptr<Unit2> createDuelLeader(const std::shared_ptr<DeathPartyUnits>& deck)
{
    return deck ? makeRecordedUnit(deck->getUnits()[RecordedParty::LEADER]) : nullptr;
}

bool areBothInDavozi(const DeathPartyCurrent& duel)
{
    const auto own = UserData::getInstance()->getDavozi();
    const auto opponent = duel.getOtherUserInfo();
    return own && own->isConnectedDavozi && opponent && opponent->getDavozi()->isConnectedDavozi;
}

// Each visible call adds a new sprite in the middle of the place, so call it once per place.
void showDavoziMark(engine::Node* place, const AssetToken& token, bool isVisible)
{
    place->setVisible(isVisible);
    if (!isVisible)
        return;
    const auto mark = AssetFileUtils::getSprite(token, Resources::getPath(Resources::Image::DAVOZI38));
    mark->setPosition({ place->getContentSize().width / 2, place->getContentSize().height / 2 });
    place->addChild(mark);
}

// The rule itself lives in chooseSilverMove; it is asked with silver alone, the other medals
// staying at their defaults.
bool wouldExchangeSilver(int ownSilver, int otherSilver)
{
    return chooseSilverMove({ .silver = ownSilver }, { .silver = otherSilver }, false) == SilverMove::REVERSE;
}

void blinkReverseChance(engine::Node& mark)
{
    using namespace engine::actions;
    // The mark starts transparent, so the first 0.8 seconds show nothing. One round takes 2
    // seconds, and the mark is at full strength for 0.6 of them.
    mark.setOpacity(0);
    mark.runAction(forever(sequence({ delay(0.8f), fadeIn(0.2f), delay(0.6f), fadeOut(0.2f), delay(0.2f) })));
}

void lowerMusic()
{
    BgmEngine::getInstance()->changeVolume(QUIET, FADE_SECONDS);
}

void restoreMusic()
{
    BgmEngine::getInstance()->changeVolume(1, FADE_SECONDS);
}

void showDuelHelp(const AssetToken& token, const std::string& eventId, std::function<void()> onClosed)
{
    MenuSound::play(MenuSound::DECIDE01);
    const auto event = getNamed<DeathPartyMaster>(eventId);
    // The callback is set on the layer that showPath returns, also when the event isn't found and
    // the path is empty.
    WebViewLayer::showPath(token, event ? event->getHelpPath() : "")->setOnDismissedCallback(std::move(onClosed));
}

}
