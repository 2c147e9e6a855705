#pragma once

#include "game/master/elements/Element.h"
#include "game/master/row/JsonFields.h"

namespace korvan {

class Artifact;
class Unit2;

enum class EnvelopeType { Unit, Artifact, Material };

// One drawn thing, as the answer of a draw lists it. The thing itself is read from the player's boxes, which that
// answer has already brought up to date.
class Envelope : protected JsonFields {
public:
    explicit Envelope(json_t* row)
        : JsonFields(row)
    {
    }

    // The "envelopes" of an answer.
    static std::vector<std::shared_ptr<Envelope>> createList(json_t* envelopes);

    bool getNew() const { return flag("new"); } // the player has never had one
    std::optional<EnvelopeType> getType() const; // none for a kind that this client doesn't know

    // Null for a thing of another kind, and for one that isn't in the box.
    std::shared_ptr<Unit2> getUnit() const; // for material, a unit that stands for one of the stack
    std::shared_ptr<Artifact> getArtifact() const;

    // 0, "" and fire for a thing that isn't found.
    int getRarity() const;
    std::string getImagePath() const;
    Element getElement() const;
};

}
