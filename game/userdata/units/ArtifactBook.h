#pragma once

#include "game/base/Json.h"

namespace korvan {

// The entry of one kind of artifact in the player's collection: it has been met, and perhaps gained.
class ArtifactBook {
public:
    enum STATUS { NOT_GAINED = 1, GAINED };

    ArtifactBook() = default;
    explicit ArtifactBook(json_t* row);
    static std::shared_ptr<ArtifactBook> create(json_t* row) { return std::make_shared<ArtifactBook>(row); }

    // Null for an artifact that the player has never met.
    static std::shared_ptr<ArtifactBook> get(const std::string& artifactMasterId);

    JsonPtr toJson() const;
    bool save() const;

    const std::string& getArtifactMasterId() const { return artifactMasterId; }
    STATUS getStatus() const { return status; }
    void setStatus(STATUS value) { status = value; }

private:
    std::string artifactMasterId;
    STATUS status = NOT_GAINED;
};

}
