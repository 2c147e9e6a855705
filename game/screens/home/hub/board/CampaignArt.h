#pragma once

#include "game/master/home/HomeCampaignMessageMaster.h"
#include "game/screens/home/hub/board/Board.h"
#include "game/screens/home/hub/board/TakingTurns.h"
#include "game/screens/home/hub/contents/HomeLayerArgs.h"

namespace korvan {

class Gacha2;

// What campaigns put on the buttons: texts, balloons, backgrounds and the sale icon, and the NEW marks that share
// their places. Whatever a campaign has put up goes again with it.
class CampaignArt {
public:
    explicit CampaignArt(const Board& board);

    // The token grants the pictures of the contents.
    void show(const HomeLayerArgs& contents, const AssetToken& token);

    // Both are for every second, and read no master table.
    void updateGachaPop() const;
    bool hasGachaCampaignEnded() const;

private:
    void showStory(const HomeLayerArgs& contents, const AssetToken& token) const;
    void showSpecial(const HomeLayerArgs& contents, const AssetToken& token);
    void showInvasion(const HomeLayerArgs& contents, const AssetToken& token) const;
    void showGacha(const HomeLayerArgs& contents, const AssetToken& token);
    bool showMark(int tag, const AssetToken& token, const std::string& picture) const;
    void showText(int labelTag, int frameTag, const std::string& text) const;
    bool setBackground(int buttonTag, const AssetToken& token, const std::string& picture) const;

    const Board& board;
    const float messageScale; // of the gacha's message, as laid out
    TakingTurns specialMarks;
    std::vector<std::shared_ptr<Gacha2>> campaignGachas;
    std::function<GachaHomePop()> getGachaPop; // empty without a gacha campaign
};

}
