#pragma once

#include "engine/scene/Node.h"
#include "game/assets/AssetToken.h"
#include "game/master/elements/Element.h"
#include "game/ui/animation/ActionSlot.h"

namespace korvan {

// The signboard that names a skill at the top of the screen. It slides in from the side of whoever acts and leaves
// to the other. Its owner steps it, and removes it once it is hidden.
class BikeKanban : public engine::Node {
public:
    static void getRequiredAssets(AssetNames& files);

    static engine::Ref<BikeKanban> create(
        const AssetToken& token, const std::string& name, Element element, bool fromEnemySide, bool isMultiplayer)
    {
        return engine::create<BikeKanban>(token, name, element, fromEnemySide, isMultiplayer);
    }
    bool init(
        const AssetToken& token, const std::string& name, Element element, bool fromEnemySide, bool isMultiplayer);

    // An element that has no board of its own gets that of light.
    static std::string getKanbanPath(Element element, bool isMultiplayer, const std::string& name);

    // `onEnter` runs as it starts to move.
    void playEnterAnimation(std::function<void()> onEnter = {});
    void playExitAnimation();
    void updateKanban(float seconds) { kanbanAction.step(seconds); }

private:
    ActionSlot kanbanAction;
    bool fromEnemySide = false;
};

}
