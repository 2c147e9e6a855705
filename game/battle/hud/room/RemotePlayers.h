#pragma once

#include "game/battle/hud/TutorialPartner.h"
#include "game/battle/hud/displays/HudDisplays.h"
#include "game/battle/hud/faces/NumberLabel.h"
#include "game/battle/hud/room/Stamps.h"

namespace korvan {

class BikeRemotePlayerNode;
class BikeRemotePlayerSkillInfoNode;

// What the HUD shows of the others in a multiplayer run: their panels, their stamps, and while a button is held their
// skills and everybody's damage. Of two other players, the one with the lower index has the upper places.
class RemotePlayers {
public:
    static void getRequiredAssets(AssetNames& names);
    static bool isUpper(int playerIndex, int selfIndex)
    {
        return playerIndex == 1 || (playerIndex == 2 && selfIndex != 3);
    }

    explicit RemotePlayers(HudDisplays& displays);

    // The first with the rest of the HUD; the second while the room is there.
    void update(float seconds);
    void updateRemotePlayerNode(float seconds);

    void visibleTotalDamage(bool visible);
    const std::vector<BikeRemotePlayerNode*>& getPanels() const { return panels; }

    // Points are in the centre panel.
    bool pressStamp(engine::Point point) { return stamps.press(point); }
    bool isOnButton(engine::Point point) const;

private:
    struct Total {
        NumberLabel label;
        engine::Node* plate;
    };

    struct Player {
        BikeRemotePlayerNode* panel;
        BikeRemotePlayerSkillInfoNode* skillInfo;
        Total total;
        bool isUpper;
    };

    void addPlayer(const PhotonRemotePlayer& record, bool isUpper);
    void listenToRoom();
    void listenToSkillButton();
    void showSkillInfos(bool visible);
    void refreshSkillInfos();
    const PhotonRemotePlayer* findRecord(const Player& player) const;
    Player* findPlayer(int playerNr);
    bool isTutorialWaiting() const;

    HudDisplays& displays;
    LayoutLoaderNode& root;
    std::optional<TutorialPartner> partner;
    std::vector<Player> players;
    std::vector<BikeRemotePlayerNode*> panels;
    Total ownTotal;
    Button* skillButton;
    Stamps stamps;
    bool isAlone = false;
};

}
