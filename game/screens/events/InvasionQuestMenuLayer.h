#pragma once

#include "game/screens/quest/QuestMenuBaseLayer.h"
#include "game/userdata/clock/DayWatch.h"

namespace korvan {

class GameServerRequest;
class SimpleInvasionLayer;
enum class InvasionInfoType;

// The quests of an invasion's section. Out of its time, a key or gems open one for an hour. Below them stands how other
// players have cleared the first.
class InvasionQuestMenuLayer : public QuestMenuBaseLayer {
public:
    static engine::Ref<InvasionQuestMenuLayer> create(const AssetToken& token, const QuestPlace& place)
    {
        return engine::create<InvasionQuestMenuLayer>(token, place);
    }
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const QuestPlace& place);
    // The call that brings the decks of others, which the list shows.
    static std::shared_ptr<GameServerRequest> createDeckRequest(const SectionMaster& section);
    bool init(const AssetToken& token, const QuestPlace& place) override;

    // Once, when the menu goes after the player has opened a quest.
    void setOnQuestOpened(Callback callback) { onQuestOpened = std::move(callback); }

    void dismiss() override;
    engine::Rect getTouchableRect() override;
    void onEnter() override;
    void onExit() override;

private:
    void updateSimpleItemNode(int index, MenuItemSimpleNode* row) override;
    void onSelectedSimpleItem(int index, MenuItemSimpleNode* row) override;
    bool onLongPressedSimpleItem(int index, MenuItemSimpleNode* row) override;
    bool isClearedQuest(const Quest& quest) const override;
    bool noticeChange() override;

    Nodes createExtraItems();
    void fetchDecksAgain();
    void showAsClosed(const Quest& quest, MenuItemSimpleNode& row, const std::string& nextTime);

    // To open a quest
    void askToOpen(const Quest& quest);
    void sendQuestOpenRequest(const Quest& quest, bool withGems);
    void onOpened(const Quest& quest);

    SimpleInvasionLayer* sidePanel = nullptr; // null where the section isn't described
    std::string shownNextTime; // "" while the section is open
    DayWatch day;
    bool hasExtraItems = false;
    bool showsDecks = false; // of others
    bool isQuestOpened = false;
    std::optional<engine::Point> savedScrollPosition;
    Callback onQuestOpened;
};

}
