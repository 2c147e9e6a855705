/*
 * Turns an entry of the collection into a row and back, and saves it under the artifact's master
 * id.
 */
#include "game/userdata/units/ArtifactBook.h"

#include "game/userdata/UserData.h"
#include "game/userdata/units/Books.h"

namespace korvan {

// Any status but 2 reads as NOT_GAINED.
ArtifactBook::ArtifactBook(json_t* row)
    : artifactMasterId(RowFields(json::share(row)).text("artifact_master_id"))
    , status(books::isComplete(json::share(row)) ? GAINED : NOT_GAINED)
{
}

std::shared_ptr<ArtifactBook> ArtifactBook::get(const std::string& artifactMasterId)
{
    return UserData::getInstance()->getArtifactBookByArtifactMasterId(artifactMasterId);
}

JsonPtr ArtifactBook::toJson() const
{
    // The number of GAINED must stay 2, since books::isComplete compares the stored status with
    // it.
    return json::object({ { "artifact_master_id", artifactMasterId }, { "status", static_cast<int>(status) } });
}

bool ArtifactBook::save() const
{
    return UserData::getInstance()->insertOrUpdateAndResize(UserData::TYPE_ARTIFACT_BOOK, artifactMasterId, toJson());
}

}
