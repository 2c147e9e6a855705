#pragma once

#include "game/base/Json.h"

namespace korvan {

class CollaborationMaster;

// How many times the player has been credited for having a collaboration's partner app.
class Collaboration {
public:
    explicit Collaboration(json_t* row);
    static std::shared_ptr<Collaboration> create(json_t* row) { return std::make_shared<Collaboration>(row); }
    // Null for a collaboration that the server has said nothing about.
    static std::shared_ptr<Collaboration> get(const std::string& collaborationMasterId);

    const std::string& getCollaborationMasterId() const { return collaborationMasterId; }
    int getCount() const { return count; }
    // Null when the table has no such row.
    std::shared_ptr<CollaborationMaster> getCollaborationMaster() const;

    JsonPtr toJson() const;
    bool save() const;

private:
    std::string collaborationMasterId;
    int count = 0;
};

}
