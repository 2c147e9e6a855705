#pragma once

#include "content/builder/master/Stories.h"
#include "game/assets/AutoAsset.h"
#include "game/screens/story/NovelLayer.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/support/Masters.h"
#include "tests/support/Screen.h"

#include <gmock/gmock.h>

// A screen on which stories are written and read. Each gets a token of just the files that it lists.
class Reading : public support::Screen {
public:
    using Screen::Screen;

    static constexpr engine::Point ANYWHERE{ 568, 20 };

    // The scenes of a script, as they stand below "story ID".
    void write(const std::string& scenes, const std::string& id = "test")
    {
        const auto rows = content::readStories(scripts.write("script.txt", "story " + id + "\n" + scenes));
        support::Masters::put("novel", "[" + korvan::json::dump(rows.front().value) + "]");
    }

    // Up to its first scene, or its end. `statuses` then collects what it reports: C and F.
    engine::Ref<korvan::NovelLayer> start(const std::string& id = "test",
        const std::function<void(korvan::NovelLayer&)>& prepare = {}, bool neverSkip = true)
    {
        statuses.clear();
        auto report = [this](auto status) { statuses += status == korvan::NovelLayer::FINISHED ? 'F' : 'C'; };
        const auto story = add(korvan::NovelLayer::create(tokenFor(id), id, report, neverSkip));
        if (prepare)
            prepare(*story);
        story->playNovel();
        EXPECT_TRUE(waitUntil([&] { return findFront<korvan::NovelSandboxView>() || isOver(); }));
        return story;
    }

    korvan::AssetToken tokenFor(const std::string& id)
    {
        korvan::AssetNames files;
        korvan::NovelLayer::getRequiredContentAssets(files, id);
        return autoasset::AutoAsset::getInstance()->requestAssets(files, autoasset::Dispatcher::PRIORITY_SCREEN);
    }

    bool isOver() const { return statuses.ends_with('F'); }

    std::string statuses;

private:
    support::TempFolder scripts;
};
