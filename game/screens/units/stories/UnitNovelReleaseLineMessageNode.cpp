/*
 * Tells the player that new unit stories have opened, in a single line of text. `announce` gets
 * the assets, adds a node to the running scene and starts `play`, which asks the user data for the
 * new stories. The caller's callback runs after the line, or at once if nothing is new, and then
 * the node is taken away.
 */
#include "game/screens/units/UnitNovelReleaseLineMessageNode.h"

#include "engine/actions/Actions.h"
#include "engine/scene/Director.h"
#include "game/app/openScreen.h"
#include "game/base/StringResource.h"
#include "game/base/callIfSet.h"
#include "game/master/profiles/UnitNovelMaster.h"
#include "game/platform/sound/MenuSound.h"
#include "game/ui/UIUtil.h"
#include "game/ui/widgets/LineMessageNode.h"
#include "game/userdata/UserData.h"

namespace korvan {

using namespace engine;

namespace {

constexpr float SECONDS_BEFORE = 1;
constexpr float SECONDS_TO_READ = 2 * UIUtil::KEEP_LINE_MESSAGE_DURATION;

}

UnitNovelReleaseLineMessageNode::UnitNovelReleaseLineMessageNode(AssetToken token)
    : token(std::move(token))
{
}

void UnitNovelReleaseLineMessageNode::getRequiredAssets(AssetNames& files)
{
    LineMessageNode::getRequiredAssets(files);
}

void UnitNovelReleaseLineMessageNode::announce(Callback onPlayed)
{
    openScreen(Asker(onPlayed), filesOf<UnitNovelReleaseLineMessageNode>(), [onPlayed](const AssetToken& token) {
        const auto news = create(token);
        runningScene()->addChild(news);
        // The node is held weakly because its own action carries this callback, and because
        // `onPlayed` runs first and may already have let the node go.
        news->play([onPlayed, played = weak(news.get())] {
            callIfSet(onPlayed);
            if (const auto node = played.lock())
                node->removeFromParent();
        });
    });
}

void UnitNovelReleaseLineMessageNode::play(Callback onPlayed)
{
    UserData::getInstance()->processNewReleaseUnitNovelMasters([&](const auto& stories) {
        if (stories.empty())
            return callIfSet(onPlayed);
        // One story is named by its title, while three give a text with the number 3.
        showLineMessage(onPlayed,
            stories.size() == 1 ? tableText("unit_novel_open_message", stories.front()->getTitle())
                                : tableText("unit_novel_multi_open_message", stories.size()),
            SECONDS_TO_READ);
    });
}

void UnitNovelReleaseLineMessageNode::showLineMessage(Callback onPlayed, const std::string& text, float keepSeconds)
{
    // The wait runs on this node and the message goes to its parent, so the node must have been
    // added to a scene before `play`.
    runAction(actions::after(SECONDS_BEFORE, [=, this] {
        MenuSound::play(MenuSound::DECIDE02);
        LineMessageNode::playEach(token, getParent(), nullptr, { text }, onPlayed, keepSeconds);
    }));
}

}
