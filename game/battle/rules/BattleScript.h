#pragma once

#include <memory>

namespace engine {
class Node;
}

namespace korvan {

class BikeBattleAction;
class TutorialEventMaster;

// Whoever leads a run by a script hears here how it goes: the opening (game/title/opening) and the lessons
// (game/battle/scene/lessons). In an ordinary run nobody listens.
class BattleScript {
public:
    // That of the run that is being played.
    static BattleScript& ofRun();

    virtual ~BattleScript() = default;

    // What the run is like
    virtual bool canBePaused() const { return true; }
    virtual bool isSaved() const { return true; }
    virtual bool showsEnemyFirst() const { return false; } // and only then announces the battle

    // Its moments. A false holds the frame, or the action.
    virtual void onStart(engine::Node& /*hudEffects*/) {}
    virtual bool onFrame(float /*seconds*/) { return true; }
    virtual void onRidden(engine::Node& /*background*/, float /*distance*/) {}
    virtual void onPrompt(const std::shared_ptr<TutorialEventMaster>&) {} // null once the player has answered it
    virtual bool onAction(const BikeBattleAction&) { return true; }
    virtual void onEnemyChanged(engine::Node& /*hud*/) {} // into another form, where it stands
    virtual void onEnemyStoryTold() {}
};

}
