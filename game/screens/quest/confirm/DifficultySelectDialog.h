#pragma once

#include "game/screens/quest/confirm/DifficultyDialog.h"

namespace korvan {

class RankingDifficultyMaster;

// The levels of a ranking, with what each adds to the score. QuestDifficultySelectDialog is that of all other quests.
class DifficultySelectDialog : public DifficultyDialog {
public:
    static void getRequiredAssets(AssetNames& files);
    static engine::Ref<DifficultySelectDialog> create(const AssetToken& token)
    {
        return engine::create<DifficultySelectDialog>(token);
    }
    bool init(const AssetToken& token);

    void setDefaultDifficulty(std::shared_ptr<RankingDifficultyMaster> offered, int difficulty);

private:
    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;
    bool showLevel() override;

    std::shared_ptr<RankingDifficultyMaster> master;
};

}
