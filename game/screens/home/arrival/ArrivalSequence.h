#pragma once

#include "game/assets/AssetToken.h"

#include <functional>
#include <optional>

namespace korvan {

class HomeScene;

// What pops up when the player comes home, one thing after another. Its source file begins with the steps.
// A step has ended when it calls back, and also when nobody holds its callback any more: a popup that goes without a
// word, or an area that turns the request down, never leaves the player waiting.
class ArrivalSequence {
public:
    using Done = std::function<void()>;

    enum class Step {
        RenewalNovel,
        RenewalNovelNotNeeded,
        RentalUnitTutorialNovel,
        ArtifactTutorialNovel,
        CampaignNovel,
        News,
        UserSupporterList,
        LoginBonus,
        MonthCardBonus,
        CampaignNovelAfterBonus,
        MonthlyTicketLoginBonus,
        MultiplayTutorialNovel,
        OpenMusicLineMessage,
        UnitNovelLineMessage,
        SendDeathPartyInvitation,
        DeathPartyGradeNovel,
        ReceiveDeathPartyInvitation,
        FriendRequestFromDavozi,
        LessonPutOff,
        CleanUp,
    };

    struct Rule {
        Step step;
        bool (*isDue)(HomeScene&);
        void (*show)(HomeScene&, Done);
        std::optional<Step> skipsTo = {}; // when it was due
    };

    explicit ArrivalSequence(HomeScene& scene)
        : scene(scene)
    {
    }

    static void getRequiredAssets(AssetNames& files);

    // From the step that suits the way by which the player has come.
    void start();
    // These two no longer wait for what is showing.
    void goOnFrom(Step step);
    void stop() { next.reset(); }
    bool isRunning() const { return next.has_value(); }

    // Takes as many steps as end at once.
    void update();

private:
    static const Rule& getRule(Step step);
    Step chooseFirstStep() const;
    bool isWaiting() const;
    void take(const Rule& rule);

    HomeScene& scene;
    std::optional<Step> next;
    std::weak_ptr<bool> hasStepEnded; // owned by the copies of the step's callback
};

}
