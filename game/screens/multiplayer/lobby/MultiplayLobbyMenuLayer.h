#pragma once

#include "game/ui/menu/AbsMenuLayer.h"

namespace korvan {

// Where the lobby's player picks a quest for a room of their own: the kinds of quests that can be ridden together, each
// leading to its sections.
class MultiplayLobbyMenuLayer : public AbsMenuLayer {
public:
    static engine::Ref<MultiplayLobbyMenuLayer> create(const AssetToken& token)
    {
        return engine::create<MultiplayLobbyMenuLayer>(token);
    }
    static void getRequiredAssets(AssetNames& files) { AbsMenuLayer::getRequiredAssets(files); }
    bool init(const AssetToken& token);

    int getItemCount() override;

private:
    enum MENU_ITEM { SPECIAL_QUEST, INVASION_QUEST };
    struct Kind;
    static const Kind KINDS[];

    void updateSimpleItemNode(int index, MenuItemSimpleNode* row) override;
    void onSelectedSimpleItem(int index, MenuItemSimpleNode* row) override;
    float getStepAside() const override { return 32; }
    void showSpecialQuestMenuLayer();
    void showInvasionQuestMenuLayer();
    template <class Menu>
    void openSections();
};

}
