#pragma once

#include "engine/base/Ref.h"
#include "game/assets/AssetToken.h"

#include <functional>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

struct json_t;

namespace korvan {
class Artifact;
class HttpRequest;
class Unit2;
class WebViewLayer;
enum class Element;
}

// Everything that a lower layer opens or asks above itself. `fillOpeners`, which the application's start-up calls,
// fills them all, and so is the only one that sees every area. To call one that isn't filled ends the program. A test
// replaces what it wants to watch.
namespace korvan::openers {

void fillOpeners();

// Which kind of scene runs

inline std::function<bool()> isTitleSceneRunning;
inline std::function<bool()> isDownloadSceneRunning;
inline std::function<bool()> isHomeSceneRunning;
inline std::function<bool()> isGachaTopSceneRunning;

// Title and start-up

inline std::function<void()> openSplash;
inline std::function<void()> returnToTitle;
// Leads to the title when the day has changed since the player entered.
inline std::function<void()> checkForNewDay;
// Pushes the download scene and starts its update.
inline std::function<void(bool resetOnUpdate, std::function<void()> onFinished)> pushMasterDataUpdate;

// Home

inline std::function<void()> returnToHome;
inline std::function<bool()> isHomeLayerTouchable;

// The player's data has changed. Sections post these to the main queue, ahead of their request's callback.

using Rows = std::vector<std::shared_ptr<json_t>>;

inline std::function<void(const Rows& openedQuestBookRows)> setNextMainStory;
inline std::function<void()> markRentalUnitsForRefresh;
inline std::function<void(const std::string& recordAsJson)> initDailySignBonus;

// The player leaves the application, and may never come back: sends what an open screen would save when it is left.
inline std::function<void()> saveChanges;

// A stranger has been taken into a run, and isn't offered again before the next list comes.
inline std::function<void(const std::string& riderId)> dropRentalSupporter;

// What a game-server answer carries beside the player's data

inline std::function<void(std::vector<int> codes, std::function<void(bool didAllWork)>)> execCsCodes;
inline std::function<void(const std::string& name)> setRelayVersionName;

// Logs

using RequestCallback = std::function<void(std::shared_ptr<HttpRequest>)>;

inline std::function<void(std::shared_ptr<HttpRequest>, RequestCallback onSuccess, RequestCallback onFailure)>
    sendBehindLoadingLayer;

// A yes/no dialog. It stays open after the answer until `dismiss` is called.
inline std::function<void(
    std::string title, std::string message, std::function<void(bool isYes, std::function<void()> dismiss)> onAnswer)>
    askToSendBattleLog;

// The battle

inline std::function<bool()> getIsStopAllQav; // of the running battle scene
inline std::function<std::optional<Element>()> getCurrentEnemyElement;
inline std::function<std::string()> getBikeEngineSoundName; // of the current bike's skin; "" for the built-in sound

// Stories

inline std::function<void(std::set<std::string>& assets, const std::string& novelId)> addNovelAssets;

// Units

// What a long press in a list of the player's units opens. It prepares its own assets and closes itself.
inline std::function<void(std::shared_ptr<Unit2>)> showUnitStatus;
// What a press in a list of artifacts opens. It prepares its own assets and closes itself. The callback follows every
// change of the favourite mark.
inline std::function<void(std::shared_ptr<Artifact>, bool withFavoriteButtons, std::function<void()> onChanged)>
    showArtifactStatus;

// Shop. The dialogs prepare their own assets.

inline std::function<void()> openShopTierDialog;
inline std::function<void(std::function<void()> onRefilled)> openStaminaRecoverDialog;
inline std::function<void(AssetNames&)> addMonthlyTicketDialogAssets;

// Rooms

// A notice, by the key of its text, that can't be cancelled and leads home.
inline std::function<void(std::string textKey)> showRoomFailure;
inline std::function<void()> showRaidReconnectDialog;

// What a web page asks of the game. The address is the link that the player has followed.
inline std::function<void(WebViewLayer& page, const std::string& address)> runPageCommand;

// Other menu and account

inline std::function<void(std::function<void(bool accepted)>)> askToAcceptRenewedTerms;
inline std::function<std::string()> getRequestParameters; // the query that tells a support page who is asking

}
