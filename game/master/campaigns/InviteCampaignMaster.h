/*
 * Gives the texts of an invitation campaign, its schedules and its limit on invitations, each read
 * from the row when asked for.
 */
#pragma once

#include "game/master/row/JsonRow.h"

namespace korvan {

// A campaign in which players pass their invitation code to friends.
class InviteCampaignMaster : public JsonRow<InviteCampaignMaster, MasterTypes::TYPE_INVITE_CAMPAIGN> {
public:
    using JsonRow::JsonRow;

    std::string getID() const { return text("id"); }
    std::string getName() const { return text("name"); }
    std::string getMessage() const { return text("message"); }
    std::string getInviteTitle() const { return text("invite_title"); }
    std::string getInviteMessage() const { return text("invite_message"); }
    // The list ends at the first null.
    std::vector<std::string> getScheduleIds() const { return texts("schedule_ids", UP_TO_NULL); }
    // Only reported here; whoever counts invitations has to apply it.
    int getMaxNumberOfInvitation() const { return integer("max_number_of_invitation"); }
};

}
