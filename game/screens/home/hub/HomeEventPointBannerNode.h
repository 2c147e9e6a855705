#pragma once

#include "game/assets/AssetToken.h"
#include "game/screens/events/EventPointStanding.h"
#include "game/ui/layout/LayoutLoaderNode.h"

#include <optional>

namespace korvan {

// The banner of a running event-point campaign: its picture, the time left and the points to the next reward.
// It opens the list of rewards, and when the campaign ends under the player's eyes it says so before it goes.
class HomeEventPointBannerNode : public engine::Node {
public:
    static engine::Ref<HomeEventPointBannerNode> create(const AssetToken& token)
    {
        return engine::create<HomeEventPointBannerNode>(token);
    }
    // The campaign's picture is fetched when it is first shown.
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token);

    // Asked before a tap counts.
    void setTapFilter(std::function<bool()> filter) { tapFilter = std::move(filter); }

    void onEnterTransitionDidFinish() override;
    void updateSec();

    // In the largest unit, and never less than a minute.
    static std::string getTimeString(long seconds);

private:
    void show(const EventPointStanding& standing);
    void showPicture(const std::string& name);
    void announceEnd(const std::string& campaignName);
    void onClicked();

    AssetToken token;
    engine::Ref<LayoutLoaderNode> root;
    std::function<bool()> tapFilter;
    std::optional<std::string> runningCampaign; // its name
    std::string pictureName;
    AssetToken pictureToken; // an update keeps only the files that a token names
};

}
