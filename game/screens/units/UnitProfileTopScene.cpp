/*
 * Shows the profiles as a book with a count of those gained, and opens the page of the one
 * pressed. The list holds a unit for each profile, but pictures are fetched only for those that
 * the player knows at least in part. Going to a page pauses the book's listeners, and coming back
 * passes through onEnter(), which also restores the music. The back callback must be set before
 * the player can leave, so open() hands it over while the scene is being made.
 */
#include "game/screens/units/UnitProfileTopScene.h"

#include "game/app/ScreenFrame.h"
#include "game/app/openScreen.h"
#include "game/base/callIfSet.h"
#include "game/master/owned/Unit2.h"
#include "game/master/profiles/UnitProfileMaster.h"
#include "game/platform/sound/MenuSound.h"
#include "game/platform/sound/voices/ProfileVoiceEngine.h"
#include "game/screens/units/book/UnitProfileBoxLayer.h"
#include "game/screens/units/book/UnitProfileDetailScene.h"
#include "game/screens/units/book/createBookUnit.h"
#include "game/userdata/UserData.h"

namespace korvan {

using namespace engine;

namespace {

constexpr ScreenFrame FRAME{
    .title = Resources::Image::HeaderLabel0140,
    .layout = Resources::Layout::UnitDictionary,
};

enum Tag { COUNT = 6, LIST = 7 };

// Each has an id of its own, as the list wants it.
UnitProfileBoxLayer::Units createUnits()
{
    UnitProfileBoxLayer::Units units;
    for (const auto& profile : UnitProfileMaster::getAll(false)) {
        units.push_back(createBookUnit(profile->getId()));
        // The unit is already in the list, so its index is the size less one: the first gets "0",
        // the second "1".
        units.back()->setID(std::to_string(units.size() - 1));
    }
    return units;
}

}

void UnitProfileTopScene::open(Callback onBack)
{
    // The lambda keeps its own copy of onBack, since it runs only once the files are there and
    // open() may have returned by then.
    openScreen(filesOf<UnitProfileTopScene>(), [onBack](const AssetToken& token) {
        const auto book = engine::create<UnitProfileTopScene>(token);
        book->setBackCallback(onBack);
        return book;
    });
}

void UnitProfileTopScene::getRequiredAssets(AssetNames& files)
{
    ProfileControlableSceneBase::getRequiredAssets(files);
    UnitProfileBoxLayer::getRequiredAssets(files);
    UnitProfileDetailScene::getRequiredAssets(files);
    FRAME.addAssets(files);
}

void UnitProfileTopScene::getRequiredContentAssets(AssetNames& files)
{
    UnitProfileBoxLayer::Units known;
    for (const auto& profile : UnitProfileMaster::getAll(false)) {
        auto unit = std::make_shared<Unit2>(profile->getId(), 1, 1, 0);
        // Unlike the choice for the home, this also takes units that are known only in part, as
        // the book has something to show of them. The rest stay in the list, but no picture is
        // asked for them here.
        if (unit->getGainedProfileStatus() != Unit2::NOT_GAINED)
            known.push_back(std::move(unit));
    }
    UnitProfileBoxLayer::getRequiredContentAssets(files, known);
}

bool UnitProfileTopScene::init(const AssetToken& assets)
{
    if (!ProfileControlableSceneBase::init(assets))
        return false;
    auto [layout, header] = FRAME.build(*this, token);
    header->setOnBackButtonClicked([this] {
        // With a dialog open it returns before the callback, so the opener isn't told that the
        // book is being left.
        if (isShowingDialog())
            return true;
        callIfSet(backCallback);
        return false;
    });

    // The count takes in the forms that the list leaves out.
    auto units = createUnits();
    // With 12 gained among 300 profiles it reads "12/300". The second number is the length of the
    // whole list as createUnits() made it.
    layout->write(
        COUNT, fmt::format("{}/{}", UserData::getInstance()->getGainedUnitProfileCountFromUnits(units), units.size()));
    const auto box = UnitProfileBoxLayer::create(token, childOf<FastScrollView>(layout->child(LIST), 1), units);
    box->setOnUnitPressed([this](const Unit& unit) { goToStatus(unit); });
    // A long press does the same as a press; the true is the answer that the list's handler has to
    // give.
    box->setOnUnitLongPressed([this](const Unit& unit) {
        goToStatus(unit);
        return true;
    });
    addControls(*layout, box);

    contents.push_back(layout);
    fadeContents.push_back(box);
    setUpAnimation();
    return true;
}

// Whichever way a page was left, a voice may have lowered the music.
void UnitProfileTopScene::onEnter()
{
    ProfileControlableSceneBase::onEnter();
    ProfileVoiceEngine::getInstance()->offMuteBgm();
}

void UnitProfileTopScene::onAndroidBackKeyPressed()
{
    callIfSet(backCallback);
    ProfileControlableSceneBase::onAndroidBackKeyPressed();
}

// The book listens again when it is back.
void UnitProfileTopScene::goToStatus(const Unit& unit)
{
    // Paused before the page's files are fetched, or a second tap in the meantime would open a
    // second page.
    setListenersPausedInSubtree(true);
    MenuSound::play(MenuSound::DECIDE01);
    UnitProfileDetailScene::open(unit, UnitProfileDetailScene::OverTheBook);
}

}
