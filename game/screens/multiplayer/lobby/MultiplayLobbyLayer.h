#pragma once

#include "engine/relay/RoomInfo.h"
#include "game/assets/AssetToken.h"
#include "game/battle/rules/QuestChoice.h"
#include "game/ui/menu/MenuListLayer.h"

namespace korvan {

class HeaderNode;
class LayoutLoaderNode;
class MultiplayRoomItemNode;

// The lobby: the rooms that are open to everybody, those of friends behind a second tab, and the buttons around them.
// It asks its scene for what is more than a list. Refreshing shows the relay's latest word, which arrives by itself.
class MultiplayLobbyLayer : public engine::Layer {
public:
    using Callback = std::function<void()>;

    struct Callbacks {
        Callback onBack;
        Callback onHome; // the header then leads home by itself
        Callback onCreateRoom;
        std::function<void(const std::string& roomNo)> onJoinRoom;
        Callback onFilter;
        Callback onHelp;
    };

    // With a quest, it lists only that quest's rooms.
    static engine::Ref<MultiplayLobbyLayer> create(
        const AssetToken& token, const std::string& onlyQuestId, Callbacks callbacks)
    {
        return engine::create<MultiplayLobbyLayer>(token, onlyQuestId, std::move(callbacks));
    }
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token, const std::string& onlyQuestId, Callbacks callbacks);

    // Behind a moment's loading layer, so that the player sees that something was done.
    void updateRoomListWithLoading();
    void updateRoomList();
    void updateFilterButton();
    void showLatestHeader();

private:
    struct Tab {
        engine::Node* container = nullptr;
        engine::Ref<MenuListLayer> list;
        bool isEmpty = true;
    };
    enum TabIndex { OPEN, FRIENDS };

    void buildHeader();
    void buildButtons();
    void buildTab(TabIndex index, int container);
    void onTap(int button, Callback* callback);
    void listenToTabs();
    void turnTo(TabIndex index);
    void showTab();
    void setupList(TabIndex index, const std::vector<relay::RoomInfo>& rooms);
    void fetchLeaders();
    std::vector<MultiplayRoomItemNode*> getRows() const;

    AssetToken token;
    std::string onlyQuestId;
    Callbacks callbacks;
    LayoutLoaderNode* layout = nullptr;
    HeaderNode* header = nullptr;
    std::array<Tab, 2> tabs;
    TabIndex shown = OPEN;
    int listCount = 0; // only the latest list gets the pictures that were fetched for it
};

}
