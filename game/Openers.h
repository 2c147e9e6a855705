#pragma once

#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"
#include "game/assets/AssetToken.h"
#include "game/assets/ScreenMaker.h"
#include "game/base/Opener.h"

#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

struct json_t;

namespace engine {
class Node;
}

namespace korvan {
class AbsDialog;
class AbsMenuLayer;
class Artifact;
class BikeQuest;
class HomeLayerArgs;
class HttpRequest;
class StatusPanel;
class Unit2;
class SceneBase;
class SceneParams;
class SectionMaster;
struct BattleSummary;
struct DuelResult;
struct EventPointStanding;
struct HomeArrival;
struct NovelPlayback;
struct QuestChoice;
struct QuestPlace;
struct RaidResult;
struct RankingResult;
enum class Element;
}

// Everything that a lower layer opens or asks above itself. `fillOpeners`, which the application's start-up calls,
// is the one place that fills these and so the only one that sees every area. A test fills what it wants to watch.
namespace korvan::openers {

void fillOpeners();

// Which kind of scene runs

inline Question<bool()> isTitleSceneRunning;
inline Question<bool()> isDownloadSceneRunning;
inline Question<bool()> isHomeSceneRunning;
inline Question<bool()> isGachaTopSceneRunning;
inline Question<bool()> isBattleSceneRunning;

// The screen

inline Question<bool()> homeIndicatorAreaExists;

// Title and start-up

inline Opener<> openSplash{ "openSplash" };
inline Opener<> returnToTitle{ "returnToTitle" };
// Pushes the download scene and starts its update. Takes its reset-on-update flag and its finish callback.
inline Opener<bool, std::function<void()>> pushMasterDataUpdate{ "pushMasterDataUpdate" };

// Home

inline Opener<> returnToHome{ "returnToHome" };
inline Question<bool()> isHomeLayerTouchable;
inline Question<engine::Ref<StatusPanel>(const AssetToken&)> createHomeStatusNode;
inline Question<void(AssetNames&)> addHomeStatusAssets;

// The quest menus that the home restores without animation.

inline Question<void(AssetNames&)> addQuestMenuAssets; // the fixed files of all of them
inline ScreenMaker<AbsMenuLayer, QuestPlace> questMenu{ "questMenu" };
inline ScreenMaker<AbsMenuLayer, QuestPlace> rankingQuestMenu{ "rankingQuestMenu" };
inline ScreenMaker<AbsMenuLayer, QuestPlace> invasionQuestMenu{ "invasionQuestMenu" };
// This one is no slide-in menu, and is on the running scene by the time it is returned.
inline ScreenMaker<engine::Node, QuestPlace> shownInvasionSectionMenu{ "shownInvasionSectionMenu" };

// The player's data has changed. Sections post these to the main queue, ahead of their request's callback.

using Rows = std::vector<std::shared_ptr<json_t>>;

inline Question<void(const Rows& openedQuestBookRows)> setNextMainStory;
inline Question<void()> markRentalUnitsForRefresh;
inline Question<void(const std::string& recordAsJson)> initDailySignBonus;

// What a game-server answer carries beside the player's data

inline Opener<std::vector<int>, std::function<void(bool didAllWork)>> execCsCodes{ "execCsCodes" };
inline Question<void(const std::string& name)> setRelayVersionName;

// Logs

using RequestCallback = std::function<void(std::shared_ptr<HttpRequest>)>;

// Takes the request, the success callback and the failure callback.
inline Opener<std::shared_ptr<HttpRequest>, RequestCallback, RequestCallback> sendBehindLoadingLayer{
    "sendBehindLoadingLayer"
};

// A yes/no dialog with a title and a message. It stays open after the answer until `dismiss` is called.
inline Opener<std::string, std::string, std::function<void(bool isYes, std::function<void()> dismiss)>>
    askToSendBattleLog{ "askToSendBattleLog" };

// Battle and results

inline Question<bool()> getIsStopAllQav; // of the running battle scene
inline Question<std::optional<Element>()> getCurrentEnemyElement;
inline Question<std::string()> getBikeEngineSoundName; // of the current bike's skin; "" for the built-in sound

// The road from a battle's end. game/app/flow/RoadRecords.h says what each scene is given and owes.

inline Question<BattleSummary(const SceneParams&)> summarizeBattle;
inline Question<bool()> wasBattleStartedFromLobby;
inline Question<std::shared_ptr<HomeLayerArgs>(long time)> getHomeArgumentsAtTime;
inline Question<void()> returnToStoryFromBattle;
inline ScreenMaker<SceneBase, NovelPlayback> novelScene{ "novelScene" };
inline ScreenMaker<SceneBase, RankingResult> rankingResultScene{ "rankingResultScene" };
inline ScreenMaker<SceneBase, DuelResult> duelResultScene{ "duelResultScene" };
inline ScreenMaker<SceneBase, RaidResult> raidResultScene{ "raidResultScene" };
inline ScreenMaker<SceneBase, HomeArrival> homeSceneAfterBattle{ "homeSceneAfterBattle" };
// Takes its finish callback. It follows a black screen, and fades its own black cover out.
inline ScreenMaker<SceneBase, std::function<void()>> memoryGainedScene{ "memoryGainedScene" };
// Takes the callback of its back button.
inline ScreenMaker<SceneBase, std::function<void()>> lobbyScene{ "lobbyScene" };
// Takes the event's id.
inline ScreenMaker<SceneBase, std::string> raidEventSceneAfterBattle{ "raidEventSceneAfterBattle" };

// Quests and stories

inline Question<void(std::set<std::string>& assets, const std::string& novelId)> addNovelAssets;
inline Opener<> resetStorySelection{ "resetStorySelection" };

using Sections = std::vector<std::shared_ptr<SectionMaster>>;

// Units and decks

// What a long press in a list of the player's units opens. It prepares its own assets and closes itself.
inline Opener<std::shared_ptr<Unit2>> showUnitStatus{ "showUnitStatus" };
// What a press in a list of artifacts opens, with or without its favourite buttons. It prepares its own assets and
// closes itself. The callback follows every change of the favourite mark.
inline Opener<std::shared_ptr<Artifact>, bool, std::function<void()>> showArtifactStatus{ "showArtifactStatus" };
// Plays the one-line messages of the units' stories that have just been released.
inline Opener<std::function<void()>> announceReleasedUnitStories{ "announceReleasedUnitStories" };

// Shop

// These prepare their own assets. The last takes what is to follow a refill.
inline Opener<> openShopTierDialog{ "openShopTierDialog" };
inline Opener<std::function<void()>> openStaminaRecoverDialog{ "openStaminaRecoverDialog" };
inline Question<void(AssetNames&)> addMonthlyTicketDialogAssets;

// Events and rooms

inline Opener<> openInvasionMenu{ "openInvasionMenu" };
inline Question<Sections()> getAvailableInvasionSections;
inline Question<std::shared_ptr<SectionMaster>(const Sections& among)> recommendInvasionSection;
inline Question<bool(const std::vector<std::string>& questIds)> hasUnclearedPrevQuests;

inline Question<std::shared_ptr<EventPointStanding>()> checkEventPointSchedule; // null while no campaign runs
inline Opener<std::function<void()>> showEventPointRewardList{ "showEventPointRewardList" };
inline Question<void()> dismissEventPointRewardList;

inline ScreenMaker<SceneBase> multiplayMatchingScene{ "multiplayMatchingScene" };
// To ride a chosen quest in company: a room of one's own, or the rooms of others. They prepare their own assets.
inline Opener<const QuestChoice&> openRoomSetting{ "openRoomSetting" };
inline Opener<const QuestChoice&> openQuestLobby{ "openQuestLobby" };
// A notice, by the key of its text, that can't be cancelled and leads home.
inline Opener<std::string> showRoomFailure{ "showRoomFailure" };
inline Opener<> showRaidReconnectDialog{ "showRaidReconnectDialog" };

// Where the links of a web page lead, each by the id that the link names

// These replace all scenes with a fresh home, and go on from there.
inline Opener<std::string> openGachaFromHome{ "openGachaFromHome" };
inline Opener<std::string> openGachaRatesFromHome{ "openGachaRatesFromHome" };
inline Opener<std::string> openEnhanceFromHome{ "openEnhanceFromHome" };
inline Opener<std::string> openSpecialQuestFromHome{ "openSpecialQuestFromHome" };

inline Opener<std::string> openRanking{ "openRanking" };
// Pushes the story's scene, and pops it before it calls back. The token grants what addNovelAssets has named.
inline Opener<AssetToken, std::string, std::function<void()>> playNovel{ "playNovel" };

// Other menu and account

inline ScreenMaker<AbsDialog> customerServiceDialog{ "customerServiceDialog" };
inline ScreenMaker<AbsDialog> userNameDialog{ "userNameDialog" }; // its OK callback runs when the server has the name
inline Opener<std::function<void(bool accepted)>> askToAcceptRenewedTerms{ "askToAcceptRenewedTerms" };
inline Question<std::string()> getRequestParameters; // the query that tells a support page who is asking

}
