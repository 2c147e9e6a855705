#pragma once

#include "engine/graphics/nodes/ColorLayer.h"
#include "game/assets/AssetToken.h"
#include "game/screens/results/duel/DuelBoards.h"
#include "game/screens/results/duel/DuelVerdict.h"

#include <functional>
#include <set>

namespace korvan {

class LayoutLoaderNode;

// The medals that change hands after a duel: perhaps a gold one, and then always some silver. Each step calls back when
// it is over. What it waits for may be missing from the animations, so the owner also ends a step that takes too long,
// by `clear`.
class MedalShow {
public:
    using Callback = std::function<void()>;

    // All of it stands on the layout, over the result's animation.
    MedalShow(const AssetToken& token, LayoutLoaderNode* layout, engine::QAVNode* animation, const DuelRecords& duel,
        const DuelVerdict& verdict);
    static void getRequiredAssets(AssetNames& files);

    void snatchGold(Callback onEnd);
    void moveSilver(Callback onEnd);
    // Takes away what a step has left.
    void clear();

private:
    using Medal = DuelBoards::Medal;
    using Side = DeathPartyResultSide;

    void getOneSilver(Callback onEnd);
    void getPieceOfSilver(Callback onEnd);
    void snatchSilver(Callback onEnd);
    void reverseSilver(Callback onEnd);
    void turnReversedToGold(Callback onEnd);

    void snatch(Medal kind, int from, Callback onTaken, Callback land);
    void landSilver(float seconds, Callback onEnd);
    void land(float seconds, Medal kind, int slot, std::string label, bool isDiscarded, Callback onEnd);
    void settle(Medal kind, int slot, const std::string& label) const;
    void moveLoosePieceUp() const;

    void addMedal(engine::Point place, float scale);
    void showInTheMiddle(const std::string& effect);
    void uncover();
    void playMedal(const char* movie, const std::string& label, const char* event, Callback onEvent);
    void on(const std::string& event, Callback handler);
    void shake(engine::Point push) const;
    engine::Point getMiddle() const;
    int getGoldSlot(int medals) const;

    AssetToken token;
    LayoutLoaderNode* layout;
    engine::QAVNode* animation;
    DuelBoards boards;
    DuelVerdict verdict;
    Side winner;
    Side loser;
    DuelRecords::Standing won; // before the duel, as the next two
    DuelRecords::Standing lost;
    DuelRecords::Standing full;

    engine::Ref<engine::Node> medal;
    engine::QAVNode* medalAnimation = nullptr;
    engine::Ref<engine::ColorLayer> cover;
    std::set<std::string> events;
    bool hasShaken = false;
};

}
