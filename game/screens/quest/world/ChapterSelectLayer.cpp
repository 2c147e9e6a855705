/*
 * Builds one page from a layout: scenery at the back, plates in numbered slots, and two arrows
 * that stay off until a callback is set for them. An arrow and a swipe share that callback and
 * both go through turnPage(). Plates and swipes see the same touches, so `isSwiping` keeps a swipe
 * that ends on a plate from choosing its chapter as well.
 */
#include "game/screens/quest/world/ChapterSelectLayer.h"

#include "game/base/callIfSet.h"
#include "game/master/story/ChapterMaster.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/quest/world/loadScenery.h"
#include "game/ui/ScreenResolution.h"
#include "game/ui/UIUtil.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/widgets/Button.h"
#include "game/userdata/quests/SectionUtil.h"

namespace korvan {

using namespace engine;

namespace {

// Slots have consecutive tags from FIRST_SLOT on, so the chapter at index 2 goes into child 5.
enum PageTag { NEXT = 1, PREVIOUS = 2, FIRST_SLOT = 3 };
enum PlateTag { DESCRIPTION = 3, TITLE = 5, BUTTON = 11 };

constexpr int PALE = 128;

}

void ChapterSelectLayer::getRequiredAssets(AssetNames& files)
{
    files.insert(Resources::getPath(Resources::Layout::QuestChapter));
    files.insert(Resources::getPath(Resources::Layout::QuestSection));
}

bool ChapterSelectLayer::init(const AssetToken& token, const Chapters& chapters, const std::string& background)
{
    auto scenery = loadScenery(token, background);
    scenery->setPosition(visibleSize().center());
    addChild(scenery);

    root = addScreenLayout(*this, token, Resources::Layout::QuestChapter);
    for (int arrow : { NEXT, PREVIOUS }) {
        root->child<Button>(arrow)->setEnabled(false);
        root->child(arrow)->setVisible(false);
    }
    for (int slot = 0; slot < std::ssize(chapters); ++slot)
        addPlate(token, FIRST_SLOT + slot, chapters[slot]);

    listenForSwipes();
    return true;
}

void ChapterSelectLayer::listenForSwipes()
{
    // Negative when the finger has moved left, which leads to the next page.
    const auto getDistance = [](const Touch& touch) { return touch.location.x - touch.startLocation.x; };
    addListener({ .onBegan =
                      [this](const Touch&) {
                          // Each touch starts anew, but within a touch the flag stays set once
                          // raised. A finger that goes 60 away and comes back to 10 neither turns
                          // the page nor taps a plate.
                          isSwiping = false;
                          return takesSwipes;
                      },
        .onMoved = [=, this](const Touch& touch) { isSwiping |= std::abs(getDistance(touch)) > SWIPE_DISTANCE; },
        .onEnded =
            [=, this](const Touch& touch) {
                if (std::abs(getDistance(touch)) > SWIPE_DISTANCE)
                    turnPage(getDistance(touch) < 0 ? onNext : onPrevious);
            } });
}

void ChapterSelectLayer::addPlate(const AssetToken& token, int slot, const Chapter& chapter)
{
    // One section within its schedule is enough for the chapter to show. Otherwise the slot is
    // left empty and the later chapters keep their own slots.
    const auto& sections = chapter->getSections();
    if (std::ranges::none_of(sections, SectionUtil::checkSectionCanPlaySchedule))
        return;

    const auto plate = loadLayout(token, Resources::Layout::QuestSection);
    plate->write(TITLE, chapter->getTitle());
    plate->write(DESCRIPTION, chapter->getDescription());
    // Without this the paleness set below would not reach the texts and pictures inside the plate.
    plate->setCascadeOpacityEnabled(true);
    root->child(slot)->addChild(plate);
    // Slots are filled in ascending order, so the first plate made is the front one.
    if (!frontChapterNode)
        frontChapterNode = plate.get();

    auto* button = plate->child<Button>(BUTTON);
    button->enableCustomTouchInside(true);
    button->addTapHandler([this, chapter] {
        if (isSwiping)
            return;
        MenuSound::play(MenuSound::DECIDE01);
        callIfSet(onSelected, chapter);
    });
    // The chapter is in its time, but none of its sections can be played yet: the plate stays
    // readable at about half opacity and its button is dead.
    if (std::ranges::none_of(sections, SectionUtil::checkSectionCanPlayQuest)) {
        button->setEnabled(false);
        plate->setOpacity(PALE);
    }
}

void ChapterSelectLayer::setPrevButton(Callback callback)
{
    offerTurn(PREVIOUS, onPrevious, std::move(callback));
}

void ChapterSelectLayer::setNextButton(Callback callback)
{
    offerTurn(NEXT, onNext, std::move(callback));
}

// Both arrows swing to the right.
void ChapterSelectLayer::offerTurn(int arrow, Callback& kept, Callback callback)
{
    kept = std::move(callback);
    auto* button = root->child<Button>(arrow);
    button->setVisible(true);
    button->setEnabled(true);
    // The handler holds a reference to `kept`, so that has to be a member such as `onNext`; a
    // local would be gone by the time of the tap.
    button->addTapHandler([this, &kept] { turnPage(kept); });
    UIUtil::runSwingRepeatedly(button, true);
}

void ChapterSelectLayer::turnPage(const Callback& turn) const
{
    MenuSound::play(MenuSound::DECIDE01);
    callIfSet(turn);
}

void ChapterSelectLayer::onEnterTransitionDidFinish()
{
    Layer::onEnterTransitionDidFinish();
    // Until the page has fully entered, touches are turned down, so a swipe can't turn it in the
    // middle of a transition.
    takesSwipes = true;
}

}
