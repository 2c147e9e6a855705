#pragma once

#include "game/screens/quest/confirm/DifficultyDialog.h"

namespace korvan {

class QuestDifficultyMaster;

// The levels of one quest, with the units that each may drop. Where the levels open in turn, the player can look at all
// of them, and choose up to the one after the last that was cleared.
class QuestDifficultySelectDialog : public DifficultyDialog {
public:
    static void getRequiredAssets(AssetNames& files);
    static engine::Ref<QuestDifficultySelectDialog> create(const AssetToken& token)
    {
        return engine::create<QuestDifficultySelectDialog>(token);
    }
    bool init(const AssetToken& token);

    void setDefaultDifficulty(std::shared_ptr<QuestDifficultyMaster> offered, int difficulty);
    void setQuestId(std::string id) { questId = std::move(id); }

private:
    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;
    bool showLevel() override;
    void showReward(const std::string& rewardId, int nameTag, int rateTag);

    std::shared_ptr<QuestDifficultyMaster> master;
    std::string questId;
};

}
