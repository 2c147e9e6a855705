#pragma once

#include "engine/scene/Layer.h"
#include "game/assets/AssetToken.h"
#include "game/screens/home/hub/contents/HomeLayerArgs.h"

namespace korvan {

class AbsMenuLayer;
class Button;
class SmartphoneMenuLayer;
class SpecialSectionMenuLayer;
class UnitMaster;
struct MuseumStories;

// The slide-in menus that stand on the home.
enum class HomeMenu { Unit, Gacha, Shop, SpecialSection, Smartphone, Other };

// The board of the home: its buttons, the player's unit, the banners, badges and marks. Each of these is a small part
// of its own beside this file; the layer builds them, keeps their timers and is all that the scene needs to know.
// It is laid out 1136 points wide, and its buttons ignore the player until it is enabled.
class HomeLayer : public engine::Layer {
public:
    using Args = std::shared_ptr<HomeLayerArgs>;
    using Callback = std::function<void()>;

    static engine::Ref<HomeLayer> create(const AssetToken& token, const Args& args)
    {
        return engine::create<HomeLayer>(token, args);
    }
    HomeLayer();
    bool init(const AssetToken& token, const Args& args);

    // The files that are always needed, those that depend on the player, and those that depend on the time.
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentsAssets(AssetNames& files);
    static void getRequiredContentsAssets(AssetNames& files, const Args& args);
    // Those of the screens that its buttons open.
    static void getNextScreensAssets(AssetNames& files);

    static Args getArgumentsAtTime(long time);
    // Null for a player without a leader.
    static std::shared_ptr<UnitMaster> getHomeUnitMaster();

    void onEnter() override;
    // The application is in the foreground again.
    void onResumed();

    // A button acts when the layer is enabled, no change of screen is under way and the last tap is 0.5 s old.
    bool canTouchButton() const;
    bool getEnable() const;
    void setEnable(bool enable);
    bool getCanTransition() const;
    void setCanTransition(bool canTransition);

    // What a tap on each button does, for tutorials and web pages. The special, gacha and lab presses enable the
    // layer first.
    void onQuestPressed();
    // May go straight on to a section's quests.
    void onSpecialQuestPressed(const std::string& sectionId = "");
    void onGachaPressed();
    void onUnitLaboPressed();
    void onSmartphonePressed();

    void showSpecialQuest();
    void goToRaid();
    void moveToGacha(const std::string& gachaId);
    // Not shown yet.
    engine::Ref<SmartphoneMenuLayer> createSmartphoneMenuLayer();
    engine::Ref<SpecialSectionMenuLayer> createSpecialSectionMenu(const AssetToken& token);

    // The menu of that kind while it is open, else null. Who opens one without the layer may tell it.
    engine::Ref<AbsMenuLayer> getMenu(HomeMenu kind) const;
    void setMenu(HomeMenu kind, AbsMenuLayer* menu);
    engine::Ref<SmartphoneMenuLayer> getSmartphoneMenuLayer() const;

    // Told when the player has chosen other home music in the smartphone menu.
    void setMusicChosenCallback(Callback callback);

    Button* getStoryQuestButton() const;
    Button* getSmartphoneButton() const;
    engine::Rect onUnitLaboButtonRect() const;
    engine::Rect onGachaButtonRect() const;
    void disableUnitLaboButtonForWhile();
    void disableGachaButtonForWhile();
    engine::Point getMonthlyTicketPosition() const;

    void updateDailySignBadge();

    // Plays the warp over `parent`, which shakes between the two callbacks.
    void runWarp(engine::Node* parent, Callback onShakeStart, Callback onTransition);

protected:
    ~HomeLayer() override;

private:
    struct Parts;

    void addStatusPanel();
    void addEventBanner();
    void startTimers();
    void updateCampaignContent();
    void updateCurrentCampaign();
    void showContents(const Args& args);
    void setUnitStories(const MuseumStories& stories);
    void updateHomeContent();
    void readAgain();
    void fetchCalendar();
    void press(int buttonTag, bool switchesOn);

    std::unique_ptr<Parts> parts;
};

}
