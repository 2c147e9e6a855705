/*
 * Finds the thing behind one row of a draw's answer and reads its master. The row holds only a
 * type word and ids, so the type picks the box of UserData to search, and rarity, image and
 * element all go through readMaster. The thing isn't kept here: each getter looks it up again and
 * so sees the box as it is at that moment.
 */
#include "game/userdata/gacha/Envelope.h"

#include "game/base/Json.h"
#include "game/master/Vocabulary.h"
#include "game/master/owned/MaterialUnit.h"
#include "game/master/owned/Unit2.h"
#include "game/userdata/UserData.h"
#include "game/userdata/units/Artifact.h"

namespace korvan {

namespace {

constexpr Word<std::optional<EnvelopeType>> TYPES[] = {
    { "unit", EnvelopeType::Unit },
    { "artifact", EnvelopeType::Artifact },
    { "material", EnvelopeType::Material },
};

// What `read` finds in the master of the drawn thing, whichever kind that is.
template <class Value, class Read>
Value readMaster(const Envelope& envelope, Read read)
{
    // Units, material and unknown kinds all take the second path; for an unknown kind getUnit
    // gives null, and the result is Value(), such as 0 for a rarity.
    if (envelope.getType() == EnvelopeType::Artifact) {
        const auto artifact = envelope.getArtifact();
        return artifact && artifact->getArtifactMaster() ? read(*artifact->getArtifactMaster()) : Value();
    }
    const auto unit = envelope.getUnit();
    return unit && unit->getUnitMaster() ? read(*unit->getUnitMaster()) : Value();
}

}

std::vector<std::shared_ptr<Envelope>> Envelope::createList(json_t* envelopes)
{
    std::vector<std::shared_ptr<Envelope>> list;
    for (json_t* row : json::items(envelopes))
        list.push_back(std::make_shared<Envelope>(row));
    return list;
}

std::optional<EnvelopeType> Envelope::getType() const
{
    // A word that isn't in the table gives the empty optional passed last.
    return valueOf(TYPES, text("type"), std::optional<EnvelopeType>());
}

std::shared_ptr<Unit2> Envelope::getUnit() const
{
    if (getType() == EnvelopeType::Unit)
        return UserData::getInstance()->getUnitByIdOrNull(text("unit_id"));
    if (getType() != EnvelopeType::Material)
        return nullptr;
    // Material has no id of its own in the row: it is found by its master id, as a stack.
    const auto stack = UserData::getInstance()->getMaterialUnitById(text("unit_master_id"));
    return stack ? stack->getUnit() : nullptr;
}

std::shared_ptr<Artifact> Envelope::getArtifact() const
{
    return UserData::getInstance()->getArtifactByIdOrNull(text("artifact_id"));
}

int Envelope::getRarity() const
{
    // The lambda takes auto because readMaster calls it with an artifact's master or a unit's,
    // which are different types.
    return readMaster<int>(*this, [](const auto& master) { return master.getRarity(); });
}

std::string Envelope::getImagePath() const
{
    return readMaster<std::string>(*this, [](const auto& master) { return master.getImagePath(); });
}

Element Envelope::getElement() const
{
    return readMaster<Element>(*this, [](const auto& master) { return master.getElement(); });
}

}
