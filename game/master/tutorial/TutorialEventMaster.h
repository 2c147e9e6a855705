#pragma once

#include "engine/base/Geometry.h"
#include "game/master/row/JsonRow.h"

namespace korvan {

// A prompt of a tutorial battle: what the player must do, and a picture that points at it. One whose trigger is
// unknown has no message and no picture.
class TutorialEventMaster : public JsonRow<TutorialEventMaster, MasterTypes::TYPE_TUTORIAL_EVENT> {
public:
    // What ends the prompt.
    enum Trigger { UNKNOWN = -1, TAP, SWIPE, TAP_WITHOUT_JUMP, YOU_HAVE_CONTROL, SKILL };

    // The prompts that the fight shows, rather than the road.
    static constexpr char OPENING_TUTORIAL_PLAYER_ATTACK[] = "new_player_attack";
    static constexpr char OPENING_TUTORIAL_ENEMY_ATTACK[] = "new_enemy_attack";
    static constexpr char OPENING_TUTORIAL_PLAYER_SKILL[] = "new_player_skill";
    static constexpr char MULTI_TUTORIAL_PLAYER_SKILL[] = "multi_player_skill";

    explicit TutorialEventMaster(Source source);

    Trigger getTrigger() const { return trigger; }
    const std::string& getMessage() const { return message; }
    const std::string& getSpritePath() const { return spritePath; }
    engine::Point getSpritePosition() const { return spritePosition; }

    // A name that the battle gives it; empty at first.
    const std::string& getId() const { return id; }
    void setId(std::string name) { id = std::move(name); }

private:
    std::string id;
    Trigger trigger = UNKNOWN;
    std::string message;
    std::string spritePath;
    engine::Point spritePosition;
};

}
