#pragma once

#include "game/ui/dialogs/AbsDialog.h"
#include "game/ui/menu/MenuListLayer.h"

namespace korvan {

class MenuItemQuestImageNode;
class RewardLineNode;
class SectionMaster;

// What the running event-point campaign gives at which total, and on a second tab up to two sections that earn points.
// A tap on a section leads to its quests.
class EventPointRewardListDialog : public AbsDialog {
public:
    // Fetches the files first. There is never more than one; the callback follows its end, unless `dismissShown` closes
    // it.
    static void open(Callback onClosed);
    static void dismissShown();

    static engine::Ref<EventPointRewardListDialog> create(const AssetToken& token)
    {
        return engine::create<EventPointRewardListDialog>(token);
    }
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files);
    bool init(const AssetToken& token);

    void dismiss() override;

private:
    using Nodes = MenuListLayer::Nodes;
    using Section = std::shared_ptr<SectionMaster>;
    enum class Tab { REWARDS, SECTIONS };

    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;
    void setUpList();
    void listRewards();
    void listSections();
    void switchTab(Tab tab);
    void centerBanners();
    void scrollToReached();
    void onSelected(int index);
    void openNews();

    LayoutLoaderNode* layout = nullptr;
    engine::Ref<MenuListLayer> list;
    Nodes rewards;
    Nodes banners;
    std::vector<Section> sections; // by banner
    Tab openTab = Tab::REWARDS;
    engine::WeakRef<AbsDialog> detail;
    engine::WeakRef<engine::Node> news;
};

}
