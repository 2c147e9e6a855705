/*
 * Holds flags, a choice of music and two strings for the scene, which others set and read with no
 * logic in between. Only the training mode and the choice of music are passed to a visitor for
 * saving; all else lasts as long as the object.
 */
#pragma once

#include <string>
#include <utility>

namespace korvan {

// What the scene notes for its layers and for the run's end.
class SceneNotes {
public:
    // Whose music wins when both the enemy and a transformed unit have one. A saved run holds its number.
    enum class PrefferedBgm { ENEMY, TRANSFORMATION, NONE };

    bool getIsTrainingMode() const { return isTrainingMode; }
    void setIsTrainingMode(bool flag) { isTrainingMode = flag; }
    bool getIsPlayingLoseAnimation() const { return isPlayingLoseAnimation; }
    void setIsPlayingLoseAnimation(bool flag) { isPlayingLoseAnimation = flag; }
    bool getIsForceEnableStampButton() const { return isForceEnableStampButton; }
    void setIsForceEnableStampButton(bool flag) { isForceEnableStampButton = flag; }
    bool getGaveUpFromPauseMenu() const { return gaveUpFromPauseMenu; }
    void setGaveUpFromPauseMenu(bool flag) { gaveUpFromPauseMenu = flag; }
    bool getIsPlayContinueNovel() const { return isPlayContinueNovel; }
    void setIsPlayContinueNovel(bool flag) { isPlayContinueNovel = flag; }
    PrefferedBgm getPrefferedBgmType() const { return prefferedBgmType; }
    void setPrefferedBgmType(PrefferedBgm value) { prefferedBgmType = value; }
    const std::string& getWinString() const { return winString; }
    void setWinString(std::string value) { winString = std::move(value); }
    const std::string& getLoseString() const { return loseString; }
    void setLoseString(std::string value) { loseString = std::move(value); }

    // The flags for the lose animation, the stamp button, giving up and the novel, and both
    // strings, are not visited and keep whatever the object holds.
    void visitSavedFields(auto visit)
    {
        visit("isTrainingMode", isTrainingMode);
        // Saved as a number: ENEMY is 0, TRANSFORMATION 1 and NONE 2. Reordering the enumerators
        // would change the meaning of saved runs. NONE is the last of them and also the default.
        visit("prefferedBgmType", prefferedBgmType, PrefferedBgm::NONE);
    }

private:
    bool isTrainingMode = false;
    bool isPlayingLoseAnimation = false;
    bool isForceEnableStampButton = false;
    bool gaveUpFromPauseMenu = false;
    bool isPlayContinueNovel = false;
    PrefferedBgm prefferedBgmType = PrefferedBgm::NONE;
    // These two texts stand until a setter replaces them.
    std::string winString = "win";
    std::string loseString = "lose";
};

}
