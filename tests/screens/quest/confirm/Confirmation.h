#pragma once

#include "game/battle/rules/QuestStart.h"
#include "game/battle/scene/BikeLoadingScene.h"
#include "game/battle/scene/BikeScene.h"
#include "game/screens/quest/QuestConfirmLayer.h"
#include "game/ui/layout/LayoutLoaderNode.h"
#include "game/userdata/UserData.h"
#include "tests/support/OnlineScreen.h"

namespace support {

// The confirmation of a quest, as a player with everything unlocked sees it.
class Confirmation : public testing::Test, public OnlineScreen {
public:
    enum Tag { START = 11, DIFFICULTY = 16, LATEST_DECK = 23, TRAIN = 26, STOP_TRAINING = 27, TRAINING = 28 };

    explicit Confirmation(engine::Size display = NORMAL_DISPLAY)
        : OnlineScreen(display, "veteran")
    {
        settle();
    }

    void open(korvan::QuestChoice choice)
    {
        korvan::QuestConfirmLayer::open(engine::runningScene(), choice, [this](auto&) { note("closed"); });
        ASSERT_TRUE(waitUntil([this] { return screen(); }));
        settle();
    }
    void open(const std::string& questId) { open(*korvan::QuestStart::of(questId)); }

    korvan::QuestConfirmLayer* screen() const { return findFront<korvan::QuestConfirmLayer>(); }

    // Of the screen itself; its decks have nodes with the same tags.
    engine::Node* part(int tag) const
    {
        for (const auto& layer : screen()->getChildren()) {
            if (auto* layout = dynamic_cast<korvan::LayoutLoaderNode*>(layer.get()))
                return layout->getChildByTag(tag);
        }
        return nullptr;
    }

    void push(int tag)
    {
        ASSERT_TRUE(tap(part(tag)));
        wait(1.1f); // a button ignores a quick second tap
    }

    // The "quest/start" calls that arrived.
    std::vector<LocalServer::Arrival> starts() const { return server.arrivals("quest/start"); }
    // Also once a short loading is over.
    static bool isRiding()
    {
        return engine::runningSceneAs<korvan::BikeLoadingScene>() || engine::runningSceneAs<korvan::BikeScene>();
    }
};

}
