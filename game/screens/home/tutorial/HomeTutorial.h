#pragma once

#include "engine/scene/Node.h"
#include "game/assets/AssetToken.h"
#include "game/base/Lock.h"
#include "game/master/tutorial/TutorialType.h"
#include "game/screens/units/UnitMenuLayer.h"

#include <functional>

namespace korvan {

class HomeLayer;
class HomeScene;
enum class HomeMenu;

// The part of each lesson that takes place at home: a story, then one guided tap after another up to the screen on
// which the lesson goes on. A step that finds no menu to point into ends the walk. It lives as long as its scene.
class HomeTutorial {
public:
    explicit HomeTutorial(HomeScene& scene)
        : scene(scene)
    {
    }

    static void getRequiredAssets(AssetNames& files);

    // Whether the current lesson has a part here. Any other waits for a ride, which may be days away.
    static bool isDue();

    // The current lesson, from its beginning unless the player is back from its other screens.
    void start();

private:
    using Step = std::function<void()>;
    using Opening = std::function<void(const Hold& free)>;
    using MenuStep = std::function<void(AbsMenuLayer&)>;
    using Target = std::function<engine::Rect(AbsMenuLayer&)>;

    struct Lesson;
    static const Lesson* findLesson(TutorialType type, int page);

    void startQuestTutorial();
    void startEnhanceTutorial();
    void startEvolveTutorial();
    void startDeckTutorial0();
    void startDeckTutorial6();
    void startGachaTutorial1();
    void startGachaTutorial2();
    void startGachaTutorial4();
    void startGachaTutorial5();
    void startSupporterTutorial();
    void pointAtUserName();
    void finishSupporterTutorial();
    void startSpecialQuestTutorial();

    // What the lessons are made of. The stories count from 0; one that the lesson doesn't have is passed over.
    void playStory(size_t index, Step then);
    void point(const engine::Rect& target, Step onTap);
    void pointIntoMenu(HomeMenu kind, const Target& target, Opening onTap);
    void pointAtStoryQuest(Step afterPress);
    void pointAtUnitLab(Step afterPress);
    void walkToUnitMenuEntry(UnitMenuLayer::MENU_ITEM entry, Opening onTap);
    void closeMenus() const;
    void withMenu(HomeMenu kind, const MenuStep& step);
    void afterMenuHasAppeared(Step step);
    void reportProgress(Step then);
    void stateCleanUp();
    HomeLayer& board() const;

    HomeScene& scene;
    engine::WeakRef<engine::Node> lastPointer;
};

}
