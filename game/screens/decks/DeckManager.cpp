#include "game/screens/decks/DeckManager.h"

#include "engine/scene/Director.h"
#include "game/assets/AssetFileUtils.h"
#include "game/assets/AssetPreloader.h"
#include "game/base/callIfSet.h"
#include "game/screens/decks/UnitOrganizationArtifactSelectionScene.h"
#include "game/screens/decks/UnitOrganizationBikeSelectScene.h"
#include "game/screens/decks/UnitOrganizationTopScene.h"
#include "game/screens/decks/UnitOrganizationUnitSelectionScene.h"
#include "game/screens/decks/saveDecks.h"
#include "game/screens/home/HomeScene.h"
#include "game/ui/header/HeaderNode.h"
#include "game/userdata/UserData.h"
#include "game/userdata/decks/DeckBox.h"

namespace korvan {

using namespace engine;

namespace {

// Does nothing when the scene that asked has gone while the files came.
template <class Screen, class Params>
void prepareAndPush(const AssetNames& files, const Params& params, const std::function<void(bool)>& onOpened = {})
{
    AssetFileUtils::prepareAssets(files, whileAlive(runningScene(), [=](const AssetToken& token) {
        const auto screen = Screen::create(token, params);
        Director::getInstance().pushScene(screen);
        callIfSet(onOpened, screen != nullptr);
    }));
}

}

void DeckManager::reset()
{
    nextMove = {};
    shouldUpdateDeck = false;
}

void DeckManager::moveInNextFrame(Callback move)
{
    nextMove = std::move(move);
    agenda.once("move", 0, [this] { callIfSet(std::exchange(nextMove, nullptr)); });
}

void DeckManager::pushDeckTopScene(UnitOrganizationTopParams params, std::function<void(bool)> onOpened)
{
    moveInNextFrame([=] {
        AssetNames files;
        UnitOrganizationTopScene::getRequiredAssets(files);
        UnitOrganizationTopScene::getRequiredContentAssets(files, params.getQuest());
        prepareAndPush<UnitOrganizationTopScene>(files, params, onOpened);
    });
}

template <class Screen, class Params> void DeckManager::pushSelection(const Params& params)
{
    moveInNextFrame([params] {
        AssetNames files;
        Screen::getRequiredAssets(files);
        Screen::getRequiredContentAssets(files);
        prepareAndPush<Screen>(files, params);
    });
}

void DeckManager::pushUnitSelectScene(UnitOrganizationSelectParams params)
{
    pushSelection<UnitOrganizationUnitSelectionScene>(params);
}

void DeckManager::pushArtifactSelectScene(UnitOrganizationSelectParams params)
{
    pushSelection<UnitOrganizationArtifactSelectionScene>(params);
}

void DeckManager::pushBikeSelectScene(UnitOrganizationSelectParams params)
{
    pushSelection<UnitOrganizationBikeSelectScene>(params);
}

void DeckManager::popScene()
{
    moveInNextFrame([] { Director::getInstance().popScene(); });
}

void DeckManager::returnToHome()
{
    moveInNextFrame([] { HomeScene::returnToHome(); });
}

void DeckManager::pushDeckRequest(Callback onSaved, Callback onFailed)
{
    moveInNextFrame([=, this] { shouldUpdateDeck ? sendDecks(onSaved, onFailed) : callIfSet(onSaved); });
}

void DeckManager::closeWithChange()
{
    shouldUpdateDeck = true;
    popScene();
}

void DeckManager::addWayHome(HeaderNode& header, bool isInRoom)
{
    header.setHomeVisibility(!isInRoom);
    header.setOnHomeButtonClicked([this] {
        shouldUpdateDeck = true;
        pushDeckRequest([this] { returnToHome(); });
        return true;
    });
}

void DeckManager::sendDecks(const Callback& onSaved, const Callback& onFailed)
{
    const auto finish = [=, this] {
        shouldUpdateDeck = false;
        AssetPreloader::executeDecksPreload();
        callIfSet(onSaved);
    };
    saveDecks(UserData::getInstance()->getDeckJsonForRequest(), DeckBox::getIdOfDeck(currentSelectDeckIndex),
        whileAlive(runningScene(), finish), whileAlive(runningScene(), [onFailed] { callIfSet(onFailed); }));
}

}
