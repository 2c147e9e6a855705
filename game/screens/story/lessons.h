#pragma once

#include "game/app/SceneBase.h"

// What the lessons are made of on the screens above the home.
namespace korvan::lessons {

// The lesson's story of that number, from 0. One that it doesn't have is passed over after a moment.
void playStory(SceneBase& scene, size_t index, std::function<void()> then);

// Until the screen has slid in, and stands where the lesson points.
void waitForScreen(SceneBase& scene, std::function<void()> then);

// Lets nothing but the target, in the scene's coordinates, be tapped. `host` is what the target lies in: the scene, or
// a dialog. Other dialogs come before the pointer.
void pointAt(engine::Node& host, const engine::Rect& target, std::function<void()> onTapped);

}
