#pragma once

#include "game/base/Lock.h"
#include "game/screens/quest/QuestSupporterLayer.h"

namespace korvan {

// The list of those who may come along into a raid's battle. It closes by itself when that battle turns out to have
// ended.
class RaidSupporterLayer : public QuestSupporterLayer {
public:
    static engine::Ref<RaidSupporterLayer> create(const AssetToken& token, const QuestChoice& choice)
    {
        return engine::create<RaidSupporterLayer>(token, choice);
    }

    bool getIsExpiredBattleAt() const { return isExpiredBattleAt; }

private:
    void onSupporterPressed(const std::shared_ptr<QuestSupporter>& supporter) override;
    void onSkipSupporterPressed() override;
    void confirm();

    bool isExpiredBattleAt = false;
    Lock lock;
};

}
