#pragma once

#include "game/screens/quest/QuestSectionMenuBaseLayer.h"

namespace korvan {

class DeathPartyCurrent;
class DeathPartyMaster;
class SimpleDeathPartyLayer;

// The menu of duels: where the player can ride one now, with the state of the running duel beside it.
class DeathPartySectionMenuLayer : public QuestSectionMenuBaseLayer {
public:
    static engine::Ref<DeathPartySectionMenuLayer> create(const AssetToken& token)
    {
        return engine::create<DeathPartySectionMenuLayer>(token);
    }
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token);

    void show() override;
    void dismiss() override;
    engine::Rect getTouchableRect() override;

private:
    bool mayRide() const;
    void listSections();
    void followDuel();
    void initItems() override;
    void updateSimpleItemNode(int index, MenuItemSimpleNode* row) override;
    void onSelectedSimpleItem(int index, MenuItemSimpleNode* row) override;

    std::shared_ptr<DeathPartyCurrent> duel;
    std::shared_ptr<DeathPartyMaster> event;
    SimpleDeathPartyLayer* statusLayer = nullptr;
};

}
