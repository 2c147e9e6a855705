#pragma once

#include "engine/scene/Node.h"
#include "game/assets/AssetToken.h"
#include "game/userdata/raids/RaidShopItem.h"

namespace korvan {

class Button;
class LayoutLoaderNode;
class UnitNode;

// One offer of the raid shop: what it gives, its price, how often it may still be taken, and until when. It follows the
// clock, and reports when the offer's count has begun anew since the list was opened.
class RaidShopContentNode : public engine::Node {
public:
    using Callback = std::function<void()>;

    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const RaidShopItem& item);

    static engine::Ref<RaidShopContentNode> create(const AssetToken& token, long openedAt, Callback onReset)
    {
        return engine::create<RaidShopContentNode>(token, openedAt, std::move(onReset));
    }
    bool init(const AssetToken& token, long openedAt, Callback onReset);
    void show(const std::shared_ptr<RaidShopItem>& item);

    Button* getExchangeButton() const;
    const std::vector<UnitNode*>& getRequiredUnitNodeList() const { return requiredUnitNodes; }

    // When an offer's count begins anew, for somebody who saw it at `openedAt`, and when the offer ends. Time::NEVER
    // where that never comes.
    static long getResetAt(const RaidShopItem& item, long openedAt);
    static long getCloseAt(const RaidShopItem& item);
    static bool validateResetAt(const RaidShopItem& item, long openedAt);
    static bool validateCloseAt(const RaidShopItem& item);

private:
    bool validate() const;
    bool validateQuantity() const;
    void showPrice();
    void showRest();
    void updateLimitTime();
    void showTimeLeft(long resetAt, long closeAt, const std::string& timeLeft);

    AssetToken token;
    long openedAt = 0;
    Callback updateCallback;
    LayoutLoaderNode* layout = nullptr;
    std::shared_ptr<RaidShopItem> item;
    std::shared_ptr<RaidShopItemMaster> master;
    std::vector<UnitNode*> requiredUnitNodes;
    long shownAt = 0;
};

}
