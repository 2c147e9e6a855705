#pragma once

#include "game/screens/home/missions/HomeOrderScrollLayer.h"

namespace korvan {

class VerticalScrollBar;

// The window of one category of missions, which lists one group at a time. While hidden it takes no touch.
class HomeOrderLayer : public engine::Layer {
public:
    using Order = std::shared_ptr<HomeOrder>;
    using OrderCallback = std::function<void(Order)>;

    static engine::Ref<HomeOrderLayer> create(const AssetToken& token, const std::string& groupId);
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files) { HomeOrderScrollLayer::getRequiredContentAssets(files); }
    bool init(const AssetToken& token, const std::string& groupId);

    // Lists another group, or nothing for "".
    void updateScrollLayer(const AssetToken& token, const std::string& groupId);
    // Shows what the player's rows say now, and keeps the selection and the scroll position.
    void scrollRefresh();
    void scrollToTop() { scroll->scrollToTop(); }
    void setIsVisible(bool visible);

    const std::string& getHomeOrderGroupMasterId() const { return groupId; }
    const std::vector<Order>& getItemList() const { return scrollLayer->getItems(); }
    int countAchieved() const { return HomeOrderScrollLayer::countAchieved(getItemList()); }
    FastScrollView* getScroll() const { return scroll; }
    VerticalScrollBar* getScrollBar() const { return scrollBar; }
    HomeOrderScrollLayer* getScrollLayer() const { return scrollLayer; }

    // A row that isn't selected was tapped; a receive button was.
    OrderCallback onRowTapped;
    OrderCallback onGainClicked;

private:
    void fitIntoScrollView();

    std::string groupId;
    FastScrollView* scroll = nullptr;
    VerticalScrollBar* scrollBar = nullptr;
    engine::Ref<HomeOrderScrollLayer> scrollLayer;
};

}
