/*
 * Gives access to a campaign's row: its texts, its mail, its schedules and the means of finding
 * the partner app. The getters ask the row for one key each, while getSchedules goes on to turn
 * ids into Schedule objects.
 */
#pragma once

#include "game/master/row/JsonRow.h"
#include "game/master/row/Relations.h"
#include "game/userdata/clock/Schedule.h"

namespace korvan {

// A campaign that rewards players who have a partner app installed.
class CollaborationMaster : public JsonRow<CollaborationMaster, MasterTypes::TYPE_COLLABORATION> {
public:
    using JsonRow::JsonRow;

    std::string getID() const { return text("id"); }
    std::string getMailId() const { return text("mail_id"); }
    // Reading ends at a null entry, and entries of another kind are passed over.
    std::vector<std::string> getScheduleIds() const
    {
        return texts("schedule_ids", { .stopAtNull = true, .skipOthers = true });
    }
    // Built from the ids above, so entries dropped there have no schedule here either.
    auto getSchedules() const { return getEach<Schedule>(getScheduleIds()); }
    std::string getSendInformation() const { return text("send_information"); }
    std::string getName() const { return text("name"); }
    std::string getScheme() const { return text("scheme"); }
    std::string getAppleStoreLink() const { return text("apple_store_link"); }
    // Google, Amazon and KDDI name the app by package; for Apple the row has only a store link.
    std::string getGooglePackage() const { return text("google_package"); }
    std::string getGoogleStoreLink() const { return text("google_store_link"); }
    std::string getAmazonPackage() const { return text("amazon_package"); }
    std::string getAmazonStoreLink() const { return text("amazon_store_link"); }
    std::string getKddiPackage() const { return text("kddi_package"); }
    std::string getKddiStoreLink() const { return text("kddi_store_link"); }
};

}
