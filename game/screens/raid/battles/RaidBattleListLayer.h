#pragma once

#include "game/assets/AssetToken.h"
#include "game/screens/raid/battles/RaidBattleListScrollLayer.h"
#include "game/screens/raid/shared/RaidPanelLayer.h"

namespace korvan {

class AbsDialog;
class LayoutLoaderNode;
class RaidCostIndicatorNode;

// The battles that the player takes part in, and those that they are called to. A tap joins one or collects what it has
// earned, a long one shows its details. Every look at a tab asks the server anew.
class RaidBattleListLayer : public RaidPanelLayer {
public:
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentsAssets(AssetNames& files);
    static engine::Ref<RaidBattleListLayer> create(const AssetToken& token, bool rescueFirst)
    {
        return engine::create<RaidBattleListLayer>(token, rescueFirst);
    }
    bool init(const AssetToken& token, bool rescueFirst);

    void onEnterTransitionDidFinish() override;

private:
    enum TAB { PARTICIPATING, RESCUE, NO_TAB };
    using Battle = std::shared_ptr<RaidDataObject>;
    using Battles = std::vector<Battle>;

    void initMenu();
    void onBusyChanged() override;
    std::function<void()> endAndReload();

    bool touchTab(engine::Point location);
    void setActiveTab(TAB tab, bool staysInPlace = false);
    void reload();
    void clearList();
    void showTabs();
    void listBattles(const AssetToken& granted);
    void showBadges(const Battles& own, const Battles& calls);
    void startTutorial();

    bool isTouchable(const Battle& battle, engine::Point location) const;
    void onBattleTapped(const RaidBattleListContentNode& row, const Battle& battle);
    // The key of the text that says why the battle can't be joined; null when it can be.
    const char* findObstacle(const RaidBattleListContentNode& row, const RaidDataObject& battle) const;
    bool canPay(const RaidDataObject& battle) const;
    void join(const RaidDataObject& battle);
    void sendRewardRequest(const Battle& battle);
    void showBattleListDialog(const Battle& battle);
    void showRecoverDialog();

    AssetToken token;
    LayoutLoaderNode* layout = nullptr;
    RaidCostIndicatorNode* gauge = nullptr;
    engine::Ref<RaidBattleListScrollLayer> list;
    TAB activeTab = NO_TAB;
    bool isOutdated = false; // the player's data has been fetched anew
    bool isShowingResult = false; // over this list, which has changed when the player comes back
};
}
