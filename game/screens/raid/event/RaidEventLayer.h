#pragma once

#include "engine/scene/Layer.h"
#include "game/assets/AssetToken.h"
#include "game/base/Lock.h"
#include "game/userdata/UserDataWatch.h"

namespace korvan {

class BlackCover;
class CardCarousel;
class LayoutLoaderNode;
class ModalLayer;
class RaidCostIndicatorNode;
class RaidEventMaster;
class RaidTarotQAVNode;

// The main screen of one raid: a card for each of its bosses, the player's points and raid cost, and the ways to the
// battles and back. The first visit begins with the raid's story; in the first lesson the only way on is the first
// card.
class RaidEventLayer : public engine::Layer {
public:
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const std::string& eventMasterId);

    // Null for an unknown raid. The cards are dealt for everybody to see, or lie there already.
    static engine::Ref<RaidEventLayer> create(
        const AssetToken& token, const std::string& eventMasterId, bool isDealAnimated)
    {
        return engine::create<RaidEventLayer>(token, eventMasterId, isDealAnimated);
    }
    bool init(const AssetToken& token, const std::string& eventMasterId, bool isDealAnimated);

    // Until the cards lie, nothing can be pressed.
    bool getIsCompletedArrangment() const { return isArranged; }
    bool isLessonDue() const { return isTutorialPending; }

    void goHome();
    void goToIdea();
    void goToRaidBattleList(bool startsWithRescues);

    void onEnter() override;

private:
    struct Way;
    static const Way WAYS[];

    void setup();
    void addHeader();
    void addButtons();
    void addCards();
    bool isFree() const;

    // For what opens over the cards. They wait until it calls this, which also asks for news, or lets it go.
    std::function<void()> awaitReturn();
    void updateRescueCount();
    void updateContents();
    void showCounts();

    void onCardTapped(RaidTarotQAVNode& card);
    void openCard(RaidTarotQAVNode& card);
    void showBoss(const std::string& spotId);
    void tellOfBattle(const std::string& appearanceExpiredAt);
    void showRecoverDialog();
    void onHomeButton();
    void openBattleList();
    template <class Panel, class... Details>
    void openPanel(AssetNames contentFiles, const Details&... details);
    void goToRaidShop();
    void goToRaidIncubator();
    void goToHelp();

    void onArranged();
    void startTutorial();
    void pointAtFirstCard();

    AssetToken token;
    std::shared_ptr<RaidEventMaster> event;
    LayoutLoaderNode* layout = nullptr;
    CardCarousel* cards = nullptr;
    RaidCostIndicatorNode* gauge = nullptr;
    BlackCover* cover = nullptr;
    UserDataWatch shownRows;
    long shownAt = 0;
    int rescueCount = 0;
    bool hasCounts = false; // from the server, since the screen has opened
    bool isDealAnimated = false;
    bool isArranged = false;
    bool isTutorialPending = false;
    Lock lock; // something else is open, or opens
};

}
