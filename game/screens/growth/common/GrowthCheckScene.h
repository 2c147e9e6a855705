#pragma once

#include "game/app/SceneBase.h"
#include "game/assets/AssetToken.h"
#include "game/base/Lock.h"
#include "game/base/Resources.h"
#include "game/screens/growth/common/EvolveShow.h"
#include "game/ui/layout/LayoutLoaderNode.h"
#include "game/ui/units/UnitSellOrEnhanceConfirmDialog.h"

#include <array>

namespace korvan {

class Button;
class GameServerRequest;
class HeaderNode;
class UIBackgroundNode;
class UnitNode;

// The last screen before a unit takes its next form or learns something: the materials, the price and the start button.
// It asks before rare materials are spent, sends the request and plays the show. The subclass shows what will come of
// it, says what may bar it, and where the player goes from there.
class GrowthCheckScene : public SceneBase {
public:
    using Unit = std::shared_ptr<Unit2>;
    using Units = std::vector<Unit>;

    static void getRequiredAssets(AssetNames& files);

protected:
    static constexpr int MOST_MATERIALS = 5;

    struct Look {
        Resources::Layout layout;
        Resources::Image title;
        int startTag;
        int priceTag;
        std::array<int, MOST_MATERIALS> materialTags;
    };

    struct Costs {
        std::vector<std::string> kinds;
        Units materials; // one for each kind, null where none is to spare
        std::function<int(const std::string& kind)> countOwned;
        int coins = 0;
    };

    static void getMaterialAssets(AssetNames& files, const std::vector<std::string>& kinds);

    bool init(const AssetToken& granted, const Look& look, Costs toPay);

    // The key of the text that says what is missing; null when nothing is.
    virtual const char* findObstacle() const = 0;
    virtual UnitSellOrEnhanceConfirmDialog::Mode getRareQuestion() const = 0;
    // The player wants it, as far as the materials go.
    virtual void onMaterialsAgreed() = 0;
    // The unit beside the materials at that point, or null.
    virtual Unit findUnitAt(engine::Point location) const = 0;
    // For a unit or a material that the finger rests on. It may be of a kind that the player has never met.
    virtual void showDetails(const Unit& unit) const;
    virtual EvolveShow::Cast getCast() const = 0;
    // Leaves the screen, once the show is over.
    virtual void goToResult() = 0;

    virtual void onStartPressed();
    // Any way out but Yes gives the start button back.
    void ask(const engine::Ref<AbsDialog>& dialog, std::function<void()> onAgreed);
    // With the price and the materials.
    void send(const std::shared_ptr<GameServerRequest>& request);
    void playShow();

    engine::Ref<LayoutLoaderNode> node;
    Button* okButton = nullptr;
    Costs costs;
    Lock lock; // from the start button to the show's end

private:
    void leaveIfOutdated();

    void addFrame(const Look& look);
    void showMaterials(const Look& look);
    void listenForLongPresses();
    Unit getLongPressedUnit(engine::Point location) const;

    HeaderNode* headerNode = nullptr;
    UIBackgroundNode* bgNode = nullptr;
    std::vector<UnitNode*> materialNodes;
    bool isOutdated = false; // the player's data has been fetched anew
};

}
