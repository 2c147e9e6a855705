/*
 * Works out which pictures, animations and skill belong to an artifact. Image paths come from the
 * id, and the magic circles from rarity and element together. The asset methods collect these
 * paths into the caller's set and then pass the same set on to the skill, if there is one.
 */
#include "game/master/units/ArtifactMaster.h"

#include "game/base/Resources.h"
#include "game/master/row/Relations.h"
#include "game/master/skills/SkillMaster.h"
#include "game/master/units/RaceMaster.h"

#include <fmt/format.h>

namespace korvan {

namespace {

// The animations of one rarity follow one another in the order of the elements, `stride` apart.
std::string circleOf(Resources::QAV ofFire, Element element, int stride = 1)
{
    // The entries for one rarity end at DARK; a higher element would run on into animations that
    // belong to something else.
    if (element > Element::DARK)
        return "";
    // With stride 2, the element of value 3 lies six entries after the fire one.
    return Resources::getPath(Resources::QAV(static_cast<int>(ofFire) + static_cast<int>(element) * stride));
}

}

std::shared_ptr<SkillMaster> ArtifactMaster::getSkillMaster() const
{
    return getNamed<SkillMaster>(getSkillMasterId());
}

std::string ArtifactMaster::getRaceShortNameOne() const
{
    // An artifact may list several races; the first one alone gives the name.
    const auto races = getRaceMasterIds();
    return races.empty() ? "" : RaceMaster::get(races.front())->getNameShort();
}

std::string ArtifactMaster::getImagePath(const std::string& id)
{
    // The id is padded as text: "12" gives big0012.png, and an id of four or more characters stays
    // as it is.
    return fmt::format("artifact/image/big/big{0:0>4}.png", id);
}

std::string ArtifactMaster::getFrameImagePath(const std::string& id)
{
    return fmt::format("artifact/image/frame/face{0:0>4}.png", id);
}

std::pair<std::string, std::string> ArtifactMaster::getMagicCirclePath() const
{
    using QAV = Resources::QAV;
    const Element element = getElement();
    switch (getRarity()) {
    case 3: return { circleOf(QAV::Artifact03FireFront, element), "" };
    case 4: return { circleOf(QAV::Artifact04FireFront, element), "" };
    // Front and back each advance by two entries per element, so both calls need the same stride.
    case 5: return { circleOf(QAV::Artifact05FireFront, element, 2), circleOf(QAV::Artifact05FireBack, element, 2) };
    default: return {};
    }
}

void ArtifactMaster::getPictureAssets(std::set<std::string>& assets) const
{
    const auto [front, back] = getMagicCirclePath();
    for (const auto& path : { getFrameImagePath(), getImagePath(), front, back }) {
        // Rarities 3 and 4 have no back, and others may have neither circle; the blank paths must
        // stay out of the set.
        if (!path.empty())
            assets.insert(path);
    }
}

void ArtifactMaster::getRequiredAssets(std::set<std::string>& assets) const
{
    getPictureAssets(assets);
    if (const auto skill = getSkillMaster())
        skill->getRequiredAssets(assets);
}

void ArtifactMaster::updateAssetFeature(const std::shared_ptr<BikeAssetFeature>& features) const
{
    if (const auto skill = getSkillMaster())
        skill->updateAssetFeature(features);
}

}
