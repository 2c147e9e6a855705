/*
 * Lays, moves and removes the spheres of the road. lay() puts pooled nodes into the batch, which
 * owns them, while `spheres` holds plain pointers in laying order; a sphere leaves both through
 * remove() or clear(). Touches and finished magnet flights go through takeIf(), which reports each
 * one to the handler. A change of element or agility counts at once in the data, but the picture
 * follows when the wave queued in `changes` arrives. setUp() has to come before lay(), which needs
 * its texture.
 */
#include "game/battle/stages/field/SphereField.h"

#include "game/base/Random.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/buffs/BikeBuff.h"
#include "game/battle/stages/field/Depth.h"
#include "game/master/skills/SkillComponentMaster.h"
#include "game/master/stages/scenery/SphereSetMaster.h"
#include "game/ui/animation/loadTexture.h"
#include "game/ui/shaders/Shaders.h"

namespace korvan {

using namespace engine;

namespace {

constexpr float REACH = 85; // of the bike
constexpr float MAGNET_REACH = 750;
constexpr float ARRIVAL_X = ScreenResolution::WIDE_SCREEN_WIDTH + 40; // from here on a group needs no sign
constexpr float WAVE_POINTS_PER_SECOND = 1850;

float squaredDistance(Point one, Point other)
{
    const Point way = one - other;
    return way.x * way.x + way.y * way.y;
}

std::optional<float> findAgilityBuff(Element element)
{
    for (const auto& buff : BikeState::getInstance()->getBuffs()) {
        if (buff->getUnitSkillComponentType() == SkillComponentType::BUFF_AGILITY
            && std::ranges::count(buff->getTargetElementList(), element) > 0)
            return buff->getValue();
    }
    return std::nullopt;
}

// Of a sphere that turns to that element.
float drawAgility(Element element, std::optional<float> buffed)
{
    const BikeState& state = *BikeState::getInstance();
    const float threshold = (1 - state.getAbilitySphereStrengthRatio(element)) * 100;
    if (static_cast<float>(Random::getInstance()->getRandomInt(1, 100)) > threshold)
        return buffed.value_or(1);
    const float byAbility = state.getAbilitySphereStrengthAgility(element);
    // Without a buff, byAbility stands in for it, so the maximum is byAbility itself. With 1.5 by
    // ability and a buff of 2, the result is 2.
    return std::max(byAbility, buffed.value_or(byAbility));
}

}

void SphereField::getRequiredAssets(AssetNames& names)
{
    BikeWarningSign::getRequiredAssets(names);
    addAssets(names, Resources::QAV::ChangeSphere);
}

void SphereField::getRequiredContentAssets(AssetNames& names, const std::string& sphereSetId)
{
    if (const auto sphereSet = SphereSetMaster::get(sphereSetId)) {
        std::ranges::copy(sphereSet->getWarningImages(), std::inserter(names, names.end()));
        names.insert(sphereSet->getTexturePath());
    }
}

SphereField::SphereField(const AssetToken& token, Node& parts)
    : token(token)
    , changeEffects(make<OneShotEffects>(token))
{
    batch->setProgram(getShader(Shader::KRVTexturePositionShader));
    parts.addChild(batch, field::SPHERES);
    parts.addChild(changeEffects, field::SPHERE_CHANGES);
    parts.addChild(signLayer, field::WARNING_SIGNS);
}

void SphereField::setUp(const std::string& sphereSetId)
{
    clear();
    // The signs go too, since each was made with the pictures of the last set. The plain pointers
    // are dropped before the layer lets the nodes go.
    signs.clear();
    signLayer->removeAllChildren();

    const auto sphereSet = SphereSetMaster::get(sphereSetId);
    batch->setTexture(sphereSet ? loadTexture(token, sphereSet->getTexturePath()) : nullptr);
    if (sphereSet) {
        cellSize = { sphereSet->getCellWidth(), sphereSet->getCellHeight() };
        signPictures = BikeWarningSign::Pictures::load(token, *sphereSet);
    }
}

void SphereField::lay(const BikeReadMapData& block, float x, float cameraY)
{
    for (int column = 0; column < BikeReadMapData::SPHERE_COLUMNS && batch->getTexture(); ++column) {
        for (int row = 0; row < BikeReadMapData::SPHERE_SLOTS; ++row) {
            const BikeReadSphereData& cell = block.spheres[column][row];
            if (!cell.group)
                continue;

            const auto sphere = spareSpheres.take();
            // A pooled node still has the state of its last turn, so it is reset before it joins
            // the road again.
            sphere->reset(cell, batch->getTexture(), cellSize);
            sphere->setPosition(field::placeOfSphere(x, column, row));
            batch->addChild(sphere);
            spheres.push_back(sphere);
            if (cell.isFirst)
                announce(cell.group, sphere->getPositionY(), cameraY);
        }
    }
}

void SphereField::announce(const BikeWarningSign::Group& group, float y, float cameraY)
{
    auto free = std::ranges::find(signs, false, &Node::isVisible);
    if (free == signs.end()) {
        const auto sign = make<BikeWarningSign>(token, signPictures);
        // The layer owns the sign, and the list's plain pointer is good only while the sign is its
        // child.
        signLayer->addChild(sign);
        free = signs.insert(signs.end(), sign);
    }
    (*free)->announce(group, y);
    (*free)->refresh(cameraY);
}

void SphereField::slide(const field::Slide& slide, float cameraY)
{
    // From the last to the first, since remove() shifts the spheres behind the index.
    for (size_t index = spheres.size(); index-- > 0;) {
        // A sphere that is flying to the bike is kept, as the end of its flight takes it.
        if (slide.carry(*spheres[index], std::ceil(cellSize.width / 2)) && !spheres[index]->isBeingCollected())
            remove(index);
    }
    for (ChangeSphereEffect& change : changes)
        change.place.x -= slide.dx;
    changeEffects->slide(slide.dx);
    // After the spheres have moved, since a sign is hidden once a sphere of its group has reached
    // ARRIVAL_X.
    slideSigns(cameraY);
}

void SphereField::slideSigns(float cameraY)
{
    for (BikeWarningSign* sign : signs) {
        if (!sign->isVisible())
            continue;

        const auto hasArrived = [&](const SphereSpriteNode* sphere) {
            return sphere->getSphereGroupInstance() == sign->getSphereGroupInstance()
                && sphere->getPositionX() <= ARRIVAL_X;
        };
        if (std::ranges::any_of(spheres, hasArrived))
            sign->setVisible(false);
        else
            sign->refresh(cameraY);
    }
}

void SphereField::update(float dt, Point bike)
{
    changeEffects->update(dt);
    std::erase_if(changes, [&](ChangeSphereEffect& change) {
        change.delay -= dt;
        if (change.delay >= 0)
            return false;
        // When the sphere has been taken meanwhile, the flash still plays at its place.
        if (change.sphere)
            change.sphere->changeSpriteTexture();
        changeEffects->play(Resources::QAV::ChangeSphere, change.place);
        return true;
    });
    // Last, since the handler may add or clear changes, which must not happen while erase_if walks
    // through them.
    takeIf([&](SphereSpriteNode& sphere) { return sphere.updateSphereSprite(dt, bike); });
}

// The first sphere that a rub magnet touches draws the rest of its group after it.
void SphereField::checkCollisions(Point bikePoint)
{
    const int rubMagnet = BikeState::getInstance()->getRubMagnet();
    takeIf([&](SphereSpriteNode& sphere) {
        BikeMapSphereGroupInstance& group = *sphere.getSphereGroupInstance();
        if (rubMagnet > 0 && group.getRubMagnet())
            sphere.startBeingCollected();
        // Squares are compared, which saves the root: a sphere 60 across and 60 up gives 7200,
        // below 85 * 85 = 7225, and is taken. One exactly 85 away is not.
        if (squaredDistance(bikePoint, sphere.getPosition()) >= REACH * REACH)
            return false;
        group.setRubMagnet(rubMagnet != 0);
        return true;
    });
}

// A sphere has left the field before the ride's Chain hears of it, since Chain may change the others.
template <class IsTaken>
void SphereField::takeIf(IsTaken isTaken)
{
    // The index stays after a removal, since the next sphere has moved into its place. The size is
    // read anew each time, as the handler may have emptied the field.
    for (size_t index = 0; index < spheres.size();) {
        if (!isTaken(*spheres[index])) {
            ++index;
            continue;
        }
        // Copied before the removal, since the handler may lay new spheres and so reset the pooled
        // node.
        const auto group = spheres[index]->getSphereGroupInstance();
        const float agility = spheres[index]->getAgility();
        remove(index);
        if (onGotSphere)
            onGotSphere(group, agility);
    }
}

void SphereField::remove(size_t index)
{
    SphereSpriteNode* sphere = spheres[index];
    for (ChangeSphereEffect& change : changes) {
        // A waiting change must forget the node, or the wave would redraw it in its next use.
        if (change.sphere == sphere)
            change.sphere = nullptr;
    }
    spheres.erase(spheres.begin() + static_cast<ptrdiff_t>(index));
    spareSpheres.putBack(*sphere);
}

void SphereField::collectAround(Point bike)
{
    for (SphereSpriteNode* sphere : spheres) {
        if (squaredDistance(bike, sphere->getPosition()) <= MAGNET_REACH * MAGNET_REACH)
            sphere->startBeingCollected();
    }
}

void SphereField::changeElement(Element element)
{
    // Measured over all the spheres, fever ones too, so that no delay is negative.
    const float leftmost = getLeftmostX();
    const std::optional<float> buffed = findAgilityBuff(element);
    for (SphereSpriteNode* sphere : spheres) {
        if (!sphere->getIsFeverSphere() && sphere->getSphereGroupInstance()->getElement() != element) {
            sphere->setAgility(drawAgility(element, buffed));
            sendWaveTo(*sphere, leftmost);
        }
    }

    // Only now, since spheres share their groups.
    for (SphereSpriteNode* sphere : spheres) {
        if (!sphere->getIsFeverSphere())
            sphere->getSphereGroupInstance()->setElement(element);
    }
}

void SphereField::changeAgility(Element element, const SkillComponentMaster& component, float value)
{
    using enum SkillComponentType;
    const float leftmost = getLeftmostX();
    for (SphereSpriteNode* sphere : spheres) {
        const bool isMeant = component.getType() == (sphere->getIsFeverSphere() ? BUFF_AGILITY_FEVER : BUFF_AGILITY);
        // A sphere that the component isn't meant for is compared with 1, so it is raised only
        // from below 1. With a value of 1.5, one that is meant goes from 1.2 to 1.5, but a 2
        // stays.
        const float agility = isMeant ? value : 1;
        if (sphere->getSphereGroupInstance()->getElement() == element && sphere->getAgility() < agility) {
            sphere->setAgility(agility);
            sendWaveTo(*sphere, leftmost);
        }
    }
}

float SphereField::getLeftmostX() const
{
    // An empty list has no minimum to ask for, so it gives 0.
    return spheres.empty() ? 0 : std::ranges::min(spheres, {}, &Node::getPositionX)->getPositionX();
}

void SphereField::sendWaveTo(SphereSpriteNode& sphere, float fromX)
{
    // The wave runs to the right from fromX: a sphere 925 points further on changes after 925 /
    // 1850 = 0.5 seconds. The centre is used for the flash, since a sphere's position is at its
    // foot.
    changes.push_back(
        { &sphere, sphere.getBoundingBox().center(), (sphere.getPositionX() - fromX) / WAVE_POINTS_PER_SECOND });
}

void SphereField::clear()
{
    spheres.clear();
    changes.clear();
    // It relies on every child of the batch being from this pool. The signs are left as they are;
    // clearSigns() hides them.
    spareSpheres.putBackAll(*batch);
}

void SphereField::clearSigns()
{
    for (BikeWarningSign* sign : signs)
        sign->setVisible(false);
}

}
