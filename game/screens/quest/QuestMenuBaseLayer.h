#pragma once

#include "game/master/story/QuestPlace.h"
#include "game/ui/menu/AbsMenuLayer.h"

#include <map>
#include <optional>

namespace korvan {

class DeathPartyCurrent;
class QuestBook;
class QuestMaster;
class QuestMissionMaster;

// The base of every list of quests: those of one section that the player has unlocked, each with its marks, its cost
// and its missions. A tap leads through the checks to the screens that start the quest.
class QuestMenuBaseLayer : public AbsMenuLayer {
public:
    using Quest = std::shared_ptr<QuestMaster>;

    static void getRequiredAssets(AssetNames& files);
    virtual bool init(const AssetToken& token, const QuestPlace& place);

    // For a room: only quests for several players are listed. Set it before the menu enters.
    bool getIsSelectedMultiplay() const { return isSelectedMultiplay; }
    void setIsSelectedMultiplay(bool isForRoom) { isSelectedMultiplay = isForRoom; }

    int getItemCount() override { return static_cast<int>(quests.size()); }
    const std::vector<Quest>& getQuests() const { return quests; }

    bool hasQuest(const std::string& questId) const { return findRow(questId) >= 0; }
    // For lessons: a listed quest's place in the scene, and a tap on it.
    engine::Rect getQuestNodeRect(const std::string& questId) const;
    void tapQuestNode(const std::string& questId);

    void onEnter() override;

protected:
    void initItems() override;
    void updateSimpleItemNode(int index, MenuItemSimpleNode* row) override;
    virtual void setDeckRuleString(int index, MenuItemSimpleNode* row);
    virtual void setMenuContent(int index, MenuItemSimpleNode* row);
    virtual bool isClearedQuest(const Quest& quest) const;

    // What a tap and a long press do, in QuestMenuChoices.cpp
    void onSelectedSimpleItem(int index, MenuItemSimpleNode* row) override;
    bool onLongPressedSimpleItem(int index, MenuItemSimpleNode* row) override;

    bool isInSchedule(const Quest& quest) const;
    int getStaminaCost(const Quest& quest) const;
    std::vector<std::shared_ptr<QuestMissionMaster>> getMissions(const QuestMaster& quest) const;

    QuestPlace place;
    std::vector<Quest> quests; // by row
    std::string campaignMessage;

private:
    void readCampaigns();
    void readDuelCampaigns();
    void listQuests();
    bool isOffered(const Quest& quest) const;
    bool isGuestOfDuel() const;
    void setMonthlyTicket();
    int findRow(const std::string& questId) const;

    bool isUnplayed(const QuestBook& book) const;
    // Whether the row gets a mark. The limit takes turns with it.
    bool showProgress(const Quest& quest, const QuestBook* book, MenuItemSimpleNode& row) const;
    void showLimit(const std::shared_ptr<QuestBook>& book, bool blinks, MenuItemSimpleNode& row) const;
    void showCost(const Quest& quest, MenuItemSimpleNode& row);
    void showMissions(int index, const QuestBook* book, MenuItemSimpleNode& row) const;

    bool isSectionOver() const;
    // A check that fails shows its dialog.
    bool checkPlaysLeft(const Quest& quest) const;
    bool checkPrice(const Quest& quest);

    bool isSelectedMultiplay = false;
    std::shared_ptr<DeathPartyCurrent> duel; // null outside the duels
    std::optional<float> duelStaminaWeight; // while a campaign of the duel runs
    std::map<std::string, int> shownPrices; // in stamina, by quest
    std::string shownTicket; // whose bonus stands beside the title
};

}
