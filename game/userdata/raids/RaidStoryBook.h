#pragma once

#include "game/master/row/JsonFields.h"

namespace korvan {

// Says that the player has read one story of the raids.
class RaidStoryBook : JsonFields {
public:
    using JsonFields::JsonFields;

    // Null for an unread story.
    static std::shared_ptr<RaidStoryBook> get(const std::string& raidStoryMasterId);
    static bool hasReadStories();

    std::string getRaidStoryMasterId() const { return text("raid_story_master_id"); }
};

}
