#pragma once

#include "game/assets/AssetToken.h"
#include "game/master/gacha/GachaContent.h"

namespace korvan {

// Where a draw came from, and so where the player goes once it has been shown. The screen that has drawn fills it; the
// movie and the result share it.
class GachaNextSceneParameters {
public:
    static void getRequiredAssets(AssetNames& files);

    const std::string& getGachaMasterId() const { return gachaMasterId; }
    void setGachaMasterId(std::string id) { gachaMasterId = std::move(id); }
    // The card of the draw, or "".
    const std::string& getScratchMasterId() const { return scratchMasterId; }
    void setScratchMasterId(std::string id) { scratchMasterId = std::move(id); }
    GachaUiType getUiType() const { return uiType; }
    void setUiType(GachaUiType type) { uiType = type; }
    // How many gachas were on offer. With fewer of them, the player goes back further.
    size_t getTotalGachaInfoNum() const { return totalGachaInfoNum; }
    void setTotalGachaInfoNum(size_t count) { totalGachaInfoNum = count; }
    // The ring shop that sold the draw, or "".
    const std::string& getRingShopId() const { return ringShopId; }
    void setRingShopId(std::string id) { ringShopId = std::move(id); }
    // What the draw has brought beside its items, or "".
    const std::string& getExtraRewardId() const { return extraRewardId; }
    void setExtraRewardId(std::string id) { extraRewardId = std::move(id); }
    // The files of the presentation.
    const AssetToken& getToken() const { return token; }
    void setToken(AssetToken granted) { token = std::move(granted); }

    // Tells of the extra reward, if there is one, and leaves the presentation: for the draw's stamp card, the screen
    // that it came from, or the one below.
    void gotoNextScene() const;

private:
    void showExtraRewardInfo(std::function<void()> onShown) const;
    void leavePresentation() const;

    std::string gachaMasterId;
    std::string scratchMasterId;
    GachaUiType uiType = GachaUiType::SINGLE;
    size_t totalGachaInfoNum = 0;
    std::string ringShopId;
    std::string extraRewardId;
    AssetToken token;
};

}
