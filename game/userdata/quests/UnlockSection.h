/*
 * Answers which sections are opened from a list of ids in the player's row.
 */
#pragma once

#include "game/userdata/rows/UserRow.h"

#include <algorithm>

namespace korvan {

// The sections that the player has opened with memories.
class UnlockSection : public UserRow<UnlockSection, UserData::TYPE_UNLOCK_SECTION> {
public:
    using UserRow::UserRow;

    std::vector<std::string> getUnlockedSectionMasterIds() const
    {
        return texts("unlocked_section_master_ids", ONLY_TEXTS);
    }
    bool isUnlockSection(const std::string& sectionId) const
    {
        // Reads the list anew on each call; to test many sections, fetch the ids once, as
        // SectionUtil::isWaitingForKioku expects.
        return std::ranges::count(getUnlockedSectionMasterIds(), sectionId) > 0;
    }

    bool save() const { return saveAs(UserData::getInstance()->getID()); }
};

}
