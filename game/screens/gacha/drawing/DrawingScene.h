#pragma once

#include "game/app/SceneBase.h"
#include "game/assets/AssetToken.h"
#include "game/master/gacha/Gacha2.h"

namespace korvan {

class GachaNextSceneParameters;
class GameServerRequest;
class HeaderNode;

// What a tap on a draw button asks for.
struct DrawOrder {
    std::shared_ptr<Gacha2> gacha;
    std::shared_ptr<GachaContent> draw;
    int price = 0; // of all, in what the draw is paid with
    int count = 0;
    bool bringsScratches = false;
};

// The base of the screens that sell draws, and the one road that each draw takes: room in the boxes, enough to pay
// with, the player's yes, the request, and the movie. From the request on, no other draw begins and nobody leaves.
class DrawingScene : public SceneBase {
public:
    static void getRequiredAssets(AssetNames& files);

    void SelectedButton(const DrawOrder& order);
    bool getIsGachaProcess() const { return isGachaProcess; }

protected:
    // Where the player goes after the movie. The road adds what it knows itself.
    virtual GachaNextSceneParameters getWayBack() const = 0;
    virtual void onDrawn() {}
    // The player has been where gems are sold.
    virtual void onPocketChanged() {}
    // No draw of this gacha has come of the player's yes.
    virtual void onRefused(const std::string& gachaId) = 0;

    HeaderNode* header = nullptr;

private:
    // Says so when the boxes or the purse are in the way.
    bool checkOrder(const DrawOrder& order);
    void showCoinIsNotEnough(const DrawOrder& order, long holding);
    void showPurchase();
    void setIsGachaProcess(bool isDrawing);
    void sendDrawRequest(const DrawOrder& order);
    void onSpendSuccess(const DrawOrder& order, GameServerRequest& answered);

    bool isGachaProcess = false;
};

}
