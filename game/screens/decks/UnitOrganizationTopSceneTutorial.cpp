// The editor's share of the lessons about decks and about the gacha. They point at controls that the player then taps.
#include "game/master/tutorial/TutorialContentMaster.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/decks/UnitOrganizationDeckNode.h"
#include "game/screens/decks/UnitOrganizationTopScene.h"
#include "game/screens/story/lessons.h"
#include "game/ui/UIUtil.h"
#include "game/ui/header/HeaderNode.h"
#include "game/userdata/UserData.h"

namespace korvan {

using namespace engine;

namespace {

// The pages of the lessons on which the editor has its say, by the guided taps so far.
enum Page { FILL_SLOT = 2, GO_HOME = 5, GACHA_END = 6 };
// Slots count from 0, so this is the fifth and last of a party of five.
constexpr int SLOT_TO_FILL = 4;
constexpr int PARTY_SIZE = 5;

// The lesson needs a gap and somebody to put there. With five units and slots 0 to 3 taken, 5 - 4
// leaves one to choose; with four there might be none.
bool canFillSlot()
{
    const UserData* player = UserData::getInstance();
    return player->getCurrentDeck().getUnitId(SLOT_TO_FILL).empty() && player->getUnitBoxSize() >= PARTY_SIZE;
}

}

bool UnitOrganizationTopScene::shouldStartTutorial()
{
    const UserData* player = UserData::getInstance();
    const TutorialType lesson = player->getCurrentTutorialType();
    // The deck lesson is accepted on any page, the gacha's on its last page alone. startTutorial
    // relies on this and takes whatever isn't the deck lesson for that page.
    return lesson == TutorialType::DECK || (lesson == TutorialType::GACHA && player->getTutorialPage() == GACHA_END);
}

void UnitOrganizationTopScene::startTutorial()
{
    if (UserData::getInstance()->getCurrentTutorialType() == TutorialType::DECK)
        startDeckTutorial();
    else
        lessons::playStory(*this, 5, [this] { completeLocalTutorial(); });
}

// Acts on two pages of the lesson, and does nothing on the others.
void UnitOrganizationTopScene::startDeckTutorial()
{
    const int page = UserData::getInstance()->getTutorialPage();
    if (page == GO_HOME) {
        lessons::playStory(*this, 4, [this] {
            lessons::pointAt(*this, header->getHomeButtonRect(), [this] {
                MenuSound::play(MenuSound::CANCEL);
                // The same way as the header's button, so the decks are saved before the player
                // gets home.
                goHome();
            });
        });
    } else if (page == FILL_SLOT && !canFillSlot()) {
        // Without a gap or enough units the guided tap would lead nowhere, so the lesson is
        // reported and completed without it.
        sendTutorialAPI(
            "", [this](auto) { completeLocalTutorial(); }, true);
    } else if (page == FILL_SLOT) {
        lessons::playStory(*this, 1, [this] {
            // Looked up only once the story has ended, so that the slot's place on the screen is
            // the present one.
            const Node* slot = getPage(shownDeckIndex)->getUnitNodeParents()[SLOT_TO_FILL];
            lessons::pointAt(*this, UIUtil::getGlobalBoundingRect(slot), [this] {
                // Goes in below endTouch with a press made up for the slot, but isTakingTaps still
                // has its say.
                openSelection({ Slot::Unit, SLOT_TO_FILL });
            });
        });
    }
}

}
