#pragma once

#include "engine/scene/Node.h"
#include "game/assets/AssetToken.h"
#include "game/battle/rules/BattleRecords.h"

namespace korvan {

class RemoteBalloon;
class RemotePartyView;
class TutorialPartner;

// The panel of another player in the room: leader, HP, chain, buffs and soul gauge as the room client knows them, and a
// balloon for that player's skills. In the multiplayer tutorial it shows a scripted partner instead.
class BikeRemotePlayerNode : public engine::Node {
public:
    static void getRequiredAssets(AssetNames& names);

    static engine::Ref<BikeRemotePlayerNode> create(
        const AssetToken& token, int playerIndex, int playerNr, bool isTutorial, bool hasTransformableUnit);
    BikeRemotePlayerNode();
    bool init(const AssetToken& token, int playerIndex, int playerNr, bool isTutorial, bool hasTransformableUnit);

    void updateNode(float seconds);

    // A unit, an artifact or a skill that doesn't exist shows nothing.
    void showBaloonReady(const std::shared_ptr<BikeUnit>& unit, bool isTransformation);
    void showBaloonSkill(const std::shared_ptr<BikeUnit>& unit, const std::string& skillId, bool playsThumbnailEffect);
    void showBaloonSkill(const std::shared_ptr<BikeAf>& af, bool hidesName, bool playsThumbnailEffect);

    void playMultiSkillEffect(const std::vector<std::string>& files, float scale);
    // The tutorial's partner then shows an attack buff for a while; a real player's panel ignores it.
    void setIsExecTutorialBuff(bool isRunning);

    int getPlayerIndex() const { return playerIndex; }
    int getPlayerNr() const { return playerNr; }

protected:
    ~BikeRemotePlayerNode() override;

private:
    int playerIndex = -1;
    int playerNr = 0;
    std::unique_ptr<RemotePartyView> view;
    std::unique_ptr<RemoteBalloon> balloon;
    std::unique_ptr<TutorialPartner> partner; // only in the tutorial
};

}
