/*
 * Carries the values of one road piece between a running battle and its save. Setters store them
 * unchecked, and visitSavedFields passes them under their keys to a visitor that may read or fill
 * them. The sphere elements are held here too, but are not among the visited fields.
 */
#pragma once

#include "game/master/elements/Element.h"

#include <string>
#include <vector>

namespace korvan {

// The piece of road on which a saved run goes on.
class SavedStageParts {
public:
    const std::string& getSavedStagePartsId() const { return id; }
    void setSavedStagePartsId(std::string value) { id = std::move(value); }
    int getSavedStagePartsSpeedRange() const { return speedRange; }
    void setSavedStagePartsSpeedRange(int value) { speedRange = value; }
    int getSavedStagePartsSlideSpeed() const { return slideSpeed; }
    void setSavedStagePartsSlideSpeed(int value) { slideSpeed = value; }
    int getSavedStagePartsTrapDamage() const { return trapDamage; }
    void setSavedStagePartsTrapDamage(int value) { trapDamage = value; }
    // An int and not a bool, both here and in the visited field, unlike isFever.
    int getSavedStagePartsIsRemovedOnBattleProgression() const { return isRemovedOnBattleProgression; }
    void setSavedStagePartsIsRemovedOnBattleProgression(int value) { isRemovedOnBattleProgression = value; }
    bool getSavedStagePartsIsFever() const { return isFever; }
    void setSavedStagePartsIsFever(bool flag) { isFever = flag; }
    int getSavedStagePartsLeftPos() const { return leftPos; }
    void setSavedStagePartsLeftPos(int value) { leftPos = value; }
    // Gives a reference to the list held here, which the next call of the setter changes.
    const std::vector<Element>& getStagePartsSpheresElement() const { return spheresElement; }
    void setStagePartsSpheresElement(std::vector<Element> value) { spheresElement = std::move(value); }

    // A changed key would no longer match runs saved before. The order differs from that of the
    // members, so go by the key and not by the position.
    void visitSavedFields(auto visit)
    {
        visit("savedStagePartsId", id);
        visit("savedStagePartsSpeedRange", speedRange);
        visit("savedStagePartsSlideSpeed", slideSpeed);
        visit("savedStagePartsTrapDamage", trapDamage);
        visit("savedStagePartsIsFever", isFever);
        visit("savedStagePartsLeftPos", leftPos);
        visit("savedStagePartsIsRemovedOnBattleProgression", isRemovedOnBattleProgression);
    }

private:
    std::string id;
    int speedRange = 0;
    int slideSpeed = 0;
    int trapDamage = 0;
    int isRemovedOnBattleProgression = 0;
    bool isFever = false;
    int leftPos = 0;
    std::vector<Element> spheresElement;
};

}
