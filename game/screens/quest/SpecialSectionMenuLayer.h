#pragma once

#include "game/screens/quest/SectionBannerMenuLayer.h"

namespace korvan {

class QuestMenuBaseLayer;

// The special quests: what is open now of events, wagers and lessons, with up to two recommended sections in a frame at
// the top. The section of a duel leads to the duels instead of a list of quests.
class SpecialSectionMenuLayer : public SectionBannerMenuLayer {
public:
    // For a room of several riders, only what they can ride together is listed.
    static engine::Ref<SpecialSectionMenuLayer> create(const AssetToken& token, bool isForRoom = false)
    {
        return engine::create<SpecialSectionMenuLayer>(token, isForRoom);
    }
    static void getRequiredAssets(AssetNames& files);
    // The quests of all open sections that are open to the player, by their ids.
    static std::vector<std::string> getOpenQuestIds();
    bool init(const AssetToken& token, bool isForRoom);

    static Sections getAvailableSections();

    void onResumed() override;

private:
    void initItems() override;
    void fillBanner(Banner& banner, const Section& section) override;
    bool isCleared(const Section& section) const override;
    void openQuests(const Section& section) override;
    void prepareQuests(AbsMenuLayer& quests, const Section& section) override;

    // The lesson in riding together, and the way into the duels, in SpecialSectionRoads.cpp
    void teachToRideTogether(QuestMenuBaseLayer& quests);
    void askForDuelResult(const Section& section);
    void goOnAfterDuelResult(const Section& section);
    void showDuelResult(bool isHost);
    void tellOfDuels(const std::string& novelId);
    void openDuelMenu();
    void setIsPlayNovel(bool isPlaying);

    bool isForRoom = false;
    bool isPlayNovel = false;
};

}
