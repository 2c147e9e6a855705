#pragma once

#include "engine/scene/Layer.h"
#include "game/assets/AssetToken.h"
#include "game/base/Resources.h"
#include "game/screens/units/status/statusTags.h"
#include "game/ui/widgets/TapThroughMessages.h"

namespace korvan {

class FavoriteHeart;
class ProgressBarNode;
class SkillMaster;
class Unit2;

// All there is to read about one unit, and what a finger does on its page: an ability tells of itself, the picture
// opens alone, and whatever lies beside them closes the page. It is filled once, by one of the two `setUnit`.
class UnitStatusLayer : public engine::Layer {
public:
    using Callback = std::function<void()>;
    using Unit = std::shared_ptr<Unit2>;

    static engine::Ref<UnitStatusLayer> create(const AssetToken& token, bool isOther, bool isUnknownView);
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const Unit& unit);
    bool init(const AssetToken& granted, bool ofOther, bool masked);

    // UnitStatusLayer.cpp: what it shows

    // A material that does nothing by itself: there is its picture, with its number and its race.
    static bool isOnlyToLookAt(const Unit2& unit);

    void setUnit(const Unit& shown);
    void setUnitFullscreen(const Unit& shown);
    void hideProgressBar();

    bool getShowMultiSkill() const { return showMultiSkill; }
    void setShowMultiSkill(bool show) { showMultiSkill = show; }
    void switchSkillSection();
    // Writes the skill or the multi skill, by the choice above.
    virtual void updateSkillSection();

    // UnitStatusLayerTouches.cpp: what can be done with it

    void onEnter() override;
    void setupFavoriteButton();
    void setWakeupMessage(std::string message) { wakeupMessage = std::move(message); }
    void setEndCallback(Callback callback) { endCallback = std::move(callback); }
    void setIsBackButtonVisible(bool visible) { isBackButtonVisible = visible; }
    AbilityInfoNode* getAbilityInfoNode() const { return abilities.getInfoNode(); }

protected:
    using Group = statusTags::Group;

    virtual Resources::Layout getLayout() const { return Resources::Layout::UnitInfo; }
    virtual void setupUnitDescription();
    // True claims the touch.
    virtual bool onTouchBeganLayer(engine::Point location);

    void setGroupVisible(Group group, bool visible);
    void write(int labelTag, const std::string& text) { detailPage::write(*rootNode, labelTag, text); }
    bool isTouched(int tag, engine::Point location) const;
    bool isShowingMessage() const { return news.isShown(); }

    AbilityRow abilities;
    engine::Ref<LayoutLoaderNode> rootNode;
    Unit unit;

private:
    void setupLevel();
    void setupSkillSection();
    void setupMaterialSkill(const SkillMaster& skill);
    void setupLeaderSkill();
    void setupLimitBreak();
    void hideNormalUnitTags();
    void hideNormalScreen();

    void setupTouchListener();
    void onTouchMovedLayer(engine::Point location);
    void onTouchEndedLayer(engine::Point location);
    bool touchInsideSkillButton(engine::Point location) const;
    bool isTouchOnSwitch(engine::Point location) const;
    void openFullscreen();

    AssetToken token;
    FavoriteHeart* heart = nullptr;
    std::string wakeupMessage;
    TapThroughMessages news;
    Callback endCallback;
    bool isTouching = false;
    bool closeOnTouchEnd = false;
    bool isFullscreen = false;
    bool isOther = false;
    bool isUnknownView = false;
    bool isBackButtonVisible = true;
    bool showMultiSkill = false;
};

}
