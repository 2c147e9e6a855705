#pragma once

#include "game/master/quests/difficulty/QuestDifficultyDetailMaster.h"

#include <map>

namespace korvan {

// The levels of difficulty at which a quest can be played.
class QuestDifficultyMaster : public JsonRow<QuestDifficultyMaster, MasterTypes::TYPE_QUEST_DIFFICULTY> {
public:
    // Whether a level needs the one before it cleared.
    enum class UnlockType { SEQUENCE, FREE };

    explicit QuestDifficultyMaster(Source source);

    // The object carries the asked id, even when it is blank.
    static Answer get(const std::string& id);

    const std::string& getId() const { return id; }
    UnlockType getUnlockType() const { return text("unlock_type") == "free" ? UnlockType::FREE : UnlockType::SEQUENCE; }
    const std::vector<int>& getDifficultyList() const { return difficulties; } // ascending
    bool hasDifficulty(int difficulty) const { return details.contains(difficulty); }
    std::shared_ptr<QuestDifficultyDetailMaster> getDifficultyDetailMasterByDifficulty(int difficulty) const;

private:
    std::string id;
    std::vector<int> difficulties;
    std::map<int, std::shared_ptr<QuestDifficultyDetailMaster>> details;
};

}
