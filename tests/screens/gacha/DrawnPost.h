/*
 * Stages a finished draw for tests of the gacha movie. receivePost puts the drawn items into the
 * player's boxes and builds envelopes that refer to them by id, openPost starts the movie with
 * those envelopes, and slidePost makes the gesture that sets it going. An item has to be in its
 * box before the movie looks for it, so the boxes are filled first.
 */
#pragma once

#include "game/base/Json.h"
#include "game/screens/gacha/GachaMovieScene.h"
#include "game/screens/gacha/GachaNextSceneParameters.h"
#include "game/userdata/gacha/Envelope.h"
#include "tests/support/Screen.h"

#include <fmt/format.h>

namespace support {

struct DrawnItem {
    std::string kind; // of a unit, or "artifact" and that of an artifact
    bool isNew = true;
};

// Puts what a draw has brought into the player's boxes, and opens the movie about it, over a scene to go back to.
inline korvan::GachaMovieScene::Items receivePost(Screen& screen, const std::vector<DrawnItem>& drawn)
{
    std::string envelopes;
    for (const DrawnItem& item : drawn) {
        const bool isArtifact = item.kind.starts_with("artifact");
        // The length of the text so far keeps the ids apart, since it grows with each item. The
        // first is 90000, and after one old unit, whose entry has 52 characters, the next is
        // 90052.
        const std::string id = fmt::format("9{:04}", envelopes.size());
        // "artifact1" loses its eight leading letters and names artifact master 1, while a kind
        // such as "26" is a unit master as it stands.
        if (isArtifact)
            screen.device.update("artifact_box",
                fmt::format(R"({{ "id": "{}", "artifact_master_id": "{}" }})", id, item.kind.substr(8)));
        else
            screen.device.update(
                "unit_box", fmt::format(R"({{ "a": "{}", "b": 1, "c": 1, "g": "{}" }})", id, item.kind));
        envelopes += fmt::format(R"({}{{ "type": "{}", "{}_id": "{}", "new": {} }})", envelopes.empty() ? "" : ",",
            isArtifact ? "artifact" : "unit", isArtifact ? "artifact" : "unit", id, item.isNew);
    }
    return korvan::Envelope::createList(parseJson("[" + envelopes + "]").get());
}

inline void openPost(
    Screen& screen, const std::vector<DrawnItem>& drawn, const korvan::GachaNextSceneParameters& next = {})
{
    engine::Director::getInstance().pushScene(korvan::SceneBase::create());
    screen.step(2);
    // The parameters are copied, so a caller may change its own afterwards for the next movie.
    korvan::GachaMovieScene::play(receivePost(screen, drawn), std::make_shared<korvan::GachaNextSceneParameters>(next));
    // On failure this returns from openPost alone, and the calling test goes on.
    ASSERT_TRUE(screen.waitUntil([] { return engine::runningSceneAs<korvan::GachaMovieScene>() != nullptr; }));
    screen.wait(0.3f);
}

inline void slidePost(Screen& screen)
{
    // 140 to the right is enough to count as a slide, while an envelope that is let go after 60
    // comes back.
    const engine::Point middle = engine::visibleSize().center();
    screen.drag(middle, middle + engine::Point(140, 0));
}

}
