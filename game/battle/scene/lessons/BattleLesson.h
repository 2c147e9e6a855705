#pragma once

#include "engine/scene/Node.h"
#include "game/assets/AssetToken.h"
#include "game/battle/rules/BattleScript.h"

#include <memory>
#include <set>
#include <string>

namespace korvan {

class BikeScene;
class TutorialEventMaster;

// Explains a run as it is ridden: the events of the lesson's road, and the first attacks and skills. Meanwhile the run
// stands still.
class BattleLesson : public BattleScript {
public:
    // Null for a quest that teaches nothing now.
    static std::shared_ptr<BattleLesson> createFor(const std::string& questId);

    BattleLesson(std::string questId, bool isFirstLesson);

    bool canBePaused() const override { return !explained; }
    bool isSaved() const override { return !isFirstLesson; }
    bool onFrame(float seconds) override;
    void onRidden(engine::Node& background, float distance) override;
    void onPrompt(const std::shared_ptr<TutorialEventMaster>& event) override;
    bool onAction(const BikeBattleAction& action) override;

private:
    bool giveHint(const char* id);
    void explain(BikeScene& scene);
    void showLayer(BikeScene& scene, const AssetToken& token);
    void tellOfSharedSkills(BikeScene& scene);

    std::string questId;
    bool isFirstLesson;
    std::set<std::string_view> givenHints; // each comes once in a run
    std::shared_ptr<TutorialEventMaster> explained;
    bool holdsAction = false;
    engine::WeakRef<engine::Node> layer;
};

}
