#pragma once

#include "game/assets/AssetToken.h"

#include <functional>

namespace korvan {

// Fetches files ahead of need, so that screens find them stored. It shows nothing, keeps no token, and stops at the
// first failure. It knows the order and the conditions; what a screen's set holds is told by its area.
class AssetPreloader {
public:
    // In the order of the basic preload.
    enum class FileSet {
        HOME,
        TUTORIAL_NOVELS,
        CHAPTERS,
        DECKS,
        DECK_EDITOR,
        UNIT_SELLING,
        UNIT_BOX,
        ARTIFACT_SELLING,
        ARTIFACT_BOX,
        GARAGE,
        BATTLE_RESULTS,
        GACHA_TOP,
        ENHANCEMENT,
        EVOLUTION,
        ABILITY,
        MULTI_EVOLUTION,
        HOME_UNIT_SELECTION,
        SUPPORTERS,
        QUEST_MENUS_AND_RANKINGS,
        RAIDS,
        SPECIAL_QUESTS,
        INVASION_QUESTS,
        WORLDS,
    };

    using Builder = std::function<void(AssetNames& files)>;
    using QuestBuilder = std::function<void(AssetNames& files, const std::string& questId)>;
    using Completion = std::function<void(bool success, AssetToken token)>;

    // Each area adds its line at launch. A set without a builder is empty.
    static void setBuilder(FileSet set, Builder builder);
    static void setQuestBuilder(QuestBuilder builder);

    // Walks the main screens that the player has unlocked, one request at a time.
    static void executeBasicPreload();
    static void executeDecksPreload(const Completion& onDone = {});
    static void executeSupportersPreload(const Completion& onDone = {});
    // Before all that, since the player may want them soon.
    static void preloadUpcoming(const AssetNames& files);
    static void preloadUpcomingQuest(const std::string& questId);

    static AssetNames getFiles(FileSet set);
    static AssetNames getDecksFiles() { return getFiles(FileSet::DECKS); }
    static AssetNames getSupportersFiles() { return getFiles(FileSet::SUPPORTERS); }
    static AssetNames getTutorialNovelsFiles() { return getFiles(FileSet::TUTORIAL_NOVELS); }
};

}
