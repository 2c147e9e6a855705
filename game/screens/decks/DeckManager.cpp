/*
 * Moves between the screens of the deck editor and sends changed decks to the server. noteChange()
 * records an edit twice: in shouldUpdateDeck, which pushDeckRequest() goes by, and in `change`,
 * which saveChange() goes by. The first way of saving runs through the loading layer and handles
 * errors; the second runs quietly through HttpClient. Both set the current deck's id in the user
 * data only when the server has answered.
 */
#include "game/screens/decks/DeckManager.h"

#include "engine/scene/Director.h"
#include "game/app/SceneBase.h"
#include "game/app/openScreen.h"
#include "game/assets/AssetPreloader.h"
#include "game/base/callIfSet.h"
#include "game/net/GameServerRequest.h"
#include "game/net/HttpClient.h"
#include "game/screens/decks/UnitOrganizationTopScene.h"
#include "game/screens/decks/editor/UnitOrganizationArtifactSelectionScene.h"
#include "game/screens/decks/editor/UnitOrganizationBikeSelectScene.h"
#include "game/screens/decks/editor/UnitOrganizationUnitSelectionScene.h"
#include "game/screens/home/HomeScene.h"
#include "game/ui/header/HeaderNode.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/userdata/UserData.h"
#include "game/userdata/decks/DeckBox.h"

namespace korvan {

using namespace engine;

namespace {

// Shared by both ways of saving, so that the server gets the same parameters from either.
std::shared_ptr<GameServerRequest> describeSave(const JsonPtr& box, const std::string& currentDeckId)
{
    auto request = std::make_shared<GameServerRequest>("deck");
    request->addParam("current_deck_id", currentDeckId);
    request->addParam("deck_box", box);
    return request;
}

}

void DeckManager::reset()
{
    shouldUpdateDeck = false;
    change.forget();
}

void DeckManager::pushDeckTopScene(UnitOrganizationTopParams params, std::function<void(bool)> onOpened)
{
    const auto free = [onOpened] { callIfSet(onOpened, false); };
    const auto open = [=] {
        openScreen(Asker(free), filesOf<UnitOrganizationTopScene>(params.getQuest()), [=](const AssetToken& token) {
            // True is told only once create() has given a scene.
            const auto editor = UnitOrganizationTopScene::create(token, params);
            if (editor)
                callIfSet(onOpened, true);
            return editor;
        });
    };
    moveInNextFrame(open, free);
}

void DeckManager::pushUnitSelectScene(UnitOrganizationSelectParams params)
{
    moveInNextFrame([params] { openScreen<UnitOrganizationUnitSelectionScene>(params); });
}

void DeckManager::pushArtifactSelectScene(UnitOrganizationSelectParams params)
{
    moveInNextFrame([params] { openScreen<UnitOrganizationArtifactSelectionScene>(params); });
}

void DeckManager::pushBikeSelectScene(UnitOrganizationSelectParams params)
{
    moveInNextFrame([params] { openScreen<UnitOrganizationBikeSelectScene>(params); });
}

void DeckManager::popScene()
{
    moveInNextFrame([] { Director::getInstance().popScene(); });
}

void DeckManager::returnToHome(const Hold& free)
{
    // The callback does nothing but carry a copy of `free`, which lasts as long as the callback is
    // kept.
    HomeScene::returnToHome([free](HomeScene&) {});
}

void DeckManager::pushDeckRequest(Callback onSaved, Callback onFailed, Callback onTold)
{
    const auto finish = [=, this] {
        // Cleared only after a success, so after a failure the next call sends the decks again.
        shouldUpdateDeck = false;
        AssetPreloader::executeDecksPreload();
        callIfSet(onSaved);
    };
    const auto save = [=, this] {
        // Looked at when the move is made, so a change noted later in the same frame as the call
        // still counts. With nothing to send, onSaved comes at once.
        if (!shouldUpdateDeck)
            return callIfSet(onSaved);
        saveDecks(UserData::getInstance()->getDeckJsonForRequest(), DeckBox::getIdOfDeck(currentSelectDeckIndex),
            whileAlive(runningScene(), finish), whileAlive(runningScene(), [onFailed] { callIfSet(onFailed); }),
            onTold);
    };
    moveInNextFrame(save, onFailed);
}

void DeckManager::saveDecks(
    const JsonPtr& box, const std::string& currentDeckId, Callback onSaved, Callback onFailed, Callback onTold)
{
    LoadingLayer::send(
        describeSave(box, currentDeckId),
        [onSaved, currentDeckId](GameServerRequest&) {
            // Done before onSaved, so that the callback already finds the new id and no change
            // left to save.
            UserData::getInstance()->setCurrentDeckId(currentDeckId);
            getInstance()->change.forget();
            callIfSet(onSaved);
        },
        [onFailed, onTold](GameServerRequest& failed) {
            callIfSet(onFailed);
            // Without onTold an empty function is passed. A lambda around an empty Callback would
            // look set and throw when called.
            failed.handleErrors(onTold ? [onTold](bool) { onTold(); } : std::function<void(bool)>());
        });
}

void DeckManager::saveLeftChange()
{
    // Takes over what `change` says after the save instead of plain false. If saveChange() has
    // nothing to send, the flag stays as it was.
    saveChange([this] { shouldUpdateDeck = static_cast<bool>(change); });
}

void DeckManager::saveChange(Callback onSaved)
{
    // Returns without calling onSaved, also while an earlier save is still under way.
    if (!change || change.isBeingSaved())
        return;
    // Has to come before the decks are read as JSON, or the request would hold them as they were
    // before it.
    change.restore();
    const JsonPtr box = UserData::getInstance()->getDeckJsonForRequest();
    // Fixed now, because the player may turn to another deck before the answer comes.
    const std::string currentDeckId = DeckBox::getIdOfDeck(currentSelectDeckIndex);
    // finishSave() is called here, before sending; the function it returns waits for the answer
    // and runs before onSaved, which may look at `change`.
    const auto onAnswer = [onSaved, currentDeckId, finish = change.finishSave()](GameServerRequest&) {
        UserData::getInstance()->setCurrentDeckId(currentDeckId);
        finish();
        callIfSet(onSaved);
    };
    HttpClient::getInstance()->send(describeSave(box, currentDeckId), onAnswer, {});
}

void DeckManager::noteChange()
{
    shouldUpdateDeck = true;
    change.note();
}

void DeckManager::closeWithChange()
{
    // The change is noted at once, while popScene() waits for the next frame.
    noteChange();
    popScene();
}

void DeckManager::addWayHome(HeaderNode& header, bool isInRoom)
{
    header.setHomeVisibility(!isInRoom);
    header.setOnHomeButtonClicked([this] {
        // Forces a request even if no deck was edited, since the current deck's id goes with it.
        // The home is opened from onSaved alone, so a failed save leaves the player here.
        shouldUpdateDeck = true;
        pushDeckRequest([this] { returnToHome(); });
        return true;
    });
}

void DeckManager::addWayBack(HeaderNode& header)
{
    header.setOnBackButtonClicked([this] {
        const SceneBase* scene = SceneBase::getRunning();
        // Under an open dialog the button does nothing. Without a running SceneBase it still goes
        // back.
        if (!scene || !scene->isShowingDialog())
            popScene();
        return true;
    });
}

}
