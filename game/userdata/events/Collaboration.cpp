/*
 * Moves one collaboration's count between its stored row and an object: the constructor reads two
 * keys, toJson writes the same two, and save files them under the collaboration's id.
 */
#include "game/userdata/events/Collaboration.h"

#include "game/master/campaigns/CollaborationMaster.h"
#include "game/userdata/UserData.h"
#include "game/userdata/rows/RowFields.h"

namespace korvan {

Collaboration::Collaboration(json_t* row)
{
    // RowFields is built on a shared pointer, hence the share.
    const RowFields fields(json::share(row));
    collaborationMasterId = fields.text("collaboration_master_id");
    count = fields.integer("count");
}

std::shared_ptr<Collaboration> Collaboration::get(const std::string& collaborationMasterId)
{
    // Looks under the id by which save() files the row.
    return UserData::toRecord<Collaboration>(
        UserData::getInstance()->findByIdentifier(UserData::TYPE_COLLABORATION, collaborationMasterId));
}

std::shared_ptr<CollaborationMaster> Collaboration::getCollaborationMaster() const
{
    const JsonPtr row = findMasterRow(MasterTypes::TYPE_COLLABORATION, collaborationMasterId);
    return row ? std::make_shared<CollaborationMaster>(row) : nullptr;
}

JsonPtr Collaboration::toJson() const
{
    return json::object({ { "collaboration_master_id", collaborationMasterId }, { "count", count } });
}

bool Collaboration::save() const
{
    UserData* store = UserData::getInstance();
    // Only inserts while getDeleted() holds; otherwise an existing row may be updated.
    if (store->getDeleted())
        return store->insertAndResize(UserData::TYPE_COLLABORATION, collaborationMasterId, toJson());
    return store->insertOrUpdateAndResize(UserData::TYPE_COLLABORATION, collaborationMasterId, toJson());
}

}
