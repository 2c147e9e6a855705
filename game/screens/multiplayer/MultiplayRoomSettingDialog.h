#pragma once

#include "game/battle/rules/QuestChoice.h"
#include "game/ui/dialogs/AbsDialog.h"

namespace korvan {

class QuestDifficultyMaster;
class RoomMessageMaster;

// The settings of a new room: who may join, a message for the lobby's list, and the quest's difficulty. They are kept
// as soon as they are chosen.
class MultiplayRoomSettingDialog : public AbsDialog {
public:
    // Fetches the files and shows it over the running scene, with its lesson if that is due.
    static void open(const QuestChoice& quest);

    static void getRequiredAssets(AssetNames& files);
    static void getOwnAssets(AssetNames& files); // without those of the lobby, to which it leads
    static void getRequiredContentAssets(AssetNames& files, const QuestChoice& quest);
    static engine::Ref<MultiplayRoomSettingDialog> create(const AssetToken& token, const QuestChoice& quest)
    {
        return engine::create<MultiplayRoomSettingDialog>(token, quest);
    }
    bool init(const AssetToken& token, const QuestChoice& quest);

    engine::Rect getRecruitButtonRect() const; // in the world
    void tapRecruitButton() { onRecruitPressed(); }

private:
    struct RewardTags;

    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;
    void addStepper(int button, int direction, void (MultiplayRoomSettingDialog::*step)(int));
    void stepRoomMessage(int direction);
    void updateRoomMessage();
    void setupDifficulty();
    void stepDifficulty(int direction);
    void updateDifficulty();
    void enableRecruiting(bool enable);
    void updateRewards();
    void updateReward(const RewardTags& tags, const std::string& rewardId);
    void onRecruitPressed();
    void startMultiPlayRoomSettingTutorial();

    QuestChoice quest;
    LayoutLoaderNode* layout = nullptr;
    std::vector<std::shared_ptr<RoomMessageMaster>> messages;
    int messageIndex = 0;
    std::shared_ptr<QuestDifficultyMaster> levels; // null for a quest without them
    int levelIndex = 0;
};

}
