#pragma once

#include "game/base/Lock.h"
#include "game/battle/rules/RaidChoice.h"
#include "game/screens/raid/goods/RequiredUnits.h"
#include "game/ui/layers/ModalLayer.h"

namespace engine {
class QAVNode;
}

namespace korvan {

class AbsDialog;
class LayoutLoaderNode;
class RaidAttributeMaster;
class RaidEvent;
class RaidResistInfo;

// The boss of a spot: who it is, what it withstands and what a battle costs, with the way into that battle. The list of
// battles derives its details from it.
class RaidEventDialog : public ModalLayer {
public:
    static void getRequiredAssets(AssetNames& files);
    // For all bosses of a raid.
    static void getRequiredContentAssets(AssetNames& files, const std::string& eventMasterId);

    // Null when the tables or the player's raid lack the spot.
    static engine::Ref<RaidEventDialog> create(
        const AssetToken& token, const std::string& eventMasterId, const std::string& spotMasterId)
    {
        return engine::create<RaidEventDialog>(token, eventMasterId, spotMasterId);
    }
    bool init(const AssetToken& token, const std::string& eventMasterId, const std::string& spotMasterId);

    void update(float seconds) override;
    void onAndroidBackKeyPressed() override;

protected:
    // The places of the four attributes.
    struct AttributeTags {
        std::array<int, 4> active;
        std::array<int, 4> inactive;
        std::array<int, 4> unconditional;
        std::array<int, 4> texts;
    };
    static constexpr AttributeTags ATTRIBUTES{ { 62, 64, 66, 68 }, { 63, 65, 67, 69 }, { 5, 84, 85, 86 },
        { 34, 80, 81, 83 } };
    static constexpr RequiredUnits::Slots UNITS{ { 42, 41, 40, 39 }, { 60, 58, 56, 54 } };

    bool findMasters(const std::string& eventMasterId, const std::string& spotMasterId);
    // Builds everything; the menu shows when the animation says so.
    void build();

    virtual void fillMenu();
    virtual void onSupporterClicked();
    virtual bool checkIsDefeated() const;
    virtual int getShownPrice() const;
    // Whether the buttons work: the menu shows, and nothing lies over it.
    bool isFree() const;

    void showAttribute(size_t index, const std::array<int, 4>& marks) const;
    static bool hasConditions(const RaidAttributeMaster& attribute);

    // A node of the first tab, and one of the frame around both.
    template <class T = engine::Node>
    T* part(int tag) const
    {
        return childOf<T>(status, tag);
    }
    LayoutLoaderNode* menu = nullptr;

    AssetToken token;
    std::shared_ptr<RaidEventMaster> event;
    std::shared_ptr<RaidSpotMaster> spot;
    std::shared_ptr<RaidEnemyMaster> boss;
    std::shared_ptr<RaidEvent> record; // the player's; may be null
    std::vector<std::shared_ptr<RaidAttribute>> attributes;

private:
    enum TAB { STATUS, RESIST, NONE };

    void setup();
    void addBackground();
    void addBoss();
    void addMenu();
    void showMenu();
    void showCost();

    void setActiveTab(TAB tab);
    bool touchTab(engine::Point location);
    void listResists();
    std::vector<std::shared_ptr<RaidResistInfo>> getRaidResistInfoList() const;

    void showUnitHint(const std::shared_ptr<Unit2>& unit);
    // Shows what bars the way, or any other dialog, until which nothing else can be pressed.
    void showAndWait(const engine::Ref<AbsDialog>& dialog);
    void showSupporter();
    void startTutorial();
    void pointAtStart();

    engine::QAVNode* background = nullptr;
    engine::Node* picture = nullptr;
    engine::Node* status = nullptr;
    engine::Node* resists = nullptr;
    RequiredUnits units;
    TAB activeTab = NONE;
    long shownAt = 0;
    bool isTutorial = false;
    Lock lock;
};

}
