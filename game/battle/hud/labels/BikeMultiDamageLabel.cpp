/*
 * Builds the plate from a layout once and then fills it for one hit at a time. init has to come
 * first, because it looks up the labels, the plate and the face that the set-up calls use without
 * a check. Each set-up call writes one of the two labels, hides the other, stretches the plate and
 * settles the face, so a used label can be filled again for another kind of hit.
 */
#include "game/battle/hud/labels/BikeMultiDamageLabel.h"

#include "game/assets/assetPath.h"
#include "game/base/StringUtil.h"
#include "game/battle/hud/BikeFaceNode.h"
#include "game/ui/UIUtil.h"
#include "game/ui/layout/LayoutLoader.h"

namespace korvan {

using namespace engine;

namespace {
enum Tag { FACE = 1, SKILL_NAME = 2, USER_NAME = 4, PLATE = 5 };
constexpr float FACE_Y = -10;
constexpr float FULL_PLATE_WIDTH = 20; // in narrow letters
}

void BikeMultiDamageLabel::getRequiredAssets(AssetNames& names)
{
    addAssets(names, Resources::Layout::MultiDamagelabel);
}

bool BikeMultiDamageLabel::init(const AssetToken& token)
{
    auto* root = addLayout(*this, token, Resources::Layout::MultiDamagelabel);
    setAnchorPoint(ANCHOR_CENTER);
    userName = root->child<Label>(USER_NAME);
    skillName = root->child<Label>(SKILL_NAME);
    plate = root->child(PLATE);

    const auto emptyFace = BikeFaceNode::createWithGenerateAf(token);
    face = emptyFace;
    UIUtil::fitAddChild(root->child(FACE), emptyFace);
    return true;
}

void BikeMultiDamageLabel::setUpNormalAttack(
    const std::string& name, const std::shared_ptr<BikeUnit>& unit, float x, bool hidesFace)
{
    showName(userName, name, 1);
    // Returns before the unit is touched, so the face keeps what it last showed, only hidden.
    if (hidesFace)
        return face->setVisible(false);
    face->setUpUnit(unit, true);
    placeFace(x);
}

void BikeMultiDamageLabel::setUpUnitSkill(const std::string& name, const std::shared_ptr<BikeUnit>& unit, float x)
{
    showName(skillName, name, getSkillNameBackSpriteScale(name));
    face->setUpUnit(unit, true);
    placeFace(x);
}

void BikeMultiDamageLabel::setUpAfSkill(const std::string& name, const std::shared_ptr<BikeAf>& af, float x)
{
    showName(skillName, name, getSkillNameBackSpriteScale(name));
    face->setUpAf(af, false);
    placeFace(x);
}

float BikeMultiDamageLabel::getSkillNameBackSpriteScale(const std::string& text)
{
    // A width of 10 gives 0.5. A width of 30 would give 1.5 and is cut to 1.1, and an empty name
    // still gets 0.4.
    return std::clamp(static_cast<float>(StringUtil::countWidth(text)) / FULL_PLATE_WIDTH, 0.4f, 1.1f);
}

void BikeMultiDamageLabel::showName(Label* label, const std::string& name, float plateScale)
{
    label->setString(name);
    userName->setVisible(label == userName);
    skillName->setVisible(label == skillName);
    plate->setScaleX(plateScale);
}

void BikeMultiDamageLabel::placeFace(float x)
{
    // An earlier normal attack may have hidden the face.
    face->setVisible(true);
    face->setPosition({ x, FACE_Y });
}

}
