/*
 * Leads from a quest picked in a list to the screen that comes next. A quest with a supporter of
 * its own goes straight to the confirm screen. Any other waits for a running renewal of friends
 * and supporters, and goOn() then chooses between picking a supporter and the choice of play mode.
 * The latter comes back to chooseSupporter() when the player rides alone.
 */
#include "game/screens/quest/pickedQuest.h"

#include "engine/actions/Actions.h"
#include "game/master/quests/QuestMaster.h"
#include "game/screens/home/HomeScene.h"
#include "game/screens/quest/PlayModeSelectLayer.h"
#include "game/screens/quest/QuestConfirmLayer.h"
#include "game/screens/quest/QuestSupporterLayer.h"
#include "game/screens/quest/QuestSupporterRequestManager.h"
#include "game/screens/quest/questRefusals.h"
#include "game/screens/quest/world/KiokuSectionListScene.h"
#include "game/userdata/UserData.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using engine::Node;
using engine::runningSceneAs;

namespace {

bool offersSupporters(const QuestMaster& quest)
{
    return !quest.getFbsQuest().is_supporter_disabled() && quest.getFbsQuest().specific_deck().empty()
        && UserData::getInstance()->isSupporterAndSpecialQuestUnlocked();
}

void goOn(Node& list, const QuestChoice& choice)
{
    if (!choice.allowsRoom(*choice.quest))
        return chooseSupporter(list, choice);
    // A quest that can also be ridden alone isn't stopped here, as PlayModeSelectLayer offers the
    // tutorial once the player chooses company. The tutorial quest itself is exempt, or it could
    // never be begun.
    const bool mustLearnFirst = choice.quest->getPlayType() == QuestMaster::PlayType::MULTI
        && choice.quest->getID() != UserData::MULTIPLAY_TUTORIAL_QUEST_ID
        && !UserData::getInstance()->isMultiPlayTutorialQuestCleared();
    if (mustLearnFirst)
        return offerMultiplayTutorial(nullptr, goToMultiplayTutorial);
    PlayModeSelectLayer::open(list, choice);
}

}

void openPickedQuest(Node& list, const QuestChoice& choice)
{
    if (!choice.quest->getDefaultSupporterUnitId().empty())
        return QuestConfirmLayer::open(&list, choice);
    // The list may be closed while the loading layer is up, so the way on is taken only if it is
    // still alive.
    QuestSupporterRequestManager::getInstance()->waitForRefresh(whileAlive(&list, [choice, &list] {
        UserSettings::refreshLastSupportedAt();
        goOn(list, choice);
    }));
}

void chooseSupporter(Node& opener, const QuestChoice& choice, bool hidesOpener)
{
    // Where no supporters are offered, the confirm screen follows directly. hidesOpener has the
    // same meaning on both ways: the next screen takes the opener's place instead of lying over
    // it.
    const bool offersThem = offersSupporters(*choice.quest);
    if (offersThem && hidesOpener)
        QuestSupporterLayer::openInPlaceOf(opener, choice);
    else if (offersThem)
        QuestSupporterLayer::open(opener, choice);
    else if (hidesOpener)
        QuestConfirmLayer::openInPlaceOf(&opener, choice);
    else
        QuestConfirmLayer::open(&opener, choice);
}

// What else waits at home doesn't come over the quests.
void goToMultiplayTutorial()
{
    HomeScene::returnToHome([](HomeScene& home) {
        home.setIsShowQuestSection(true);
        home.setOutOfControlStateStart(true);
        home.runAction(engine::actions::call([&home] { home.showSpecialQuestMenuWithoutAnimation(); }));
    });
}

bool goHomeFromMemories(ModalLayer& screen)
{
    auto* memories = runningSceneAs<KiokuSectionListScene>();
    // False if another scene is running, and the screen is left alone then.
    return memories && memories->goBackToHomeSceneFromModalLayer(&screen);
}

}
