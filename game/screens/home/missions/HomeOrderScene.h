#pragma once

#include "game/app/SceneBase.h"
#include "game/assets/AssetToken.h"

#include <array>

namespace korvan {

class GameServerRequest;
class HomeOrder;
class HomeOrderChara;
class HomeOrderLayer;
class LayoutLoaderNode;
class UIBackgroundNode;
enum class HomeOrderGroupCategory;

enum class HomeOrderRewardRequestType { NONE, REWARD, REWARD_COMPLETE, REWARD_ALL };

// The missions of the home: a tab and a list for each category, a character who comments on the selected mission, and
// the way to the rewards.
class HomeOrderScene : public SceneBase {
public:
    using Category = HomeOrderGroupCategory;
    using RequestType = HomeOrderRewardRequestType;
    using Ids = std::vector<std::string>;

    static constexpr char TutorialNovelId[] = "order_regular";

    // Asks the server how far the missions are, fetches their files and pushes the scene.
    static void open();

    static engine::Ref<HomeOrderScene> create(const AssetToken& token);
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files);
    HomeOrderScene();
    bool init(const AssetToken& token);
    void onEnter() override;

    // Tabs and selection: HomeOrderScene.cpp

    // The groups of a category that are under way and don't wait for an earlier one. It lists one at a time, and a tap
    // on its tab turns to the next.
    static Ids getPages(Category category);
    // The one that it lists first: with rewards to collect, if there is such a one. "" for none.
    static std::string getFirstHomeOrderGroupMasterId(Category category);
    void switchCategory(Category category);
    Category getCurrentCategory() const { return currentCategory; }
    HomeOrderLayer* getLayer(Category category) const { return layers[static_cast<size_t>(category)]; }

    // Rewards: HomeOrderSceneRewards.cpp

    void sendHomeOrderRewardRequest(RequestType type, const std::string& groupId, const Ids& orderIds);
    // Whether the player's rows allow this request.
    static bool validateParameter(RequestType type, const std::string& groupId, const Ids& orderIds);
    // From a request until its rewards have been announced.
    bool getIsGainProcess() const { return isGainProcess; }

protected:
    ~HomeOrderScene() override;

private:
    using Order = std::shared_ptr<HomeOrder>;

    enum Z { BACKGROUND_Z = 1, LAYOUT_Z, HEADER_Z, NOVEL_Z = 5 };

    static AssetNames getAllAssets();
    HomeOrderLayer* getCurrentLayer() const { return getLayer(currentCategory); }
    Order getSelectedOrder() const;

    void setUpLayers();
    void listenForTouches();
    void startTutorialNovel();
    void setVisibleCategoryTab();
    void updateRewardBadge();
    void updateVisibleGainAllReward();
    void showWhatCanBeGained();
    void setBackgroundImage();
    void showChara();
    void presentSelection(bool isOtherCategory);
    void selectOrder(const Order& order);
    void say() const;
    void switchToTabAt(engine::Point place);
    void turnPage();
    void greetIfCharaAt(engine::Point place) const;

    void onGainClicked(const Order& order);
    void onGainAllRewardsPressed();
    void showTimeOutDialog();
    void readAgain();
    // With what the player held before.
    void onSuccessCallback(GameServerRequest& request, int sc1Held, int sc2Held);
    void showRewardLineMessage(const std::vector<std::string>& lines);
    void refreshAfterRewards();
    void turnFinishedPage();
    void showCompletedDialog(const std::string& groupId);
    void listGroup(const std::string& groupId);

    LayoutLoaderNode* layout = nullptr;
    UIBackgroundNode* background = nullptr;
    std::array<HomeOrderLayer*, 3> layers{}; // by category
    std::unique_ptr<HomeOrderChara> chara;
    Category currentCategory;
    long openedAt = 0; // the rows on screen are those of that time's window
    bool isGainProcess = false;
    bool isTutorialPlaying = false;
};

}
