#pragma once

#include "game/screens/story/script/NovelScene.h"

#include <vector>

namespace korvanfbs {
struct Novel;
}

namespace korvan {

// Reads a story forwards, and hands its actions out in the batches that happen together. It begins on the first scene.
class NovelPlayer {
public:
    using Names = std::vector<std::string>;

    explicit NovelPlayer(const korvanfbs::Novel* row);

    // Null for a story without scenes.
    const std::shared_ptr<NovelScene>& getCurrentScene() const { return currentScene; }
    // False, and no change, after the last.
    bool goToNextScene();

    // Empty at the scene's end. A batch ends with the first action that takes time, and a line waits for the characters
    // that enter before it.
    std::vector<NovelActionPtr> popNextActions();
    bool getMoreActionsAvailable() const { return !currentActions.empty(); }
    bool getIsNextActionFullscreen() const { return !currentActions.empty() && currentActions[0]->getFullscreen(); }
    // No batch of this scene has been handed out yet.
    bool getIsFirstPlayback() const { return isFirstPlayback; }

    bool getHasTutorial() const { return hasTutorial; }
    bool getHasFullVoice() const { return hasFullVoice; }
    // The music that the rest of the story would leave playing, or null.
    NovelActionPtr getLastMusicAction() const;

    // Of this scene and all that follow.
    void getRequiredAssets(AssetNames& files) const;
    void getCurrentSceneRequiredAssets(AssetNames& files) const;
    // The pictures of this scene, and how they differ from the `previous` ones.
    AssetNames getNextSceneImages(const AssetNames& previous, Names& unload, Names& load) const;

private:
    std::deque<std::shared_ptr<NovelScene>> remainingScenes;
    std::shared_ptr<NovelScene> currentScene;
    std::deque<NovelActionPtr> currentActions;
    bool isFirstPlayback = false;
    bool hasTutorial = false;
    bool hasFullVoice = false;
};

}
