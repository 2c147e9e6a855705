#pragma once

#include "game/screens/quest/QuestMenuBaseLayer.h"

namespace korvan {

class SimpleRankingLayer;

// The quests of a ranking. Beside them a panel shows where the player stands; with leagues, the server is asked first.
class RankingQuestMenuLayer : public QuestMenuBaseLayer {
public:
    static engine::Ref<RankingQuestMenuLayer> create(const AssetToken& token, const QuestPlace& place)
    {
        return engine::create<RankingQuestMenuLayer>(token, place);
    }
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const QuestPlace& place);

    void show() override;
    void showWithoutAnimation(bool withBlack) override;
    void dismiss() override;
    engine::Rect getTouchableRect() override;

private:
    void request(bool isAnimated);
    void showPanel(bool isAnimated);

    SimpleRankingLayer* sidePanel = nullptr; // null until the lists are there, and while the ranking is closed
};

}
