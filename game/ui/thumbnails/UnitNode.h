#pragma once

#include "game/ui/thumbnails/ThumbnailNode.h"

namespace korvan {

class Unit2;
class UnitCountNode;

// The square picture of a unit in its rarity's frame, wherever one is shown. `setUnit` changes the picture, the frame
// and the ability level; every other mark stays as it was, so a list that reuses thumbnails sets all that it uses.
//
//     auto thumbnail = UnitNode::create(token);
//     thumbnail->setUnit(unit);
//     thumbnail->setLevelLabelMode(UnitNode::LevelLabelMode::Level);
class UnitNode : public ThumbnailNode {
public:
    using Unit = std::shared_ptr<Unit2>;
    using Callback = std::function<void(Unit)>;

    enum class LevelLabelMode { Level, Custom, Hidden };
    enum class CenterYellowLabelMode { Selected, TooCostly, InADeck, BeingEnhanced, Barred, Hidden };

    static engine::Ref<UnitNode> create(const AssetToken& token) { return engine::create<UnitNode>(token); }
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const Unit& unit);
    bool init(const AssetToken& token);

    // The picture and the finger: UnitNode.cpp

    // Null shows the empty slot.
    void setUnit(Unit newUnit);
    const Unit& getUnit() const { return unit; }
    void setUnitThumbnail();
    void setDefaultUnitThumbnail();
    void setRarity(int rarity);
    void setThumbnailSpriteVisibility(bool visible) { getFrameFaceSprite()->setVisible(visible); }
    bool thumbnailSpriteIsVisible() const { return getFrameFaceSprite()->isVisible(); }
    void setTransparent(bool transparent);

    // The veil over a unit that can't be chosen, cut to the shape of that unit's picture.
    void setPenetrationSpriteVisibility(bool visible) { setPenetrationSpriteVisibilityFromUnit(visible, unit); }
    void setPenetrationSpriteVisibilityFromUnit(bool visible, const Unit& shape);
    bool penetrationSpriteIsVisible() const;
    static bool isSubElements(const Unit& unit);

    // Shows only the unit's elements in place of its face. Reset before showing another's.
    void setElementFrameSprite(const Unit& shown);
    void resetElementFrameSprite();

    // As much of the unit as the player's profile book knows.
    void setProfileView();
    void setHomeUnitView();

    // The plus and minus for choosing from a stack. `onShown` gets its box in world coordinates.
    void createCountNode(int current, int addable);
    void removeCountNode();
    void showCoutNode(std::function<void(engine::Rect)> onShown);
    bool isVisibleCountNode() const;
    UnitCountNode* getCountNode() const { return countNode; }

    // Lifting the finger over the thumbnail is a press, even after a long one or a drag.
    const Callback& getOnPressed() const { return pressedCallback; }
    void setOnPressed(Callback callback) { pressedCallback = std::move(callback); }
    const Callback& getOnLongPressed() const { return longPressedCallback; }
    void setOnLongPressed(Callback callback) { longPressedCallback = std::move(callback); }

    // Labels and marks: UnitNodeMarks.cpp

    void setLevelLabelMode(LevelLabelMode mode);
    void setCustomLevelLabelString(const std::string& text);
    void setLevelLabelColor(engine::Color color) { getLevelLabel()->setColor(color); }
    bool levelLabelIsVisible() const { return getLevelLabel()->isVisible(); }

    // The status takes turns with the level; without it the level blinks alone.
    void setStatusLabelString(const std::string& text) { getStatusLabel()->setString(text); }
    void setStatusLabelVisibility(bool visible);
    bool statusLabelIsVisible() const { return getStatusLabel()->isVisible(); }

    void setCenterYellowLabelMode(CenterYellowLabelMode mode);
    bool isCenterYellowLabelVisible() const { return getCenterYellowLabel()->isVisible(); }

    // These three share one label.
    void setAddLabelVisibility(bool visible) { setCenterWhiteLabel("unit_unit_thumbnail.17", visible); }
    void setRemoveVisible(bool visible) { setCenterWhiteLabel("unit_unit_thumbnail.16", visible); }
    void setShowLeaderVisible(bool visible) { setCenterWhiteLabel("unit_unit_thumbnail.24", visible); }

    void setRelationLabel(const std::string& text);
    void setPossessionCount(int count);
    void setAbilityLabel();
    // From 1 to 10; any other number shows none.
    void setVisibleCountSprite(int count);
    void setProfileIconVisibility(bool profile, bool voice);

    void setFavoriteSpriteVisibility(bool visible) { getFavoriteSprite()->setVisible(visible); }
    bool favoriteSpriteIsVisible() const { return getFavoriteSprite()->isVisible(); }
    void setUnknownSpriteVisibility(bool visible) { getUnknownSprite()->setVisible(visible); }
    bool unknownSpriteIsVisible() const { return getUnknownSprite()->isVisible(); }
    void setVisibleCheckMark(bool visible) { layout->child(CHECK)->setVisible(visible); }
    void setMultiSkillIconSpriteVisible(bool visible) { getMultiSkillIconSprite()->setVisible(visible); }
    // By whether the unit has such a skill.
    void setMultiSkillIconSpriteVisible();

    Label* getLevelLabel() const { return label(LEVEL); }
    Label* getRelationLabel() const { return label(RELATION); }
    Label* getAbilityLevelLabel() const { return label(ABILITY_LEVEL); }
    Sprite* getAbilityLevelMaxSprite() const { return sprite(ABILITY_MAX); }
    Node* getAbilityLevelUnderlayNode() const { return layout->child(ABILITY_UNDERLAY); }
    Sprite* getUnknownSprite() const { return sprite(UNKNOWN); }
    Sprite* getPenetrationSprite() const { return sprite(VEIL); }
    Sprite* getSubElementsPenetrationSprite() const { return sprite(SUB_ELEMENTS_VEIL); }
    Sprite* getSkillSpherePenetrationSprite() const { return sprite(SKILL_SPHERE_VEIL); }
    Sprite* getProfileIconSprite() const { return sprite(PROFILE_ICON); }
    Sprite* getVoiceIconSprite() const { return sprite(VOICE_ICON); }
    Sprite* getMultiSkillIconSprite() const { return sprite(MULTI_SKILL_ICON); }
    std::vector<engine::Ref<Sprite>> getRaritySprites() const { return getSprites(RARITY_FRAMES); }

    // For screens that never show the ability level. Set it before the unit.
    bool abilityLabelHidden = false;
    // For the profile book, which fetches no pictures of units that the player hasn't met. Set it before the unit.
    bool showsOnlyWhatIsKnown = false;

private:
    enum Tag {
        LEVEL = 12,
        UNKNOWN = 14,
        ABILITY_LEVEL = 20,
        ABILITY_MAX = 22,
        ABILITY_UNDERLAY = 25,
        VEIL = 37,
        FACE = 38,
        SUB_ELEMENTS_VEIL = 65,
        PROFILE_ICON = 67,
        RELATION = 68,
        VOICE_ICON = 72,
        MULTI_SKILL_ICON = 73,
        POSSESSION_COUNT = 74,
        CHECK = 86,
        SKILL_SPHERE_VEIL = 89,
    };

    void setCenterWhiteLabel(const char* textKey, bool visible);
    // Whether the face shows.
    bool showAsFarAsKnown();

    Unit unit;
    Callback pressedCallback;
    Callback longPressedCallback;
    UnitCountNode* countNode = nullptr;
    LevelLabelMode levelLabelMode = LevelLabelMode::Hidden;
    std::string customLevelText;
};

}
