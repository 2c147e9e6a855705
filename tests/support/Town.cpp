#include "tests/support/Town.h"

#include "engine/graphics/nodes/Sprite.h"
#include "game/app/SceneBase.h"
#include "game/master/gacha/Gacha2.h"
#include "game/master/story/SectionMaster.h"
#include "game/screens/decks/UnitOrganizationTopScene.h"
#include "game/screens/gacha/GachaMenuLayer.h"
#include "game/screens/gacha/GachaScratchScene.h"
#include "game/screens/gacha/GachaTopScene.h"
#include "game/screens/other/MusicOptionScene.h"
#include "game/screens/other/OtherMenuLayer.h"
#include "game/screens/quest/MuseumMenuLayer.h"
#include "game/screens/quest/QuestMemoryTypeMenuLayer.h"
#include "game/screens/quest/SpecialSectionMenuLayer.h"
#include "game/screens/quest/world/StoryScene.h"
#include "game/screens/raid/idea/RaidIdeaScene.h"
#include "game/screens/shop/ShopMenuLayer.h"
#include "game/screens/social/FriendMenuLayer.h"
#include "game/screens/social/MailScene.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/layers/ModalLayer.h"
#include "game/ui/widgets/Button.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Time.h"
#include "tests/support/Masters.h"

#include <fmt/format.h>

namespace support {

using namespace engine;
using namespace korvan;

namespace {

class EmptyMenu : public AbsMenuLayer {
public:
    int getItemCount() override { return 0; }
};

}

template <class Screen, class... Details>
void Town::standIn(ScreenMaker<Screen, Details...>& maker)
{
    // Takes the maker by reference, so its name is read when the screen is asked for, and the
    // maker has to outlive this closure.
    maker.create = [this, &maker](const AssetToken&, const Details&...) -> Ref<Screen> {
        note(maker.name);
        // Chosen at compile time by the type that the opener promises. The two base types get a
        // simple concrete screen in their place, and any other type is created as it is.
        if constexpr (std::is_same_v<Screen, AbsMenuLayer>) {
            Ref<AbsMenuLayer> menu = create<EmptyMenu>(token());
            lastMenu = menu;
            return menu;
        } else if constexpr (std::is_same_v<Screen, AbsDialog>) {
            return CommonDialog::create(token(), maker.name);
        } else {
            return Screen::create();
        }
    };
}

Town::Town(Size display)
    : HubScreen(display)
{
    using namespace openers;
    // The tuple holds references, so standIn changes the opener itself and not a copy. Further
    // openers can join the list.
    std::apply([this](auto&... makers) { (standIn(makers), ...); },
        std::tie(multiplayMatchingScene));
    // Followers run before the director's frame, so a screen that comes up in one frame is noted
    // at the start of the next.
    follow([this](float) {
        noteArrival("story", engine::runningSceneAs<StoryScene>());
        noteArrival("specialQuests", findFront<SpecialSectionMenuLayer>());
        noteArrival("questMemories", findFront<QuestMemoryTypeMenuLayer>());
        noteArrival("museum", findFront<MuseumMenuLayer>());
        noteArrival("raid", engine::runningSceneAs<RaidIdeaScene>());
        noteArrival("shop", findFront<ShopMenuLayer>());
        noteArrival("mail", findFront<MailScene>());
        noteArrival("friends", findFront<FriendMenuLayer>());
        noteArrival("gachaMenu", findFront<GachaMenuLayer>());
        noteArrival("gacha", engine::runningSceneAs<GachaTopScene>());
        noteArrival("scratchCard", engine::runningSceneAs<GachaScratchScene>());
        noteArrival("decks", engine::runningSceneAs<UnitOrganizationTopScene>());
        noteArrival("otherMenu", findFront<OtherMenuLayer>());
        noteArrival("music", engine::runningSceneAs<MusicOptionScene>());
    });
    openInvasionMenu = [this] { note("invasion"); };

    // Reads the member at each call, so startFestival() takes effect after construction too.
    checkEventPointSchedule = [this] { return festival; };
}

void Town::noteArrival(const std::string& area, bool isThere)
{
    if (!isThere)
        areasOnShow.erase(area);
    else if (areasOnShow.insert(area).second)
        note(area);
}

void Town::startFestival()
{
    offerGachas({ "1", "2", "4" });
    device.update("quest_book", R"({ "b": "20001", "a": "not_played" })");
    openers::getAvailableInvasionSections = [] { return openers::Sections{ SectionMaster::get("4301") }; };
    // Takes the first of the sections on offer, or null when there are none.
    openers::recommendInvasionSection = [](const auto& among) { return among.empty() ? nullptr : among.front(); };
    festival = std::make_shared<EventPointStanding>(EventPointStanding{ .name = "The Lantern Festival",
        .homeImagePath = "event/home/lantern_festival.png",
        .closeAt = now() + 3 * Time::DAY + Time::HOUR,
        .totalPoint = 1000,
        .rewardPoints = { 5000, 1000, 2500, 500 } });
}

void Town::offerGachas(const std::vector<std::string>& ids)
{
    std::string rows;
    // First every known gacha is tied to the schedule "none"; then the offered ones are put again
    // with their place as the order. Swapping the two steps would overwrite the offer. The ids
    // "1", "2" and "4" get the orders 0, 1 and 2.
    for (const auto& known : Gacha2::getAll())
        rows += fmt::format(R"({{ "id": "{}", "schedule_ids": ["none"] }},)", known->getID());
    // Cuts the last comma, which JSON doesn't allow. Without any gachas the length wraps round to
    // the largest size, substr returns an empty text and the result is still a valid "[]".
    Masters::put("gacha2", "[" + rows.substr(0, rows.size() - 1) + "]");
    for (size_t place = 0; place < ids.size(); ++place)
        Masters::put("gacha2", fmt::format(R"([{{ "id": "{}", "order": {} }}])", ids[place], place));
}

void Town::putSchedule(const std::string& id, long opensIn, long closesIn)
{
    // Both times count from now, so a negative opensIn makes a schedule that is open already: -60
    // and 3600 mean since a minute ago and for another hour.
    Masters::put("schedule",
        fmt::format(R"([{{ "id": "{}", "open_at": {}, "close_at": {} }}])", id, now() + opensIn, now() + closesIn));
}

void Town::putDuel(int status, long secondsLeft)
{
    device.put(UserData::TYPE_DEATH_PARTY_CURRENT, UserData::getInstance()->getID(),
        fmt::format(R"({{ "matching_status": {}, "matching_timeout": {} }})", status, now() + secondsLeft));
}

void Town::putFriendRequests(int count)
{
    // The ids run from "1" to the count, and a count of 0 changes nothing.
    for (int id = 1; id <= count; ++id)
        device.update("friend_request_box", fmt::format(R"({{ "id": "{}" }})", id));
}

void Town::setFinishedRaids(int count)
{
    device.update("raid_finished", fmt::format(R"({{ "raid_finished": {} }})", count));
}

std::string Town::textOf(Node* node)
{
    std::string all;
    node->forEachInSubtree([&](Node& part) {
        // Hidden parts and those without text are skipped, and a space goes only between texts:
        // "Lv", an empty one and "12" give "Lv 12".
        if (part.isVisibleInTree() && !part.getReadableText().empty())
            all += (all.empty() ? "" : " ") + std::string(part.getReadableText());
    });
    return all;
}

std::string Town::pictureOf(int tag) const
{
    return pictureOf(node(tag));
}

std::string Town::pictureOf(Node* node)
{
    if (!node->isVisibleInTree())
        return "";
    auto* button = dynamic_cast<Button*>(node);
    // A button is known by its background for the normal state, whatever state it is in. Anything
    // else must be a sprite: the cast to a reference throws std::bad_cast for other nodes.
    const auto texture =
        button ? button->getBackground(ControlState::Normal)->getTexture() : dynamic_cast<Sprite&>(*node).getTexture();
    // Drops the folders and the extension, so "event/home/lantern_festival.png" becomes
    // "lantern_festival".
    return std::filesystem::path(texture->getPath()).stem();
}

}
