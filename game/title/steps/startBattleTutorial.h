#pragma once

#include <functional>

namespace korvan {

class SceneBase;

// Leads from a scene of the start-up into the riding lesson: its quest, the story before it, and the battle, in place
// of all scenes. The failure is reported while that scene lives; nothing has been shown then.
void startBattleTutorial(SceneBase& scene, std::function<void()> onFailure);

}
